#pragma once

#include "Battle/Control/ControllerState.h"
#include "VLNode.h"
#include "vlengine/VLString.h"

namespace VLEngine {
class VLDataTransStream;
}

class BattleHeroFace;
class NBRole;
class SkillButton;
class UltimateGauge;
class VLJoystick;
struct __stPlayFighterInfo__;
struct __stuMagictype__;

// The battle controller: the player's controls, the HUD, and all that begins and ends a battle on screen. The
// map layer makes one for each battle map, and battleManager() finds it. Scripts reach its children by their
// tags and may remove them, so each is looked up when it is needed, and a missing one is skipped.
class NBManager : public VLEngine::VLNode {
public:
    enum ChildTag {
        kOpenBoxTag = 5,  // MessageWindow::kNoAnswer, or a script's own result; keeps the win banner away
        kAttackButtonTag = 2011,
        kFinalResultTag = 2012,
        kStartWindowTag = 2013,
        kGoAnimationTag = 2014,
        kComboCountTag = 2015,
        kBannerTag = 2016,
        kLostWindowTag = 2017,
        kHudTag = 2018,
        kBossKillTag = 2019,
        kJoystickTag = 2020,
        kComboBarTag = 2222,
        kPauseWindowTag = 2234,
        kAidChooserTag = 2301,
        kSkillButtonTag = 5000,  // plus the slot
        kUltimateTag = kSkillButtonTag + kUltimateSlot,
        kVersusTag = 35010,
        kBoutBannerTag = 35011,
        kSpectatorBannerTag = 35012,
        kStartBannerTag = 20160726,
        kKillPanelTag = 20160727,
        kKillNoticesTag = 20160728,
    };

    static NBManager* node() { return engine::make<NBManager>(); }
    NBManager();
    ~NBManager() override;

    // Builds the controls and the HUD. A second call does nothing.
    void creatBattleNode(bool twoSided);
    // Switches the buttons off for good, before the map is cleared.
    void clearData();

    BattleHeroFace* hud();
    VLJoystick* joystick();
    SkillButton* skillButton(int slot);
    UltimateGauge* ultimate();
    // The hero's fighter; null without one, and on the way back to the town.
    NBRole* getSelf();
    // Makes getSelf() look again. Call it when the hero's fighter is made, dies or leaves.
    void forgetSelf() { self_ = nullptr; }
    static NBRole* getFighterById(unsigned id);
    // 0 to 5 for the looks of the six classes, else -1.
    static int getRoleTypeWithLookface(int lookface);

    // In a camp war, the opponent whom the HUD shows.
    virtual unsigned getCurPlayerID() const { return curPlayerId_; }
    virtual void setCurPlayerID(unsigned id) { curPlayerId_ = id; }

    // While the go flag is set, the AI, buffs, triggers and talents stand still. It starts set.
    void setGoStatus(bool isSet) { goStatus_ = isSet; }
    bool IsGoStatus() const { return goStatus_; }

    // The start of a battle (NBManager_start.cpp).
    // Starts the count-down, or waits for the other side on maps where both begin together.
    void creatCountDownNode();
    void onCountDownTimerOut();
    // The server lets both sides begin.
    void beginFight();
    // Starts the clocks that the server has announced, and the battle unless one of them is a waiting time.
    void setAllTime(int beginMode = 0);
    void showGoAnimation();

    // Attacks and skills (NBManager_attack.cpp). The sender is the pressed button. A follow-up has none,
    // and casts its skill whatever the hero is doing.
    void attackEvent(VLNode* sender);
    void skillEvent1(VLNode* sender) { useSkill(2, sender); }
    void skillEvent2(VLNode* sender) { useSkill(3, sender); }
    void skillEvent3(VLNode* sender) { useSkill(4, sender); }
    void skillEvent4(VLNode* sender) { useSkill(5, sender); }
    void skillEvent5(VLNode* sender) { useSkill(kUltimateSlot, sender); }
    // Acts as the player's press of that slot's button; of the attack button for any other number.
    void pressButton(int slot);
    // The hero's skill in the slot; its id is 0 when there is none.
    __stuMagictype__ getSkillByOption(int slot);

