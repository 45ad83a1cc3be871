// Stand-ins for what is still being written. They are weak, so a real definition replaces its stand-in.
#include "Battle/Battle.h"
#include "Battle/State/NewBattleMessage.h"
#include "engine/NotBuilt.h"
#include "vlengine/VLAnimation.h"

using Record = __stPlayFighterInfo__;

[[gnu::weak]] NBManager* battleManager() {
    return NOT_BUILT("battleManager");
}
[[gnu::weak]] BattleHeroFace* battleHud() {
    return NOT_BUILT("battleHud");
}
[[gnu::weak]] NBRole* heroFighter() {
    return NOT_BUILT("heroFighter");
}
[[gnu::weak]] NBRole* fighterById(unsigned id) {
    return NOT_BUILT("fighterById");
}
[[gnu::weak]] unsigned heroId() {
    return NOT_BUILT("heroId");
}
[[gnu::weak]] unsigned currentMapId() {
    return NOT_BUILT("currentMapId");
}
[[gnu::weak]] void beginBattle(int skipCountDown) {
    NOT_BUILT("beginBattle");
}
[[gnu::weak]] void beginBossBattle(bool started) {
    NOT_BUILT("beginBossBattle");
}
[[gnu::weak]] void RolerunSkill() {
    NOT_BUILT("RolerunSkill");
}
[[gnu::weak]] float RolePosition() {
    return NOT_BUILT("RolePosition");
}
[[gnu::weak]] void NewBattleMessage::clearFighterInfos() {
    NOT_BUILT("clearFighterInfos");
}
[[gnu::weak]] void NewBattleMessage::setIsEnterBackground(bool background) {
    NOT_BUILT("setIsEnterBackground");
}
[[gnu::weak]] void NewBattleMessage::beginPlayAnimation() {
    NOT_BUILT("beginPlayAnimation");
}
[[gnu::weak]] void NewBattleMessage::checkIsSmallMemory(int megabytes) {
    NOT_BUILT("checkIsSmallMemory");
}
[[gnu::weak]] bool NewBattleMessage::isBaseSkillAttack(unsigned skillId) {
    return NOT_BUILT("isBaseSkillAttack");
}
[[gnu::weak]] Record NewBattleMessage::getFighterInfoById(unsigned id) const {
    return NOT_BUILT("getFighterInfoById");
}
[[gnu::weak]] Record NewBattleMessage::getFighterInfoByPos(int index) const {
    return NOT_BUILT("getFighterInfoByPos");
}
[[gnu::weak]] unsigned char NewBattleMessage::GetSelfCamp() const {
    return NOT_BUILT("GetSelfCamp");
}
[[gnu::weak]] std::vector<unsigned> NewBattleMessage::getSameCampFightIdsWithSort(unsigned char camp) const {
    return NOT_BUILT("getSameCampFightIdsWithSort");
}
[[gnu::weak]] void NewBattleMessage::setAllBuliding(unsigned char bossType, unsigned id) {
    NOT_BUILT("setAllBuliding");
}
[[gnu::weak]] unsigned NewBattleMessage::getBulidingByType(unsigned char bossType) const {
    return NOT_BUILT("getBulidingByType");
}
[[gnu::weak]] void NewBattleMessage::createFighter(const Record& record, bool force) {
    NOT_BUILT("createFighter");
}
[[gnu::weak]] void NewBattleMessage::processMessageMapBlock(const __SRV_ACTION_INFO__& action) {
    NOT_BUILT("processMessageMapBlock");
}
[[gnu::weak]] void NewBattleMessage::setMapBlock() {
    NOT_BUILT("setMapBlock");
}
[[gnu::weak]] void NewBattleMessage::clearPlayerElement() {
    NOT_BUILT("clearPlayerElement");
}
[[gnu::weak]] void NewBattleMessage::startDelayTime() {
    NOT_BUILT("startDelayTime");
}
[[gnu::weak]] void NewBattleMessage::setStarBattle(bool started) {
    NOT_BUILT("setStarBattle");
}
[[gnu::weak]] NBRole* NewBattleMessage::getFighterById(unsigned id) const {
    return NOT_BUILT("getFighterById");
}
[[gnu::weak]] NBRole* NewBattleMessage::getBossRole() const {
    return NOT_BUILT("getBossRole");
}
[[gnu::weak]] std::vector<NBRole*> NewBattleMessage::getCampAliveFights(unsigned char camp) const {
    return NOT_BUILT("getCampAliveFights");
}
[[gnu::weak]] unsigned NewBattleMessage::getAliveBossCount() const {
    return NOT_BUILT("getAliveBossCount");
}
[[gnu::weak]] unsigned NewBattleMessage::getAliveMonsterCount() const {
    return NOT_BUILT("getAliveMonsterCount");
}
[[gnu::weak]] unsigned NewBattleMessage::getAlivePlayerCount() const {
    return NOT_BUILT("getAlivePlayerCount");
}
[[gnu::weak]] unsigned NewBattleMessage::getAlivePlayerCount(unsigned char camp) const {
    return NOT_BUILT("getAlivePlayerCount");
}
[[gnu::weak]] unsigned NewBattleMessage::GetAliveCampCount(unsigned char camp) const {
    return NOT_BUILT("GetAliveCampCount");
}
[[gnu::weak]] Record NewBattleMessage::getPlayInfo() const {
    return NOT_BUILT("getPlayInfo");
}
[[gnu::weak]] Record NewBattleMessage::getBossInfo() const {
    return NOT_BUILT("getBossInfo");
}
[[gnu::weak]] Record NewBattleMessage::getCopyBossInfo() const {
    return NOT_BUILT("getCopyBossInfo");
}
[[gnu::weak]] Record NewBattleMessage::getBaseBuliding() const {
    return NOT_BUILT("getBaseBuliding");
}
[[gnu::weak]] bool NewBattleMessage::getLockSkill() const {
    return NOT_BUILT("getLockSkill");
}
[[gnu::weak]] bool NewBattleMessage::isSingleBattle() const {
    return NOT_BUILT("isSingleBattle");
}
[[gnu::weak]] bool NewBattleMessage::isMultipleBattle() const {
    return NOT_BUILT("isMultipleBattle");
}
[[gnu::weak]] bool NewBattleMessage::isHandPvP() const {
    return NOT_BUILT("isHandPvP");
}
[[gnu::weak]] bool NewBattleMessage::isPvpMilitaryAid() const {
    return NOT_BUILT("isPvpMilitaryAid");
}
[[gnu::weak]] bool NewBattleMessage::isHandPvpMilitaryAid() const {
    return NOT_BUILT("isHandPvpMilitaryAid");
}
[[gnu::weak]] bool NewBattleMessage::IsShowShadow_Map() const {
    return NOT_BUILT("IsShowShadow_Map");
}
[[gnu::weak]] bool NewBattleMessage::IsShowBattleResult_Map() const {
    return NOT_BUILT("IsShowBattleResult_Map");
}
[[gnu::weak]] bool NewBattleMessage::IsSpecialMagicMapUse() const {
    return NOT_BUILT("IsSpecialMagicMapUse");
}
[[gnu::weak]] bool NewBattleMessage::IsShowAutoFightBtn() const {
    return NOT_BUILT("IsShowAutoFightBtn");
}
[[gnu::weak]] void NewBattleMessage::setUpController(NBManager& manager) {
    NOT_BUILT("setUpController");
}
[[gnu::weak]] void NewBattleMessage::createPeters() {
    NOT_BUILT("createPeters");
}
[[gnu::weak]] void NewBattleMessage::createPlayers() {
    NOT_BUILT("createPlayers");
}
[[gnu::weak]] void NewBattleMessage::setPlayerBloodbar(const Record& record, unsigned newLife,
                                                       unsigned oldLife) {
    NOT_BUILT("setPlayerBloodbar");
}
[[gnu::weak]] void NewBattleMessage::Sworn_friends_pvp_Player_Battle_Now(int first, int second, int bout) {
    NOT_BUILT("Sworn_friends_pvp_Player_Battle_Now");
}
[[gnu::weak]] void NewBattleMessage::Sworn_friends_pvp_Player_Battle_Out_One(Message* message) {
    NOT_BUILT("Sworn_friends_pvp_Player_Battle_Out_One");
}
[[gnu::weak]] void NewBattleMessage::Sworn_friends_pvp_Player_Battle_Out_All(Message* message) {
    NOT_BUILT("Sworn_friends_pvp_Player_Battle_Out_All");
}
[[gnu::weak]] void NewBattleMessage::Sworn_friends_pvp_RemoveWindow(engine::Node* timerNode) {
    NOT_BUILT("Sworn_friends_pvp_RemoveWindow");
}
[[gnu::weak]] unsigned NewBattleMessage::GetSameCampPlayerID() const {
    return NOT_BUILT("GetSameCampPlayerID");
}
[[gnu::weak]] unsigned NewBattleMessage::GetEnemyCampPlayerID() const {
    return NOT_BUILT("GetEnemyCampPlayerID");
}
[[gnu::weak]] bool NewBattleMessage::IsOnBattleFighting() const {
    return NOT_BUILT("IsOnBattleFighting");
}
[[gnu::weak]] void NewBattleMessage::eudemon_pvp_Player_Battle_Start() {
    NOT_BUILT("eudemon_pvp_Player_Battle_Start");
}
[[gnu::weak]] void NewBattleMessage::setEudemonPvpPlayInfo() {
    NOT_BUILT("setEudemonPvpPlayInfo");
}
[[gnu::weak]] void NewBattleMessage::eudemon_pvp_Player_Battle_Result() {
    NOT_BUILT("eudemon_pvp_Player_Battle_Result");
}
[[gnu::weak]] void NewBattleMessage::create_eudemon_pvpPlayers() {
    NOT_BUILT("create_eudemon_pvpPlayers");
}
[[gnu::weak]] void NewBattleMessage::setSupportStatus(bool on, unsigned owner) {
    NOT_BUILT("setSupportStatus");
}
[[gnu::weak]] void NewBattleMessage::startSupport() {
    NOT_BUILT("startSupport");
}
[[gnu::weak]] void NewBattleMessage::stopSupport() {
    NOT_BUILT("stopSupport");
}
[[gnu::weak]] void NewBattleMessage::setTalentSkillInfo() {
    NOT_BUILT("setTalentSkillInfo");
}
[[gnu::weak]] void NewBattleMessage::startBurningTimer() {
    NOT_BUILT("startBurningTimer");
}
[[gnu::weak]] void NewBattleMessage::startSubstituteFighter() {
    NOT_BUILT("startSubstituteFighter");
}
[[gnu::weak]] void NewBattleMessage::startReliefTroops() {
    NOT_BUILT("startReliefTroops");
}
[[gnu::weak]] int NewBattleMessage::getReliefTroopsCount() const {
    return NOT_BUILT("getReliefTroopsCount");
}
[[gnu::weak]] void NewBattleMessage::startFengYinCoolDown() {
    NOT_BUILT("startFengYinCoolDown");
}
[[gnu::weak]] void NewBattleMessage::ControlCoolTime(const __stMagicState__& state, unsigned seconds) {
    NOT_BUILT("ControlCoolTime");
}
[[gnu::weak]] void NewBattleMessage::clearGodWeaponTimes(unsigned owner) {
    NOT_BUILT("clearGodWeaponTimes");
}
[[gnu::weak]] void NewBattleMessage::beginFightUseMilitaryAid() {
    NOT_BUILT("beginFightUseMilitaryAid");
}
[[gnu::weak]] void NewBattleMessage::increaseAttackTimes() {
    NOT_BUILT("increaseAttackTimes");
}
[[gnu::weak]] void NewBattleMessage::playHitSound() {
    NOT_BUILT("playHitSound");
}
[[gnu::weak]] void NewBattleMessage::preloadMAiNBAnimation(const Record& record) {
    NOT_BUILT("preloadMAiNBAnimation");
}
[[gnu::weak]] bool NewBattleMessage::updataElementStatus(const Record& record) {
    return NOT_BUILT("updataElementStatus");
}
[[gnu::weak]] void NewBattleMessage::preloadPlotDialogue() {
    NOT_BUILT("preloadPlotDialogue");
}
[[gnu::weak]] void NewBattleMessage::preloadPlotDialogueLvBu() {
    NOT_BUILT("preloadPlotDialogueLvBu");
}
[[gnu::weak]] void NewBattleMessage::clearPlotDialogue() {
    NOT_BUILT("clearPlotDialogue");
}
[[gnu::weak]] void NewBattleMessage::preloadFightSound() {
    NOT_BUILT("preloadFightSound");
}
[[gnu::weak]] void NewBattleMessage::unloadFightSound() {
    NOT_BUILT("unloadFightSound");
}
[[gnu::weak]] void NewBattleMessage::sendAttackMessage(const __stAttackInfo__& report) {
    NOT_BUILT("sendAttackMessage");
}
[[gnu::weak]] void NewBattleMessage::sendKillMessage(const __stKillInfo__& report) {
    NOT_BUILT("sendKillMessage");
}
[[gnu::weak]] void NewBattleMessage::sendKillInfo(unsigned killer, unsigned victim, unsigned killerOwner) {
    NOT_BUILT("sendKillInfo");
}
[[gnu::weak]] void NewBattleMessage::sendSkillInfo(const __struSkillInfo__& cast) {
    NOT_BUILT("sendSkillInfo");
}
[[gnu::weak]] void NewBattleMessage::sendSkillMoveInfo(const __struSkillmove__& turn) {
    NOT_BUILT("sendSkillMoveInfo");
}
[[gnu::weak]] void NewBattleMessage::sendChgEudStatusMessage(const std::vector<__stChgEudStatus__>& changes,
                                                             unsigned source, unsigned target) {
    NOT_BUILT("sendChgEudStatusMessage");
}
[[gnu::weak]] void NewBattleMessage::sendRemoveStatus(unsigned source, unsigned fighter, unsigned status) {
    NOT_BUILT("sendRemoveStatus");
}
[[gnu::weak]] void NewBattleMessage::sendUserMagic(unsigned skillId) {
    NOT_BUILT("sendUserMagic");
}
[[gnu::weak]] void NewBattleMessage::sendWalkMessage(const std::vector<__FightWalk__>& walks) {
    NOT_BUILT("sendWalkMessage");
}
[[gnu::weak]] void NewBattleMessage::sendActionBeginMessage() {
    NOT_BUILT("sendActionBeginMessage");
}
[[gnu::weak]] void NewBattleMessage::sendAutoAiInfo() {
    NOT_BUILT("sendAutoAiInfo");
}
[[gnu::weak]] void NewBattleMessage::sendBeginBattleMessage() {
    NOT_BUILT("sendBeginBattleMessage");
}
[[gnu::weak]] void NewBattleMessage::sendFinishMyScore() {
    NOT_BUILT("sendFinishMyScore");
}
[[gnu::weak]] void NewBattleMessage::sendBossDamageAndClear() {
    NOT_BUILT("sendBossDamageAndClear");
}
[[gnu::weak]] void NewBattleMessage::sendLeaveCopyMapMessage() {
    NOT_BUILT("sendLeaveCopyMapMessage");
}
[[gnu::weak]] int NewBattleMessage::getSuckBloodLife(unsigned attacker, unsigned owner, int damage) {
    return NOT_BUILT("getSuckBloodLife");
}
[[gnu::weak]] void NewBattleMessage::setCallBossDamageAndClear() {
    NOT_BUILT("setCallBossDamageAndClear");
}
[[gnu::weak]] bool NewBattleMessage::processMessageMyRankInfo(unsigned rank, const char* damage) {
    return NOT_BUILT("processMessageMyRankInfo");
}
[[gnu::weak]] void NewBattleMessage::setShowWinInfo(const char* text) {
    NOT_BUILT("setShowWinInfo");
}
[[gnu::weak]] void NewBattleMessage::showWinInfo() {
    NOT_BUILT("showWinInfo");
}
[[gnu::weak]] void NewBattleMessage::setBeginTime() {
    NOT_BUILT("setBeginTime");
}
[[gnu::weak]] void NewBattleMessage::setEndTime() {
    NOT_BUILT("setEndTime");
}
[[gnu::weak]] void NewBattleMessage::sendHurtInfo(NBRole* attacker, NBRole* target, bool remote,
                                                  EShowDamageType kind, __stAttackInfo__& attack,
                                                  __stKillInfo__& kill) {
    NOT_BUILT("sendHurtInfo");
}
[[gnu::weak]] std::int64_t NewBattleMessage::getMaxAttackValue(NBRole* attacker, NBRole* target) {
    return NOT_BUILT("getMaxAttackValue");
}
[[gnu::weak]] float NewBattleMessage::getAddDmgPercent(unsigned char camp) const {
    return NOT_BUILT("getAddDmgPercent");
}
[[gnu::weak]] void NewBattleMessage::setAddDmgPercent(unsigned char camp, float ratio) {
    NOT_BUILT("setAddDmgPercent");
}
[[gnu::weak]] void NewBattleMessage::initTalentSkillInfo(const Record& record) {
    NOT_BUILT("initTalentSkillInfo");
}
[[gnu::weak]] void NewBattleMessage::tryRemoveTalent(unsigned owner, unsigned role) {
    NOT_BUILT("tryRemoveTalent");
}
[[gnu::weak]] void NewBattleMessage::clearTalentSkillInfo() {
    NOT_BUILT("clearTalentSkillInfo");
}
[[gnu::weak]] void NewBattleMessage::supportTime(float seconds) {
    NOT_BUILT("supportTime");
}
[[gnu::weak]] void NewBattleMessage::onTalentTime(float seconds) {
    NOT_BUILT("onTalentTime");
}
[[gnu::weak]] void NewBattleMessage::onBurningTime(float seconds) {
    NOT_BUILT("onBurningTime");
}
[[gnu::weak]] std::int64_t NewBattleMessage::getMaxValue(const char* key) const {
    return NOT_BUILT("getMaxValue");
}
NewBattleMessage::NewBattleMessage() = default;
AnimationCache::AnimationCache() = default;
AnimationCache::~AnimationCache() = default;
int Roster::playerCount() const {
    return NOT_BUILT("playerCount");
}
const Record* Roster::find(unsigned) const {
    return NOT_BUILT("find");
}
Record* Roster::find(unsigned) {
    return NOT_BUILT("find");
}
