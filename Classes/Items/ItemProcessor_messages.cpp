/*
 * Applies the server's item messages to the list and sends the player's requests. The constructor
 * registers two handlers: processItemInfo() takes whole records, which are added, updated or shown
 * as another player's, and processItem() takes single actions, which are carried out here or
 * passed to the scripts. Each change is reported to the bag and to the divination window by its
 * old and new place, so the old place must be read before the record is overwritten. The windows
 * are refreshed once at the end of a message. Requests leave the list as it is until the server
 * answers.
 */
#include "Core/LuaReCall.h"
#include "Core/ScriptCalls.h"
#include "Core/Send.h"
#include "Items/BagNodeHeleper.h"
#include "Items/ItemProcessor.h"
#include "Items/ItemTips.h"
#include "Items/RoleStrengthenLifeCaseController.h"
#include "Items/TarotAugurWindowController.h"
#include "Protocol/UserInfoCommands.h"
#include "Protocol/WindowTags.h"
#include "Roles/Api.h"
#include "ScriptSupport/ControllerFactory.h"
#include "Shops/Api.h"
#include "vlengine/VLMessageCenter.h"

namespace {

// A seventh item pushes out the oldest.
constexpr std::size_t kMaxOtherPlayersItems = 6;
// The scripts' own hunting window. While it is open, it is told of each change and nothing is refreshed.
constexpr int kScriptHuntWindow = 6006;
constexpr int kScriptAoyiWindow = 10702;

// A window of the scripts and the function that refresh() calls while that window is open.
struct ScriptWindow {
    int tag;
    const char* refresh;
};
constexpr ScriptWindow kScriptWindows[] = {
    {6004, "Hunter_refreshHunterWnd"},     {6005, "Hunter1_refreshCanResolveHunterToShop"},
    {8007, "refreshProcessEquipt"},        {4201, "SoulJade_refreshSoulJadeWnd"},
    {4202, "SoulJade1_addSellItemToShop"}, {7034, "Wings_upDataInfo"},
};

// Used in the default branch of handleItemAction(). The actions that its switch handles return
// before that, so a row for one of them would have no effect.
constexpr ScriptRoute kItemRoutes[] = {
    {ITEMACT_TMPBAG_PICKUP, LuaData_ITEMACT_TMPBAG_PICKUP},
    {ITEMACT_PLUGGEM, LuaData_ITEMACT_GEMPLUG},
    {ITEMACT_EQUIPMARK, LuaData_ITEMACT_EQUIPMARK},
    {ITEMACT_SEND_EUDEMONADDEXP, LuaData_ITEMACT_SEND_EUDEMONADDEXP},
    {ITEMACT_EQUIP_STAR_ADVANCE, LuaData_ITEMACT_EQUIP_STAR_ADVANCE},
    {ITEMACT_GEMSUITTYPE, LuaData_ITEMACT_GEMSUITTYPE},
    {ITEMACT_TALENTMAGIC, LuaData_ITEMACT_TALENTMAGIC},
    {ITEMACT_EQUIPSUITTYPE, LuaData_ITEMACT_EQUIPSUITTYPE},
    {ITEMACT_HURTSUITTYPE, LuaData_ITEMACT_HURTSUITTYPE},
    {ITEMACT_GEMMIXSUITTYPE, LuaData_ITEMACT_GEMMIXSUITTYPE},
};

// Unlike a route, a notice passes no message to its function. The search goes on after a match, so
// one action may have several rows.
struct ScriptNotice {
    ItemAction action;
    const char* function;
};
constexpr ScriptNotice kScriptNotices[] = {
    {ITEMACT_TREASURE_BAG_CHANGED, "TreasureReshowBagWnd"},
    {ITEMACT_TREASURE_BAG_TIDIED, "TreasureHunt3BagCleanUpCom"},
    {ITEMACT_TREASURE_TAKEN, "TreasureHunt3ItemGetCom"},
    {ITEMACT_MOUNT_EQUIP, "Mounts3_RefreshByC"},
    {ITEMACT_MOUNT_UNEQUIP, "Mounts3_RefreshByC"},
    {ITEMACT_GEMS_MIXED, "EquipmentGemMix_refreshGemMixWndForC"},
};

// The equipment that the beginner's guide points at.
constexpr unsigned kGuideItemTypes[] = {100'000'105, 200'000'105, 300'000'105, 400'000'105,
                                        500'000'105, 600'000'105, 100'000'305, 300'000'305,
                                        100'000'405, 300'000'405, 100'000'205, 300'000'205};

bool isScriptHunting() {
    return isWindControllerExistence(kScriptHuntWindow);
}

// The check uses the card's current place. Call this before a move to report a card that leaves
// the hunted places, and after an insertion to report one that arrives. The id is set first
// because the call itself carries no argument.
void tellScriptOfHuntedCard(const char* function, const Item& card) {
    if (!kHuntedCardPlaces.contains(card.getPlace()) || !isScriptHunting()) return;
    LuaReCall::getSingleton()->setuID(card.getID());
    callScript(function);
}

// The window is looked up for each use, as it may close between two messages. Callers must expect
// null.
TarotAugurWindowController* divinationWindow() {
    return openController<TarotAugurWindowController>(kDivinationWindow);
}

// Equipment, wings and mounts are shown from the item itself. The default passes on the type
// alone, so nothing from the record can appear in that tip.
void showTipOfOtherPlayers(Item* item) {
    switch (item->usage()) {
        case kUsageEquipment:
            showTip(item, "", {});
            break;
        case kUsageWings:
            showTipForWingsNoBtn(item);
            break;
        case kUsageWingsFashion:
            showTipForWingsFashionNoBtn(item);
            break;
        case kUsageMount:
            showTipformount(item->getIdType(), item);
            break;
        case kUsageScriptViewed:
            // This script gets the type here, not the item's id as in tellScriptOfHuntedCard().
            LuaReCall::getSingleton()->setuID(item->getIdType());
            callScript("LookItemInfo_luaLookItemByType");
            break;
        default:
            showTip(item->getIdType());
    }
}

}  // namespace