    // The state of the skill buttons (NBManager_slots.cpp).
    void setSkillImage(int slot, const char* image);
    void setCoolTime(int slot, float milliseconds);
    void setSkillCostMp(int slot, int cost);
    // In seconds; -1 for a number that is no slot.
    float getCoolTime(int slot) const;
    float getCoolTotalTime(int slot) const;
    void clearCoolTime();
    // Seals so many of the hero's skills, chosen at random, for whole seconds.
    void TriggerFengYinMagic(int milliseconds, int count);
    // Ends the seal.
    void onTimerFengYin();
    bool isSkillFengYin(int slot);
    // These only show and hide the locks; NewBattleMessage::getLockSkill() refuses the presses.
    void creatLockSkillAll();
    void clearLockSkillAll();
    // Switches all controls off for the rest of the battle.
    void lockScreen();

    // Mana, combo and the ultimate's gauge (NBManager_gauges.cpp).
    int getCurMp() const { return curMp_; }
    int getMaxMp() const { return maxMp_; }
    void setHeroFaceMp(int mana);
    // The sum stays within the type: a server may send any mana.
    void addMana(std::int64_t amount);
    void doDoubleHit(unsigned count);
    void removeDoubleHit();
    void beHitToAddDoubleHitMp();
    // The hits were landed by a fighter that the hero owns, or else taken by the hero, who lost so many
    // thousandths of his max life.
    void setDaZhaoCool(int hits, int lifeLost, bool owned);
    void setDaZhaoCoolByKill(int kills);
    // Fills the gauge at once.
    void createDaZhaoGuide();

    // Walking (NBManager_walk.cpp).
    void onJoystickBegan(VLNode* stick, float radians);
    void onJoystickEnded();
    void resetJoystickData();
    void upEvent();
    void downEvent();
    void leftEvent();
    void rightEvent();
    // Reports a move to the other clients. With the filter, a short one is left out.
    void sendNewPosWalk(NBRole* role, engine::Point from, engine::Point to, bool filter);
    // The door to the next map; (0, 0) until a script sets it.
    void setChangeMapDoorPos(engine::Point position) { doorPosition_ = position; }
    engine::Point getChangeMapDoorPos() const { return doorPosition_; }

    // The end of a battle (NBManager_end.cpp).
    void showBattleWin(bool withOpening = false);
    void showKillBoss();
    void onKillBossOnComplete();
    void showBattleLost();
    // Shows the win banner without ending the battle.
    void createWinNode(bool withOpening);
    // To be called when the player leaves. The box that keeps the banner away may have been the award.
    void forgetAwaitedBanner() { unschedule({this, &NBManager::showAwaitedBanner}); }
    void show3v3BattleResult(bool won);
    void show3V3PBattleEnd(VLEngine::VLDataTransStream* result);
    // Covers the battle until the player is back; its button resumes the director.
    void createEnterBackgroundWnd();
    void returnLoginScreenEx();

    // The counts and notices of a camp war (NBManager_kills.cpp).
    void createPvpInfoNode();
    void createBattleInfo();
    void setKill(unsigned id);
    void setBeKill(unsigned id);
    int getKill(unsigned id) const;
    int getBeKill(unsigned id) const;
    // Announces and counts the death of a player, once: the killer's client does so at the hit, and reports
    // of it may still follow.
    void countKill(const __stPlayFighterInfo__& killer, unsigned killerOwner, NBRole& victim);
    // Announces a kill. Call it before setKill().
    void updataBattleInfo(const __stPlayFighterInfo__& killer, const __stPlayFighterInfo__& victim);
    void updataKillBaseInfo(const __stPlayFighterInfo__& killer, unsigned char bossType);

    // Bouts of three against three and of pets (NBManager_bouts.cpp).
    void show3V3PK_Vs_Action(int bout);
    // Shows the spectator banner, or removes it when the hero fights.
    void ShowWatchModle();

    // Military aid (NBManager_aid.cpp).
    // Applies a reported change: 1 turns a fighter into the aid, any other turns it back.
    void militaryAidShapeshift(int roleId, int aidId, int ownerId, unsigned char change, bool report);
    // The time of the hero's aid is over.
    void militaryAidRevert();
    void clearMilitaryAidData();
    bool isUseAllMilitaryAid();
    void updataAidState();

    // Filling controls and HUD from the fighters (NBManager_panels.cpp). Each may run several times.
    void setHeroInfo();
    void setSworn_friends_pvpHeroInfo();
    void setEudemonPvpScuffleHeroInfo();
    // Makes the panels of the hero's pets and of the other players.
    static void createPlay();

