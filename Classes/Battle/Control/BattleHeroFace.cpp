/*
 * Each method passes its own qualified name to NOT_BUILT and does nothing else, so no argument is
 * read, no member is touched and the calls depend on no order. The two factories return what the
 * macro yields, which must therefore convert to a pointer; the other methods use it as a plain
 * statement. The names are string literals that the compiler does not compare with the method, so
 * a renamed method needs its literal changed too.
 */
#include "Battle/Control/BattleHeroFace.h"

#include "engine/NotBuilt.h"

BattleHeroFace* BattleHeroFace::newBattleHeroFace(int heroMaxHp, int heroMaxMp, unsigned bossLayerLife) {
    return NOT_BUILT("BattleHeroFace::newBattleHeroFace");
}

// Both factories pass the same name, so it does not tell which of them was called. The number of
// arguments selects the overload: three for the one with a boss, four for the one with a second
// player.
BattleHeroFace* BattleHeroFace::newBattleHeroFace(int heroMaxHp, int heroMaxMp, int playerMaxHp,
                                                  int playerMaxMp) {
    return NOT_BUILT("BattleHeroFace::newBattleHeroFace");
}

void BattleHeroFace::setHeroHp(int life) {
    NOT_BUILT("BattleHeroFace::setHeroHp");
}

void BattleHeroFace::setHeroMp(int mana) {
    NOT_BUILT("BattleHeroFace::setHeroMp");
}

void BattleHeroFace::setPlayerHp(int life) {
    NOT_BUILT("BattleHeroFace::setPlayerHp");
}

void BattleHeroFace::setPlayerMp(int mana) {
    NOT_BUILT("BattleHeroFace::setPlayerMp");
}

void BattleHeroFace::refreshHeroHp(int life) {
    NOT_BUILT("BattleHeroFace::refreshHeroHp");
}

void BattleHeroFace::refreshHeroMp(int mana) {
    NOT_BUILT("BattleHeroFace::refreshHeroMp");
}

void BattleHeroFace::refreshPlayHp(int life) {
    NOT_BUILT("BattleHeroFace::refreshPlayHp");
}

void BattleHeroFace::refreshPlayMp(int mana) {
    NOT_BUILT("BattleHeroFace::refreshPlayMp");
}

void BattleHeroFace::setHeroDefaultSum(int maxHp, int maxMp) {
    NOT_BUILT("BattleHeroFace::setHeroDefaultSum");
}

void BattleHeroFace::setPlayDefaultSum(int maxHp, int maxMp) {
    NOT_BUILT("BattleHeroFace::setPlayDefaultSum");
}

void BattleHeroFace::setHeroMaxMp(int maxMp) {
    NOT_BUILT("BattleHeroFace::setHeroMaxMp");
}

void BattleHeroFace::setDefaultSum(int maxHp, int maxMp, unsigned bossMaxLife) {
    NOT_BUILT("BattleHeroFace::setDefaultSum");
}

void BattleHeroFace::setHeroLookFace(int lookface) {
    NOT_BUILT("BattleHeroFace::setHeroLookFace");
}

void BattleHeroFace::setPlayLookFace(int lookface) {
    NOT_BUILT("BattleHeroFace::setPlayLookFace");
}

void BattleHeroFace::SetHeroMpLableVisable(bool visible) {
    NOT_BUILT("BattleHeroFace::SetHeroMpLableVisable");
}

void BattleHeroFace::SetPlayMpLableVisable(bool visible) {
    NOT_BUILT("BattleHeroFace::SetPlayMpLableVisable");
}

void BattleHeroFace::setHeroSkillName(const char* name) {
    NOT_BUILT("BattleHeroFace::setHeroSkillName");
}

void BattleHeroFace::setPlayerSkillName(const char* name) {
    NOT_BUILT("BattleHeroFace::setPlayerSkillName");
}

void BattleHeroFace::setHeroSkillCD(int seconds) {
    NOT_BUILT("BattleHeroFace::setHeroSkillCD");
}

void BattleHeroFace::setPlayerSkillCD(int seconds) {
    NOT_BUILT("BattleHeroFace::setPlayerSkillCD");
}

void BattleHeroFace::setHeroPowerDown(bool shown) {
    NOT_BUILT("BattleHeroFace::setHeroPowerDown");
}

void BattleHeroFace::setPlayerPowerDown(bool shown) {
    NOT_BUILT("BattleHeroFace::setPlayerPowerDown");
}

void BattleHeroFace::removeCopyName() {
    NOT_BUILT("BattleHeroFace::removeCopyName");
}

void BattleHeroFace::creatCountDownNode(unsigned seconds, int mode) {
    NOT_BUILT("BattleHeroFace::creatCountDownNode");
}

void BattleHeroFace::storCountDownNode() {
    NOT_BUILT("BattleHeroFace::storCountDownNode");
}

void BattleHeroFace::resetCountDownNode(unsigned seconds) {
    NOT_BUILT("BattleHeroFace::resetCountDownNode");
}

// Both arguments are plain integers, so the compiler accepts them in the wrong order: the position
// comes first, then the digit.
void BattleHeroFace::setImageByIndex(int position, int digit) {
    NOT_BUILT("BattleHeroFace::setImageByIndex");
}

void BattleHeroFace::createBattleReviveCountDownNode(unsigned seconds) {
    NOT_BUILT("BattleHeroFace::createBattleReviveCountDownNode");
}

