#pragma once

#include "vlengine/VLString.h"

// Rows of the tables on items and equipment.

// An item type.
struct stuItemtype {
    unsigned id = 0;
    int sort = 0;
    VLEngine::VLString name;
    int icon = 0;
    VLEngine::VLString description;
    int monopoly = 0;
    int amount_limit = 0;
    int need_profession = 0;
    int need_level = 0;
    int price = 0;
    int emoney = 0;
    int effect_type_1 = 0;
    int effect_param_1 = 0;
    int effect_type_2 = 0;
    int effect_param_2 = 0;
    int effect_type_3 = 0;
    int effect_param_3 = 0;
    unsigned data1 = 0;
    unsigned idPath = 0;
};
using __Itemtype__ = stuItemtype;

// A mark level of an item.
struct stuTally {
    int nMarkLev = 0;
    int nNeedExp = 0;
    int nNeedMoney = 0;
    int nAddNum = 0;
};

// What a gem adds, by the place of the equipment that holds it.
struct BaoShuxing {
    int id = 0;
    int equip_position = 0;
    unsigned gem_itemtype = 0;
    int effect_type_1 = 0;
    int effect_param_1 = 0;
    int effect_type_2 = 0;
    int effect_param_2 = 0;
    int effect_type_3 = 0;
    int effect_param_3 = 0;
};

// A star level of a piece of equipment: its price and what it adds.
struct stuEquipmentStar {
    int id = 0;
    int star = 0;
    int parts = 0;
    int leveltype = 0;
    int level = 0;
    int money = 0;
    unsigned itemtypeid = 0;
    int num = 0;
    int attrtype_1 = 0;
    int attrdata_1 = 0;
    int attrtype_2 = 0;
    int attrdata_2 = 0;
};

// What an addition level of a group adds.
struct stuEquipAddition {
    int id = 0;
    int nGroup = 0;
    int addition_level = 0;
    int addition_type_1 = 0;
    int addition_param_1 = 0;
    int addition_type_2 = 0;
    int addition_param_2 = 0;
    int addition_type_3 = 0;
    int addition_param_3 = 0;
    int addition_type_4 = 0;
    int addition_param_4 = 0;
    int addition_type_5 = 0;
    int addition_param_5 = 0;
    int addition_type_6 = 0;
    int addition_param_6 = 0;
};

// A set of equipment. Two pieces already add something, so the attributes count from 2.
struct stuSuit {
    unsigned id = 0;
    unsigned itemtype1 = 0;
    unsigned itemtype2 = 0;
    unsigned itemtype3 = 0;
    unsigned itemtype4 = 0;
    unsigned itemtype5 = 0;
    unsigned itemtype6 = 0;
    unsigned attr2 = 0;
    unsigned data2 = 0;
    unsigned attr3 = 0;
    unsigned data3 = 0;
    unsigned attr4 = 0;
    unsigned data4 = 0;
    unsigned attr5 = 0;
    unsigned data5 = 0;
    unsigned attr6 = 0;
    unsigned data6 = 0;
};

// From which value on an attribute of a level has each colour of quality.
struct stuAttrRange {
    unsigned id = 0;
    unsigned lev = 0;
    unsigned attr = 0;
    unsigned green_min = 0;
    unsigned blue_min = 0;
    unsigned purple_min = 0;
    unsigned yellow_min = 0;
};

// A set of mount equipment, its attributes counted like those of stuSuit.
struct stuMountsEquip {
    int id = 0;
    unsigned equip_id_1 = 0;
    unsigned equip_id_2 = 0;
    unsigned equip_id_3 = 0;
    unsigned equip_id_4 = 0;
    unsigned equip_id_5 = 0;
    unsigned equip_id_6 = 0;
    unsigned attr_type_2 = 0;
    unsigned attr_num_2 = 0;
    unsigned attr_type_3 = 0;
    unsigned attr_num_3 = 0;
    unsigned attr_type_4 = 0;
    unsigned attr_num_4 = 0;
    unsigned attr_type_5 = 0;
    unsigned attr_num_5 = 0;
    unsigned attr_type_6 = 0;
    unsigned attr_num_6 = 0;
};

// The energy that smelting an item gives.
struct stuSmeltmaterial {
    unsigned itemtype_id = 0;
    int addenergy = 0;
    int addgemenergy = 0;
};
