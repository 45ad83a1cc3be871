/*
 * Gives the gallery's pages their common look and the helpers that build their contents.
 * Page::init sets the size and the frame, so a derived page calls it before it adds anything. The
 * helpers place a widget, style it, add it to the page and return it for further settings.
 */
#include "gallery/Page.h"

#include "vlengine/VLDraw.h"

using namespace VLEngine;

namespace gallery {

namespace {

void setFrame(VLDragNode* sheet, unsigned char type, engine::Size size) {
    sheet->setContentSize(size);
    sheet->setFrameType(type);
    sheet->setFrameVisibled(true);
}

}  // namespace

VLDragNode* framed(unsigned char frameType, engine::Size size) {
    VLDragNode* sheet = VLDragNode::node();
    setFrame(sheet, frameType, size);
    return sheet;
}

void frameField(VLEdit& field) {
    // The text begins at the field's very edge.
    constexpr engine::Point kMargin{12, 4};
    const engine::Point place = field.getPosition();
    const engine::Size size = field.getContentSize();
    // The field must already have a parent, as the frame becomes its sibling there.
    engine::Node& parent = *field.getParent();
    static_cast<VLNode&>(parent).addChild(placed(framed(EnumFrameTypeListInput, size), place));
    // The frame was added after the field and would cover it, so the field is put behind it in the
    // order again, with its z unchanged.
    parent.reorderChild(&field, field.getZOrder());
    // Uses the place and size read before the change: a field of 290 by 44 at (40, 370) moves to
    // (52, 374) and shrinks to 266 by 36.
    field.setPosition(place + kMargin);
    field.setContentSize({size.width - 2 * kMargin.x, size.height - 2 * kMargin.y});
    field.setBottomColor({0, 0, 0, 0});
    field.setFontColor(kCream);
}

bool Page::init() {
    if (!VLDragNode::init()) return false;
    setFrame(this, EnumFrameTypeListRegional, kPageSize);
    return true;
}

void Page::draw() {
    // Within the frame's round corners.
    VLDraw::drawRecttangle({2, 2, kPageSize.width - 4, kPageSize.height - 4}, {24, 18, 14, 220});
    // Comes after the dark ground, which would otherwise be painted over the frame.
    VLDragNode::draw();
    // Below the heading.
    const float y = kPageSize.height - 102;
    // At y = 540 - 102 = 438, just below the explanation, which is placed at 452.
    VLDraw::drawLine({30, y}, {kPageSize.width - 30, y}, 1, {240, 214, 158, 70});
}

void Page::addHeading(const char* title, const char* explanation) {
    addText(title, {30, kPageSize.height - 58}, 30, kGold);
    addText(explanation, {30, kPageSize.height - 88}, 17);
}

VLLabel* Page::addText(const char* text, engine::Point place, float size, engine::Color color) {
    VLLabel* label = placed(VLLabel::labelWithStringFont(text, "", size), place);
    label->setColor(color);
    addChild(label);
    return label;
}

VLButton* Page::addButton(const char* title, const engine::Rect& place,
                          const VLEvent<VLButton>::Native& clicked) {
    VLButton* button = placed(VLButton::button(EnumBtnType9Atlas), place.origin);
    button->setContentSize(place.size);
    button->setTitle(title, "", 20);
    button->setSelectorOnButtonClicked(clicked);
    addChild(button);
    return button;
}

}  // namespace gallery
