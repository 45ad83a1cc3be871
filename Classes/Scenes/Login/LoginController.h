#pragma once

#include "Scenes/Login/LoginPage.h"
#include "UI/menuList.h"

// The window after a refused login: start again, or switch the server. The shell asks for account and
// password, so the two fields of the layout stay hidden.
class LoginController : public LoginPage, public StringListDelegate {
public:
    static LoginController* newLoginController() { return engine::make<LoginController>(); }

    bool init();
    void onPushEnded() override;
    void onBackToSelf() override;
    void onStringListSelected(menuList* menu, int index, const char* text) override;

private:
    void setUpButtons();
    bool setUpAccountWidgets();
    bool fitToScreen();
    void getUserInfoToShow();

    void onOtherCmpSwitchGameBntClick();
    void onOtherCmpStartGameBntClick();
    void onForgottenPasswordClicked();
    void onClickClose();
};
