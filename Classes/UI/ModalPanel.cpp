/*
 * Gives panels a frame in the middle of the screen, captioned buttons and their handling of
 * touches. A tap begins in touchesBegan(), which remembers one finger, and ends in touchesEnded(),
 * which calls onTapped() if that finger is among those lifted. Emptying the set of touches is what
 * keeps them from the nodes below.
 */
#include "UI/ModalPanel.h"

#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "UI/Build.h"
#include "UI/FittingText.h"
#include "UI/Palette.h"
#include "VLButton.h"
#include "engine/Director.h"

using VLEngine::VLButton;

namespace {

// The finger that came down last while a panel was open. Only that one taps: another may steer or rest. All
// panels share it, since a boss's ranking is replaced by a new panel every second, also during a tap.
engine::Weak<engine::Touch> tappingFinger;

}  // namespace

bool ModalPanel::init() {
    if (!VLDragNode::init()) return false;
    setFrameType(VLEngine::EnumFrameTypeLine);
    setFrameVisibled(true);
    setIsTouchEnabled(true);
    moveToCenter();
    return true;
}

void ModalPanel::moveToCenter() {
    centerOnScreen(this);
}

VLButton* ModalPanel::addButton(const char* textKey, const VLEngine::VLEvent<VLButton>::Native& clicked,
                                int skin) {
    VLButton* button = VLButton::button(skin);
    // The size must be set before the caption, whose font is fitted to the button's width.
    setNodeContentSize(button, kButtonSize);
    setCaption(button, languageText(textKey));
    button->setSelectorOnButtonClicked(clicked);
    button->setIsVisible(false);
    addChild(button, kButtonZOrder);
    return button;
}

void ModalPanel::setCaption(VLButton* button, const char* text) {
    constexpr float kFontSize = 12;
    setCaption(button, text, kFontSize, Palette::yellow());
}

void ModalPanel::setCaption(VLButton* button, const char* text, float fontSize, engine::Color color) {
    constexpr float kEdges = 6;
    // A button 48 wide leaves 42 for its text.
    const float room = getNodeContentSize(button).width - kEdges;
    button->setTitle(text, getDefaultFontName(), fittingFontSize(text, fontSize, room), color);
}

void ModalPanel::touchesBegan(engine::TouchSet& touches) {
    if (!isShown() || touches.isEmpty()) return;
    tappingFinger = touches.first();
    touches.clear();
}

void ModalPanel::touchesMoved(engine::TouchSet& touches) {
    if (isShown()) touches.clear();
}

void ModalPanel::touchesEnded(engine::TouchSet& touches) {
    // A panel that has turned its touch off, as a closing message box does, no longer reports
    // taps.
    if (!getIsTouchEnabled() || !isShown()) return;
    const bool isTap = touches.contains(tappingFinger.get());
    const engine::Rect panel{{}, storedContentSize()};
    // The finger is used only after isTap has shown that it is in the set, so it can't be null
    // here.
    const bool isInside = isTap && panel.contains(tappingFinger->locationIn(*this));
    touches.clear();
    // This comes last because onTapped() may remove the panel, as MessageWindow's does.
    if (isTap) onTapped(isInside);
}
