#include "Battle/Damage/SpecialMagic.h"

#include "Battle/Damage/Common.h"
#include "Data/TableParser.h"

// In the rows of all these skills, param1 is the chance or the life line, and param2 the ratio or the
// seconds. Chances, lines and ratios are in thousandths.

namespace {

using Changes = std::vector<__stChgEudStatus__>;

// The kinds of __stMagicState__ that special effects have.
constexpr unsigned kCriticalBonusState = 1001;
constexpr unsigned kBlockGuardState = 1002;

// An upanishad with a timed effect fires once a battle.
std::vector<stuEudMagicInfo> unusedRowsOf(const NBRole& holder, const std::vector<std::uint32_t>& skills) {
    std::vector<stuEudMagicInfo> rows = magicRowsOf(skills);
    std::erase_if(rows, [&](const stuEudMagicInfo& row) {
        const bool* used = findIn(holder.getUpanishadFlags(), row.id);
        return used && *used;
    });
    return rows;
}

std::vector<stuEudMagicInfo> defensiveUpanishadsOf(const NBRole& role) {
    const __stPlayFighterInfo__& info = role.getInfo();
    if (info.isMonster() || isCharmed(info.idRole)) return {};
    return unusedRowsOf(role, info.vecUpanishadMagics);
}

bool isBelowLifeLine(const NBRole& role, const stuEudMagicInfo& row, Damage damage = 0) {
    const int line = lifeLine(role.getInfo().nMaxLife, row.param1);
    return line > 0 && role.getCurLife() - damage < line;
}

// Whether the damage kills the fighter or takes it below the guard's line. A deadly one is cut to leave 1
// life.
bool callsForGuard(const NBRole& role, const stuEudMagicInfo& guard, Damage& damage) {
    if (damage < role.getCurLife()) return isBelowLifeLine(role, guard, damage);
    damage = Damage{role.getCurLife()} - 1;
    return true;
}

// Makes the fighter invincible for a while, in place of its Mianshang.
void raiseLifeGuard(NBRole& role, const stuEudMagicInfo& guard) {
    role.runTimerEffect(kStatusLifeGuard, guard.id, static_cast<float>(guard.param2), 0);
    role.setMianshangValue(0);
    role.setUpanishadFlag(kStatusMianshang, false);
}

// Each of these two returns the status of the upanishad when it fires.
StatusKind runOffensiveUpanishad(Hit& hit, NBRole& holder, const stuEudMagicInfo& row, int base,
                                 bool allowsHuiXin) {
    const float ratio = fromThousandths(row.param2);
    if (kKuangBaoUpanishads.contains(row.id) && isBelowLifeLine(holder, row)) {
        holder.setKuangBaoValue(ratio);
        holder.setUpanishadFlag(kStatusKuangBao, true);
        return kStatusKuangBao;
    }
    if (kHuiXinUpanishads.contains(row.id) && allowsHuiXin && rollThousandths(row.param1)) {
        constexpr float kHuiXinBonus = 0.5F;
        hit.result.flags |= HitHuiXin;
        hit.workingDamage = scaleDamage(base, 1 + kHuiXinBonus);
        hit.ratioSum += kHuiXinBonus;
        return kStatusHuiXin;
    }
    if (kBonusUpanishads.contains(row.id) && rollThousandths(row.param1)) {
        hit.workingDamage += scaleValue(base, ratio);
        hit.ratioSum += ratio;
        return kStatusBonus;
    }
    return kNoStatus;
}

StatusKind runReducingUpanishad(Hit& hit, const stuEudMagicInfo& row, int base) {
    const float ratio = fromThousandths(row.param2);
    if (kMianshangUpanishads.contains(row.id) && isBelowLifeLine(hit.defender, row)) {
        hit.defender.setMianshangValue(ratio);
        hit.defender.setUpanishadFlag(kStatusMianshang, true);
        return kStatusMianshang;
    }
    if (kReductionUpanishads.contains(row.id) && rollThousandths(row.param1)) {
        hit.addReduction(ratio);
        hit.workingDamage -= scaleValue(base, ratio);
        return kStatusReduction;
    }
    return kNoStatus;
}

bool runGuardUpanishad(Hit& hit, const stuEudMagicInfo& row) {
    if (kSteadfastUpanishads.contains(row.id) && callsForGuard(hit.defender, row, hit.workingDamage)) {
        hit.defender.runTimerEffect(kStatusProtection, row.id, static_cast<float>(row.param2), 0);
        return true;
    }

    // A pet that can still come back to life keeps its life guard for later.
    const auto* survival = findIn(battle().talents().m_mapTigerTalent, hit.defender.getInfo().idRole);
    if (!kLifeGuardUpanishads.contains(row.id) || (survival && !survival->used)) return false;
    if (!callsForGuard(hit.defender, row, hit.workingDamage)) return false;
    raiseLifeGuard(hit.defender, row);
    hit.result.flags |= HitLifeGuarded;
    hit.result.godWeapon = 0;
    return true;
}

void announce(NBRole& role, StatusKind status, const stuEudMagicInfo& row, Changes& fired) {
    if (status == kNoStatus) return;
    role.runTextEffect(status, 0);
    fired.push_back(statusChange(row.id));
}

// Counts a use and starts the cool-down, unless the effect is cooling down or used up. Both kinds are kept
// under the attacker's owner, so all whom he attacks share one guard.
bool tryUseSpecialEffect(const Hit& hit, unsigned kind, const stuEudMagicInfo& row) {
    if (!rollThousandths(row.param1)) return false;

    const std::uint32_t ownerId = hit.attacker.getInfo().idOwner;
    auto& states = battle().state().damage.m_vecSpecialMagicCool;
    auto state = std::ranges::find_if(
        states, [&](const auto& other) { return other.idRole == ownerId && other.kind == kind; });
    if (state == states.end())
        state = states.insert(state, {.idRole = ownerId, .kind = kind});
    else if (!state->ready || state->useCount >= static_cast<unsigned>(row.param4))
        return false;

    state->ready = false;
    ++state->useCount;
    battle().ControlCoolTime(*state, saturate<unsigned>(row.param3));
    return true;
}

}  // namespace

