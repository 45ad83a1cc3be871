#pragma once

#include "ScriptSupport/LayoutController.h"
#include "VLMultiPage.h"

namespace VLEngine {
class VLDataTransStream;
}
class DailyTaskNode;
class PartyActivityNode;
class WorldActivityNode;

// The assistant: daily tasks, guild campaigns and world activities on three pages. Each page asks the server
// for its content once, when it is first shown.
class AssistantController : public LayoutController, public VLEngine::VLMultiPageDelegate {
public:
    using Stream = VLEngine::VLDataTransStream;

    static AssistantController* newAssistantController() { return engine::make<AssistantController>(); }

    bool init();
    void setSelectPageWithIndex(unsigned index);
    void onPageSelected(VLEngine::VLMultiPage* pages, int index) override;
    void onPushEnded() override;
    void onPopBegan() override;
    void onRemovBegan() override { onPopBegan(); }

    // Each reads a reply from after its sub-command.
    void setDailyTaskInfo(Stream& message);
    void setPlayerInfo(Stream& message);
    void setAwardInfo(Stream& message);
    void setPartyActivityInfo(Stream& message);
    void setWorldActivityInfo(Stream& message);
    void changeWorldActivityButton(Stream& message);

private:
    void requestPage(int index);
    void processTribeCmd(Stream& message);

    engine::Weak<DailyTaskNode> dailyTasks_;
    engine::Weak<PartyActivityNode> campaigns_;
    engine::Weak<WorldActivityNode> worldActivities_;
};
