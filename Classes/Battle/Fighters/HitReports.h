#pragma once

#include "Protocol/BattleReports.h"

#include <vector>

// Collects the reports of one detection pass. Those with the same sender are joined into one.
class HitReports {
public:
    // Reports without targets or victims are dropped.
    void add(const __stAttackInfo__& attack, const __stKillInfo__& kill);
    void send() const;

    int killReportCount() const { return static_cast<int>(kills_.size()); }
    std::vector<std::uint32_t> killedIds() const;

private:
    std::uint32_t damageToMonsters() const;

    std::vector<__stAttackInfo__> attacks_;
    std::vector<__stKillInfo__> kills_;
};
