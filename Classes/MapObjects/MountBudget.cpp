/*
 * Records new mounts and wings until their shared limit is reached.
 */
#include "MapObjects/MountBudget.h"

void MountBudget::count(int horse, unsigned wings) {
    if (m_nHorseWingsLimit == 0) return;
    const bool isNewHorse = horse != 0 && !m_horseIds.contains(horse);
    const bool areNewWings = wings != 0 && !m_wingsIds.contains(wings);
    // The mount goes first, so when it takes the last place, new wings beside it aren't recorded.
    if (isNewHorse && hasRoom()) m_horseIds.insert(horse);
    if (areNewWings && hasRoom()) m_wingsIds.insert(wings);
    m_bHorseWingsFull = (isNewHorse || areNewWings) && !hasRoom();
}
