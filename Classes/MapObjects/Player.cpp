/*
 * Keeps a player's server record and shows his figure and titles from it. init() and
 * updateWithServerInfo() store a whole record and pass through showRecord(); single changes are
 * written into the record first and then redraw what depends on them. Body, wings, mount and super
 * weapon are chosen together in showAnimations(), which beginMove(), endMove() and upDataStatus()
 * call for walking or standing. Without a record, changes and animations do nothing.
 */
#include "MapObjects/Player.h"

#include "Data/TableParser.h"
#include "DesignUnits.h"
#include "MapObjects/Hero.h"
#include "MapObjects/HeroEffects.h"
#include "MapObjects/StoreField.h"
#include "MapObjects/TitleTexts.h"
#include "MapObjects/Titles.h"
#include "MapObjects/VLLookfaceParser.h"
#include "Protocol/IdRange.h"
#include "Protocol/UserAttribute.h"
#include "Scenes/GameCommonMsgRecive.h"
#include "VLLabel.h"

using namespace VLEngine;

namespace {

using PlayerInfo = __SRV_PLAYER_INFO__;

constexpr IdRange kSaberLevels{1, 5};
constexpr unsigned kFirstSaber = 1090;
constexpr const char* kMountShadow = "2.0/img/110002.png";
constexpr float kMountShadowLift = 50;  // pixels
constexpr float kAuraFramesPerSecond = 10;
constexpr float kSoulDepth = 8;  // design units below the feet

// Servers rely on the odd rows too: the profession changes the level, and the reputation the tribe.
const std::map<std::uint32_t, StoreField<PlayerInfo>> kNumberFields = {
    {USERATTRIB_HAIR, storeField<&PlayerInfo::usHair>},
    {USERATTRIB_LOOKFACE, storeField<&PlayerInfo::dwLookFace>},
    {USERATTRIB_LEV, storeField<&PlayerInfo::usLevel>},
    {USERATTRIB_PROFESSION, storeField<&PlayerInfo::usLevel>},
    {USERATTRIB_MAXLIFE, storeField<&PlayerInfo::nMaxLife>},
    {USERATTRID_POSX, storeField<&PlayerInfo::usPosX>},
    {USERATTRID_POSY, storeField<&PlayerInfo::usPosY>},
    {USERATTRIB_STRENGTHLEVEL, storeField<&PlayerInfo::ucStrengthLevel>},
    {USERATTRIB_TRIBE_RANK, storeField<&PlayerInfo::ucTribeRank>},
    {USERATTRIB_TRIBE_ID, storeField<&PlayerInfo::nIDTribe>},
    {USERATTRIB_REPUTATION, storeField<&PlayerInfo::nIDTribe>},
    {USERATTRIB_TITLE_PHOTO, storeField<&PlayerInfo::nTitlePhoto>},
    {USERATTRIB_WINGS, storeField<&PlayerInfo::wingsAniId>},
    {USERATTRIB_HONOR_PHOTO, storeField<&PlayerInfo::dwHonorPhoto>},
    {USERATTRIB_HORSE, storeField<&PlayerInfo::idHorsePhoto>},
    {USERATTRIB_SUPER_WEAPON, storeField<&PlayerInfo::nEliteWeaponsLookFace>},
    {USERATTRIB_ADVANCE_LEVEL, storeField<&PlayerInfo::nAdvanceLev>},
};

VLAnimation* standingOnFoot(unsigned frameFile, unsigned id) {
    return makeAnimation(frameFile, id, EnumFrameAnchorFoot);
}

// Players from several servers meet in these lobbies, so each shows his server's name.
bool isInPvpLobby() {
    const auto* receiver = GameCommonMsgRecive::getSingleton();
    return receiver->getIsPvpMap() || receiver->getIsPvpTribeWarMap() || receiver->getIsPeakPvpMap();
}

}  // namespace

bool Player::init(const PlayerInfo& info) {
    m_pInfo = info;
    if (!initWithLookfaceObject(getLookFace())) return false;
    // look() is null until initWithLookfaceObject() has run, and showRecord() writes to it as
    // well.
    look()->setRoleType(RoleTypePlayer);
    showRecord(false);
    return true;
}

void Player::updateWithServerInfo(const PlayerInfo& info) {
    if (!m_pInfo) return;
    m_pInfo = info;
    forgetPath();  // It would lead him away from his new place.
    // showRecord() sets the server title only in the lobbies, so after leaving one the old title
    // would stay.
    removeAllTitle();
    setSuperWeaponAnimation(nullptr);  // A walk would leave that of a mount which he no longer has.
    showRecord(true);
}

