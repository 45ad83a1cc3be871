/*
 * Fades a node by rewriting only the alpha of its background colour.
 */
#include "VLOpacityNode.h"

namespace VLEngine {

void VLOpacityNode::setOpacity(std::uint8_t opacity) {
    engine::Color color = getBackgroundColor();
    color.a = opacity;
    setBackgroundColor(color);
}

}  // namespace VLEngine
