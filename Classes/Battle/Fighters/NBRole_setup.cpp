// How a fighter's record becomes a role on the map.
#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Damage/Reinforcements.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Fighters/RoleHelpers.h"
#include "Battle/Fighters/UpanishadPriority.h"
#include "Battle/Hud/BattleHeroFace.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/Saturate.h"
#include "Core/Upcalls.h"
#include "Data/NewTableParser.h"
#include "Data/TableParser.h"
#include "DesignUnits.h"
#include "MapObjects/RoleType.h"
#include "Protocol/BattleMaps.h"
#include "Protocol/GameKinds.h"
#include "Protocol/SkillIds.h"
#include "vlengine/VLMainScene.h"

#include <algorithm>
#include <utility>

using namespace VLEngine;

namespace {

constexpr const char* kPlainShadow = "img/img2547.png";
constexpr const char* kFirstCampShadow = "img/new00305.png";  // also that of the hero's pets
constexpr const char* kSecondCampShadow = "img/new00081.png";

// For a fighter that is neither player, pet nor monster, since the table is asked for those three
// groups alone.
constexpr float kDefaultLyingSeconds = 0.8F;
constexpr std::uint32_t kCloneLifeInCampWar = 1000;

constexpr IdRange kUpanishads{400'001'000, 400'180'999};
constexpr IdRange kPlayerUpanishads{500'001'000, 500'999'999};  // but for kPublicSkills
constexpr IdRange kDamageReductionTalents{107'001'000, 107'020'999};
// Of the upanishads a fighter has, a clone made by allocRoleByCommonAttr receives those in these
// ranges and no others.
constexpr IdRange kUpanishadsOfTools[] = {kKuangBaoUpanishads, kHuiXinUpanishads, kBonusUpanishads,
                                          kFreezeUpanishads};

// The things that stand on the map of a camp war.
struct MapThing {
    // The key that applyBossType looks for among the rows.
    std::uint8_t type;  // a BossType
    // Replaces the camp in the fighter's record, so a row that names no camp sets it to kNoCamp.
    std::uint8_t camp = kNoCamp;
    RoleProperty property = PropertyNone;
    // Gets a title with its life, created by applyBossType.
    bool isBuilding = false;
    bool isFixed = false;
    bool isSupply = false;
};
constexpr MapThing kMapThings[] = {
    {.type = kCamp1OuterTower, .camp = kCamp1, .property = PropertySteadfast, .isBuilding = true},
    {.type = kCamp1InnerTower, .camp = kCamp1, .property = PropertyInvincible, .isBuilding = true},
    {.type = kCamp1Base, .camp = kCamp1, .property = PropertyInvincible, .isBuilding = true, .isFixed = true},
    {.type = kCamp2OuterTower, .camp = kCamp2, .property = PropertySteadfast, .isBuilding = true},
    {.type = kCamp2InnerTower, .camp = kCamp2, .property = PropertyInvincible, .isBuilding = true},
    {.type = kCamp2Base, .camp = kCamp2, .property = PropertyInvincible, .isBuilding = true, .isFixed = true},
    {.type = 113, .property = PropertySteadfast, .isFixed = true},
    {.type = 114, .property = PropertySteadfast, .isFixed = true},
    {.type = 118, .property = PropertySteadfast, .isFixed = true},
    {.type = 119, .property = PropertySteadfast, .isFixed = true},
    {.type = kSupplyMonster, .property = PropertyNone, .isSupply = true},
    {.type = 122, .property = PropertyNone, .isSupply = true},
};

// One flag shared by the whole program, not one per role: whichever role it is set or read
// through, the answer is the same.
struct Leadership : engine::Object, engine::Singleton<Leadership> {
    bool isTeamLeader = false;
};

bool isInAny(std::span<const IdRange> ranges, std::uint32_t id) {
    return std::ranges::any_of(ranges, [&](const IdRange& range) { return range.contains(id); });
}

// A role is set up again with each change of its form, and must not get the skills again that it holds
// already. What a record lists twice stays twice, since each entry acts.
void appendNew(std::vector<std::uint32_t>& skills, const std::vector<std::uint32_t>& more) {
    // The comparison needs the list as it was before the call, since the list grows during the
    // copy. With 1 held and 1, 2, 2 coming in, the result is 1, 2, 2; compared with the growing
    // list, the second 2 would be lost.
    const std::vector<std::uint32_t> held = skills;
    std::ranges::copy_if(more, std::back_inserter(skills),
                         [&](std::uint32_t id) { return std::ranges::find(held, id) == held.end(); });
}

// Players share one entry, asked for with type 0, while pets and monsters are looked up by their
// own type.
float lyingSecondsOf(const __stPlayFighterInfo__& info) {
    const NewTableParser* tables = NewTableParser::getSingleton();
    if (info.isPlayer()) return tables->getHurtTandiTime(EHurtTangdiGroupType::Player, 0);
    if (info.isPet()) return tables->getHurtTandiTime(EHurtTangdiGroupType::Pet, info.idType);
    if (info.isMonster()) return tables->getHurtTandiTime(EHurtTangdiGroupType::Monster, info.idType);
    return kDefaultLyingSeconds;
}

RoleKind kindOf(const __stPlayFighterInfo__& info) {
    if (info.isPlayer()) return RoleKind::Player;
    if (info.isMonster()) return RoleKind::Monster;
    return info.isPet() ? RoleKind::Pet : RoleKind::Other;
}

// A clone's own kind isn't among the three originals, so a clone of a clone becomes Other.
RoleKind kindOfClone(RoleKind original) {
    if (original == RoleKind::Player) return RoleKind::PlayerClone;
    if (original == RoleKind::Monster) return RoleKind::MonsterClone;
    return original == RoleKind::Pet ? RoleKind::PetClone : RoleKind::Other;
}

// Null for a fighter without shadow.
const char* shadowOf(const __stPlayFighterInfo__& info) {
    if (info.isPet()) {
        // A pet counts as foreign just on maps where IsShowShadow_Map holds; elsewhere each pet
        // has the first camp's shadow, whoever owns it.
        const bool isForeign =
            NewBattleMessage::getSingleton()->IsShowShadow_Map() && !isHeroFighterId(info.idOwner);
        return isForeign ? kPlainShadow : kFirstCampShadow;
    }
    if (!info.isPlayer() && !info.isMonster()) return nullptr;
    if (isOn(kCampWarMaps) && info.ucCamp == kCamp1) return kFirstCampShadow;
    if (isOn(kCampWarMaps) && info.ucCamp == kCamp2) return kSecondCampShadow;
    return kPlainShadow;
}

// All that the damage formula reads of an attacker.
__stPlayFighterInfo__ recordOfClone(const __stPlayFighterInfo__& original) {
    __stPlayFighterInfo__ clone;
    // Assigns the whole attribute part in one go. Fields outside that part come over only when
    // they are named below, so a new one that the damage formula reads has to be added here by
    // hand.
    static_cast<FighterAttributes&>(clone) = original;
    // The clone belongs to the fighter it was made from, even if that fighter has an owner itself:
    // a pet's clone is owned by the pet, not by the player.
    clone.idOwner = original.idRole;
    clone.idTemplate = original.idTemplate;
    clone.szName = original.szName;
    clone.ucCamp = original.ucCamp;
    clone.usPosX = original.usPosX;
    clone.usPosY = original.usPosY;
    clone.nLookface = original.nLookface;
    clone.nEliteWeaponsCd = original.nEliteWeaponsCd;
    clone.nEliteWeaponsAmend = original.nEliteWeaponsAmend;
    clone.dwClientVer = original.dwClientVer;
    clone.nQingchenIncDmg = original.nQingchenIncDmg;
    clone.nBeautyAtk = original.nBeautyAtk;
    clone.nBeautyBless = original.nBeautyBless;
    return clone;
}

}  // namespace

