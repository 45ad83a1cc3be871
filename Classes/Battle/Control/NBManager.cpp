#include "Battle/Control/NBManager.h"

#include "Data/SkillRecords.h"
#include "engine/NotBuilt.h"

NBManager::NBManager() = default;
NBManager::~NBManager() = default;

void NBManager::creatBattleNode(bool twoSided) {
    NOT_BUILT("NBManager::creatBattleNode");
}

void NBManager::clearData() {
    NOT_BUILT("NBManager::clearData");
}

BattleHeroFace* NBManager::hud() {
    return NOT_BUILT("NBManager::hud");
}

VLJoystick* NBManager::joystick() {
    return NOT_BUILT("NBManager::joystick");
}

NBRole* NBManager::getSelf() {
    return NOT_BUILT("NBManager::getSelf");
}

void NBManager::forgetSelf() {
    NOT_BUILT("NBManager::forgetSelf");
}

NBRole* NBManager::getFighterById(unsigned id) {
    return NOT_BUILT("NBManager::getFighterById");
}

int NBManager::getRoleTypeWithLookface(int lookface) {
    return NOT_BUILT("NBManager::getRoleTypeWithLookface");
}

void NBManager::creatCountDownNode() {
    NOT_BUILT("NBManager::creatCountDownNode");
}

void NBManager::onCountDownTimerOut() {
    NOT_BUILT("NBManager::onCountDownTimerOut");
}

void NBManager::beginFight() {
    NOT_BUILT("NBManager::beginFight");
}

void NBManager::setAllTime(int beginMode) {
    NOT_BUILT("NBManager::setAllTime");
}

void NBManager::showGoAnimation() {
    NOT_BUILT("NBManager::showGoAnimation");
}

void NBManager::attackEvent(VLNode* sender) {
    NOT_BUILT("NBManager::attackEvent");
}

void NBManager::pressButton(int slot) {
    NOT_BUILT("NBManager::pressButton");
}

__stuMagictype__ NBManager::getSkillByOption(int slot) {
    return NOT_BUILT("NBManager::getSkillByOption");
}

void NBManager::setSkillImage(int slot, const char* image) {
    NOT_BUILT("NBManager::setSkillImage");
}

void NBManager::setCoolTime(int slot, float milliseconds) {
    NOT_BUILT("NBManager::setCoolTime");
}

void NBManager::setSkillCostMp(int slot, int cost) {
    NOT_BUILT("NBManager::setSkillCostMp");
}

float NBManager::getCoolTime(int slot) const {
    return NOT_BUILT("NBManager::getCoolTime");
}

float NBManager::getCoolTotalTime(int slot) const {
    return NOT_BUILT("NBManager::getCoolTotalTime");
}

void NBManager::clearCoolTime() {
    NOT_BUILT("NBManager::clearCoolTime");
}

void NBManager::TriggerFengYinMagic(int milliseconds, int count) {
    NOT_BUILT("NBManager::TriggerFengYinMagic");
}

bool NBManager::isSkillFengYin(int slot) {
    return NOT_BUILT("NBManager::isSkillFengYin");
}

void NBManager::creatLockSkillAll() {
    NOT_BUILT("NBManager::creatLockSkillAll");
}

void NBManager::clearLockSkillAll() {
    NOT_BUILT("NBManager::clearLockSkillAll");
}

void NBManager::lockScreen() {
    NOT_BUILT("NBManager::lockScreen");
}

void NBManager::setHeroFaceMp(int mana) {
    NOT_BUILT("NBManager::setHeroFaceMp");
}

void NBManager::doDoubleHit(unsigned count) {
    NOT_BUILT("NBManager::doDoubleHit");
}

void NBManager::removeDoubleHit() {
    NOT_BUILT("NBManager::removeDoubleHit");
}

void NBManager::beHitToAddDoubleHitMp() {
    NOT_BUILT("NBManager::beHitToAddDoubleHitMp");
}

void NBManager::setDaZhaoCool(int hits, int lifeLost, bool owned) {
    NOT_BUILT("NBManager::setDaZhaoCool");
}

void NBManager::setDaZhaoCoolByKill(int kills) {
    NOT_BUILT("NBManager::setDaZhaoCoolByKill");
}

void NBManager::createDaZhaoGuide() {
    NOT_BUILT("NBManager::createDaZhaoGuide");
}

void NBManager::onJoystickBegan(float radians) {
    NOT_BUILT("NBManager::onJoystickBegan");
}

void NBManager::onJoystickEnded() {
    NOT_BUILT("NBManager::onJoystickEnded");
}

void NBManager::resetJoystickData() {
    NOT_BUILT("NBManager::resetJoystickData");
}

void NBManager::upEvent() {
    NOT_BUILT("NBManager::upEvent");
}

void NBManager::downEvent() {
    NOT_BUILT("NBManager::downEvent");
}

void NBManager::leftEvent() {
    NOT_BUILT("NBManager::leftEvent");
}

void NBManager::rightEvent() {
    NOT_BUILT("NBManager::rightEvent");
}

void NBManager::sendNewPosWalk(NBRole* role, engine::Point from, engine::Point to, bool filter) {
    NOT_BUILT("NBManager::sendNewPosWalk");
}

void NBManager::showBattleWin(bool withOpening) {
    NOT_BUILT("NBManager::showBattleWin");
}

void NBManager::showKillBoss() {
    NOT_BUILT("NBManager::showKillBoss");
}

void NBManager::onKillBossOnComplete() {
    NOT_BUILT("NBManager::onKillBossOnComplete");
}

