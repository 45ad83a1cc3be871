/*
 * Looks up one row of a skill or monster table by its key and returns it as a record by value. The
 * constant arrays pair a column's position in the row, counted from 0, with the member that takes
 * it. A getter hands getRecord the key, the table and the matching array, so a change in a table's
 * column order is made in the array and not in the getter. Magic types take another path:
 * NewTableParser answers with a pointer, which is turned into a value here.
 */
#include "Data/TableParser.h"

#include "Data/NewTableParser.h"

namespace {

constexpr Column<stuMagicStudy> kMagicStudyColumns[] = {
    {0, into<&stuMagicStudy::id>},
    {1, into<&stuMagicStudy::need_level>},
    {2, into<&stuMagicStudy::need_profession>},
    {3, into<&stuMagicStudy::money>},
    {4, into<&stuMagicStudy::godexp>},
    {5, into<&stuMagicStudy::cost_soul>},
};

// Two tables are read through this array, magic_fightEx and magic_fightEx_PP, so a changed
// position affects both getters and both tables have to keep the same layout.
constexpr Column<stuFightCost> kFightCostColumns[] = {
    {0, into<&stuFightCost::id>}, {1, into<&stuFightCost::N1>}, {2, into<&stuFightCost::N2>},
    {3, into<&stuFightCost::N3>}, {4, into<&stuFightCost::N4>},
};

// The count stands before the magics, so magic1 is column 2 and magicN is column N + 1. In
// kMonsterMagicColumns the same member names sit one column earlier, so the two arrays can't stand
// in for each other.
constexpr Column<stuMonsterComboMagic> kMonsterComboMagicColumns[] = {
    {0, into<&stuMonsterComboMagic::id>},     {1, into<&stuMonsterComboMagic::count>},
    {2, into<&stuMonsterComboMagic::magic1>}, {3, into<&stuMonsterComboMagic::magic2>},
    {4, into<&stuMonsterComboMagic::magic3>}, {5, into<&stuMonsterComboMagic::magic4>},
    {6, into<&stuMonsterComboMagic::magic5>}, {7, into<&stuMonsterComboMagic::magic6>},
    {8, into<&stuMonsterComboMagic::magic7>}, {9, into<&stuMonsterComboMagic::magic8>},
};

constexpr Column<stuMonsterMagic> kMonsterMagicColumns[] = {
    {0, into<&stuMonsterMagic::id>},     {1, into<&stuMonsterMagic::magic1>},
    {2, into<&stuMonsterMagic::magic2>}, {3, into<&stuMonsterMagic::magic3>},
    {4, into<&stuMonsterMagic::magic4>}, {5, into<&stuMonsterMagic::magic5>},
    {6, into<&stuMonsterMagic::magic6>}, {7, into<&stuMonsterMagic::magic7>},
    {8, into<&stuMonsterMagic::magic8>},
};

// The numbered parameters run from column 2 to column 7, paramN being column N + 1, and the two
// strParam members follow in columns 8 and 9.
constexpr Column<stuMagicDynExpand> kMagicDynExpandColumns[] = {
    {0, into<&stuMagicDynExpand::id>},        {1, into<&stuMagicDynExpand::type>},
    {2, into<&stuMagicDynExpand::param1>},    {3, into<&stuMagicDynExpand::param2>},
    {4, into<&stuMagicDynExpand::param3>},    {5, into<&stuMagicDynExpand::param4>},
    {6, into<&stuMagicDynExpand::param5>},    {7, into<&stuMagicDynExpand::param6>},
    {8, into<&stuMagicDynExpand::strParam1>}, {9, into<&stuMagicDynExpand::strParam2>},
};

constexpr Column<stuMagicFightStage> kMagicFightStageColumns[] = {
    {0, into<&stuMagicFightStage::id>},       {1, into<&stuMagicFightStage::text>},
    {2, into<&stuMagicFightStage::lookface>}, {3, into<&stuMagicFightStage::magic1>},
    {4, into<&stuMagicFightStage::magic2>},   {5, into<&stuMagicFightStage::magic3>},
};

constexpr Column<stuEudMagicInfo> kEudMagicInfoColumns[] = {
    {0, into<&stuEudMagicInfo::id>},     {1, into<&stuEudMagicInfo::param1>},
    {2, into<&stuEudMagicInfo::param2>}, {3, into<&stuEudMagicInfo::param3>},
    {4, into<&stuEudMagicInfo::param4>},
};

constexpr Column<stuEudLevExp> kEudLevExpColumns[] = {
    {0, into<&stuEudLevExp::id>},
    {1, into<&stuEudLevExp::type>},
    {2, into<&stuEudLevExp::level>},
    {3, into<&stuEudLevExp::exp>},
};

}  // namespace

stuMagicStudy TableParser::getMagicStudyByKey(int key) const {
    return getRecord(key, TABLE::magic_study, kMagicStudyColumns);
}

stuFightCost TableParser::getFightCostByKey(int key) const {
    return getRecord(key, TABLE::magic_fightEx, kFightCostColumns);
}

stuFightCost TableParser::getFightCostPvPByKey(int key) const {
    return getRecord(key, TABLE::magic_fightEx_PP, kFightCostColumns);
}

stuMonsterComboMagic TableParser::getMonsterComboMagic(int key) const {
    return getRecord(key, TABLE::u_monstertype_combo, kMonsterComboMagicColumns);
}

stuMonsterMagic TableParser::getMonsterMagic(unsigned key) const {
    return getRecord(key, TABLE::u_monstermagic, kMonsterMagicColumns);
}

stuMagicDynExpand TableParser::getMagicDynExpandByKey(int key) const {
    return getRecord(key, TABLE::magic_fight_dynExpand, kMagicDynExpandColumns);
}

stuMagicFightStage TableParser::getMagicFightStageByKey(int key) const {
    return getRecord(key, TABLE::magic_fight_stage, kMagicFightStageColumns);
}

stuEudMagicInfo TableParser::getEudMagicInfoByKey(int key) const {
    return getRecord(key, TABLE::u_magictypeEx, kEudMagicInfoColumns);
}

stuEudLevExp TableParser::getEudLevExp(unsigned key) const {
    return getRecord(key, TABLE::u_eudemon_levexp, kEudLevExpColumns);
}

stuMagictype TableParser::getMagicTypeByKey(int skill) const {
    // The lookup takes an unsigned key, so a negative skill wraps to a very large one, such as -1
    // to 4294967295 with 32 bits.
    const stuMagictype* record = NewTableParser::getSingleton()->getMagictype(static_cast<unsigned>(skill));
    // A skill without a record gives a default-constructed stuMagictype, so callers needn't test
    // for null. A found record is copied, and changes to the result don't reach the parser's own
    // record.
    return record ? *record : stuMagictype();
}
