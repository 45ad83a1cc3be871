#pragma once

#include "vlengine/VLInputStream.h"

// What every element of an older window file has (see UIParser): its place, and its neighbours for players
// with keys instead of a touch screen.
struct BaseParser {
    static constexpr int kNone = -1;
    // Digits of an id from here on don't count.
    static constexpr int kMaxIds = 100'000'000;

    // Neighbours lie in the same thousand as the base id.
    static BaseParser LoadBaseData(unsigned baseId, int uiType, VLEngine::VLInputStream& file);

    int leftID = kNone;
    int rightID = kNone;
    int upID = kNone;
    int downID = kNone;
    int uiType = 0;
    // Design units, from the upper left corner of the screen.
    int lTopX = 0;
    int lTopY = 0;
    int width = 0;
    int height = 0;
    int txtColor = 0;
    int referenceIndex = kNone;
    int uiMode = 0;
    bool visible = false;
};
