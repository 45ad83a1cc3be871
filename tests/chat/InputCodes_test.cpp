#include "Chat/InputCodes.h"

#include <gtest/gtest.h>

namespace {

std::string expand(std::string_view text, LinkQueues links = {}) {
    const InputCodeLookUp lookUp{
        .item = [](int place) { return place == 12 ? "<sword>" : ""; },
        .script = [](const char* function,
                     std::string_view digits) { return std::string(function) + ":" + std::string(digits); }};
    return expandInputCodes(text, "*0", lookUp, links);
}

TEST(InputCodes, BecomeMarkUp) {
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

TEST(InputCodes, PlaceholdersTakeTheirQueuesInOrderAndStayWhenTheseAreEmpty) {
    const LinkQueues links{.skills = {"one", "two"}, .tasks = {"job"}, .titles = {}, .achievements = {}};
    EXPECT_EQ(expand("[skill][task][skill][skill][title]", links), "onejobtwo[skill][title]");
}

}  // namespace
