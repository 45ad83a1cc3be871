/*
 * Decides what a tap on a bag slot shows and what the buttons of the resulting tip do.
 * onClickedItem picks a tip by the bag's kind, and the tip functions pick captions and a handler
 * by the item's usage. The handler runs when the tip ends, with the pressed button as the tag of
 * its node. In between, the item is remembered only by its ID in tipItem_, so chosenItem looks it
 * up anew and gives null if it has gone meanwhile. The handlers then send a request or call a
 * script.
 */
#include "Core/LuaReCall.h"
#include "Core/ScriptCalls.h"
#include "Core/Send.h"
#include "Data/LanguageTextParser.h"
#include "Data/TableParser.h"
#include "Items/BagNode.h"
#include "Items/ItemProcessor.h"
#include "Items/ItemSlot.h"
#include "Items/ItemTips.h"
#include "Items/TarotBagNode.h"
#include "MapObjects/Hero.h"
#include "Protocol/SkillCommands.h"
#include "Roles/Api.h"
#include "Shops/Api.h"
#include "UI/Messages.h"

using namespace VLEngine;

namespace {

constexpr const char* kWearKey = "str0118";
constexpr const char* kDropKey = "str0119";
constexpr const char* kUseKey = "str0124";
constexpr const char* kOpenKey = "str0125";
constexpr const char* kSellKey = "str0126";
constexpr const char* kShowKey = "str0116";
constexpr const char* kVoucherExpiredKey = "strcjun00078";

constexpr int kFirstButton = 0;
constexpr int kSecondButton = 1;
constexpr unsigned kGlobalHornType = 4'000'000'002;

// The script gets no argument. The ID waits in the LuaReCall singleton, so it has to be set before
// the call.
void callScriptWith(const char* function, unsigned id) {
    LuaReCall::getSingleton()->setuID(id);
    callScript(function);
}

// Shows the large tip of equipment, wings or a wings fashion. Returns false for other items.
bool showWearableTip(Item* item, const char* caption, const TipWindow::Callback& chosen) {
    switch (item->usage()) {
        case kUsageEquipment:
            showTip(item, caption, chosen);
            return true;
        case kUsageWings:
            showTipForWings(item, caption, chosen);
            return true;
        case kUsageWingsFashion:
            showTipForWingsFashion(item, caption, chosen);
            return true;
        default:
            return false;
    }
}

void discard(const Item& item) {
    ItemProcessor::getSingleton()->sendDropEquip(item.getID());
}

// The two messages differ in more than the use: One carries the item's ID and its owner's, All
// carries the type ID and then the item's ID.
void sendUse(const Item& item, ItemUse use) {
    send(use == ItemUse::One ? makeMessage(use, item.getID(), item.getOwnerID())
                             : makeMessage(use, item.getIdType(), item.getID()));
}

// A hero exactly at the needed level may use the item: with need_level 30, level 29 only gets the
// script call and level 30 sends the request.
void useIfLevelAllows(const Item& item, ItemUse use) {
    if (Hero::getSingleton()->getLeval() < item.getTypeData().need_level)
        callScript("GuidePoint_shopOpenTip");
    else
        sendUse(item, use);
}

// Items that can't be used from the bag have "drop" as their first button.
void useByUsage(const Item& item) {
    switch (item.usage()) {
        case kUsageEquipScroll:
            return callScriptWith("open_EquiptMakeScreen", item.getTypeData().data1);
        case kUsageTreasureScroll:
        case kUsageGem:
        case kUsageMark:
        case kUsageMaterial:
        case kUsage13:
        case kUsage14:
            return discard(item);
        case kUsageCutWill:
            return ItemProcessor::getSingleton()->sendUseCutWill(item.getIdType());
        case kUsageHorn:
            callScript(item.getIdType() == kGlobalHornType ? "Horn_GLOBAL" : "Horn_SERVERBOARD");
            return;
        default:
            return useIfLevelAllows(item, ItemUse::One);
    }
}

void tellGuideOfUse() {
    for (const char* function : {"GuidePoint_AddGoodsFlag", "GuidePoint_AddFlag", "GuidePoint_AddGoodsFlag1",
                                 "GuidePoint_AddGoodsFlag2"})
        callScript(function);
}

// The script function that selects the piece of equipment which a mark is for.
const char* pieceSelectorOf(unsigned markType) {
    constexpr std::pair<unsigned, const char*> kSelectors[] = {{3'801'200'000, "Equipmentstrengthen_Value2"},
                                                               {3'801'300'000, "Equipmentstrengthen_Value3"},
                                                               {3'801'400'000, "Equipmentstrengthen_Value4"},
                                                               {3'801'500'000, "Equipmentstrengthen_Value5"},
                                                               {3'801'600'000, "Equipmentstrengthen_Value6"}};
    // Only exact type IDs match: 3'801'400'000 gives Equipmentstrengthen_Value4, while
    // 3'801'400'001 passes the whole table and gives Equipmentstrengthen_Value1.
    for (const auto& [type, function] : kSelectors)
        if (type == markType) return function;
    return "Equipmentstrengthen_Value1";
}

}  // namespace

void BagNode::onClickedItem(VLNode* button) {
    // The reference keeps the item alive while the scripts below run.
    const engine::Ref<Item> item = itemInSlotOf(button);
    if (!item) return;
    // Set before the script handler runs, because the handler asks getCurSelectItem() for the
    // item.
    selectedItem_ = item->getID();
    if (scriptClicked_) {
        scriptClicked_(0);
        return;
    }
    switch (kind_) {
        case kTypeNormalBag:
            normalTip(item);
            break;
        case kTypeShop:
            shangDianTip(item);
            break;
        case kTypeTarot:
            showPlainTip(item, {kWearKey, kDropKey}, &BagNode::onClickedTarot);
            break;
        case kTypeChatShow:
            chatShowTip(item);
            break;
        case kTypeFuWen:
        case kTypeWenZShop:
            showTip(item, TipButtons{}, {});
            break;
        default:
            return;
    }
    // Kept apart from selectedItem_, which all bags share: a tap in another bag changes that one,
    // but the tip of this bag must still find its own item.
    tipItem_ = item->getID();
}

// The order of the keys fixes the meaning of the buttons, since handlers compare the tag with an
// index: with {kUseKey, kDropKey}, use is 0 and drop is 1. An empty list gives a tip without
// captions.
void BagNode::showPlainTip(Item* item, std::initializer_list<const char*> captionKeys, TipHandler handler) {
    std::vector<const char*> captions;
    for (const char* key : captionKeys) captions.push_back(languageText(key));
    showTip(item, captions, {this, handler});
}

void BagNode::normalTip(Item* item) {
    // Exported types go to the script whatever their usage, so this test has to come before the
    // usage is looked at.
    if (TableParser::getSingleton()->isExportItemTypeByKey(item->getIdType()))
        return callScriptWith("LookItemInfo_luaLookItemOnClick", item->getID());
    const char* wear = languageText(item->usage() == kUsageWingsFashion ? "strzjh00001" : kWearKey);
    if (showWearableTip(item, wear, {this, &BagNode::onClickedEquiptTipWnd})) return;

    constexpr TipHandler kGeneral = &BagNode::onClickedGeneralTipWnd;
    switch (item->usage()) {
        case kUsageTarotCard:
        case kUsageMedicine:
            // These cards get no captions, while other cards and medicine can be used or dropped.
            if (kUnwearableCardTypes.contains(item->getIdType())) return showPlainTip(item, {}, kGeneral);
            return showPlainTip(item, {kUseKey, kDropKey}, &BagNode::onClickedMagicginfosTipWnd);
        case kUsageEquipScroll:
        case kUsageCutWill:
            return showPlainTip(item, {kUseKey}, kGeneral);
        case kUsageTreasureScroll:
        case kUsageMaterial:
        case kUsage13:
        case kUsage14:
            // Drop is button 0 here, so onClickedGeneralTipWnd takes its use path, and useByUsage
            // discards these four usages.
            return showPlainTip(item, {kDropKey}, kGeneral);
        case kUsageBox:
            return showPlainTip(item, {kOpenKey, kDropKey}, kGeneral);
        case kUsagePackage:
            return showPlainTip(item, {kOpenKey}, kGeneral);
        case kUsageBatchPackage:
            return showPlainTip(item, {kOpenKey, "str20088"}, &BagNode::onClickedGeneralTipWndforonekey);
        case kUsageGem:
            return showPlainTip(item, {"str6230"}, &BagNode::onClickedGemMosaicWnd);
        case kUsageMark:
            return showPlainTip(item, {"str0481"}, &BagNode::onClickedRuneWnd);
        case kUsageGiftChip:
            return showPlainTip(item, {"str30355"}, &BagNode::onClickendGiftChip);
        case kUsageHufu:
            return showPlainTip(item, {kDropKey}, &BagNode::onClickedGeneralhufuWnd);
        case kUsageScriptViewed:
            return callScriptWith("LookItemInfo_luaLookItemByType1", item->getID());
        case kUsageArmyNameCard:
            return showPlainTip(item, {"strcjun00043"}, &BagNode::onClickedArmyChargeNameCard);
        case kUsageTalentCard:
            return showPlainTip(item, {kUseKey}, &BagNode::onClickedTalentCard);
        case kUsageVoucher:
            showTipForVouchers(item, std::array{languageText(kUseKey)},
                               {this, &BagNode::onClickedVouchersCard});
            return;
        case kUsageMixedGem:
            return showPlainTip(item, {"strcjun00194"}, &BagNode::onClickedMixGemItem);
        default:
            return showPlainTip(item, {kUseKey, kDropKey}, kGeneral);
    }
}

void BagNode::shangDianTip(Item* item) {
    constexpr TipHandler kSell = &BagNode::onClikedShopTipWnd;
    // A precious item never gets the sell caption. Among the plain tips, a price of 0 removes it
    // too, except for boxes: a box priced 0 shows the caption, a gem priced 0 doesn't.
    const bool isPrecious = item->isPreciousItem();
    const bool isBox = item->usage() == kUsageBox;
    if (showWearableTip(item, isPrecious ? "" : languageText(kSellKey), {this, kSell})) return;
    if (item->usage() == kUsageScriptViewed)
        callScriptWith("LookItemInfo_luaLookItemByType", item->getIdType());
    else if (isBox && isPrecious)
        showTip(item, "", {});
    else if (isPrecious || (item->getPrice() == 0 && !isBox))
        showPlainTip(item, {}, kSell);
    else
        showPlainTip(item, {kSellKey}, kSell);
}

void BagNode::chatShowTip(Item* item) {
    if (showWearableTip(item, languageText(kShowKey), {this, &BagNode::onClickedChatShow})) return;
    if (item->usage() == kUsageScriptViewed)
        callScriptWith("LookItemInfo_luaLookItemByType2", item->getIdType());
    else
        showPlainTip(item, {kShowKey, "str0117"}, &BagNode::onClickedChatShow);
}

// Answers for one button at a time: with tag 1, asking for button 0 gives null. A handler can
// therefore ask for both in turn and acts on one at most.
Item* BagNode::chosenItem(const VLNode* choice, int button) const {
    Item* item = choice->getTag() == button ? ItemProcessor::getSingleton()->getItem(tipItem_) : nullptr;
    // The handler may call a script that deletes it.
    if (item) engine::keepForThisFrame(item);
    return item;
}

VLNode* BagNode::host() const {
    return dynamic_cast<VLNode*>(getParent());
}

void BagNode::onClickedEquiptTipWnd(VLNode* choice) {
    const Item* item = chosenItem(choice, kFirstButton);
    if (!item) return;
    const int position = item->positionClass();
    // An item without an equipment or wings position sends nothing. The check comes before
    // turnToWearer, so the host isn't touched for such an item either.
    if (!kEquipmentPositions.contains(position) && !isWingsPosition(position)) return;
    const int role = turnToWearer(host(), position);
    // The target field carries the item's present place, not where it goes; that is in position.
    ItemProcessor::getSingleton()->sendEquip({.item = item->getID(),
                                              .position = static_cast<std::uint8_t>(position),
                                              .target = item->getData().usPlace,
                                              .role = static_cast<std::uint32_t>(role)});
}

void BagNode::onClickedMagicginfosTipWnd(VLNode* choice) {
    if (const Item* item = chosenItem(choice, kSecondButton)) discard(*item);
    const Item* item = chosenItem(choice, kFirstButton);
    // Use needs a role from the host; without one the press sends nothing. After a drop, item is
    // null here, so the two requests exclude each other.
    if (const auto role = roleOfPanel(host()); item && role)
        send(makeMessage(MSG_IMMORTALITY_BAGUSE, *role, item->getID()));
}

void BagNode::onClickedGeneralTipWnd(VLNode* choice) {
    if (const Item* item = chosenItem(choice, kSecondButton)) discard(*item);
    if (const Item* item = chosenItem(choice, kFirstButton)) {
        useByUsage(*item);
        // The guide functions run also when the level check has kept the use from being sent.
        tellGuideOfUse();
    }
}

void BagNode::onClickedGeneralTipWndforonekey(VLNode* choice) {
    const bool usesAll = choice->getTag() == kSecondButton;
    // A tag that is neither button asks for the first one and gets null, so closing the tip uses
    // nothing.
    const Item* item = chosenItem(choice, usesAll ? kSecondButton : kFirstButton);
    if (!item) return;
    useIfLevelAllows(*item, usesAll ? ItemUse::All : ItemUse::One);
    tellGuideOfUse();
}

// Sends the use at once, without the level check that useByUsage makes for ordinary items.
void BagNode::onClickedSBCZF(VLNode* choice) {
    if (const Item* item = chosenItem(choice, kFirstButton)) sendUse(*item, ItemUse::One);
    if (const Item* item = chosenItem(choice, kSecondButton)) discard(*item);
}

void BagNode::onClickedGemMosaicWnd(VLNode* choice) {
    if (!chosenItem(choice, kFirstButton)) return;
    callScript("Equipmentstrengthen_Value1");
    callScript("Equipmentstrengthen_showEquipmentstrengthenWnd1");
}

void BagNode::onClickedRuneWnd(VLNode* choice) {
    const Item* mark = chosenItem(choice, kFirstButton);
    if (!mark) return;
    callScript(pieceSelectorOf(mark->getIdType()));
    callScript("Equipmentstrengthen_showEquipmentstrengthenWnd2");
}

void BagNode::onClickedMixGemItem(VLNode* choice) {
    if (chosenItem(choice, kFirstButton)) callScript("EquipmentGemMix_openGemMixWndForC");
}

void BagNode::onClickedArmyChargeNameCard(VLNode* choice) {
    if (chosenItem(choice, kFirstButton)) callScript("Army_charge_name_for_c");
}

void BagNode::onClickedTalentCard(VLNode* choice) {
    if (chosenItem(choice, kFirstButton)) callScript("Talentmagic_used_card");
}

void BagNode::onClickedVouchersCard(VLNode* choice) {
    constexpr const char* kShops[] = {"ShadowFlare_sendOpenShadowFlareMsgByC", "Aoyi_sendOpenShopWndMsgByC",
                                      "allshop_showWndByC", "Aoyi_sendOpenShopWndMsgByC"};
    const Item* voucher = chosenItem(choice, kFirstButton);
    if (!voucher) return;
    // An expired voucher ends here with a message, before its shop is looked at.
    if (voucher->isExpiredVoucher()) return showMessage(languageText(kVoucherExpiredKey));
    const unsigned shop = voucher->getData().dwData2;
    // Shop numbers start at 1: number 1 calls kShops[0], and 2 and 4 call the same function.
    // Without the lower bound, 0 would wrap to a huge unsigned index; 0 and numbers above 4 do
    // nothing.
    if (shop >= 1 && shop <= std::size(kShops)) callScript(kShops[shop - 1]);
}

void BagNode::onClickedGeneralhufuWnd(VLNode* choice) {
    if (const Item* item = chosenItem(choice, kFirstButton)) discard(*item);
}

void BagNode::onClickendGiftChip(VLNode* choice) {
    const Item* chip = chosenItem(choice, kFirstButton);
    // Type data with ID 0 stops the request, even though the chip itself was found.
    if (chip && chip->getTypeData().id != 0)
        request(makeMessage(EquipMade::JoinGiftChips, chip->getIdType(), std::uint8_t{0}));
}

void BagNode::onClikedShopTipWnd(VLNode* choice) {
    const Item* item = chosenItem(choice, kFirstButton);
    // The item may have been put on while the tip was open, and a worn one isn't sold. The amount
    // is that of the whole stack.
    if (item && !item->isWorn()) sellToOpenShop(item->getID(), item->getData().usAmount);
}

void BagNode::onClickedTarot(VLNode* choice) {
    if (const Item* card = chosenItem(choice, kSecondButton)) discard(*card);
    const Item* card = chosenItem(choice, kFirstButton);
    if (!card) return;
    // Null when the bag's parent is not a TarotBagNode; the request then names role 0.
    const auto* panel = dynamic_cast<TarotBagNode*>(host());
    // The server expects the first card position here, whichever slots are free.
    ItemProcessor::getSingleton()->sendEquip(
        {.item = card->getID(),
         .position = kTarotPositions.first,
         .role = static_cast<std::uint32_t>(panel ? panel->getCurRoleID() : 0)});
}

// Closes the bag's window however the tip ended.
void BagNode::onClickedChatShow(VLNode* choice) {
    if (const Item* item = chosenItem(choice, kFirstButton); item && chosen_) {
        // The tag has to be set before the callback, which reads the chosen place from it.
        setTag(item->getPlace());
        chosen_(this);
    }
    // The parent is looked up only after the callback, so a bag that the callback has detached
    // leaves nothing to remove.
    if (VLNode* window = host()) window->removeSelfFromParentAndCleanup();
}
