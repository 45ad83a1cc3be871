/*
 * Checks how text boxes lay out, edit and scroll marked-up text, and how a scroll tip passes by
 * and leaves. The box keeps the plain string, while its text control holds the rows, buttons and
 * pictures made from it; the tests compare the two. A listener serves as both parser and input
 * delegate, writes down what it hears and can run a reaction from inside a callback. That reaction
 * is how tests clear or remove a box while it is still busy reporting.
 */
#include "VLButton.h"
#include "VLScrollTip.h"
#include "VLTextBox.h"
#include "engine/Director.h"
#include "engine/View.h"
#include "support/Stage.h"

#include <functional>
#include <string>

namespace {

using engine::Color;
using engine::Point;
using VLEngine::VLButton;
using VLEngine::VLNode;
using VLEngine::VLText;
using VLEngine::VLTextBox;

constexpr Color kGold{255, 220, 100};
constexpr float kFontSize = 30;

// Notes what a box reports, and lays out marked-up text by putting it in brackets.
class Listener : public VLEngine::VLTextParserDelegate, public VLEngine::VLTextBoxDelegate {
public:
    // Replaces the layout, so it has to clear the control before adding. The brackets reach only
    // the control; getText still returns what was typed, which keeps the two apart in the checks.
    void setText(VLTextBox* box, const char* text) override {
        box->getTextControl()->clear();
        addText(box, text);
    }
    void addText(VLTextBox* box, const char* text) override {
        box->getTextControl()->addNormalText(("[" + std::string(text) + "]").c_str(), kGold);
    }
    void onScriptButtonClicked(VLButton* button) override {
        // The content is a run of bytes with a length, so the string is built from both and not
        // from a closing zero.
        const auto content = button->getScriptContent();
        heard +=
            "clicked " + std::string(reinterpret_cast<const char*>(content.data()), content.size()) + " ";
        // Runs last because a reaction may remove the button that reports.
        if (reaction) reaction();
    }
    void onTextBoxBeginInput(VLTextBox*) override { heard += "begin "; }
    void onTextBoxEndInput(VLTextBox* box) override {
        // The word shows whether the box still counts as typing during the call. The tests expect
        // "end ", so the report must come before the state changes.
        heard += box->getIsInputing() ? "end " : "ended ";
        if (reaction) reaction();
    }
    // Returning true refuses the text, so a typed "x" never gets into the box.
    bool onTextBoxInsertText(VLTextBox*, const char* text, int) override { return std::string(text) == "x"; }

    std::string heard;
    std::function<void()> reaction;
};

// A box of 300 by 200 points: eight Chinese characters and a half fit a row.
class TextBoxTest : public testing::Test {
protected:
    TextBoxTest() {
        box->setPosition(100, 100);
        stage.show(box);
    }
    // The height depends on the font in use, so it is measured from one laid-out character instead
    // of being written down.
    float rowHeight() const {
        const engine::Ref<VLText> text = VLText::textWithWidthFont(300, "宋体", kFontSize);
        text->addNormalText("一", kGold);
        return static_cast<float>(text->getTextHeight());
    }
    static std::span<const std::byte> content(std::string_view text) {
        return std::as_bytes(std::span(text));
    }

