/*
 * Stacks buttons, text and titles from the bottom up and makes the tip as high as they need. The
 * setters of these parts end in layOut, which limits the text to the room on the screen and places
 * everything anew. A clicked button, a tap outside or a removal ends the tip; returned_ is emptied
 * as it is called, so its receiver hears of one outcome only. Scripts have handlers of their own
 * beside it.
 */
#include "UI/TipWindow.h"

#include "DesignUnits.h"
#include "UI/Anchors.h"
#include "UI/ParsedNode.h"
#include "UI/TextParser.h"
#include "VLButton.h"
#include "VLTextBox.h"
#include "engine/Director.h"

#include <algorithm>
#include <cmath>
#include <ranges>

using engine::Size;
using VLEngine::VLButton;
using VLEngine::VLString;
using VLEngine::VLTextBox;

namespace {

// Design units.
constexpr float kWidth = 156;
constexpr float kEquipWidth = 210;
constexpr float kTextLeft = 15;
// Includes kTextLeft, so 14 of it remain on the right.
constexpr float kTextMargins = 29;  // on both sides
constexpr float kLineEnd = 10;      // kept free after the text
constexpr float kTextSize = 11;     // the width of a character, too
constexpr float kLowestText = 33;
constexpr float kAboveText = 30;
constexpr float kAboveTextAndOneButton = 25;
// Above and below together: at a scale of 1, layOut puts 20 of it below the text and leaves 30
// above.
constexpr float kAroundTextAlone = 50;
constexpr float kTitleLeft = 12;
constexpr float kTitleDrop = 25;  // from the upper edge to its middle
constexpr float kTitleGap = 3;
constexpr float kButtonsBottom = 10;
constexpr float kNoButtonsHeight = 10;  // points
constexpr float kColumnGap = 9;         // from the middle; scaled twice, so large displays have a wider one
constexpr float kCaptionSize = 15;

// The screen has room for ten rows of two buttons.
constexpr int kMaxButtons = 20;

float rowHeight(const ParsedNode* title) {
    return title->getContentSize().height + kTitleGap * uiScale().y;
}

void fillTextBox(VLTextBox* box, unsigned width, float height, const char* text) {
    const VLString kept = text;  // may be the box's own
    box->initWithWidthHeightFont(width, static_cast<unsigned>(height), getDefaultFontName(),
                                 getFontSize(kTextSize));
    box->setText(kept.c_str());
}

}  // namespace

TipWindow::TipWindow() = default;
TipWindow::~TipWindow() = default;

bool TipWindow::init() {
    if (!ModalPanel::init()) return false;
    setNodeContentSize(this, {kWidth, 0});
    return true;
}

bool TipWindow::initEquipWindow() {
    if (!ModalPanel::init()) return false;
    setNodeContentSize(this, {kEquipWidth, 0});
    return true;
}

void TipWindow::setContent(const char* text, int width) {
    if (!text) return;
    const float unit = uiScale().x;
    // kKeepsWidth leaves the tip's width alone but still serves as the number of characters for
    // the text box.
    if (width < 1) width = kKeepsWidth;
    // For 12 characters at a scale of 1 this is 132: the tip becomes 161 wide and the text box
    // 122.
    const float characters = kTextSize * static_cast<float>(width);
    if (width != kKeepsWidth)
        setContentSize({(characters + kTextMargins) * unit, storedContentSize().height});

    if (!text_) {
        text_ = VLTextBox::boxWithWidthHeight(0, 0);
        text_->setParserDelegate(TextParser::getSingleton());
        addChild(text_);
    }
    // The box first gets no height, so that it measures how much the text needs.
    fillTextBox(text_, static_cast<unsigned>((characters - kLineEnd) * unit), 0, text);
    // Adds 11 units to the measured height, with 33 as the least. The result is cut to a whole
    // number because the box takes no fractions: at a scale of 1, 47.6 becomes 58.
    const float needed = text_->getContentSize().height + kTextSize * uiScale().y;
    textHeight_ = std::trunc(std::max(needed, kLowestText * uiScale().y));
    layOut();
}

void TipWindow::setTitle(const char* text, bool centered) {
    ParsedNode* title = getItemTextNode(text);
    if (!title) return;
    // Titles add up, and placeTitles puts the latest one at the top.
    titles_.push_back({title, centered});
    addChild(title);
    // Scripts and the blocks of equipment make a tip higher than its own parts need.
    layOut(storedContentSize().height - ownHeight_);
}

void TipWindow::setBtnList(std::span<const char* const> captions) {
    setButtons({captions.begin(), captions.end()}, captions.size() == 1);
}

void TipWindow::setBtnList(const char* captions, int count) {
    if (!captions) return;
    // The count alone decides how many buttons there are, from 0 to 20: captions numbered beyond
    // it are dropped, and a button that gets none stays blank.
    std::vector<VLString> all(static_cast<std::size_t>(std::clamp(count, 0, kMaxButtons)));
    for (const auto& [number, caption] : VLString(captions).split("_"))
        if (number < static_cast<int>(all.size())) all[static_cast<std::size_t>(number)] = caption;
    setButtons(all, false);
}

