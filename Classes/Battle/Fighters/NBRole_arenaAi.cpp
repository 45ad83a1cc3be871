// The AI of players in the arena, and the hero's automatic fighting. Both close in on a target and cast the
// ready skill of the best priority, or else the next of their four basic attacks.
#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Fighters/CArenaUserAi.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Fighters/RoleHelpers.h"
#include "Core/LuaReCall.h"
#include "Core/ScriptCalls.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Protocol/BattleMaps.h"
#include "Protocol/SkillIds.h"
#include "engine/Clock.h"
#include "vlengine/VLMainScene.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

// MAPTYPE_DUEL is also among kTempleScriptMaps, so there the leader's turn goes to the script and
// the rules below aren't reached.
constexpr MapSet kLeaderArenaAiMaps =
    kArenaMaps | kEscortOrTreasureMaps | kinds(MAPTYPE_INNER_DEMON_MAP | MAPTYPE_DUEL);
constexpr MapSet kEveryClientArenaAiMaps = kinds(MAPTYPE_SCRIPTED_DUEL);
constexpr MapSet kTempleScriptMaps = kinds(MAPTYPE_DUEL | MAPTYPE_SCRIPTED_DUEL);

// The one answer of ArenaUserEx_checkAi that ends the turn. After any other answer the rules in
// C++ go on.
constexpr int kScriptHasDecided = 213;
constexpr float kCellsBehindDoor = 4;

// One rule of an AI entry. Lower priority numbers are tried first, coolDown is in seconds, and a
// skillGroup of 0 ends the list.
struct stArenaAiParam {
    unsigned skillGroup = 0;
    int coolDown = 0;
    std::uint8_t priority = 0;
};

bool isSame(float a, float b) {
    return std::abs(a - b) < 0.000001F;
}

// The script function gets no argument. It learns whom it is asked about through setuID, which
// therefore has to come before the call.
int askScript(const char* name, const NBRole& role) {
    LuaReCall::getSingleton()->setuID(role.getID());
    return callScript(name);
}

// On the escort, treasure and temple maps the script's answer is ignored and the turn always
// counts as decided. In the arena the script is asked only when the language text is "3", and its
// answer matters.
bool hasScriptDecided(const NBRole& role) {
    if (isOn(kEscortOrTreasureMaps) || isOn(kTempleScriptMaps)) {
        askScript(isOn(kEscortOrTreasureMaps) ? "ArenaUserAi_checkAi" : "DuelTempleAi_checkAi", role);
        return true;
    }
    const bool asksScriptFirst =
        isOn(kinds(MAPTYPE_ARENA)) && std::string_view(languageText("str9331")) == "3";
    return asksScriptFirst && askScript("ArenaUserEx_checkAi", role) == kScriptHasDecided;
}

// The entry's rules in their order; the server's entries are sorted at their first use.
std::vector<stArenaAiParam> sortedRules(__U_ARENA_AI__& entry) {
    std::vector<stArenaAiParam> rules;
    for (std::size_t i = 0; i < entry.ucSkillNum && i < __U_ARENA_AI__::kMaxRules; ++i)
        rules.push_back({entry.dwSkill[i], entry.nCoolDown[i], entry.ucPriority[i]});
    // A set flag means that the entry is in its final order, either from an earlier call or from
    // whoever filled it.
    if (entry.ucSorted != 0) return rules;

    // Orders by priority, then by group: the pairs (2, 50), (1, 70), (1, 60) become (1, 60), (1,
    // 70), (2, 50). The loop in attack relies on this to stop early.
    std::ranges::stable_sort(rules, {},
                             [](const auto& rule) { return std::pair(rule.priority, rule.skillGroup); });
    // The order is written back into the entry itself, so with the flag set later calls just copy
    // it.
    for (std::size_t i = 0; i < rules.size(); ++i) {
        entry.dwSkill[i] = rules[i].skillGroup;
        entry.nCoolDown[i] = rules[i].coolDown;
        entry.ucPriority[i] = rules[i].priority;
    }
    entry.ucSorted = 1;
    return rules;
}

