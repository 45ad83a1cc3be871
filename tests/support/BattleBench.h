#pragma once

#include "Battle/Battle.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/State/NewBattleMessage.h"
#include "Protocol/MapKinds.h"
#include "support/GameServer.h"
#include "support/WidgetScriptTest.h"

namespace test {

// A battle without login, sample scripts or sample server: an open map of 80 × 24 cells with its controller,
// on which the test places fighters. Time passes in stage.wait().
//
//     using Hits = test::BattleBench;
//     TEST_F(Hits, ASwingHurts) {
//         enter();
//         NBRole* hero = add(heroRecord());
//         NBRole* bandit = add(monsterRecord());
//         start();
//         hero->runSkill(kSwing);
//         stage.wait(1);
//         EXPECT_EQ(bandit->getCurLife(), kLife - kAttack);
//     }
class BattleBench : protected StageForScripts, public ScriptTest {
protected:
    using Record = __stPlayFighterInfo__;
    using Message = VLEngine::VLDataTransStream;

    static constexpr unsigned kMapId = 1'000'200;
    static constexpr unsigned kHeroId = 1'000'001;
    static constexpr unsigned kRivalId = 1'000'002;
    static constexpr unsigned kMonsterId = 400'001;
    static constexpr unsigned kPetId = 1'000'000'001;
    static constexpr unsigned kSwing = 101'001'001;  // one hit of power 1000
    static constexpr unsigned kLife = 10'000;
    static constexpr int kAttack = 500;

    BattleBench();

    // Loads a battle map, which ends the battle before it, and seeds rand().
    void enter(std::uint32_t kind = MAPTYPE_COPYMAP, std::uint32_t templateId = 1, unsigned seed = 1);
    // The two halves of enter(), for messages that are to arrive during the load.
    void beginLoading(std::uint32_t kind, std::uint32_t templateId = 1);
    void finishLoading();
    // Changes only what isOn() answers.
    static void setMapKind(std::uint32_t kind, std::uint32_t templateId = 1);

    // Fighters with kLife and kAttack, without defence, skills or AI. The hero stands on cell (10, 17) and
    // fights alone; the others of camp 2 stand two cells before him.
    static Record heroRecord();
    static Record playerRecord(unsigned id = kRivalId, unsigned char camp = 2);
    static Record monsterRecord(unsigned id = kMonsterId);
    static Record petRecord(const Record& owner, unsigned id = kPetId);

    // Sends the record, and puts the fighter on the map even before its block opens. Null for a fighter of a
    // later block, and where the kind of map leaves it out.
    static NBRole* add(const Record& record);
    // Opens the first block and lets the fighters act, without a count-down. Blocks are 24 cells apart.
    void start(unsigned lastBlock = 0);
    static void openBlock(unsigned index = 0, unsigned lastBlock = 0);

    static NewBattleMessage& battle() { return *NewBattleMessage::getSingleton(); }
    // Handles a message from the server at once.
    static void receive(const Message& message);
    // What the client has sent since the last call. With a sub-command: only those, and it has been read.
    std::vector<Message> takeSent();
    std::vector<Message> takeSent(MessageId id);
    std::vector<Message> takeSent(SubCommand auto command) {
        std::vector<Message> matching;
        for (Message& message : takeSent(messageOf(command)))
            if (message.readUShort() == static_cast<std::uint16_t>(command)) matching.push_back(message);
        return matching;
    }

    std::uint32_t mapFile = 9000;  // the open map; set it before enter() for one of the sample

private:
    GameServer server_;
};

}  // namespace test
