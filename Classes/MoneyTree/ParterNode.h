#pragma once

#include "VLDragNode.h"

struct _Parter_Data;

// A page of the sowing window: face, name, level and attributes of one partner.
class ParterNode : public VLEngine::VLDragNode {
public:
    // Returns null without a map or without the layout.
    static ParterNode* newParterNode(const _Parter_Data& partner) {
        return engine::make<ParterNode>(partner);
    }

    using VLDragNode::init;
    bool init(const _Parter_Data& partner);
    // Shows on which sides there are further pages.
    void addArrows(bool left, bool right);
};