// 0 when the fighter has no skill of the group.
std::uint32_t skillOfGroup(const NBRole& role, unsigned group) {
    const std::vector<std::uint32_t>& skills = role.getInfo().vecMagics;
    const auto found = std::ranges::find(skills, group, skillGroupOf);
    return found == skills.end() ? 0 : *found;
}

// Casts the next attack of the chain. The step wraps before it is used as an index, so the row
// isn't read past its end. A look without a role type gives a negative number, and nothing is
// cast.
void castBasicAttack(NBRole& role, RoleAiMemory& memory) {
    const int roleType = NBManager::getRoleTypeWithLookface(role.getInfo().nLookface);
    if (memory.AiAttackStep >= kBasicAttackSteps) memory.AiAttackStep = 0;
    if (roleType >= 0) role.RunSkillWithoutSp(kBasicAttacks[roleType][memory.AiAttackStep++]);
}

// Picks among the ready rules of the best priority. As the rules are sorted, the first one that is
// learned and ready sets that priority, and the loop ends at the first worse one. With priorities
// 1, 2, 2, 3 and the first still cooling down, the two rules of priority 2 remain and one is drawn
// at random. Without a candidate the basic chain goes on.
void attack(NBRole& role, RoleAiMemory& memory, __U_ARENA_AI__& entry, void (NBRole::*cast)(unsigned)) {
    const std::int64_t now = engine::currentSeconds();
    const std::vector<stArenaAiParam> rules = sortedRules(entry);
    std::vector<stArenaAiParam> candidates;
    for (const stArenaAiParam& rule : rules) {
        if (rule.skillGroup == 0) break;
        if (skillOfGroup(role, rule.skillGroup) == 0) continue;
        if (!RoleAiMemory::isReady(memory.SkillGroupReadyTimes, rule.skillGroup, now)) continue;
        if (!candidates.empty() && rule.priority > candidates.front().priority) break;
        if (candidates.empty() || rule.priority == candidates.front().priority) candidates.push_back(rule);
    }
    if (candidates.empty()) return castBasicAttack(role, memory);

    const unsigned group =
        candidates[static_cast<std::size_t>(randomBelow(std::ssize(candidates)))].skillGroup;
    (role.*cast)(skillOfGroup(role, group));
    // Stored as the second at which the group is ready again: cast at 100 with a coolDown of 8
    // gives 108. The search can't fail, since the group came from these rules. If a group is
    // listed twice, its first rule sets the time.
    memory.SkillGroupReadyTimes[group] =
        now + std::ranges::find(rules, group, &stArenaAiParam::skillGroup)->coolDown;
    // A skill breaks the basic chain, which then starts from its first attack.
    memory.AiAttackStep = 0;
}

// The way to the target may be in points or in cells. On the very same spot, the two face each other.
void turnTo(NBRole& role, const NBRole& target, float toTarget) {
    // Only the sign of toTarget counts, which is why points and cells both work.
    const bool facesAway = isSame(toTarget, 0) ? role.getDirection() == target.getDirection()
                                               : role.facesRight() != (toTarget > 0);
    if (facesAway) role.setDirection(role.facesRight() ? kFacingLeft : kFacingRight);
}

// How far the target is beyond the entry's reach, along the axis on which it is farthest.
float beyondReach(const NBRole& role, const NBRole& target, const __U_ARENA_AI__& entry) {
    // At 0 or below the target is within reach on both axes. With cells of 40 by 20 points and a
    // reach of 2 by 1, a target 100 points aside and 30 up is 20 too far in x and 10 in y, so the
    // result is 20.
    const engine::Size cell = role.getMainScene()->getCellSize();
    const engine::Point way = target.getPosition() - role.getPosition();
    return std::max(std::abs(way.x) - static_cast<float>(entry.ucRangeX) * cell.width,
                    std::abs(way.y) - static_cast<float>(entry.ucRangeY) * cell.height);
}

bool isGone(const NBRole& role) {
    return role.getStatus() == StatusDead || !role.IsAlive();
}