bool NBRole::isTeamLeader() {
    return Leadership::getSingleton()->isTeamLeader;
}

void NBRole::setIsTeamLeader(bool leader) {
    Leadership::getSingleton()->isTeamLeader = leader;
}

bool NBRole::isHero() const {
    return isHeroFighterId(Info.idRole);
}

// Life above zero clears the mark of a counted death, so that a fighter brought back can be
// counted again when it next dies. Zero leaves the mark as it is.
void NBRole::setCurLife(std::uint32_t life) {
    CurLife = life;
    if (life != 0) hurt_.IsDeathCounted = false;
    updataTitleHp();
}

// Limits the value at the top only; a negative one is kept.
void NBRole::setCurMp(int mana) {
    CurMp = std::min(mana, Info.nMaxMana);
}

// Also runs on a role that is already on the map, when doInitFighterInfo gives it a new form. It
// returns false if there is no standing animation; by then the record, place, skills and timers
// have already been changed.
bool NBRole::initWithFighterInfo(const __stPlayFighterInfo__& info) {
    // Comes first, as the steps below read the role's own record and some of them rewrite parts of
    // it.
    Info = info;
    CurLife = Info.nCurrLife;
    // Life is taken from the record, but mana starts full.
    CurMp = Info.nMaxMana;
    hurt_.HurtTangdiTime = lyingSecondsOf(Info);
    // A companion must have this flag before the call. It then gets its record, tag and status,
    // and no place, skills, timers, animation or shadow.
    if (getFlag() == RoleTypeCompanion) {
        setTag(static_cast<int>(Info.idRole));
        setStatus(StatusStand);
        return true;
    }

    const engine::Size cell = getCellSize();
    // The record counts in cells, the map in its own units: cell 3 at a width of 64 lies at 192.
    setDestination(
        {static_cast<float>(Info.usPosX) * cell.width, static_cast<float>(Info.usPosY) * cell.height});
    setMoveInterval(Info.nSpeed);
    place_.Speed = static_cast<float>(Info.nSpeed);
    // May replace the camp in the record, so it has to run before createMarks, which picks the
    // shadow by camp.
    applyBossType();
    if (Info.isPlayer()) sortPlayerSkills();
    if (Info.isPet()) sortPetSkills();
    startOwnTimers();

    VLAnimation* standing = lookAnimation(*this, dirAction_Stand);
    if (!standing) return false;
    traits_.Kind = kindOf(Info);
    applyIdentity();
    place_.StandAnimationId = standing->getIdInGroup();
    place_.Direction = Info.ucDir;
    standing->setTransMirror(!facesRight());
    setAnimation(standing);
    setTag(static_cast<int>(Info.idRole));
    setFlag(RoleTypeFighter);
    setStatus(StatusStand);
    // A role that already has its shadow keeps it through a change of form.
    if (!marks_.hasShadow()) createMarks();
    return true;
}

