/*
 * Taps check boxes and radio buttons on a test stage and compares what their listener hears with
 * what they show. The listener writes each report into one string, so a test sees order and number
 * at once. It can also act from inside a report, by removing the sender or choosing another
 * button, which checks that the widgets bear being changed while they are still reporting.
 */
#include "VLCheckBox.h"
#include "VLRadioGroup.h"
#include "support/Stage.h"

#include <string>

namespace {

using engine::Point;
using VLEngine::VLCheckBox;
using VLEngine::VLRadioGroup;

class Listener : public engine::Object, public VLEngine::VLRadioGroupDelegate {
public:
    // Notes the state as seen during the report, so the box must have turned before it tells its
    // listener.
    void onTicked(VLCheckBox* box) { heard += box->isSelect() ? "on " : "off "; }
    void removeIt(VLCheckBox* box) { box->removeSelfFromParentAndCleanup(); }
    void onRadioGroupItemUnSelected(VLRadioGroup*, unsigned index) override {
        heard += "-" + std::to_string(index) + " ";
    }
    void onRadioGroupItemSelected(VLRadioGroup* group, unsigned index) override {
        heard += "+" + std::to_string(index) + " ";
        // Choosing from inside the report calls back into the group, which reports again before
        // this call returns. The removal comes last because the group may be gone after it.
        if (index == refused) group->setSelectIndex(0);
        if (closes) group->removeSelfFromParentAndCleanup();
    }

    std::string heard;
    // The groups here have six buttons, so 99 matches none and the refusal is off until a test
    // sets an index.
    unsigned refused = 99;
    bool closes = false;
};

TEST(CheckBox, TurnsWithEachTapOnPictureOrCaption) {
    test::Stage stage;
    const engine::Ref<Listener> listener = engine::make<Listener>();
    VLCheckBox* box = VLCheckBox::boxWithDescribe("记住密码", "宋体", 30);
    box->setSelectorOnButtonClicked({listener.get(), &Listener::onTicked});
    box->setPosition(100, 100);
    stage.show(box);
    const engine::Size size = box->getContentSize();
    // The box is at least as wide as its picture of 44 and four characters of some 28 points. It
    // works out its own size, so a size set from outside is ignored.
    EXPECT_GT(size.width, 44 + 4 * 28);
    box->setContentSize({500, 500});
    EXPECT_EQ(box->getContentSize(), size);

    // Choosing by code is silent; only taps report. The taps hit the picture, then the caption 5
    // points before its end, then 5 points past it, where nothing may happen.
    box->setSelect(true);
    EXPECT_EQ(listener->heard, "");
    stage.tap({110, 110});
    stage.tap({100 + size.width - 5, 110});
    stage.tap({100 + size.width + 5, 110});
    EXPECT_EQ(listener->heard, "off on ");
}

TEST(CheckBox, SurvivesItsOwnRemoval) {
    test::Stage stage;
    const engine::Ref<Listener> listener = engine::make<Listener>();
    VLCheckBox* box = VLCheckBox::box();
    box->setSelectorOnButtonClicked({listener.get(), &Listener::removeIt});
    const engine::Weak<VLCheckBox> shown = box;
    stage.show(box);
    stage.tap({10, 10});
    EXPECT_FALSE(shown);
}

class RadioGroupTest : public testing::Test {
protected:
    RadioGroupTest() {
        group->setRowAndColumnCount(2, 3);
        group->setDelegate(listener.get());
        group->setPosition(100, 100);
        stage.show(group);
    }
    // The cells are 100 by 60 points; the rows stand above the group's own rectangle.
    void tapButton(int row, int column) {
        // Row 0 is the upper one: row 1, column 1 is tapped at (210, 170) and row 0 sixty points
        // higher.
        stage.tap({110 + 100 * static_cast<float>(column), 110 + 60 * static_cast<float>(2 - row)});
    }
    bool isChecked(int row, int column) const {
        // Looks a little right of and above the tapped point, where a chosen button shows strong
        // red.
        return stage.colorAt({120 + 100 * static_cast<float>(column), 115 + 60 * static_cast<float>(2 - row)})
                   .r > 150;
    }

    test::Stage stage;
    engine::Ref<Listener> listener = engine::make<Listener>();
    engine::Ref<VLRadioGroup> group = VLRadioGroup::newVLRadioGroup();
};

TEST_F(RadioGroupTest, ShowsAndReportsTheOneChoice) {
    EXPECT_EQ(group->getContentSize(), engine::Size(150, 60));
    EXPECT_EQ(group->getSelectIndex(), 0);
    tapButton(1, 1);
    // Indexes run along the rows: row 1, column 1 of three columns is 1 * 3 + 1 = 4. The old
    // choice is reported before the new one.
    EXPECT_EQ(listener->heard, "-0 +4 ");
    EXPECT_EQ(group->getSelectIndex(), 4);
    EXPECT_TRUE(isChecked(1, 1));
    EXPECT_FALSE(isChecked(0, 0));

    listener->heard.clear();
    tapButton(1, 1);
    EXPECT_EQ(listener->heard, "-4 +4 ") << "it can't be cleared";
    group->setSelectIndex(2);
    // Valid indexes are 0 to 5, so 6 and -1 are ignored without a report.
    group->setSelectIndex(6);
    group->setSelectIndex(-1);
    EXPECT_EQ(listener->heard, "-4 +4 -4 +2 ");
    EXPECT_EQ(group->getDescirbe(99), " ");
}

TEST_F(RadioGroupTest, KeepsTrackOfTheChoiceWhenAnEarlierButtonGoes) {
    tapButton(1, 1);
    // Without button 0 the choice moves from index 4 to 3, and the button in column 1 becomes 0
    // though it stays where it was. The next tap must therefore report 3 and 0.
    group->removeRadioButton(static_cast<VLEngine::VLRadioButton*>(group->getChildren()->objectAt(0)));
    listener->heard.clear();
    tapButton(0, 1);
    EXPECT_EQ(listener->heard, "-3 +0 ");
    EXPECT_TRUE(isChecked(0, 1));
    EXPECT_FALSE(isChecked(1, 1));
}

TEST_F(RadioGroupTest, AListenerMayChooseAnotherOrRemoveIt) {
    // Button 5 is refused: the listener chooses 0 in the middle of the report. The tap after it
    // must leave just one button checked, which fails if the group lost track of the inner choice.
    listener->refused = 5;
    tapButton(1, 2);
    tapButton(0, 1);
    EXPECT_TRUE(isChecked(0, 1));
    EXPECT_FALSE(isChecked(0, 0));
    EXPECT_FALSE(isChecked(1, 2));

    listener->closes = true;
    // Gives up the fixture's reference, so the group lives on through the stage alone and its
    // removal during the report really ends it.
    const engine::Weak<VLRadioGroup> shown = std::exchange(group, nullptr);
    tapButton(0, 2);
    EXPECT_FALSE(shown);
}

}  // namespace
