/*
 * Shows a bag as pages of slots and keeps them in slots_, keyed by the item place each one stands
 * for. setUsedPlace picks the first place and the slot type, and must come before init, which
 * builds the pages, makes the slots and then fills them from ItemProcessor. Items aren't stored
 * here: a slot shows what the processor holds, and lookups go back to it. Button handlers mostly
 * pass the request on to a processor or a script.
 */
#include "Items/BagNode.h"

#include "Core/ScriptCalls.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Items/BagLocks.h"
#include "Items/BagNodeHeleper.h"
#include "Items/ItemProcessor.h"
#include "Items/ItemSlot.h"
#include "Items/RoleStrengthenLifeCaseController.h"
#include "Items/WindowParts.h"
#include "Protocol/WindowTags.h"
#include "Shops/Api.h"
#include "UI/DragButton.h"
#include "VLPageHint.h"
#include "VLTable.h"
#include "VLTableBox.h"

using namespace VLEngine;

namespace {

constexpr const char* kPages = "1";
constexpr const char* kShopButton = "2";
constexpr const char* kTidyButton = "3";
constexpr const char* kPageHint = "10668";
constexpr int kWingsButtonTag = 5;
// Scripts read this position from every slot of a bag.
constexpr std::uint32_t kBagSlotPosition = 6;
// A drop hits the first slot that a square of this size around it touches.
constexpr engine::Size kDropSize{20, 20};

}  // namespace

BagNode::BagNode() = default;
BagNode::~BagNode() = default;

BagNode* BagNode::bagNode(int kind) {
    return engine::make<BagNode>()->setUsedPlace(kind);
}

BagNode* BagNode::setUsedPlace(int kind) {
    kind_ = kind;
    // The places of slots that exist stay as they are.
    if (!slots_.empty()) return this;
    // Kinds not named below start at place 0 and keep the slot type they had.
    startPlace_ = 0;
    if (kind == kTypeNormalBag || kind == kTypeShop) {
        itemType_ = kBagSlot;
    } else if (kind == kTypeTarot) {
        startPlace_ = kHunterBagPlaces.first;
        itemType_ = kTarotSlot;
    } else if (kind == kTypeFuWen) {
        startPlace_ = kFirstRunePlace;
        itemType_ = kRuneSlot;
    }
    return this;
}

// May run again with another layout: the old root and its slots are dropped first. If the layout
// fails to load, the old contents stay.
bool BagNode::init(int layout) {
    setTag(layout);
    VLNode* root = loadLayout(layout, layout);
    if (!root) return false;
    if (root_) removeChild(root_.get(), true);
    root_ = root;
    slots_.clear();
    setTitleImage(findWidget(root, kShopButton), "img/new00007.png");
    onClick(root, kShopButton, {this, &BagNode::onClickedShop});
    setTitleImage(findWidget(root, kTidyButton), "img/new00008.png");
    onClick(root, kTidyButton, {this, &BagNode::onClickedTipup});
    if (auto* hint = findWidget<VLPageHint>(root, kPageHint)) hint->setIsShowByValue(true);
    setContentSize(root->getContentSize());
    showPanelFrame(this);
    addWidget(this, root, {.anchor = kLowerLeft});

    // The order matters: added pages must exist before slots are put on them, and slots before
    // items can be shown in them.
    bulidItemTable();
    itemTableInit();
    refreshItemInfo();
    BagNodeHeleper::getSingleton()->addBagNode(this);
    return true;
}

VLTableBox* BagNode::tableBox() const {
    return findWidget<VLTableBox>(root_.get(), kPages);
}

void BagNode::bulidItemTable() {
    const VLTable* first = tableBox() ? tableBox()->getTableByIndex(0) : nullptr;
    if (!first) return;
    rows_ = first->getNumberOfRows();
    columns_ = first->getNumberOfColumns();
    // Added pages copy the first table, so each page has the same number of cells. The place
    // arithmetic depends on that.
    for (int count = addedBagPageCount(); count > 0; --count) appendTableLike(tableBox(), *first);
}

void BagNode::itemTableInit() {
    // This and the references below hold the nodes while addSlot may call a script.
    const engine::Ref<VLTableBox> pages = tableBox();
    if (!pages) return;
    shadeLockedBagPages(*pages);
    const auto cellsPerPage = static_cast<int>(rows_ * columns_);
    for (int page = 0; page < pages->getPageCount(); ++page) {
        const engine::Ref<VLNode> table = pages->getChildByTag(page);
        for (int tag = 0; table && tag < cellsPerPage; ++tag)
            if (const engine::Ref<VLNode> cell = table->getChildByTag(tag))
                addSlot(cell, startPlace_ + page * cellsPerPage + tag);
    }
}

// With no drag delegate set, a script is told about the new slot. It gets the slot's tag, and
// m_pBtnInit points to the slot for the length of that call. The tag becomes the place only
// afterwards.
void BagNode::addSlot(VLNode* cell, int place) {
    DragButton* slot = ItemProcessor::getBagDragBtn();
    if (!slot) return;
    slot->setPosition(cell->getContentSize().middle());
    if (dragDelegate_) {
        slot->setDragNodeDelegate(dragDelegate_);
    } else {
        m_pBtnInit = slot;
        scriptSlotMade_(slot->getTag());
        m_pBtnInit = nullptr;
    }
    setSlotData(slot, {.place = static_cast<std::uint32_t>(place),
                       .position = kBagSlotPosition,
                       .kind = static_cast<std::uint32_t>(itemType_)});
    slot->setClickedSelector({this, &BagNode::onClickedItem});
    cell->addChild(slot);
    slot->setTag(place);
    slots_[place] = slot;
}

