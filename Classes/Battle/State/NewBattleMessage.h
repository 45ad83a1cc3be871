#pragma once

#include "Battle/Damage/Talents/TalentTables.h"
#include "Battle/State/AnimationCache.h"
#include "Battle/State/BattleState.h"
#include "Data/EShowDamageType.h"
#include "Protocol/BattleReports.h"
#include "engine/Geometry.h"
#include "engine/Singleton.h"

#include <list>

namespace engine {
class Node;
}
class BattleHeroFace;
class NBManager;
class NBRole;
struct __SRV_ACTION_INFO__;

// The battle's state, and its messages to and from the game server. The fighters themselves belong to the map
// layer and are found by id. Each heading below names the source file, NewBattleMessage_<heading>.cpp.
class NewBattleMessage : public engine::Object, public engine::Singleton<NewBattleMessage> {
public:
    using Record = __stPlayFighterInfo__;
    using Message = VLEngine::VLDataTransStream;

    NewBattleMessage();

    BattleState& state() { return battle_; }
    TalentTables& talents() { return talents_; }

    // Ends the battle: forgets its data and stops its timers. The map layer removes the fighters.
    void clearFighterInfos();
    // To be called when a battle's map is left for another.
    void forgetPreparations() { preparations_ = {}; }
    // Going to the background pauses a battle, until beginPlayAnimation() or until it ends.
    void setIsEnterBackground(bool background);
    void beginPlayAnimation();
    // Sets the small-memory flag when less than this is free, and clears it otherwise.
    void checkIsSmallMemory(int megabytes);
    static bool isDebugOutputLog() { return false; }
    // Only scripts call it. In spite of its name, it is false for basic attacks and true for all other
    // skills. The rest of the code asks isBasicAttack().
    static bool isBaseSkillAttack(unsigned skillId);

    // roster: records. Those that are returned by value are empty when nothing matches.

    Record getFighterInfoById(unsigned id) const;
    Record getFighterInfoByPos(int index) const;
    int getFighterInfoSize() const { return battle_.roster.size(); }
    int getFighterPlayerCount() const { return battle_.roster.playerCount(); }
    // 1 while the hero has no record.
    unsigned char GetSelfCamp() const;
    static unsigned char getOtherCamp(unsigned char camp) { return camp == kCamp2 ? kCamp1 : kCamp2; }
    std::vector<unsigned> getSameCampFightIdsWithSort(unsigned char camp) const;
    void setAllBuliding(unsigned char bossType, unsigned id);
    unsigned getBulidingByType(unsigned char bossType) const;

    // fighters: putting them on the map, and the map's blocks.

    // Unless forced, does nothing for an id that is on the map already.
    void createFighter(const Record& record, bool force = false);
    void createFighterEx(const Record& record, bool force) { createFighter(record, force); }
    void processMessageMapBlock(const __SRV_ACTION_INFO__& action);
    // Opens the next block of a battle that is fought alone.
    void setMapBlock();
    const __stMapBlockInfo__* getCurBlockInfo() const { return &battle_.m_curBlockInfo; }
    // Where on the map a fighter begins.
    static engine::Point startPositionOf(const Record& record);
    // Takes back what the hero's fighter has left behind outside of itself. To be called when it leaves the
    // map; createFighter() does the rest when he returns.
    void dismissHero(const NBRole& hero);
    void clearPlayerElement();
    // Lets the fighters act from the next tick on, unless setStarBattle(false) holds them.
    void startDelayTime();
    void setStarBattle(bool started);

    // queries: about the fighters on the map, and about the kind of battle.

    NBRole* getFighterById(unsigned id) const;
    NBRole* getBossRole() const;
    // The camp's player comes first.
    std::vector<NBRole*> getCampAliveFights(unsigned char camp) const;
    unsigned getAliveBossCount() const;
    unsigned getAliveMonsterCount() const;
    unsigned getAlivePlayerCount() const;
    unsigned getAlivePlayerCount(unsigned char camp) const;
    unsigned GetAliveCampCount(unsigned char camp) const;
    // The first other player, event boss, copy boss, and base of the other camp.
    Record getPlayInfo() const;
    Record getBossInfo() const;
    Record getCopyBossInfo() const;
    Record getBaseBuliding() const;
    // The boss of the first life bar.
    Record getFirstBossInfo() const;
    // Also true while the hero is stunned, or a buff locks his skills.
    bool getLockSkill() const;

