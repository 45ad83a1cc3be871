#pragma once

#include "Data/ItemRecords.h"
#include "Protocol/ItemRecords.h"
#include "Protocol/ItemTypes.h"
#include "engine/Object.h"

// The index of an attribute, which is its code divided by 10.
using SPE = int;

// One item: the server's record, joined with the row of its type. It can be copied like any value. It is an
// engine object so that a script which still holds a deleted item gets an error instead of freed memory.
//
// An index outside its list gives 0 or an empty text. Texts are marked up (UI/RichText.h).
class Item : public engine::Object {
public:
    using VLString = VLEngine::VLString;

    Item() = default;
    explicit Item(const ItemInfo& info) { init(info); }
    explicit Item(VLEngine::VLDataTransStream& message);
    bool init(const ItemInfo& info);

    ItemInfo& getData() { return info_; }
    const ItemInfo& getData() const { return info_; }
    unsigned getID() const { return info_.id; }
    unsigned getIdType() const { return info_.idType; }
    unsigned getOwnerID() const { return info_.idOwner; }
    int getAmount() const { return info_.usAmount; }
    int getPostion() const { return info_.ucPosition; }
    int getPlace() const { return info_.usPlace; }
    int getusUpLev() const { return info_.usUpLev; }
    int getStarLevel() const { return info_.ucStarLevel; }
    unsigned getMarkLev() const { return info_.dwMarkGroup; }
    unsigned getMarkExp() const { return info_.dwMarkExp; }
    bool isWorn() const { return info_.ucPosition != kInBag; }
    void setPosition(int position) { info_.ucPosition = static_cast<std::uint8_t>(position); }
    void setPlace(int place) { info_.usPlace = static_cast<std::uint16_t>(place); }
    void setOwnerID(int owner) { info_.idOwner = static_cast<std::uint32_t>(owner); }
    void setAmount(unsigned short amount) { info_.usAmount = amount; }

    // The type
    const stuItemtype& getTypeData() const { return type_; }
    void setItemtypeInfo(const stuItemtype& type);
    // Also lowers the up-level by 11, which may wrap around: scripts add the 11 again.
    void setIdType(unsigned type);
    int getIconID() const { return type_.icon; }
    const char* getName() const { return type_.name.c_str(); }
    const char* getDescribe() const { return type_.description.c_str(); }
    // What a shop pays for it: a quarter of the price that setPrice() sets.
    int getPrice() const { return type_.price / 4; }
    void setPrice(unsigned price) { type_.price = static_cast<int>(price); }
    ItemUsage usage() const;
    int positionClass() const { return positionClassOf(info_.idType); }
    // From 0 for plain equipment to 6; other items have none.
    int quality() const { return static_cast<int>(info_.idType % 100) - 5; }
    bool isPileAble() const;
    // Precious items can't be sold.
    bool isPreciousItem() const { return (type_.monopoly & kPreciousBit) != 0; }
    bool isExpiredVoucher() const;

    // The effects of the type. Their positions count only those that are there.
    int getEffectAmount() const;
    int getEffectByPos(int position) const;
    int getParamByPos(int position) const;
    VLString getEffectNameByPos(int position) const;
    VLString getNewEffectNameByPos(int position) const;
    // What an effect of equipment gains with each up-level.
    int GetStrengthenAdd(int position) const;

    // Inlaid gems
    int getGemAmount() const { return info_.ucGemAmount; }
    stGemInfo* getvecGem(int slot);
    int getGemIconByIndex(int index) const { return gemType(index).icon; }
    VLString getGemNameByIndex(int index) const { return gemType(index).name; }
    int getGemParamByPos(int index) const;

    // Extra attributes
    int getAttrAmount() const { return info_.ucAttrAmount; }
    int getAttrTypeValue(int index) const { return info_.getAttrByPos(index).nAttrType; }
    int getAttrData(int index) const { return info_.getAttrByPos(index).nAttrData; }
    VLString getAttrNameByPos(int index) const { return getAttrNameByIndex(getAttrTypeValue(index) / 10); }

    // Texts
    static VLString getAttrNameByIndex(SPE index);
    static VLString getNewAttrNameByIndex(SPE index);
    // The effects of equipment at its up-level. The key is that of the star table, or 0.
    VLString getAttr(bool showMark = false, int starKey = 0) const;
    VLString getAttrEx() const;
    // What a gem adds by its own type.
    VLString getGemAttrByIndex(int index, bool showMark = false) const;
    // What a gem adds in its slot of this item. The extra bonus of wings is in thousandths.
    VLString getGemAttrByIndexforbs(int index, bool showMark = false, bool wingsMode = false,
                                    unsigned extra = 0) const;
    // The result is valid until the next call.
    const char* getTip();

private:
    static constexpr int kPreciousBit = 0x40;

    stuItemtype gemType(int index) const;
    int markPercent() const;
    VLString descriptionLine() const;

    ItemInfo info_;
    stuItemtype type_;
    VLString tip_;
};

// An attribute code and its value.
struct ItemEffect {
    int type = 0;
    int value = 0;
};

// The three effects of an item type or a row of the gem table, empty ones too.
std::array<ItemEffect, 3> effectsOf(const auto& row) {
    return {{{row.effect_type_1, row.effect_param_1},
             {row.effect_type_2, row.effect_param_2},
             {row.effect_type_3, row.effect_param_3}}};
}
