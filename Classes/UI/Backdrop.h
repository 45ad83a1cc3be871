#pragma once

#include "VLNode.h"
#include "engine/Director.h"

// The title picture, which lies behind the update and the login.
inline constexpr const char* kTitleBackdrop = "imgBK/img0004.jp";

// Scales a widget to the size of the screen, whatever its shape. Does nothing for null or an empty widget.
inline void scaleToScreen(VLEngine::VLNode* widget) {
    const engine::Size size = widget ? widget->getContentSize() : engine::Size{};
    if (size.width <= 0 || size.height <= 0) return;
    const engine::Size screen = engine::director()->windowSize();
    widget->setScale(screen.width / size.width, screen.height / size.height);
}