ItemProcessor::ItemProcessor() {
    auto* center = VLEngine::VLMessageCenter::getSingleton();
    center->registCommand(_MSG_ITEMINFO, {this, &ItemProcessor::processItemInfo});
    center->registCommand(_MSG_ITEM, {this, &ItemProcessor::processItem});
}

void ItemProcessor::processItemInfo(Stream& message) {
    // Ends the waiting indicator that the request started, before anything below can return early.
    endWaiting();
    const bool isOtherPlayers = static_cast<ItemList>(message.readUShort()) == ItemList::OtherPlayer;
    for (int count = message.readByte(); count > 0; --count) {
        const auto info = readRecord<ItemInfo>(message);
        // A record that can't be read ends the loop, since the start of the next one is unknown.
        // The records before it stay applied, and the refresh below still runs.
        if (!info) break;
        // An empty record has been read in full by now, so skipping it leaves the stream at the
        // next one.
        if (info->id == 0) continue;
        isOtherPlayers ? showOtherPlayersItem(*info) : addOrUpdateItem(*info);
    }
    // Another player's items don't touch the list, so there is nothing to refresh for them.
    if (isOtherPlayers || isScriptHunting()) return;
    refresh();
    refreshItemWindow();
}

void ItemProcessor::addOrUpdateItem(const ItemInfo& info) {
    // A known item is updated in place rather than replaced, so pointers and slots that refer to
    // it stay good. The Ref keeps it alive should one of the calls below delete it.
    if (const engine::Ref<Item> item = getItem(info.id)) {
        // init() overwrites the place, and both the bag and the divination window need the old one
        // to clear its slot.
        const auto oldPlace = static_cast<unsigned short>(item->getPlace());
        item->init(info);
        BagNodeHeleper::getSingleton()->changePos(item, oldPlace);
        onTarotPosChange(oldPlace, item->getPlace());
        onTarotHunter(item);
        if (!item->isWorn() && isScriptHunting()) callScript("Hunter2_setChangeItemId");
        return;
    }
    // This is a Ref of its own, not a reference into the list, so it outlasts any change that the
    // calls below make to the list.
    const engine::Ref<Item> item = items_.emplace_back(engine::make<Item>(info));
    BagNodeHeleper::getSingleton()->addItem(item);
    onTarotHunter(item);
    tellScriptOfHuntedCard("Hunter2_addHunter", *item);
}

// An id that is already cached takes no second place. The tip is shown from the record that has
// just come.
void ItemProcessor::showOtherPlayersItem(const ItemInfo& info) {
    Item item(info);
    if (std::ranges::find(otherPlayersItems_, info.id, &Item::getID) == otherPlayersItems_.end()) {
        if (otherPlayersItems_.size() >= kMaxOtherPlayersItems) otherPlayersItems_.pop_front();
        otherPlayersItems_.push_back(item);
    }
    showTipOfOtherPlayers(&item);
}

void ItemProcessor::processItem(Stream& message) {
    endWaiting();
    handleItemAction(static_cast<ItemAction>(message.readUShort()), message);
    // A message that ended too early refreshes nothing.
    if (!message.hasFailed() && !isScriptHunting()) refresh();
}

