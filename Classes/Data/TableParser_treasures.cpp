/*
 * Reads the rows on treasures, crafting formulas and magic cards, and turns attribute codes into
 * display names. Ordinary, sky and mystical treasures have separate tables but share one column
 * array for formulas, and those three and the holy ones share another for effects. An effect takes
 * a second step after getRecord: withAttributeName replaces the code in its attribute member with
 * the name from getAttrNameByIndex. That name comes from kAttributeNames by way of languageText.
 * The other records are returned as getRecord gives them.
 */
#include "Data/LanguageTextParser.h"
#include "Data/TableParser.h"
#include "Protocol/CombatAttribute.h"

#include <algorithm>
#include <iterator>
#include <utility>

using namespace VLEngine;

namespace {

// One layout serves u_treasure_formula, treasure_formula_sky and mibao_formula, whose record types
// are aliases of stuTreasureFormula. A column added to just one of these tables needs an array of
// its own.
constexpr Column<stuTreasureFormula> kTreasureFormulaColumns[] = {
    {0, into<&stuTreasureFormula::id>},       {1, into<&stuTreasureFormula::layerNumber>},
    {2, into<&stuTreasureFormula::position>}, {3, into<&stuTreasureFormula::scrollId>},
    {4, into<&stuTreasureFormula::photoId>},
};

// Column 2 is a number in the table, but it goes into a text member because withAttributeName
// later puts the display name in the same place.
constexpr Column<stuTreasureEffect> kTreasureEffectColumns[] = {
    {0, into<&stuTreasureEffect::id>},
    {1, into<&stuTreasureEffect::layerNumber>},
    {2, into<&stuTreasureEffect::attribute>},
    {3, into<&stuTreasureEffect::price>},
};

// The column holds the attribute's code, which ends in one or two digits that its name does not depend on.
stuTreasureEffect withAttributeName(stuTreasureEffect effect, int divisor, int variant) {
    // Integer division drops the trailing digits: with divisor 10 a code of 57 gives index 5, and
    // with divisor 100 a code of 1234 gives 12. The code is overwritten, so this step must run
    // just once on a record, and callers can't get the code back from it.
    effect.attribute = TableParser::getAttrNameByIndex(effect.attribute.toInt() / divisor, variant);
    return effect;
}

// The materials are pairs from column 5 on: materialTypeN is column 2N + 3 and materiaNumN is
// column 2N + 4. The third pair, for example, is columns 9 and 10.
constexpr Column<stuShengBaoFormula> kShengBaoFormulaColumns[] = {
    {0, into<&stuShengBaoFormula::id>},           {1, into<&stuShengBaoFormula::layerNumber>},
    {2, into<&stuShengBaoFormula::position>},     {3, into<&stuShengBaoFormula::itemName>},
    {4, into<&stuShengBaoFormula::photoId>},      {5, into<&stuShengBaoFormula::materialType1>},
    {6, into<&stuShengBaoFormula::materiaNum1>},  {7, into<&stuShengBaoFormula::materialType2>},
    {8, into<&stuShengBaoFormula::materiaNum2>},  {9, into<&stuShengBaoFormula::materialType3>},
    {10, into<&stuShengBaoFormula::materiaNum3>}, {11, into<&stuShengBaoFormula::materialType4>},
    {12, into<&stuShengBaoFormula::materiaNum4>}, {13, into<&stuShengBaoFormula::materialType5>},
    {14, into<&stuShengBaoFormula::materiaNum5>}, {15, into<&stuShengBaoFormula::materialType6>},
    {16, into<&stuShengBaoFormula::materiaNum6>},
};

// Products and materials are pairs of a type and its number. productionN is column 2N with its
// number in 2N + 1, and materialN is column 2N + 6 with its number in 2N + 7, so material4 is
// column 14 and material_num4 is column 15. The six costs close the row in columns 20 to 25.
constexpr Column<stuFormulaType> kFormulaTypeColumns[] = {
    {0, into<&stuFormulaType::id>},
    {1, into<&stuFormulaType::name>},
    {2, into<&stuFormulaType::production1>},
    {3, into<&stuFormulaType::production_num1>},
    {4, into<&stuFormulaType::production2>},
    {5, into<&stuFormulaType::production_num2>},
    {6, into<&stuFormulaType::production3>},
    {7, into<&stuFormulaType::production_num3>},
    {8, into<&stuFormulaType::material1>},
    {9, into<&stuFormulaType::material_num1>},
    {10, into<&stuFormulaType::material2>},
    {11, into<&stuFormulaType::material_num2>},
    {12, into<&stuFormulaType::material3>},
    {13, into<&stuFormulaType::material_num3>},
    {14, into<&stuFormulaType::material4>},
    {15, into<&stuFormulaType::material_num4>},
    {16, into<&stuFormulaType::material5>},
    {17, into<&stuFormulaType::material_num5>},
    {18, into<&stuFormulaType::material6>},
    {19, into<&stuFormulaType::material_num6>},
    {20, into<&stuFormulaType::cost_money>},
    {21, into<&stuFormulaType::cost_exp>},
    {22, into<&stuFormulaType::cost_godexp>},
    {23, into<&stuFormulaType::cost_stamina>},
    {24, into<&stuFormulaType::cost_vitality>},
    {25, into<&stuFormulaType::cost_emoney>},
};

// Column 4 of the row is not read, so extra_level has to name column 5 and must not be moved up to
// close the gap. This record also has no id member; column 0 goes into quality.
constexpr Column<stuMagiccardQualityup> kMagiccardQualityupColumns[] = {
    {0, into<&stuMagiccardQualityup::quality>},     {1, into<&stuMagiccardQualityup::star>},
    {2, into<&stuMagiccardQualityup::need_type>},   {3, into<&stuMagiccardQualityup::need_num>},
    {5, into<&stuMagiccardQualityup::extra_level>},
};

// Four attribute pairs start at column 4: attr_typeN is column 2N + 2 and attr_numN is column 2N +
// 3, so the fourth pair is columns 10 and 11.
constexpr Column<stuMagiccardLevelup> kMagiccardLevelupColumns[] = {
    {0, into<&stuMagiccardLevelup::id>},
    {1, into<&stuMagiccardLevelup::itemtype>},
    {2, into<&stuMagiccardLevelup::strengthen_level>},
    {3, into<&stuMagiccardLevelup::level_maxexp>},
    {4, into<&stuMagiccardLevelup::attr_type1>},
    {5, into<&stuMagiccardLevelup::attr_num1>},
    {6, into<&stuMagiccardLevelup::attr_type2>},
    {7, into<&stuMagiccardLevelup::attr_num2>},
    {8, into<&stuMagiccardLevelup::attr_type3>},
    {9, into<&stuMagiccardLevelup::attr_num3>},
    {10, into<&stuMagiccardLevelup::attr_type4>},
    {11, into<&stuMagiccardLevelup::attr_num4>},
};

constexpr Column<stuMagiccardElements> kMagiccardElementsColumns[] = {
    {0, into<&stuMagiccardElements::id>},        {1, into<&stuMagiccardElements::element>},
    {2, into<&stuMagiccardElements::star>},      {3, into<&stuMagiccardElements::attr_type>},
    {4, into<&stuMagiccardElements::attr_num2>}, {5, into<&stuMagiccardElements::attr_num3>},
};

// Holds the keys of the language texts and not the texts themselves, so that a name is looked up
// when it is asked for. The search takes the first pair with a matching index, which means that a
// second pair for the same attribute would have no effect.
constexpr std::pair<int, const char*> kAttributeNames[] = {
    {AttributeStrength, "str8127"},
    {AttributePhysique, "str8128"},
    {AttributeAtk, "str6176"},
    {AttributeDef, "str6177"},
    {AttributeAccuracy, "str6178"},
    {AttributeDodge, "str6179"},
    {AttributeLife, "str6180"},
    {AttributeRage, "str8129"},
    {AttributeRageRecovery, "str8130"},
    {AttributeSkillAtk, "str8123"},
    {AttributeSkillDef, "str8124"},
    {AttributeDivineMight, "str6180"},
    {AttributeBlock, "str9318"},
    {AttributeSabotage, "str5013"},
    {AttributeCritResistance, "str9313"},
    {AttributeAttackStrength, "str9314"},
    {AttributeSkillStrength, "str9315"},
    {AttributeWithStand, "str9316"},
    {AttributeAccurate, "str9317"},
    {AttributeDefDamage, "str8132"},
    {AttributeBaojiRate, "str8131"},
    {AttributeDefBaojiRate, "str8125"},
    {AttributeBaojiDmg, "str8126"},
    {AttributeDamage, "str8133"},
};

}  // namespace

