#pragma once

#include "Battle/Actions/NBActionQueue.h"
#include "Battle/Fighters/RoleMarks.h"
#include "Battle/Fighters/RoleState.h"
#include "Data/EShowDamageType.h"
#include "Protocol/FighterRecords.h"
#include "VLRole.h"

#include <cstdint>
#include <map>
#include <vector>

class DecorateRole;
class TitleHelper;
namespace VLEngine {
class VLImage;
class VLNode;
}  // namespace VLEngine

// One fighter on the battle map: a player, a monster, a building, a pet, or something that one of them threw.
// Make it with engine::make<NBRole>(), call initWithFighterInfo(), and add it to the map layer, which owns
// it. Each section below names the source file that has its code.
class NBRole : public VLEngine::VLRole {
public:
    NBRole();
    ~NBRole() override;

    // Record and set-up (NBRole_setup.cpp)

    // Returns false when the look has no standing animation.
    virtual bool initWithFighterInfo(const __stPlayFighterInfo__& info);
    // Takes a player into the form of the military aid MilitaryAidTypeId, or back into its own.
    void doInitFighterInfo();
    // Makes a role without id, life or body for a tool, and puts it on this role's map. Null without a map.
    NBRole* allocRoleByCommonAttr(bool copyUpanishads, bool inheritGodWeaponTimeOut);

    const __stPlayFighterInfo__& getInfo() const { return Info; }
    std::uint32_t getID() const { return Info.idRole; }
    std::uint32_t getIDOwner() const { return Info.idOwner; }
    std::uint32_t getMaxHp() const { return Info.nMaxLife; }
    bool isHero() const;
    RoleKind getRoleKind() const { return traits_.Kind; }
    int getFeature() const { return traits_.Feature; }
    bool hasFeature(RoleFeature feature) const { return (traits_.Feature & feature) != 0; }
    void setControlAi(std::uint8_t control) { Info.ucControlAi = control; }

    std::uint32_t getCurLife() const { return CurLife; }
    void setCurLife(std::uint32_t life);
    bool IsAlive() const { return CurLife != 0; }
    int getCurMp() const { return CurMp; }
    // Stores at most the record's max mana.
    void setCurMp(int mana);

    // Whether this client runs the AI of the fighters that its party shares.
    static bool isTeamLeader();
    static void setIsTeamLeader(bool leader);

    // Life on the map (NBRole.cpp)

    void startup() override;
    void cleanup() override;
    void draw() override;
    // Removes the role at the next tick, so it is safe to call from the role's own actions and timers.
    void removeSelf();
    bool isLeaving();
    // Removes the role at once.
    void removeSelfScheduler();
    void removeSelfWithAni();

    // Action queue, status and facing (NBRole_actions.cpp)

    void addAction(NBAction* action) { ActionQueue.add(action); }
    void addAction(NBAction* action, int tag);
    NBAction* getCurrentAction() const { return ActionQueue.front(); }
    NBAction* getActionByTag(int tag) const { return ActionQueue.find(tag); }
    int getActionCount() const { return ActionQueue.count(); }
    void removeAction(NBAction* action) { ActionQueue.remove(action); }
    void removeActionByTag(int tag) { ActionQueue.remove(ActionQueue.find(tag)); }
    void removeAllActions() { ActionQueue.clear(); }
    // Ends whatever the role is doing, and leaves it standing where it is.
    void breakOff();
    void actionScheduler(float seconds);

    int getStatus() const { return Status; }
    void setStatus(int status) { Status = status; }
    void setStatusDeath() { Status = StatusDead; }
    // A timer that runs once: it drops all actions.
    void setStatusStand(float seconds);
    std::uint8_t getHurtStatus() const { return hurt_.HurtStatus; }
    void setHurtStatus(std::uint8_t status) { hurt_.HurtStatus = status; }
    void setHurtStatusEx() { hurt_.HurtStatus = HurtFlinching; }
    // Whether a hit holds the role or throws it through the air. One that lies already isn't reeling.
    bool isReeling() const { return hurt_.HurtStatus == HurtFlinching || hurt_.HurtStatus == HurtThrown; }
    std::uint8_t getDirection() const { return place_.Direction; }
    bool facesRight() const { return place_.Direction == kFacingRight; }
    void setDirection(std::uint8_t direction);