void Player::showRecord(bool isUpdate) {
    const PlayerInfo& info = *m_pInfo;
    setPosition(getRealPos({static_cast<float>(info.usPosX), static_cast<float>(info.usPosY)}));
    setcurPos(getPosition());
    // Only the last digit is the race: 23 gives 3.
    look()->setRoleRace(info.ucProfession % 10);
    setAniByCapacityRank(info.nFightCapacityRank);
    showDragonSaber(info.nAdvanceLev);
    // Comes after setPosition(), which may have loaded the plain shadow; a rider gets his own
    // here.
    upDataStatus();

    showName(info.strName, info.usLevel);
    setTitle(vipTitle(info.dwVipLevel), kVipTitle);
    setTitle(swornTitle(info.szSwornTitle, info.szSwornFontSize), kSwornTitle);
    setTitle(tribeFlagTitle(info.ucSynWarRank), kTribeFlagTitle);
    setTitle(honorTitle(info.dwHonorPhoto), kHonorTitle);
    setTitle(tribeTitle(info.szTribeName, info.ucTribeWarRank), kTribeTitle);
    if (isInPvpLobby()) setTitle(serverTitle(info.idGameServer), kServerTitle);
    setTitle(crossServerTitle(info.ucCrossServerRank, isUpdate), kCrossServerTitle);
    onShowPlayerTitle();
}

void Player::showName(const VLString& name, int level) {
    setTitle(titleLabel(name, Hero::getSingleton()->getNameColor(level)), kNameTitle);
}

// For changes that can take a title away: a null title clears the slot.
void Player::replaceTitle(VLNode* title, int slot) {
    if (title)
        setTitle(title, slot);
    else
        removeTitle(slot);
}

void Player::onShowPlayerTitle() {
    if (m_pInfo) replaceTitle(photoTitle(m_pInfo->nTitlePhoto), kPhotoTitle);
}

void Player::changeAttributes(const UserAttributes& changes) {
    if (!m_pInfo) return;
    // Texts go first, so whatever a number redraws from the record comes after all texts of the
    // same message.
    for (const auto& [attribute, text] : changes.texts) changeText(attribute, text);
    for (const auto& [attribute, value] : changes.numbers) changeNumber(attribute, value);
}

void Player::changeText(std::uint32_t attribute, const VLString& text) {
    if (attribute != USERATTRIB_TITLE) return changeTitleText(*this, *m_pInfo, attribute, text);
    m_pInfo->strTitle = text;
    onShowPlayerTitle();
}

void Player::changeNumber(std::uint32_t attribute, std::uint32_t value) {
    // The record changes before anything is redrawn, because the redraws read it: a level of 60 is
    // stored first, and showName() then picks the color for 60. Attributes outside the table store
    // nothing but still go through the checks below.
    if (const auto field = kNumberFields.find(attribute); field != kNumberFields.end())
        field->second(*m_pInfo, value);
    if (attribute == USERATTRIB_TITLE_PHOTO) onShowPlayerTitle();
    if (attribute == USERATTRIB_LEV) showName(m_pInfo->strName, m_pInfo->usLevel);
    showChangedOutfit(attribute, value);
}

void Player::showChangedOutfit(std::uint32_t attribute, std::uint32_t value) {
    switch (attribute) {
        case USERATTRIB_WINGS:
            return showAnimations(getIsWalk());  // The mount decides how high they sit.
        case USERATTRIB_HONOR_PHOTO:
            return replaceTitle(honorTitle(value), kHonorTitle);
        case USERATTRIB_HORSE:
        case USERATTRIB_SUPER_WEAPON:
            // showAnimations() sets this layer only when both ids are above zero and otherwise
            // leaves it alone, so it has to be removed here.
            if (value == 0) setSuperWeaponAnimation(nullptr);  // It belongs to the saddle.
            return upDataStatus();
        case USERATTRIB_ADVANCE_LEVEL:
            // 0 needs a case of its own, because showDragonSaber() ignores levels out of its range
            // and would leave the old saber.
            return value == 0 ? setDragonSaberAnimation(nullptr) : showDragonSaber(static_cast<int>(value));
        default:
            return;
    }
}

void Player::setAniByCapacityRank(int rank) {
    VLAnimation* aura = capacityRankAura(rank);
    // A rank without an aura keeps the one shown before.
    if (!aura) return;
    aura->setFPS(kAuraFramesPerSecond);
    setPrestigeAnimation(aura);
}

