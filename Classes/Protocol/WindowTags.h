#pragma once

// The tags of windows that more than one area opens or looks for. A tag is also the number of the window's
// layout file.
constexpr int kTarotWindow = 1003;
constexpr int kNpcShopWindow = 1007;
constexpr int kRandomShopWindow = 1010;
constexpr int kMoneyTreeWindow = 1011;
constexpr int kRoleWindow = 2011;
constexpr int kDivinationWindow = 2013;
constexpr int kRuneWindow = 2030;
constexpr int kEmblemShopWindow = 2038;
constexpr int kSkillWindow = 4019;
constexpr int kLoginWindow = 5001;
constexpr int kServerListWindow = 5002;
constexpr int kRegisterWindow = 5003;
constexpr int kCreateRoleWindow = 5004;
constexpr int kAssistantWindow = 5201;
constexpr int kNpcDialogWindow = 5501;
constexpr int kLoginHomeWindow = 7008;
constexpr int kChatWindow = 9000;

// These two have no layout file: the battle's controller in the game scene, and a question to the player, of
// which only one can be open.
constexpr int kBattleTag = 256;
constexpr int kQuestionTag = 9'889'989;