    // The single animation that an action shows in place of the body.
    VLEngine::VLAnimation* getActionAnimation() const { return ActionAnimation; }
    void setActionAnimation(VLEngine::VLAnimation* animation);
    // These ask the layered group, else the action's animation, else the body.
    int getRoleFrameIndex() const;
    int getRoleFramesCount() const;
    bool isPlayAnimationCompleted() const;
    // Holds the picture and the queue for a moment, when a hit lands.
    void doActionTemporarilyPaused();

    // Steers an attack. With `move` 0 it only begins the steering; a timer then moves the role.
    void doActionTurnLeft(int move = 0) { steer(Steering::Left, move != 0); }
    void doActionTurnRight(int move = 0) { steer(Steering::Right, move != 0); }
    // Attacks can't be steered up or down, but scripts may ask for it.
    void doActionTurnUp() {}
    void doActionTurnDown() {}
    // Steers an attack as another client has reported, which is not reported again.
    void followTurn(std::uint8_t direction);
    void endMoveSkill();

    // Skills (NBRole_skills.cpp). They cost nothing here: buttons and the AI keep mana and cool-downs.

    const stuMagictype& getSkill() const { return cast_.Skill; }
    void setSkill(const stuMagictype& skill) { cast_.Skill = skill; }
    // A cast from the server is not reported, and its hits are not detected here.
    void runSkill(const stuMagictype& skill, bool fromServer);
    void runSkill(unsigned skillId, bool fromServer = false);
    stuMagictype getTool(std::size_t index) const;
    void runDeathSkill();
    void clearSkillCD();
    static constexpr int kGlideSteps = 10;
    // Moves the role by SkillMovePos, as often as kGlideSteps says.
    void startSkillPosTimer();
    // Locks the hero's skills when the kind freezes it, and shows the ice on the target.
    void runAoyiSkillEffect(int kind, NBRole* target);
    // These end such a freeze of the hero.
    void thaw();
    void thawLater(float seconds);

    // Movement (NBRole_movement.cpp)

    using VLRole::setPosition;
    // Keeps fighters inside the fight block and on walkable ground, and the map centred on the hero.
    void setPosition(engine::Point position) override;
    void setToValidPos(engine::Point position);
    engine::Point getAlignValidSpace(float y, bool fromRight);
    float getPosZ() const { return place_.PosZ; }
    void setPosZ(float groundLine) { place_.PosZ = groundLine; }
    engine::Point getGroundPos() const { return place_.GroundPos; }
    // Also moves the ground line there, unlike setPosition().
    void standAt(engine::Point position) {
        setPosZ(position.y);
        setPosition(position);
    }

    void moveToPosition(engine::Point target) override;
    // Walks there at once, or else when the role has finished what it does, unless it casts before.
    void walkWhenFree(engine::Point target);
    // Where another client says that its player goes. The role walks there once it has finished what it does,
    // unless it casts before.
    void followReport(engine::Point target);
    void forgetNextWalk() { place_.NextDestination.reset(); }
    // Ends a walk. One that was reported goes on when the role is free again, unless it is stunned.
    void interruptWalk();
    void stopMove() override;
    void willSetPosition(engine::Point position) override;
    void beginMove() override;
    void endMove() override;
    // Walks along the joystick's angle, in radians, until stopMove().
    void moveToPosHero(float angle);

    // The nearest cell. Without a map layer both stay unchanged.
    void GetCellPos(int& column, int& row) const;
    // The horizontal distance in cells; the row is not used.
    int GetDistance(int column, int row) const;
    // The cells of a line, without its start and with its end.
    static void DDALineEx(int x0, int y0, int x1, int y1, std::vector<engine::Point>& out, int maxCount);

    // Hit detection (NBRole_detection.cpp)

