/*
 * Builds on LoginPage for the keyboard and touch handling, and adds two fields whose contents are
 * read when the register button is pressed.
 */
#pragma once

#include "Scenes/Login/LoginPage.h"

// Registers a new account with a name and a password.
class QuickRegisterController : public LoginPage {
public:
    static QuickRegisterController* newQuickRegisterController() {
        return engine::make<QuickRegisterController>();
    }

    bool init();
    void onPushEnded() override;
    void onBackToSelf() override;
    void onEditBeginInput(VLEngine::VLEdit* field) override;

private:
    VLEngine::VLEdit* addField(const char* placeholderKey, float y, unsigned maxLength);
    void onClickedQuickRegMsg();

    // Kept as members because the button's handler and the keyboard callback need them after init.
    engine::Ref<VLEngine::VLEdit> account_;
    engine::Ref<VLEngine::VLEdit> password_;
};
