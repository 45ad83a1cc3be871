/*
 * Reads reports about fighters and applies them to the roles on this map. processMessageInteract
 * takes a command off the stream and leaves the rest to one handler, while walks come in through
 * processMessageFightWalk. The handlers here that read a record do so in full and change nothing
 * if that fails; then they look up the role by its id. Skills and walks share one order: outdated
 * actions end, a large gap is jumped, and only then does the new action begin. Values for the
 * whole battle, such as the damage factor, are kept in battle_.
 */
#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Damage/Buffs/BeautyBattleRole.h"
#include "Battle/Damage/Buffs/BeautySkillManager.h"
#include "Battle/Damage/Buffs/BuffMessageManager.h"
#include "Battle/Damage/Reinforcements.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Fighters/RoleHelpers.h"
#include "Battle/Hud/BattleHeroFace.h"
#include "Battle/State/NewBattleMessage.h"
#include "Battle/State/StatusReplay.h"
#include "Core/Saturate.h"
#include "Core/Upcalls.h"
#include "DesignUnits.h"
#include "Protocol/BattleMaps.h"
#include "Protocol/Interact.h"
#include "Protocol/SkillIds.h"
#include "Scenes/MapFunctions.h"
#include "Scenes/MapLayer.h"
#include "engine/Director.h"

// Replays what the fighters of other clients do. A fighter that is not on the map is skipped.

using namespace VLEngine;

