#include "gallery/Page.h"

#include "VLAnimationHelp.h"
#include "engine/Director.h"
#include "vlengine/VLDraw.h"

using namespace VLEngine;

namespace gallery {

namespace {

// Below the frame, which lets some of it through.
constexpr engine::Color kGround{24, 18, 14, 220};
constexpr float kEdge = 4;

}  // namespace

bool Page::init() {
    if (!VLNode::init()) return false;
    setContentSize(kPageSize);
    const auto* picture = VLAnimationHelp::getRealUIResourcePath("kernal/Regional-frame.png");
    const auto* edges = VLAnimationHelp::getRealUIResourcePath("kernal/Regional-frame.ini");
    frame_ = VLPoint9Atlas::atlas(picture, edges);
    if (!frame_) return false;
    const float pixels = engine::director()->contentScaleFactor();
    frame_->setRect({0, kPageSize.height * pixels}, kPageSize * pixels);
    return true;
}

void Page::draw() {
    VLNode::draw();
    VLDraw::drawRecttangle({{kEdge, kEdge}, {kPageSize.width - 2 * kEdge, kPageSize.height - 2 * kEdge}},
                           kGround);
    frame_->draw();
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
