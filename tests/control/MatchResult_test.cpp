/*
 * Feeds a result message to the final-result panel and compares the text it then shows, from the
 * rank with its derived change to the score with its signed one.
 */
#include "Battle/Results/NB_3V3_PVP_Final_ResultNode.h"

#include "Widgets.h"
#include "support/Stage.h"
#include "vlengine/VLDataTransStream.h"

#include <gmock/gmock.h>

namespace {

std::string panelText(int oldRank, int rank, int scoreChange) {
    VLEngine::VLDataTransStream message(1);
    message.writeByte(1).writeInt(oldRank).writeInt(rank).writeInt(1234567).writeInt(scoreChange);
    message.writeInt(99).writeInt(40);
    auto* panel = NB_3V3_PVP_Final_ResultNode::newBattle_3V3_PVP_Final_ResultNode();
    panel->ShowResultNodeInfo(&message);
    return test::textsIn(panel);
}

TEST(MatchResult, ShowsEachValueWholeWithItsChange) {
    const test::Stage stage;
    EXPECT_EQ(panelText(0, 15, 7), "获得荣誉：+40战队排名：15(+15)积分：1234567(+7)");
    // The rank change is old minus new: 20 to 15 reads +5 and 10 to 15 reads -5. An old rank of 0
    // instead counts the whole new rank, +15.
    EXPECT_THAT(panelText(20, 15, 0), testing::EndsWith("15(+5)积分：1234567(+0)"));
    EXPECT_THAT(panelText(10, 15, INT32_MIN), testing::EndsWith("15(-5)积分：1234567(-2147483648)"));
    EXPECT_THAT(panelText(15, 15, 1), testing::HasSubstr("15(+0)"));
}

}  // namespace
