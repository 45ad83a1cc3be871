#pragma once

#include "Protocol/MoneyTreeRecords.h"
#include "UI/SmallWindow.h"

namespace VLEngine {
class VLPageScrollBox;
}

// The sowing window: the seed's quality and yield, and a page for each partner who can sow it.
class PlantNode : public SmallWindow {
public:
    // Returns null, and tells the player, when the hero has no partner. A batch sows all fields.
    static PlantNode* newPlantNode(int kind, unsigned char field, bool batch) {
        return engine::make<PlantNode>(kind, field, batch);
    }

    using SmallWindow::init;
    bool init(int kind, unsigned char field, bool batch);
    // Both ignore a record of an unknown kind of seed.
    void setSeedInfo(const __SeedInfo__& seed);
    void setBatchInfo(const __BatchSeedInfo__& batch);

private:
    using Label = engine::Weak<VLEngine::VLLabel>;

    VLEngine::VLLabel* addText(const char* text, engine::Point position,
                               engine::Color color = engine::kWhite);
    void addQualitySteps();
    void createBatch();
    bool createBox();
    void showSeed(int quality, const char* captionKey, unsigned value);
    void onClickRefresh();
    void onClickFull();
    void onClickOK();

    engine::Weak<VLEngine::VLPageScrollBox> pages_;
    std::vector<unsigned> partnerIds_;  // by page
    Label quality_;
    Label caption_;
    Label value_;
    Label count_;
    Label secondValue_;
    engine::Weak<VLEngine::VLImage> qualityFrame_;
    float stepWidth_ = 0;  // design units
    int kind_ = 0;
    int field_ = 0;
    bool isBatch_ = false;
};
