#include "UI/ModalPanel.h"

#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "UI/Build.h"
#include "UI/FittingText.h"
#include "UI/Palette.h"
#include "VLButton.h"
#include "engine/Director.h"

using VLEngine::VLButton;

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
    const float room = getNodeContentSize(button).width - kEdges;
    button->setTitle(text, getDefaultFontName(), fittingFontSize(text, fontSize, room), color);
}

void ModalPanel::touchesBegan(engine::TouchSet& touches) {
    if (isShown()) touches.clear();
}

void ModalPanel::touchesEnded(engine::TouchSet& touches) {
    if (touches.isEmpty() || !getIsTouchEnabled() || !isShown()) return;
    const engine::Rect panel{{}, storedContentSize()};
    const bool isInside = panel.contains(touches.first()->locationIn(*this));
    touches.clear();
    onTapped(isInside);
}
