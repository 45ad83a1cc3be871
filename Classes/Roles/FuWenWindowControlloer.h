#pragma once

#include "Items/DragExchange.h"
#include "ScriptSupport/LayoutController.h"

// The rune window: the rune bag beside the roles' rune slots, or beside the rune shop.
class FuWenWindowControlloer : public LayoutController, public DragExchange {
public:
    static FuWenWindowControlloer* newFuWenWindowControlloer() {
        return engine::make<FuWenWindowControlloer>();
    }
    using LayoutController::init;
    bool init();

    void showFuWenShop();
    void showRoleFuWen() { setShopVisible(false); }

private:
    bool accepts(const Item& item) const override;
    void crateBag();
    void setShopVisible(bool visible);

    engine::Weak<VLEngine::VLNode> shop_;
};
