#pragma once

#include "Update/UpdateDialog.h"

// Shows a marked-up notice of the update server. Without captions it has no button, and stays until its scene
// ends.
class CheckUpdateWnd : public UpdateDialog {
public:
    static CheckUpdateWnd* newUpDateConfirmationWnd(const char* captions, const char* message) {
        return engine::make<CheckUpdateWnd>(&CheckUpdateWnd::initWithTexts, captions, message);
    }
    bool initWithTexts(const char* captions, const char* message);

private:
    void onClickReturn(VLEngine::VLButton* button) override;
};
