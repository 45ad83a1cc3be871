/*
 * Types into text fields on a stage and checks the text they keep, what they tell their delegate
 * and whether the keyboard stays open. The Window delegate joins all reports into one string, so
 * their order can be compared too, and it can run code in the middle of a report. fieldAt() makes
 * the fields, and hasInk() inspects the drawn picture where the text alone says nothing, as with
 * scrolling or passwords. A keyboard node that reacts to registered texts without opening the
 * keyboard is tested last.
 */
#include "VLEdit.h"

#include "VLKeyBoard.h"
#include "engine/Director.h"
#include "engine/View.h"
#include "support/Stage.h"

#include <functional>
#include <string>

namespace {

using engine::Color;
using engine::Point;
using VLEngine::VLEdit;

// Notes what a field reports.
class Window : public engine::Object, public VLEngine::VLEditDelegate {
public:
    void onEditBeginInput(VLEdit*) override { heard += "begin "; }
    void onEditEndInput(VLEdit*) override {
        heard += "end ";
        if (whenEnding) whenEnding();
    }
    // Text and length go together into the record, each report closed by a space. Without a
    // reaction the answer is false, and the tests expect the text to be accepted with it.
    bool onEditInsertText(VLEdit* edit, const char* text, int length) override {
        heard += std::string(text, static_cast<std::size_t>(length)) + " ";
        return reaction && reaction(edit);
    }

    std::string heard;
    std::function<bool(VLEdit*)> reaction;
    std::function<void()> whenEnding;
};

class EditTest : public testing::Test {
protected:
    // The result is a plain pointer to a field held by the stage; a test that removes the field
    // and still needs it must keep a Ref.
    VLEdit* fieldAt(Point place) {
        VLEdit* field = VLEdit::editWithFont("宋体", 30);
        field->setContentSize({200, 40});
        field->setPosition(place);
        field->setDelegate(window.get());
        stage.show(field);
        return field;
    }
    static bool isKeyboardOpen() { return engine::director()->view()->isKeyboardOpen(); }
    // Whether something dark is drawn on this stretch of the field's middle.
    bool hasInk(const VLEdit& field, float fromX, float toX) const {
        // One picture serves the whole scan, so every point comes from the same frame.
        const engine::Image picture = stage.picture();
        for (float x = fromX; x < toX; ++x) {
            for (float y = 5; y < 35; ++y) {
                const Point place = field.getPosition() + Point{x, y};
                // Picture rows count from the top and stage positions from the bottom, hence the
                // flip: with a height of 640, y = 120 is row 519.
                const Color color =
                    picture.at(static_cast<int>(place.x), picture.height - 1 - static_cast<int>(place.y));
                if (color.r < 100 && color.b < 100) return true;
            }
        }
        return false;
    }

