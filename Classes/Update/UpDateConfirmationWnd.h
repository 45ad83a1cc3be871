#pragma once

#include "Update/UpdateDialog.h"

// Asks the player about the update, with one to three buttons.
class UpDateConfirmationWnd : public UpdateDialog {
public:
    static UpDateConfirmationWnd* newUpDateConfirmationWnd(const char* captions, const char* message) {
        return engine::make<UpDateConfirmationWnd>(&UpDateConfirmationWnd::initWithTexts, captions, message);
    }
    bool initWithTexts(const char* captions, const char* message);

    void setTitleImg(const char* image);
    // The callback gets the window, whose tag is then the number of the button.
    void setBtnSelector(const Callback& callback) { chosen_ = callback; }

private:
    void onClickReturn(VLEngine::VLButton* button) override;

    Callback chosen_;
};
