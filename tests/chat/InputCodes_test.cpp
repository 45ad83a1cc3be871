/*
 * Checks how codes in a chat line, such as a letter with digits or a name in square brackets, turn
 * into mark-up. Each table pairs an input with the exact text expected. expand() supplies a fixed
 * item and script look-up, so a result depends only on the line, the queues and the choice for
 * unknown codes.
 */
#include "Chat/InputCodes.h"

#include <gtest/gtest.h>

namespace {

std::string expand(std::string_view text, UnknownCodes unknownCodes = UnknownCodes::Vanish,
                   LinkQueues links = {}) {
    const InputCodeLookUp lookUp{.item = [](int place) { return place == 12 ? "<sword>" : ""; },
                                 .script =
                                     [](const char* function, std::string_view digits) {
                                         // The brackets close before the digits are added, so 99
                                         // gives back a plain "99" without the function's name.
                                         // Such an answer counts as unknown: level99 becomes
                                         // level*099, not leve99*0.
                                         return (digits == "99" ? "" : std::string(function) + ":") +
                                                std::string(digits);
                                     }};
    return expandInputCodes(text, "*0", lookUp, links, unknownCodes);
}

TEST(InputCodes, BecomeMarkUp) {
    // An a code takes at most three digits, so a1234 uses up 123 and leaves the 4 as text.
    const std::pair<const char*, const char*> cases[] = {
        {"hellob5 there", "hello#(10005,0)*0 there"},
        {"b23", "#(10023,0)*0"},
        {"b24", "b24"},
        {"b05", "#(10005,0)*05"},
        {"b4294967301", "b4294967301"},  // 5 if it wrapped around
        {"a12!", "<sword>*0!"},
        {"a7", "*0"},
        {"a1234", "*04"},
        {"e10x", "*0x"},
        {"level2", "leveachievementAnalytic:2*0"},
        {"k007m1", "titleAnalytic:007*0partnerAnalytic:1*0"},
        {"你好b", "你好b"},
        {"", ""}};
    for (const auto& [text, markUp] : cases) EXPECT_EQ(expand(text), markUp) << text;
}

TEST(InputCodes, ThatStandForNothingMayStayText) {
    const std::pair<const char*, const char*> cases[] = {{"table3", "table*03"},
                                                         {"a7 a12", "a*07 <sword>*0"},
                                                         {"level99", "level*099"},
                                                         {"b24b5", "b24#(10005,0)*0"}};
    for (const auto& [text, markUp] : cases) {
        EXPECT_EQ(expand(text, UnknownCodes::StayText), markUp);
        // The closing mark now parts the letter from its digits, as in table*03, so no code is
        // left to expand.
        EXPECT_EQ(expand(markUp), markUp) << "a client that receives the line changes nothing";
    }
}

TEST(InputCodes, PlaceholdersTakeTheirQueuesInOrderAndStayWhenTheseAreEmpty) {
    const LinkQueues links{.skills = {"one", "two"}, .tasks = {"job"}, .titles = {}, .achievements = {}};
    EXPECT_EQ(expand("[skill][task][skill][skill][title]", UnknownCodes::Vanish, links),
              "onejobtwo[skill][title]");
}

}  // namespace
