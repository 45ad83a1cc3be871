/*
 * Makes labels, images, buttons and text boxes from measures in design units. The add functions
 * share one path: they create the widget and hand it to addWidget(), which anchors it, places it
 * and hangs it into the parent. Failure travels along that path as null, so callers can leave out
 * checks between the steps.
 */
#include "UI/Build.h"

#include "DesignUnits.h"
#include "VLAnimationHelp.h"
#include "VLTextBox.h"
#include "engine/Director.h"

using namespace VLEngine;

engine::Size screenSize() {
    // Goes by the horizontal scale for both sides: at a scale of 2, a window of 960 by 640 gives
    // 480 by 320.
    return engine::director()->windowSize() * (1 / uiScale().x);
}

const char* uiImagePath(const char* name) {
    return VLAnimationHelp::getRealUIResourcePath(name);
}

void centerOnScreen(VLNode* widget) {
    widget->setAnchorPoint(kCenterAnchor);
    // The window's size is already in points, so the position is set directly and not through
    // setNodePostion(). It is right for a parent whose origin is the corner of the screen.
    widget->setPosition(engine::director()->windowSize().middle());
}

void removeChildOf(engine::Node* parent, int tag) {
    if (parent) parent->removeChildByTag(tag, true);
}

void setShown(engine::Node* widget, bool visible) {
    if (widget) widget->setIsVisible(visible);
}

engine::Point middleOf(VLNode* widget) {
    return getNodeContentSize(widget).middle();
}

void addWidget(VLNode* parent, VLNode* child, const Placement& placement) {
    // Catches a widget that couldn't be made, which the functions below pass on unchecked.
    if (!parent || !child) return;
    child->setAnchorPoint(placement.anchor);
    setNodePostion(child, placement.position);
    // addChild() is given a tag in either case, so for -1 the child's own is handed back to it.
    parent->addChild(child, placement.zOrder, placement.tag == -1 ? child->getTag() : placement.tag);
}

VLTextBox* makeTextBox(engine::Size size, float fontSize) {
    const engine::Size points = sizeInPoints(size);
    // The box takes whole points; 120.5 becomes 120.
    return VLTextBox::boxWithWidthHeightFont(static_cast<unsigned>(points.width),
                                             static_cast<unsigned>(points.height), getDefaultFontName(),
                                             getFontSize(fontSize));
}

VLLabel* addLabel(VLNode* parent, const char* text, float fontSize, const Placement& placement,
                  engine::Color color) {
    VLLabel* label = VLLabel::labelWithStringFont(text, getDefaultFontName(), getFontSize(fontSize));
    if (label) label->setColor(color);
    addWidget(parent, label, placement);
    return label;
}

VLImage* addImage(VLNode* parent, const char* image, const Placement& placement) {
    VLImage* widget = VLImage::imageWithFile(uiImagePath(image));
    addWidget(parent, widget, placement);
    return widget;
}

VLImage* addImagePart(VLNode* parent, const char* image, const engine::Rect& part,
                      const Placement& placement) {
    VLImage* widget = VLImage::imageWithFile(uiImagePath(image), setRealRect(part));
    addWidget(parent, widget, placement);
    return widget;
}

VLButton* addButton(VLNode* parent, const char* image, const engine::Callback<VLButton*>& clicked,
                    const Placement& placement) {
    const char* file = uiImagePath(image);
    // The file is checked before the button is made, because the button is created without it and
    // would otherwise be added with no image.
    if (!file) return nullptr;
    VLButton* button = VLButton::button();
    button->setBackgroundImage(file);
    button->setSelectorOnButtonClicked(clicked);
    addWidget(parent, button, placement);
    return button;
}
