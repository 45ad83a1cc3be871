/*
 * Checks the whole ordering of UpanishadPrioritySort by comparing each listed skill with every
 * other and with itself, in both directions.
 */
#include "Battle/Fighters/UpanishadPriority.h"

#include <gtest/gtest.h>

#include <vector>

namespace {

TEST(Upanishads, HaveAnOrder) {
    // By priority; the first and last skill of each group.
    const std::vector<std::vector<unsigned>> groups{{399999, 400000, 400181},
                                                    {400011, 400020},
                                                    {400021, 400030},
                                                    {400151, 400160},
                                                    {400001, 400010, 400051, 400150, 400161, 400180},
                                                    {400031, 400040},
                                                    {400041, 400050}};
    // Only a strictly earlier group gives true, so two skills of one group are equal in rank:
    // 400011000 against 400020999 is false both ways round. The added 999 shows that the last
    // three digits don't count.
    for (std::size_t i = 0; i < groups.size(); ++i)
        for (std::size_t j = 0; j < groups.size(); ++j)
            for (const unsigned a : groups[i])
                for (const unsigned b : groups[j])
                    EXPECT_EQ(UpanishadPrioritySort(a * 1000, b * 1000 + 999), i < j) << a << ", " << b;
}

}  // namespace
