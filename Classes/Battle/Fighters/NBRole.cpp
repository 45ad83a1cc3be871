#include "Battle/Fighters/NBRole.h"
#include "Battle/Fighters/DynMaskRoleManager.h"
#include "engine/NotBuilt.h"

class TitleHelper : public engine::Object {};

NBRole::NBRole() = default;
NBRole::~NBRole() = default;
bool NBRole::initWithFighterInfo(const __stPlayFighterInfo__& info) {
    return NOT_BUILT("fighters");
}
void NBRole::doInitFighterInfo() {
    NOT_BUILT("fighters");
}
NBRole* NBRole::allocRoleByCommonAttr(bool copyUpanishads, bool inheritGodWeaponTimeOut) {
    return NOT_BUILT("fighters");
}
bool NBRole::isHero() const {
    return NOT_BUILT("fighters");
}
void NBRole::setCurLife(std::uint32_t life) {
    NOT_BUILT("fighters");
}
void NBRole::setCurMp(int mana) {
    NOT_BUILT("fighters");
}
bool NBRole::isTeamLeader() {
    return NOT_BUILT("fighters");
}
void NBRole::setIsTeamLeader(bool leader) {
    NOT_BUILT("fighters");
}
void NBRole::startup() {
    NOT_BUILT("fighters");
}
void NBRole::cleanup() {
    NOT_BUILT("fighters");
}
void NBRole::draw() {
    NOT_BUILT("fighters");
}
void NBRole::removeSelf() {
    NOT_BUILT("fighters");
}
void NBRole::removeSelfWithAni() {
    NOT_BUILT("fighters");
}
void NBRole::addAction(NBAction* action, int tag) {
    NOT_BUILT("fighters");
}
void NBRole::actionScheduler(float seconds) {
    NOT_BUILT("fighters");
}
void NBRole::setStatusStand(float seconds) {
    NOT_BUILT("fighters");
}
void NBRole::setDirection(std::uint8_t direction) {
    NOT_BUILT("fighters");
}
void NBRole::setActionAnimation(VLEngine::VLAnimation* animation) {
    NOT_BUILT("fighters");
}
int NBRole::getRoleFrameIndex() const {
    return NOT_BUILT("fighters");
}
int NBRole::getRoleFramesCount() const {
    return NOT_BUILT("fighters");
}
bool NBRole::isPlayAnimationCompleted() const {
    return NOT_BUILT("fighters");
}
void NBRole::doActionTemporarilyPaused() {
    NOT_BUILT("fighters");
}
void NBRole::endMoveSkill() {
    NOT_BUILT("fighters");
}
void NBRole::runSkill(const stuMagictype& skill, bool fromServer) {
    NOT_BUILT("fighters");
}
void NBRole::runSkill(unsigned skillId, bool fromServer) {
    NOT_BUILT("fighters");
}
stuMagictype NBRole::getTool(std::size_t index) const {
    return NOT_BUILT("fighters");
}
void NBRole::runDeathSkill() {
    NOT_BUILT("fighters");
}
void NBRole::clearSkillCD() {
    NOT_BUILT("fighters");
}
void NBRole::startSkillPosTimer() {
    NOT_BUILT("fighters");
}
void NBRole::runAoyiSkillEffect(int kind, NBRole* target) {
    NOT_BUILT("fighters");
}
void NBRole::setPosition(engine::Point position) {
    NOT_BUILT("fighters");
}
void NBRole::setToValidPos(engine::Point position) {
    NOT_BUILT("fighters");
}
engine::Point NBRole::getAlignValidSpace(float y, bool fromRight) {
    return NOT_BUILT("fighters");
}
void NBRole::moveToPosition(engine::Point target) {
    NOT_BUILT("fighters");
}
void NBRole::stopMove() {
    NOT_BUILT("fighters");
}
void NBRole::willSetPosition(engine::Point position) {
    NOT_BUILT("fighters");
}
void NBRole::beginMove() {
    NOT_BUILT("fighters");
}
void NBRole::endMove() {
    NOT_BUILT("fighters");
}
void NBRole::moveToPosHero(float angle) {
    NOT_BUILT("fighters");
}
void NBRole::GetCellPos(int& column, int& row) const {
    NOT_BUILT("fighters");
}
int NBRole::GetDistance(int column, int row) const {
    return NOT_BUILT("fighters");
}
void NBRole::DDALineEx(int x0, int y0, int x1, int y1, std::vector<engine::Point>& out, int maxCount) {
    NOT_BUILT("fighters");
}
bool NBRole::isDownNotHit() const {
    return NOT_BUILT("fighters");
}
void NBRole::setCannotBeAttack() {
    NOT_BUILT("fighters");
}
void NBRole::hurtBySkill(const stuMagictype& skill, bool lastTick, bool remote) {
    NOT_BUILT("fighters");
}
void NBRole::hurtBySkill(unsigned skillId, bool lastTick, bool remote) {
    NOT_BUILT("fighters");
}
void NBRole::doNormalDownAction() {
    NOT_BUILT("fighters");
}
bool NBRole::CheckMonsterAddAi(float seconds) {
    return NOT_BUILT("fighters");
}
bool NBRole::CheckMonsterAi(float seconds) {
    return NOT_BUILT("fighters");
}
bool NBRole::CheckEudemonAi(float seconds) {
    return NOT_BUILT("fighters");
}
bool NBRole::CheckBuildingAi(float seconds) {
    return NOT_BUILT("fighters");
}
bool NBRole::CheckMilitaryAidAi(float seconds) {
    return NOT_BUILT("fighters");
}
bool NBRole::CheckSupplyMonsterAi(float seconds) {
    return NOT_BUILT("fighters");
}
void NBRole::CheckArenaAi(float seconds) {
    NOT_BUILT("fighters");
}
void NBRole::checkAutoFightAi(float seconds) {
    NOT_BUILT("fighters");
}
bool NBRole::FindNewTarget() {
    return NOT_BUILT("fighters");
}
void NBRole::FindBuildingTarget() {
    NOT_BUILT("fighters");
}
void NBRole::findNewMonsterTarget() {
    NOT_BUILT("fighters");
}
void NBRole::MoveIdle(engine::Point target, engine::Point own, int targetColumn, int targetRow) {
    NOT_BUILT("fighters");
}
void NBRole::moveToDodgeAttack(float attackerY) {
    NOT_BUILT("fighters");
}
bool NBRole::MonsterAttack(unsigned skillId) {
    return NOT_BUILT("fighters");
}
void NBRole::RunSkillWithoutSp(unsigned skillId) {
    NOT_BUILT("fighters");
}
void NBRole::runSkillWithSp(unsigned skillId) {
    NOT_BUILT("fighters");
}
void NBRole::addStatusAttribute(int code, int value) {
    NOT_BUILT("fighters");
}
int NBRole::getStatusAttributeAdd(std::uint32_t group) const {
    return NOT_BUILT("fighters");
}
void NBRole::setProperty(int property, float seconds) {
    NOT_BUILT("fighters");
}
void NBRole::setPropertyForce(int property) {
    NOT_BUILT("fighters");
}
void NBRole::resetInvincible() {
    NOT_BUILT("fighters");
}
void NBRole::propertyNoRivalForWorldBoss() {
    NOT_BUILT("fighters");
}
void NBRole::runTimerEffect(int kind, std::uint32_t skillId, float seconds, int number) {
    NOT_BUILT("fighters");
}
void NBRole::setIsBuffBurning(bool burning) {
    NOT_BUILT("fighters");
}
void NBRole::beginTalentJiaShangTime(float seconds) {
    NOT_BUILT("fighters");
}
void NBRole::clearGodWeaponTimes() {
    NOT_BUILT("fighters");
}
void NBRole::setHunYuanLingBiTime(int milliseconds, int rate) {
    NOT_BUILT("fighters");
}
void NBRole::startPvpMilitaryAidInfo() {
    NOT_BUILT("fighters");
}
VLEngine::VLNode* NBRole::getNumberImage(std::int64_t value, EShowDamageType kind) {
    return NOT_BUILT("fighters");
}
void NBRole::doDamage(std::int64_t value, std::uint8_t direction, EShowDamageType kind) {
    NOT_BUILT("fighters");
}
void NBRole::runTextEffect(int kind, int number) {
    NOT_BUILT("fighters");
}
void NBRole::doSpecialEffect(int kind) {
    NOT_BUILT("fighters");
}
void NBRole::playTalentYuyinraoliang() {
    NOT_BUILT("fighters");
}
void NBRole::doBloodEffect(std::uint8_t direction, int attackerLookface) {
    NOT_BUILT("fighters");
}
void NBRole::doHuangZhongEffect() {
    NOT_BUILT("fighters");
}
void NBRole::updataTitleHp() {
    NOT_BUILT("fighters");
}
void NBRole::SettileArrowsVisable() {
    NOT_BUILT("fighters");
}
void NBRole::AddXuanYunTitleEffect(float seconds) {
    NOT_BUILT("fighters");
}
void NBRole::AddWoozyTitleEffect() {
    NOT_BUILT("fighters");
}
void NBRole::RemoveWoozyTitleEffect() {
    NOT_BUILT("fighters");
}
void NBRole::addBeautyEffect(DecorateRole* decoration) {
    NOT_BUILT("fighters");
}
void NBRole::addBuffEffect(std::uint32_t effectId) {
    NOT_BUILT("fighters");
}
void NBRole::delBuffEffect(std::uint32_t effectId) {
    NOT_BUILT("fighters");
}
void NBRole::showActionForBeginnerLevel(int lookface, unsigned skillId) {
    NOT_BUILT("fighters");
}
void NBRole::addDynMask() {
    NOT_BUILT("fighters");
}
void NBRole::delDynMask() {
    NOT_BUILT("fighters");
}
void DynMaskRoleManager::tryAddMaskRole(const NBRole* role) {
    NOT_BUILT("masks");
}
void DynMaskRoleManager::createMasks() {
    NOT_BUILT("masks");
}
void DynMaskRoleManager::killAllMaskRole() {
    NOT_BUILT("masks");
}
