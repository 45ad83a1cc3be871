#pragma once

#include "Protocol/MoneyTreeRecords.h"
#include "ScriptSupport/LayoutController.h"

namespace VLEngine {
class VLLabel;
}
class MoneyNode;
class PlantNode;
class TreeNode;

// The money tree's window: eight fields, the hero's money and seeds, and the small windows for sowing.
class MoneyTreeController : public LayoutController {
public:
    using Stream = VLEngine::VLDataTransStream;
    using VLNode = VLEngine::VLNode;

    static MoneyTreeController* newMoneyTreeController() { return engine::make<MoneyTreeController>(); }
    // Returns the controller of the open window, or null.
    static MoneyTreeController* open();

    bool init();
    void onPushEnded() override;
    void onPopBegan() override;

    // Both read a FieldList; the second one animates what has changed.
    void fillField(Stream& message);
    void upDateField(Stream& message);
    // Both open the sowing window, or update the open one.
    void setSeedInfo(Stream& message);
    void setBatchInfo(Stream& message);
    // Puts a count-down over a field.
    void setCoolTime(unsigned char field, unsigned char seconds);
    void updateMoney();

    // Lets the player choose the kind of seed, for one field or for all.
    void showChosePlant(unsigned char field, bool batch);
    void onClickPlant(unsigned int partner, bool batch);
    void onClickHarvest(VLNode* node);

private:
    void addSeedPanel();
    void applyFields(Stream& message, void (TreeNode::*apply)(const __FieldInfo__&));
    void startCountDown(unsigned seconds);
    PlantNode* plantWindow() const;
    void addPlantWindow(PlantNode* window);
    void onClickChose(VLNode* button);
    void onClickUpLevelField();
    void onClickBuyMoneySeed();
    void onClickBatchSowSeed() { showChosePlant(0, true); }
    void onTimeCountEnd();
    // The guide follows the player into and out of the seed chooser (2) and the sowing window (1).
    void beanWndEnter2();
    void beanWndExit2();
    void beanWndEnter1();
    void beanWndExit1();

    engine::Weak<VLEngine::VLLabel> seedLabel_;
    engine::Weak<MoneyNode> money_;
    unsigned char selectedField_ = 0;  // 0 for all
    unsigned char seedKind_ = 0;
    bool sowsAll_ = false;
};
