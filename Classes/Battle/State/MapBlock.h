#pragma once

#include <cstdint>

// A battle is fought from left to right, one block of the map after the other.
struct __stMapBlockInfo__ {
    enum State : std::uint32_t { None = 0, Scrolling = 1, Open = 2 };
    // In map pixels.
    struct Widths {
        float cell = 0;
        float map = 0;
        float screen = 0;
    };

    State nState = None;
    std::uint16_t usLeft = 0;  // where fighters may walk, in map pixels
    std::uint16_t usRight = 0;
    std::uint16_t usCutIndex = 0;
    std::uint16_t usLastCutIndex = 0;
    std::uint16_t usCellStep = 0;  // from the start of one block to that of the next
    std::uint16_t usCellWidth = 0;

    bool isLast() const { return usCutIndex == usLastCutIndex; }
    // Sets the edges of block usCutIndex, at least one screen apart where the map is wide enough.
    void placeEdges(const Widths& widths);
};
