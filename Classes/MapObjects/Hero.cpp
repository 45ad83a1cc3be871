/*
 * Holds the hero's record from the server and derives from it his titles, name colour, effects and
 * what scripts show. updateWithServerInfo has to store a record before init can succeed; until
 * then the getters read an empty one through record(). The constructor also registers the handlers
 * for partner and route messages. Sweep times are kept as deadlines and turned into remaining
 * seconds when asked for.
 */
#include "MapObjects/Hero.h"

#include "Battle/State/NewBattleMessage.h"
#include "Core/Clocks.h"
#include "Core/DeviceFiles.h"
#include "Core/ScriptCalls.h"
#include "Core/ScriptValues.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "MapObjects/Titles.h"
#include "Protocol/GameKinds.h"
#include "UI/MessageWindow.h"
#include "VLLabel.h"
#include "vlengine/VLInputStream.h"
#include "vlengine/VLMessageCenter.h"
#include "vlengine/VLOutputStream.h"

using namespace VLEngine;

namespace {

// Names take their colour from the first row that their level doesn't pass. Scripts know the colours'
// numbers.
struct NameColor {
    // Inclusive: level 20 still belongs to the first row, and 21 to the second.
    int maxLevel;
    int index;
    engine::Color color;
};
// The rows must rise by level, and the last must take every int, because nameColorOf uses the
// search result without checking that a row was found.
constexpr NameColor kNameColors[] = {{20, 3, {0, 255, 0}},
                                     {30, 4, {0, 255, 252}},
                                     {50, 7, {255, 0, 192}},
                                     {70, 6, {255, 255, 0}},
                                     {std::numeric_limits<int>::max(), 9, {252, 255, 180}}};

// Scripts pass this in place of a level to ask for the hero's own colour.
constexpr int kOwnLevel = -1;

// Level 31 passes the rows for 20 and 30 and stops at the one for 50, which gives index 7.
const NameColor& nameColorOf(int level) {
    return *std::ranges::find_if(kNameColors, [&](const NameColor& row) { return level <= row.maxLevel; });
}

// The windows that the advice after a lost battle opens, from advice 1 on.
constexpr const char* kAdviceScripts[] = {"Equipmentstrengthen_showEquipmentstrengthenWnd",
                                          "Hunter_showHunterWnd1",
                                          "SkillNode1_showMainInterfaceSkill",
                                          "BlowRecruit_showBlowRecruitWnd1",
                                          "treasure_showTreasureWnd",
                                          "Equipmentstrengthen_showEquipmentstrengthenWnd1",
                                          "SocietyControllScreen_Open",
                                          "Equipmentstrengthen_showEquipmentstrengthenWnd2"};

// Returns whether the joystick follows the finger, which is the last of the player's settings.
bool readJoystickSetting() {
    constexpr int kSettingCount = 4;
    VLInputStream file(writablePath(kPlayerSettingsFile).c_str());
    const std::vector<std::byte> settings = file.readBytes(kSettingCount);
    // A last byte of 0 means that the joystick follows. When nothing could be read the answer is
    // false.
    return !settings.empty() && settings.back() == std::byte{0};
}

// The comparison guards the unsigned subtraction, which would wrap to a huge number once the
// deadline has passed.
unsigned secondsUntil(unsigned deadline) {
    const unsigned now = currentTimeInSecond();
    return deadline > now ? deadline - now : 0;
}

}  // namespace

// Null covers two cases, no hero at all and a hero whose record hasn't come, so callers need one
// test only.
const __SRV_USER_INFO__* heroInfo() {
    return Hero::hasSingleton() ? Hero::getSingleton()->getHeroInfo() : nullptr;
}

Hero::Hero() : mounts_(VLString(languageText("str9374")).toInt()), m_bKeyboardType(readJoystickSetting()) {
    VLMessageCenter& center = *VLMessageCenter::getSingleton();
    center.registCommand(_MSG_EUDEMONINFO, {this, &Hero::processPartner});
    center.registCommand(_MSG_EUDEMONATTRIB, {this, &Hero::processUpdatePartner});
    center.registCommand(_MSG_EUDEMON, {this, &Hero::processUpdatePartnerEx});
    center.registCommand(_MSG_AUTOFINDROAD, {this, &Hero::processOnAutoFindRoad});
}

Hero::~Hero() {
    // The record and the partners live inside the hero, so their addresses end with him. The
    // script side is told of each one while it is still valid.
    forgetScriptValue(getHeroInfo());
    for (const _Parter_Data& partner : m_partners) forgetScriptValue(&partner);
}

bool Hero::init() {
    // The look face comes from the record, so without one there is nothing to build the object
    // from. The hero flag is set only after that has worked.
    if (!m_pUserInfo || !initWithLookfaceObject(getLookFace())) return false;
    setFlag(RoleTypeHero);
    return true;
}

// The fallback is static, so the returned reference stays valid, and the getters need no null test
// of their own.
const __SRV_USER_INFO__& Hero::record() const {
    static const __SRV_USER_INFO__ kEmpty;
    return m_pUserInfo ? *m_pUserInfo : kEmpty;
}

std::optional<Player::Outfit> Hero::outfit() const {
    // Doesn't go through record(), so that a missing record means no outfit instead of one made of
    // zeros.
    if (!m_pUserInfo) return std::nullopt;
    return Outfit{m_pUserInfo->idHorsePhoto, m_pUserInfo->wingsAniId, m_pUserInfo->nEliteWeaponsLookFace};
}

