/*
 * Opens and serves the panels that lie over the chat window: the insert menu, the expression and
 * colour pickers, the channel settings and the list of channels. Apart from those of the settings,
 * their buttons carry an entry, expression number, colour digit or channel in the tag. Panels from
 * a layout come through addPanel and have the layout's number as their tag, so that child and
 * removeChild find them. Picks go to the edit box as codes or to the cache, where the colour and
 * the closed channels outlast the panel.
 */
#include "Chat/ChatController.h"
#include "Chat/ChatProcessor.h"
#include "Core/ScriptCalls.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Protocol/WindowTags.h"
#include "UI/Build.h"
#include "UI/Messages.h"
#include "UI/Palette.h"
#include "UI/Panels.h"
#include "UI/TextIcons.h"
#include "VLButton.h"
#include "VLImage.h"
#include "VLTable.h"
#include "VLTableBox.h"

using namespace VLEngine;

namespace {

constexpr const char* kEntryNotOpenKey = "str6192";
constexpr const char* kNotOpenYetKey = "Not open Yet";

// Each panel's tag is the number of its layout.
constexpr int kExpressionPanel = 9001;
constexpr int kSettingsPanel = 9011;
constexpr int kColorPanel = 9012;
constexpr int kPanelZOrder = 101;

// The entries of the insert menu, from the bottom up.
enum InsertEntry { kExpressionEntry, kTitleEntry, kAchievementEntry, kPartnerEntry, kItemEntry };
// Indexed by InsertEntry, so both lists must keep the same order.
constexpr const char* kInsertKeys[] = {"str6195", "str0087", "str0083", "str5096", "str0066"};

// By the digit of the colour mark.
constexpr engine::Color kPickerColors[] = {{255, 255, 255}, {103, 103, 103}, {255, 0, 0},   {0, 255, 0},
                                           {0, 255, 252},   {255, 113, 8},   {255, 255, 0}, {255, 0, 192},
                                           {0, 60, 255},    {252, 255, 180}};

// A window without frame and close button, which a tap beside it closes.
VLWindow* makePopUp(const engine::Rect& frame) {
    VLWindow* popUp = VLWindow::window();
    if (!popUp) return nullptr;
    popUp->setFrameVisibled(false);
    popUp->setCloseButtonVisibled(false);
    popUp->setAnchorPoint(kLowerLeft);
    setNodePostion(popUp, frame.origin);
    setNodeContentSize(popUp, frame.size);
    return popUp;
}

void removeMenuOf(const VLNode* button) {
    // The button may go with its menu, so callers must not use it afterwards.
    if (button && button->getParent()) button->getParent()->removeFromParentAndCleanup(true);
}

// Returns null when the expression's sheet is missing.
VLButton* makeExpressionButton(unsigned number) {
    const TextIcon icon = emote(static_cast<int>(number));
    const char* sheet = uiImagePath(icon.picture.c_str());
    if (!sheet) return nullptr;
    VLButton* button = VLButton::button();
    button->setBackgroundImage(sheet, icon.part);
    button->setTag(static_cast<int>(number));
    return button;
}

}  // namespace

// Adds a frameless window from one of the chat's layouts; null when the layout is missing.
VLWindow* ChatController::addPanel(int layout, int zOrder) {
    // A raised window would leave a new panel's upper part off the screen, so the keyboard closes
    // first.
    onWindowTouched();
    auto* panel = loadLayoutAs<VLWindow>(kChatWindow, layout);
    if (!panel) return nullptr;
    panel->setBackgroundColor(Palette::windowBlack());
    panel->setFrameVisibled(false);
    getWindow()->addChild(panel, zOrder, layout);
    return panel;
}

