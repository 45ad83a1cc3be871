// What happens when the server changes single attributes of the hero.

#include "Bridge/VLPay.h"
#include "Core/SceneFunctions.h"
#include "Core/ScriptCalls.h"
#include "MapObjects/Hero.h"
#include "MapObjects/StoreField.h"
#include "MapObjects/TitleTexts.h"
#include "MapObjects/Titles.h"
#include "Protocol/UserAttribute.h"
#include "Protocol/WindowTags.h"
#include "Roles/Api.h"
#include "Scenes/MainInterface.h"
#include "Scenes/MapFunctions.h"
#include "UI/Icons.h"
#include "VLAnimationNode.h"

using namespace VLEngine;

namespace {

using Info = __SRV_USER_INFO__;

// The script that changeNumber's follow-up calls while this window is open, initHeroEmoney7032,
// carries the same number in its name.
constexpr int kTopUpWindow = 7032;
// Holds for a hero who doesn't face right; showWizardBadge negates x when he does.
constexpr engine::Point kWizardBadgeOffset{40, -10};

// How one numeric attribute is stored and what follows for every value of it. The table fills the
// members by position, so a currency without a script has to spell out nullptr before true. Work
// that depends on the attribute itself belongs in showChangedNumber.
struct NumberAttribute {
    StoreField<Info> store;
    const char* script = nullptr;  // runs after the change
    bool isCurrency = false;       // shown on the main screen
};

// Servers rely on the odd rows too: the id changes the tribe, and the profession the level.
const std::map<std::uint32_t, NumberAttribute> kNumberAttributes = {
    {USERATTRIB_HAIR, {storeField<&Info::usHair>}},
    {USERATTRIB_ID, {storeField<&Info::nIDTribe>}},
    {USERATTRIB_LOOKFACE, {storeField<&Info::dwLookFace>}},
    {USERATTRIB_LEV, {storeField<&Info::ucLevel>, "GetPriceRefreshForC"}},
    {USERATTRIB_PROFESSION, {storeField<&Info::ucLevel>}},
    {USERATTRIB_GRIDLEVEL, {storeField<&Info::usGridLevel>}},
    {USERATTRIB_MAXLIFE, {storeField<&Info::nMaxLife>}},
    {USERATTRIB_MONEY, {storeField<&Info::dwMoney>, nullptr, true}},
    {USERATTRIB_VIP_LEVEL, {storeField<&Info::ucVipLevel>, "WingAndRevel_ResetWingsData", true}},
    {USERATTRIB_EMONEY, {storeField<&Info::dwEMoney>, nullptr, true}},
    {USERATTRIB_EXP, {storeField<&Info::dwExp>}},
    {USERATTRIB_MAXEXP, {storeField<&Info::dwMaxExp>}},
    {USERATTRIB_KEEPEFFECT, {storeField<&Info::dwEffect>}},
    {USERATTRID_POSX, {storeField<&Info::nPosX>}},
    {USERATTRID_POSY, {storeField<&Info::nPosY>}},
    {USERATTRIB_STRENGTHLEVEL, {storeField<&Info::ucStrengthLevel>}},
    {USERATTRIB_YK, {storeField<&Info::ucYk>}},
    {USERATTRIB_TRIBE_RANK, {storeField<&Info::ucTribeRank>}},
    {USERATTRIB_TRIBE_ID, {storeField<&Info::nIDTribe>}},
    {USERATTRIB_STRENGTH_POINT, {storeField<&Info::usStrength_point>}},
    {USERATTRIB_DEFENSE_POINT, {storeField<&Info::usintellect_point>}},
    {USERATTRIB_LIFE_POINT, {storeField<&Info::usSkill_point>}},
    {USERATTRIB_TIREDNESS, {storeField<&Info::nTiredness>, "luarefreshPower", true}},
    {USERATTRIB_SOUL, {storeField<&Info::nSoul>}},
    {USERATTRIB_REPUTATION, {storeField<&Info::nReputation>}},
    {USERATTRIB_TIREDNESSADD, {storeField<&Info::nTirednessAdd>, nullptr, true}},
    {USERATTRIB_HUNT_GRIDLEVEL, {storeField<&Info::usHuntGrid>}},
    {USERATTRIB_BATTLE_HONOR, {storeField<&Info::dwBattleHonor>}},
    {USERATTRIB_FACE_PHOTO, {storeField<&Info::nHeadImg>}},
    {USERATTRIB_CURRENCY6, {storeField<&Info::dwCurrency6>}},
    {USERATTRIB_WIZARD_LEVEL, {storeField<&Info::usElever>}},
    {USERATTRIB_TITLE_PHOTO, {storeField<&Info::nTitlePhoto>}},
    {USERATTRIB_SERVER_ID, {storeField<&Info::serverID>}},
    {USERATTRIB_ATTACK, {storeField<&Info::nAtk>}},
    {USERATTRIB_DEFENSE, {storeField<&Info::nDef>}},
    {USERATTRIB_SKILL_ATTACK, {storeField<&Info::nSkillAtk>}},
    {USERATTRIB_SKILL_DEFENSE, {storeField<&Info::nSkillDef>}},
    {USERATTRIB_HUNT_MONEY, {storeField<&Info::dwCurrency6>, "Hunter1_refreshMoney"}},
    {USERATTRIB_PRESTIGE, {storeField<&Info::nPrestige>, nullptr, true}},
    {USERATTRIB_WINGS, {storeField<&Info::wingsAniId>}},
    {USERATTRIB_SYN_WAR_RANK, {storeField<&Info::ucSynWarRank>, nullptr, true}},
    {USERATTRIB_HONOR_PHOTO, {storeField<&Info::dwHonorPhoto>}},
    {USERATTRIB_HUFU, {storeField<&Info::dwHufu>, "refreshPvPValueWnd"}},
    {USERATTRIB_HORSE, {storeField<&Info::idHorsePhoto>}},
    {USERATTRIB_WINGS_FASHION, {storeField<&Info::idWingsFantasy>, "BattleStrengthen_saveCurPrestige"}},
    {USERATTRIB_FASHION_BONUS, {storeField<&Info::dwFantasyAddition>}},
    {USERATTRIB_SUPER_WEAPON, {storeField<&Info::nEliteWeaponsLookFace>}},
    {USERATTRIB_MAGICARD_CHIP, {storeField<&Info::nMagicCardChips>, "Aoyi_shop1_refreshMagicCardChips"}},
    {USERATTRIB_ADVANCE_LEVEL, {storeField<&Info::nAdvanceLev>}},
    {USERATTRIB_BILLION_EXP, {storeField<&Info::dwCurBillionExp>}},
    {USERATTRIB_MAX_BILLION_EXP, {storeField<&Info::dwMaxBillionExp>, "refreshExperienceBar"}},
    {USERATTRIB_CURRENCY16, {storeField<&Info::dwCurrency16>, "SoulJade9_refreshMoney"}},
    {USERATTRIB_SOUL_GRID, {storeField<&Info::usSoulGrid>}},
    {USERATTRIB_MAGIC_CARD_GRID, {storeField<&Info::usMagicCardGrid>}},
    {USERATTRIB_CURRENCY17, {storeField<&Info::dwCurrency17>, "RoleInfoTreasure_refreshCurrencyInfo"}},
};

}  // namespace

