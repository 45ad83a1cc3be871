#include "Data/TableParser.h"

#include <algorithm>

namespace {

constexpr Column<stuItemtype> kItemtypeColumns[] = {
    {0, &stuItemtype::id},
    {1, &stuItemtype::sort},
    {2, &stuItemtype::name},
    {3, &stuItemtype::icon},
    {4, &stuItemtype::description},
    {5, &stuItemtype::monopoly},
    {6, &stuItemtype::amount_limit},
    {7, &stuItemtype::need_profession},
    {8, &stuItemtype::need_level},
    {9, &stuItemtype::price},
    {10, &stuItemtype::emoney},
    {11, &stuItemtype::effect_type_1},
    {12, &stuItemtype::effect_param_1},
    {13, &stuItemtype::effect_type_2},
    {14, &stuItemtype::effect_param_2},
    {15, &stuItemtype::effect_type_3},
    {16, &stuItemtype::effect_param_3},
    {17, &stuItemtype::data1},
    {18, &stuItemtype::idPath},
};

constexpr Column<stuTally> kTallyColumns[] = {
    {0, &stuTally::nMarkLev},
    {1, &stuTally::nNeedExp},
    {2, &stuTally::nNeedMoney},
    {3, &stuTally::nAddNum},
};

constexpr Column<BaoShuxing> kBaoShuxingColumns[] = {
    {0, &BaoShuxing::id},
    {1, &BaoShuxing::equip_position},
    {2, &BaoShuxing::gem_itemtype},
    {3, &BaoShuxing::effect_type_1},
    {4, &BaoShuxing::effect_param_1},
    {5, &BaoShuxing::effect_type_2},
    {6, &BaoShuxing::effect_param_2},
    {7, &BaoShuxing::effect_type_3},
    {8, &BaoShuxing::effect_param_3},
};

constexpr Column<stuEquipmentStar> kEquipmentStarColumns[] = {
    {0, &stuEquipmentStar::id},          {1, &stuEquipmentStar::star},
    {2, &stuEquipmentStar::parts},       {3, &stuEquipmentStar::leveltype},
    {4, &stuEquipmentStar::level},       {5, &stuEquipmentStar::money},
    {6, &stuEquipmentStar::itemtypeid},  {7, &stuEquipmentStar::num},
    {8, &stuEquipmentStar::attrtype_1},  {9, &stuEquipmentStar::attrdata_1},
    {10, &stuEquipmentStar::attrtype_2}, {11, &stuEquipmentStar::attrdata_2},
};

constexpr Column<stuEquipAddition> kEquipAdditionColumns[] = {
    {0, &stuEquipAddition::id},
    {1, &stuEquipAddition::nGroup},
    {2, &stuEquipAddition::addition_level},
    {3, &stuEquipAddition::addition_type_1},
    {4, &stuEquipAddition::addition_param_1},
    {5, &stuEquipAddition::addition_type_2},
    {6, &stuEquipAddition::addition_param_2},
    {7, &stuEquipAddition::addition_type_3},
    {8, &stuEquipAddition::addition_param_3},
    {9, &stuEquipAddition::addition_type_4},
    {10, &stuEquipAddition::addition_param_4},
    {11, &stuEquipAddition::addition_type_5},
    {12, &stuEquipAddition::addition_param_5},
    {13, &stuEquipAddition::addition_type_6},
    {14, &stuEquipAddition::addition_param_6},
};

constexpr Column<stuSuit> kSuitColumns[] = {
    {0, &stuSuit::id},        {1, &stuSuit::itemtype1}, {2, &stuSuit::itemtype2}, {3, &stuSuit::itemtype3},
    {4, &stuSuit::itemtype4}, {5, &stuSuit::itemtype5}, {6, &stuSuit::itemtype6}, {7, &stuSuit::attr2},
    {8, &stuSuit::data2},     {9, &stuSuit::attr3},     {10, &stuSuit::data3},    {11, &stuSuit::attr4},
    {12, &stuSuit::data4},    {13, &stuSuit::attr5},    {14, &stuSuit::data5},    {15, &stuSuit::attr6},
    {16, &stuSuit::data6},
};

constexpr Column<stuAttrRange> kAttrRangeColumns[] = {
    {0, &stuAttrRange::id},         {1, &stuAttrRange::lev},      {2, &stuAttrRange::attr},
    {3, &stuAttrRange::green_min},  {4, &stuAttrRange::blue_min}, {5, &stuAttrRange::purple_min},
    {6, &stuAttrRange::yellow_min},
};

constexpr Column<stuMountsEquip> kMountsEquipColumns[] = {
    {0, &stuMountsEquip::id},          {1, &stuMountsEquip::equip_id_1},
    {2, &stuMountsEquip::equip_id_2},  {3, &stuMountsEquip::equip_id_3},
    {4, &stuMountsEquip::equip_id_4},  {5, &stuMountsEquip::equip_id_5},
    {6, &stuMountsEquip::equip_id_6},  {7, &stuMountsEquip::attr_type_2},
    {8, &stuMountsEquip::attr_num_2},  {9, &stuMountsEquip::attr_type_3},
    {10, &stuMountsEquip::attr_num_3}, {11, &stuMountsEquip::attr_type_4},
    {12, &stuMountsEquip::attr_num_4}, {13, &stuMountsEquip::attr_type_5},
    {14, &stuMountsEquip::attr_num_5}, {15, &stuMountsEquip::attr_type_6},
    {16, &stuMountsEquip::attr_num_6},
};

constexpr Column<stuSmeltmaterial> kSmeltmaterialColumns[] = {
    {0, &stuSmeltmaterial::itemtype_id},
    {1, &stuSmeltmaterial::addenergy},
    {2, &stuSmeltmaterial::addgemenergy},
};

}  // namespace

