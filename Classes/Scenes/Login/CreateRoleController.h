#pragma once

#include "Protocol/LoginRecords.h"
#include "Scenes/Login/LoginPage.h"

// Lets a player who has no role on the server choose one of six, and name it.
class CreateRoleController : public LoginPage {
public:
    static CreateRoleController* create(const NewRoleName& proposal) {
        return engine::make<CreateRoleController>(proposal);
    }

    bool init(const NewRoleName& proposal);
    void onPushEnded() override;
    void onBackToSelf() override;

    // Takes a name that the server proposes; an empty one leaves the field as it is.
    void setNewRoleInfo(const NewRoleName& proposal);

private:
    void addRoleButtons();
    void setUpButtons();

    // Roles are numbered from 1, like their buttons.
    void selectRole(int number);
    void slideInNamePlate(const char* image);
    void markRole(int number, const char* image);
    void actionMoveEnd();

    void onClickedSelectRole(VLEngine::VLButton* button) { selectRole(button->getTag()); }
    void onRandNameClicked();
    void onClickedStartGame();
    void onClickedBack();

    int role_ = 2;
};
