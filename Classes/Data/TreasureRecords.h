#pragma once

#include "vlengine/VLString.h"

// Rows of the tables on treasures, crafting and magic cards.

// What makes a treasure. The ordinary, the sky and the mystical treasures have a table each.
struct stuTreasureFormula {
    int id = 0;
    int layerNumber = 0;
    int position = 0;
    unsigned scrollId = 0;
    unsigned photoId = 0;
};
using stuTianBaoFormula = stuTreasureFormula;
using stuMysticalFormula = stuTreasureFormula;

// What a treasure adds, with the attribute's display name.
struct stuTreasureEffect {
    int id = 0;
    int layerNumber = 0;
    VLEngine::VLString attribute;
    int price = 0;
};
using stuTianBaoEffect = stuTreasureEffect;
using stuMysticalEffect = stuTreasureEffect;
using stuShengBaoEffect = stuTreasureEffect;

// What makes a holy treasure.
struct stuShengBaoFormula {
    int id = 0;
    int layerNumber = 0;
    int position = 0;
    VLEngine::VLString itemName;
    unsigned photoId = 0;
    unsigned materialType1 = 0;
    unsigned materiaNum1 = 0;
    unsigned materialType2 = 0;
    unsigned materiaNum2 = 0;
    unsigned materialType3 = 0;
    unsigned materiaNum3 = 0;
    unsigned materialType4 = 0;
    unsigned materiaNum4 = 0;
    unsigned materialType5 = 0;
    unsigned materiaNum5 = 0;
    unsigned materialType6 = 0;
    unsigned materiaNum6 = 0;
};

// A crafting formula: products, materials and costs.
struct stuFormulaType {
    unsigned id = 0;
    VLEngine::VLString name;
    unsigned production1 = 0;
    int production_num1 = 0;
    unsigned production2 = 0;
    int production_num2 = 0;
    unsigned production3 = 0;
    int production_num3 = 0;
    unsigned material1 = 0;
    int material_num1 = 0;
    unsigned material2 = 0;
    int material_num2 = 0;
    unsigned material3 = 0;
    int material_num3 = 0;
    unsigned material4 = 0;
    int material_num4 = 0;
    unsigned material5 = 0;
    int material_num5 = 0;
    unsigned material6 = 0;
    int material_num6 = 0;
    int cost_money = 0;
    int cost_exp = 0;
    int cost_godexp = 0;
    int cost_stamina = 0;
    int cost_vitality = 0;
    int cost_emoney = 0;
};

// What raising a magic card's quality takes.
struct stuMagiccardQualityup {
    int quality = 0;
    int star = 0;
    unsigned need_type = 0;
    int need_num = 0;
    int extra_level = 0;
};

// A level of a magic card.
struct stuMagiccardLevelup {
    unsigned id = 0;
    unsigned itemtype = 0;
    int strengthen_level = 0;
    int level_maxexp = 0;
    int attr_type1 = 0;
    int attr_num1 = 0;
    int attr_type2 = 0;
    int attr_num2 = 0;
    int attr_type3 = 0;
    int attr_num3 = 0;
    int attr_type4 = 0;
    int attr_num4 = 0;
};

// What a star of an element adds to a magic card.
struct stuMagiccardElements {
    int id = 0;
    int element = 0;
    int star = 0;
    int attr_type = 0;
    int attr_num2 = 0;
    int attr_num3 = 0;
};
