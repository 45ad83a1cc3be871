#pragma once

#include "engine/Geometry.h"

// Anchors on a widget's edge. The one at its centre is kCenterAnchor, the default of UI/Build.h.
constexpr engine::Point kLowerLeft{0, 0};
constexpr engine::Point kLowerMiddle{0.5F, 0};
constexpr engine::Point kLowerRight{1, 0};
constexpr engine::Point kMiddleLeft{0, 0.5F};
constexpr engine::Point kMiddleRight{1, 0.5F};
constexpr engine::Point kUpperLeft{0, 1};
constexpr engine::Point kUpperMiddle{0.5F, 1};
constexpr engine::Point kUpperRight{1, 1};