// Texts go first, so a script started by a new title still sees the old numbers of the same
// message. The numbers then follow one by one, and a script run for one of them sees only those
// stored so far.
void Hero::changeAttributes(const UserAttributes& changes) {
    // The functions called below use the user info without checking it again.
    if (!m_pUserInfo) return;
    const engine::Ref<Hero> alive = this;  // A script may purge the hero.
    for (const auto& [attribute, text] : changes.texts) changeText(attribute, text);
    for (const auto& [attribute, value] : changes.numbers) changeNumber(attribute, value);
}

// Handles the two texts that have a plain field here and hands all others, with the hero and his
// info, to changeTitleText.
void Hero::changeText(std::uint32_t attribute, const VLString& text) {
    Info& info = *m_pUserInfo;
    switch (attribute) {
        case USERATTRIB_TITLE:
            info.strTitle = text;
            callScript("GetPriceUpDateTitleNode");
            return;
        case USERATTRIB_SKILLTYPE_NAME:
            info.strMagicTypeName = text;
            return;
        default:
            return changeTitleText(*this, info, attribute, text);
    }
}

// Looks up the attribute's row, stores the value, then refreshes what shows it. Attributes without
// a row are dropped before any script runs. For example, USERATTRIB_TIREDNESS goes into
// nTiredness, refreshes the currencies on the main screen and then runs luarefreshPower.
void Hero::changeNumber(std::uint32_t attribute, std::uint32_t value) {
    const auto found = kNumberAttributes.find(attribute);
    if (found == kNumberAttributes.end()) return;
    const NumberAttribute& row = found->second;

    // These scripts animate the change, so they need to see the old value.
    if (attribute == USERATTRIB_EXP) callScript("MainInterface_DirExperienceBar");
    if (attribute == USERATTRIB_PRESTIGE) callScript("BattleStrengthen_saveCurPrestige");
    // Has to be read before the store overwrites it. A change from 0 to 50 runs only the saving
    // script, while one from 50 to 80 also runs BattleStrengthen_getNumberAction afterwards.
    const bool hadPrestige = m_pUserInfo->nPrestige != 0;
    row.store(*m_pUserInfo, value);
    if (attribute == USERATTRIB_PRESTIGE && hadPrestige) callScript("BattleStrengthen_getNumberAction");

    // The main screen is fetched only for currency rows, and may be absent. It is refreshed after
    // the store, as refreshCurrencyInfo() isn't given the new value.
    if (MainInterface* screen = row.isCurrency ? mainInterface() : nullptr) screen->refreshCurrencyInfo();
    if (row.script) callScript(row.script);
    // Both calls come after the store, because showChangedNumber takes the new value from the user
    // info and not from a parameter.
    showChangedNumber(attribute);
    showChangedOutfit(attribute, value);
}

