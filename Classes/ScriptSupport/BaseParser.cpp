/*
 * Reads the fixed head of a window element field by field, so the order of the reads is the file
 * format.
 */
#include "ScriptSupport/BaseParser.h"

#include <cstdint>

BaseParser BaseParser::LoadBaseData(unsigned baseId, int uiType, VLEngine::VLInputStream& file) {
    constexpr int kIdsInGroup = 1000;
    constexpr int kVisibleFlag = 8;
    // Base id 1007023 gives group 1007000, and a stored neighbour 5 then becomes 1007005.
    const int group = static_cast<int>(baseId % kMaxIds) / kIdsInGroup * kIdsInGroup;

    BaseParser base;
    base.uiType = uiType;
    // Only the low byte counts: a stored -1 becomes group + 255, not kNone.
    for (int* neighbour : {&base.leftID, &base.rightID, &base.upID, &base.downID})
        *neighbour = group + static_cast<std::uint8_t>(file.readShort());
    base.lTopX = file.readShort();
    base.lTopY = file.readShort();
    base.width = static_cast<std::uint16_t>(file.readShort());
    base.height = static_cast<std::uint16_t>(file.readShort());
    base.txtColor = file.readInt();
    base.referenceIndex = file.readInt();
    base.uiMode = static_cast<std::uint16_t>(file.readShort());
    base.visible = (file.readByte() & kVisibleFlag) != 0;
    return base;
}
