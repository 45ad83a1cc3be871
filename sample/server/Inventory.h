#pragma once

#include "Protocol/ItemRecords.h"
#include "Server.h"

// A hero's items, money and experience. Each change is sent to his client.
namespace sample {

constexpr std::uint32_t kBronzeSword = 100'001'005;
constexpr std::uint32_t kDragonSword = 100'001'007;
constexpr std::uint32_t kArmour = 300'001'006;
constexpr std::uint32_t kHorse = 2'510'001'001;
constexpr std::uint32_t kPurse = 3'410'000'001;
constexpr std::uint32_t kRuby = 3'900'000'001;
constexpr std::uint32_t kIron = 3'901'000'001;
constexpr std::uint32_t kFineGold = 3'901'000'002;
constexpr std::uint32_t kCraneWings = 1'999'000'010;
constexpr std::uint32_t kRune = 610'000'001;
constexpr std::uint32_t kBraveryCard = 1'800'010'005;
constexpr std::uint32_t kFood = 2'020'001;

std::vector<ItemInfo>& itemsOf(Character& hero);
// These give null when there is no such item. The pointer lasts until the next item comes or goes.
ItemInfo* findItem(Character& hero, std::uint32_t id);
ItemInfo* findItemOfType(Character& hero, std::uint32_t type);

// The first place from this one on where no item lies.
std::uint16_t freePlace(Character& hero, int firstPlace = 0);
// Returns false, and tells the player, when the bag has no open place for an item of this type.
bool hasRoomFor(Session& session, std::uint32_t type);
// Adds to a stack of the type, or else puts a new item at the first free place. Returns the item's id.
std::uint32_t giveItem(Session& session, std::uint32_t type, std::uint16_t amount = 1, int firstPlace = 0);
// Puts back what the hero has sold, as it was.
void returnItem(Session& session, ItemInfo item);
// The item goes when none of its stack is left.
void takeItem(Session& session, std::uint32_t id, std::uint16_t amount);
// Tells the client to forget the item, and sends it as it is now.
void resendItem(Session& session, const ItemInfo& item);
// Shows the hero with the wings that he wears, or without any, also when he had borrowed some.
void showWornWings(Session& session);
// Sends the strength of hero and partner, by what they wear.
void announceStrength(Session& session);

enum class Currency { Money, Emoney, Honour };
void earn(Session& session, Currency currency, std::uint32_t amount);
// Returns false, and tells the player, when the hero has too little.
bool pay(Session& session, Currency currency, std::uint32_t amount);
// Enough of it raises the hero's level.
void gainExperience(Session& session, std::uint32_t amount);

// Answers a request with a floating text, and ends the client's waiting.
void refuse(Session& session, const std::string& reason);

// The one partner whom every hero has.
_Parter_Data partnerOf(Character& hero);

}  // namespace sample
