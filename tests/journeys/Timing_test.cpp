// Servers and networks differ in when the messages of a map arrive, and phones in how long they take over
// them. The player must find the same town and the same battles.
#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Hud/BattleHeroFace.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/SceneFunctions.h"
#include "Core/Upcalls.h"
#include "MapObjects/Hero.h"
#include "Protocol/BattleCommands.h"
#include "Protocol/MapSet.h"
#include "Scenes/MainInterface.h"
#include "Scenes/MapFunctions.h"
#include "Scenes/MapLayer.h"
#include "engine/Clock.h"
#include "engine/Director.h"
#include "journeys/Destinations.h"
#include "server/Fighters.h"
#include "server/Town.h"
#include "support/Journey.h"
#include "vlengine/VLMessageCenter.h"

#include <deque>

namespace {

using namespace test;
using VLEngine::VLMessageCenter;

enum class Timing {
    Usual,      // the server sends the rest when the client has loaded the map
    OnePacket,  // all comes with the map's name; from here on the server waits for nothing
    OneAFrame,  // a slow network
    SlowPhone,  // each message uses up the time that a frame has for them
};
constexpr std::pair<Timing, const char*> kTimings[] = {{Timing::Usual, "usual"},
                                                       {Timing::OnePacket, "one packet"},
                                                       {Timing::OneAFrame, "one a frame"},
                                                       {Timing::SlowPhone, "slow phone"}};

// Stands between the network and the message centre of the game.
class Postman : public engine::Object {
public:
    void attach() {
        current_ = this;
        VLMessageCenter::getSingleton()->registCommand(kPause, {this, &Postman::pause});
        engine::director()->setMessageStep([] { current_->deliver(); });
    }

    Timing timing = Timing::Usual;

private:
    static constexpr std::uint16_t kPause = 1;

    void pause() { engine::sleepFor(std::chrono::milliseconds(10)); }

    void deliver() {
        VLMessageCenter& center = *VLMessageCenter::getSingleton();
        while (const auto message = center.next())
            if (message->getId() != kPause) arrived_.push_back(*message.get());
        for (std::size_t count = timing == Timing::OneAFrame ? 1 : arrived_.size();
             count > 0 && !arrived_.empty(); --count) {
            center.receive(arrived_.front());
            arrived_.pop_front();
            if (timing == Timing::SlowPhone) center.receive(sample::Message(kPause));
        }
        center.dispatchWaiting();
    }

    static inline Postman* current_ = nullptr;
    std::deque<sample::Message> arrived_;
};

using Look = std::multiset<std::string>;

// These follow from who was there first, the fighters or the controls: the panel of a rival's aid, the charge
// of the ultimate skill, and the mana of a pet's opponent. A boss's bar trails after each hit.
constexpr std::string_view kLeftOut[] = {"256-2018-700002", "256-5006", "256-2018--1--1", "256-2018--1-111"};

void addShown(engine::Node& node, const std::string& path, Look& look) {
    if (!node.getIsVisible() || std::ranges::count(kLeftOut, path) > 0) return;
    look.insert(path);
    if (const engine::Array* children = node.getChildren())
        for (const auto& child : *children) {
            auto& widget = static_cast<engine::Node&>(*child);
            addShown(widget, fmt::format("{}-{}", path, widget.getTag()), look);
        }
}

Look lookOfTown() {
    Look look;
    for (const auto& element : getMapLayer()->arrayOfElement()->getVector())
        look.insert(fmt::format("element {} of kind {}", element->getTag(), element->getFlag()));
    const engine::Point place = Hero::getSingleton()->getPosition();
    look.insert(fmt::format("hero at {}, {}", place.x, place.y));
    addShown(*getMapLayer()->getMainInterface(), "5918", look);
    return look;
}

Look lookOfBattle() {
    const __stMapBlockInfo__& block = *NewBattleMessage::getSingleton()->getCurBlockInfo();
    Look look{fmt::format("block {} from {} to {}", block.usCutIndex, block.usLeft, block.usRight),
              fmt::format("leads: {}", NBRole::isTeamLeader())};
    for (const auto& role : battleRoles())
        look.insert(fmt::format("fighter {} of camp {}, look {}", role->getID(), role->getInfo().ucCamp,
                                role->getInfo().nLookface));
    addShown(*battleManager(), "256", look);
    return look;
}

// The part of what is left out above that must be the same whenever the fighters were there first.
Look lookOfEarlyFighters() {
    constexpr int kRivalsAid = sample::kFirstAidId + 1;
    Look look;
    for (engine::Node* node :
         {battleManager()->getChildByTag(NBManager::kUltimateTag), battleHud()->getChildByTag(kRivalsAid)})
        if (node) addShown(*node, std::to_string(node->getTag()), look);
    return look;
}

class MapMessages : public Journey {
protected:
    MapMessages() {
        // Most battles are wider than the ferry.
        server.on(actionEnterMap, [this](sample::Session& session, const auto&) {
            sample::enterTown(session, sample::kFerry, {7, 13});
            sendRest(session);
        });
        // The next map follows at once, without a town between two battles.
        server.on(CopyCommand::Leave, [](sample::Session&, auto&) {});
    }

