/*
 * Builds and restyles the panels and buttons of windows through plain VLNode pointers. The
 * functions that need a certain widget find out its type with a dynamic_cast, which also gives
 * null for a null pointer, so a single test covers both cases. The two makers create a widget and
 * then use the same setters on it that callers use on existing ones.
 */
#include "UI/Panels.h"

#include "DesignUnits.h"
#include "UI/Anchors.h"
#include "VLLabel.h"

using namespace VLEngine;

void setPanelFrame(VLNode* panel, int type, bool visible) {
    auto* framed = dynamic_cast<VLDragNode*>(panel);
    if (!framed) return;
    framed->setFrameType(static_cast<unsigned char>(type));
    framed->setFrameVisibled(visible);
}

VLDragNode* makeFramedPanel(engine::Size size, int frameType) {
    VLDragNode* panel = VLDragNode::node();
    panel->setDragEnabled(false);
    // The frame is visible through the default argument of setPanelFrame().
    setPanelFrame(panel, frameType);
    setNodeContentSize(panel, size);
    return panel;
}

void stretchHorizontally(VLNode* widget, float factor) {
    // Passes the present vertical scale back, so that only the width changes.
    if (widget) widget->setScale(factor, widget->getScaleY());
}

void addCentered(VLNode* parent, VLNode* child) {
    if (!parent || !child) return;
    child->setAnchorPoint(kCenterAnchor);
    // The middle is worked out once, from the parent's present size. Set that size before the
    // call, because a later change doesn't move the child.
    child->setPosition(parent->getContentSize().middle());
    parent->addChild(child);
}

void setTitleImage(VLNode* button, const char* image) {
    auto* titled = dynamic_cast<VLButton*>(button);
    const char* file = titled ? uiImagePath(image) : nullptr;
    // Without a file the button keeps the title it had.
    if (file) titled->setTitle(file);
}

void setTitleText(VLNode* button, const char* text, float fontSize, engine::Color color) {
    if (auto* titled = dynamic_cast<VLButton*>(button))
        titled->setTitle(text, getDefaultFontName(), getFontSize(fontSize), color);
}

VLButton* makeTextButton(const char* title, float fontSize, engine::Size size,
                         const engine::Callback<VLButton*>& clicked) {
    VLButton* button = VLButton::button(EnumBtnType9Atlas);
    // Passes no colour, so the title gets VLButton::kTitleColor.
    setTitleText(button, title, fontSize);
    setNodeContentSize(button, size);
    button->setSelectorOnButtonClicked(clicked);
    return button;
}

void darkenButton(VLNode* button) {
    if (auto* skinned = dynamic_cast<VLButton*>(button)) skinned->setButtonType(EnumBtnTypeAsh);
}

void setLabelColor(VLNode* label, engine::Color color) {
    if (dynamic_cast<VLLabel*>(label)) label->setColor(color);
}
