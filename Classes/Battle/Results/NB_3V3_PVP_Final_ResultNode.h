#pragma once

#include "VLNode.h"

namespace VLEngine {
class VLDataTransStream;
}

// The panel that closes a match of three against three: the result, and what it has changed.
class NB_3V3_PVP_Final_ResultNode : public VLEngine::VLNode {
public:
    static NB_3V3_PVP_Final_ResultNode* newBattle_3V3_PVP_Final_ResultNode() {
        return engine::make<NB_3V3_PVP_Final_ResultNode>();
    }
    bool init() override;
    // Reads a MatchResult. When it is cut short, the panel shows no result, and can still be left.
    void ShowResultNodeInfo(VLEngine::VLDataTransStream* message);

private:
    void InitUI();
    void ReturnBtnClick();
};