// An index that is not in kAttributeNames gives an empty name and no error. The variant matters
// for AttributeBlock alone; every other index gives the same name whatever the variant is.
VLString TableParser::getAttrNameByIndex(int index, int variant) {
    // Sky treasures, which are variant 1, have a name of their own for one attribute.
    if (index == AttributeBlock && variant == 1) return languageText("str5012");
    // The projection compares just the number of each pair with the index. The scan is linear, so
    // the pairs may stand in any order.
    const auto* name = std::ranges::find(kAttributeNames, index, &std::pair<int, const char*>::first);
    return name == std::end(kAttributeNames) ? "" : languageText(name->second);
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

// The last digit of this table's codes is not part of the attribute, hence the divisor of 10.
// Variant 0 selects the ordinary names.
stuTreasureEffect TableParser::getTreasureEffect(int key) const {
    return withAttributeName(getRecord(key, TABLE::u_treasure_effect, kTreasureEffectColumns), 10, 0);
}

// Variant 1 makes AttributeBlock read "str5012" instead of "str9318"; all else matches the
// ordinary treasures.
stuTianBaoEffect TableParser::getTianBaoEffect(int key) const {
    return withAttributeName(getRecord(key, TABLE::treasure_effect_sky, kTreasureEffectColumns), 10, 1);
}

stuMysticalEffect TableParser::getMysticalEffectByKey(int key) const {
    return withAttributeName(getRecord(key, TABLE::mibao_effect, kTreasureEffectColumns), 10, 0);
}

// Codes in the holy table end in two digits that don't count, so the divisor is 100. With 10, a
// code of 1234 would be looked up as 123 instead of 12.
stuShengBaoEffect TableParser::getShengBaoEffectByKey(int key) const {
    return withAttributeName(getRecord(key, TABLE::u_treasure_effect_holy, kTreasureEffectColumns), 100, 0);
}

// Holy treasures need an array of their own because their rows carry an item name and up to six
// materials, where the other formulas have a scroll.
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