void BattleHeroFace::createMilitaryAidCountDownNode(unsigned seconds) {
    NOT_BUILT("BattleHeroFace::createMilitaryAidCountDownNode");
}

void BattleHeroFace::createReliefTroopsCountDownNode(unsigned seconds) {
    NOT_BUILT("BattleHeroFace::createReliefTroopsCountDownNode");
}

void BattleHeroFace::clearMilitaryAidCountDown() {
    NOT_BUILT("BattleHeroFace::clearMilitaryAidCountDown");
}

void BattleHeroFace::clearCountDownNode() {
    NOT_BUILT("BattleHeroFace::clearCountDownNode");
}

void BattleHeroFace::claerReviveCountDown() {
    NOT_BUILT("BattleHeroFace::claerReviveCountDown");
}

void BattleHeroFace::clearReliefTroopsCountDown() {
    NOT_BUILT("BattleHeroFace::clearReliefTroopsCountDown");
}

void BattleHeroFace::showBossHp(bool visible) {
    NOT_BUILT("BattleHeroFace::showBossHp");
}

void BattleHeroFace::showBossHp2(bool visible) {
    NOT_BUILT("BattleHeroFace::showBossHp2");
}

void BattleHeroFace::setBossName(const char* name) {
    NOT_BUILT("BattleHeroFace::setBossName");
}

void BattleHeroFace::setBossName2(const char* name) {
    NOT_BUILT("BattleHeroFace::setBossName2");
}

void BattleHeroFace::setBossLevel(unsigned short level) {
    NOT_BUILT("BattleHeroFace::setBossLevel");
}

void BattleHeroFace::setBossLevel2(unsigned short level) {
    NOT_BUILT("BattleHeroFace::setBossLevel2");
}

void BattleHeroFace::setDefaultSum2(unsigned bossMaxLife) {
    NOT_BUILT("BattleHeroFace::setDefaultSum2");
}

void BattleHeroFace::setBossCurHp(unsigned life, int bar) {
    NOT_BUILT("BattleHeroFace::setBossCurHp");
}

void BattleHeroFace::setBossHp(unsigned shownLife, int bar) {
    NOT_BUILT("BattleHeroFace::setBossHp");
}

// The new life comes before the old one. Both have the same type, so swapped arguments compile
// without an error.
void BattleHeroFace::BossHpAniStart(unsigned newLife, unsigned oldLife, int bar) {
    NOT_BUILT("BattleHeroFace::BossHpAniStart");
}

void BattleHeroFace::setRankingInfo(const char* ownRank) {
    NOT_BUILT("BattleHeroFace::setRankingInfo");
}

void BattleHeroFace::setRankingInfoList(const _ranking_Info_& ranking) {
    NOT_BUILT("BattleHeroFace::setRankingInfoList");
}

void BattleHeroFace::createCallBossRankInfo() {
    NOT_BUILT("BattleHeroFace::createCallBossRankInfo");
}

void BattleHeroFace::setCallBossHeroDamage(unsigned damage) {
    NOT_BUILT("BattleHeroFace::setCallBossHeroDamage");
}

// Nothing is read from the stream here, so its read position stays where the caller left it.
void BattleHeroFace::setCallBossRankInfo(VLEngine::VLDataTransStream* message) {
    NOT_BUILT("BattleHeroFace::setCallBossRankInfo");
}

void BattleHeroFace::setAutoAiBtnVisible(bool visible) {
    NOT_BUILT("BattleHeroFace::setAutoAiBtnVisible");
}

void BattleHeroFace::onAutoFightAiBtnClick(VLNode* button) {
    NOT_BUILT("BattleHeroFace::onAutoFightAiBtnClick");
}

void BattleHeroFace::onCancleAutoAiBtnClick() {
    NOT_BUILT("BattleHeroFace::onCancleAutoAiBtnClick");
}

void BattleHeroFace::onLostBattleBtnClick() {
    NOT_BUILT("BattleHeroFace::onLostBattleBtnClick");
}

void BattleHeroFace::CreateOtherPlay(const char* name, int maxHp, int roleId, int lookface, int level) {
    NOT_BUILT("BattleHeroFace::CreateOtherPlay");
}

// The fighter's id comes first and the life second, both as int, as in setPetPlayerHp().
void BattleHeroFace::setOtherPlay(int roleId, int life) {
    NOT_BUILT("BattleHeroFace::setOtherPlay");
}

// Unlike CreateOtherPlay(), the two pet variants take the current life as a last argument, apart
// from the maximum that follows the name.
void BattleHeroFace::CreatePetPlayer(const char* name, int maxHp, int roleId, int lookface, int level,
                                     int life) {
    NOT_BUILT("BattleHeroFace::CreatePetPlayer");
}

void BattleHeroFace::CreateOtherPetPlayer(const char* name, int maxHp, int roleId, int lookface, int level,
                                          int life) {
    NOT_BUILT("BattleHeroFace::CreateOtherPetPlayer");
}

void BattleHeroFace::setPetPlayerHp(int roleId, int life) {
    NOT_BUILT("BattleHeroFace::setPetPlayerHp");
}

void BattleHeroFace::ResetOtherPetPlayer(int roleId) {
    NOT_BUILT("BattleHeroFace::ResetOtherPetPlayer");
}

void BattleHeroFace::createFengAoyi(unsigned roleId) {
    NOT_BUILT("BattleHeroFace::createFengAoyi");
}
