/*
 * Sets up a small town with the hero in it and lets a test act as the server. Messages for the
 * client are dispatched straight to its message center, and those it sends are read back from the
 * server object. The constructor creates the scene, the hero, the map and his position in that
 * order, then empties the queue. Script calls are logged in the Lua global called, which the
 * functions from listenFor() add to and calls() empties.
 */
#include "town/TownTest.h"

#include "Core/Send.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "Protocol/UserInfoCommands.h"
#include "engine/Async.h"
#include "support/DrawnMap.h"
#include "vlengine/VLMessageCenter.h"

#include <fmt/format.h>
#include <lua.hpp>

#include <filesystem>

namespace test {

TownTest::TownTest() {
    std::vector<std::string> rows(18, std::string(90, '.'));
    // The # block covers columns 20 to 33 of rows 0 to 7.
    for (std::size_t row = 0; row < 8; ++row) rows[row].replace(20, 14, std::string(14, '#'));
    const std::filesystem::path drawn = DrawnMap::write(stage.folder(), "9.tmx", rows);
    std::filesystem::create_directories(stage.folder() / "common");
    // Moves the whole map folder, not just 9.tmx. The new parent must exist already, as rename
    // creates no folders.
    std::filesystem::rename(drawn.parent_path(), stage.folder() / "common/map");
    addAnimations(1100, {1100});
    // Has to be a string before a listener runs, since Lua can't append to nil.
    run("called = ''");

    GameCommonMsgRecive::getSingleton()->createGameScene();
    receive(makeMessage(USERINFO_HERO, heroRecord()));
    enterMap(kMapId);
    placeHero(5, 5);
    // The result is dropped; the call drains what the setup made the client send.
    sent(_MSG_ACTION);
}

__SRV_USER_INFO__ TownTest::heroRecord() {
    return {.nID = kHeroId,
            .dwLookFace = 111010,
            .strName = "Arin",
            .ucLevel = 12,
            .usElever = 2,
            .szTribeName = languageText("str5001")};
}

// Players are placed in hundredths of a cell, so column 8 becomes 800, while npcAt() takes whole
// cells.
__SRV_PLAYER_INFO__ TownTest::playerAt(std::uint32_t id, int column, int row) {
    return {.nID = id,
            .dwLookFace = 111010,
            .usPosX = static_cast<std::uint16_t>(column * 100),
            .usPosY = static_cast<std::uint16_t>(row * 100),
            .strName = "Bob",
            .szTribeName = languageText("str5001")};
}

__SRV_NPC_INFO__ TownTest::npcAt(std::uint32_t id, int column, int row) {
    return {.nID = id,
            .usPosX = static_cast<std::uint16_t>(column),
            .usPosY = static_cast<std::uint16_t>(row),
            .dwLookFace = 500001,
            .usType = 1,
            .szName = "校尉"};
}

void TownTest::receive(const Message& message) {
    const engine::Ref<Message> copy = engine::make<Message>();
    *copy = message;
    VLEngine::VLMessageCenter::getSingleton()->dispatch(copy);
}

void TownTest::enterMap(std::uint32_t id, std::uint32_t kind, std::uint32_t templateId) {
    receive(makeMessage(_MSG_MAPINFO,
                        MapInfo{.mapId = id, .fileId = kMapFile, .kind = kind, .templateId = templateId}));
    engine::finishAsyncWork();
    stage.wait(0.05F);
}

void TownTest::placeHero(int column, int row) {
    receive(makeMessage(_MSG_ACTION, __SRV_ACTION_INFO__{.idUser = kHeroId,
                                                         .usPosX = static_cast<std::uint16_t>(column),
                                                         .usPosY = static_cast<std::uint16_t>(row),
                                                         .usAction = actionEnterMap}));
    endWaiting();
}

std::vector<TownTest::Message> TownTest::sent(MessageId id) {
    // Goes out behind everything the client has already sent, so the loop can stop at it without
    // waiting for more. A message without an id ends the loop as well.
    send(makeMessage(_MSG_INTERNAL, true));
    std::vector<Message> found;
    for (Message next = server_.receive(); next.hasId() && next.getId() != _MSG_INTERNAL;
         next = server_.receive())
        if (next.getId() == id) found.push_back(next);
    return found;
}

void TownTest::listenFor(std::initializer_list<const char*> functions) {
    for (const char* name : functions) run(fmt::format("function {0}() called = called .. '{0} ' end", name));
}

std::string TownTest::calls() {
    lua_State* state = scripts().luaState();
    lua_getglobal(state, "called");
    // Copied before the pop, after which Lua may free the text.
    const std::string names = lua_tostring(state, -1);
    lua_pop(state, 1);
    run("called = ''");
    return names;
}

void TownTest::addAnimations(int file, std::initializer_list<int> ids) {
    std::string entries;
    for (const int id : ids)
        entries += fmt::format(
            "<key>{}</key><dict><key>box</key><string>64 64</string><key>frames</key>"
            "<dict><key>0</key><string>waiting.png 0 0 64 64 0 0</string></dict></dict>",
            id);
    stage.folder().write(fmt::format("common/ani/plist/{}.plist", file),
                         "<plist><dict>" + entries + "</dict></plist>");
    reloadAniConfig();
}

}  // namespace test