    test::Stage stage;
    engine::Ref<Listener> listener = engine::make<Listener>();
    engine::Ref<VLTextBox> box = VLTextBox::boxWithWidthHeightFont(300, 200, "宋体", kFontSize);
    // Belongs to the box and is taken from it, so box has to be declared first. It can't be used
    // once the box is gone.
    VLText* text = box->getTextControl();
    float row = rowHeight();
};

TEST_F(TextBoxTest, BreaksChineseTextAtItsWidthAndAtNewlines) {
    // Ten characters of 30 points fill the width of 300 and the eleventh starts a new row. Rows
    // count what is laid out, lines count newlines plus one: eleven characters, a newline and one
    // more make three rows but two lines. An empty text has no row and still one line.
    const struct {
        const char* text;
        float rows;
        int lines;
    } cases[] = {
        {"", 0, 1},           {"一二三四五六七八九十", 1, 1},       {"一二三四五六七八九十甲", 2, 1},
        {"一\n二\n三", 3, 3}, {"一二三四五六七八九十甲\n乙", 3, 2},
    };
    for (const auto& [given, rows, lines] : cases) {
        SCOPED_TRACE(given);
        box->setText(given, kGold);
        EXPECT_EQ(static_cast<float>(text->getTextHeight()), rows * row);
        EXPECT_EQ(box->getLineCount(), lines);
        EXPECT_STREQ(box->getText(), given);
    }
}

TEST_F(TextBoxTest, ForgetsItsTopLineAndGoesOnBelow) {
    box->setText("一\n二");
    const Point place = text->getPosition();
    box->removeTopLine();
    EXPECT_EQ(static_cast<float>(text->getTextHeight()), row);
    // The control rises by one row for each line taken off the top; only a new text puts it back
    // to its first place.
    EXPECT_EQ(text->getPosition(), place + Point(0, row));
    EXPECT_STREQ(box->getText(), "二");
    box->addLine("三");
    EXPECT_STREQ(box->getText(), "二\n三");

    // Hands the box its own string, which must stay readable until the new text has been taken
    // from it.
    box->setText(box->getText());
    EXPECT_STREQ(box->getText(), "二\n三");
    EXPECT_EQ(text->getPosition(), place) << "a new text starts at the top";
    box->removeTopLine();
    box->removeTopLine();
    EXPECT_STREQ(box->getText(), "");
    EXPECT_EQ(text->getTextHeight(), 0);
}

TEST_F(TextBoxTest, ButtonsCarryTheirContentToTheParser) {
    box->setParserDelegate(listener.get());
    text->addNormalText("去找 ", kGold);
    text->addTextButton("掌门", kGold, content("npc 7"));
    text->addNormalText(" 一二三四五六", kGold);
    // Plain words add no child to the control, so the button is the first one although words came
    // before it.
    auto* button = static_cast<VLButton*>(text->getChildren()->objectAt(0));
    // Clears the box from within the click, which removes the button while its own tap is still
    // being handled.
    listener->reaction = [this] { box->setText(""); };
    stage.wait(0.02F);
    stage.tap(*button);
    EXPECT_EQ(listener->heard, "clicked npc 7 ");
    EXPECT_EQ(text->getChildren()->count(), 0);
}

TEST_F(TextBoxTest, PicturesFlowWithTheWordsAndIconsRaiseOnlyTheirOwnRow) {
    constexpr const char* kPicture = "img/channelSetOpen.png";
    constexpr unsigned kSide = 44;
    const auto lastWidget = [this] { return static_cast<VLNode*>(text->getChildren()->last()); };
    // Nine characters take 270 of the 300 points, and the picture at twice its size is 88 wide, so
    // it moves to the next row. The icon that can't be loaded must leave no gap: the height is one
    // plain row plus 88.
    text->addNormalText("一二三四五六七八九", kGold);
    text->addImageButtonWithoutUnderline("missing.png", {});
    text->addNormalImage(kPicture, 2);
    EXPECT_EQ(lastWidget()->getPosition(), Point(0, -row)) << "too wide for the first row";
    text->resetTextHeight();
    EXPECT_EQ(text->getTextHeight(), row + 2 * kSide) << "there was no icon";

    box->setText("一");
    // The icon stands right after the one character, at x 30, and raises its row to 44. The row
    // after the newline has its plain height again.
    text->addImageButtonWithoutUnderline(kPicture, {});
    EXPECT_EQ(lastWidget()->getPosition(), Point(kFontSize, 0));
    text->addNormalText("\n", kGold);
    text->resetTextHeight();
    EXPECT_EQ(text->getTextHeight(), kSide + row);
    box->removeTopLine();
    EXPECT_EQ(text->getChildren()->count(), 0);
}

TEST_F(TextBoxTest, ThePlayerTypesChineseTextIntoIt) {
    box->setParserDelegate(listener.get());
    box->setInputDelegate(listener.get());
    box->setText("三");
    box->setInputEnabled(true);
    box->setMaxCharCount(5);
    stage.wait(0.02F);
    stage.tap(*box);
    EXPECT_TRUE(engine::director()->view()->isKeyboardOpen());
    // From one character, two more fit the limit of five. "x" is refused by the listener, and the
    // four characters after it would make seven, so they are refused as a whole and not cut to the
    // two that fit.
    stage.type("国志");
    stage.type("x");
    stage.type("四个太多");
    EXPECT_STREQ(box->getText(), "三国志");
    // One backspace takes a whole character, not one of its bytes.
    stage.pressBackspace();
    stage.type("\n");
    EXPECT_STREQ(box->getText(), "三国\n");
    EXPECT_EQ(box->getLineCount(), 2);
    // Only three characters are left, so the other six presses meet an empty box and must do
    // nothing.
    for (int i = 0; i < 9; ++i) stage.pressBackspace();
    EXPECT_STREQ(box->getText(), "");
    EXPECT_EQ(box->getCharCount(), 0);

    box->setIsLetter(true);
    stage.type("ab三国志");
    EXPECT_EQ(box->getCharCount(), 3);
    box->stopInput();
    EXPECT_FALSE(box->getIsInputing());
    EXPECT_EQ(listener->heard, "begin end ");
}

TEST_F(TextBoxTest, MayBeRemovedWhenItsInputEnds) {
    box->setInputDelegate(listener.get());
    box->setText("三");
    box->setInputEnabled(true);
    stage.wait(0.02F);
    stage.tap(*box);
    // Drops the fixture's reference as well as the parent's, so the box may be gone before its own
    // report returns. Nothing after this may use box or text.
    listener->reaction = [&] {
        box->removeSelfFromParentAndCleanup();
        box = nullptr;
    };
    engine::director()->textInput().delegate()->detachWithIME();
    EXPECT_EQ(listener->heard, "begin end ");
}

TEST_F(TextBoxTest, ADragScrollsItAndATapTypes) {
    box->setInputEnabled(true);
    box->setText("一\n二\n三\n四\n五\n六\n七\n八\n九\n十");
    stage.wait(0.5F);
    // A drag of 100 points must scroll and not open the keyboard. The wait after it lets the glide
    // end, so that the tap meets a box at rest.
    stage.drag({200, 150}, {200, 250});
    EXPECT_FALSE(box->getIsInputing());
    EXPECT_GT(box->getOffset().y, 80);
    stage.wait(2);
    stage.tap(Point{200, 200});
    EXPECT_TRUE(box->getIsInputing());
}

TEST_F(TextBoxTest, ANewTextIsInSightHoweverFarTheOldOneWasScrolled) {
    box->setText("一\n二\n三\n四\n五\n六\n七\n八\n九\n十");
    box->setOffset({0, 100});
    // Eleven lines still reach down to offset 100, so it is kept. The single line that follows
    // doesn't, and the box goes back to the top.
    box->setText("一\n二\n三\n四\n五\n六\n七\n八\n九\n十\n甲");
    EXPECT_EQ(box->getOffset().y, 100);
    box->setText("一");
    EXPECT_EQ(box->getOffset().y, 0);
}

TEST_F(TextBoxTest, CanBeSizedAnew) {
    box->setText("old");
    // Starting anew must replace the old text control; a second child would mean that both are
    // still there.
    box->initWithWidthHeightFont(400, 100, "宋体", 20);
    EXPECT_EQ(box->getChildren()->count(), 1);
    EXPECT_STREQ(box->getText(), "");
    EXPECT_EQ(box->getWidth(), 400);
}

TEST(ScrollTip, LeavesAfterItsPasses) {
    test::Stage stage;
    auto* tip = VLEngine::VLScrollTip::boxWithWidthHeightFont(400, 40, "宋体", 20);
    tip->setText("公告");
    tip->setPosition(960, 300);
    tip->setTargetPosX(400);
    tip->setCost(1);
    tip->setRepeatTimes(2);
    // A weak reference watches the tip without keeping it alive, so it turns empty only when the
    // stage has let go as well.
    const engine::Weak<VLNode> shown = tip;
    stage.show(tip);
    stage.wait(0.5F);
    // A pass of one second leads from 960 to -400, so half way is 280. Two passes end after two
    // seconds, and at 2.1 the tip has removed itself.
    EXPECT_NEAR(shown->getPosition().x, 280, 20);
    stage.wait(1);
    EXPECT_EQ(shown->getPosition().x, -400);
    stage.wait(0.6F);
    EXPECT_FALSE(shown);
}

TEST(ScrollTip, SurvivesAListenerThatRemovesIt) {
    struct Remover : engine::Object {
        void remove(VLNode* tip) {
            ++calls;
            tip->removeSelfFromParentAndCleanup();
        }
        int calls = 0;
    };
    test::Stage stage;
    // Zero passes and one pass both have to report their end exactly once, even though the
    // listener removes the tip during the report.
    for (const unsigned char passes : {0, 1}) {
        const engine::Ref<Remover> remover = engine::make<Remover>();
        auto* tip = VLEngine::VLScrollTip::boxWithWidthHeightFont(400, 40, "宋体", 20);
        tip->setCost(0.1F);
        tip->setRepeatTimes(passes);
        tip->setSelectorOnScrollEnd({remover.get(), &Remover::remove});
        const engine::Weak<VLNode> shown = tip;
        stage.show(tip);
        stage.wait(0.3F);
        EXPECT_EQ(remover->calls, 1);
        EXPECT_FALSE(shown);
    }
}

}  // namespace
