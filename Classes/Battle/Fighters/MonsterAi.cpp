/*
 * Makes one decision for a computer-led fighter and turns it into an order to attack, walk or
 * idle. decide checks that the fighter may act and finds its AI record, then builds a short-lived
 * MonsterAi whose run does the rest: wait while busy, get a target, draw a rule, then fire, step
 * into the target's row, chase or wander. What has to last between decisions, such as cooldowns,
 * the next time to act and the target's last position, lives in RoleAiMemory.
 */
#include "Battle/Fighters/MonsterAi.h"

#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Damage/Talents/TalentManager.h"
#include "Battle/Fighters/CArenaUserAi.h"
#include "Battle/Fighters/CMonsterAi.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Fighters/RoleHelpers.h"
#include "engine/Clock.h"
#include "vlengine/VLMainScene.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr IdRange kDianWeiLinkSkills{170'080'001, 170'080'999};
constexpr float kAidDistanceInCells = 2;

// Visibility matters for the Monster kind alone, and a nonzero AI number is asked of PetInBout
// alone. A building takes part whatever its info says.
bool takesPart(MonsterAi::Kind kind, const NBRole& role) {
    const __stPlayFighterInfo__& info = role.getInfo();
    switch (kind) {
        case MonsterAi::Kind::Monster:
            return role.getIsVisibled() && (info.isMonster() || info.isAid() || info.isPet());
        case MonsterAi::Kind::PetInBout:
            return (info.isMonster() || info.isPet()) && info.dwMonsterAI != 0;
        case MonsterAi::Kind::Building:
            return true;
        case MonsterAi::Kind::Aid:
            return info.isAid();
    }
    return false;
}

}  // namespace

// Returns false when there is nobody to decide for or no AI record, and also when run leaves the
// fighter as it is. The caller's memory is changed in place.
bool MonsterAi::decide(Kind kind, NBRole& role, RoleAiMemory& memory) {
    if (!isFightRunning() || !role.getMainScene() || !role.IsAlive() || !takesPart(kind, role)) return false;
    const __U_MONSTER_AI__* rules = CMonsterAi::getSingleton()->GetMonsterAi(role.getInfo().dwMonsterAI);
    return rules && MonsterAi(kind, role, memory, *rules).run();
}

// The walk has to start first, because the message reads the destination that it sets.
void MonsterAi::walkTo(NBRole& role, engine::Point target) {
    role.moveToPosition(target);
    if (NBManager* manager = battleManager(); manager && role.getInfo().isBoss())
        manager->sendNewPosWalk(&role, role.getPosition(), role.getDestination(), true);
}

// The time is read once, so that the tests and the new cooldowns of one decision agree on the same
// second.
MonsterAi::MonsterAi(Kind kind, NBRole& role, RoleAiMemory& memory, const __U_MONSTER_AI__& rules)
    : kind_(kind), role_(role), memory_(memory), rules_(rules), now_(engine::currentSeconds()) {}

bool MonsterAi::run() {
    if (kind_ != Kind::Building) {
        // A boss that lies warns the hero too, but isn't stopped by the next line and may go on to
        // queue a skill.
        if (isBusy() || role_.getHurtStatus() == HurtLying) warnHero();
        if (isBusy()) return false;
    }
    if (now_ < memory_.AiNextTime) return false;
    const engine::Ref<NBRole> target = keepOrFindTarget();
    if (!target) return wanderAlone();

    int column = 0;
    int row = 0;
    target->GetCellPos(column, row);
    // wanderAlone goes back to this position once there is no target. Pets in a bout don't wander
    // that way and so don't store it.
    if (kind_ != Kind::PetInBout) memory_.AiTargetPos = target->getPosition();
    const Choice choice = chooseRule(*target, role_.GetDistance(column, row));
    // An aid fires only where isTeamLeader() holds; elsewhere it goes on to chase. If alignRow
    // starts a walk, nothing is fired and no cooldown begins, so a later decision draws a rule
    // afresh.
    if (choice.rule && (kind_ != Kind::Aid || NBRole::isTeamLeader())) {
        if (!alignRow(*choice.rule, *target, row)) fire(*choice.rule, *target);
        return true;
    }
    if (kind_ == Kind::Building) {
        memory_.AttackTarget = 0;
        return false;
    }
    // A skill that is ready but out of reach leads to a chase. Only when all are cooling down does
    // the fighter idle near its target, except for an aid, which keeps following.
    if (!choice.isCoolingDown || kind_ == Kind::Aid) return chase(*target);
    if (kind_ == Kind::Monster && role_.getStatus() == StatusMove) return false;
    role_.MoveIdle(target->getPosition(), role_.getPosition(), column, row);
    memory_.AttackTarget = 0;
    return true;
}