void NBRole::applyBossType() {
    const MapThing* thing = std::ranges::find(kMapThings, Info.ucBossType, &MapThing::type);
    if (thing == std::end(kMapThings)) {
        // A type without a row keeps the camp from its record, and gets a title on the camp war
        // maps only.
        if (isOn(kCampWarMaps)) createTitleHp(Info.ucBossType, Info.idRole, true);
        return;
    }
    Info.ucCamp = thing->camp;
    traits_.IsBuilding = thing->isBuilding;
    traits_.IsFixedObject = thing->isFixed;
    traits_.IsSupplyMonster = thing->isSupply;
    if (thing->isBuilding) createTitleHp(Info.ucBossType, Info.idRole, false);
    // A row without a property leaves the role's present one alone instead of clearing it.
    if (thing->property != PropertyNone) setProperty(thing->property);
}

// Reads the decimal digits of the identity as separate switches. 1011 sets the features for
// rising, for never falling and for being hit while lying, and leaves out the steadfast one, whose
// digit is 0. Features are added and not taken away here, so those of an earlier form stay.
void NBRole::applyIdentity() {
    const int digits = Info.nIdentity;
    // Any odd last digit will do, while the other places must hold exactly 1.
    if (digits % 2 == 1) traits_.Feature |= FeatureInvincibleAfterGetUp;
    if (digits / 10 % 10 == 1) traits_.Feature |= FeatureNeverFalls;
    if (digits / 100 % 10 == 1) {
        traits_.Feature |= FeatureAlwaysSteadfast;
        setProperty(PropertySteadfast);
    }
    if (digits / 1000 % 10 == 1) traits_.Feature |= FeatureHitWhileLying;
}

void NBRole::createMarks() {
    // The arrows are for the hero alone, and don't depend on whether the fighter has a shadow.
    if (isHero() && (Info.ucMulti == 1 || NewBattleMessage::getSingleton()->IsShowShadow_Map()))
        SettileArrowsVisable();
    if (const char* shadow = shadowOf(Info)) marks_.showShadow(shadow);
}

// Splits the record's skills into three lists: public skills act as effects, upanishads get a list
// of their own, and the rest stay in vecMagics.
void NBRole::sortPlayerSkills() {
    std::vector<std::uint32_t> effects, upanishads;
    // The exchange moves the old list out and leaves the member empty, so the loop can push into
    // the member without disturbing what it walks over.
    for (const std::uint32_t id : std::exchange(Info.vecMagics, {})) {
        if (kJianqiUpanishads.contains(id)) takeJianqiValues(id);
        // Must be tested before the upanishads, since the players' range also covers ids of public
        // skills, which would otherwise land in the wrong list.
        if (kPublicSkills.contains(id))
            effects.push_back(id);
        else if (kUpanishads.contains(id) || kPlayerUpanishads.contains(id))
            upanishads.push_back(id);
        else
            Info.vecMagics.push_back(id);
    }
    appendNew(Info.vecEffectMagics, effects);
    appendNew(Info.vecUpanishadMagics, upanishads);
}

