/*
 * Turns the raw rows of the item and equipment tables into records at each call. A getter passes
 * its key, table and column list to getRecord(), which finds the row and fills one field per list
 * entry; nothing is cached, so callers that need a record often should keep it. The two yes-or-no
 * questions at the end use the rows directly, one by the mere presence of a key and one by
 * searching ranges.
 */
#include "Data/TableParser.h"

#include <algorithm>

namespace {

// The number is the column's place in the file, counted from 0. The type of the field picks the
// conversion in fromColumn(), so changing that type also changes how the column is read.
constexpr Column<stuItemtype> kItemtypeColumns[] = {
    {0, into<&stuItemtype::id>},
    {1, into<&stuItemtype::sort>},
    {2, into<&stuItemtype::name>},
    {3, into<&stuItemtype::icon>},
    {4, into<&stuItemtype::description>},
    {5, into<&stuItemtype::monopoly>},
    {6, into<&stuItemtype::amount_limit>},
    {7, into<&stuItemtype::need_profession>},
    {8, into<&stuItemtype::need_level>},
    {9, into<&stuItemtype::price>},
    {10, into<&stuItemtype::emoney>},
    {11, into<&stuItemtype::effect_type_1>},
    {12, into<&stuItemtype::effect_param_1>},
    {13, into<&stuItemtype::effect_type_2>},
    {14, into<&stuItemtype::effect_param_2>},
    {15, into<&stuItemtype::effect_type_3>},
    {16, into<&stuItemtype::effect_param_3>},
    {17, into<&stuItemtype::data1>},
    {18, into<&stuItemtype::idPath>},
};

// A row "3|500|2000|10" gives nMarkLev 3, nNeedExp 500, nNeedMoney 2000 and nAddNum 10.
constexpr Column<stuTally> kTallyColumns[] = {
    {0, into<&stuTally::nMarkLev>},
    {1, into<&stuTally::nNeedExp>},
    {2, into<&stuTally::nNeedMoney>},
    {3, into<&stuTally::nAddNum>},
};

// Three pairs of effect type and value start at column 3, with each type just before its value.
constexpr Column<BaoShuxing> kBaoShuxingColumns[] = {
    {0, into<&BaoShuxing::id>},
    {1, into<&BaoShuxing::equip_position>},
    {2, into<&BaoShuxing::gem_itemtype>},
    {3, into<&BaoShuxing::effect_type_1>},
    {4, into<&BaoShuxing::effect_param_1>},
    {5, into<&BaoShuxing::effect_type_2>},
    {6, into<&BaoShuxing::effect_param_2>},
    {7, into<&BaoShuxing::effect_type_3>},
    {8, into<&BaoShuxing::effect_param_3>},
};

// The key is the id in column 0 alone. Star, parts and level are plain fields, so a row can't be
// looked up by them.
constexpr Column<stuEquipmentStar> kEquipmentStarColumns[] = {
    {0, into<&stuEquipmentStar::id>},          {1, into<&stuEquipmentStar::star>},
    {2, into<&stuEquipmentStar::parts>},       {3, into<&stuEquipmentStar::leveltype>},
    {4, into<&stuEquipmentStar::level>},       {5, into<&stuEquipmentStar::money>},
    {6, into<&stuEquipmentStar::itemtypeid>},  {7, into<&stuEquipmentStar::num>},
    {8, into<&stuEquipmentStar::attrtype_1>},  {9, into<&stuEquipmentStar::attrdata_1>},
    {10, into<&stuEquipmentStar::attrtype_2>}, {11, into<&stuEquipmentStar::attrdata_2>},
};

// Six pairs follow the first three columns: type n is in column 2n + 1 and its value in 2n + 2.
// Pair 6 is thus in columns 13 and 14.
constexpr Column<stuEquipAddition> kEquipAdditionColumns[] = {
    {0, into<&stuEquipAddition::id>},
    {1, into<&stuEquipAddition::nGroup>},
    {2, into<&stuEquipAddition::addition_level>},
    {3, into<&stuEquipAddition::addition_type_1>},
    {4, into<&stuEquipAddition::addition_param_1>},
    {5, into<&stuEquipAddition::addition_type_2>},
    {6, into<&stuEquipAddition::addition_param_2>},
    {7, into<&stuEquipAddition::addition_type_3>},
    {8, into<&stuEquipAddition::addition_param_3>},
    {9, into<&stuEquipAddition::addition_type_4>},
    {10, into<&stuEquipAddition::addition_param_4>},
    {11, into<&stuEquipAddition::addition_type_5>},
    {12, into<&stuEquipAddition::addition_param_5>},
    {13, into<&stuEquipAddition::addition_type_6>},
    {14, into<&stuEquipAddition::addition_param_6>},
};

// Six item types come first, then pairs numbered from 2 to 6; there is no pair 1. Attribute n is
// in column 2n + 3 and its value in 2n + 4, so pair 2 is in columns 7 and 8.
constexpr Column<stuSuit> kSuitColumns[] = {
    {0, into<&stuSuit::id>},        {1, into<&stuSuit::itemtype1>}, {2, into<&stuSuit::itemtype2>},
    {3, into<&stuSuit::itemtype3>}, {4, into<&stuSuit::itemtype4>}, {5, into<&stuSuit::itemtype5>},
    {6, into<&stuSuit::itemtype6>}, {7, into<&stuSuit::attr2>},     {8, into<&stuSuit::data2>},
    {9, into<&stuSuit::attr3>},     {10, into<&stuSuit::data3>},    {11, into<&stuSuit::attr4>},
    {12, into<&stuSuit::data4>},    {13, into<&stuSuit::attr5>},    {14, into<&stuSuit::data5>},
    {15, into<&stuSuit::attr6>},    {16, into<&stuSuit::data6>},
};

// Columns 3 to 6 hold a minimum for each of the four colours. No maximum is read from this table.
constexpr Column<stuAttrRange> kAttrRangeColumns[] = {
    {0, into<&stuAttrRange::id>},         {1, into<&stuAttrRange::lev>},
    {2, into<&stuAttrRange::attr>},       {3, into<&stuAttrRange::green_min>},
    {4, into<&stuAttrRange::blue_min>},   {5, into<&stuAttrRange::purple_min>},
    {6, into<&stuAttrRange::yellow_min>},
};

// Laid out like the suits above: six ids, then pairs 2 to 6 from column 7 on. The records have
// different field names, so each needs its own list.
constexpr Column<stuMountsEquip> kMountsEquipColumns[] = {
    {0, into<&stuMountsEquip::id>},          {1, into<&stuMountsEquip::equip_id_1>},
    {2, into<&stuMountsEquip::equip_id_2>},  {3, into<&stuMountsEquip::equip_id_3>},
    {4, into<&stuMountsEquip::equip_id_4>},  {5, into<&stuMountsEquip::equip_id_5>},
    {6, into<&stuMountsEquip::equip_id_6>},  {7, into<&stuMountsEquip::attr_type_2>},
    {8, into<&stuMountsEquip::attr_num_2>},  {9, into<&stuMountsEquip::attr_type_3>},
    {10, into<&stuMountsEquip::attr_num_3>}, {11, into<&stuMountsEquip::attr_type_4>},
    {12, into<&stuMountsEquip::attr_num_4>}, {13, into<&stuMountsEquip::attr_type_5>},
    {14, into<&stuMountsEquip::attr_num_5>}, {15, into<&stuMountsEquip::attr_type_6>},
    {16, into<&stuMountsEquip::attr_num_6>},
};

constexpr Column<stuSmeltmaterial> kSmeltmaterialColumns[] = {
    {0, into<&stuSmeltmaterial::itemtype_id>},
    {1, into<&stuSmeltmaterial::addenergy>},
    {2, into<&stuSmeltmaterial::addgemenergy>},
};

}  // namespace

