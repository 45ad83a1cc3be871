#include "Data/TableParser.h"

#include "Data/NewTableParser.h"

namespace {

constexpr Column<stuMagicStudy> kMagicStudyColumns[] = {
    {0, &stuMagicStudy::id},    {1, &stuMagicStudy::need_level}, {2, &stuMagicStudy::need_profession},
    {3, &stuMagicStudy::money}, {4, &stuMagicStudy::godexp},     {5, &stuMagicStudy::cost_soul},
};

constexpr Column<stuFightCost> kFightCostColumns[] = {
    {0, &stuFightCost::id}, {1, &stuFightCost::N1}, {2, &stuFightCost::N2},
    {3, &stuFightCost::N3}, {4, &stuFightCost::N4},
};

constexpr Column<stuMonsterComboMagic> kMonsterComboMagicColumns[] = {
    {0, &stuMonsterComboMagic::id},     {1, &stuMonsterComboMagic::count},
    {2, &stuMonsterComboMagic::magic1}, {3, &stuMonsterComboMagic::magic2},
    {4, &stuMonsterComboMagic::magic3}, {5, &stuMonsterComboMagic::magic4},
    {6, &stuMonsterComboMagic::magic5}, {7, &stuMonsterComboMagic::magic6},
    {8, &stuMonsterComboMagic::magic7}, {9, &stuMonsterComboMagic::magic8},
};

constexpr Column<stuMonsterMagic> kMonsterMagicColumns[] = {
    {0, &stuMonsterMagic::id},     {1, &stuMonsterMagic::magic1}, {2, &stuMonsterMagic::magic2},
    {3, &stuMonsterMagic::magic3}, {4, &stuMonsterMagic::magic4}, {5, &stuMonsterMagic::magic5},
    {6, &stuMonsterMagic::magic6}, {7, &stuMonsterMagic::magic7}, {8, &stuMonsterMagic::magic8},
};

constexpr Column<stuMagicDynExpand> kMagicDynExpandColumns[] = {
    {0, &stuMagicDynExpand::id},        {1, &stuMagicDynExpand::type},   {2, &stuMagicDynExpand::param1},
    {3, &stuMagicDynExpand::param2},    {4, &stuMagicDynExpand::param3}, {5, &stuMagicDynExpand::param4},
    {6, &stuMagicDynExpand::param5},    {7, &stuMagicDynExpand::param6}, {8, &stuMagicDynExpand::strParam1},
    {9, &stuMagicDynExpand::strParam2},
};

constexpr Column<stuMagicFightStage> kMagicFightStageColumns[] = {
    {0, &stuMagicFightStage::id},     {1, &stuMagicFightStage::text},   {2, &stuMagicFightStage::lookface},
    {3, &stuMagicFightStage::magic1}, {4, &stuMagicFightStage::magic2}, {5, &stuMagicFightStage::magic3},
};

constexpr Column<stuEudMagicInfo> kEudMagicInfoColumns[] = {
    {0, &stuEudMagicInfo::id},     {1, &stuEudMagicInfo::param1}, {2, &stuEudMagicInfo::param2},
    {3, &stuEudMagicInfo::param3}, {4, &stuEudMagicInfo::param4},
};

constexpr Column<stuEudLevExp> kEudLevExpColumns[] = {
    {0, &stuEudLevExp::id},
    {1, &stuEudLevExp::type},
    {2, &stuEudLevExp::level},
    {3, &stuEudLevExp::exp},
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
    const stuMagictype* record = NewTableParser::getSingleton()->getMagictype(static_cast<unsigned>(skill));
    return record ? *record : stuMagictype();
}
