#pragma once

#include "server/Server.h"

#include <functional>
#include <string>
#include <vector>

// The town's people and their dialogues. Any area adds options to an NPC's menus:
//
//     addOption(server, kSteward, {"商店", "随机商店"}, openRandomShop);
//
// A menu with more entries than the client shows goes on under kMoreOptions.
namespace sample {

constexpr std::uint32_t kCaptain = 2001;  // leads into the battles
constexpr std::uint32_t kScholar = 2002;  // speaks through a script, and has the quests
constexpr std::uint32_t kSteward = 2003;  // has the server send what only a server can start

inline constexpr const char* kMoreOptions = "更多……";

// The marks that the client can show over an NPC's head.
enum NpcMarkKind : std::uint8_t { kNoMark = 0, kTradeMark = 1, kExclamationMark = 3, kQuestionMark = 4 };

struct Npc {
    __SRV_NPC_INFO__ record;
    std::uint32_t mapId = 0;
    std::string greeting;  // empty for one who speaks through a script
};

void addNpc(Server& server, Npc npc);
const std::vector<Npc>& allNpcs(Server& server);

// The path names the submenus and then the option. The dialogue closes before the deed is done.
void addOption(Server& server, std::uint32_t npcId, std::vector<std::string> path, Server::EventHandler deed);
// Does the deed of the option with this text without a dialogue. Returns false when no NPC has the option.
bool takeOption(Session& session, const std::string& text);
// Returns the deeds of all options in the NPC's menus.
std::vector<Server::EventHandler> deedsOf(Server& server, std::uint32_t npcId);
// Moves a submenu or option to the top of the NPC's first menu.
void offerFirst(Server& server, std::uint32_t npcId, const std::string& text);
// Hears of every tap on an NPC that reaches the server, before the dialogue opens. Returns what the NPC says
// in place of his greeting, or an empty text.
using NpcListener = std::function<std::string(Session&, std::uint32_t npcId)>;
void onNpcTapped(Server& server, NpcListener listener);

}  // namespace sample
