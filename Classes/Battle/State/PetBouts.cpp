/*
 * Runs a match as a series of bouts. Pets queue in numbered waves, and a bout takes the lowest
 * wave of each side out of its queue. Pets are filed first, then beginMatch sets the goal, and
 * beginBout, removeFallen and judge take turns. The set of fallen pets outlasts the bouts, so a
 * pet reported early stays out of its later wave.
 */
#include "Battle/State/PetBouts.h"

#include <algorithm>

void PetBouts::addPet(unsigned id, bool isHeros, unsigned wave) {
    (isHeros ? m_mapEudPvpHeroRounds : m_mapEudPvpEnemyRounds)[wave].push_back(id);
}

void PetBouts::addSinglePet(unsigned id, bool isHeros) {
    // The new wave follows the highest number in use: with waves 0 and 3 filed, the pet gets wave
    // 4.
    const Waves& waves = isHeros ? m_mapEudPvpHeroRounds : m_mapEudPvpEnemyRounds;
    addPet(id, isHeros, waves.empty() ? 0 : waves.rbegin()->first + 1);
}

void PetBouts::beginMatch(int winsNeeded) {
    boutIndex_ = 0;
    winsNeeded_ = winsNeeded;
}

PetBouts::Leaders PetBouts::beginBout() {
    m_mapEudPvpState.clear();
    ++boutIndex_;
    isBoutRunning_ = true;
    return {sendIn(m_mapEudPvpHeroRounds, Side::Hero), sendIn(m_mapEudPvpEnemyRounds, Side::Enemy)};
}

void PetBouts::noteLead(bool heroLeads) {
    if (boutIndex_ > 0) heroLeads_ = heroLeads;
}

unsigned PetBouts::sendIn(Waves& waves, Side side) {
    if (waves.empty()) return 0;
    const auto wave = waves.extract(waves.begin());
    for (const unsigned pet : wave.mapped())
        if (!fallen_.contains(pet)) m_mapEudPvpState[pet] = side;
    // A wave exists only once a pet is filed in it, so there is a first pet; it is returned even
    // if it has already fallen.
    return wave.mapped().front();
}

void PetBouts::removeFallen(unsigned pet) {
    fallen_.insert(pet);
    m_mapEudPvpState.erase(pet);
}

PetBouts::Outcome PetBouts::judge() {
    const auto stands = [this](Side side) {
        return std::ranges::any_of(m_mapEudPvpState, [side](const auto& pet) { return pet.second == side; });
    };
    // The flag keeps a second call from booking the same win twice.
    if (!isBoutRunning_ || (stands(Side::Hero) && stands(Side::Enemy))) return Outcome::Open;

    // When the last pets of both sides have fallen together, nobody wins the bout.
    isBoutRunning_ = false;
    if (stands(Side::Hero)) ++heroWins_;
    if (stands(Side::Enemy)) ++enemyWins_;
    if (enemyWins_ >= winsNeeded_) return Outcome::Lost;
    return heroWins_ >= winsNeeded_ ? Outcome::Won : Outcome::NextBout;
}
