// Hunting tarot cards. Every other card is a worthless one that can only be sold.
#include "Inventory.h"
#include "Protocol/ItemTypes.h"
#include "Protocol/ShopRecords.h"

namespace sample {
namespace {

constexpr std::uint32_t kWorthlessCard = 1'800'000'005;
constexpr std::uint32_t kFirstSpot = 101;
constexpr std::uint32_t kFirstSpotImage = 1521;
constexpr std::uint32_t kSpotCount = 5;
// One of the five spots, but listed as inactive and with a call-out, which is paid in Emoney
// instead of money.
constexpr std::uint32_t kCallOutSpot = 104;
constexpr std::uint32_t kPriceStep = 100;
constexpr std::uint32_t kCallOutPrice = 10;
constexpr std::uint32_t kSalePrice = 50;
constexpr int kCardsShown = 20;
constexpr int kCardsOfHuntAll = 4;

struct Luck {
    // Cards drawn so far. Whether it is odd or even decides the next card in hunt and the omen in
    // showOmen.
    int hunts = 0;
};

// Spot 101 costs 100 and spot 105 costs 500. A spot below the first would wrap around, as the
// numbers are unsigned, so callers have to keep to the range.
std::uint32_t priceOf(std::uint32_t spot) {
    return (spot - kFirstSpot + 1) * kPriceStep;
}

void sendSpots(Session& session, Message&) {
    std::vector<st_hunter> spots;
    for (std::uint32_t id = kFirstSpot; id < kFirstSpot + kSpotCount; ++id)
        spots.push_back({.id = id,
                         .image = kFirstSpotImage + id - kFirstSpot,
                         .isActive = id != kCallOutSpot,
                         .hasCallOut = id == kCallOutSpot,
                         .text = fmt::format("*6{}铜钱", priceOf(id))});
    session.send(makeMessage(ITEMACT_HUNTER_INFO, counted<std::uint8_t>(spots)));
    session.send(makeMessage(ITEMACT_FREE_HUNTS, std::uint8_t{0}));
}

// Draws one card. Returns false when the table is full or the hero can't pay.
bool hunt(Session& session, Currency currency, std::uint32_t price) {
    // The table is full when the first free place lies 20 or more beyond its start. This is
    // checked before the payment, so a full table costs nothing.
    if (freePlace(session.hero(), kHuntedCardPlaces.first) >= kHuntedCardPlaces.first + kCardsShown) {
        refuse(session, "牌桌已满");
        return false;
    }
    if (!pay(session, currency, price)) return false;
    // Counts only after the payment, so a failed hunt doesn't change the order of cards. The first
    // card finds 0 and is worthless, the second finds 1 and is good.
    const bool isGood = session.hero().state<Luck>().hunts++ % 2 == 1;
    giveItem(session, isGood ? kBraveryCard : kWorthlessCard, 1, kHuntedCardPlaces.first);
    return true;
}

// Shows an omen for the last card. Those of several cards would cover each other.
void showOmen(Session& session, std::uint32_t spot) {
    // The hunt has already raised the count, so the test is the reverse of the one there: after
    // the second card it is 2, which means a good one. Call this only after a hunt that succeeded.
    const bool isGood = session.hero().state<Luck>().hunts % 2 == 0;
    session.send(
        makeMessage(ITEMACT_HUNTER_TEXT, spot, VLEngine::VLString(isGood ? "*3好兆头" : "*0时运不济")));
}

// Finds only cards that lie on the table, so that one already in the bag can't be picked or sold
// this way. It tells the player of the refusal itself, and callers just stop on null.
ItemInfo* huntedCard(Session& session, std::uint32_t id) {
    ItemInfo* card = findItem(session.hero(), id);
    if (card && kHuntedCardPlaces.contains(card->usPlace)) return card;
    refuse(session, "没有这张命牌");
    return nullptr;
}

// Returns false when the card has to stay on the table.
bool pick(Session& session, std::uint32_t id) {
    ItemInfo* card = huntedCard(session, id);
    if (!card || !hasRoomFor(session, card->idType)) return false;
    // Names the place that the card leaves, so it has to be sent before the place changes.
    session.send(makeMessage(ITEMACT_CARD_PICKED, card->usPlace));
    card->usPlace = freePlace(session.hero(), kHunterBagPlaces.first);
    resendItem(session, *card);
    return true;
}

bool sell(Session& session, std::uint32_t id) {
    const ItemInfo* card = huntedCard(session, id);
    if (!card) return false;
    earn(session, Currency::Money, kSalePrice);
    session.send(makeMessage(ShopCommand::TarotSold, card->usPlace,
                             VLEngine::VLString(fmt::format("*6+{}", kSalePrice))));
    // Comes last, because the message above still reads the place from the card that is removed
    // here.
    takeItem(session, id, 1);
    return true;
}

// Does it card by card, until it fails.
void forAllHunted(Session& session, std::uint32_t type, bool (*deed)(Session&, std::uint32_t)) {
    // The ids are collected first, since a deed moves or removes items and would disturb a loop
    // over them.
    std::vector<std::uint32_t> ids;
    for (const ItemInfo& item : itemsOf(session.hero()))
        if (item.idType == type && kHuntedCardPlaces.contains(item.usPlace)) ids.push_back(item.id);
    if (ids.empty()) refuse(session, "没有这样的命牌");
    for (const std::uint32_t id : ids)
        if (!deed(session, id)) return;
}

const Area kDivinationArea([](Server& server) {
    server.on(ITEMACT_HUNTER_INFO, sendSpots);
    server.on(ITEMACT_HUNTFROMHUNTER, [](Session& session, Message& message) {
        // Brings any number into the range that priceOf needs: 0 becomes 101, and 999 becomes 105.
        const std::uint32_t spot = std::clamp(message.readUInt(), kFirstSpot, kFirstSpot + kSpotCount - 1);
        if (hunt(session, Currency::Money, priceOf(spot))) showOmen(session, spot);
    });
    server.on(ITEMACT_CALLOUTHUNTER, [](Session& session, Message&) {
        if (hunt(session, Currency::Emoney, kCallOutPrice)) showOmen(session, kCallOutSpot);
    });
    server.on(ITEMACT_HUNTALLFROMHUNTER, [](Session& session, Message&) {
        // Draws up to four cards at the first spot's price and stops at the first failure. From an
        // even count, four cards end with a good one, and the omen speaks of that one alone.
        // Without a card there is no omen.
        int count = 0;
        while (count < kCardsOfHuntAll && hunt(session, Currency::Money, priceOf(kFirstSpot))) ++count;
        if (count > 0) showOmen(session, kFirstSpot);
    });
    server.on(ITEMACT_TMPBAG_PICKUP,
              [](Session& session, Message& message) { pick(session, message.readUInt()); });
    server.on(ITEMACT_SELL_HUNT_TEMP,
              [](Session& session, Message& message) { sell(session, message.readUInt()); });
    // Picks up the good cards only; the worthless ones stay on the table until they are sold.
    server.on(ITEMACT_AUTO_DISTIALL_HUNT_TEMP,
              [](Session& session, Message&) { forAllHunted(session, kBraveryCard, pick); });
    server.on(ITEMACT_AUTO_SELL_HUNT_TEMP,
              [](Session& session, Message&) { forAllHunted(session, kWorthlessCard, sell); });
});

}  // namespace
}  // namespace sample
