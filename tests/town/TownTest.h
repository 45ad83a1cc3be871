#pragma once

#include "MapObjects/Hero.h"
#include "Scenes/GameCommonMsgRecive.h"
#include "Scenes/MapFunctions.h"
#include "Scenes/MapLayer.h"
#include "support/GameServer.h"
#include "support/WidgetScriptTest.h"

#include <gmock/gmock.h>

namespace test {

// The hero stands at cell 5, 5 of a small town with a walled-in corner, and the test plays the server.
class TownTest : protected StageForScripts, public ScriptTest {
protected:
    using Message = VLEngine::VLDataTransStream;

    static constexpr int kHeroId = 1'000'001;
    static constexpr std::uint32_t kMapId = 1'000'100;
    static constexpr std::uint32_t kMapFile = 9;

    TownTest();

    static MapLayer& map() { return *getMapLayer(); }
    static Hero& hero() { return *Hero::getSingleton(); }
    static __SRV_USER_INFO__ heroRecord();
    static __SRV_PLAYER_INFO__ playerAt(std::uint32_t id, int column, int row);
    static __SRV_NPC_INFO__ npcAt(std::uint32_t id, int column, int row);

    // The message is handled at once.
    static void receive(const Message& message);
    void enterMap(std::uint32_t id, std::uint32_t kind = MAPTYPE_BATTLE_DISABLE,
                  std::uint32_t templateId = 1);
    static void placeHero(int column, int row);
    // The messages with this id that the client has sent since the last call; others are dropped.
    std::vector<Message> sent(MessageId id);

    // Defines script functions that note their calls; calls() gives the names since it was last asked.
    void listenFor(std::initializer_list<const char*> functions);
    std::string calls();
    // Adds an animation of one frame.
    void addAnimations(int file, std::initializer_list<int> ids);

    GameServer server_;
};

}  // namespace test
