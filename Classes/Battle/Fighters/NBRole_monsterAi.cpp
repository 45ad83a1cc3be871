// The timer that runs the monster AI, and the searches and moves that it uses. MonsterAi decides.
#include "Battle/Battle.h"
#include "Battle/Damage/NewBatteHelper.h"
#include "Battle/Damage/Talents/TalentManager.h"
#include "Battle/Fighters/CMonsterAi.h"
#include "Battle/Fighters/MonsterAi.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Fighters/RoleHelpers.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/LuaReCall.h"
#include "Core/ScriptCalls.h"
#include "Core/Upcalls.h"
#include "DesignUnits.h"
#include "Protocol/BattleMaps.h"
#include "vlengine/VLMainScene.h"

#include <algorithm>
#include <cmath>

namespace {

// On these maps each client runs the AI in onTimer. Elsewhere only the team leader's does, so that
// the clients don't decide differently for one monster.
constexpr MapSet kAiOnEveryClientMaps = kinds(MAPTYPE_SINGLE_TREE_MAP);

// In cells.
constexpr engine::Size kBuildingReach{10, 6};
constexpr float kDodgePastRows = 4.5F;

constexpr int kSupplyValue = 1000;

// How a fighter wanders around its target, in points.
constexpr float kMaxWanderRoom = 400;
constexpr float kSideUndecided = 50;  // nearer than this, it may go to either side
constexpr float kMinWanderDistance = 100;
constexpr int kNearWanderDistance = 80;
constexpr int kNearWanderSpread = 20;
constexpr float kWanderMargin = 20;

// The distances are fractions of cells and never negative: 90 points apart with cells 60 wide is
// 1.5.
engine::Size cellsBetween(const NBRole& a, const NBRole& b) {
    const engine::Point way = a.getPosition() - b.getPosition();
    return {std::abs(way.x) / getCellSize().width, std::abs(way.y) / getCellSize().height};
}

// The enemies that are on their feet and not left behind in an earlier block.
std::vector<engine::Ref<NBRole>> enemiesOf(const NBRole& seeker) {
    // The filter below works on a copy, so the battle's own list keeps its roles.
    std::vector<engine::Ref<NBRole>> roles = battleRoles();
    const auto blockLeft = static_cast<float>(fightBlock().usLeft);
    std::erase_if(roles, [&](const NBRole* role) {
        return role->getInfo().ucCamp == seeker.getInfo().ucCamp || !role->IsAlive() ||
               role->getStatus() == StatusDead || role->getHurtStatus() == HurtLying ||
               !role->getIsVisibled() || role->getPosition().x < blockLeft;
    });
    return roles;
}

// The id of a random one of those that qualify; 0 when none does.
std::uint32_t pickAmong(const std::vector<engine::Ref<NBRole>>& roles, const auto& qualifies) {
    std::vector<std::uint32_t> ids;
    for (const NBRole* role : roles)
        if (qualifies(*role)) ids.push_back(role->getID());
    return ids.empty() ? 0 : ids[static_cast<std::size_t>(randomBelow(std::ssize(ids)))];
}

// A random place on one side of the target, at some distance from it and inside the block.
engine::Point wanderPoint(engine::Point target, engine::Point own, float mapHeight) {
    // The side is the one where the fighter already stands, so that it doesn't walk through its
    // target. At 30 points from it a coin decides; at 100 points to the left it stays left.
    const float fromTarget = own.x - target.x;
    const bool goesRight = std::abs(fromTarget) < kSideUndecided ? randomBelow(2) == 0 : fromTarget > 0;
    const float side = goesRight ? 1 : -1;
    const auto edge = static_cast<float>(goesRight ? fightBlock().usRight : fightBlock().usLeft);
    // Only half of the room is used. With the target at 500 and the right edge at 1200, the room
    // is cut from 700 to 400, and the distance drawn is 0 to 199.
    const int room = static_cast<int>(std::min(std::abs(target.x - edge), kMaxWanderRoom));

    auto distance = static_cast<float>(randomBelow(room / 2));
    const auto y = static_cast<float>(randomBelow(static_cast<int>(mapHeight)));
    // A short draw is replaced, not raised to the minimum: the new distance is 80 to 99.
    if (distance < kMinWanderDistance)
        distance = static_cast<float>(kNearWanderDistance + randomBelow(kNearWanderSpread));
    const float x = target.x + side * distance;
    // Multiplying by side lets one test serve both edges. A point beyond the edge, or less than 20
    // points from where the fighter stands, is replaced by one just inside the edge: 1180 for a
    // right edge at 1200.
    const bool isUseless = side * (x - edge) > 0 || std::abs(x - own.x) < kWanderMargin;
    return {isUseless ? edge - side * kWanderMargin : x, y};
}

}  // namespace

// The order of the checks sets what outranks what. A hidden fighter does nothing, a stunned one
// only counts down, and a paused one still loses an expired mark but doesn't think.
void NBRole::onTimer(float seconds) {
    if (!getIsVisibled()) return;
    if (conditions_.IsLockSkillAndMove) return countDownStun(seconds);
    if (conditions_.HasHuangZhongMark &&
        !TalentManager::getSingleton()->huangZhong().isInMinusAttr(Info.idRole)) {
        conditions_.HasHuangZhongMark = false;
        getTitleNode()->removeChildByTag(kHuangZhongTitleTag, true);
    }
    if (conditions_.IsPauseAi) return;

    if (!traits_.IsFixedObject && (isTeamLeader() || isOn(kAiOnEveryClientMaps))) {
        if (traits_.IsBuilding) {
            CheckBuildingAi(seconds);
        } else {
            // The script runs before the built-in AI, and its answer doesn't hold that AI back.
            CheckMonsterAddAi(seconds);
            isOn(kPetPvpMaps) ? CheckEudemonAi(seconds) : CheckMonsterAi(seconds);
        }
    }
    // Outside the leader check on purpose of its test: it compares the monster with this client's
    // own hero.
    if (traits_.IsSupplyMonster && isOn(kCampWarMaps)) CheckSupplyMonsterAi(seconds);
}