// Ids above the range of int wrap to negative keys here, just as they did when the table was
// loaded. Item 3000000000 is stored and looked up as -1294967296, so the two still meet.
stuItemtype TableParser::getItemInfoByKey(unsigned itemType) const {
    return getRecord(itemType, TABLE::itemtype, kItemtypeColumns);
}

// A missing key gives an empty row, which fills the record with zeros. For a key other than 0, a
// caller can tell this by nMarkLev, since column 0 is also the key of the row.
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

// The key is the id of the suit in column 0. Finding a suit by one of its item types would take a
// search through the rows.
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

// Only the presence of the row counts, so none of its columns is turned into a field. A stored row
// has at least the text of its key, while a missing one gives an empty view.
bool TableParser::isBatchOpenType(unsigned key) const {
    return !valueOfTable(key, TABLE::u_batchopentype_type).empty();
}

// The rows describe ranges of item types, so the item can't serve as a key and the rows are
// searched until one fits. The order of the map doesn't matter, as one match is enough, and ranges
// may overlap.
bool TableParser::isExportItemTypeByKey(unsigned itemType) const {
    return std::ranges::any_of(rows(TABLE::export_item_type), [itemType](const auto& entry) {
        // Both ends belong to the range: with 1000 in column 1 and 1999 in column 2, item 1999
        // matches and 2000 doesn't. The ends are read as unsigned, like the item, so that ids
        // above the range of int compare in the right order.
        const TableRow range(entry.second);
        return range.size() > 0 && fromColumn<unsigned>(range[1]) <= itemType &&
               itemType <= fromColumn<unsigned>(range[2]);
    });
}