// Does the follow-up work that a table row can't express, such as titles, windows and animations.
// It reads the stored values, so it must run after the store. Attributes without a case are
// finished once their row has been handled.
void Hero::showChangedNumber(std::uint32_t attribute) {
    const Info& info = *m_pUserInfo;
    switch (attribute) {
        // The look is replaced first, then the animations are started again for the hero's present
        // state, walking or standing.
        case USERATTRIB_LOOKFACE:
            updateLookfaceObject(getLookFace());
            return showAnimations(getIsWalk());
        case USERATTRIB_LEV:
            showName(info.strName, getLeval());
            return VLPay::getSingleton()->SDKStatisticsLevUp();
        // A new grid size closes both the shop and the role window.
        case USERATTRIB_GRIDLEVEL:
            removeWindowCtrlByTag(kNpcShopWindow);
            return removeWindowCtrlByTag(kRoleWindow);
        case USERATTRIB_VIP_LEVEL:
            return replaceTitle(vipTitle(info.ucVipLevel), kVipTitle);
        // The script belongs to the top-up window, so it runs only while that window exists.
        case USERATTRIB_EMONEY:
            if (isWindControllerExistence(kTopUpWindow)) callScript("initHeroEmoney7032");
            return;
        case USERATTRIB_KEEPEFFECT:
            return onKeepEffectChange();
        // Only leaving a tribe is handled here: id 0 puts a blank title in place of the tribe's.
        // USERATTRIB_ID writes the same field but has no case, so it leaves the title alone.
        case USERATTRIB_TRIBE_ID:
            if (info.nIDTribe == 0) setTitle(tribeTitle(" "), kTribeTitle);
            return;
        case USERATTRIB_BATTLE_HONOR:
            return showSkillExperience(info.dwBattleHonor);
        case USERATTRIB_WIZARD_LEVEL:
            return showWizardBadge();
        case USERATTRIB_TITLE_PHOTO:
            if (info.nTitlePhoto == 0) removeTitle(kPhotoTitle);
            return setTitle(photoTitle(info.nTitlePhoto), kPhotoTitle);
        // A table row holds a single script, and this attribute needs two: Hunter1_refreshMoney
        // has already run from the row.
        case USERATTRIB_HUNT_MONEY:
            callScript("Hunter2_refreshMoney");
            return;
        case USERATTRIB_SYN_WAR_RANK:
            return replaceTitle(tribeFlagTitle(info.ucSynWarRank), kTribeFlagTitle);
        default:
            return;
    }
}

// The badge floats behind the hero's head.
void Hero::showWizardBadge() {
    // A level without a badge node leaves the titles as they are.
    VLAnimationNode* badge = getWizardAniNodeWithLevel(getWizardLevel());
    if (!badge) return;
    const bool facesRight = getDirect() == kFacingRight;
    badge->getAnimation()->setTransMirror(facesRight);
    setTitle(badge, kWizardTitle);
    // The position is set by tag, so the badge must already have been set under that tag. Facing
    // right gives x -40, otherwise x is 40; y stays -10.
    setTitlePos(kWizardTitle,
                {facesRight ? -kWizardBadgeOffset.x : kWizardBadgeOffset.x, kWizardBadgeOffset.y});
}