    bool isDownNotHit() const;
    void setCanBeAttack() { hurt_.CanBeAttack = true; }
    void setCannotBeAttack();

    // Hurt reactions (NBRole_hurt.cpp)

    const stuMagictype& getHurtSkill() const { return hurt_.HurtSkill; }
    // Set AttackPos and AttackDir first. `remote` marks a hit that another client reported.
    void hurtBySkill(const stuMagictype& skill, bool lastTick, bool remote);
    void hurtBySkill(unsigned skillId, bool lastTick, bool remote);
    // Makes the role fall and lie, after what it has queued.
    void doNormalDownAction();

    // AI (NBRole_monsterAi.cpp, NBRole_arenaAi.cpp). A decision returns whether it gave an order.

    bool CheckMonsterAddAi(float seconds);
    bool CheckMonsterAi(float seconds);
    bool CheckEudemonAi(float seconds);
    bool CheckBuildingAi(float seconds);
    bool CheckMilitaryAidAi(float seconds);
    bool CheckSupplyMonsterAi(float seconds);
    void CheckArenaAi(float seconds);
    void checkAutoFightAi(float seconds);
    std::uint32_t getAttackTarget() const { return ai_.AttackTarget; }
    // Returns false only outside of a battle; getAttackTarget() tells whether an enemy was found.
    bool FindNewTarget();
    void FindBuildingTarget();
    void findNewMonsterTarget();
    void resetTarget() { setDestination(getPosition()); }
    void MoveIdle(engine::Point target, engine::Point own, int targetColumn, int targetRow);
    void moveToDodgeAttack(float attackerY);
    // Always returns true.
    bool MonsterAttack(unsigned skillId);
    void RunSkillWithoutSp(unsigned skillId);
    // Presses the skill's button.
    void runSkillWithSp(unsigned skillId);

    // Timed states and bonuses (NBRole_states.cpp)

    // The code is a CombatAttribute with one more digit: 1 adds, 2 subtracts, 3 and 4 do so by
    // thousandths of the record's value.
    void addStatusAttribute(int code, int value);
    int getStatusAttributeAdd(std::uint32_t group) const;
    int getProperty() const { return conditions_.Property; }
    // With 0 seconds the protection stays. A weaker one doesn't replace a stronger one.
    void setProperty(int property, float seconds = 0);
    void setPropertyForce(int property);
    void resetInvincible();
    void propertyNoRivalForWorldBoss();
    // Marks the skill as used, shows the kind's text with the number, and starts what its StatusKind does.
    void runTimerEffect(int kind, std::uint32_t skillId, float seconds, int number);
    const std::map<std::uint32_t, bool>& getUpanishadFlags() const { return bonuses_.UpanishadFlags; }
    void setUpanishadFlag(std::uint32_t skillId, bool used) { bonuses_.UpanishadFlags[skillId] = used; }
    bool getIsBuffBurning() const { return conditions_.IsBuffBurning; }
    void setIsBuffBurning(bool burning);
    // Also tells the other clients.
    void endBurningLater(float seconds);
    void beginTalentJiaShangTime(float seconds);
    void clearGodWeaponTimes();
    // The rate is in thousandths.
    void setHunYuanLingBiTime(int milliseconds, int rate);
    void startPvpMilitaryAidInfo();

    // What the role shows and plays (NBRole_numbers.cpp, NBRole_effects.cpp)

