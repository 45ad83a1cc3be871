#pragma once

#include "Protocol/IdRange.h"

// What an item's type id says about it, and where items can be.

// Stands for no place and for no position.
constexpr int kNoPlace = 1024;

// Places in bags. The main bag starts at 0.
constexpr IdRange kHunterBagPlaces{400, 499};
constexpr IdRange kHuntedCardPlaces{500, 549};
constexpr int kFirstRunePlace = 550;

// Positions on a role.
constexpr int kInBag = 0;
constexpr IdRange kEquipmentPositions{1, 6};
constexpr IdRange kTarotPositions{51, 64};
constexpr IdRange kRunePositions{71, 82};
constexpr int kWingsPosition = 100;
constexpr int kScrollPosition = 101;
constexpr int kWingsFashionPosition = 110;
constexpr int kNotWearable = 200;

constexpr bool isWingsPosition(int position) {
    return position == kWingsPosition || position == kWingsFashionPosition;
}

constexpr IdRange kEquipmentTypes{100'000'000, 699'999'999};
constexpr IdRange kRuneTypes{610'000'000, 659'999'999};
constexpr IdRange kTarotCardTypes{1'800'000'000, 1'899'999'999};
// Cards that only feed others; no role can wear them.
constexpr IdRange kUnwearableCardTypes{1'899'000'001, 1'899'000'009};
constexpr IdRange kTreasureTypes{1'900'000'000, 1'999'000'008};
constexpr IdRange kWingsTypes{1'999'000'010, 1'999'009'010};
constexpr IdRange kWingsFashionTypes{1'999'009'011, 1'999'090'010};
constexpr IdRange kEquipScrollTypes{3'101'000'000, 3'101'999'999};
constexpr IdRange kVoucherTypes{3'600'090'001, 3'600'100'001};
constexpr IdRange kTreasureScrollTypes{3'903'002'001, 3'903'002'048};
// A package that counts as a scroll, and is never opened in batches.
constexpr unsigned kScrollPackageType = 3'461'030'000;

// What an item is used as. Scripts know the numbers, and a few of them as ItemKind.
enum ItemUsage : int {
    kUsageNone = 0,
    kUsageEquipment = 1,
    kUsageTarotCard = 2,
    kUsageMedicine = 4,
    kUsageEquipScroll = 5,
    kUsageTreasureScroll = 6,
    kUsageBox = 7,
    kUsagePackage = 8,
    kUsageGem = 9,
    kUsageMark = 10,
    kUsageMaterial = 11,
    kUsageWings = 12,
    kUsage13 = 13,
    kUsage14 = 14,
    kUsageCutWill = 15,
    kUsageBatchPackage = 16,
    kUsageWingsFashion = 17,
    kUsageGiftChip = 18,
    kUsageMount = 19,
    kUsageHufu = 20,
    kUsageScriptViewed = 21,
    kUsageArmyNameCard = 22,
    kUsageTalentCard = 23,
    kUsageVoucher = 24,
    kUsageHorn = 25,
    kUsageMixedGem = 26,
};

// Where items of a type are worn. The class of a tarot card is its type id, since any card slot takes it.
constexpr int positionClassOf(unsigned type) {
    if (kRuneTypes.contains(type)) return static_cast<int>(kRunePositions.first + type / 10'000'000 % 10);
    if (kEquipmentTypes.contains(type)) return static_cast<int>(type / 100'000'000);
    if (kEquipScrollTypes.contains(type)) return kScrollPosition;
    if (kTarotCardTypes.contains(type)) return static_cast<int>(type);
    if (kWingsTypes.contains(type)) return kWingsPosition;
    if (kWingsFashionTypes.contains(type)) return kWingsFashionPosition;
    return kNotWearable;
}