DragButton* BagNode::slotAt(int place) const {
    const auto slot = slots_.find(place);
    return slot == slots_.end() ? nullptr : slot->second.get();
}

// Empties every slot before filling, so that items that moved or vanished leave no picture behind.
void BagNode::refreshItemInfo() {
    for (const auto& [place, slot] : slots_) showItemInSlot(slot, nullptr);
    for (const Item* item : ItemProcessor::getSingleton()->items()) addItem(item);
}

// Skips worn items and those whose place has no slot here, which is how several kinds of bag can
// share one item list.
void BagNode::addItem(const Item* item) {
    DragButton* slot = item && !item->isWorn() ? slotAt(item->getPlace()) : nullptr;
    if (!slot) return;
    showItemInSlot(slot, item);
    if (item->usage() == kUsageEquipment) {
        slot->setQualityNode(item->quality());
    } else if (item->usage() == kUsageEquipScroll) {
        // The last two digits of the type are the level: a type ending in 05 shows 5.
        slot->setIconLev(static_cast<int>(item->getIdType() % 100));
        // Setting the level removes the count.
        slot->setCount(item->getAmount());
    } else if (item->usage() == kUsageScriptViewed) {
        const char* picture = uiImagePath("item/2005001.jpg");
        if (picture) slot->setDragImg(picture, engine::Rect{0, 0, 36, 36});
        slot->setDragImgIsVisible(picture != nullptr);
    }
}

void BagNode::delItem(unsigned short place) {
    showItemInSlot(slotAt(place), nullptr);
}

Item* BagNode::getCurSelectItem() {
    return ItemProcessor::getSingleton()->getItem(selectedItem_);
}

// Reports the place of the slot that was hit even if no item is found for it, so a drop on an
// empty slot is still usable. Without a page box, place is left unchanged.
Item* BagNode::getPointItem(engine::Point point, int& place) const {
    const VLTableBox* pages = tableBox();
    if (!pages) return nullptr;
    const engine::Size dropSize = sizeInPoints(kDropSize);
    // Skips the pages before the one shown. With 16 cells a page and a start of 0, page 1 begins
    // at place 16.
    const int firstShown = startPlace_ + static_cast<int>(rows_ * columns_) * pages->getPageIndex();
    for (const auto& [slotPlace, slot] :
         std::ranges::subrange(slots_.lower_bound(firstShown), slots_.end())) {
        // The square is centred on the point in the slot's own coordinates: (30, 30) covers 20 to
        // 40 both ways.
        const engine::Rect drop{slot->toNode(point) - dropSize.middle(), dropSize};
        if (!drop.intersects({{}, slot->getContentSize()})) continue;
        place = slotPlace;
        return ItemProcessor::getSingleton()->getItemByNode(slot);
    }
    place = kNoPlace;
    return nullptr;
}

Item* BagNode::getPointItemLua(engine::Point point) const {
    int place = 0;
    return getPointItem(point, place);
}

// Scripts can't receive the place through a reference, so item and place come from two separate
// calls.
int BagNode::getPointItemPlaceLua(engine::Point point) const {
    int place = 0;
    getPointItem(point, place);
    return place;
}

// The button is made on the first call, even one that hides it, and reused after that.
void BagNode::setVisibleWingsBtn(bool visible) {
    if (!root_) return;
    if (!root_->getChildByTag(kWingsButtonTag)) {
        VLButton* button = VLButton::button(EnumBtnType9Atlas);
        setNodeContentSize(button, {90, 32});
        setTitleImage(button, "wings/new00767.png");
        button->setSelectorOnButtonClicked({this, &BagNode::onClickedWings});
        addWidget(root_.get(), button, {.position = {10, 10}, .anchor = kLowerLeft, .tag = kWingsButtonTag});
    }
    root_->getChildByTag(kWingsButtonTag)->setIsVisible(visible);
}

void BagNode::onClickedShop() {
    ShopProcessor::getSingleton()->sendRequestGoodsInfo();
}

void BagNode::onClickedTipup() {
    ItemProcessor::getSingleton()->sendTidyup();
}

void BagNode::onClickedWings() {
    callScript("Wings_showWnd");
}

void BagNode::onClickedAutoComposess() {
    ItemProcessor::getSingleton()->sendAutoCompose();
}

void BagNode::onClickedGotoHunt() {
    ItemProcessor::getSingleton()->sendHunterInfo();
}

// The button's tag remembers what the next tap does. Tag 6 opens the shop and turns into 7, tag 7
// opens the roles and turns back into 6, and the caption changes along with it. Other tags do
// nothing.
void BagNode::onClickedBuyTarot(VLNode* button) {
    constexpr int kLeadsToShop = 6;
    constexpr int kLeadsToRoles = 7;
    auto* tarot = openController<RoleStrengthenLifeCaseController>(kTarotWindow);
    const bool toShop = button->getTag() == kLeadsToShop;
    if (!tarot || (!toShop && button->getTag() != kLeadsToRoles)) return;
    toShop ? tarot->showTarotShop() : tarot->showTarotRole();
    button->setTag(toShop ? kLeadsToRoles : kLeadsToShop);
    setTitleText(button, languageText(toShop ? "str2010" : "str2009"), 15);
}