stuItemtype TableParser::getItemInfoByKey(unsigned itemType) const {
    return getRecord(itemType, TABLE::itemtype, kItemtypeColumns);
}

stuTally TableParser::getTallyByKey(int key) const {
    return getRecord(key, TABLE::tally, kTallyColumns);
}

BaoShuxing TableParser::getBOS(unsigned key) const {
    return getRecord(key, TABLE::u_equip_gem, kBaoShuxingColumns);
}

stuEquipmentStar TableParser::getEquipmentStarByKey(int key) const {
    return getRecord(key, TABLE::u_equipment_star, kEquipmentStarColumns);
}

stuEquipAddition TableParser::getEquipAdditionByKey(int key) const {
    return getRecord(key, TABLE::u_equip_addition, kEquipAdditionColumns);
}

stuSuit TableParser::getSuitKey(unsigned key) const {
    return getRecord(key, TABLE::u_item_equip_suit, kSuitColumns);
}

stuAttrRange TableParser::getMountsAttrRangeByKey(unsigned key) const {
    return getRecord(key, TABLE::u_itemtype_attr_range, kAttrRangeColumns);
}

stuMountsEquip TableParser::getMountsEquipInfoByKey(unsigned key) const {
    return getRecord(key, TABLE::u_mountsequip, kMountsEquipColumns);
}

stuSmeltmaterial TableParser::getSmeltmaterialByKey(unsigned key) const {
    return getRecord(key, TABLE::u_smeltmaterial_type, kSmeltmaterialColumns);
}

bool TableParser::isBatchOpenType(unsigned key) const {
    return !valueOfTable(key, TABLE::u_batchopentype_type).empty();
}

bool TableParser::isExportItemTypeByKey(unsigned itemType) const {
    return std::ranges::any_of(rows(TABLE::export_item_type), [itemType](const auto& entry) {
        const TableRow range(entry.second);
        return range.size() > 0 && fromColumn<unsigned>(range[1]) <= itemType &&
               itemType <= fromColumn<unsigned>(range[2]);
    });
}
