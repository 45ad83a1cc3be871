#pragma once

#include <cstdint>

// Every message of the three servers. The comment says which way it goes ("in" is to the client) and who
// handles or sends it; the library itself does neither for an id without one. A message that no native
// handler takes goes to the scripts' slot LuaData_NULL.
// tolua_begin
enum MessageId : std::uint16_t {
    _MSG_INTERNAL = 100,
    _MSG_NOTIFY = 130,  // in: LoginLogic.
    _MSG_YK_REGISTER = 155,
    _MSG_GENERAL = 1000,
    _MSG_REGISTER = 1001,    // out: LoginLogic. Creates a role.
    _MSG_TALK = 1004,        // both: ChatProcessor. Chat lines, notices and refusals.
    _MSG_WALK = 1005,        // out: Hero; in: MapLayer.
    _MSG_USERINFO = 1006,    // in: MapLayer; out: many. See UserInfoCommands.h.
    _MSG_ITEMINFO = 1008,    // in: ItemProcessor. Item records.
    _MSG_ITEM = 1009,        // both: ItemProcessor. See ItemActions.h.
    _MSG_ACTION = 1010,      // in: GameCommonMsgRecive; out: sendActionPacket, MapLayer.
    _MSG_PLAYER = 1014,      // in: MapLayer. Another player appears.
    _MSG_USERATTRIB = 1017,  // in: MapLayer. See UserAttribute.h.
    _MSG_FRIEND = 1019,      // out: gaddFriend, gaddBlackFriend.
    _MSG_TEAM = 1023,
    _MSG_ITEMTYPEINFO = 1032,  // out: ItemProcessor, gLookItemWithItemId, gLookItemWithItemType.
    _MSG_SHOP = 1033,          // both: ShopProcessor; out: ShopController, RandomShopController.
    _MSG_BATTLE = 1040,
    _MSG_BATTLEACK = 1042,
    _MSG_FIGHTERINFO = 1048,
    _MSG_LOGIN = 1051,
    _MSG_LOGINBACK = 1052,   // both: LoginLogic. The key for the game server.
    _MSG_CONNECT = 1052,     // both: LoginLogic. The key for the game server.
    _MSG_CONNECT_EX = 1055,  // both: LoginLogic. Account changes and refusals.
    _MSG_TRADE = 1056,
    _MSG_TRAINING = 1062,  // both: OnlineLevelUpProcessor.
    _MSG_FASTLOGIN = 1067,
    _MSG_FASTGAME = 1068,  // in: LoginLogic. A trial account.
    _MSG_SERVER_IIST = 1073,
    _MSG_ROLEINFO = 1080,  // in: LoginLogic.
    _MSG_LOGIN_GAME = 1081,
    _MSG_TEST_PLAY_RES = 1082,  // in: LoginLogic. A trial is granted.
    _MSG_NEW_ROLE = 1083,       // both: LoginLogic. A name for a new role.
    _MSG_CONNECT_PK = 1086,
    _MSG_LOGIN_NEW = 1090,
    _MSG_ACCOUNTNEW = 1090,
    _MSG_MAGICINFO = 1103,    // in: SkillStudyUpgradeProcessor; out: many. See SkillCommands.h.
    _MSG_MAPINFO = 1110,      // in: GameCommonMsgRecive. The map to enter.
    _MSG_MAPPORTAL = 1126,    // in: MapLayer. The exits of the map.
    _MSG_EUDEMONINFO = 1127,  // in: Hero; out: the role windows. Partners.
    _MSG_LEVELUP = 1129,
    _MSG_EUDEMON = 1130,        // in: Hero.
    _MSG_EUDEMONATTRIB = 1134,  // in: Hero. See UserAttribute.h.
    _MSG_MAPFINDROAD = 1141,
    _MSG_AUTOFINDROAD = 1145,  // both: Hero; out: followLink. A route across maps.
    _MSG_INSTANCE = 1170,      // out: NewBattleMessage and others. Entering and leaving copies.
    _MSG_BATTLEAWARD = 1179,
    _MSG_PLOT = 1181,
    _MSG_SHOWSTATUS = 1309,
    _MSG_ACTQUEST = 1403,  // out: CActQuestMgr; scripts read the replies.
    _MSG_MAPDATA = 1407,   // in: FileTransport. Layout packages.
    _MSG_MAILBOX = 1500,
    _MSG_MATERIALMADE = 1521,  // both: EquipMadeProcessor; out: EquipStrengthNode, BagNode.
    _MSG_SHORTCUT = 1523,      // in: MapLayer, without effect.
    _MSG_ARENA = 1530,         // out: MainInterface.
    _MSG_EQUIPPHOTO = 1603,    // in: MapLayer, without effect.
    _MSG_TWICEAFFIRM = 1605,   // in: GameCommonMsgRecive. A question to the player.
    _MSG_CLIENTUI = 1608,      // both: ScriptRequest. Widget scripts.
    _MSG_TRIBE = 1613,         // both: AssistantController; out: PartyActivityNode, BattleHeroFace.
    _MSG_MAPWORLD_INFO = 1618,
    _MSG_POLISH = 1619,
    _MSG_GIFTINFO = 1622,
    _MSG_CHGMAPLINE = 1702,  // in: GameCommonMsgRecive, without effect.
    _MSG_NPCINFO = 2030,     // in: MapLayer. An NPC appears.
    _MSG_TASKNPC = 2031,
    _MSG_TASKDIALOG = 2032,      // both: NPCDialogProcess.
    _MSG_CALENDARACTION = 2402,  // both: NewBattleMessage. Bosses, clocks and awards.
    _MSG_CASTTIME = 2405,        // out: MapLayer, BagNode. Talks to an NPC or uses an item.
    _MSG_MONEYTREE = 2408,       // both: MoneyTreeProcessor; out: MoneyTreeController.
    _MSG_INTERFACE = 2500,       // in: GameCommonMsgRecive, without effect.
    // tolua_end

