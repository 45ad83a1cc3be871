/*
 * Checks a 2 by 3 form of 40 by 20 cells: its size, its lines and its texts. Child counts tell
 * whether a text was added or replaced; places outside the grid must add nothing.
 */
#include "UI/VLForm.h"

#include "DesignUnits.h"
#include "VLImage.h"
#include "support/Stage.h"

namespace {

using engine::Point;

TEST(VLForm, CellsAreFilledFromTheTopLeft) {
    const test::Stage stage;
    VLForm* form = VLForm::formWithRowAndCol(2, 3, 40, 20);
    EXPECT_EQ(getNodeContentSize(form), (engine::Size{140, 55}));
    const int lines = form->getChildren()->count();
    EXPECT_EQ(lines, 3 + 4 + 4);  // across, down, corners

    EXPECT_EQ(form->getText(0, 0), nullptr);
    form->setText("旧", 0, 0);
    form->setText("新", 0, 0);
    // A null text still makes an empty label, so the two filled cells give two new children.
    form->setText(nullptr, 1, 2);
    EXPECT_EQ(form->getChildren()->count(), lines + 2);
    EXPECT_STREQ(form->getText(0, 0), "新");
    EXPECT_STREQ(form->getText(1, 2), "");
    EXPECT_EQ(getNodePostion(form->getChildByTag(0)), (Point{25, 40}));

    for (const auto& [row, column] : {std::pair{0, 3}, {2, 0}, {-1, 2}, {0, -1}})
        form->setText("外", row, column);
    EXPECT_EQ(form->getChildren()->count(), lines + 2);
}

}  // namespace
