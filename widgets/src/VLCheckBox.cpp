/*
 * Stores a tap's result and reports it, and paints the box, then its mark, then the caption, so
 * that later parts cover earlier ones.
 */
#include "VLCheckBox.h"

namespace VLEngine {

VLRuntimeClass VLCheckBox::classVLCheckBox("VLCheckBox", sizeof(VLCheckBox), &VLNode::classVLNode);

VLCheckBox* VLCheckBox::boxWithDescribe(const char* text, const char* font, float size, engine::Color color) {
    VLCheckBox* made = box();
    if (made) made->setDescribe(text, font, size, color);
    return made;
}

void VLCheckBox::setDescribe(const char* text, const char* font, float size, engine::Color color) {
    if (getDescribe() != text) ToggleWidget::setDescribe(text, font, size, color);
}

void VLCheckBox::onSelect(bool selected) {
    // The state changes before the callbacks run, so that they find the box already switched.
    setSelect(selected);
    clicked_(this, getTag(), selected ? 1 : 0);
}

void VLCheckBox::draw() {
    ToggleWidget::draw();
    drawBackgroundImage(engine::kWhite);
    drawSelectedImage(engine::kWhite);
    drawCaption();
}

}  // namespace VLEngine