// A felled fighter is not busy: it queues its next skill, and so strikes as soon as it has got up.
bool MonsterAi::isBusy() const {
    return role_.getStatus() == StatusAttack || role_.isReeling();
}

// A hero who fights automatically steps out of the row of a boss that attacks or is about to get up.
void MonsterAi::warnHero() const {
    if (!CArenaUserAi::getSingleton()->getIsStartAutoAi() || !role_.getInfo().isBoss()) return;
    NBRole* hero = heroFighter();
    if (hero && isInDangerRows(*hero, role_)) hero->moveToDodgeAttack(role_.getPosition().y);
}

// A target that lies is given up, but serves this one decision when there is no other.
NBRole* MonsterAi::keepOrFindTarget() {
    NBRole* current = attackTargetOf(role_);
    if (current) {
        const bool isDead = (kind_ == Kind::Aid ? *current : role_).getStatus() == StatusDead;
        if (!isDead && current->getHurtStatus() != HurtLying) return current;
    }
    if (kind_ == Kind::Building)
        role_.FindBuildingTarget();
    else
        role_.FindNewTarget();
    NBRole* found = attackTargetOf(role_);
    return found ? found : current;
}

// An x of 0 or less counts as having no remembered position.
bool MonsterAi::wanderAlone() {
    if ((kind_ != Kind::Monster && kind_ != Kind::Aid) || memory_.AiTargetPos.x <= 0) return false;
    const engine::Point cell = role_.cellOfPos(memory_.AiTargetPos);
    role_.MoveIdle(memory_.AiTargetPos, role_.getPosition(), static_cast<int>(cell.x),
                   static_cast<int>(cell.y));
    return true;
}

// The rule holds an index into the fighter's own skills, not a skill number. With two skills,
// index 1 gives the second and index 2 gives 0.
std::uint32_t MonsterAi::skillOf(std::size_t rule) const {
    const std::vector<std::uint32_t>& skills = role_.getInfo().vecMagics;
    const std::size_t index = rules_.ucAi_param[rule];
    return index < skills.size() ? skills[index] : 0;
}

// A fighter that can walk turns by walking.
bool MonsterAi::faces(const NBRole& target) const {
    if (kind_ == Kind::PetInBout || kind_ == Kind::Aid || role_.getInfo().nSpeed == 0) return true;
    const float toTarget = target.getPosition().x - role_.getPosition().x;
    return role_.facesRight() ? toTarget >= 0 : toTarget <= 0;
}