    // Scripts have no names for the rest.
    _MSG_TICK = 1012,              // both: GameCommonMsgRecive.
    _MSG_INTERACT = 1022,          // both: NewBattleMessage; out: buffs and aids too. See Interact.h.
    _MSG_REGISTER_IN_GAME = 1057,  // out: LoginLogic.
    _MSG_SERVER_LIST = 1070,       // both: LoginLogic.
    _MSG_ACCOUNT_LOGIN = 1094,     // out: LoginLogic.
    _MSG_NPC_MARKS = 1142,         // in: MapLayer.
    _MSG_FLOWER = 1150,            // out: gsendFlowerTo.
    _MSG_PLAYER_QUERY = 1303,      // out: gluaLookOtherPlayerInfo, gPartnerMsg.
    _MSG_MONSTER_INFO = 1308,      // in: NewBattleMessage. Monster types and places.
    _MSG_PLAY_FIGHTER = 1310,      // in: NewBattleMessage. A fighter joins the roster.
    _MSG_FIGHT_WALK = 1311,        // both: NewBattleMessage.
    _MSG_MONSTER_AI = 1312,        // in: NewBattleMessage.
    _MSG_ARENA_AI = 1313,          // in: NewBattleMessage.
    _MSG_AUTO_FIGHT_AI = 1314,     // both: NewBattleMessage.
    _MSG_UPDATE = 1504,            // both: UpdateProcessor; out: CheckUpdateWnd.
    _MSG_VERSION_NOTES = 1527,     // both: UpdateProcessor.
    _MSG_EXCHANGE_SHOP = 1601,     // both: TarotShopExNode.
    _MSG_ACHIEVEMENT = 1609,       // out: gAchievementMsg.
    _MSG_EMBLEM_SHOP = 1615,       // both: ShopProcessor.
    _MSG_1623 = 1623,              // in: MapLayer, without effect. Its meaning is unknown.
    _MSG_CALL_BOSS = 1628,         // in: NewBattleMessage; out: BattleHeroFace. The summoned boss.
    _MSG_SWORN_PVP = 1713,         // out: NB_3V3_PVP_ResultNode, NB_3V3_PVP_Final_ResultNode.
    _MSG_WINGS_FASHION = 1715,     // out: ItemProcessor.
    _MSG_HUNDRED_BATTLES = 1724,   // out: NewBattleMessage.
    _MSG_MILITARY_AID = 2076,      // in: ReinforcementsMessage.
    _MSG_EUD_GENERAL = 2503,       // in: NewBattleMessage, which hands it to the scripts.
    _MSG_FILE_CHECK = 2600,        // out: TableParser; in: NewBattleMessage. File digests.
};                                 // tolua_export