void Player::showDragonSaber(int advanceLevel) {
    if (!kSaberLevels.contains(advanceLevel)) return;
    // The number is both frame file and animation: level 3 gives 1093 for both.
    const unsigned id = kFirstSaber + static_cast<unsigned>(advanceLevel);
    if (VLAnimation* saber = makeAnimation(id, id, EnumFrameAnchorCenter)) setDragonSaberAnimation(saber);
    // MapObject's setters mirror the body, wings, mount and super weapon but not the saber, so it
    // is turned here.
    changeWizardDir();
}

void Player::endSoul() {
    stopMove();
    const engine::Node* soul = getTitleNode()->getChildByTag(kSoulTitle);
    if (!soul || !getAnimation()) return;
    // With a soul 40 high, a frame of 100 and a scale of 2, this is 20 - 100 = -80, and the offset
    // becomes -80 / 2 - 8 = -48.
    const float above = soul->getContentSize().height / 2 - getAnimation()->getFrameRect().size.height;
    setTitlePos(kSoulTitle, {0, above / uiScale().y - kSoulDepth});
}

std::optional<Player::Outfit> Player::outfit() const {
    if (!m_pInfo) return std::nullopt;
    return Outfit{m_pInfo->idHorsePhoto, m_pInfo->wingsAniId, m_pInfo->nEliteWeaponsLookFace};
}

void Player::showAnimations(bool walking) {
    const std::optional<Outfit> worn = outfit();
    if (!worn) return;
    m_bMoving = walking;
    const bool rides = worn->horse > 0;
    const dirAction action = rides ? (walking ? dirAction_Move_ZuoQi : dirAction_Stand_ZuoQi)
                                   : (walking ? dirAction_Move : dirAction_Stand);
    VLAnimation* body = VLLookfaceParser::getSingleton()->getAnimationByLookfaceAndIndex(
        static_cast<unsigned>(getLookFace()), action);
    // Stopping before any layer is touched keeps the old figure whole.
    if (!body) return;
    setAnimation(body);

    // Every layer has its walking animation right after its standing one.
    const unsigned step = walking ? 1 : 0;
    const auto horse = static_cast<unsigned>(worn->horse);
    const auto weapon = static_cast<unsigned>(worn->superWeapon);
    // Wings 300 stand as animation 300 and walk as 301, both in file 300.
    setWingsAnimation(worn->wings == 0 ? nullptr : standingOnFoot(worn->wings, worn->wings + step));
    // MapObject::draw() moves the image below the feet by this offset too.
    if (rides) setPrestigeOffsetPos(TableParser::getSingleton()->getFootEffectOffsetByKey(worn->horse));
    // Mount 12 stands as 121 and walks as 122.
    setHorseAnimation(rides ? standingOnFoot(horse, horse * 10 + 1 + step) : nullptr);
    // Weapon 7 has 701 and 702. Without a weapon or a mount the layer stays as it is, so whoever
    // clears one of them must remove the layer too.
    if (rides && worn->superWeapon > 0)
        setSuperWeaponAnimation(standingOnFoot(weapon, weapon * 100 + 1 + step));
}

void Player::beginMove() {
    showAnimations(true);
}

void Player::endMove() {
    showAnimations(false);
}

void Player::upDataStatus() {
    // No record counts as no mount.
    if (outfit().value_or(Outfit{}).horse > 0)
        setFootImage(kMountShadow, kMountShadowLift);
    else
        setFootImage(kShadowImage, 0);
    // The layers are rebuilt for the state he is in, so a new mount on the way doesn't show him
    // standing.
    if (getIsWalk())
        showAnimations(true);
    else
        endMove();
}

void Player::changeWizardDir() {
    // Other directions leave the layers as they are, unlike face(), which mirrors for them.
    if (getDirect() != kFacingRight && getDirect() != kFacingLeft) return;
    const bool facesLeft = getDirect() == kFacingLeft;
    for (VLAnimation* layer :
         {getAnimation(), getWingsAnimation(), getHorseAnimation(), getSuperWeaponAnimation()})
        if (layer) layer->setTransMirror(facesLeft);
    // The saber is mirrored the other way round: facing left sets the flag on the other layers and
    // clears it here.
    if (VLAnimation* saber = getDragonSaberAnimation()) saber->setTransMirror(!facesLeft);
}
