#include "gallery/Page.h"

#include "vlengine/VLDraw.h"

using namespace VLEngine;

namespace gallery {

void Page::draw() {
    Panel::draw();
    // Below the heading.
    const float y = kPageSize.height - 102;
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