    test::Stage stage;
    engine::Ref<Window> window = engine::make<Window>();
    // Declared last because fieldAt() already uses the stage and the window.
    engine::Ref<VLEdit> field = fieldAt({100, 100});
};

TEST_F(EditTest, TakesChineseTextUntilTheReturnKey) {
    field->setKeyboardType(VLEngine::VLKeyboardTypeURL);
    stage.tap(*field);
    EXPECT_TRUE(isKeyboardOpen());
    EXPECT_EQ(engine::director()->view()->keyboardType(), VLEngine::VLKeyboardTypeURL);
    stage.type("三国志");
    // Removes a whole character, although 志 takes three bytes in UTF-8. What remains with the "a"
    // is 3 characters in 7 bytes.
    stage.pressBackspace();
    stage.type("a");
    EXPECT_STREQ(field->getContentText(), "三国a");
    EXPECT_EQ(field->getCharCount(), 3);

    stage.type("\n");
    EXPECT_FALSE(isKeyboardOpen());
    // The return key has ended the input, so this text must neither enter the field nor reach the
    // delegate.
    stage.type("late");
    EXPECT_STREQ(field->getContentText(), "三国a");
    EXPECT_EQ(window->heard, "begin 三国志 a \n end ");
}

TEST_F(EditTest, MayBeRemovedWhenTheLastFieldEnds) {
    engine::Ref<VLEdit> next = fieldAt({100, 200});
    stage.tap(*field);
    // Runs while the first field gives up the keyboard, in the middle of next's own
    // attachWithIME(). It drops both the stage's hold and the test's hold on next, so that call
    // has to cope with its field going away.
    window->whenEnding = [&] {
        next->removeSelfFromParentAndCleanup();
        next = nullptr;
    };
    next->attachWithIME();
    stage.wait(0.1F);
    EXPECT_FALSE(isKeyboardOpen());
}

TEST_F(EditTest, NobodyIsAskedAboutTheReturnKeyOfANumber) {
    field->setIsNumberText(true);
    stage.tap(*field);
    stage.type("12");
    stage.type("\n");
    // An ordinary field reports the return key as "\n" before it ends; a number field ends without
    // that report.
    EXPECT_EQ(window->heard, "begin 12 end ");
}

TEST_F(EditTest, RefusesWhatDoesNotFit) {
    struct Case {
        const char* what;
        unsigned least;
        unsigned most;
        bool isNumber;
        const char* before;
        const char* typed;
        const char* after;
        bool staysOpen;
    };
    // Limits count characters, not bytes: "abc文" is 4 and fits, "abc文字" is 5 and nothing of the
    // typed text goes in. For the minimum the return key counts too, so "a" plus return makes 2.
    // Of "12\n34" the part before the return stays. Among numbers "3a" passes and "a3" does not,
    // as the leading character differs.
    const Case cases[] = {
        {"fills the field", 0, 4, false, "abc", "文", "abc文", true},
        {"too long by one: dropped whole", 0, 4, false, "abc", "文字", "abc", true},
        {"the return key ends a full field", 0, 4, false, "abcd", "\n", "abcd", false},
        {"too short to end", 2, 9, false, "", "\n", "", true},
        {"the return key counts as a character", 2, 9, false, "a", "\n", "a", false},
        {"what follows the return key is lost", 0, 9, false, "", "12\n34", "12", false},
        {"a number", 0, 9, true, "", "3a", "3a", true},
        {"no number", 0, 9, true, "", "a3", "", true},
        {"the return key ends a number", 0, 9, true, "12", "\n", "12", false},
    };
    for (const Case& now : cases) {
        SCOPED_TRACE(now.what);
        field = fieldAt({100, 100});
        field->setMinCharCount(now.least);
        field->setMaxCharCount(now.most);
        field->setIsNumberText(now.isNumber);
        field->setContentText(now.before);
        stage.tap(*field);
        stage.type(now.typed);
        EXPECT_STREQ(field->getContentText(), now.after);
        EXPECT_EQ(isKeyboardOpen(), now.staysOpen);
        // Clears the place, so the next case's field is not stacked on this one.
        field->removeSelfFromParentAndCleanup();
    }
}

TEST_F(EditTest, KeepsTheKeyboardUntilItHasEnough) {
    const engine::Ref<VLEdit> other = fieldAt({400, 100});
    field->setMinCharCount(2);
    stage.tap(*field);
    stage.type("a");
    // With one character of the required two the field refuses to hand over the keyboard. The "b"
    // typed next completes it, and the same tap then succeeds.
    stage.tap(*other);
    EXPECT_TRUE(field->getIsInputing());
    stage.type("b");
    stage.tap(*other);
    EXPECT_TRUE(other->getIsInputing());
    EXPECT_FALSE(field->getIsInputing());

    // A field that goes away half filled lets the others have the keyboard.
    stage.tap(*field);
    // Leaves "a", again below the minimum of 2, so the field is removed at a moment when it would
    // refuse to let go.
    stage.pressBackspace();
    field->removeSelfFromParentAndCleanup();
    field = nullptr;
    stage.wait(0.02F);
    EXPECT_FALSE(isKeyboardOpen());
    stage.tap(*other);
    EXPECT_TRUE(other->getIsInputing());
}

TEST_F(EditTest, SurvivesADelegateThatClosesIt) {
    window->reaction = [this](VLEdit* edit) {
        // Gives up the test's own hold first, so removing the field from its parent may destroy it
        // while it is still handling the typed text.
        field = nullptr;
        edit->removeSelfFromParentAndCleanup();
        return false;
    };
    stage.tap(*field);
    stage.type("text\n");
    EXPECT_FALSE(isKeyboardOpen());
}

TEST_F(EditTest, ShowsTheEndOfALongTextAndHidesAPassword) {
    auto* background = VLEngine::VLNode::node();
    background->setBackgroundColor(engine::kWhite);
    stage.show(background);
    // A new field is needed because the white background now covers the fixture's one.
    field = fieldAt({100, 100});
    field->setPlaceHolder("名字");
    stage.wait(0.02F);
    // The placeholder is drawn too light to count as ink, whose red and blue must be below 100.
    EXPECT_FALSE(hasInk(*field, 0, 200)) << "faded";
    field->setContentText("文");
    stage.wait(0.02F);
    EXPECT_TRUE(hasInk(*field, 0, 30));
    // One character at size 30 must leave the rest of the field empty.
    EXPECT_FALSE(hasInk(*field, 32, 200));

    // Twelve characters at size 30 take about 360, far more than the field's 200. The surplus goes
    // off to the left and must be clipped there.
    field->setContentText("一一一一一一一一一一国国");
    stage.wait(0.02F);
    EXPECT_TRUE(hasInk(*field, 140, 200));
    EXPECT_FALSE(hasInk(*field, -50, -2)) << "cut off at the field's edge";

    field->setContentText("国");
    field->setIsPasswordText(true);
    stage.wait(0.02F);
    // The character itself would be about 30 wide. No ink beyond 18 means that a narrower star is
    // drawn in its place.
    EXPECT_FALSE(hasInk(*field, 18, 200)) << "one star";
}

TEST_F(EditTest, AKeyboardNodeAnswersExactlyTheRegisteredTexts) {
    struct Player : engine::Object {
        void jump() { ++jumps; }
        void duck() { ++ducks; }
        int jumps = 0;
        int ducks = 0;
    };
    const engine::Ref<Player> player = engine::make<Player>();
    const engine::Ref<VLEngine::VLKeyBoard> keys = VLEngine::VLKeyBoard::keyBoard();
    keys->registerKeyEventWithChar("a", {player.get(), &Player::duck});
    // Registering the same text again replaces the first handler, so duck() must stay uncalled.
    keys->registerKeyEventWithChar("a", {player.get(), &Player::jump});
    stage.type("a");
    EXPECT_EQ(player->jumps, 0) << "not on the stage yet";
    stage.show(keys);
    // Arrives as one text, "ab", and must not match "a"; the single "a" that follows gives the one
    // jump.
    stage.type("ab");
    stage.type("a");
    EXPECT_EQ(player->jumps, 1);
    EXPECT_EQ(player->ducks, 0);
    EXPECT_FALSE(isKeyboardOpen());
}

}  // namespace
