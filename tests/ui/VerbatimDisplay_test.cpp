/*
 * Drives a text that appears character by character and reads it back at set times. The fixture
 * registers a script function as the end handler, so each call adds the display's tag to a Lua
 * table, and endCount() reads that table's length.
 */
#include "UI/VerbatimDisplay.h"

#include "support/ScriptTest.h"
#include "support/Stage.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

constexpr float kTick = 0.1F;

class VerbatimTest : public test::ScriptTest {
protected:
    VerbatimTest() {
        run("ended = {} function onEnd(tag) table.insert(ended, tag) end");
        display->luaDialogueEnd(handlerOf("onEnd"));
        display->setTag(7);
        stage.show(display);
    }

    double endCount() {
        run("count = #ended");
        return number("count");
    }

    test::Stage stage;
    engine::Ref<VerbatimDisplay> display = VerbatimDisplay::newVerbatimDisplay(200, 100, "", 20);
};

TEST_F(VerbatimTest, MarksAppearWithTheirCharacter) {
    display->setVerbatimText("a中*3*文*4_字#(10003,0)*5#(1)_b#", true, kTick);
    std::vector<std::string> shown;
    while (endCount() == 0) {
        stage.wait(kTick);
        if (shown.empty() || shown.back() != display->getText()) shown.emplace_back(display->getText());
    }
    // A mark takes no step of its own. It comes with the character after it, so "*3" appears
    // together with the second "*".
    EXPECT_THAT(shown, ElementsAre("a", "a中", "a中*3*", "a中*3*文", "a中*3*文*4_字",
                                   "a中*3*文*4_字#(10003,0)", "a中*3*文*4_字#(10003,0)*5#(1)",
                                   "a中*3*文*4_字#(10003,0)*5#(1)_b", "a中*3*文*4_字#(10003,0)*5#(1)_b#"));
    run("assert(#ended == 1 and ended[1] == 7)");
    EXPECT_TRUE(display->stopVerbatim());
}

TEST_F(VerbatimTest, NoCharacterAppearsInHalves) {
    for (const auto& [text, first] : {std::pair{"*3a中", "*3a"}, {"*3《书》", "*3《"}, {"é中", "é"}}) {
        display->setVerbatimText(text, true, kTick);
        // Half a tick past the first step: one character is due, the next is not.
        stage.wait(1.5F * kTick);
        EXPECT_STREQ(display->getText(), first);
    }
}

TEST_F(VerbatimTest, ATapShowsTheRest) {
    display->setVerbatimText("你好，少侠", true, kTick);
    stage.wait(2.5F * kTick);
    EXPECT_STREQ(display->getText(), "你好");
    // False means the text was still running; the call shows the rest and runs the handler. With
    // everything shown it returns true and runs the handler again.
    EXPECT_FALSE(display->stopVerbatim());
    EXPECT_STREQ(display->getText(), "你好，少侠");
    EXPECT_EQ(endCount(), 1);
    EXPECT_TRUE(display->stopVerbatim());
    EXPECT_EQ(endCount(), 2);

    // With false the old text stays until startVerbatim().
    display->setVerbatimText("再见", false);
    stage.wait(kTick);
    EXPECT_STREQ(display->getText(), "你好，少侠");
    display->startVerbatim(kTick);
    stage.wait(1.5F * kTick);
    EXPECT_STREQ(display->getText(), "再");

    display->setVerbatimText("", true, kTick);
    stage.wait(1.5F * kTick);
    EXPECT_STREQ(display->getText(), "");
}

}  // namespace