    bool isSingleBattle() const;
    bool isMultipleBattle() const;
    bool isHandPvP() const;
    bool isPvpMilitaryAid() const;
    bool isHandPvpMilitaryAid() const;
    // Whether the talents that are meant for fights between players work on this map.
    bool arePvpTalentsOn() const;
    bool IsShowShadow_Map() const;
    bool IsShowBattleResult_Map() const;
    bool IsSpecialMagicMapUse() const;
    bool IsShowAutoFightBtn() const;

    // setup and hud: what the controller and its HUD show.

    // Builds the controls and fills the HUD for the kind of map that has just loaded.
    void setUpController(NBManager& manager);
    void createPeters();
    void createPlayers();
    void setPlayerBloodbar(const Record& record, unsigned newLife, unsigned oldLife);

    // 3v3, whose pair also serves the pets' bouts.

    void Sworn_friends_pvp_Player_Battle_Now(int first, int second, int bout);
    void Sworn_friends_pvp_Player_Battle_Out_One(Message* message);
    void Sworn_friends_pvp_Player_Battle_Out_All(Message* message);
    void Sworn_friends_pvp_RemoveWindow(engine::Node* timerNode);
    // The pair's fighter of the hero's camp and of the other one; 0 or empty when there is none.
    unsigned GetSameCampPlayerID() const;
    unsigned GetEnemyCampPlayerID() const;
    Record getSworn_friends_pvpHeroInfo() const { return getFighterInfoById(GetSameCampPlayerID()); }
    Record getSworn_friends_pvpPlayInfo() const { return getFighterInfoById(GetEnemyCampPlayerID()); }
    bool IsOnBattleFighting() const;
    bool CheckIsOnBattleFightingByID(unsigned id) const { return battle_.pair.contains(id); }
    unsigned getOutFighterId() const { return battle_.m_idOutFighter; }

    // pets: pets against pets.

    void eudemon_pvp_Player_Battle_Start();
    // Starts the next bout, or ends the match when a side has no wave left.
    void setEudemonPvpPlayInfo();
    // To be called after state().petBouts.removeFallen().
    void eudemon_pvp_Player_Battle_Result();
    void create_eudemon_pvpPlayers();

    // timers: support, relief troops, cool-downs and the hit sound.

    void setSupportStatus(bool on, unsigned owner);
    void startSupport();
    void stopSupport();
    void setTalentSkillInfo();
    void startBurningTimer();
    void startSubstituteFighter();
    void startReliefTroops();
    int getReliefTroopsCount() const;
    // Keeps the seal from firing for 20 seconds.
    void startFengYinCoolDown();
    // Makes the state with the same fighter and kind ready again after this time.
    void ControlCoolTime(const __stMagicState__& state, unsigned seconds);
    void clearGodWeaponTimes(unsigned owner);
    void beginFightUseMilitaryAid();
    // For each of the hero's hits: keeps the best combo, gives mana and plays the hit sound.
    void increaseAttackTimes();
    // Plays nothing while the last hit sound is still playing.
    void playHitSound();

    // preload: animations, portraits and sounds.

    void preloadMAiNBAnimation(const Record& record);
    // Counts a leaving fighter out of its kind's cache. Returns whether an animation was released.
    bool updataElementStatus(const Record& record);
    void preloadPlotDialogue();
    void preloadPlotDialogueLvBu();
    void clearPlotDialogue();
    void preloadFightSound();
    void unloadFightSound();

    // send. Reports that no other client needs on the current map are not sent.

    void sendAttackMessage(const __stAttackInfo__& report);
    // Also opens the next block, or reports the score, when the last monster has fallen.
    void sendKillMessage(const __stKillInfo__& report);
    void sendKillInfo(unsigned killer, unsigned victim, unsigned killerOwner);
    // Fills in the map id, and scales the place.
    void sendSkillInfo(const __struSkillInfo__& cast);
    void sendSkillMoveInfo(const __struSkillmove__& turn);
    // Sends nothing for more than StatusChanges::kMaxSent changes.
    void sendChgEudStatusMessage(const std::vector<__stChgEudStatus__>& changes, unsigned source,
                                 unsigned target);
    void sendRemoveStatus(unsigned source, unsigned fighter, unsigned status);
    void sendUserMagic(unsigned skillId);
    void sendWalkMessage(const std::vector<__FightWalk__>& walks);
    void sendActionBeginMessage();
    void sendAutoAiInfo();
    void sendBeginBattleMessage();
    void sendFinishMyScore();
    void sendBossDamageAndClear();
    void sendLeaveCopyMapMessage();
    // Tells the server that a resource file is missing: only from the game scene, and at most five times, so
    // that a broken installation doesn't flood it.
    void sendResCheckInfo(const char* path);
    // On a map that allows battles: the player has left the game for a while.
    void sendEnterBackgroundMsg();
    // The player is back: the party leader's client no longer steers the hero.
    void sendChangeAiMessage();

