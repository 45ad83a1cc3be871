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

// The actions that a look has animations for. From 103 on: hit, falling down, lying, hit in the air, knocked
// flying, getting up, the three phases of a jump, stunned, and standing and moving on a mount.
enum dirAction : int {
    dirAction_Stand = 101,
    dirAction_Move = 102,
    dirAction_BeiJi = 103,
    dirAction_DaoDi = 104,
    dirAction_DaoDiJingZhi = 105,
    dirAction_KongZhongBeiJi = 106,
    dirAction_KongZhongDaFei = 107,
    dirAction_QiShen = 108,
    dirAction_TiaoYueShangSheng = 109,
    dirAction_TiaoYueKongZhong = 110,
    dirAction_TiaoYueXiaLuo = 111,
    dirAction_BeiJiJingZhi = 125,
    dirAction_Stand_ZuoQi = 130,
    dirAction_Move_ZuoQi = 131,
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