void NBRole::takeJianqiValues(std::uint32_t skillId) {
    const stuEudMagicInfo row = TableParser::getSingleton()->getEudMagicInfoByKey(static_cast<int>(skillId));
    // An id of 0 means there is no such row; the earlier values then stay.
    if (row.id == 0) return;
    bonuses_.JianqiOdds = row.param1;
    // Stored as a fraction: 150 thousandths become 0.15. The odds beside it are kept as the table
    // gives them.
    bonuses_.JianqiDamageRate = fromThousandths(row.param2);
    bonuses_.MaxJianqiCount = row.param3;
}

void NBRole::sortPetSkills() {
    // Has to see the full skill list, so it comes before the loop that empties and refills
    // vecMagics.
    NewBattleMessage::getSingleton()->initTalentSkillInfo(Info);
    std::vector<std::uint32_t> effects, upanishads;
    bonuses_.UpanishadFlags.clear();
    for (const std::uint32_t id : std::exchange(Info.vecMagics, {})) {
        // Runs for each skill whatever list it ends up in, since passive talents may be in any of
        // them.
        applyPetSkill(id);
        if (kHuiXinUpanishads.contains(id)) bonuses_.HaveHuiXin = true;
        if (kUpanishads.contains(id))
            upanishads.push_back(id);
        else if (kPublicSkills.contains(id))
            effects.push_back(id);
        else
            Info.vecMagics.push_back(id);
        // Each skill gets an entry here, not just the upanishads, and the list is cleared first so
        // that nothing of an earlier form remains.
        bonuses_.UpanishadFlags[id] = false;
    }
    appendNew(Info.vecEffectMagics, effects);
    appendNew(Info.vecUpanishadMagics, upanishads);
    // Sorts after merging, so skills held before and new ones are ranked together. Being stable,
    // it leaves those of equal priority in their order.
    std::ranges::stable_sort(Info.vecUpanishadMagics, UpanishadPrioritySort);
}

// What a pet's passive skill changes in the pet's role and in its owner's.
void NBRole::applyPetSkill(std::uint32_t skillId) {
    NewBattleMessage* battle = NewBattleMessage::getSingleton();
    const stuMagictype skill = skillRow(skillId);
    const stuMagicDynExpand expansion = expansionRow(static_cast<int>(skillId), skill.type);

    // Several such talents don't add up: the owner keeps the highest, so 100 and 150 thousandths
    // give 0.15 in either order. If the owner can't be found at that moment, just the pet's own
    // flag is set.
    const auto shieldOwner = [&](int thousandths) {
        bonuses_.JianShangBiTalentEud = true;
        if (NBRole* owner = fighterById(Info.idOwner))
            owner->setJianShangBi(std::max(owner->getJianShangBi(), fromThousandths(thousandths)));
    };
    // The skill's row and its expansion are checked apart, so a missing skill row doesn't by
    // itself rule out the talents that follow.
    if (skill.id != 0) {
        if (kJiaShangTalents.contains(skillId)) bonuses_.EudJiaShang = true;
        if (kDamageReductionTalents.contains(skillId)) shieldOwner(skill.power);
        if (isInAny(kSkillAttackTalents, skillId)) bonuses_.AddSkillTalentEud = true;
        // Added later to the odds of the ground lock strike in CheckCanbeUseBaMenJinSuo. With
        // several such talents the last one counts.
        if (kBaMenJinSuoTalents.contains(skillId)) bonuses_.BaMenJinSuoProb = skill.extraValue;
    }
    if (expansion.id == 0) return;
    if (kLifeStealTalents.contains(skillId)) {
        shieldOwner(expansion.param1);
        // Kept in the state of the battle, not in this pet or its owner.
        battle->setSuckBloodCapRate(fromThousandths(expansion.param2));
    }
    // A pet with a timed talent stands idle at first.
    if (kTimedTalents.contains(skillId) && battle->arePvpTalentsOn()) conditions_.IsPauseAi = true;
}