void ChatController::onInsertClicked() {
    onWindowTouched();
    constexpr engine::Size kSize{70, 145};
    VLWindow* menu = makePopUp({{322, 60}, kSize});
    if (!menu) return;
    VLDragNode* panel = makeFramedPanel(kSize, EnumFrameTypeLine);
    menu->addChild(panel);
    for (int entry = kExpressionEntry; entry <= kItemEntry; ++entry) {
        VLButton* button = makeTextButton(languageText(kInsertKeys[entry]), 15, {55, 25},
                                          {this, &ChatController::onClickedShow});
        // The entries stand 25 apart from the bottom up: the item entry, number 4, lies at 10 + 25
        // * 4 = 110 of 145.
        const engine::Point position{kSize.width / 2, 10 + 25 * static_cast<float>(entry)};
        addWidget(panel, button, {.position = position, .anchor = kLowerMiddle, .tag = entry});
    }
    getWindow()->addChild(menu, kPanelZOrder);
    insertMenu_ = menu;
}

void ChatController::onClickedShow(VLNode* button) {
    // Read first, because removing the menu can destroy the button.
    const int entry = button->getTag();
    if (insertMenu_) insertMenu_->removeSelfFromParentAndCleanup();
    switch (entry) {
        case kExpressionEntry:
            return onSelectImageClicked();
        case kPartnerEntry:
            callScript("showDisplayPartnerWnd");
            return;
        case kItemEntry:
            return openBagPicker();
        default:
            return showMessage(languageText(kEntryNotOpenKey));
    }
}

void ChatController::onSelectImageClicked() {
    VLWindow* panel = addPanel(kExpressionPanel, 0);
    if (!panel) return;
    panel->setCloseButtonVisibled(false);
    const engine::Size size = getNodeContentSize(panel);
    // Order -1 puts the frame behind the layout's own widgets.
    panel->addChild(makeFramedPanel({size.width, size.height - 40}, EnumFrameTypeLine), -1);

    auto* pages = findWidget<VLTableBox>(panel, "1");
    const VLTable* table = pages ? pages->getTableByIndex(0) : nullptr;
    // Stays 0 without a table, which keeps the loop from running and dividing by zero.
    const unsigned columns = table ? table->getNumberOfColumns() : 0;
    for (unsigned number = 0; columns > 0 && number < kExpressionCount; ++number) {
        // Fills row by row: with 7 columns, number 9 goes to row 1, column 2. The first missing
        // cell or sheet ends the filling, and the buttons made so far stay.
        VLTableCell* cell = table->cellForRowAndColumn(number / columns, number % columns);
        VLButton* button = cell ? makeExpressionButton(number) : nullptr;
        if (!button) return;
        button->setSelectorOnButtonClicked({this, &ChatController::onImageSelected});
        addWidget(cell, button, {.position = middleOf(cell)});
    }
}

void ChatController::onImageSelected(VLNode* button) {
    // The tag is the expression's number. It is read before the panel goes, as the button lies in
    // that panel.
    insertCode('b', button->getTag());
    removeChild(kExpressionPanel);
}

void ChatController::onSelectExpressionClicked() {
    showMessage(languageText(kNotOpenYetKey));
}

void ChatController::onSelectFontClicked(VLNode* button) {
    removeMenuOf(button);
    VLWindow* panel = addPanel(kColorPanel, kPanelZOrder);
    if (!panel) return;
    panel->setTitle(languageText("str0070"));
    auto* palette = findWidget<VLDragNode>(panel, "1");
    setPanelFrame(palette, EnumFrameTypeLine);
    stretchHorizontally(findWidget(palette, "2"), 2.6F);
    constexpr int kPerRow = 5;
    for (int digit = 0; const engine::Color color : kPickerColors) {
        VLButton* swatch = VLButton::button();
        swatch->setBackgroundColor(color);
        setNodeContentSize(swatch, {45, 45});
        swatch->setSelectorOnButtonClicked({this, &ChatController::onClickColor});
        // Digits 0 to 4 make the upper row and 5 to 9 the lower one: digit 7 stands at x = 27 + 48
        // * 2 = 123, y = 20.
        const engine::Point position{27 + 48 * static_cast<float>(digit % kPerRow),
                                     digit < kPerRow ? 68.0F : 20.0F};
        // The tag is the digit itself, and is counted up last, after the position has used it.
        addWidget(palette, swatch, {.position = position, .anchor = kLowerLeft, .tag = digit++});
    }
}

