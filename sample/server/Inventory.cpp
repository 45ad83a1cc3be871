/*
 * Keeps a hero's items in one list, in the bag and worn alike, along with his purses and
 * experience, and answers the client's item commands. Handlers change the list first and then send
 * the client what has changed. The effect of equipment is kept as a sum: announceStrength adds up
 * what is worn, compares it with the sum it stored last time and moves the hero's numbers by the
 * difference, so it has to run after a change to worn items or their levels. The partner is not
 * stored; partnerOf builds the record anew from constants and from the items worn under the
 * partner's id.
 */
#include "Inventory.h"

#include "Protocol/ChatRecords.h"
#include "Protocol/CombatAttribute.h"
#include "Protocol/ItemTypes.h"
#include "Protocol/PartnerCommands.h"
#include "Protocol/UserInfoCommands.h"
#include "Town.h"

namespace sample {
namespace {

constexpr std::uint16_t kFeatures[] = {5, 28, 37, 38, 39, 44, 45, 78, 80};
// Hero 12 has the partner 1000012. Items that the partner wears stay in the hero's list and carry
// this id as their owner.
constexpr std::int32_t kPartnerIdOffset = 1'000'000;
constexpr std::int32_t kPartnerAttack = 120;
constexpr std::uint32_t kMoneyInPurse = 100;
constexpr std::int32_t kStaminaOfFood = 10;
constexpr std::uint8_t kHighestLevel = 99;

struct Strength {
    std::int32_t attack = 0;
    std::int32_t defence = 0;
    std::int32_t skillAttack = 0;
};

// What items of a type give to whoever wears them, at first and with each further level.
constexpr struct {
    std::uint32_t type;
    Strength atFirst;
    // Counts from the second level on: a bronze sword of level 3 gives 20 + 2 * 5 = 30 attack.
    Strength perLevel;
} kWearables[] = {{kBronzeSword, {.attack = 20}, {.attack = 5}},
                  {kDragonSword, {.attack = 60, .skillAttack = 12}, {.attack = 15, .skillAttack = 7}},
                  {kArmour, {.defence = 30}, {.defence = 6}},
                  {kRune, {.attack = 8}, {}},
                  {kBraveryCard, {.attack = 10}, {}}};

// The codes of extra attributes.
constexpr int kAttackCode = AttributeAtk * 10;
constexpr int kDefenceCode = AttributeDef * 10;

struct Belongings {
    // Adding or erasing may move the items, so a pointer or reference into the list must not be
    // used after that.
    std::vector<ItemInfo> items;
    Strength fromEquipment;  // the part of the hero's record that his equipment gives
    bool hasStartingItems = false;
};

// A state of the server and not of a hero, so that two heroes' items never share an id. The first
// item gets 7001.
struct ItemIds {
    std::uint32_t last = 7000;
};

// The sum of the numbers in the item's tip, which the client works out from its tables. Stars, gems and marks
// only come with the sword that a hero starts with.
Strength strengthOf(const ItemInfo& item) {
    constexpr int kAttackOfStars = 22;
    constexpr int kAttackOfGem = 15;
    constexpr int kPercentOfMark = 12;
    // Adds 12 percent and rounds up: 20 becomes 20 + (240 + 99) / 100 = 23. A zero stays zero.
    const auto withMark = [&](std::int32_t value) {
        return value + (item.dwMarkGroup > 0 ? (value * kPercentOfMark + 99) / 100 : 0);  // rounded up
    };

    Strength strength;
    // A type without a row has no strength of its own, but its gems and extra attributes still
    // count. The starting wings give their 15 attack and 10 defence in this way.
    const auto type = std::ranges::find(kWearables, item.idType, [](const auto& row) { return row.type; });
    if (type != std::end(kWearables)) {
        const auto& [id, atFirst, perLevel] = *type;
        const int levels = item.usUpLev - 1;
        const int stars = item.ucStarLevel > 0 ? kAttackOfStars : 0;
        // The mark is applied to the sum of base, levels and stars, and to each gem apart, so the
        // rounding happens for each part. The starting dragon sword has (60 + 22) = 82, marked 92,
        // and its ruby adds 15, marked 17, which makes 109 attack. Its skill attack of 12 becomes
        // 14.
        strength = {.attack = withMark(atFirst.attack + perLevel.attack * levels + stars),
                    .defence = withMark(atFirst.defence + perLevel.defence * levels),
                    .skillAttack = withMark(atFirst.skillAttack + perLevel.skillAttack * levels)};
    }
    strength.attack += static_cast<int>(item.vecGem.size()) * withMark(kAttackOfGem);
    // Extra attributes count as they stand, without the mark.
    for (const stAttrInfo& extra : item.vecAttr) {
        if (extra.nAttrType == kAttackCode) strength.attack += extra.nAttrData;
        if (extra.nAttrType == kDefenceCode) strength.defence += extra.nAttrData;
    }
    return strength;
}

// Takes the id of the hero or of his partner.
Strength wornStrength(Character& hero, std::int32_t role) {
    Strength sum;
    for (const ItemInfo& item : itemsOf(hero)) {
        // The owner alone does not decide it: items in the bag carry the hero's id too.
        if (item.ucPosition == kInBag || item.idOwner != static_cast<std::uint32_t>(role)) continue;
        const Strength strength = strengthOf(item);
        sum.attack += strength.attack;
        sum.defence += strength.defence;
        sum.skillAttack += strength.skillAttack;
    }
    return sum;
}

// Gives null when nothing matches. The pointer leads into the hero's list and lasts until an item
// is added or erased.
ItemInfo* findItemIf(Character& hero, const auto& matches) {
    const auto item = std::ranges::find_if(itemsOf(hero), matches);
    return item == itemsOf(hero).end() ? nullptr : &*item;
}

ItemInfo* itemAtPlace(Character& hero, int place) {
    return findItemIf(
        hero, [&](const ItemInfo& item) { return item.ucPosition == kInBag && item.usPlace == place; });
}

ItemInfo* wornItem(Character& hero, std::uint32_t role, int position) {
    return findItemIf(
        hero, [&](const ItemInfo& item) { return item.ucPosition == position && item.idOwner == role; });
}

// The bags share one numbering of places, and each begins at its own first place. Ordinary items
// start at 0.
int firstPlaceFor(std::uint32_t type) {
    if (kRuneTypes.contains(type)) return kFirstRunePlace;
    return kTarotCardTypes.contains(type) ? kHunterBagPlaces.first : 0;
}

// The places of each bag on the pages that the client shows unlocked.
int openPlacesOf(const Character& hero) {
    constexpr int kPlacesInPage = 16;
    constexpr int kLevelOfSecondPage = 50;
    // At level 49 a bag has 16 open places, at level 50 it has 32.
    return hero.info.ucLevel < kLevelOfSecondPage ? kPlacesInPage : 2 * kPlacesInPage;
}

// The stack that takes more items of the type, or null.
ItemInfo* stackOf(Character& hero, std::uint32_t type) {
    // Wearable items are kept one by one, since each has its own level, gems and owner.
    return positionClassOf(type) == kNotWearable ? findItemOfType(hero, type) : nullptr;
}

// Tells the client nothing; that is left to the caller. The reference it returns is good until the
// next item is added.
ItemInfo& addItem(Session& session, std::uint32_t type, std::uint16_t amount, int firstPlace) {
    Character& hero = session.hero();
    // The free place is found before the list grows, so the new item does not stand in its own
    // way.
    return itemsOf(hero).emplace_back(ItemInfo{.id = ++session.server().state<ItemIds>().last,
                                               .idType = type,
                                               .idOwner = hero.id(),
                                               .usAmount = amount,
                                               .usPlace = freePlace(hero, firstPlace),
                                               .usUpLev = 1,
                                               .dwData2 = kTarotCardTypes.contains(type) ? 1U : 0U});
}

void sendItems(Session& session, const std::vector<ItemInfo>& items) {
    session.send(makeMessage(ItemList::Own, counted<std::uint8_t>(items)));
}

void addStartingItems(Session& session) {
    const auto add = [&](std::uint32_t type, std::uint16_t amount = 1) -> ItemInfo& {
        return addItem(session, type, amount, firstPlaceFor(type));
    };
    add(kBronzeSword);
    // The sword has to be finished before the next add, which may move the list and leave this
    // reference dangling.
    ItemInfo& sword = add(kDragonSword);
    sword.vecGem = {{.ucPos = 1, .idType = kRuby}};
    sword.dwMarkGroup = 2;
    sword.ucStarLevel = 2;
    add(kArmour);
    add(kPurse, 5);
    add(kRuby);
    add(kIron, 12);
    add(kFineGold);
    add(kCraneWings).vecAttr = {{.nAttrType = kAttackCode, .nAttrData = 15},
                                {.nAttrType = kDefenceCode, .nAttrData = 10}};
    add(kRune);
    earn(session, Currency::Emoney, 300);
    earn(session, Currency::Honour, 900);
}

void sendBelongings(Session& session) {
    Character& hero = session.hero();
    // The flag is read and set in one step, so the starting items come once for each hero, and a
    // further call just sends what he has. They are added before the list goes out, which then
    // holds them all.
    if (!std::exchange(hero.state<Belongings>().hasStartingItems, true)) addStartingItems(session);
    sendItems(session, itemsOf(hero));
    session.send(makeMessage(PartnerCommand::Add, partnerOf(hero)));
    std::vector<Unlock_Msg> features;
    for (const std::uint16_t feature : kFeatures) features.push_back({.usType = feature});
    session.send(makeMessage(USERINFO_UNLOCK, counted<std::uint8_t>(features)));
}

// The item goes to the wanted place, or to the next free one of its bag's open pages.
void putInBag(Session& session, ItemInfo& item, int wantedPlace) {
    const int firstPlace = firstPlaceFor(item.idType);
    // A wanted place below the bag's first one is raised to it, and a taken one leads to the next
    // free place above.
    item.usPlace = freePlace(session.hero(), std::max(wantedPlace, firstPlace));
    // That search may run past the open pages. With 16 places open and place 15 wanted but taken,
    // it ends at 16 or higher, so the search starts again from the bag's beginning.
    if (item.usPlace >= firstPlace + openPlacesOf(session.hero()))
        item.usPlace = freePlace(session.hero(), firstPlace);
    // Set after the searches: a worn item does not count as lying in the bag, so its old place
    // cannot block them.
    item.ucPosition = kInBag;
    item.idOwner = session.hero().id();
    resendItem(session, item);
}

// A worn card changes places with the card in the other slot, if there is one.
void moveToSlot(Session& session, ItemInfo& card, std::uint8_t position) {
    // Must come before the card's own position changes, or the search could find the card itself.
    ItemInfo* other = wornItem(session.hero(), card.idOwner, position);
    const std::uint8_t oldPosition = std::exchange(card.ucPosition, position);
    if (other) {
        other->ucPosition = oldPosition;
        resendItem(session, *other);
    }
    resendItem(session, card);
}

// Serves both putting on and taking off. The checks come first and leave everything as it was when
// they refuse. Then the item changes its position and owner, the client gets the new records, and
// at the end the strength of hero and partner is worked out again.
void equip(Session& session, Message& message, ItemAction action) {
    EquitItemData request;
    readFields(message, request.item, request.position, request.target, request.role);
    ItemInfo* item = findItem(session.hero(), request.item);
    // The position names a slot on the body for both actions, so the bag is no valid value even
    // when an item is taken off.
    if (!item || request.position == kInBag) return refuse(session, "没有这件物品");
    if (request.role != session.hero().id() &&
        std::cmp_not_equal(request.role, partnerOf(session.hero()).nID))
        return refuse(session, "没有这位伙伴");
    // The client names the new slot when the player drags a worn card to another one.
    if (action == ITEMACT_UNEQUIP && kTarotPositions.contains(item->ucPosition) &&
        request.position != item->ucPosition)
        return moveToSlot(session, *item, request.position);
    if (action == ITEMACT_UNEQUIP) {
        // The player has already been told by hasRoomFor when this returns.
        if (!hasRoomFor(session, item->idType)) return;
        putInBag(session, *item, request.target);
    } else {
        // Looked up while the new item does not hold the slot yet; afterwards both would match.
        ItemInfo* replaced = wornItem(session.hero(), request.role, request.position);
        // Leaving the bag frees the place, which then becomes the wanted place of the item that
        // was worn before. An item put on from place 3 thus leaves the old one at place 3, if both
        // belong in the same bag.
        const int place = std::exchange(item->usPlace, kNoPlace);
        item->ucPosition = request.position;
        item->idOwner = request.role;
        session.send(makeMessage(ITEMACT_DROP, item->id));
        // An item that is put on again in its own slot finds itself here and must not go to the
        // bag.
        if (replaced && replaced != item) putInBag(session, *replaced, place);
        sendItems(session, {*item});
    }
    // Wings on the partner do not change how the hero looks.
    if (kWingsTypes.contains(item->idType) && request.role == session.hero().id()) showWornWings(session);
    announceStrength(session);
    session.server().log("{} {} item {}", session.hero().name(),
                         action == ITEMACT_EQUIP ? "put on" : "took off", item->idType);
}

void moveItem(Session& session, Message& message) {
    const Item_Move move = readRecord<Item_Move>(message).value_or(Item_Move{});
    ItemInfo* item = findItem(session.hero(), move.item);
    if (!item || item->ucPosition != kInBag) return refuse(session, "没有这件物品");
    // Has to be found before the move, when the two items do not share a place yet.
    ItemInfo* other = itemAtPlace(session.hero(), move.targetPlace);
    const std::uint16_t oldPlace = std::exchange(item->usPlace, move.targetPlace);
    session.send(makeMessage(ITEMACT_DROP, item->id));
    // An item dropped on its own place finds itself, and there is nothing to swap.
    if (other && other != item) {
        other->usPlace = oldPlace;
        resendItem(session, *other);
    }
    sendItems(session, {*item});
}

void tidyUp(Session& session, Message&) {
    // Sorts the list itself, worn items included. Items of the same type keep their order.
    std::ranges::stable_sort(itemsOf(session.hero()), {}, &ItemInfo::idType);
    std::uint16_t place = 0;
    for (ItemInfo& item : itemsOf(session.hero())) {
        // Worn items and those from the hunter bag's first place on keep their places and use up
        // no number.
        if (item.ucPosition != kInBag || item.usPlace >= kHunterBagPlaces.first) continue;
        // Items that already lie right cause no message. If the sorted items lie at 0, 4 and 2,
        // the second moves to 1, and just that one is reported.
        if (std::exchange(item.usPlace, place) != place)
            session.send(makeMessage(ITEMACT_TIDYUP, item.id, place));
        ++place;
    }
    session.send(makeMessage(ITEMACT_TIDYUP_SUCCESS));
}

void dropItem(Session& session, Message& message) {
    const ItemInfo* item = findItem(session.hero(), message.readUInt());
    // Naming the full amount makes takeItem erase the stack.
    item ? takeItem(session, item->id, item->usAmount) : refuse(session, "没有这件物品");
}

void useItem(Session& session, Message& message) {
    const ItemInfo* item = findItem(session.hero(), message.readUInt());
    if (!item) return refuse(session, "没有这件物品");
    __SRV_USER_INFO__& hero = session.hero().info;
    switch (item->idType) {
        case kHorse:
            // Using the horse again dismounts: a photo of 0 means that the hero is not riding. The
            // horse is not used up.
            return rideHorse(session, hero.idHorsePhoto == 0);
        case kPurse:
            // The last one of a stack is erased here, so the item pointer must not be used after
            // this line.
            takeItem(session, item->id, 1);
            return earn(session, Currency::Money, kMoneyInPurse);
        case kFood:
            takeItem(session, item->id, 1);
            hero.nTiredness += kStaminaOfFood;
            return announceAttribute(session, USERATTRIB_TIREDNESS,
                                     static_cast<std::uint32_t>(hero.nTiredness));
        default:
            return refuse(session, "此物不能直接使用");
    }
}

// The pointer to a member lets earn and pay work on whichever field of the hero's record holds the
// currency.
struct Purse {
    std::uint32_t __SRV_USER_INFO__::*amount;
    UserAttribute attribute;
    const char* name;
};

const Purse& purseOf(Currency currency) {
    static constexpr Purse kPurses[] = {{&__SRV_USER_INFO__::dwMoney, USERATTRIB_MONEY, "铜钱"},
                                        {&__SRV_USER_INFO__::dwEMoney, USERATTRIB_EMONEY, "元宝"},
                                        {&__SRV_USER_INFO__::dwBattleHonor, USERATTRIB_BATTLE_HONOR, "战功"}};
    // The currency's value is the index, so the rows must stand in the order of the enum.
    return kPurses[static_cast<std::size_t>(currency)];
}

const Area kInventoryArea([](Server& server) {
    server.on(Event::FirstTown, sendBelongings);
    for (const ItemAction action : {ITEMACT_EQUIP, ITEMACT_UNEQUIP})
        server.on(action, [action](Session& session, Message& message) { equip(session, message, action); });
    server.on(ITEMACT_MOVE, moveItem);
    server.on(ITEMACT_TIDYUP, tidyUp);
    server.on(ITEMACT_DROP, dropItem);
    server.onByte(_MSG_CASTTIME, static_cast<std::uint8_t>(ItemUse::One), useItem);
    // The client waits for an answer to these, whatever their sub-command.
    for (const MessageId id :
         {_MSG_ITEM, _MSG_MATERIALMADE, _MSG_MAGICINFO, _MSG_EUDEMONINFO, _MSG_WINGS_FASHION})
        server.on(id, [](Session& session, Message&) { refuse(session, "Not in the sample world"); });
});

}  // namespace

std::vector<ItemInfo>& itemsOf(Character& hero) {
    return hero.state<Belongings>().items;
}

ItemInfo* findItem(Character& hero, std::uint32_t id) {
    return findItemIf(hero, [&](const ItemInfo& item) { return item.id == id; });
}

// Gives the first match in the list, which may be a worn item. Tidying up can change which one is
// first.
ItemInfo* findItemOfType(Character& hero, std::uint32_t type) {
    return findItemIf(hero, [&](const ItemInfo& item) { return item.idType == type; });
}

// Climbs without an upper limit; the caller has to compare the result with the open pages.
std::uint16_t freePlace(Character& hero, int place) {
    while (itemAtPlace(hero, place)) ++place;
    return static_cast<std::uint16_t>(place);
}

bool hasRoomFor(Session& session, std::uint32_t type) {
    Character& hero = session.hero();
    const int firstPlace = firstPlaceFor(type);
    // An existing stack takes more without a new place. Otherwise, with 16 places open from 0, a
    // free place 15 will do and 16 is refused.
    if (stackOf(hero, type) || freePlace(hero, firstPlace) < firstPlace + openPlacesOf(hero)) return true;
    refuse(session, "行囊已满");
    return false;
}

// Does not ask for room, which is what hasRoomFor is for. When the type already has a stack, the
// amount joins it, the wanted place has no effect, and the returned id is that of the stack.
std::uint32_t giveItem(Session& session, std::uint32_t type, std::uint16_t amount, int firstPlace) {
    ItemInfo* item = stackOf(session.hero(), type);
    if (item)
        item->usAmount += amount;
    else
        item = &addItem(session, type, amount, std::max(firstPlace, firstPlaceFor(type)));
    sendItems(session, {*item});
    return item->id;
}

// Unlike giveItem, this puts back the very item, with its id, level, gems and attributes. If a
// stack of its type exists, just the amount survives and the old id is gone.
void returnItem(Session& session, ItemInfo item) {
    if (stackOf(session.hero(), item.idType)) {
        giveItem(session, item.idType, item.usAmount);
        return;
    }
    item.usPlace = freePlace(session.hero(), firstPlaceFor(item.idType));
    resendItem(session, itemsOf(session.hero()).emplace_back(item));
}

void takeItem(Session& session, std::uint32_t id, std::uint16_t amount) {
    ItemInfo* item = findItem(session.hero(), id);
    if (!item) return;
    // Taking 4 of 12 leaves 8. Taking 12 or more goes on to the erasure, so no stack of 0 remains.
    if (item->usAmount > amount) {
        item->usAmount -= amount;
        return sendItems(session, {*item});
    }
    // The hero has to dismount, as the horse he may be riding is about to go.
    if (item->idType == kHorse) rideHorse(session, false);
    std::erase_if(itemsOf(session.hero()), [&](const ItemInfo& each) { return each.id == id; });
    session.send(makeMessage(ITEMACT_DROP, id));
}

// The drop has to come first, or it would take away the record that was just sent.
void resendItem(Session& session, const ItemInfo& item) {
    session.send(makeMessage(ITEMACT_DROP, item.id));
    sendItems(session, {item});
}

void showWornWings(Session& session) {
    Character& hero = session.hero();
    // Whatever is worn in the wings' slot shows the same wings, and an empty slot shows none.
    hero.info.wingsAniId = wornItem(hero, hero.id(), kWingsPosition) ? kWings : 0;
    announceAttribute(session, USERATTRIB_WINGS, hero.info.wingsAniId);
}

void announceStrength(Session& session) {
    Character& hero = session.hero();
    const Strength now = wornStrength(hero, hero.info.nID);
    // Storing the new sum makes a repeated call harmless, since the difference is then 0. When a
    // worn bronze sword rises from level 1 to 2, the sum goes from 20 to 25 and the hero gains 5.
    const Strength before = std::exchange(hero.state<Belongings>().fromEquipment, now);
    const auto change = [&](UserAttribute attribute, std::int32_t& value, std::int32_t gain) {
        // Changes the hero's record and sends the new total, not the gain. The gain is negative
        // when equipment comes off.
        announceAttribute(session, attribute, static_cast<std::uint32_t>(value += gain));
    };
    change(USERATTRIB_ATTACK, hero.info.nAtk, now.attack - before.attack);
    change(USERATTRIB_DEFENSE, hero.info.nDef, now.defence - before.defence);
    change(USERATTRIB_SKILL_ATTACK, hero.info.nSkillAtk, now.skillAttack - before.skillAttack);
    const _Parter_Data partner = partnerOf(hero);
    session.send(makeMessage(
        _MSG_EUDEMONATTRIB,
        PartnerAttributes{
            .id = partner.nID,
            .numbers = {{EUDEMONATTRIB_ATTACK, static_cast<std::uint32_t>(partner.nAtk)},
                        {EUDEMONATTRIB_DEFENSE, static_cast<std::uint32_t>(partner.nDef)},
                        {EUDEMONATTRIB_LIFE_POINT, partner.usPhysicalStrength},
                        {EUDEMONATTRIB_SKILL_ATTACK, static_cast<std::uint32_t>(partner.nSkillAtk)}}}));
}

void earn(Session& session, Currency currency, std::uint32_t amount) {
    const Purse& purse = purseOf(currency);
    // The client gets the new total, not the amount earned.
    announceAttribute(session, purse.attribute, session.hero().info.*purse.amount += amount);
}

bool pay(Session& session, Currency currency, std::uint32_t amount) {
    const Purse& purse = purseOf(currency);
    std::uint32_t& owned = session.hero().info.*purse.amount;
    // The amounts are unsigned, so a subtraction without this test would wrap to a huge fortune.
    // Owning exactly the price is enough.
    if (owned < amount) {
        refuse(session, std::string(purse.name) + "不足");
        return false;
    }
    announceAttribute(session, purse.attribute, owned -= amount);
    return true;
}

void gainExperience(Session& session, std::uint32_t amount) {
    __SRV_USER_INFO__& hero = session.hero().info;
    hero.dwExp += amount;
    // One gain may bring several levels. The experience needed does not change here: with 350
    // gained from 0 and 150 needed, the hero rises twice and keeps 50. At level 99 the experience
    // just adds up. If the need were 0, he would rise straight to 99.
    while (hero.dwExp >= hero.dwMaxExp && hero.ucLevel < kHighestLevel) {
        hero.dwExp -= hero.dwMaxExp;
        announceAttribute(session, USERATTRIB_LEV, ++hero.ucLevel);
    }
    announceAttribute(session, USERATTRIB_EXP, hero.dwExp);
}

void refuse(Session& session, const std::string& reason) {
    session.send(makeMessage(_MSG_TALK, __SRV_MSG_INFO__{.usType = TALK_ERROR, .szContent = reason}));
}

// Built anew at each call, so it reflects what the partner wears at that moment, and changes made
// to the returned record are lost. With a plain bronze sword of level 1 the attack is 120 + 20 =
// 140.
_Parter_Data partnerOf(Character& hero) {
    constexpr std::uint32_t kLook = 131010;
    constexpr std::uint16_t kLife = 640;
    const std::int32_t id = hero.info.nID + kPartnerIdOffset;
    const Strength worn = wornStrength(hero, id);
    return {.nID = id,
            .dwLookFace = kLook,
            .idOwner = hero.info.nID,
            .strName = "小桃",
            .usLevel = 10,
            .strClanName = "游侠",
            .dwExp = 60,
            .dwMaxExp = 150,
            // The money tree shows these three as life, skill defence and defence.
            .usStrengthPoint = kLife,
            .usPhysicalStrength = static_cast<std::uint16_t>(worn.defence),
            .nHp = kLife,
            .nFacePhoto = kLook,
            .idType = 1,
            .nAtk = kPartnerAttack + worn.attack,
            .nDef = worn.defence,
            .nSkillAtk = kPartnerAttack + worn.skillAttack};
}

}  // namespace sample