    // reports: the hits and kills of other clients.

    // The life that a hit steals for its attacker; 0 when the talent doesn't fire.
    int getSuckBloodLife(unsigned attacker, unsigned owner, int damage);

    // events: bosses, rankings and awards.

    // In spite of its name, adds to the damage that the hero has dealt to the boss since the last report.
    void setBossDamage(unsigned amount) { battle_.boss.m_nBossDamage += amount; }
    // Moves that damage to the hero's total against a summoned boss, which the HUD shows.
    void setCallBossDamageAndClear();
    // Returns false when there is no HUD.
    bool processMessageMyRankInfo(unsigned rank, const char* damage);
    // Ends the battle with a notice that closes by itself and then leaves.
    void setShowWinInfo(const char* text);
    // Shows the award that is waiting, if any; its button leaves.
    void showWinInfo();
    void setBeginTime();
    void setEndTime();
    int getScoreCombo() const { return battle_.score.combo(); }
    int getScoreOper() const { return battle_.score.hitsTaken(); }
    int getScoreKill() const { return battle_.score.survival(m_bIsSingle); }
    int getScoreTime() const { return battle_.score.time(); }

    // The damage model and the talents, in Battle/Damage.

    // In spite of its name, computes a hit and takes it off the target's life. It fills in the two reports
    // for the caller, who sends them. Does nothing for a remote skill, whose hits another client computes.
    void sendHurtInfo(NBRole* attacker, NBRole* target, bool remote, EShowDamageType kind,
                      __stAttackInfo__& attack, __stKillInfo__& kill);
    std::int64_t getMaxAttackValue(NBRole* attacker, NBRole* target);
    float getAddDmgPercent(unsigned char camp) const;
    void setAddDmgPercent(unsigned char camp, float ratio);
    void initTalentSkillInfo(const Record& record);
    void tryRemoveTalent(unsigned owner, unsigned role);
    // Whether a pet's survival talent fires at this remaining life, which is then at least 1.
    bool isTriggerTalentTiger(unsigned id, std::uint32_t& life) const;
    void clearTalentSkillInfo();
    void supportTime(float seconds);
    void onTalentTime(float seconds);
    void onBurningTime(float seconds);

    // Values of the running battle.

    int getAttackTimes() const { return battle_.score.m_nAttackTimes; }
    void setAttackTimes(int count) { battle_.score.m_nAttackTimes = count; }
    void setLockSkill(bool locked) { battle_.m_bLockSkill = locked; }
    bool getIsFinishFight() const { return battle_.m_bIsFinishFight; }
    void setIsFinishFight(bool finished) { battle_.m_bIsFinishFight = finished; }
    // 0 until the hero's fighter has been created.
    unsigned char GetHeroCamp() const { return battle_.m_ucHeroCamp; }
    unsigned char getThroughType() const { return battle_.ThroughType; }
    void setThroughType(unsigned char type) { battle_.ThroughType = type; }
    int getReviveTime() const { return battle_.m_nReviveTime; }
    void setReviveTime(int seconds) { battle_.m_nReviveTime = seconds; }
    bool getPvpCanFight() const { return battle_.PvpCanFight; }
    void setPvpCanFight(bool can) { battle_.PvpCanFight = can; }
    bool getReturnMainSecne() const { return battle_.ReturnMainSecne; }
    void setReturnMainSecne(bool returning) { battle_.ReturnMainSecne = returning; }
    bool getBossBeginBattle() const { return battle_.boss.BossBeginBattle; }
    void setBossBeginBattle(bool begun) { battle_.boss.BossBeginBattle = begun; }
    unsigned getCallBossID() const { return battle_.boss.CallBossID; }
    void setCallBossID(unsigned id) { battle_.boss.CallBossID = id; }
    unsigned getCallBossDamage() const { return battle_.boss.CallBossDamage; }
    void setCallBossDamage(unsigned damage) { battle_.boss.CallBossDamage = damage; }
    unsigned getCallBossMaxLife() const { return battle_.boss.CallBossMaxLife; }
    void setCallBossMaxLife(unsigned life) { battle_.boss.CallBossMaxLife = life; }
    void setCheckHurtRate(float seconds) { battle_.damage.m_fCheckHurtRate = seconds; }
    // 0 for an unknown key.
    std::int64_t getMaxValue(const char* key) const;

