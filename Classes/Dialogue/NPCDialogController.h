#pragma once

#include "ScriptSupport/LayoutController.h"
#include "VLListBox.h"

// Shows the dialogue that NPCDialogProcess holds: portrait, title, text, and a row for each option.
class NPCDialogController : public LayoutController, public VLEngine::VLListBoxDelegate {
public:
    static NPCDialogController* newNPCDialogController() { return engine::make<NPCDialogController>(); }

    bool init();
    // Reads the dialogue again.
    void setDialogInfo();

    void onPushEnded() override;
    void onPopBegan() override;
    // Locks the list until the dialogue changes, so that a second tap sends no second answer.
    void onListBoxItemSelected(VLEngine::VLListBox* list, VLEngine::VLNode* item, unsigned index) override;
};
