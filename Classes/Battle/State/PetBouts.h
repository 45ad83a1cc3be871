#pragma once

#include <map>
#include <optional>
#include <set>
#include <vector>

// A match between two players' pets. They enter in waves, and one wave of each side fights a bout.
class PetBouts {
public:
    enum class Outcome { Open, NextBout, Won, Lost };
    // The first pet of each side's wave; 0 for a side that has no wave left.
    struct Leaders {
        unsigned hero = 0;
        unsigned enemy = 0;
    };

    // Files a pet under a wave, or under a new wave of its own.
    void addPet(unsigned id, bool isHeros, unsigned wave);
    void addSinglePet(unsigned id, bool isHeros);

    void beginMatch(int winsNeeded);
    bool heroHasWave() const { return !m_mapEudPvpHeroRounds.empty(); }
    bool enemyHasWave() const { return !m_mapEudPvpEnemyRounds.empty(); }
    // Sends in the next wave of each side.
    Leaders beginBout();
    int boutIndex() const { return boutIndex_; }
    // Camp 1 leads the AI, until the server hands the lead over because a player is away. What it says before
    // the first bout doesn't count, since the clients begin at different moments and both might lead.
    void noteLead(bool heroLeads);
    bool doesHeroLead(bool isInCamp1) const { return heroLeads_.value_or(isInCamp1); }

    bool isFighting(unsigned pet) const { return m_mapEudPvpState.contains(pet); }
    // The pet may belong to a later bout: a client whose player was away hears of many falls at once.
    void removeFallen(unsigned pet);
    // Books the running bout once a side has no pet left in it.
    Outcome judge();

private:
    enum class Side { Hero, Enemy };
    using Waves = std::map<unsigned, std::vector<unsigned>>;

    unsigned sendIn(Waves& waves, Side side);

    Waves m_mapEudPvpHeroRounds;
    Waves m_mapEudPvpEnemyRounds;
    std::map<unsigned, Side> m_mapEudPvpState;  // the living pets of the running bout
    std::set<unsigned> fallen_;
    int boutIndex_ = 0;
    int winsNeeded_ = 0;
    int heroWins_ = 0;
    int enemyWins_ = 0;
    bool isBoutRunning_ = false;
    std::optional<bool> heroLeads_;
};