    // Null when the digits' image is missing.
    static VLEngine::VLNode* getNumberImage(std::int64_t value, EShowDamageType kind);
    // Shows a floating number. A hit on the hero also changes its combo and its ultimate gauge.
    void doDamage(std::int64_t value, std::uint8_t direction, EShowDamageType kind);
    void runTextEffect(int kind, int number);
    enum SpecialEffect : int { BlockEffect, ParryEffect };
    // Shows the word for a hit that was blocked or parried.
    void doSpecialEffect(int kind);
    void playTalentYuyinraoliang();
    void doBloodEffect(std::uint8_t direction, int attackerLookface);
    void doHuangZhongEffect();
    void updataTitleHp();
    void SettileArrowsVisable();
    const RoleMarks& marks() const { return marks_; }
    // Stuns the role.
    void AddXuanYunTitleEffect(float seconds);
    void AddWoozyTitleEffect();
    void RemoveWoozyTitleEffect();
    void addBeautyEffect(DecorateRole* decoration);
    void addBuffEffect(std::uint32_t effectId);
    void delBuffEffect(std::uint32_t effectId);
    bool hasBuffEffect(std::uint32_t effectId) const { return BuffEffects.contains(effectId); }
    void onPlayWidgetAnimationCompleted() { setWidgetAnimation(nullptr); }
    void showActionForBeginnerLevel(int lookface, unsigned skillId);
    // Blocks and frees the map's cells behind the role.
    void addDynMask();
    void delDynMask();
    float getDynMaskDepth() const { return DynMaskDepth; }

    // Plain values; RoleState.h explains them.

    bool getIsBuilding() const { return traits_.IsBuilding; }
    void setIsBuilding(bool value) { traits_.IsBuilding = value; }
    bool getIsNoCollision() const { return traits_.IsNoCollision; }
    void setIsNoCollision(bool value) { traits_.IsNoCollision = value; }
    bool getIsCanAttackFriend() const { return traits_.IsCanAttackFriend; }
    void setIsCanAttackFriend(bool value) { traits_.IsCanAttackFriend = value; }
    bool getIsUpdateMp() const { return traits_.IsUpdateMp; }
    void setIsUpdateMp(bool value) { traits_.IsUpdateMp = value; }
    std::uint32_t getMilitaryAidRoleId() const { return traits_.MilitaryAidRoleId; }
    void setMilitaryAidRoleId(std::uint32_t value) { traits_.MilitaryAidRoleId = value; }
    std::uint32_t getMilitaryAidTypeId() const { return traits_.MilitaryAidTypeId; }
    void setMilitaryAidTypeId(std::uint32_t value) { traits_.MilitaryAidTypeId = value; }
    int getBeautyOwnerId() const { return traits_.BeautyOwnerId; }
    void setBeautyOwnerId(int value) { traits_.BeautyOwnerId = value; }

    float getRotation() const { return place_.Rotation; }
    void setRotation(float value) { place_.Rotation = value; }
    float getSpeed() const { return place_.Speed; }
    void setSpeed(float value) { place_.Speed = value; }
    engine::Point getLastPos() const { return place_.LastPos; }
    void setLastPos(engine::Point value) { place_.LastPos = value; }
    engine::Point getLastSendPos() const { return place_.LastSendPos; }
    void setLastSendPos(engine::Point value) { place_.LastSendPos = value; }

    engine::Point getSkillMovePos() const { return cast_.SkillMovePos; }
    void setSkillMovePos(engine::Point value) { cast_.SkillMovePos = value; }
    int getLockSkillAndMoveProb() const { return cast_.LockSkillAndMoveProb; }
    void setLockSkillAndMoveProb(int value) { cast_.LockSkillAndMoveProb = value; }
    float getLockSkillAndMoveTotalTime() const { return cast_.LockSkillAndMoveTotalTime; }
    void setLockSkillAndMoveTotalTime(float value) { cast_.LockSkillAndMoveTotalTime = value; }

    engine::Point getAttackPos() const { return hurt_.AttackPos; }
    void setAttackPos(engine::Point value) { hurt_.AttackPos = value; }
    int getAttackDir() const { return hurt_.AttackDir; }
    void setAttackDir(int value) { hurt_.AttackDir = value; }

    // Whether the death is among the kills of a camp war. Life that comes back resets it.
    bool getIsDeathCounted() const { return hurt_.IsDeathCounted; }
    void setIsDeathCounted(bool value) { hurt_.IsDeathCounted = value; }