    // After a map's name, has the server send the rest without waiting for the client.
    void sendRest(sample::Session& session) {
        if (postman->timing == Timing::Usual) return;
        const bool isTown = session.hero().map.kind & MAPTYPE_BATTLE_DISABLE;
        auto answer = isTown ? makeMessage(_MSG_ACTION, __SRV_ACTION_INFO__{.usAction = actionEnterMapOK})
                             : makeMessage(CopyCommand::MapLoaded);
        server.dispatch(session, answer);
    }

    void runUntil(const std::string& what, const std::function<bool()>& condition) {
        player.waitUntil(what, [&] {
            runSlowFrame(kFrameLength);
            return condition();
        });
    }

    // Expects the place to look as in the usual timing, which comes first, once everything has arrived.
    void expectUsual(const std::string& place, Look (*look)()) {
        constexpr int kFramesToSettle = 4;
        constexpr int kMaxFrames = 60;
        const auto known = usual_.find(place);
        const bool isFirst = known == usual_.end();
        Look seen;
        for (int frames = isFirst ? kFramesToSettle : kMaxFrames; frames > 0; --frames) {
            runSlowFrame(kFrameLength);
            seen = look();
            if (!isFirst && seen == known->second) return;
        }
        const Look& usual = usual_.try_emplace(place, seen).first->second;
        Look missing;
        Look added;
        std::ranges::set_difference(usual, seen, std::inserter(missing, missing.end()));
        std::ranges::set_difference(seen, usual, std::inserter(added, added.end()));
        EXPECT_TRUE(missing.empty() && added.empty())
            << place << "\nmissing: " << testing::PrintToString(missing)
            << "\nadded: " << testing::PrintToString(added);
    }

    engine::Ref<Postman> postman = engine::make<Postman>();

private:
    static constexpr int kFrameLength = 15;

    std::map<std::string, Look> usual_;
};

TEST_F(MapMessages, ShowTheSameWheneverTheyCome) {
    player.reachHomePage();
    postman->attach();
    for (const auto& [timing, name] : kTimings) {
        SCOPED_TRACE(name);
        postman->timing = timing;
        player.reachHomePage();
        player.tapWidget("7008-5");
        runUntil("the town", isInGame);
        expectUsual("the ferry", lookOfTown);
        for (const Destination& battle : allBattles()) {
            const engine::Weak<NBManager> lastBattle = battleManager();
            if (lastBattle) NewBattleMessage::getSingleton()->sendLeaveCopyMapMessage();
            battle.setOut(player);
            sendRest(player.session());
            runUntil(battle.name, [&] { return !lastBattle && battle.isReached(player); });
            expectUsual(battle.name, lookOfBattle);
            // However slow the phone, the load must not end before what came with the map's name.
            if (timing == Timing::OnePacket || timing == Timing::SlowPhone)
                expectUsual(battle.name + ", where the fighters were first", lookOfEarlyFighters);
        }
        sample::enterTown(player.session());
        sendRest(player.session());
        runUntil("the town",
                 [] { return isOn(kTownMaps) && NewBattleMessage::getSingleton()->getMapLoadFinish(); });
        expectUsual("the town", lookOfTown);
        player.logOut();
    }
}

}  // namespace
