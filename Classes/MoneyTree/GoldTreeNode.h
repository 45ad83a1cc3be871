#pragma once

#include "VLDragNode.h"

// A coin that falls from the money tree. When it has landed, it asks for the harvest of its field.
class GoldTreeNode : public VLEngine::VLDragNode {
public:
    // Adds the coin to the open window. Returns null without that window, and for a quality outside 1 to 5.
    static GoldTreeNode* newGoldTreeNode(unsigned char field, int quality) {
        return engine::make<GoldTreeNode>(field, quality);
    }

    using VLDragNode::init;
    bool init(unsigned char field, int quality);
    void startShow();

private:
    void onMoveEnd();
    void onHarvingEnd();

    unsigned char field_ = 0;
};
