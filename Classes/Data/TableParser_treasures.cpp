#include "Data/LanguageTextParser.h"
#include "Data/TableParser.h"

#include <algorithm>
#include <iterator>
#include <utility>

using namespace VLEngine;

namespace {

constexpr Column<stuTreasureFormula> kTreasureFormulaColumns[] = {
    {0, &stuTreasureFormula::id},       {1, &stuTreasureFormula::layerNumber},
    {2, &stuTreasureFormula::position}, {3, &stuTreasureFormula::scrollId},
    {4, &stuTreasureFormula::photoId},
};

constexpr Column<stuTreasureEffect> kTreasureEffectColumns[] = {
    {0, &stuTreasureEffect::id},
    {1, &stuTreasureEffect::layerNumber},
    {2, &stuTreasureEffect::attribute},
    {3, &stuTreasureEffect::price},
};

// The column holds the attribute's code, which ends in one or two digits that its name does not depend on.
stuTreasureEffect withAttributeName(stuTreasureEffect effect, int divisor, int variant) {
    effect.attribute = TableParser::getAttrNameByIndex(effect.attribute.toInt() / divisor, variant);
    return effect;
}

constexpr Column<stuShengBaoFormula> kShengBaoFormulaColumns[] = {
    {0, &stuShengBaoFormula::id},           {1, &stuShengBaoFormula::layerNumber},
    {2, &stuShengBaoFormula::position},     {3, &stuShengBaoFormula::itemName},
    {4, &stuShengBaoFormula::photoId},      {5, &stuShengBaoFormula::materialType1},
    {6, &stuShengBaoFormula::materiaNum1},  {7, &stuShengBaoFormula::materialType2},
    {8, &stuShengBaoFormula::materiaNum2},  {9, &stuShengBaoFormula::materialType3},
    {10, &stuShengBaoFormula::materiaNum3}, {11, &stuShengBaoFormula::materialType4},
    {12, &stuShengBaoFormula::materiaNum4}, {13, &stuShengBaoFormula::materialType5},
    {14, &stuShengBaoFormula::materiaNum5}, {15, &stuShengBaoFormula::materialType6},
    {16, &stuShengBaoFormula::materiaNum6},
};

constexpr Column<stuFormulaType> kFormulaTypeColumns[] = {
    {0, &stuFormulaType::id},
    {1, &stuFormulaType::name},
    {2, &stuFormulaType::production1},
    {3, &stuFormulaType::production_num1},
    {4, &stuFormulaType::production2},
    {5, &stuFormulaType::production_num2},
    {6, &stuFormulaType::production3},
    {7, &stuFormulaType::production_num3},
    {8, &stuFormulaType::material1},
    {9, &stuFormulaType::material_num1},
    {10, &stuFormulaType::material2},
    {11, &stuFormulaType::material_num2},
    {12, &stuFormulaType::material3},
    {13, &stuFormulaType::material_num3},
    {14, &stuFormulaType::material4},
    {15, &stuFormulaType::material_num4},
    {16, &stuFormulaType::material5},
    {17, &stuFormulaType::material_num5},
    {18, &stuFormulaType::material6},
    {19, &stuFormulaType::material_num6},
    {20, &stuFormulaType::cost_money},
    {21, &stuFormulaType::cost_exp},
    {22, &stuFormulaType::cost_godexp},
    {23, &stuFormulaType::cost_stamina},
    {24, &stuFormulaType::cost_vitality},
    {25, &stuFormulaType::cost_emoney},
};

constexpr Column<stuMagiccardQualityup> kMagiccardQualityupColumns[] = {
    {0, &stuMagiccardQualityup::quality},     {1, &stuMagiccardQualityup::star},
    {2, &stuMagiccardQualityup::need_type},   {3, &stuMagiccardQualityup::need_num},
    {5, &stuMagiccardQualityup::extra_level},
};

constexpr Column<stuMagiccardLevelup> kMagiccardLevelupColumns[] = {
    {0, &stuMagiccardLevelup::id},
    {1, &stuMagiccardLevelup::itemtype},
    {2, &stuMagiccardLevelup::strengthen_level},
    {3, &stuMagiccardLevelup::level_maxexp},
    {4, &stuMagiccardLevelup::attr_type1},
    {5, &stuMagiccardLevelup::attr_num1},
    {6, &stuMagiccardLevelup::attr_type2},
    {7, &stuMagiccardLevelup::attr_num2},
    {8, &stuMagiccardLevelup::attr_type3},
    {9, &stuMagiccardLevelup::attr_num3},
    {10, &stuMagiccardLevelup::attr_type4},
    {11, &stuMagiccardLevelup::attr_num4},
};

constexpr Column<stuMagiccardElements> kMagiccardElementsColumns[] = {
    {0, &stuMagiccardElements::id},        {1, &stuMagiccardElements::element},
    {2, &stuMagiccardElements::star},      {3, &stuMagiccardElements::attr_type},
    {4, &stuMagiccardElements::attr_num2}, {5, &stuMagiccardElements::attr_num3},
};

constexpr std::pair<int, const char*> kAttributeNames[] = {
    {201, "str8127"}, {202, "str8128"}, {411, "str6176"}, {421, "str6177"}, {431, "str6178"},
    {441, "str6179"}, {451, "str6180"}, {455, "str8129"}, {456, "str8130"}, {457, "str8123"},
    {458, "str8124"}, {463, "str6180"}, {474, "str9318"}, {475, "str5013"}, {476, "str9313"},
    {477, "str9314"}, {478, "str9315"}, {479, "str9316"}, {480, "str9317"}, {481, "str8132"},
    {492, "str8131"}, {496, "str8125"}, {497, "str8126"}, {498, "str8133"},
};

}  // namespace