    // Relays to the HUD, where "player" is the opponent. In three against three, camp 1 is always on the
    // left, so these swap the sides for a hero of camp 2; setPlayerMp() never does.
    void setHeroFaceHp(int life);
    // Only changes his bar; setHeroFaceMp() also sets his mana.
    void showHeroMp(int mana);
    void setPlayerHp(int life);
    void setPlayerMp(int mana);
    void setHeroSkillName(const char* name);
    void setPlayerSkillName(const char* name);
    void setHeroSkillCD(int seconds);
    void setPlayerSkillCD(int seconds);
    void setHeroPowerDown(bool shown);
    void setPlayerPowerDown(bool shown);
    void BossHpAniStart(unsigned newLife, unsigned oldLife, int bar);
    void setBossHp(unsigned life, int bar);
    void creatBossCountDownNode(unsigned seconds, int mode);
    void resetCountDownNode(unsigned seconds);
    void createBattleReviveCountDownNode(unsigned seconds);
    void claerReviveCountDown();
    void createMilitaryAidCountDownNode(unsigned seconds);

private:
    bool addButtons();
    bool addHud(bool twoSided);
    void blockButtons();

    // The start.
    void showCountDown();
    void addCountDown(VLNode* window);
    void showWaitingPrompt();
    void pvpBeforeBeginFight();
    void updataBeginFight();
    void releaseFighters();
    void beginBout();
    void showPowerDownMarks();
    void hidePowerDownMarks();
    void goAniOnComplete() { removeChildByTag(kGoAnimationTag, true); }

    // Attacks and skills. The steps of the chain are callbacks in the hero's action queue, which read their
    // number from the tag of their action.
    void queueCall(NBRole& hero, void (NBManager::*step)(), int tag = kNoTag);
    void runAttackActionWithIndex(NBRole& hero, int step);
    void runAttack(NBRole& hero, int step);
    void runNextAttackAction(NBRole& hero);
    void setActionIndexWithTag();
    void setActionIndexZero() { chain_.index = 0; }
    void setNextActionIndexZero() { chain_.nextAction = 0; }
    void callAttack();
    void callSkill() { castNextSkill(); }
    bool castNextSkill();
    // These return whether the skill was cast at once.
    bool useSkill(int slot, VLNode* sender);
    bool useSlotSkill(int slot, VLNode* sender);
    bool useUltimate();
    void runSkillByOption(int slot);

    // The state of the skill buttons.
    void creatCoolImage(int slot);
    void updataCoolSkill(float seconds);
    void setSkillMask();
    void clearSkillMask();
    void showSeals(bool shown);

    // Gauges.
    void updataMp();
    engine::Point comboPosition(VLNode* widget, float belowCount) const;
    void addComboBar();
    bool changeComboEnergy(int change);
    VLNode* getDoubleHitImage(unsigned count);
    void updataDoubleEffect();
    void updataDoubleHitMp() { changeComboEnergy(-costs_.comboLossPerTick); }
    void chargeUltimate(std::int64_t amount);

    // Walking.
    void takeStep(engine::Point offset, void (*turn)(NBRole&));
    bool passDoor(engine::Point to, const char* script) const;

    // The end.
    void showAwaitedBanner();
    void clearCityGuardClocks();
    void addLostWindow();
    void lostWindowFadeIn();
    void finishLostWindow(VLNode* window);
    void onTouchBattleLostWindow(VLNode* window);
    void onEnterForegroundBtnClick();

    // Camp wars and bouts.
    void updataPvpInfo();
    void addKillNotice(const VLEngine::VLString& killer, const VLEngine::VLString& deed);
    void SetVSWhiltColor();
    void SetVSTrueColor();
    void show3V3PK_Vs_ActionEnd();

    // Military aid and panels.
    void creatBattleAidListNode();
    void setChooseAidNodeVisible(bool visible);
    void setChooseAidLookface(int number, const char* face, bool isUsed);
    void offerAids(const __stPlayFighterInfo__& fighter);
    void onClickAidEvent(VLNode* button);
    void fillControls(const __stPlayFighterInfo__& fighter);
    void hideJoystickAndAttack();
    void hideControls();
    void hideSkillButtons();

    AttackChain chain_;
    SkillSlots slots_;
    Combo combo_;
    FightCosts costs_;
    KillCounts killCounts_;
    AidChooser aidChooser_;
    engine::Weak<NBRole> self_;
    engine::Point doorPosition_;
    unsigned curPlayerId_ = 0;
    int maxMp_ = 0;
    int curMp_ = 0;
    int startPhase_ = 0;  // counts the dots of the waiting prompt, and then the pulses of the fight image
    int lostFadeStep_ = 0;
    bool bannerHasOpening_ = false;
    bool goStatus_ = true;
    bool isBuilt_ = false;
};
