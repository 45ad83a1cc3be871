#pragma once

#include "Protocol/Fields.h"
#include "Protocol/ItemActions.h"

// What client and game server say about items, tarot hunts and the making of equipment.

struct __stGemInfo__ {
    std::uint8_t ucPos = 0;
    std::uint32_t idType = 0;
    static void fields(auto& r, const auto& field) { field(r.ucPos, r.idType); }
};
using stGemInfo = __stGemInfo__;

struct __stAttrInfo__ {
    std::int32_t nAttrType = 0;
    std::int32_t nAttrData = 0;
    static void fields(auto& r, const auto& field) { field(r.nAttrType, r.nAttrData); }
};
using stAttrInfo = __stAttrInfo__;

// One item. Protocol/ItemTypes.h names its positions and places.
struct __item_info {
    std::uint32_t id = 0;  // 0 never names an item
    std::uint32_t idType = 0;
    std::uint32_t idOwner = 0;
    std::uint16_t usAmount = 0;
    std::uint8_t ucPosition = 0;  // where it is worn; 0 in a bag
    std::uint16_t usPlace = 0;    // where it lies in a bag
    std::uint32_t nBinding = 0;
    std::uint16_t usUpLev = 0;
    std::vector<stGemInfo> vecGem = {};
    std::uint32_t dwMarkGroup = 0;  // the mark level
    std::uint32_t dwMarkExp = 0;    // treasures: two decimal digits of bonus for each attribute
    std::uint32_t dwData1 = 0;      // vouchers: when they expire; tarot cards: experience
    std::uint32_t dwData2 = 0;      // vouchers: their shop; tarot cards: level
    std::vector<stAttrInfo> vecAttr = {};
    std::uint8_t ucStarLevel = 0;
    // Scripts can't count the two lists, so the client fills in their sizes.
    std::uint8_t ucGemAmount = 0;
    std::uint8_t ucAttrAmount = 0;

    // Zeros for an index outside the list.
    stAttrInfo getAttrByPos(int index) const {
        return index >= 0 && index < std::ssize(vecAttr) ? vecAttr[static_cast<std::size_t>(index)]
                                                         : stAttrInfo{};
    }

    static void fields(auto& r, const auto& field) {
        field(r.id, r.idType, r.idOwner, r.usAmount, r.ucPosition, r.usPlace, r.nBinding, r.usUpLev,
              counted<std::uint8_t>(r.vecGem), r.dwMarkGroup, r.dwMarkExp, r.dwData1, r.dwData2,
              counted<std::uint8_t>(r.vecAttr), r.ucStarLevel);
    }
};
using ItemInfo = __item_info;

// The sub-commands of _MSG_ITEMINFO. A count of one byte follows, and so many items.
enum class ItemList : std::uint16_t {
    Own = 1,  // any number but OtherPlayer means the same
    OtherPlayer = 4,
};
constexpr MessageId messageOf(ItemList) {
    return _MSG_ITEMINFO;
}

// A whole _MSG_ITEM that puts an item on or takes it off.
struct EquitItemData {
    ItemAction action = ITEMACT_EQUIP;
    std::uint32_t item = 0;
    std::uint8_t position = 0;
    std::uint16_t target = 0;  // a position or a bag place; 0 leaves it to the server
    std::uint32_t role = 0;
    static void fields(auto& r, const auto& field) { field(r.action, r.item, r.position, r.target, r.role); }
};

// Follows ITEMACT_MOVE.
struct Item_Move {
    std::uint32_t item = 0;
    std::uint32_t targetItem = 0;  // 0 when the target place is empty
    std::uint8_t position = 0;
    std::uint16_t place = 0;
    std::uint16_t targetPlace = 0;
    static void fields(auto& r, const auto& field) {
        field(r.item, r.targetItem, r.position, r.place, r.targetPlace);
    }
};

// The first byte of a _MSG_CASTTIME that uses an item.
enum class ItemUse : std::uint8_t {
    One = 0,  // item id, owner id
    All = 9,  // type id, item id
};
constexpr MessageId messageOf(ItemUse) {
    return _MSG_CASTTIME;
}

// The item that sweeps a dungeon, and what one use of it brings.
struct stCutWill {
    std::uint32_t idItemType = 0;
    VLEngine::VLString szName;
    std::int32_t nAddExp = 0;
    std::int32_t nAddMoney = 0;
    std::int32_t nTimes = 0;

    const char* getName() const { return szName.c_str(); }
    static void fields(auto& r, const auto& field) {
        field(r.idItemType, r.szName, r.nAddExp, r.nAddMoney, r.nTimes);
    }
};