    // Values that outlast a battle: settings, and what arrives before the map's launch or is read after it.

    bool getIsSingle() const { return m_bIsSingle; }
    // 0 and less mean no limit.
    std::int64_t getDmgUpperLimit() const { return m_nDmgUpperLimit; }
    // The share of a fighter's max life that one hit can steal.
    void setSuckBloodCapRate(float rate) { m_fSuckBloodCapRate = rate; }
    int getLimitTime() const { return preparations_.m_nLimitTime; }
    void setLimitTime(int seconds) { preparations_.m_nLimitTime = seconds; }
    int getBossLeaveTime() const { return preparations_.m_nBossLeaveTime; }
    void setBossLeaveTime(int seconds) { preparations_.m_nBossLeaveTime = seconds; }
    // The cell where the hero would come back to life.
    float getHeroDeathPosX() const { return m_ptHeroDeathPos.x; }
    float getHeroDeathPosY() const { return m_ptHeroDeathPos.y; }
    // The gauge of the ultimate skill.
    int getCurDaZhaoCool() const { return CurDaZhaoCool; }
    void setCurDaZhaoCool(int value) { CurDaZhaoCool = value; }
    // The copy's id, as scripts know it.
    unsigned getCurMapID() const { return CurMapID; }
    void setCurMapID(unsigned id) { CurMapID = id; }
    // How large numbers over fighters are, 1 to 3.
    int getNumScale() const { return NumScale; }
    void setNumScale(int scale) { NumScale = scale; }
    // Keeps fewer animations at hand.
    bool isSmallMemory() const { return m_bSmallMemory; }
    void setSmallMemory(bool small) { m_bSmallMemory = small; }
    bool getPreloadAllMonster() const { return PreloadAllMonster; }
    void setPreloadAllMonster(bool all) { PreloadAllMonster = all; }
    bool getIsAutoFightGuide() const { return IsAutoFightGuide; }
    void setIsAutoFightGuide(bool running) { IsAutoFightGuide = running; }
    bool getCloseLightEffect() const { return CloseLightEffect; }
    void setCloseLightEffect(bool off) { CloseLightEffect = off; }
    bool getCallBossBeginFight() const { return CallBossBeginFight; }
    void setCallBossBeginFight(bool begun) { CallBossBeginFight = begun; }
    // The server has found changed data files, and the player has not been told yet.
    bool getCheckMD5() const { return CheckMD5; }
    void setCheckMD5(bool failed) { CheckMD5 = failed; }
    bool getAllAutoFight() const { return AllAutoFight; }
    void setAllAutoFight(bool automatic) { AllAutoFight = automatic; }
    bool getMapLoadFinish() const { return MapLoadFinish; }
    void setMapLoadFinish(bool finished) { MapLoadFinish = finished; }

private:
    static constexpr float kTickSeconds = 1.0F / 30;

    // roster
    void processMessageFighterInfo(Message& message);
    void processMessageMonsterTypeInfo(Message& message);
    void processMessageMonsterType(Message& message);
    void processMessageMonsterInfo(Message& message);
    void processMessageCreateMonster(Message& message);
    std::vector<Record> readPlacedMonsters(Message& message);
    void processMessageMonsterAi(Message& message);
    void processMessageArenaAi(Message& message);
    void processMessageHeroAi(Message& message);
    void completeFromMonsterTables(Record& record) const;
    void welcomeFighter(const Record& record);

    // fighters
    void createFighters();
    void welcomeHero(const Record& record);
    void fillBlock();
    void lockCurBlock();
    void checkMapCenter(float seconds);
    void clearMonsterElement();
    void aiDelayTime(float seconds);

    // hud
    void showNewFighter(NBRole& role, const Record& record);
    void showNewBoss(BattleHeroFace& hud, const Record& boss);
    void showHeroLife(NBManager& manager, const Record& hero, unsigned life);
    void showPlayerLife(NBManager& manager, unsigned id, unsigned life);

