#pragma once

#include "Scenes/Login/LoginPage.h"

// The text that the home page shows when it opens after a return from the game.
inline VLEngine::VLString returnMainMSG;

// What the shell shows when the device goes offline.
const char* getOfflinePromptMSG();

// The login scene's first page: the start button, the last server and the saved account.
class LoginHomePage : public LoginPage {
public:
    static LoginHomePage* newLoginHomePage() { return engine::make<LoginHomePage>(); }

    // These log in, or ask for the server list, with an account that the shell gives.
    static void OnLoginGame(const char* account, const char* password, int serverIndex);
    static void RequestSwitchServerList(const char* account, const char* password, int serverIndex);

    LoginHomePage();
    bool init();
    void onPushEnded() override;
    void onBackToSelf() override;

private:
    void addBackground();
    void placeStartButtonAndLogo();
    void placeServerButton();
    void addLabels();
    void addLegalButtons();
    void makeRoomForAgreement();
    void addOpeningEffect();

    void getUserInfoToShow();
    void showAccount();

    void onOtherCmpStartGameBntClick();
    void onClickedPlay();
    void onButtonChangeAccountClicked();
    void onClickedAgreement();
    void onClickedAge();
};
