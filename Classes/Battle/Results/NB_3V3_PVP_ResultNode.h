#pragma once

#include "Battle/Results/StampBanner.h"

// The banner of a won or lost bout. When it ends, the server hears that this client is ready for the next.
class NB_3V3_PVP_ResultNode : public StampBanner {
public:
    static NB_3V3_PVP_ResultNode* newBattle_3V3_PVP_ResultNode(bool won);

protected:
    void onEnded() override;
};
