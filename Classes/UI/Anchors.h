#pragma once

#include "engine/Geometry.h"

// Which point of a widget stands at its position.
constexpr engine::Point kLowerLeft{0, 0};
constexpr engine::Point kLowerMiddle{0.5F, 0};
constexpr engine::Point kLowerRight{1, 0};
constexpr engine::Point kMiddleLeft{0, 0.5F};
constexpr engine::Point kCenterAnchor{0.5F, 0.5F};
constexpr engine::Point kMiddleRight{1, 0.5F};
constexpr engine::Point kUpperLeft{0, 1};
constexpr engine::Point kUpperMiddle{0.5F, 1};
constexpr engine::Point kUpperRight{1, 1};