bool isCharmed(std::uint32_t fighterId) {
    return battle().talents().charmed.contains(fighterId);
}

std::vector<stuEudMagicInfo> magicRowsOf(const std::vector<std::uint32_t>& skills) {
    std::vector<stuEudMagicInfo> rows;
    for (const std::uint32_t skill : skills)
        if (const auto row = TableParser::getSingleton()->getEudMagicInfoByKey(static_cast<int>(skill));
            row.id != 0)
            rows.push_back(row);
    return rows;
}

void runEudUpanishadMagic(Hit& hit, bool allowsHuiXin) {
    const __stPlayFighterInfo__& attacker = hit.attacker.getInfo();
    const int base = saturate<int>(hit.workingDamage);
    std::uint32_t sourceId = attacker.idRole;
    Changes fired;

    if (!attacker.vecUpanishadMagics.empty() && !kMonsterIds.contains(attacker.idOwner) &&
        !isCharmed(attacker.idOrOwner())) {
        // A tool or an aid uses the upanishads in its owner's name, and shares the owner's frenzy.
        NBRole* holder =
            kPlayerOrPetIds.contains(attacker.idRole) ? &hit.attacker : fighterById(attacker.idOwner);
        if (!holder) return;
        hit.attacker.setKuangBaoValue(holder->getKuangBaoValue());
        sourceId = holder->getInfo().idRole;
        for (const stuEudMagicInfo& row : unusedRowsOf(*holder, attacker.vecUpanishadMagics))
            announce(*holder, runOffensiveUpanishad(hit, *holder, row, base, allowsHuiXin), row, fired);
    }

    for (const stuEudMagicInfo& row : defensiveUpanishadsOf(hit.defender)) {
        if (runGuardUpanishad(hit, row)) {
            fired.push_back(statusChange(row.id));
            sourceId = attacker.idRole;
            break;
        }
        announce(hit.defender, runReducingUpanishad(hit, row, base), row, fired);
    }
    battle().sendChgEudStatusMessage(fired, sourceId, hit.defender.getInfo().idRole);
}

void runSpecialMagic(Hit& hit, bool isCritical, bool isBlocked) {
    const __stPlayFighterInfo__& attacker = hit.attacker.getInfo();
    if (isCritical && !kMonsterIds.contains(attacker.idOwner)) {
        for (const stuEudMagicInfo& row : unusedRowsOf(hit.attacker, attacker.vecEffectMagics))
            if (kCriticalBonusEffects.contains(row.id) && tryUseSpecialEffect(hit, kCriticalBonusState, row))
                hit.ratioSum += fromThousandths(row.param2);
    }

    const __stPlayFighterInfo__& defender = hit.defender.getInfo();
    if (isBlocked && !defender.isMonster()) {
        for (const stuEudMagicInfo& row : unusedRowsOf(hit.defender, defender.vecEffectMagics))
            if (kBlockGuardEffects.contains(row.id) && tryUseSpecialEffect(hit, kBlockGuardState, row))
                hit.addReduction(fromThousandths(row.param2));
    }
}

bool runLifeGuards(NBRole& role, std::uint32_t sourceId, Damage& damage) {
    bool fired = false;
    for (const stuEudMagicInfo& row : defensiveUpanishadsOf(role)) {
        if (!kLifeGuardUpanishads.contains(row.id) || !callsForGuard(role, row, damage)) continue;
        raiseLifeGuard(role, row);
        battle().sendChgEudStatusMessage({statusChange(row.id)}, sourceId, role.getInfo().idRole);
        fired = true;
    }
    return fired;
}