void NBManager::showBattleLost() {
    NOT_BUILT("NBManager::showBattleLost");
}

void NBManager::createWinNode(bool withOpening) {
    NOT_BUILT("NBManager::createWinNode");
}

void NBManager::show3v3BattleResult(bool won) {
    NOT_BUILT("NBManager::show3v3BattleResult");
}

void NBManager::show3V3PBattleEnd(VLEngine::VLDataTransStream* result) {
    NOT_BUILT("NBManager::show3V3PBattleEnd");
}

void NBManager::createEnterBackgroundWnd() {
    NOT_BUILT("NBManager::createEnterBackgroundWnd");
}

void NBManager::returnLoginScreenEx() {
    NOT_BUILT("NBManager::returnLoginScreenEx");
}

void NBManager::createPvpInfoNode() {
    NOT_BUILT("NBManager::createPvpInfoNode");
}

void NBManager::createBattleInfo() {
    NOT_BUILT("NBManager::createBattleInfo");
}

void NBManager::setKill(unsigned id) {
    NOT_BUILT("NBManager::setKill");
}

void NBManager::setBeKill(unsigned id) {
    NOT_BUILT("NBManager::setBeKill");
}

int NBManager::getKill(unsigned id) const {
    return NOT_BUILT("NBManager::getKill");
}

int NBManager::getBeKill(unsigned id) const {
    return NOT_BUILT("NBManager::getBeKill");
}

void NBManager::updataBattleInfo(const __stPlayFighterInfo__& killer, const __stPlayFighterInfo__& victim) {
    NOT_BUILT("NBManager::updataBattleInfo");
}

void NBManager::updataKillBaseInfo(const __stPlayFighterInfo__& killer, unsigned char bossType) {
    NOT_BUILT("NBManager::updataKillBaseInfo");
}

void NBManager::show3V3PK_Vs_Action(int bout) {
    NOT_BUILT("NBManager::show3V3PK_Vs_Action");
}

void NBManager::ShowWatchModle() {
    NOT_BUILT("NBManager::ShowWatchModle");
}

void NBManager::militaryAidShapeshift(int roleId, int aidId, int ownerId, unsigned char change, bool report) {
    NOT_BUILT("NBManager::militaryAidShapeshift");
}

void NBManager::militaryAidRevert() {
    NOT_BUILT("NBManager::militaryAidRevert");
}

void NBManager::clearMilitaryAidData() {
    NOT_BUILT("NBManager::clearMilitaryAidData");
}

bool NBManager::isUseAllMilitaryAid() {
    return NOT_BUILT("NBManager::isUseAllMilitaryAid");
}

void NBManager::updataAidState() {
    NOT_BUILT("NBManager::updataAidState");
}

void NBManager::setHeroInfo() {
    NOT_BUILT("NBManager::setHeroInfo");
}

void NBManager::setSworn_friends_pvpHeroInfo() {
    NOT_BUILT("NBManager::setSworn_friends_pvpHeroInfo");
}

void NBManager::setEudemonPvpScuffleHeroInfo() {
    NOT_BUILT("NBManager::setEudemonPvpScuffleHeroInfo");
}

void NBManager::createPlay() {
    NOT_BUILT("NBManager::createPlay");
}

void NBManager::setHeroFaceHp(int life) {
    NOT_BUILT("NBManager::setHeroFaceHp");
}

void NBManager::setPlayerHp(int life) {
    NOT_BUILT("NBManager::setPlayerHp");
}

void NBManager::setPlayerMp(int mana) {
    NOT_BUILT("NBManager::setPlayerMp");
}

void NBManager::setHeroSkillName(const char* name) {
    NOT_BUILT("NBManager::setHeroSkillName");
}

void NBManager::setPlayerSkillName(const char* name) {
    NOT_BUILT("NBManager::setPlayerSkillName");
}

void NBManager::setHeroSkillCD(int seconds) {
    NOT_BUILT("NBManager::setHeroSkillCD");
}

void NBManager::setPlayerSkillCD(int seconds) {
    NOT_BUILT("NBManager::setPlayerSkillCD");
}

void NBManager::setHeroPowerDown(bool shown) {
    NOT_BUILT("NBManager::setHeroPowerDown");
}

void NBManager::setPlayerPowerDown(bool shown) {
    NOT_BUILT("NBManager::setPlayerPowerDown");
}

void NBManager::BossHpAniStart(unsigned newLife, unsigned oldLife, int bar) {
    NOT_BUILT("NBManager::BossHpAniStart");
}

void NBManager::setBossHp(unsigned life, int bar) {
    NOT_BUILT("NBManager::setBossHp");
}

void NBManager::creatBossCountDownNode(unsigned seconds, int mode) {
    NOT_BUILT("NBManager::creatBossCountDownNode");
}

void NBManager::resetCountDownNode(unsigned seconds) {
    NOT_BUILT("NBManager::resetCountDownNode");
}

void NBManager::createBattleReviveCountDownNode(unsigned seconds) {
    NOT_BUILT("NBManager::createBattleReviveCountDownNode");
}

void NBManager::claerReviveCountDown() {
    NOT_BUILT("NBManager::claerReviveCountDown");
}

void NBManager::createMilitaryAidCountDownNode(unsigned seconds) {
    NOT_BUILT("NBManager::createMilitaryAidCountDownNode");
}

void NBManager::useSkill(int slot, VLNode* sender) {
    NOT_BUILT("NBManager::useSkill");
}