MonsterAi::Choice MonsterAi::chooseRule(const NBRole& target, int distance) const {
    std::vector<std::size_t> candidates;
    std::int64_t totalWeight = 0;
    bool isAnyReady = false;
    bool isAnyCooling = false;
    for (std::size_t rule = 0; rule < rules_.ucAiNum && rule < __U_MONSTER_AI__::kMaxRules; ++rule) {
        const std::uint32_t skill = skillOf(rule);
        if (skill == 0 && kind_ == Kind::Monster && role_.getInfo().isAid()) continue;
        // Noted before range and facing are tested, so a ready skill that can't reach still keeps
        // isCoolingDown false.
        const bool isReady = RoleAiMemory::isReady(memory_.SkillReadyTimes, skill, now_);
        (isReady ? isAnyReady : isAnyCooling) = true;
        if (!isReady || distance > rules_.ucAi_AttackRange[rule] || !faces(target)) continue;
        candidates.push_back(rule);
        totalWeight += rules_.nAi_odds[rule];
    }
    // Draws by weight. With odds of 30 and 70, a draw of 29 falls below 0 at the first rule, while
    // 45 leaves 15 there and falls below 0 at the second. A rule with odds of 0 is never drawn.
    if (totalWeight > 0) {
        std::int64_t draw = randomBelow(totalWeight);
        for (const std::size_t rule : candidates) {
            draw -= rules_.nAi_odds[rule];
            if (draw < 0) return {rule};
        }
    }
    return {std::nullopt, isAnyCooling && !isAnyReady};
}

// Returns whether the fighter has to walk into the target's row first. Pets in a bout never do: they meet
// only by chasing, and by wandering while their skills cool down.
bool MonsterAi::alignRow(std::size_t rule, const NBRole& target, int targetRow) {
    if (kind_ != Kind::Monster || role_.getInfo().ucBossType == kUncountedFighter) return false;
    const int ownRow = static_cast<int>(role_.cellOfPos(role_.getPosition()).y);
    // One row of difference is allowed even if the rule's flag is 0: from row 5 it may strike at
    // row 6, but has to walk for row 7.
    if (std::abs(ownRow - targetRow) <= std::max<int>(rules_.ucAi_flag[rule], 1)) return false;
    // The walk ends less than one cell height above or below the target's own y, at random, and
    // keeps the fighter's x.
    int offset = randomBelow(static_cast<int>(role_.getMainScene()->getCellSize().height));
    if (randomBelow(2) == 0) offset = -offset;
    walkTo(role_, {role_.getPosition().x, target.getPosition().y + static_cast<float>(offset)});
    return true;
}

void MonsterAi::fire(std::size_t rule, const NBRole& target) {
    const std::uint8_t towardsTarget =
        role_.getPosition().x <= target.getPosition().x ? kFacingRight : kFacingLeft;
    role_.setDirection(kind_ == Kind::Aid ? target.getDirection() : towardsTarget);
    const std::uint32_t skill = skillOf(rule);
    role_.MonsterAttack(skill);
    if (kind_ == Kind::Monster && kDianWeiLinkSkills.contains(skill))
        TalentManager::getSingleton()->dianWei().tryTriggerTalent1(role_.getID(), role_.getInfo().ucCamp);

    // Times are whole seconds. At 100, with a costTime of 1500, an attack speed of 2 and a
    // cooldown of 8, the cast ends at 101, the next decision waits until 103 and the skill until
    // 109. Rules with the same skill share its cooldown.
    const std::int64_t castEnd = now_ + skillRow(skill).costTime / 1000;
    memory_.AiNextTime = castEnd + rules_.nAttack_speed[rule];
    memory_.SkillReadyTimes[skill] = castEnd + rules_.nAi_timesp[rule];
}

bool MonsterAi::chase(const NBRole& target) {
    // A walk is aimed anew at most once a second.
    if (role_.getStatus() == StatusMove) {
        if (now_ <= memory_.AiLastChaseTime) return false;
        memory_.AiLastChaseTime = now_;
    }
    const engine::Point there = target.getPosition();
    // An aid heads for a spot two cells behind the target's back, to the right of one that faces
    // left.
    if (kind_ == Kind::Aid) {
        const float behind = kAidDistanceInCells * role_.getMainScene()->getCellSize().width;
        role_.moveToPosition(there +
                             engine::Point{target.getDirection() == kFacingLeft ? behind : -behind, 0});
    } else {
        // A pet goes half of the way, from 100 towards 300 only to 200, so two pets that chase
        // each other meet in the middle.
        walkTo(role_, kind_ == Kind::PetInBout ? (role_.getPosition() + there) * 0.5F : there);
    }
    return true;
}
