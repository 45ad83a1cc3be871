#pragma once

#include "Protocol/ActivityRecords.h"
#include "VLNode.h"

namespace VLEngine {
class VLListBox;
}

// What the assistant's pages of campaigns and of activities share: a list whose rows are tagged with ids.
// Rows are only ever added, so a record whose id is listed changes nothing.
class ActivityListNode : public VLEngine::VLNode {
public:
    // Returns false when the layout is missing.
    bool init() override;

protected:
    VLEngine::VLListBox* list() const;

private:
    engine::Weak<VLNode> panel_;
};

// The guild's campaigns.
class PartyActivityNode : public ActivityListNode {
public:
    static PartyActivityNode* newPartyActivityNode() { return engine::make<PartyActivityNode>(); }
    void refreshPartyActivityInfo(VLEngine::VLDataTransStream& message);

private:
    VLNode* createListItemNode(const st_Sociaty_Campaign_Single& campaign);
    void sendJoinMsg(VLNode* button);
};

// The activities of the whole world. The player joins one, or lets a substitute take part.
class WorldActivityNode : public ActivityListNode {
public:
    static WorldActivityNode* newWorldActivityNode() { return engine::make<WorldActivityNode>(); }
    void refreshWorldActivityInfo(VLEngine::VLDataTransStream& message);
    void refreshSubstitueButton(VLEngine::VLDataTransStream& message);

private:
    VLNode* createListItemNode(const st_World_Activity_Single& activity);
    void sendJoinMsg(VLNode* control);
};