void NBRole::countDownStun(float seconds) {
    conditions_.LockSkillAndMoveCurTime -= seconds;
    if (conditions_.LockSkillAndMoveCurTime > 0) return;
    conditions_.IsLockSkillAndMove = false;
    getTitleNode()->removeChildByTag(kStunTitleTag, true);
}

bool NBRole::CheckMonsterAddAi(float seconds) {
    // The script gets no argument, so the id has to be set before the call.
    LuaReCall::getSingleton()->setuID(Info.idRole);
    return callScript("CheckMonsterAddAi_checkMonsterAddAi") != 0;
}

// ai_ is the memory that lasts between ticks. The searches below write AttackTarget into it, and
// onGetUp its AiNextTime.
bool NBRole::CheckMonsterAi(float seconds) {
    return MonsterAi::decide(MonsterAi::Kind::Monster, *this, ai_);
}

bool NBRole::CheckEudemonAi(float seconds) {
    return MonsterAi::decide(MonsterAi::Kind::PetInBout, *this, ai_);
}

bool NBRole::CheckBuildingAi(float seconds) {
    return MonsterAi::decide(MonsterAi::Kind::Building, *this, ai_);
}

bool NBRole::CheckMilitaryAidAi(float seconds) {
    return MonsterAi::decide(MonsterAi::Kind::Aid, *this, ai_);
}

// The hero picks a supply monster up by walking over it.
bool NBRole::CheckSupplyMonsterAi(float seconds) {
    NBRole* hero = heroFighter();
    if (!hero || !hero->IsAlive() || !hero->getInfo().isPlayer()) return false;
    const engine::Size cells = cellsBetween(*this, *hero);
    // Both distances must be under one cell: 0.9 and 0.9 picks the monster up, 0.2 and 1.0
    // doesn't.
    if (cells.width >= 1 || cells.height >= 1) return false;
    // The message is handed this role, so removing it has to come last.
    setCurLife(0);
    NewBatteHelper::sendAttackMessage(hero, this, kSupplyValue, 0, 0, 0, 0);
    removeSelf();
    return true;
}

bool NBRole::MonsterAttack(unsigned skillId) {
    runSkill(skillId, false);
    return true;
}

// True means that the search ran, not that it found anybody. Whoever calls this must test
// AttackTarget, where 0 stands for no target.
bool NBRole::FindNewTarget() {
    ai_.AttackTarget = 0;
    if (!battleManager()) return false;
    const auto enemies = enemiesOf(*this);
    // A later kind is tried only when the earlier one has nobody: one enemy player is picked ahead
    // of any number of monsters, however near they are.
    for (const IdRange& preferred : {kPlayerIds, kPetIds, kMonsterIds}) {
        ai_.AttackTarget =
            pickAmong(enemies, [&](const NBRole& role) { return preferred.contains(role.getID()); });
        if (ai_.AttackTarget != 0) break;
    }
    return true;
}

void NBRole::FindBuildingTarget() {
    // Cleared first, so a target that has walked out of reach isn't kept when no other player is
    // near.
    ai_.AttackTarget = 0;
    if (!battleManager()) return;
    ai_.AttackTarget = pickAmong(enemiesOf(*this), [&](const NBRole& role) {
        const engine::Size cells = cellsBetween(*this, role);
        return role.getInfo().isPlayer() && cells.width <= kBuildingReach.width &&
               cells.height <= kBuildingReach.height;
    });
}

void NBRole::MoveIdle(engine::Point target, engine::Point own, int targetColumn, int targetRow) {
    // A walk under way is finished first. Otherwise each call would draw a new point and the
    // fighter would jitter.
    if (Status == StatusMove) return;
    // An invincible pet skips the wandering and heads for the target itself.
    if (Info.isPet() && getProperty() == PropertyInvincible) return moveToPosition(target);
    if (!getMainScene() || !battleManager()) return;

    engine::Point point = wanderPoint(target, own, getMainScene()->getMapSize().height);
    const __U_MONSTER_AI__* rules = CMonsterAi::getSingleton()->GetMonsterAi(Info.dwMonsterAI);
    // A monster without a rules entry is free to change rows, unless it is a boss.
    const bool keepsRow = Info.isBoss() || (rules && rules->ucWalkType == 1);
    // The point's row is cut to a whole number. For target row 8, a point in row 9.7 counts as 9
    // and stays, while 10.2 counts as 10 and takes the target's y. Its x is kept in both cases.
    if (keepsRow && std::abs(static_cast<int>(cellOfPos(point).y) - targetRow) > 1) point.y = target.y;
    MonsterAi::walkTo(*this, point);
}

// Steps away from the attacker's row, or past it when a wall is in the way.
void NBRole::moveToDodgeAttack(float attackerY) {
    if (!getMainScene() || getIsWalk()) return;
    // On the attacker's very row the step goes towards larger y, which is down the map.
    const float away = getPosition().y < attackerY ? -getCellSize().height : getCellSize().height;
    const engine::Point aside = getPosition() + engine::Point{0, kDangerRows * away};
    // The other way is measured from the attacker, not from the fighter: with the attacker at y
    // 300, rows 40 high and away pointing down, it leads to 300 - 4.5 * 40 = 120.
    moveToPosition(isValidOfPos(aside) ? aside : engine::Point{aside.x, attackerY - kDodgePastRows * away});
}