namespace {

engine::Point mapPointOf(std::uint16_t x, std::uint16_t y) {
    return getRealPos({static_cast<float>(x), static_cast<float>(y)});
}

// After a hiccup of the link, many blows arrive at once. A throw, the lying and a blow make three actions,
// too, but don't begin with a blow.
bool isBehindWithBlows(const NBRole& role) {
    // With three actions in the queue and a blow running, the role is behind; with two it is not.
    // The count is tested first, so the current action is asked for only when there is one.
    constexpr int kMaxActions = 2;
    return role.getActionCount() > kMaxActions && isAttackTag(role.getCurrentAction()->getTag());
}

// While the game is paused, nobody finishes what he does. So the next report of a fighter ends it and puts
// him in his place, and the player doesn't come back to a queue of old blows.
void endOldActions(NBRole& role, engine::Point reported) {
    const bool isOutdated = engine::director()->isPaused() || isBehindWithBlows(role);
    // A dead role is left as it is, so a late report doesn't break off its fall.
    if (!isOutdated || !role.IsAlive()) return;
    role.breakOff();
    role.standAt(reported);
}

// A small difference is walked off; only a large one makes the fighter jump.
void catchUp(NBRole& role, engine::Point reported) {
    // Each axis is measured alone: a gap of (299, 299) is still walked, one of (300, 0) is jumped.
    constexpr float kJumpDistance = 300;
    const engine::Point gap = reported - role.getPosition();
    if (std::abs(gap.x) >= kJumpDistance || std::abs(gap.y) >= kJumpDistance) role.standAt(reported);
}

// The control flag of any named fighter follows the report, but the lead of this client changes
// only with a report about the hero. That part doesn't depend on his role, so the lead is noted
// even while he is not on the map.
void changeLeader(VLDataTransStream& message, bool leads) {
    const unsigned id = message.readUInt();
    if (message.hasFailed()) return;
    if (NBRole* role = fighterById(id)) role->setControlAi(leads ? 1 : 0);
    if (id != heroId()) return;
    NBRole::setIsTeamLeader(leads);
    NewBattleMessage::getSingleton()->state().petBouts.noteLead(leads);
    BuffMessageManager::getSingleton()->changeAI(leads);
}

// Only the leading client obeys. The hero is left out because his control changes in changeLeader,
// together with the lead.
void releaseFromAi(VLDataTransStream& message) {
    const unsigned id = message.readUInt();
    if (message.hasFailed() || id == heroId() || !NBRole::isTeamLeader()) return;
    if (NBRole* role = fighterById(id)) role->setControlAi(0);
}

// The fields must be read in the order player, aid, use, owner, although the manager takes the
// owner before the use. For somebody alone on a copy map, Reinforcements makes the change and the
// owner isn't needed. Anywhere else, the report is dropped while there is no manager.
void changeAidForm(VLDataTransStream& message, bool alone) {
    std::int32_t player = 0;
    std::int32_t aid = 0;
    std::uint8_t use = 0;
    std::int32_t owner = 0;
    if (!readFields(message, player, aid, use, owner)) return;

    if (!alone && isOn(kinds(MAPTYPE_COPYMAP)))
        Reinforcements::getSingleton()->MilitaryAidShapeshiftSingle(player, aid, use);
    else if (NBManager* manager = battleManager())
        manager->militaryAidShapeshift(player, aid, owner, use, true);
}

// The skill is cast by a role of its own, which stays where it was put and is removed after the cast.
void placeGroundSkill(const NBRole& caster, const stuMagictype& skill) {
    // Without a skill no role is made, since there would be no cast after which it is removed.
    if (skill.id == 0) return;
    auto* role = engine::make<NBRole>();
    role->setFlag(RoleTypePet);
    getMapLayer()->addElement(role);
    // Both positions are set, so that the new role doesn't seem to have moved here from somewhere
    // else.
    role->setLastPos(caster.getPosition());
    role->setPosition(caster.getPosition());
    role->runSkill(skill, true);
}

void processMessageInteractSkill(VLDataTransStream& message) {
    const auto cast = readRecord<__struSkillInfo__>(message);
    NBRole* caster = cast ? fighterById(cast->idRole) : nullptr;
    if (!caster) return;

    const stuMagictype skill = skillRow(cast->idMagic);
    // The companion is looked up under the role id of the report. It is handed its own position,
    // so outdated actions end without moving it, and the reported place isn't used.
    if (kCompanionSkills.contains(cast->idMagic)) {
        auto* companions = BeautySkillManager::getSingleton();
        if (NBRole* companion = companions->getBeautyRoleById(cast->idRole))
            endOldActions(*companion, companion->getPosition());
        companions->beautyTryRunSkill(cast->idRole, skill, true);
        return;
    }

    const engine::Point reported = mapPointOf(cast->usPosX, cast->usPosY);
    endOldActions(*caster, reported);
    catchUp(*caster, reported);
    caster->setDirection(cast->ucDir);
    caster->startSkillPosTimer();
    // What catchUp has left of the gap is spread over the glide: if 120 remain, each step covers
    // 120 / kGlideSteps. Worked out before catchUp, it would still contain a distance that the
    // role has just jumped.
    caster->setSkillMovePos((reported - caster->getPosition()) * (1.0F / NBRole::kGlideSteps));

    // The caster doesn't run a ground skill himself; the role placed for it does. Both ways drop a
    // skill whose row has the id 0.
    if (kGroundLockSkills.contains(cast->idMagic))
        placeGroundSkill(*caster, skill);
    else if (skill.id != 0)
        caster->runSkill(skill, true);
}

void processMessageInteractSkillMove(VLDataTransStream& message) {
    const auto turn = readRecord<__struSkillmove__>(message);
    if (NBRole* role = turn ? fighterById(turn->idRole) : nullptr) role->followTurn(turn->ucDir);
}

void processMessageChgEudStatus(VLDataTransStream& message) {
    if (const auto report = readRecord<StatusChanges>(message)) replayStatusChanges(*report);
}

// Both numbers are read before the check, so a message cut short changes nothing. The dead are
// passed over: unlike a hit with negative damage, this gain brings nobody back.
void processMessageInteractAddHpOrMp(Interact command, VLDataTransStream& message) {
    NBRole* role = fighterById(message.readUInt());
    const std::int64_t amount = message.readUInt();
    NBManager* manager = battleManager();
    if (message.hasFailed() || !role || !role->IsAlive() || !manager) return;

    // Only the hero's mana is changed here. For anybody else the report ends at this point.
    if (command == Interact::AddMana) {
        if (role->isHero()) manager->addMana(amount);
        return;
    }
    // The sum is made in 64 bits, so a huge amount can't wrap around. With a life of 900 out of
    // 1000, a gain of 300 ends at 1000.
    role->setCurLife(
        static_cast<unsigned>(std::min<std::int64_t>(role->getCurLife() + amount, role->getMaxHp())));
    const int life = saturate<int>(role->getCurLife());
    if (role->isHero())
        manager->setHeroFaceHp(life);
    else if (BattleHeroFace* hud = manager->hud())
        hud->setPetPlayerHp(static_cast<int>(role->getID()), life);
}

// Guard reports name a monster by its idSync, while its role is found by the key of
// m_mapMonsterInfo. The search runs from the back, so if two entries share an idSync, the later
// one counts. A monster that is listed but has no role gives null as well.
NBRole* cityGuardFighter(const MonsterTables& monsters, unsigned idSync) {
    const auto& places = monsters.m_mapMonsterInfo;
    const auto last = std::find_if(places.rbegin(), places.rend(),
                                   [&](const auto& p) { return p.second.idSync == idSync; });
    return last == places.rend() ? nullptr : fighterById(last->first);
}

// A role in StatusAttack whose queue is empty has nothing left to finish and may walk. One that is
// hurt may not, whatever its queue holds.
bool canBeWalked(const NBRole& role) {
    if (role.getStatus() == StatusHurt) return false;
    return role.getStatus() != StatusAttack || role.getActionCount() == 0;
}

}  // namespace