    // 3v3 and pets
    void setUp3v3();
    bool show3v3Sides(const FightingPair& shown);
    void createSworn_friends_pvpPlayers();
    void InitSworn_friends_pvpPlayInfo();
    void announceBoutSoon();
    void SetSworn_friends_pvp_StartTime();
    void Sworn_friends_pvp_OffLine_ActionEnd(engine::Node* notice);
    void Sworn_friends_pvp_RemoveWindowActionEnd();
    void runBoutDelay(float seconds, void (NewBattleMessage::*then)());
    void stopBoutDelays();
    void placeForBout(NBRole& role, const Record& record, bool fights, float safeSeconds);
    void addPetToWave(const Record& pet);
    void initEudemonPvpScufflePlayInfo();
    void initEudemonPvpSinglePlayInfo();
    void beginPetBout();
    void showPetSides();
    void eudemon_pvp_Player_Battle_Now();

    // timers
    void initReliefTroops();
    void onSubstituteTime(float seconds);
    void onCoolTimerFengYin(float seconds);
    void onCoolTimerSpeciaMagic(engine::Node* node, void* entry);
    void stopCoolDowns();
    void resetBeHitSoundEffect(float seconds);

    // preload
    AnimationCache* cacheOf(const Record& record);
    void preloadNBAnimation(const Record& record, AnimationCache& cache, bool countUse);
    void preloadLocalSkill(Record& monster);
    void preloadFighter(unsigned id);
    void clearAnimations();

    // send
    void walkScheduler(float seconds);

    // interact and reports
    void processMessageInteract(Message& message);
    void processMessageBeginBattle();
    void processDamageFactor(Message& message);
    void processMessageRemoveStatus(Message& message);
    void processMessageInteractCityGuardDamage(Message& message);
    void processMessageFightWalk(Message& message);
    void processMessageInteractAttack(Message& message);
    void processMessageInteractKill(Message& message);
    void applyHit(const __stAttackInfo__& report, const AttackTarget& hit);
    void applyLifeSteal(const __stAttackInfo__& report, NBRole& target, int damage);
    void awaitKillReport(unsigned victim, const __stAttackInfo__& lastHit);
    void reportOwnDeaths(float seconds);
    void applyKill(const __stKillInfo__& report);
    void removeVictim(NBManager& manager, NBRole& victim, unsigned killerOwner);
    void judgeMonsterBattle(NBManager& manager, bool bossFell);
    void judgePlayerBattle(NBManager& manager, const __stKillInfo__& report);

    // events
    void processMessageCalendar(Message& message);
    void processMyRank(Message& message);
    void processMessageBossLeaveTime(Message& message);
    void processMessageCalendarBossHpUpdata(Message& message);
    void processMessageArenaTime(Message& message);
    void processMessageBattleReviveTime(Message& message);
    void processMessageBossBeginBattle(Message& message);
    void processMessageBattleAward(Message& message);
    void processMessageUserCallBoss(Message& message);
    void processCallBossDamage(Message& message);
    void processCallBossBegin(Message& message);
    void processMessageEudGenral(Message& message);
    void processMessageCheckMsg(Message& message);
    VLEngine::VLString takeWinInfo();
    bool showLeavingNotice(const VLEngine::VLString& text);
    void onBattleAwardSure(engine::Node* box);

    BattleState battle_;
    BattlePreparations preparations_;
    TalentTables talents_;
    AnimationCache m_pFightAnis;
    AnimationCache m_pMonsterAnis;
    AnimationCache m_pEudAnis;
    AnimationCache m_pMAiAnis;
    // The running cool-downs of special magics; their actions point to them.
    std::list<__stMagicState__> m_vecCoolTimeControl;

    engine::Point m_ptHeroDeathPos;
    std::int64_t m_nDmgUpperLimit = 0;
    float m_fSuckBloodCapRate = 0;
    int m_nResCheckCount = 0;
    int CurDaZhaoCool = 0;
    unsigned CurMapID = 0;
    int NumScale = 1;
    bool m_bIsSingle = true;
    bool m_bSmallMemory = false;
    bool m_bEnterBackground = false;
    bool PreloadAllMonster = false;
    bool IsAutoFightGuide = false;
    bool CloseLightEffect = false;
    bool CallBossBeginFight = false;
    bool CheckMD5 = false;
    bool AllAutoFight = false;
    bool MapLoadFinish = false;
};
