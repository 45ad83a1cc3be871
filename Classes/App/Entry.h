#pragma once

#include "engine/Geometry.h"

// Returns the size in points for which the game lays itself out on a surface of this size in pixels: the same
// shape, and one of a few heights.
engine::Size designSize(int surfaceWidth, int surfaceHeight);
