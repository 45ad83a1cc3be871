#pragma once

#include "Protocol/ActivityRecords.h"
#include "VLNode.h"

// The assistant's first page: the player's figures with an award, and the daily tasks.
class DailyTaskNode : public VLEngine::VLNode {
public:
    // Returns null when a layout is missing.
    static DailyTaskNode* newDailyTaskNode() { return engine::make<DailyTaskNode>(); }
    bool init() override;

    void refreshPlayerInfoNode(VLEngine::VLDataTransStream& message);
    void refreshAwardInfo(VLEngine::VLDataTransStream& message);
    // Adds the tasks that are new, or updates those that are listed, as the message says.
    void refreshTaskInfoNode(VLEngine::VLDataTransStream& message);

private:
    bool createPlayerInfoNode();
    bool createTaskInfoNode();
    VLNode* makeRow(const st_Daily_Task_Info& task, float width);
    void onClickButton(VLNode* button);
    void onClickGetAward();

    engine::Weak<VLNode> playerPanel_;
    engine::Weak<VLNode> taskPanel_;
};