void ChatController::onClickColor(VLNode* button) {
    pickColor(button->getTag());
}

void ChatController::onListBoxItemSelected(VLListBox* list, VLNode* item, unsigned index) {
    // The row's index counts as the colour's digit, so rows must follow the order of
    // kPickerColors.
    pickColor(static_cast<int>(index));
}

void ChatController::pickColor(int digit) {
    // Digit 2 gives "*2". The edit box doesn't show the prefix; sendChatMsg puts it before a line
    // as it is sent.
    chatCache().colorPrefix = VLString("*") + digit;
    removeChild(kColorPanel);
}

void ChatController::onChannelSetClicked(VLNode* button) {
    removeMenuOf(button);
    VLWindow* panel = addPanel(kSettingsPanel, kPanelZOrder);
    if (!panel) return;
    panel->setTitle(languageText("str6032"));
    setPanelFrame(findWidget<VLDragNode>(panel, "21"), EnumFrameTypeLine);
    stretchHorizontally(findWidget(panel, "22"), 1.77F);
    for (const char* path : {"2", "3", "4", "5", "6"})
        ::onClick(panel, path, {this, &ChatController::onChannelChoiceSetClicked});
    ::onClick(panel, "19", {this, &ChatController::onDefaultSetClicked});
    showChannelSet();
}

void ChatController::showChannelSet() {
    // The mark of a channel has the tag 14 plus its number, so channel 2 is shown by widget 16.
    constexpr int kFirstMarkTag = 14;
    if (!ChatProcessor::getChannelSet()) return;
    for (int channel = 0; channel < kChannelCount; ++channel) {
        const bool isClosed = chatCache().closed[channel];
        // Some of these tags belong to a button and to frames.
        auto* mark = findWidget<VLImage>(child(kSettingsPanel), VLString(kFirstMarkTag + channel).c_str());
        if (mark)
            mark->setImage(uiImagePath(isClosed ? "img/channelSetClose.png" : "img/channelSetOpen.png"));
    }
}

void ChatController::onChannelChoiceSetClicked() {
    // Each of the five settings buttons switches the system channel, as does the switch button of
    // the world channel. From there the settings panel may not be open, hence the check at the
    // end.
    bool& isClosed = chatCache().closed[kSystemChannel];
    isClosed = !isClosed;
    ChatProcessor::saveChannelSet();
    showSystemSwitch();
    if (child(kSettingsPanel)) showChannelSet();
}

void ChatController::onDefaultSetClicked() {
    // Opens all channels again. The flags are saved before the switch button and the marks are
    // redrawn from them.
    chatCache().closed = {};
    ChatProcessor::saveChannelSet();
    showSystemSwitch();
    showChannelSet();
}

void ChatController::onClickSelectChannel() {
    // The frame is 192 high and holds six rows of 32, with channel 2 at y = 64.
    VLWindow* popUp = makePopUp({23, 51, 100, 192});
    if (!popUp) return;
    for (int channel = kAllChannels; channel <= kGmChannel; ++channel) {
        VLButton* button = VLButton::button(EnumBtnTypeForm);
        setButtonTitle(button, chatCache().getChannelFullName(channel));
        setNodeContentSize(button, {90, 32});
        button->setSelectorOnButtonClicked({this, &ChatController::onClickChannelButton});
        addWidget(popUp, button,
                  {.position = {0, 32 * static_cast<float>(channel)}, .anchor = kLowerLeft, .tag = channel});
    }
    getWindow()->addChild(popUp);
}
