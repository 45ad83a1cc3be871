/*
 * Checks three clocks against one fixed time; currentTimeInMS counts hundredths of a second, cut
 * to the width of unsigned.
 */
#include "Core/Clocks.h"

#include <gtest/gtest.h>

namespace {

TEST(Clocks, AgreeWithEachOther) {
    engine::setTimeOfDay({1577869507, 123456});
    EXPECT_EQ(currentTimeInSecond(), 1577869507U);
    EXPECT_EQ(getCurTimeInMS(), 1577869507123);
    EXPECT_EQ(currentTimeInMS(), static_cast<unsigned>(157786950712));
    engine::resetTimeOfDay();
}

}  // namespace