void NewBattleMessage::processMessageInteract(Message& message) {
    // The handlers go on reading where the command ends, so it has to be taken off first. Unknown
    // commands are ignored.
    switch (const auto command = static_cast<Interact>(message.readUShort())) {
        case Interact::Attack:
            return processMessageInteractAttack(message);
        case Interact::Kill:
            return processMessageInteractKill(message);
        case Interact::LeaderOff:
            return changeLeader(message, false);
        case Interact::LeaderOn:
            return changeLeader(message, true);
        case Interact::Skill:
            return processMessageInteractSkill(message);
        case Interact::SkillMove:
            return processMessageInteractSkillMove(message);
        case Interact::ChangeAi:
            return releaseFromAi(message);
        case Interact::ChangeStatus:
            return processMessageChgEudStatus(message);
        case Interact::BeginBattle:
            return processMessageBeginBattle();
        case Interact::DamageFactor:
            return processDamageFactor(message);
        case Interact::RemoveStatus:
            return processMessageRemoveStatus(message);
        case Interact::AddLife:
        case Interact::AddMana:
            return processMessageInteractAddHpOrMp(command, message);
        case Interact::MilitaryAid:
            return changeAidForm(message, m_bIsSingle);
        case Interact::CityGuardLife:
            return processMessageInteractCityGuardDamage(message);
        case Interact::BuffTime:
            return BuffMessageManager::getSingleton()->processMessageInteractSynBuffTime(message);
        default:
            return;
    }
}

void NewBattleMessage::processMessageBeginBattle() {
    NBManager* manager = battleManager();
    // On synchronised maps the flag is lowered before the manager begins the fight. On other maps,
    // or without a manager, raising the flag is all that happens.
    const bool beginsNow = manager && isOn(kSynchronisedMaps);
    setPvpCanFight(!beginsNow);
    if (beginsNow) manager->beginFight();
}

void NewBattleMessage::processDamageFactor(Message& message) {
    // A value of 1500 becomes a factor of 1.5. If the read fails, the old factor stays in force.
    const int thousandths = message.readInt();
    if (!message.hasFailed()) battle_.damage.m_fDamageFactor = static_cast<float>(thousandths) / 1000;
}

void NewBattleMessage::processMessageRemoveStatus(Message& message) {
    const auto end = readRecord<StatusEnd>(message);
    if (!end) return;

    // Burning is noted on the role itself, so its end concerns the target alone. It returns early
    // and neither thaws the hero nor unlocks his skills, even if the target is not on the map.
    if (getStatusKindById(end->status.idStatus) == kStatusBurning) {
        if (NBRole* role = fighterById(end->idTarget)) {
            role->setIsBuffBurning(false);
            role->setBuffBurningSendId(0);
        }
        return;
    }
    // The end of another fighter's status doesn't melt the hero's ice. One that names nobody does.
    const bool isHeros = end->idTarget == 0 || end->idTarget == heroId();
    if (NBRole* hero = isHeros ? heroFighter() : nullptr) hero->thaw();
    // Any end frees the hero's skills after the wait for a boss. In three against three, they are locked
    // until the next bout begins.
    if (!isOn(k3v3Maps)) battle_.m_bLockSkill = false;
}

void NewBattleMessage::processMessageInteractCityGuardDamage(Message& message) {
    std::vector<CityGuardLife> lives;
    if (!readFields(message, counted<std::uint8_t>(lives))) return;

    for (const CityGuardLife& entry : lives) {
        NBRole* role = cityGuardFighter(battle_.monsters, entry.idSync);
        if (!role) continue;
        // The role can still be used below after this, so a boss's bar is drawn down to 0, too.
        if (entry.life == 0) role->removeSelf();
        const unsigned oldLife = role->getCurLife();
        // The report holds the life that is left, not the damage, and can only lower it. At 400
        // here, a report of 300 is applied and one of 500 is skipped.
        if (entry.life >= oldLife) continue;
        role->setCurLife(entry.life);
        if (role->getInfo().isBoss()) setPlayerBloodbar(role->getInfo(), entry.life, oldLife);
    }
}

void NewBattleMessage::processMessageFightWalk(Message& message) {
    const auto report = readRecord<FightWalks>(message);
    if (!report) return;

    for (const __FightWalk__& walk : report->walks) {
        NBRole* role = fighterById(walk.idRole);
        // The hero is steered on this client, and a report of his own walk would pull him back.
        if (!role || role->isHero()) continue;
        const engine::Point start = mapPointOf(walk.usStartX, walk.usStartY);
        // This comes before canBeWalked, which looks at the status and the queue that breaking off
        // can change.
        endOldActions(*role, start);
        const engine::Point end = mapPointOf(walk.usEndX, walk.usEndY);
        if (canBeWalked(*role)) {
            role->setDirection(walk.ucDir);
            // The role is brought near the start, not the end, so that the walk itself can still
            // be seen.
            catchUp(*role, start);
            role->moveToPosition(end);
        }
        // A hit or a freeze makes a player report where it has stopped him, and that arrives while it holds
        // him here, too.
        if (role->getInfo().isPlayer()) role->followReport(end);
    }
}