    bool getIsLockSkillAndMove() const { return conditions_.IsLockSkillAndMove; }
    void setIsLockSkillAndMove(bool value) { conditions_.IsLockSkillAndMove = value; }
    float getLockSkillAndMoveCurTime() const { return conditions_.LockSkillAndMoveCurTime; }
    void setLockSkillAndMoveCurTime(float value) { conditions_.LockSkillAndMoveCurTime = value; }
    bool getIsFrozen() const { return conditions_.IsFrozen; }
    bool getIsPauseAi() const { return conditions_.IsPauseAi; }
    void setIsPauseAi(bool value) { conditions_.IsPauseAi = value; }
    std::uint32_t getBuffBurningSendId() const { return conditions_.BuffBurningSendId; }
    void setBuffBurningSendId(std::uint32_t value) { conditions_.BuffBurningSendId = value; }

    bool getGodWeaponTimeOut() const { return bonuses_.GodWeaponTimeOut; }
    void setGodWeaponTimeOut(bool value) { bonuses_.GodWeaponTimeOut = value; }
    bool getGodWeaponCanClear() const { return bonuses_.GodWeaponCanClear; }
    void setGodWeaponCanClear(bool value) { bonuses_.GodWeaponCanClear = value; }
    float getKuangBaoValue() const { return bonuses_.KuangBaoValue; }
    void setKuangBaoValue(float value) { bonuses_.KuangBaoValue = value; }
    float getMianshangValue() const { return bonuses_.MianshangValue; }
    void setMianshangValue(float value) { bonuses_.MianshangValue = value; }
    bool getHaveHuiXin() const { return bonuses_.HaveHuiXin; }
    void setHaveHuiXin(bool value) { bonuses_.HaveHuiXin = value; }
    int getJianqiCount() const { return bonuses_.JianqiCount; }
    void setJianqiCount(int value) { bonuses_.JianqiCount = value; }
    int getMaxJianqiCount() const { return bonuses_.MaxJianqiCount; }
    void setMaxJianqiCount(int value) { bonuses_.MaxJianqiCount = value; }
    int getJianqiOdds() const { return bonuses_.JianqiOdds; }
    void setJianqiOdds(int value) { bonuses_.JianqiOdds = value; }
    float getJianqiDamageRate() const { return bonuses_.JianqiDamageRate; }
    void setJianqiDamageRate(float value) { bonuses_.JianqiDamageRate = value; }
    // Ends what the talents of a pet give its owner. Does nothing for other fighters.
    void withdrawTalents();
    bool getJianShangBiTalentEud() const { return bonuses_.JianShangBiTalentEud; }
    void setJianShangBiTalentEud(bool value) { bonuses_.JianShangBiTalentEud = value; }
    bool getAddSkillTalentEud() const { return bonuses_.AddSkillTalentEud; }
    void setAddSkillTalentEud(bool value) { bonuses_.AddSkillTalentEud = value; }
    float getJianShangBi() const { return bonuses_.JianShangBi; }
    void setJianShangBi(float value) { bonuses_.JianShangBi = value; }
    float getTalentAddSkill() const { return bonuses_.TalentAddSkill; }
    void setTalentAddSkill(float value) { bonuses_.TalentAddSkill = value; }
    bool getTalentJiaShang() const { return bonuses_.TalentJiaShang; }
    void setTalentJiaShang(bool value) { bonuses_.TalentJiaShang = value; }
    bool getEudJiaShang() const { return bonuses_.EudJiaShang; }
    void setEudJiaShang(bool value) { bonuses_.EudJiaShang = value; }
    float getHylbJianBaoJiRate() const { return bonuses_.HylbJianBaoJiRate; }
    void setHylbJianBaoJiRate(float value) { bonuses_.HylbJianBaoJiRate = value; }
    int getBaMenJinSuoProb() const { return bonuses_.BaMenJinSuoProb; }
    void setBaMenJinSuoProb(int value) { bonuses_.BaMenJinSuoProb = value; }
    int getCritCount() const { return bonuses_.CritCount; }
    void setCritCount(int value) { bonuses_.CritCount = value; }

private:
    void applyBossType();
    void applyIdentity();
    void startOwnTimers();
    void createMarks();
    void showNewFormOnHud(int aidSeconds);
    void sortPlayerSkills();
    void sortPetSkills();
    void takeJianqiValues(std::uint32_t skillId);
    void applyPetSkill(std::uint32_t skillId);

