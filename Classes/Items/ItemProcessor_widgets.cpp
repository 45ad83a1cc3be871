/*
 * Turns icon numbers into picture paths and builds the small widgets that show items: an icon
 * image with its count, an empty bag button and a window around a bag. Questions about a slot
 * button go through slotData, so the record stored on the button decides the answer, and a button
 * without a record gives null or kNoPlace.
 */
#include "Core/SceneFunctions.h"
#include "Core/Upcalls.h"
#include "DesignUnits.h"
#include "Items/BagNode.h"
#include "Items/ItemProcessor.h"
#include "Items/ItemSlot.h"
#include "UI/Build.h"
#include "UI/DragButton.h"
#include "UI/Icons.h"
#include "VLWindow.h"

using namespace VLEngine;

namespace {

constexpr int kTempBagLayout = 2022;

VLString pathOrPlaceholder(const VLString& image) {
    // uiImagePath gives null for a picture it can't supply, and the placeholder then takes its
    // place.
    const char* path = uiImagePath(image.c_str());
    return path ? path : uiImagePath("img/ItemTemp.png");
}

}  // namespace

VLString itemIconPath(int iconId, engine::Rect& part) {
    return ItemProcessor::getSingleton()->getItemImagePath(iconId, part);
}

VLString ItemProcessor::getItemImagePath(int iconId, engine::Rect& part) const {
    part = {0, 0, 36, 36};
    return pathOrPlaceholder(getImgIconPagth(iconId, true));
}

VLString ItemProcessor::getAugurImagePath(int iconId, engine::Rect& part) const {
    part = {0, 0, 44, 60};
    return pathOrPlaceholder(VLString("item/img") + iconId + ".jpg");
}

VLImage* ItemProcessor::getItemImage(int iconId, int count) const {
    engine::Rect part;
    const VLString path = getItemImagePath(iconId, part);
    VLImage* image = path.isEmpty() ? nullptr : VLImage::imageWithFile(path.c_str(), setRealRect(part));
    if (image && count != 0) addLabel(image, VLString(count).c_str(), 12, {.anchor = kLowerLeft});
    return image;
}

DragButton* ItemProcessor::getBagDragBtn() {
    const char* background = uiImagePath("img/new00002.png");
    const char* selected = uiImagePath("img/new00003.png");
    // Both pictures are checked before the button is made, so a failure leaves no half-built
    // button.
    if (!background || !selected) return nullptr;
    DragButton* slot = DragButton::newDragButton();
    slot->setAnchorPoint(kCenterAnchor);
    slot->hsetBackgroundImage(background);
    slot->hsetSelectedImage(selected);
    return slot;
}

void ItemProcessor::setItemDargBtnData(DragButton* slot) const {
    // The whole record goes to getItem, because worn items and wings are found by position and
    // owner instead of by id. A null result empties the slot.
    if (const auto data = slotData(slot)) showItemInSlot(slot, getItem(*data));
}

Item* ItemProcessor::getItemByNode(DragButton* slot) const {
    const auto data = slotData(slot);
    return data ? getItem(data->item) : nullptr;
}

int ItemProcessor::getItemPos(DragButton* slot) const {
    const auto data = slotData(slot);
    return data ? static_cast<int>(data->position) : kNoPlace;
}

int ItemProcessor::getItemPlace(DragButton* slot) const {
    const auto data = slotData(slot);
    return data ? static_cast<int>(data->place) : kNoPlace;
}

// A nonzero noAdd leaves the window off the scene, so the caller must attach it. Without a running
// UI node it stays off as well, and the bag is still returned.
BagNode* ItemProcessor::showTempBag(int noAdd, int kind) {
    BagNode* bag = BagNode::bagNode(kind);
    bag->init(kTempBagLayout);
    VLWindow* window = VLWindow::window();
    if (!window) return bag;
    window->setContentSize(bag->getContentSize());
    window->setFrameVisibled(false);
    window->setCloseButtonVisibled(false);
    addWidget(window, bag, {.anchor = kLowerLeft});
    centerOnScreen(window);
    if (VLNode* ui = runningUINode(); ui && noAdd == 0) ui->addChild(window);
    return bag;
}
