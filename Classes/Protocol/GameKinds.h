#pragma once

// The kinds of things in the game, by the numbers that servers, tables and scripts know.

// tolua_begin
// The parts of a figure that equipment covers.
enum EquipmentType : int {
    EquipmentTypeHead,
    EquipmentTypeBody,
    EquipmentTypeFeet,
    EquipmentTypeHair,
    EquipmentTypeHand,
    EquipmentTypeClothes,
    EquipmentTypeTrousers,
    EquipmentTypeShoulder,
    EquipmentTypeGloves,
    EquipmentTypeSkirt,
    EquipmentTypeShoes,
    EquipmentTypeSingleSword,
    EquipmentTypeStaff,
    EquipmentTypeDoubleSword,
    EquipmentTypeShield,
};

// What a role's move handler is told.
enum LuaRoleMove : int {
    LuaRoleMoveBeing = 0,
    LuaRoleMoveEnd = 1,
};

// The elements of magic.
enum WizardElement : int {
    Wizard_NULL = 0,
    Wizard_Feng = 1,   // wind
    Wizard_Huo = 2,    // fire
    Wizard_An = 3,     // darkness
    Wizard_Shui = 4,   // water
    Wizard_Bing = 5,   // ice
    Wizard_Guang = 6,  // light
    Wizard_Lei = 7,    // thunder
    Wizard_Other = 7,
};

// A member's rank in a guild.
enum GuildRank : int {
    NullRank,
    RankLeader,
    RankLeaderWife,
    RankSamllLeader,
    RankMember,
};

// A player's class.
enum Profession : int {
    Profession_Soldier = 1,
    Profession_Mage,
    Profession_Ranger,
    Profession_Knight,
    Profession_Assassin,
};

// What an item is used as.
enum ItemKind : int {
    Item_type_Null = 0,
    Item_type_Equipt = 1,
    Item_type_Tarot = 2,
    Item_type_Medicines = 4,
    Item_type_Reel_Gem = 5,
    Item_type_Reel_Treasure = 6,
    Item_type_Normaluse_Box = 7,
    Item_type_Gift_Box = 8,
    Item_type_Gem = 9,
    Item_type_Mark = 10,
    Item_type_Other = 11,
};

// What a bag window is opened for.
enum BagViewKind : int {
    kTypeNormalBag,
    kTypeShop,
    kTypeTarot,
    kTypeChatShow,
    kTypeFuWen,
    kTypeWenZShop,
};

// The filter that shows the whole temporary bag.
enum {
    Tmep_bag_All_Type = 0,
};

// The actions that a look has animations for. Those that a single source needs have their name there, such as
// the death of a huge fighter, 132.
enum dirAction : int {
    dirAction_Stand = 101,
    dirAction_Move = 102,
    dirAction_BeiJi = 103,              // being hit
    dirAction_DaoDi = 104,              // falling down
    dirAction_DaoDiJingZhi = 105,       // lying on the ground
    dirAction_KongZhongBeiJi = 106,     // hit in the air
    dirAction_KongZhongDaFei = 107,     // knocked flying
    dirAction_QiShen = 108,             // getting up
    dirAction_TiaoYueShangSheng = 109,  // rising in a jump
    dirAction_TiaoYueKongZhong = 110,   // in the air
    dirAction_TiaoYueXiaLuo = 111,      // coming down
    dirAction_BeiJiJingZhi = 125,       // held still by a hit
    dirAction_Stand_ZuoQi = 130,        // standing on a mount
    dirAction_Move_ZuoQi = 131,         // moving on a mount
};

// Whose skill a fighter uses: its basic attack, one of its own, or that of a pet.
enum BaseSkillType : int {
    BaseSkillType_Attack,
    BaseSkillType_Skill,
    BaseSkillType_EudSkill,
};

// What choosing an option of an NPC dialogue does.
enum NpcDialogFunction : int {
    NPCDLG_FUN_CLOSE = 0,
    NPCDLG_FUN_LUA = 100,
    NPCDLG_FUN_QUEST_REC = 101,
    NPCDLG_FUN_QUEST_RET = 102,
    NPCDLG_FUN_QUEST_VIEW = 103,
    NPCDLG_FUN_SHOP_MONEY = 104,
    NPCDLG_FUN_SHOP_EMONEY = 105,
    NPCDLG_FUN_SHOP_RAND = 106,
    NPCDLG_FUN_QUEST_FIND = 107,
};
// tolua_end