void TipWindow::setButtons(const std::vector<VLString>& captions, bool centered) {
    // An empty list keeps the present buttons, so buttonIsCentered_ is set here only along with a
    // button that placeButtons can centre.
    if (captions.empty()) return;
    for (VLButton* old : buttons_) old->removeSelfFromParentAndCleanup();
    buttons_.clear();
    buttonIsCentered_ = centered;
    for (const VLString& caption : captions) {
        VLButton* button = VLButton::button(VLEngine::EnumBtnType9Atlas);
        setNodeContentSize(button, kButtonSize);
        setCaption(button, caption.c_str(), kCaptionSize, VLButton::kTitleColor);
        button->setSelectorOnButtonClicked({this, &TipWindow::onClickedBtn});
        // The tag is the button's place in the list, from 0, which onClickedBtn reads back.
        addChild(button, 0, static_cast<int>(buttons_.size()));
        buttons_.emplace_back(button);
    }
    layOut();
}

// From the bottom: buttons, text, title. A text that is too long for the screen scrolls, so that the buttons
// stay within reach.
void TipWindow::layOut(float addedHeight) {
    const float unit = uiScale().y;
    float textBottom = kNoButtonsHeight + kButtonsBottom * unit;
    float otherHeight = text_ ? kAroundTextAlone * unit : 0;
    if (!buttons_.empty()) {
        textBottom = (kButtonsBottom + kButtonSize.height * static_cast<float>(buttonRows())) * unit;
        otherHeight = textBottom + (buttonIsCentered_ ? kAboveTextAndOneButton : kAboveText) * unit;
    }
    for (const Title& title : titles_) otherHeight += rowHeight(title.text);
    const float room = engine::director()->windowSize().height - otherHeight - addedHeight;
    // On a screen 320 high, with 120 for the other parts and 40 added, 160 remain: a text of 200
    // is cut to 160 and scrolls. Negative room counts as none.
    const float textHeight = text_ ? std::max(std::min(textHeight_, room), 0.0F) : 0;
    // Kept without the added height, so that setTitle can tell later how much was added from
    // elsewhere.
    ownHeight_ = otherHeight + textHeight;
    setContentSize({storedContentSize().width, ownHeight_ + addedHeight});

    if (text_) {
        // Compared as whole numbers, as fillTextBox cuts the height too; otherwise a fraction
        // would rebuild the box at each layout.
        if (text_->getHeight() != static_cast<unsigned>(textHeight))
            fillTextBox(text_, text_->getWidth(), textHeight, text_->getText());
        text_->setScrollVertical(textHeight < textHeight_);
        text_->setPosition(kTextLeft * unit, textBottom);
    }
    // A title that is alone fills the tip, and stays at its corner.
    if (text_ || !buttons_.empty()) placeTitles();
    placeButtons();
}

void TipWindow::placeTitles() {
    const float unit = uiScale().y;
    auto [width, top] = storedContentSize();
    for (const Title& title : titles_ | std::views::reverse) {
        title.text->setAnchorPoint(title.isCentered ? kCenterAnchor : kMiddleLeft);
        title.text->setPosition(title.isCentered ? width / 2 - unit : kTitleLeft * unit,
                                top - kTitleDrop * unit);
        top -= rowHeight(title.text);
    }
}

void TipWindow::placeButtons() {
    const engine::Point unit = uiScale();
    const float middle = storedContentSize().width / 2;
    if (buttonIsCentered_) {
        buttons_.front()->setAnchorPoint(kLowerMiddle);
        buttons_.front()->setPosition(middle, kButtonsBottom * unit.y);
        return;
    }
    const float gap = kColumnGap * unit.x * unit.x;
    const Size button = sizeInPoints(kButtonSize);
    for (std::size_t i = 0; i < buttons_.size(); ++i) {
        // With three rows, buttons 0 and 1 get row 3 and button 4 gets row 1. The anchor is an
        // upper corner, so the row times the height gives the button's upper edge.
        const std::size_t row = buttonRows() - i / 2;  // from the bottom, beginning with 1
        buttons_[i]->setAnchorPoint(kUpperLeft);
        buttons_[i]->setPosition(i % 2 == 0 ? middle - gap - button.width : middle + gap,
                                 kButtonsBottom * unit.y + static_cast<float>(row) * button.height);
    }
}

void TipWindow::luaSetSelectorOnClose(int handler) {
    scriptPressed_.set(0);
    scriptClosed_.set(handler);
}

void TipWindow::onClickedBtn(VLNode* button) {
    const int number = button->getTag();
    scriptPressed_(number);
    // The receiver is handed the tip itself and can read the choice from its tag.
    if (returned_) setTag(number);
    end(this);
}

void TipWindow::end(VLNode* choice) {
    // Must come before the removal: onExit would otherwise still find returned_ and report
    // kNothingChosen.
    report(choice);
    removeSelfFromParentAndCleanup();
}

void TipWindow::report(VLNode* choice) {
    // Emptied before the call, so a receiver that closes the tip itself isn't called twice.
    std::exchange(returned_, {})(choice);
    returnTarget_ = nullptr;
}

void TipWindow::onTapped(bool inside) {
    if (inside || !closesOnOutsideTap_) return;
    // Only the script is told here; returned_ is left to onExit, which reports that nothing was
    // chosen.
    scriptClosed_(getTag());
    removeSelfFromParentAndCleanup();
}

void TipWindow::onExit() {
    // After end() returned_ is already empty, so the tag with the choice survives.
    if (returned_) setTag(kNothingChosen);
    report(this);
    ModalPanel::onExit();
}