// Gives a player the form that MilitaryAidTypeId asks for. If the record lists that aid, the
// player takes its form; if not, a changed player returns to the base form; and one already in the
// base form is left alone.
void NBRole::doInitFighterInfo() {
    if (!Info.isPlayer()) return;
    // The new form is built on a copy, as the iterator below points into the role's own record
    // until initWithFighterInfo overwrites it. That is also why the seconds are read out early.
    __stPlayFighterInfo__ form = Info;
    const auto& aids = Info.vecMAidFightInfo;
    const auto aid = std::ranges::find(aids, traits_.MilitaryAidTypeId, &__stMilitaryAidFightInfo__::idMAid);
    int aidSeconds = 0;
    if (aid != aids.end()) {
        aidSeconds = aid->nMAidValue2;
        form.doMilitaryAid(static_cast<int>(aid - aids.begin()));
        // The life the fighter has now is carried over, since initWithFighterInfo sets the current
        // life from this field. Without it a change of form would alter the life.
        form.nCurrLife = CurLife;
        if (const auto* fighter =
                Reinforcements::getSingleton()->GetMAidFighterInfoById(form.idOwner, aid->idMAid))
            traits_.MilitaryAidRoleId = fighter->idRole;
    } else if (form.isShapeshifted) {
        form.restoreBaseForm();
        // The base form may hold less: with 5000 left and a maximum of 3000, the fighter goes on
        // with 3000.
        form.nCurrLife = std::min(CurLife, form.nMaxLife);
        traits_.MilitaryAidRoleId = 0;
    } else {
        return;
    }
    // Must not carry over, as the new form comes with other skills than those the old times were
    // noted for.
    ai_.SkillGroupReadyTimes.clear();
    initWithFighterInfo(form);
    showNewFormOnHud(aidSeconds);
}

void NBRole::showNewFormOnHud(int aidSeconds) {
    NBManager* manager = battleManager();
    if (!manager) return;
    const NewBattleMessage* battle = NewBattleMessage::getSingleton();
    // The life is unsigned and the HUD takes an int, so a bigger value is held at the int's limit.
    const int life = saturate<int>(CurLife);
    // On these maps the two faces belong to the fighters now in play, picked by id, and the HUD is
    // told about any fighter whose form changes. The fighter who is out is shown there with no
    // life.
    if (isOn(k3v3Maps)) {
        if (Info.idRole == battle->GetEnemyCampPlayerID())
            manager->setPlayerHp(life);
        else if (Info.idRole == battle->GetSameCampPlayerID())
            manager->setHeroFaceHp(life);
        if (BattleHeroFace* hud = battleHud())
            hud->setPetPlayerHp(static_cast<int>(Info.idRole),
                                Info.idRole == battle->getOutFighterId() ? 0 : life);
        if (isHero()) manager->setSworn_friends_pvpHeroInfo();
    } else if (isHero()) {
        manager->setHeroFaceHp(life);
        manager->setHeroInfo();
    } else {
        manager->setPlayerHp(life);
    }
    // A return to the base form passes 0 seconds and so starts no countdown.
    if (isHero() && aidSeconds > 0)
        manager->createMilitaryAidCountDownNode(static_cast<unsigned>(aidSeconds));
}

// Makes the short-lived role behind a thrown tool, a shield or a ground lock strike. Returns null
// without a map. The caller still has to set flag, place, direction and skill as needed.
NBRole* NBRole::allocRoleByCommonAttr(bool copyUpanishads, bool inheritGodWeaponTimeOut) {
    VLMainScene* map = getMainScene();
    if (!map) return nullptr;
    // It has no flag yet, so the map layer doesn't list it among the fighters, and nothing can aim at it.
    auto* clone = engine::make<NBRole>();
    // The map gets the role before it is filled in, so it is already part of the map when the
    // values below are set.
    map->addElement(clone);

    clone->Info = recordOfClone(Info);
    clone->traits_.Kind = kindOfClone(traits_.Kind);
    clone->cast_.IsRemoteSkill = cast_.IsRemoteSkill;
    clone->hurt_.IsRemoteHurt = hurt_.IsRemoteHurt;
    // Keeps the clone from being harmed during its short life.
    clone->conditions_.Property = PropertyInvincible;
    // There, only the hits of the living count.
    if (isOn(kCampWarMaps)) clone->setCurLife(kCloneLifeInCampWar);
    clone->bonuses_.TalentJiaShang = bonuses_.TalentJiaShang;
    clone->bonuses_.MaxJianqiCount = bonuses_.MaxJianqiCount;
    clone->bonuses_.JianqiOdds = bonuses_.JianqiOdds;
    clone->bonuses_.JianqiDamageRate = bonuses_.JianqiDamageRate;
    clone->bonuses_.GodWeaponTimeOut = inheritGodWeaponTimeOut && bonuses_.GodWeaponTimeOut;
    if (!copyUpanishads) return clone;
    // Walks the fighter's sorted list, so the clone's upanishads keep the order of priority.
    for (const std::uint32_t id : Info.vecUpanishadMagics) {
        if (isInAny(kUpanishadsOfTools, id)) clone->Info.vecUpanishadMagics.push_back(id);
        if (kHuiXinUpanishads.contains(id)) clone->bonuses_.HaveHuiXin = true;
    }
    return clone;
}
