/*
 * Draws a dark ground with a frame from the toolkit over it. The frame's picture and its .ini file
 * share one name, and init fails if no frame comes of them, so draw can use frame_ unchecked.
 */
#include "gallery/Panel.h"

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

bool Panel::init(engine::Size size, const char* frame) {
    if (!VLNode::init()) return false;
    setContentSize(size);
    const std::string name = std::string("kernal/") + frame;
    frame_ = VLPoint9Atlas::atlas(VLAnimationHelp::getRealUIResourcePath((name + ".png").c_str()),
                                  VLAnimationHelp::getRealUIResourcePath((name + ".ini").c_str()));
    if (!frame_) return false;
    const float pixels = engine::director()->contentScaleFactor();
    // The rectangle is in pixels and starts at the top: 200 by 100 at scale 2 gives (0, 200) and
    // 400 by 200.
    frame_->setRect({0, size.height * pixels}, size * pixels);
    return true;
}

void Panel::draw() {
    const engine::Size size = getContentSize();
    VLDraw::drawRecttangle({{kEdge, kEdge}, {size.width - 2 * kEdge, size.height - 2 * kEdge}}, kGround);
    frame_->draw();
}

}  // namespace gallery
