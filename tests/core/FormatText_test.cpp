/*
 * Checks that placeholders take arguments in order, whatever type their letter names, and that one
 * without an argument, an unsupported one or one with a huge width stays as written.
 */
#include "Core/FormatText.h"

#include <gtest/gtest.h>

namespace {

TEST(FormatText, FillsPlaceholdersInOrder) {
    EXPECT_EQ(formatText("%s: %02d:%lld, %.1f%%", "甲", 7, 5'000'000'000, 12.34F).str(),
              "甲: 07:5000000000, 12.3%");
}

TEST(FormatText, StandsAFormatThatDoesNotFitItsArguments) {
    EXPECT_EQ(formatText("%s %d", 3, "x").str(), "3 x");
    EXPECT_EQ(formatText("%n %d %s 5%", 3).str(), "%n 3 %s 5%");
    EXPECT_EQ(formatText("%999999999d %", 3).str(), "%999999999d %");
}

}  // namespace