void ItemProcessor::handleItemAction(ItemAction action, Stream& message) {
    // The window must be opened before it is looked up in the next line. Otherwise the data of the
    // message that opens it would find no window.
    if (action == ITEMACT_HUNTER_INFO) ControllerFactory::pushControllerByTag(kDivinationWindow);
    TarotAugurWindowController* divination = divinationWindow();
    switch (action) {
        case ITEMACT_DROP:
            return processDrop(message);
        case ITEMACT_TIDYUP:
            return processMove(message);
        case ITEMACT_HUNTER_INFO:
            if (divination) divination->setHunterData(message);
            return;
        case ITEMACT_HUNTER_TEXT:
            if (divination) divination->setHunterMsg(message);
            return;
        case ITEMACT_CARD_PICKED:
            if (divination) divination->setPickMsg(message);
            return;
        case ITEMACT_FREE_HUNTS:
            if (divination) divination->setFreeTime(message);
            return;
        default:
            // A script that reads past the end of its copy doesn't keep the windows from being refreshed.
            auto* copy = engine::make<Stream>();
            *copy = message;
            // An action that is in neither table does nothing here, yet processItem() still
            // refreshes the windows.
            routeToScript(kItemRoutes, action, *copy);
            for (const ScriptNotice& notice : kScriptNotices)
                if (notice.action == action) callScript(notice.function);
    }
}

// An id that isn't in the list is ignored.
void ItemProcessor::processDrop(Stream& message) {
    const Item* item = getItem(message.readUInt());
    if (!item) return;
    // The id is copied because the script below may delete the item. deleteItem() then looks it up
    // afresh and does nothing if it is gone.
    const unsigned id = item->getID();
    // The script is told only if this is the first item of its type in the list, the one that a
    // look-up by type finds. A second piece of the same type goes without notice.
    if (std::ranges::count(kGuideItemTypes, item->getIdType()) > 0 &&
        getItemByTypeID(item->getIdType()) == item)
        callScript("GuidePoint_SubFlag");
    deleteItem(id);
}

void ItemProcessor::deleteItem(unsigned id) {
    // The Ref keeps the item alive after it has left the list, because its place is still needed
    // below.
    const engine::Ref<Item> item = getItem(id);
    if (!item) return;
    // The place of a worn item isn't a slot in the bag; emptying it could remove another item from
    // view.
    if (!item->isWorn())
        BagNodeHeleper::getSingleton()->delItem(static_cast<unsigned short>(item->getPlace()));
    // Told while the item is still in the list, so the script can look up the id it gets.
    tellScriptOfHuntedCard("Hunter2_deleteItem", *item);
    // Must come before the look-up by place, which would otherwise find this very item again.
    std::erase(items_, item.get());
    // The server may have sent another item for this place first.
    BagNodeHeleper::getSingleton()->addItem(getItemByPlace(item->getPlace()));
    // Having no new place tells the window that the card is gone.
    onTarotPosChange(item->getPlace(), kNoPlace);
    closeTipOfItem(id);
}

// Handles one item for each message: its id, then its new place.
void ItemProcessor::processMove(Stream& message) {
    const engine::Ref<Item> item = getItem(message.readUInt());
    const int place = message.readUShort();
    // Both values are read before this check, so a message that breaks off can't move the item to
    // a false place.
    if (!item || message.hasFailed()) return;
    // Must come before setPlace(). For a script, a card that moves out of the hunted places is a
    // deleted one, and afterwards the check would see the new place.
    tellScriptOfHuntedCard("Hunter2_deleteItem", *item);
    const auto oldPlace = static_cast<unsigned short>(item->getPlace());
    item->setPlace(place);
    // The new place is kept for a worn item, but no slot in the bag shows it.
    if (item->isWorn()) return;
    BagNodeHeleper::getSingleton()->changePos(item, oldPlace);
    onTarotPosChange(oldPlace, place);
}

// Called for every item that is added or updated, whatever its type, so the window also gets items
// that are no cards.
void ItemProcessor::onTarotHunter(const Item* card) {
    if (auto* divination = divinationWindow()) divination->setAugurItem(card);
}

void ItemProcessor::onTarotPosChange(int fromPlace, int toPlace) {
    if (auto* divination = divinationWindow()) divination->setTarotPosChange(fromPlace, toPlace);
}

void ItemProcessor::setPackageOpenFlag(Stream* message) {
    // A null message or an unreadable record leaves the earlier flags as they were. Until a first
    // record arrives, no package counts as used.
    if (const auto flags = message ? readRecord<stPackageOpenFlag>(*message) : std::nullopt)
        packageFlags_ = flags;
}

