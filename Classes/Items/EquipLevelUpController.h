#pragma once

#include "Protocol/ItemRecords.h"
#include "ScriptSupport/LayoutController.h"

// Shows what the next level of a piece of equipment costs, and lets the player pay with materials or premium
// money.
class EquipLevelUpController : public LayoutController {
public:
    static constexpr int kTag = 1006;

    static EquipLevelUpController* newEquipLevelUpController() {
        return engine::make<EquipLevelUpController>();
    }
    using LayoutController::init;
    bool init() { return initWithLayout(kTag); }

    void fillEquipLevelUpWindow(const __EquipLevUp_Info__& info);

private:
    void fillPayButton(const char* path, const char* captionKey, bool isActive);
    void placePayButtons();
    void fillMaterials();
    void onClickSureMadeBtn(VLEngine::VLNode* button);
    void onClickMaterialImageBtn(VLEngine::VLNode* button);

    __EquipLevUp_Info__ info_;
};