// Which of the twenty numbered gift packages have been opened, in bits 1 to 5 of each word.
struct stPackageOpenFlag {
    std::uint32_t dwPackage1 = 0;
    std::uint32_t dwPackage2 = 0;
    std::uint32_t dwPackage3 = 0;
    std::uint32_t dwPackage4 = 0;

    bool isUsed(unsigned itemType) const {
        constexpr unsigned kFirstPackage = 3'461'000'001;
        constexpr unsigned kPerWord = 5;
        const std::array words{dwPackage1, dwPackage2, dwPackage3, dwPackage4};
        const unsigned index = itemType - kFirstPackage;
        return index / kPerWord < words.size() &&
               (words[index / kPerWord] >> (index % kPerWord + 1) & 1) != 0;
    }
    static void fields(auto& r, const auto& field) {
        field(r.dwPackage1, r.dwPackage2, r.dwPackage3, r.dwPackage4);
    }
};

// A divination spot. ITEMACT_HUNTER_INFO brings a list of them.
struct st_hunter {
    std::uint32_t id = 0;
    std::uint32_t image = 0;
    bool isActive = false;
    bool hasCallOut = false;
    VLEngine::VLString text;
    static void fields(auto& r, const auto& field) { field(r.id, r.image, r.isActive, r.hasCallOut, r.text); }
};

// The sub-commands of _MSG_MATERIALMADE.
enum class EquipMade : std::uint16_t {
    JoinGiftChips = 3,
    CloseLevelUp = 41,
    RoleEquipment = 80,
    Strengthen = 81,
    AllEquipment = 82,
    LevelUpView = 83,
    LevelUp = 84,
    LevelUpViewAgain = 86,
    LevelUpForEmoney = 88,
    StrengthenStates = 89,
    Strengthened = 91,
    RecastingItems = 92,
    CloseRecasting = 93,
    OpenRecasting = 94,
};
constexpr MessageId messageOf(EquipMade) {
    return _MSG_MATERIALMADE;
}

// Any other value means that the player lacks what it costs.
enum class StrengthenState : std::uint8_t { Possible = 1, AtMaxLevel = 2 };

// A piece of equipment on the strengthen panel. Its texts are marked up.
struct __ItemStrengthen__ {
    std::uint32_t item = 0;
    std::int32_t icon = 0;
    VLEngine::VLString name;
    std::uint16_t level = 0;
    VLEngine::VLString current;
    VLEngine::VLString next;
    VLEngine::VLString cost;
    StrengthenState state{};
    static void fields(auto& r, const auto& field) {
        field(r.item, r.icon, r.name, r.level, r.current, r.next, r.cost, r.state);
    }
};

struct __EquipStrengthen_Info__ {
    std::uint32_t role = 0;
    std::vector<__ItemStrengthen__> pieces;
    static void fields(auto& r, const auto& field) { field(r.role, counted<std::uint8_t>(r.pieces)); }
};

struct StrengthenStates {
    struct Piece {
        std::uint32_t item = 0;
        StrengthenState state{};
        static void fields(auto& r, const auto& field) { field(r.item, r.state); }
    };
    std::uint32_t role = 0;
    std::vector<Piece> pieces;
    static void fields(auto& r, const auto& field) { field(r.role, counted<std::uint8_t>(r.pieces)); }
};

// A material that a level-up takes.
struct __ConsumeEquipLevUp__ {
    std::uint32_t key = 0;
    VLEngine::VLString name;
    std::uint32_t material = 0;
    VLEngine::VLString text;
    std::uint16_t needed = 0;
    std::uint16_t owned = 0;
    std::uint32_t icon = 0;
    std::uint32_t extra = 0;
    static void fields(auto& r, const auto& field) {
        field(r.key, r.name, r.material, r.text, r.needed, r.owned, r.icon, r.extra);
    }
};

// Any other value allows both.
enum class LevelUpPayment : std::uint8_t { EmoneyOnly = 0, MaterialsOnly = 1, Either = 2 };

// What the next level of a piece of equipment costs.
struct __EquipLevUp_Info__ {
    VLEngine::VLString description;
    VLEngine::VLString text;
    std::uint32_t icon = 0;
    // The confirming request sends these three back.
    std::uint32_t first = 0;
    std::uint32_t second = 0;
    std::uint32_t third = 0;
    std::vector<__ConsumeEquipLevUp__> materials;
    LevelUpPayment payment{};
    std::uint8_t last = 0;
    static void fields(auto& r, const auto& field) {
        field(r.description, r.text, r.icon, r.second, r.first, r.third, counted<std::uint8_t>(r.materials),
              r.payment, r.last);
    }
};

// The sub-command of _MSG_INSTANCE that asks where a material is found.
constexpr std::uint16_t kFindMaterialRoad = 14;
