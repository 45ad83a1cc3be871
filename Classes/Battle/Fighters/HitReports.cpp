/*
 * Gathers hits and kills and merges those with the same sender, so that each sender's targets go
 * out in one message. add() files both through join(), which compares reports by senderOf().
 * send() then hands them to the battle, attacks before kills.
 */
#include "Battle/Fighters/HitReports.h"

#include "Battle/State/NewBattleMessage.h"
#include "Core/Upcalls.h"
#include "Protocol/BattleMaps.h"

#include <algorithm>
#include <tuple>

namespace {

// Ties references to the fields, so reports merge only when all of these are equal. Fields not
// named here, apart from the targets, are kept from the first report.
auto senderOf(const __stAttackInfo__& report) {
    return std::tie(report.idMap, report.idAttacker, report.usPosX, report.usPosY, report.idMagic,
                    report.ucAttackerDir, report.idAttackerOwner);
}

auto senderOf(const __stKillInfo__& report) {
    return std::tie(report.idMap, report.idKiller, report.idKillerOwner);
}

template <class Report, class Entries>
void join(std::vector<Report>& reports, const Report& report, Entries Report::*entries) {
    const Entries& added = report.*entries;
    // Without targets or victims nothing is stored, so a hit that kills nobody sends no kill
    // message.
    if (added.empty()) return;
    const auto same = std::ranges::find_if(
        reports, [&](const Report& other) { return senderOf(other) == senderOf(report); });
    if (same == reports.end())
        reports.push_back(report);
    else
        std::ranges::copy(added, std::back_inserter((*same).*entries));
}

}  // namespace

void HitReports::add(const __stAttackInfo__& attack, const __stKillInfo__& kill) {
    join(attacks_, attack, &__stAttackInfo__::vecTargets);
    join(kills_, kill, &__stKillInfo__::vecVictims);
}

// Doesn't empty the lists, so a second call sends everything again.
void HitReports::send() const {
    NewBattleMessage* battle = NewBattleMessage::getSingleton();
    for (const __stAttackInfo__& attack : attacks_) battle->sendAttackMessage(attack);
    if (isOn(kCallBossMaps)) battle->setBossDamage(damageToMonsters());
    for (const __stKillInfo__& kill : kills_) battle->sendKillMessage(kill);
}

std::vector<std::uint32_t> HitReports::killedIds() const {
    std::vector<std::uint32_t> ids;
    for (const __stKillInfo__& kill : kills_) std::ranges::copy(kill.vecVictims, std::back_inserter(ids));
    return ids;
}

std::uint32_t HitReports::damageToMonsters() const {
    std::uint32_t sum = 0;
    for (const __stAttackInfo__& attack : attacks_)
        for (const AttackTarget& target : attack.vecTargets)
            if (kMonsterIds.contains(target.idRole)) sum += static_cast<std::uint32_t>(target.value.low);
    return sum;
}
