#pragma once

#include <cstdint>

// What the hero's four marks for a battle are made from. Each mark is 10000, 6000 or 3000.
struct BattleScore {
    enum Death : std::int8_t { Survived = 0, InLastBlock = 1, InEarlierBlock = 2 };

    int m_nAttackTimes = 0;  // the running combo
    int m_nMaxAttackTimes = 0;
    int m_nOperCount = 0;       // hits taken
    unsigned m_nBeginTime = 0;  // seconds of the wall clock
    unsigned m_nEndTime = 0;
    Death m_cKillScore = Survived;
    bool m_bScoreSent = false;

    void countHitTaken() {
        if (!m_bScoreSent) ++m_nOperCount;
    }
    void recordHerosDeath(bool inLastBlock) { m_cKillScore = inLastBlock ? InLastBlock : InEarlierBlock; }

    int combo() const { return mark(m_nMaxAttackTimes >= 250, m_nMaxAttackTimes >= 200); }
    int hitsTaken() const { return mark(m_nOperCount <= 30, m_nOperCount <= 50); }
    int survival(bool alone) const {
        return mark(alone || m_cKillScore == Survived, m_cKillScore == InLastBlock);
    }
    int time() const { return mark(m_nEndTime - m_nBeginTime <= 120, m_nEndTime - m_nBeginTime <= 180); }

private:
    static int mark(bool best, bool good) {
        if (best) return 10'000;
        return good ? 6'000 : 3'000;
    }
};
