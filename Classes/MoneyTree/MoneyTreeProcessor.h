#pragma once

#include "engine/Object.h"
#include "engine/Singleton.h"

namespace VLEngine {
class VLDataTransStream;
}

// The messages of the money tree, a farm of eight fields. The state of the fields lives in its window.
class MoneyTreeProcessor : public engine::Object, public engine::Singleton<MoneyTreeProcessor> {
public:
    MoneyTreeProcessor();
    ~MoneyTreeProcessor() override;

    void processMoneyTreeCmd(VLEngine::VLDataTransStream& message);

    // All but sendBuySeed() show the waiting indicator. The reply to the first one opens the window.
    void sendRequestField();
    void sendOpenField();
    void sendUplevelField();
    void sendResetField(int field);
    void sendHarvest(unsigned char field);
    void sendBuySeed();
    void sendRequestSeedInfo(unsigned char field, unsigned char kind);
    // Mode 0 draws a new quality, mode 1 takes the best one.
    void sendRefreshSeedQuality(int field, int kind, int mode);
    void sendSowSeed(unsigned int partner, int field, int kind);
    void sendOpenBatchWnd(unsigned char kind);
    void sendBatchSowSeed(unsigned int partner, int kind);
};
