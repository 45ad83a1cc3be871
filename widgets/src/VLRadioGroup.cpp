/*
 * Narrows a set of buttons down to one choice. The group is the delegate of its buttons, so a
 * button's onSelect() ends in onRadioButtonSelected(), which clears the others, swaps pictures,
 * stores selectedIndex_ and then tells the group's own delegate and the script functions. A
 * button's index is its place in buttons_, so the grid depends on the order in which buttons were
 * added.
 */
#include "VLRadioGroup.h"

#include "DelegateCall.h"
#include "DesignUnits.h"
#include "VLAnimationHelp.h"

#include <algorithm>

namespace VLEngine {

namespace {

constexpr int kButtonZOrder = 100;
constexpr engine::Size kUsualCell{50, 30};  // design units
constexpr int kMaxLines = 50;               // rows or columns

// The background image is drawn after the selected one, so the picture that should be seen goes
// there and the other beneath it. If either path is missing, the button keeps the pictures it has.
void showAsChosen(VLRadioButton& button, bool chosen) {
    const char* off = VLAnimationHelp::getRealUIResourcePath("img/channelSetClose.png");
    const char* on = VLAnimationHelp::getRealUIResourcePath("img/channelSetOpen.png");
    if (!off || !on) return;
    button.setBackgroundImage(chosen ? on : off);
    button.setSelectedImage(chosen ? off : on);
}

}  // namespace

VLRuntimeClass VLRadioGroup::classVLRadioGroup("VLRadioGroup", sizeof(VLRadioGroup), &VLNode::classVLNode);

void VLRadioGroup::setRowAndColumnCount(int rows, int columns) {
    rows_ = std::clamp(rows, 0, kMaxLines);
    columns_ = std::clamp(columns, 0, kMaxLines);
    // Width and height are checked separately, so a cell size set before the grid was made is
    // kept.
    if (cell_.width == 0) cell_.width = kUsualCell.width;
    if (cell_.height == 0) cell_.height = kUsualCell.height;
    fitToCells();
    for (int row = 0; row < rows_; ++row) {
        for (int column = 0; column < columns_; ++column) {
            VLRadioButton* button = VLRadioButton::newVLRadioButton();
            setNodeContentSize(button, cell_);
            placeInCell(button, row, column);
            addRadioButton(button);
        }
    }
}

void VLRadioGroup::setRowWidthAncColumnHeight(int width, int height) {
    cell_ = {static_cast<float>(width), static_cast<float>(height)};
    fitToCells();
    // Follows the order in which setRowAndColumnCount() added the buttons: with 3 columns, row 1
    // and column 2 give index 5.
    for (int row = 0; row < rows_; ++row)
        for (int column = 0; column < columns_; ++column)
            placeInCell(buttonAt(row * columns_ + column), row, column);
}

void VLRadioGroup::fitToCells() {
    setContentSize({static_cast<float>(columns_) * cell_.width, static_cast<float>(rows_) * cell_.height});
}

void VLRadioGroup::placeInCell(VLRadioButton* button, int row, int column) const {
    // Rows count downward while y grows upward: with 3 rows of height 30, row 0 lies at 90 and row
    // 2 at 30.
    setNodePostion(
        button, {static_cast<float>(column) * cell_.width, static_cast<float>(rows_ - row) * cell_.height});
}

void VLRadioGroup::addRadioButton(VLRadioButton* button) {
    if (!button) return;
    button->setDelegate(this);
    addChild(button, kButtonZOrder);
    buttons_.emplace_back(button);
    button->setSelect(true);
}

void VLRadioGroup::removeRadioButton(VLRadioButton* button) {
    if (!button) return;
    removeChild(button, true);
    const auto found = std::ranges::find(buttons_, button, &engine::Ref<VLRadioButton>::get);
    if (found == buttons_.end()) return;
    // Keeps the index on the same button when an earlier one goes: with 3 chosen, removing button
    // 1 makes it 2.
    if (found - buttons_.begin() < selectedIndex_) --selectedIndex_;
    buttons_.erase(found);
}

VLRadioButton* VLRadioGroup::buttonAt(int index) const {
    const bool exists = index >= 0 && index < static_cast<int>(buttons_.size());
    return exists ? buttons_[static_cast<std::size_t>(index)].get() : nullptr;
}

void VLRadioGroup::setSelectIndex(int index) {
    if (VLRadioButton* button = buttonAt(index)) button->onSelect(true);
}

int VLRadioGroup::getSelectIndex() const {
    // Asks the buttons themselves, not selectedIndex_, which stays 0 until a choice is made.
    return static_cast<int>(std::ranges::find_if(buttons_, &VLRadioButton::isSelect) - buttons_.begin());
}

void VLRadioGroup::setDescribe(int index, const char* text, const char* font, float size,
                               engine::Color color) {
    if (VLRadioButton* button = buttonAt(index)) button->setDescribe(text, font, size, color);
}

VLString VLRadioGroup::getDescirbe(int index) const {
    const VLRadioButton* button = buttonAt(index);
    return button ? button->getDescribe() : VLString(" ");
}

void VLRadioGroup::setRadioBtnPostions(int index, int x, int y) {
    setNodePostion(buttonAt(index), {static_cast<float>(x), static_cast<float>(y)});
}

void VLRadioGroup::setItemVisible(int index, bool visible) {
    if (VLRadioButton* button = buttonAt(index)) button->setIsVisible(visible);
}

void VLRadioGroup::onRadioButtonSelected(VLNode* chosen) {
    // Must come before the loop: when the same button is chosen again, the loop gives it the
    // chosen pictures back.
    if (VLRadioButton* old = buttonAt(selectedIndex_)) showAsChosen(*old, false);
    int index = 0;
    for (int i = 0; VLRadioButton* button = buttonAt(i); ++i) {
        if (button == chosen) {
            showAsChosen(*button, true);
            index = i;
        } else {
            // Not onSelect(false), which would call onRadioButtonUnSelected() and so select the
            // button again.
            button->setSelect(false);
        }
    }

    // Whoever hears of it may choose another one at once.
    const int oldIndex = std::exchange(selectedIndex_, index);
    // A listener may let go of the group, yet the lines below still use its members. They report
    // the two local indexes, so a new choice made by a listener doesn't alter what is reported for
    // this one.
    engine::keepForThisFrame(this);
    tell(delegate_, &VLRadioGroupDelegate::onRadioGroupItemUnSelected, this, static_cast<unsigned>(oldIndex));
    tell(delegate_, &VLRadioGroupDelegate::onRadioGroupItemSelected, this, static_cast<unsigned>(index));
    scriptOnUnSelected_(getTag(), oldIndex);
    scriptOnSelected_(getTag(), index);
}

void VLRadioGroup::onRadioButtonUnSelected(VLNode* button) {
    static_cast<VLRadioButton*>(button)->onSelect(true);
}

}  // namespace VLEngine
