/*
 * Keeps the server's NPCs, their menus and the tap listeners, and leads each player through a
 * dialogue. A talk request stores a copy of the NPC and the first page of its menu in the
 * session's OpenMenu. sendDialog() always shows the last page of that state, and takeAnswer()
 * reads the client's number against the same page, so both must see the same pages. An answer runs
 * a deed, opens a submenu as a further page or goes back one page.
 */
#include "server/Npcs.h"

#include "Protocol/DialogRecords.h"
#include "server/Town.h"

#include <algorithm>
#include <span>

namespace sample {

namespace {

constexpr std::size_t kMaxOptionsShown = NpcDialogMessage::kMaxOptions;
constexpr const char* kBack = "返回";

// An option does its deed or opens its submenu. One that has neither leads back from a submenu.
struct Entry {
    std::string text;
    Server::EventHandler deed;
    std::vector<Entry> entries;
};

struct Townsfolk {
    std::vector<Npc> npcs;
    std::map<std::uint32_t, std::vector<Entry>> menus;
    std::vector<NpcListener> tapListeners;
};

using Page = std::vector<Entry>;

// The last page is shown; the others led there.
struct OpenMenu {
    Npc npc;
    std::vector<Page> pages;
};

// The last entry of a full page holds all the rest.
Page firstPageOf(Page entries, std::size_t room) {
    // With room for 4 and 10 entries, the first 3 stay and the fourth is kMoreOptions, which holds
    // the other 7. That rest isn't split here, but only when the player opens it. The room must be
    // at least 1.
    if (entries.size() <= room) return entries;
    // The rest is copied out before resize() below cuts it off.
    Entry more{
        kMoreOptions, nullptr, {entries.begin() + static_cast<std::ptrdiff_t>(room) - 1, entries.end()}};
    entries.resize(room - 1);
    entries.push_back(std::move(more));
    return entries;
}

void sendDialog(Session& session, NpcDialogMessage::Action action) {
    const auto& [npc, pages] = session.state<OpenMenu>();
    NpcDialogMessage dialog{action, npc.record.nID, static_cast<int>(npc.record.dwFace), npc.record.szName,
                            npc.greeting};
    // Without pages the message has no options, as when a dialogue closes. Answers count from 1,
    // and takeAnswer() subtracts that 1 again.
    if (!pages.empty())
        for (std::uint8_t answer = 0; const Entry& entry : pages.back())
            dialog.options.push_back({.answer = ++answer, .text = entry.text});
    session.send(makeMessage(_MSG_TASKDIALOG, dialog));
}

void openSubmenu(std::vector<Page>& pages, const Page& entries) {
    // One place fewer than on a first page, which leaves room for the way back added below.
    pages.push_back(firstPageOf(entries, kMaxOptionsShown - 1));
    pages.back().push_back({kBack, nullptr, {}});
}

void talk(Session& session, std::uint32_t npcId) {
    Townsfolk& folk = session.server().state<Townsfolk>();
    const auto found = std::ranges::find(folk.npcs, npcId, [](const Npc& each) { return each.record.nID; });
    if (found == folk.npcs.end()) return;
    // A copy, so that a listener's words replace the greeting for this dialogue only. All
    // listeners run, even for an NPC without a greeting, and the last one with words to say wins.
    Npc npc = *found;
    session.server().log("{} talks to NPC {}", session.hero().name(), npcId);
    for (const NpcListener& listener : folk.tapListeners)
        if (const std::string words = listener(session, npcId); !words.empty()) npc.greeting = words;
    // An NPC who speaks through a script opens no dialogue here unless a listener gave him words.
    if (npc.greeting.empty()) return;
    // Replaces any menu that was open. An NPC without options gets one empty page, on which every
    // answer is out of range.
    session.state<OpenMenu>() = {npc, {firstPageOf(folk.menus[npcId], kMaxOptionsShown)}};
    sendDialog(session, NpcDialogMessage::kOpen);
}

void takeAnswer(Session& session, Message& message) {
    const std::size_t answer = readRecord<NpcDialogAnswer>(message).value_or(NpcDialogAnswer{}).answer;
    std::vector<Page>& pages = session.state<OpenMenu>().pages;
    // Refuses answers when no menu is open and numbers that the shown page doesn't have. Zero must
    // go here, before the subtraction below.
    if (pages.empty() || answer < 1 || answer > pages.back().size()) return;

    // A copy, since clearing, popping or adding pages below can destroy the entry inside its page.
    const Entry chosen = pages.back()[answer - 1];
    session.server().log("{} chose {}", session.hero().name(), chosen.text);
    if (chosen.deed) {
        // Cleared before the close message, which thus carries no options, and a second answer to
        // the same dialogue finds no page.
        pages.clear();
        sendDialog(session, NpcDialogMessage::kClose);
        return chosen.deed(session);
    }
    if (chosen.entries.empty())
        pages.pop_back();
    else
        openSubmenu(pages, chosen.entries);
    sendDialog(session, NpcDialogMessage::kOpen);
}

// Searches depth first and returns the first match. Titles of submenus don't count, since they
// have no deed. The pointer holds only until the menu changes.
const Entry* findOption(const std::vector<Entry>& menu, const std::string& text) {
    for (const Entry& entry : menu) {
        if (entry.deed && entry.text == text) return &entry;
        if (const Entry* below = findOption(entry.entries, text)) return below;
    }
    return nullptr;
}

void collectDeeds(const std::vector<Entry>& menu, std::vector<Server::EventHandler>& deeds) {
    for (const Entry& entry : menu) {
        if (entry.deed) deeds.push_back(entry.deed);
        collectDeeds(entry.entries, deeds);
    }
}

void addTownsfolk(Server& server) {
    constexpr std::uint16_t kServerNpc = 1;
    constexpr std::uint16_t kScriptNpc = 4;
    const auto add = [&](std::uint32_t id, const char* name, Cell cell, std::string greeting) {
        // Numbers the townsfolk from 1, so kSteward, 2003, gets face 3 and look 500003. An id
        // below kCaptain would wrap round.
        const std::uint32_t number = id - kCaptain + 1;
        // An empty greeting alone makes an NPC a scripted one: it sets both his type and his
        // script flag.
        const bool hasScript = greeting.empty();
        addNpc(server, {{.nID = id,
                         .usPosX = cell.column,
                         .usPosY = cell.row,
                         .dwLookFace = 500000 + number,
                         .usType = hasScript ? kScriptNpc : kServerNpc,
                         .szName = name,
                         .dwScriptFlag = hasScript,
                         .dwFace = number},
                        kTown.mapId,
                        std::move(greeting)});
    };
    add(kCaptain, "校尉", {20, 11}, "城外不太平。壮士可愿一战？");
    add(kScholar, "先生", {6, 11}, "");
    add(kSteward, "管家", {15, 10}, "客官有何吩咐？");
}

const Area kNpcs([](Server& server) {
    addTownsfolk(server);
    server.on(_MSG_TASKDIALOG, takeAnswer);
    server.onByte(_MSG_CASTTIME, NpcTalk::kCommand,
                  [](Session& session, Message& message) { talk(session, message.readUInt()); });
});

}  // namespace

void addNpc(Server& server, Npc npc) {
    server.state<Townsfolk>().npcs.push_back(std::move(npc));
}

const std::vector<Npc>& allNpcs(Server& server) {
    return server.state<Townsfolk>().npcs;
}

void addOption(Server& server, std::uint32_t npcId, std::vector<std::string> path,
               Server::EventHandler deed) {
    // A pointer, since it moves down one level for each title. For {"商店", "杂货铺"} it finds or makes
    // the submenu "商店" and then adds "杂货铺" to its entries. The path needs at least one title.
    std::vector<Entry>* menu = &server.state<Townsfolk>().menus[npcId];
    for (const std::string& title : std::span(path).first(path.size() - 1)) {
        auto submenu = std::ranges::find(*menu, title, &Entry::text);
        // insert() returns the new place, which is needed because growth can invalidate the old
        // iterator.
        if (submenu == menu->end()) submenu = menu->insert(submenu, {title, nullptr, {}});
        menu = &submenu->entries;
    }
    menu->push_back({path.back(), std::move(deed), {}});
}

bool takeOption(Session& session, const std::string& text) {
    // Goes through the NPCs by ascending id, so with equal texts the lowest id wins.
    for (const auto& [npcId, menu] : session.server().state<Townsfolk>().menus) {
        if (const Entry* option = findOption(menu, text)) {
            option->deed(session);
            return true;
        }
    }
    return false;
}

std::vector<Server::EventHandler> deedsOf(Server& server, std::uint32_t npcId) {
    std::vector<Server::EventHandler> deeds;
    collectDeeds(server.state<Townsfolk>().menus[npcId], deeds);
    return deeds;
}

void offerFirst(Server& server, std::uint32_t npcId, const std::string& text) {
    // Keeps the order of the others and changes nothing without a match. Since pages are cut only
    // when a player talks, the entry moved here also escapes kMoreOptions.
    std::ranges::stable_partition(server.state<Townsfolk>().menus[npcId],
                                  [&](const Entry& entry) { return entry.text == text; });
}

void onNpcTapped(Server& server, NpcListener listener) {
    server.state<Townsfolk>().tapListeners.push_back(std::move(listener));
}

}  // namespace sample