VLString TableParser::getAttrNameByIndex(int index, int variant) {
    // Sky treasures have a name of their own for this one.
    if (index == 474 && variant == 1) return LanguageTextParser::getSingleton()->valueOfKey("str5012");
    const auto* name = std::ranges::find(kAttributeNames, index, &std::pair<int, const char*>::first);
    return name == std::end(kAttributeNames) ? ""
                                             : LanguageTextParser::getSingleton()->valueOfKey(name->second);
}

stuTreasureFormula TableParser::getTreasureFormula(int key) const {
    return getRecord(key, TABLE::u_treasure_formula, kTreasureFormulaColumns);
}

stuTianBaoFormula TableParser::getTianBaoFormula(int key) const {
    return getRecord(key, TABLE::treasure_formula_sky, kTreasureFormulaColumns);
}

stuMysticalFormula TableParser::getMysticalFormulaByKey(int key) const {
    return getRecord(key, TABLE::mibao_formula, kTreasureFormulaColumns);
}

stuTreasureEffect TableParser::getTreasureEffect(int key) const {
    return withAttributeName(getRecord(key, TABLE::u_treasure_effect, kTreasureEffectColumns), 10, 0);
}

stuTianBaoEffect TableParser::getTianBaoEffect(int key) const {
    return withAttributeName(getRecord(key, TABLE::treasure_effect_sky, kTreasureEffectColumns), 10, 1);
}

stuMysticalEffect TableParser::getMysticalEffectByKey(int key) const {
    return withAttributeName(getRecord(key, TABLE::mibao_effect, kTreasureEffectColumns), 10, 0);
}

stuShengBaoEffect TableParser::getShengBaoEffectByKey(int key) const {
    return withAttributeName(getRecord(key, TABLE::u_treasure_effect_holy, kTreasureEffectColumns), 100, 0);
}

stuShengBaoFormula TableParser::getShengBaoFormulaByKey(int key) const {
    return getRecord(key, TABLE::u_treasure_formula_holy, kShengBaoFormulaColumns);
}

stuFormulaType TableParser::getFormulaTypeByKey(unsigned key) const {
    return getRecord(key, TABLE::formula_type, kFormulaTypeColumns);
}

stuMagiccardQualityup TableParser::getMagiccardQualityupByKey(int key) const {
    return getRecord(key, TABLE::u_magiccard_qualityup, kMagiccardQualityupColumns);
}

stuMagiccardLevelup TableParser::getMagiccardLevelupByKey(int key) const {
    return getRecord(key, TABLE::u_magiccard_levelup, kMagiccardLevelupColumns);
}

stuMagiccardElements TableParser::getMagiccardElementsByKey(int key) const {
    return getRecord(key, TABLE::u_magiccard_elements, kMagiccardElementsColumns);
}