bool isDown(const NBRole& role) {
    return role.getHurtStatus() == HurtThrown || role.getHurtStatus() == HurtLying;
}

// Also rules out a target that is attacking or on the ground. Both the check of the present target
// and the search for a new one go by it.
bool isSafeToAttack(const NBRole& role) {
    return !isGone(role) && role.getStatus() != StatusAttack && !isDown(role);
}

// Dodge keeps the target but has the hero leave its rows first.
enum class TargetCheck { Keep, Replace, Dodge };

TargetCheck checkAutoFightTarget(const NBRole& hero, const NBRole* target) {
    if (!target) return TargetCheck::Replace;
    if (isSafeToAttack(*target)) return TargetCheck::Keep;
    const __stPlayFighterInfo__& info = target->getInfo();
    // A boss that can't be attacked just now is kept while the hero is busy, and given up once he
    // stands idle.
    if (info.ucBossType != kNoBoss && info.ucBossType != kSceneMaskFighter)
        return hero.getStatus() == StatusStand ? TargetCheck::Replace : TargetCheck::Keep;
    // A fighter on the ground is dangerous if it has a skill for getting up or for dying. The hero
    // then waits for it, and steps aside if he is in its rows.
    const bool strikesFromGround = isDown(*target) && (info.idUpMagic != 0 || info.idDeadMagic != 0);
    if (!strikesFromGround) return TargetCheck::Replace;
    return isInDangerRows(hero, *target) ? TargetCheck::Dodge : TargetCheck::Keep;
}

// A hero who already stands on the door steps off it, so that he can enter it again.
void headForDoor(NBRole& hero) {
    const engine::Point door = battleManager()->getChangeMapDoorPos();
    // A 0 in either coordinate counts as no door.
    if (isSame(door.x, 0) || isSame(door.y, 0)) return;
    if (hero.getIsWalk()) {
        const engine::Point aim = hero.getDestination();
        // The detour below keeps the door's y, so a hero who is on it isn't sent back before he
        // has finished it.
        if (!isSame(aim.x, door.x) && !isSame(aim.y, door.y)) hero.moveToPosition(door);
        return;
    }
    // On the door itself he walks four cells to the right, which is 160 points for cells 40 wide.
    // A later call, once he stands there, sends him back.
    const bool isOnDoor = isSame(hero.getPosition().x, door.x) && isSame(hero.getPosition().y, door.y);
    hero.moveToPosition(isOnDoor ? door + engine::Point{kCellsBehindDoor * getCellSize().width, 0} : door);
}

int columnOf(const NBRole& role) {
    int column = 0;
    int row = 0;
    role.GetCellPos(column, row);
    return column;
}

}  // namespace

void NBRole::onTimerArena(float seconds) {
    if (conditions_.IsLockSkillAndMove) return;
    if ((isTeamLeader() && isOn(kLeaderArenaAiMaps)) || isOn(kEveryClientArenaAiMaps)) CheckArenaAi(seconds);
}

// The script is asked before all other conditions. Then come the checks of the fight and of the
// fighter, the choice of target, the approach, and at last the attack.
void NBRole::CheckArenaAi(float seconds) {
    if (hasScriptDecided(*this)) return;
    if (!isFightRunning() || !getMainScene() || !Info.isPlayer() || Info.dwMonsterAI == 0) return;
    __U_ARENA_AI__* entry = CArenaUserAi::getSingleton()->GetArenaAi(Info.dwMonsterAI);
    if (!entry || Status == StatusAttack || !IsAlive()) return;
    if (hurt_.HurtStatus == HurtLying) {
        // Forgetting the target makes the fighter look for a new one after it gets up.
        ai_.AttackTarget = 0;
        return;
    }
    if (hurt_.HurtStatus == HurtFlinching && isOn(kinds(MAPTYPE_INNER_DEMON_MAP))) return;

    const NBRole* target = attackTargetOf(*this);
    if (!target || isGone(*target)) {
        FindNewTarget();
        if (const NBRole* found = attackTargetOf(*this)) target = found;
    }
    if (!target) return;
    if (beyondReach(*this, *target, *entry) >= 0) {
        // Having to walk breaks the chain of basic attacks, so it starts anew at the target.
        ai_.AiAttackStep = 0;
        return moveToPosition({target->getPosition().x, target->getPosZ()});
    }
    turnTo(*this, *target, target->getPosition().x - getPosition().x);
    attack(*this, ai_, *entry, &NBRole::RunSkillWithoutSp);
}

