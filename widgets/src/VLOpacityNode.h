#pragma once

#include "VLNode.h"

namespace VLEngine {

// A coloured area that can fade.
class VLOpacityNode : public VLNode {
public:
    static VLOpacityNode* node() { return engine::make<VLOpacityNode>(); }

    void setOpacity(std::uint8_t opacity) override;
};

}  // namespace VLEngine
