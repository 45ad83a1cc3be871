#pragma once

#include "ScriptSupport/LayoutController.h"

class TarotBagNode;

// The tarot window. Its content is a TarotBagNode, which is made once the window has slid in.
class RoleStrengthenLifeCaseController : public LayoutController {
public:
    static RoleStrengthenLifeCaseController* newRoleStrengthenLifeCaseController() {
        return engine::make<RoleStrengthenLifeCaseController>();
    }
    using LayoutController::init;
    bool init();
    void onPushEnded() override;
    void onPopBegan() override;

    void refreshRoleBaseInfo();
    void refreshRoleLeave();
    void showTarotShop();
    void showTarotRole();

private:
    engine::Weak<TarotBagNode> panel_;
};