    void takeBackBonuses();

    void stepQueue(float seconds);
    void rest();
    void steer(Steering side, bool moves);
    void doMoveSkill();

    NBActionInterval* castAction(const stuMagictype& skill, bool isTool) const;
    void queueCast(const stuMagictype& skill);
    void doNormalAttack(const stuMagictype& skill);
    void doSkillAttack(const stuMagictype& skill);
    void doToolAttack(const stuMagictype& skill);
    void doSkillAttackWithStatus(const stuMagictype& skill);
    void doShiftAttack(const stuMagictype& skill);
    void doShieldAttack(const stuMagictype& skill);
    void queueThrow(const stuMagictype& skill, const engine::Callback<>& throwNext);
    void runToolAction();
    void runShieldAction();
    NBRole* throwNextTool(bool isShield);
    void runToolDeathSkill();
    void castAndLeave(unsigned skillId, bool fromServer);
    void reportCast(std::uint32_t casterId, std::uint32_t skillId) const;
    void CheckCanbeUseBaMenJinSuo();
    void updataSkillPos();

    engine::Point keptOnGround(engine::Point position);
    void showBodyAnimation(int action, int& shownId);
    void mirrorBody();
    void updataPosForJoystick();
    void starMove();

    void detectStart();
    void detectLoop(float seconds);
    void detectCurrent();
    void detectDamage();
    void detectBuff();
    void detectReset();
    void detectStop();
    void bookBossDamage() const;
    bool isLongHitPause() const;
    bool canBeHitBy(const NBRole& attacker) const;
    void makeReact(NBRole& target, bool lastTick);
    void rewardHits(const std::vector<std::uint32_t>& killedIds, int killReports);
    bool vanishAfterHit();

    void playReaction(int style, bool lastTick);
    void fallDead();
    void doDynMaskHurt();
    NBActionInterval* getNormalDownAction();
    NBActionInterval* getFlyDownAction();
    NBActionInterval* getDeathAction();
    std::vector<NBActionInterval*> lyingDeadSteps();
    std::vector<NBActionInterval*> lyingSteps();
    float lyingSeconds() const;
    void onGetUp();

    void onTimer(float seconds);
    void countDownStun(float seconds);
    void onTimerArena(float seconds);
    void onTimeAutoAi(float seconds);

    void setPropertyEnd();
    void doPropertyBlink();
    void enterStageForm(std::uint32_t skillId, float seconds);
    void onTimerBingDong();
    void onTimerBurning();
    void onTimerStage();
    void onTimerHunYuanLB();
    void onTimeGodWeapon();
    void talentJiaShangTime();
    void clearTalentJiaShangTime();

    void createTitleHp(int bossType, std::uint32_t id, bool notBuilding);
    void showBloodBurst(std::uint8_t direction, int attackerLookface);
    void setBloodEffect(float angle, engine::Color color);
    void onBloodEffectComplete();
    void removeBeautyEffect();
    void playFightMusicEffect(int number) const;

    __stPlayFighterInfo__ Info;
    std::uint32_t CurLife = 0;
    int CurMp = 0;
    int Status = StatusStand;

    RoleTraits traits_;
    RolePlace place_;
    RoleCast cast_;
    RoleDetection detection_;
    RoleHurt hurt_;
    RoleConditions conditions_;
    RoleBonuses bonuses_;
    RoleAiMemory ai_;
    RoleMarks marks_;

    NBActionQueue ActionQueue;
    bool isSteppingQueue_ = false;
    engine::Ref<VLEngine::VLAnimation> ActionAnimation;
    engine::Ref<TitleHelper> TitleHp;
    engine::Weak<VLEngine::VLImage> lifeBar_;
    std::map<std::uint32_t, engine::Ref<VLEngine::VLAnimation>> BuffEffects;
    std::vector<int> DynMasks;
    float DynMaskDepth = 0;
};