bool Hero::updateWithServerInfo(VLDataTransStream* message) {
    // The whole record is read before anything is touched, so a failed read leaves the old hero as
    // he was.
    const auto info = message ? readRecord<__SRV_USER_INFO__>(*message) : std::nullopt;
    if (!info) return false;
    // Another account's hero must not keep the titles of the last one.
    if (m_pUserInfo && m_pUserInfo->nID != info->nID) {
        removeAllTitle();
        clearAllAnimation();
    }
    // The ids had to be compared before this line, which overwrites the old one. The calls below
    // read the new values through record() and getLeval, so they have to follow it.
    m_pUserInfo = *info;
    saveLevelFile();
    showTitles();
    showDragonSaber(info->nAdvanceLev);

    if (info->ucLevel == 1) NewBattleMessage::getSingleton()->setPreloadAllMonster(true);
    // Values other than 0 and 1 call neither script.
    if (info->usElever == 0) callScript("GlobalFunction_ShowFashionShow");
    if (info->usElever == 1) callScript("GlobalFunction_HideFashionShow");
    setAniByCapacityRank(info->nFightCapacityRank);
    // Called for its counting; the answer isn't used here.
    checkHorsesAndWings(info->idHorsePhoto, info->wingsAniId);
    return true;
}

void Hero::showTitles() {
    const __SRV_USER_INFO__& info = record();
    showName(info.strName, getLeval());
    // Uses the level in the record, not getVipLevel, so a temporary VIP doesn't affect this title.
    replaceTitle(vipTitle(info.ucVipLevel), kVipTitle);
    setTitle(swornTitle(info.szSwornTitle, info.szSwornFontSize), kSwornTitle);
    setTitle(tribeFlagTitle(info.ucSynWarRank), kTribeFlagTitle);
    setTitle(photoTitle(info.nTitlePhoto, 1), kPhotoTitle);
    setTitle(tribeTitle(info.szTribeName, info.ucTribeWarRank), kTribeTitle);
    setTitle(crossServerTitle(info.ucCrossServerRank), kCrossServerTitle);
}

void Hero::saveLevelFile() const {
    VLOutputStream file;
    file.writeInt(getLeval());
    file.saveToFile(writablePath(kPlayerLevelFile).c_str());
}

// The record stays, so the getters go on answering with the hero's values.
void Hero::clearData() {
    removeAllPartners();
    removeAllTitle();
}

bool Hero::isSocietyLeader() const {
    return getRank() == RankLeader;
}

bool Hero::isSocietymember() const {
    return getRank() != NullRank;
}

// Passes the record's effects on before testing them, which is why this can't be const. All the
// bits asked for must be set: iSATeamLeader asks for member and leader together, so the leader bit
// alone gives false.
bool Hero::hasEffects(unsigned bits) {
    if (m_pUserInfo) setKeepEfect(m_pUserInfo->dwEffect);
    return (record().dwEffect & bits) == bits;
}

// Without a record neither branch runs, because an empty dwEffect would otherwise look like the
// end of the soul state.
void Hero::onKeepEffectChange() {
    if (!m_pUserInfo) return;
    if (m_pUserInfo->dwEffect & kSoulState)
        m_bSilentKickBack = true;
    else
        endSoul();
}

// The -1 has to be replaced before the search, since as a plain level it would match the first
// row.
int Hero::getNameColorIndex(int level) const {
    return nameColorOf(level == kOwnLevel ? getLeval() : level).index;
}

engine::Color Hero::getNameColor(int level) const {
    return nameColorOf(level == kOwnLevel ? getLeval() : level).color;
}

bool Hero::checkHorsesAndWings(int horse, unsigned wings) {
    // Counts first and asks afterwards, so the answer already includes this mount and these wings.
    mounts_.count(horse, wings);
    return !mounts_.isFull();
}

void Hero::onBattleFailure(VLNode* question) {
    if (!question) return;
    // Advice 1 becomes index 0. Advice 0 wraps to the largest size_t and advice 9 becomes 8, just
    // past the table's end, so both fail the size test below and open the fallback window.
    const auto index = static_cast<std::size_t>(m_nBattleFailure) - 1;
    if (question->getTag() == MessageWindow::kYes)
        callScript(index < std::size(kAdviceScripts) ? kAdviceScripts[index] : "GameCopyConstroller_showWnd");
    // Cleared whatever the answer was, so that one defeat's advice isn't used for the next.
    m_nBattleFailure = 0;
}

unsigned Hero::getSweepLeaveTime() const {
    return secondsUntil(m_dwSweepDeadline);
}

// Stores the end instead of the rest, so no timer has to count down. Set to 60 at second 1000, the
// deadline is 1060; at 1045 the getter returns 15, and from 1060 on 0.
void Hero::setSweepLeaveTime(unsigned seconds) {
    m_dwSweepDeadline = currentTimeInSecond() + seconds;
}

unsigned Hero::getSoulSweepLeaveTime() const {
    return secondsUntil(m_dwSoulSweepDeadline);
}

// Has a deadline of its own, so both sweeps can run at the same time.
void Hero::setSoulSweepLeaveTime(unsigned seconds) {
    m_dwSoulSweepDeadline = currentTimeInSecond() + seconds;
}