void ItemProcessor::setCutWillInfo(Stream* message) {
    const auto cutWill = message ? readRecord<stCutWill>(*message) : std::nullopt;
    if (!cutWill) return;
    // Stored before the scripts are called, so that getCutWillInfo() gives them the new values.
    // With no uses left the first script call is the one for removal, otherwise the one for an
    // update.
    cutWill_ = *cutWill;
    callScript(cutWill_.nTimes < 1 ? "MainInterface_onDelCutWillBtnClick" : "MainInterface_updataStatus");
    callScript("CopymapSweep_saveCutWillTable");
}

void ItemProcessor::refresh() {
    if (auto* tarot = openController<RoleStrengthenLifeCaseController>(kTarotWindow))
        tarot->refreshRoleBaseInfo();
    refreshShopMoney();
    refreshRoleWindows();
    // Functions of closed windows aren't called. A new script window that shows items needs a row
    // in the table to be kept up to date.
    for (const ScriptWindow& window : kScriptWindows)
        if (isWindControllerExistence(window.tag)) callScript(window.refresh);
}

// Follows refresh() after a list of items; processItem() doesn't call it after a single action.
void ItemProcessor::refreshItemWindow() {
    if (isWindControllerExistence(kScriptAoyiWindow)) callScript("Aoyi_updataAoyiWnd");
}

// The item stays in the list until the server's own drop message reaches processDrop().
void ItemProcessor::sendDropEquip(unsigned id) {
    request(makeMessage(ITEMACT_DROP, id));
}

void ItemProcessor::sendEquip(const EquitItemData& equip) {
    // An item that isn't in the list goes out with the general message.
    const Item* item = getItem(equip.item);
    // The same message puts a fashion on and takes it off.
    if (item && item->usage() == kUsageWingsFashion)
        request(makeMessage(_MSG_WINGS_FASHION, ITEMACT_EQUIP, equip.item));
    else
        request(makeMessage(_MSG_ITEM, equip));
}

void ItemProcessor::sendMoveItem(const Item_Move& move) {
    // An item dropped onto itself sends nothing, and so no waiting indicator appears.
    if (move.item != move.targetItem) request(makeMessage(ITEMACT_MOVE, move));
}

void ItemProcessor::sendTidyup() {
    request(makeMessage(ITEMACT_TIDYUP));
}

// A message that comes back with this action goes to the scripts through kItemRoutes.
void ItemProcessor::sendPickTarot(int id, unsigned char distils) {
    request(makeMessage(ITEMACT_TMPBAG_PICKUP, id, distils));
}

// Sends ITEMACT_AUTO_HUNT, while sendAutoHunt() sends another action; don't mix up the two.
void ItemProcessor::sendAutoCompose() {
    request(makeMessage(ITEMACT_AUTO_HUNT));
}

void ItemProcessor::sendAutoDistiall(unsigned char distils) {
    request(makeMessage(ITEMACT_AUTO_DISTIALL_HUNT_TEMP, distils));
}

void ItemProcessor::sendAutoSell() {
    request(makeMessage(ITEMACT_AUTO_SELL_HUNT_TEMP));
}

// An incoming message with this action opens the divination window and fills it.
void ItemProcessor::sendHunterInfo() {
    request(makeMessage(ITEMACT_HUNTER_INFO));
}

void ItemProcessor::sendHunter(int spot) {
    request(makeMessage(ITEMACT_HUNTFROMHUNTER, spot));
}

void ItemProcessor::sendAutoHunt() {
    request(makeMessage(ITEMACT_HUNTALLFROMHUNTER));
}

void ItemProcessor::sendCallOutHunter(int spot) {
    request(makeMessage(ITEMACT_CALLOUTHUNTER, spot));
}

void ItemProcessor::sendSellTarot(int id) {
    request(makeMessage(ITEMACT_SELL_HUNT_TEMP, id));
}

void ItemProcessor::sendLookOtherItem(unsigned id) {
    const auto cached = std::ranges::find(otherPlayersItems_, id, &Item::getID);
    // The answer comes through processItemInfo() as another player's item, which caches it and
    // shows its tip. A cached item needs no request and shows no waiting indicator.
    if (cached == otherPlayersItems_.end()) return request(makeMessage(MSG_ITEMINFO_QUERY, id));
    showTipOfOtherPlayers(&*cached);
}

void ItemProcessor::sendUseCutWill(unsigned type) {
    // While uses of this same type are left, the message carries 1 and type 0. Otherwise it
    // carries 0 and the type: with nTimes at 0, even the current type is sent by its number.
    const bool hasUsesLeft = cutWill_.nTimes > 0 && type == cutWill_.idItemType;
    request(
        makeMessage(USERINFO_USE_CUT_WILL, std::uint8_t{0}, hasUsesLeft ? 1 : 0, hasUsesLeft ? 0U : type));
}