void NBRole::onTimeAutoAi(float seconds) {
    if (!conditions_.IsLockSkillAndMove && !conditions_.IsFrozen) checkAutoFightAi(seconds);
}

void NBRole::checkAutoFightAi(float seconds) {
    CArenaUserAi* store = CArenaUserAi::getSingleton();
    if (!store->getIsStartAutoAi() || !isFightRunning() || !getMainScene() || !Info.isPlayer()) return;
    __U_ARENA_AI__* entry = store->getAutoFigthAi();
    if (!entry || Status == StatusAttack || !IsAlive()) return;

    const NBRole* target = attackTargetOf(*this);
    const TargetCheck check = checkAutoFightTarget(*this, target);
    // The target can't be null here, because Dodge is returned only after a look at it.
    if (check == TargetCheck::Dodge) return moveToDodgeAttack(target->getPosition().y);
    if (check == TargetCheck::Replace) {
        findNewMonsterTarget();
        if (const NBRole* found = attackTargetOf(*this)) target = found;
    }
    if (!target) {
        // With no enemy to fight, the hero heads for the next map, but just on maps of this kind.
        if (isOn(kinds(MAPTYPE_THROUGH_MAP))) headForDoor(*this);
        return;
    }
    if (beyondReach(*this, *target, *entry) > 0) {
        ai_.AiAttackStep = 0;
        return moveToPosition(target->getPosition());
    }
    // Compares columns and not points, so two fighters within one column count as being on the
    // same spot, and small offsets don't make the hero flip back and forth.
    turnTo(*this, *target, static_cast<float>(columnOf(*target) - columnOf(*this)));
    attack(*this, ai_, *entry, &NBRole::runSkillWithSp);
    // The rules are for the hero's own form. An aid's form has no basic attack, so it casts whatever is
    // ready.
    if (!Info.isShapeshifted) return;
    // Runs over a copy, so a cast that changes the skill list can't invalidate the loop. The
    // status check stops further casts as soon as one has started an attack.
    for (const std::uint32_t id : std::vector(Info.vecMagics))
        if (Status != StatusAttack) runSkillWithSp(id);
}

// Takes the nearest enemy in a straight line that is visible and open to attack, leaving out aids.
// Of two at the same distance the earlier in the list stays. AttackTarget is 0 when there is none.
void NBRole::findNewMonsterTarget() {
    ai_.AttackTarget = 0;
    if (!battleManager()) return;
    float nearest = std::numeric_limits<float>::max();
    for (const NBRole* role : battleRoles()) {
        const __stPlayFighterInfo__& info = role->getInfo();
        if (info.ucCamp == Info.ucCamp || info.isAid() || !role->getIsVisibled() || !isSafeToAttack(*role))
            continue;
        const float distance = engine::distance(getPosition(), role->getPosition());
        if (distance >= nearest) continue;
        nearest = distance;
        ai_.AttackTarget = info.idRole;
    }
}

// Works on its own copy of the row, so the cost is waived for this cast and the table keeps its
// value. An id of 0 means that there is no such skill.
void NBRole::RunSkillWithoutSp(unsigned skillId) {
    stuMagictype skill = skillRow(skillId);
    if (skill.id == 0) return;
    skill.use_mp = 0;
    setSkill(skill);
    runSkill(skill, false);
}

// Casts by pressing the button at the skill's position, the manager's route for the hero, instead
// of running the skill directly.
void NBRole::runSkillWithSp(unsigned skillId) {
    if (NBManager* manager = battleManager()) manager->pressButton(skillRow(skillId).position);
}
