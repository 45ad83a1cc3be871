#include "Battle/State/MapBlock.h"

#include "Protocol/BattleReports.h"

#include <algorithm>

void __stMapBlockInfo__::placeEdges(const Widths& widths) {
    const float firstCell = static_cast<float>(usCellStep) * static_cast<float>(usCutIndex) + 1;
    usLeft = toWirePixels(std::min(firstCell * widths.cell, widths.map - widths.screen - widths.cell / 2));
    usRight = toWirePixels(std::min((firstCell + static_cast<float>(usCellWidth)) * widths.cell, widths.map));

    // A narrow block grows to the left, and to the right only where the map begins.
    const int screen = static_cast<int>(widths.screen);
    if (usRight - usLeft >= screen) return;
    usLeft = static_cast<std::uint16_t>(std::max(usRight - screen, 0));
    if (usLeft == 0) usRight = toWirePixels(std::min(widths.screen, widths.map));
}
