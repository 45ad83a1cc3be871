/*
 * Shows one level-up record in the window and sends the player's choice of payment to the server.
 * The record is copied into info_ before anything else, because the material rows are built from
 * it and the click handlers read it long after the message has gone. The window can be filled
 * again while open, so rows of the earlier record are removed first. Both pay buttons share one
 * handler, and the requests go out through EquipMadeProcessor.
 */
#include "Items/EquipLevelUpController.h"

#include "Core/Send.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Items/EquipMadeProcessor.h"
#include "Items/WindowParts.h"
#include "Scenes/MapFunctions.h"
#include "ScriptSupport/ControllerFactory.h"
#include "ScriptSupport/ScriptContent.h"
#include "UI/Icons.h"
#include "UI/Palette.h"

using namespace VLEngine;

namespace {

const ControllerFactory::Window kWindow(EquipLevelUpController::kTag,
                                        &EquipLevelUpController::newEquipLevelUpController);

constexpr const char* kMaterialsButton = "1-4";
constexpr const char* kEmoneyButton = "1-5";
constexpr int kDescriptionTag = 5001;
constexpr int kFirstHolderTag = 31;
// Both the layout of a material's row and its tag.
constexpr int kMaterialRow = 100;
constexpr int kEmoneyLevelUpFeature = 44;

}  // namespace

void EquipLevelUpController::fillEquipLevelUpWindow(const __EquipLevUp_Info__& info) {
    info_ = info;
    setRichText(find("1-22"), info.description,
                {.position = {15, 0}, .anchor = kLowerLeft, .tag = kDescriptionTag});
    setItemBtnTitle(static_cast<int>(info.icon), find("1-2-20-21"));
    // Each button is active unless the other payment is the only one accepted, so any other value
    // of payment leaves both active.
    fillPayButton(kMaterialsButton, "str0089", info.payment != LevelUpPayment::EmoneyOnly);
    fillPayButton(kEmoneyButton, "str5023", info.payment != LevelUpPayment::MaterialsOnly);
    placePayButtons();
    fillMaterials();
}

void EquipLevelUpController::fillPayButton(const char* path, const char* captionKey, bool isActive) {
    setTitleText(find<VLButton>(path), languageText(captionKey), 12,
                 isActive ? Palette::yellow() : Palette::gray());
    // An inactive button stays visible in gray. It is given an empty handler explicitly, because
    // an earlier record may have made the same button active.
    isActive ? onClick(path, {this, &EquipLevelUpController::onClickSureMadeBtn}) : onClick(path, {});
}

void EquipLevelUpController::placePayButtons() {
    constexpr float kY = 22;
    // With a width of 300 the buttons stand at x 100 and 200. While the feature is locked, the
    // materials button stands alone at 150.
    const bool hasBoth = isUnLock(kEmoneyLevelUpFeature);
    const float width = getNodeContentSize(find("1")).width;
    setVisible(kEmoneyButton, hasBoth);
    setNodePostion(find(kEmoneyButton), {width * 2 / 3, kY});
    setNodePostion(find(kMaterialsButton), {hasBoth ? width / 3 : width / 2, kY});
}

void EquipLevelUpController::fillMaterials() {
    const auto holderAt = [&](std::size_t index) {
        return find(("1-3-" + VLString(kFirstHolderTag + index)).c_str());
    };
    // Goes on until a holder is missing, starting at "1-3-31", and not just to the number of new
    // materials. Otherwise a record with two materials would leave the third row of an earlier one
    // in place.
    for (std::size_t i = 0; VLNode* holder = holderAt(i); ++i) holder->removeChildByTag(kMaterialRow, true);

    for (std::size_t i = 0; i < info_.materials.size(); ++i) {
        const __ConsumeEquipLevUp__& material = info_.materials[i];
        VLNode* row = loadLayout(kTag, kMaterialRow);
        // All rows use the same layout, so if it fails once there is no point in trying the
        // others.
        if (!row) return;
        ::setText(row, "2", material.name);
        ::setText(row, "3", VLString(material.owned) + "/" + material.needed);
        // Having just enough counts: 5/5 turns green, while 4/5 keeps the color of the layout.
        if (material.owned >= material.needed) setLabelColor(row, "3", Palette::green());
        if (auto* picture = findWidget<VLButton>(row, "1")) {
            // The material's number travels with the button, so the click handler needs no row
            // index.
            setScriptRecord(*picture, material.material);
            picture->setSelectorOnButtonClicked({this, &EquipLevelUpController::onClickMaterialImageBtn});
            setItemBtnTitle(static_cast<int>(material.icon), picture);
        }
        addWidget(holderAt(i), row, {.anchor = kLowerLeft, .tag = kMaterialRow});
    }
}

void EquipLevelUpController::onClickSureMadeBtn(VLNode* button) {
    EquipMadeProcessor* processor = EquipMadeProcessor::getSingleton();
    // The handler gets just the clicked node, so the button is found again by its path and
    // compared.
    if (button == find(kMaterialsButton))
        processor->sendSureEquipLevelUp(info_.first, info_.second, info_.third);
    else
        processor->sendEmoneyEquipLevelUp(info_.first, info_.second, info_.third);
}

void EquipLevelUpController::onClickMaterialImageBtn(VLNode* button) {
    if (const auto material = scriptRecord<std::uint32_t>(*button))
        request(makeMessage(_MSG_INSTANCE, kFindMaterialRoad, *material));
}
