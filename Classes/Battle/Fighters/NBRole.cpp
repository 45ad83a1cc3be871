// How a fighter lives on the map: its timers, its drawing and its removal.
#include "Battle/Fighters/NBRole.h"

#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Damage/Buffs/BuffManager.h"
#include "Battle/Fighters/RoleHelpers.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/Upcalls.h"
#include "MapObjects/TitleHelper.h"
#include "Protocol/BattleMaps.h"
#include "vlengine/VLAnimationFactory.h"
#include "vlengine/VLMainScene.h"

using namespace VLEngine;

namespace {

constexpr float kAiSeconds = 0.5F;
constexpr float kGodWeaponSeconds = 1;
constexpr std::uint8_t kAidOpacity = 120;

// The hero gets no auto-fight timer on these maps, see startOwnTimers().
constexpr MapSet kMapsWithoutAutoFight =
    kEscortOrTreasureMaps | kinds(MAPTYPE_SCRIPTED_DUEL | MAPTYPE_INNER_DEMON_MAP);

// The fall of a tower opens the next building of its camp to hits.
struct TowerFall {
    BossType tower;
    unsigned char camp;
    float addedDamage;
    BossType next;
};
constexpr TowerFall kTowerFalls[] = {
    {kCamp1OuterTower, kCamp1, 0.1F, kCamp1InnerTower},
    {kCamp1InnerTower, kCamp1, 0.2F, kCamp1Base},
    {kCamp2OuterTower, kCamp2, 0.1F, kCamp2InnerTower},
    {kCamp2InnerTower, kCamp2, 0.2F, kCamp2Base},
};

// Looks the fallen building up in the tower column. When kCamp1OuterTower falls, 0.1 is set for
// kCamp1 and its inner tower gets PropertySteadfast. A base is in no row of that column, so its
// fall changes nothing here.
void openNextBuilding(std::uint8_t fallenType) {
    NewBattleMessage* battle = NewBattleMessage::getSingleton();
    for (const TowerFall& fall : kTowerFalls) {
        if (fall.tower != fallenType) continue;
        battle->setAddDmgPercent(fall.camp, fall.addedDamage);
        // The next building may already be gone; the damage value is set all the same.
        if (NBRole* next = fighterById(battle->getBulidingByType(fall.next)))
            next->setPropertyForce(PropertySteadfast);
    }
}

}  // namespace

NBRole::NBRole() = default;

NBRole::~NBRole() {
    if (TitleHp) TitleHp->cleanup();
    removeAllActions();
}

// The timers are registered only on the change from stopped to started, so isStarted() must be
// read before the base class starts up. An interval of 0 means every tick.
void NBRole::startup() {
    if (!isStarted()) {
        if (ActionAnimation) ActionAnimation->startup();
        keepTimerRunning({this, &NBRole::actionScheduler}, 0);
        keepTimerRunning({this, &NBRole::onTimer}, kAiSeconds);
        keepTimerRunning({this, &NBRole::onTimerArena}, 0);
        startOwnTimers();
    }
    VLRole::startup();
}

void NBRole::startOwnTimers() {
    if (Info.isPlayer() && Info.nEliteWeaponsCd > 0)
        keepTimerRunning({this, &NBRole::onTimeGodWeapon}, kGodWeaponSeconds);
    if (isHero() && !isOn(kMapsWithoutAutoFight)) keepTimerRunning({this, &NBRole::onTimeAutoAi}, 0);
}

void NBRole::cleanup() {
    if (ActionAnimation) ActionAnimation->cleanup();
    // This stops all timers of the role.
    VLRole::cleanup();
}

void NBRole::draw() {
    const VLMainScene* map = getMainScene();
    if (!map) return;
    // The base draws the particles only with the body.
    if (ActionAnimation || getDisplayUseAnimationGroup()) drawParticles();

    const bool mayBeLifted = !ActionQueue.isEmpty() && !cast_.IsSkillPosTimerOn;
    marks_.draw({getPosition().x, mayBeLifted ? place_.GroundPos.y : getPosition().y}, map->getMapSize());

    // The life bar stays centred, although each animation has a width of its own.
    if (TitleHp) {
        getTitleNode()->setContentSize(getFrameRect().size);
        TitleHp->ajustTitlePos();
    }
    // This has to come before the action's animation copies the role's colour below, or the aid's
    // opacity would reach it one frame late.
    if (Info.isAid()) setColor({getColor().r, getColor().g, getColor().b, kAidOpacity});
    // The base draws the body, so it is skipped while an action's animation stands in for it. That
    // path then has to call drawTitlePos() itself.
    if (!ActionAnimation) return VLRole::draw();
    ActionAnimation->setColor(getColor());
    ActionAnimation->setPosition(getPosition());
    ActionAnimation->drawEx(map->getMapSize() * engine::director()->contentScaleFactor());
    drawTitlePos();
}

void NBRole::removeSelf() {
    keepTimerRunning({this, &NBRole::removeSelfScheduler}, 0);
}

// True from removeSelf() until removeSelfScheduler() stops its timer.
bool NBRole::isLeaving() {
    return engine::director()->scheduler().isScheduled({this, &NBRole::removeSelfScheduler});
}

void NBRole::removeSelfWithAni() {
    setCurLife(0);
    doDynMaskHurt();
}

// The two flags tell which values this pet gave. A value is reset to 0, not reduced, and one whose
// flag is unset stays as it is.
void NBRole::withdrawTalents() {
    NBRole* owner = Info.isPet() ? fighterById(Info.idOwner) : nullptr;
    if (!owner) return;
    if (bonuses_.JianShangBiTalentEud) owner->setJianShangBi(0);
    if (bonuses_.AddSkillTalentEud) owner->setTalentAddSkill(0);
}

void NBRole::takeBackBonuses() {
    withdrawTalents();
    // Tools have no id, so they have no talent entry to take back.
    if (Info.idRole != 0) NewBattleMessage::getSingleton()->tryRemoveTalent(Info.idOwner, Info.idRole);
    if (traits_.IsBuilding) openNextBuilding(Info.ucBossType);
    clearTalentJiaShangTime();
}

// The timer stops first, so the removal runs once even when it returns early. Bonuses, buffs and
// the battle's records are settled while the role is still on the map.
void NBRole::removeSelfScheduler() {
    stopTimer({this, &NBRole::removeSelfScheduler});
    delDynMask();
    takeBackBonuses();
    NewBattleMessage* battle = NewBattleMessage::getSingleton();
    if (isHero()) battle->dismissHero(*this);
    BuffManager::getSingleton()->dropBuffsOf(Info.idRole);
    VLMainScene* map = getMainScene();
    if (!map) return;
    const bool releasedAnimations = battle->updataElementStatus(Info);

    // Without a controller the battle is being torn down, and the map layer removes all roles.
    NBManager* manager = battleManager();
    if (!manager) return;
    if (manager->getCurPlayerID() == Info.idRole) manager->setCurPlayerID(0);
    // The map owns the role, so this call may destroy it. Members must not be used after it; the
    // condition below reads a local.
    map->removeElement(this);
    if (releasedAnimations)
        VLAnimationFactory::getSingleton()->updateToClearMemory(VLAnimationFactory::kAllUnused);
}
