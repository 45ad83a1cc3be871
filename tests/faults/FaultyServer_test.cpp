// The sample server's messages reach the running game cut short, with extreme values, twice, and in the wrong
// state. Each test plays in rounds, and FaultyLink watches the game meanwhile.
#include "Activities/AssistantController.h"
#include "Battle/Battle.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/SceneFunctions.h"
#include "Core/Upcalls.h"
#include "Items/EquipStrengthNode.h"
#include "Items/RoleStrengthenLifeCaseController.h"
#include "Protocol/WindowTags.h"
#include "Roles/Api.h"
#include "Roles/PartnerRecruitingController.h"
#include "Roles/RoleAndBagNode.h"
#include "Roles/RoleAttributeUpNode.h"
#include "Roles/RoleMedicationNode.h"
#include "ScriptSupport/ControllerFactory.h"
#include "ScriptSupport/ScriptRequest.h"
#include "UI/MessageWindow.h"
#include "Update/CheckUpdateWnd.h"
#include "VLNavigationController.h"
#include "VLWindow.h"
#include "engine/Director.h"
#include "faults/FaultyLink.h"
#include "faults/Repertoire.h"
#include "server/Town.h"
#include "support/Device.h"
#include "support/Fighting.h"
#include "support/Journey.h"
#include "vlengine/VLMessageCenter.h"

namespace {

using namespace test;
using Faults = FaultyLink::Faults;

constexpr std::uint32_t kArin = 1'000'001;

const std::vector<int> kMapMessages = {_MSG_PLAYER, _MSG_NPCINFO,   _MSG_NPC_MARKS,    _MSG_WALK,
                                       _MSG_ACTION, _MSG_MAPPORTAL, _MSG_AUTOFINDROAD, _MSG_USERATTRIB};
const std::vector<int> kLineupMessages = {_MSG_PLAY_FIGHTER, _MSG_MILITARY_AID, _MSG_MONSTER_INFO,
                                          _MSG_MONSTER_AI,   _MSG_ARENA_AI,     _MSG_AUTO_FIGHT_AI};
const std::vector<int> kBattleReports = {_MSG_INTERACT, _MSG_FIGHT_WALK};
const std::vector<int> kBattleEvents = {_MSG_ACTION, _MSG_CALENDARACTION, _MSG_CALL_BOSS};

// Message boxes would take all taps from the windows below them.
void closeMessageBoxes() {
    for (engine::Node* parent :
         std::initializer_list<engine::Node*>{engine::director()->runningScene(), runningUINode()}) {
        if (!parent || !parent->getChildren()) continue;
        for (const auto& child : std::vector(parent->getChildren()->begin(), parent->getChildren()->end()))
            if (dynamic_cast<MessageWindow*>(child.get()) || dynamic_cast<CheckUpdateWnd*>(child.get()))
                static_cast<engine::Node*>(child.get())->removeFromParentAndCleanup(true);
    }
}

class FaultyServer : public Journey {
protected:
    explicit FaultyServer(long rounds) : run(rounds) {
        // Without a PATH, the shell finds no browser for a link that is tapped.
        setenv("PATH", "/nonexistent", 1);
        tolerate("");
        Rehearsal rehearsal = rehearse(server.options());
        for (const Option& option : rehearsal.options)
            (option.isBattle ? battles : errands).push_back(option);
        for (const Message& message : rehearsal.messages) collection.addSound(message);
        for (const Message& message : handWrittenMessages()) collection.addSound(message);
    }
    void TearDown() override {
        bob_.reset();
        Journey::TearDown();
        std::cout << run.step() << " rounds, " << link.deliveries() << " messages, "
                  << link.understood().size() << " kinds read to their end\n";
    }

    bool nextRound() {
        link.setFaults({});
        forgetSent();
        if (run.step() > 0) Device::current().takeLog();
        if (!run.goesOn()) return false;
        link.note("Round " + std::to_string(run.step()));
        return true;
    }

    // Starts the game on an empty device, since faults may have changed the account that it has saved.
    void startAfresh() {
        bob_.reset();
        isLittered_ = false;
        player.quit();
        std::filesystem::remove_all(player.folder().path() / "files");
        player.start();
        link.attach();
    }

    // The same game goes on for some rounds if it can, so that faults add up.
    void reachTown() {
        if (!hasSession() || !isInGame() || isLittered_) {
            startAfresh();
            player.logIn();
            bob_.emplace(server, "second");
        }
        sample::enterTown(bob_->session());
        closeMessageBoxes();
        for (int left = 20; left > 0 && getCurentSceneNavigationController()->topWindowController(); --left)
            getCurentSceneNavigationController()->removeTopWindowController();
    }
    bool hasSession() { return bob_ && !engine::director()->hasEnded() && server.player(kArin); }
    sample::Session& session() { return *server.player(kArin); }

    void choose(const Option& option) {
        if (!hasSession()) return;
        // One battle may follow another at once.
        if (!option.isBattle || option.mapId != sample::kTown.mapId || run.oneIn(4)) {
            travelTo(session(), option);
            wait(0.05F);
        }
        if (hasSession()) option.deed(session());
        if (!option.needsPartner) return;
        option.deed(bob_->session());
        bob_->reportReady();
    }

    // Queues one message of each kind, cut short and whole, and each possible sub-command of each handler.
    void queueEverything() {
        for (const Message& message : collection.oneOfEachKind())
            link.queue({cutShort(message, run), message});
        for (std::uint16_t id = 0; id < UINT16_MAX; ++id)
            if (VLEngine::VLMessageCenter::getSingleton()->hasHandler(id)) link.queue(blankMessages(id));
    }
    void waitForQueue() {
        while (link.hasQueue() && !engine::director()->hasEnded()) runFrame();
    }

    // A few faults leave more of the game intact, and many try more in the same time.
    Faults anyFaults(bool leadsAway = false) {
        return {.spoilsOneIn = 3, .extraInAFrame = run.oneOf(std::array{2, 8, 16}), .leadsAway = leadsAway};
    }
    // Takes only some kinds of these messages. With all of them, one would soon close the window or end the
    // battle that the others need.
    Faults faultsAbout(const std::vector<int>& ids) {
        Faults faults = anyFaults();
        const std::vector<Kind> kinds = collection.kinds(ids);
        for (std::size_t i = 0; i < 2 + kinds.size() / 3; ++i) faults.kinds.push_back(run.oneOf(kinds));
        return faults;
    }

    // Lets the player tap now and then, since windows use much of a message only then.
    void play(int frames, const Faults& faults, std::size_t tapsOneIn = 6) {
        link.setFaults(faults);
        for (; frames > 0 && !engine::director()->hasEnded(); --frames)
            run.oneIn(tapsOneIn) ? tapAnywhere() : runFrame();
    }
    void tapAnywhere() {
        std::vector<std::string> texts;
        std::istringstream lines(player.shownTexts());
        for (std::string line; std::getline(lines, line);) texts.push_back(line);
        std::optional<engine::Point> place;
        if (!texts.empty() && run.oneIn(2)) place = Device::current().placeOfText(run.oneOf(texts));
        if (!place) place = engine::Point{run.between(0, 960), run.between(0, 640)};
        link.note(fmt::format("      tap {:.0f} {:.0f}", place->x, place->y));
        player.tap(*place);
    }

    // Now and then a game ends in messages of all kinds, which fill the screen and may lead anywhere.
    void endRound() {
        if (!run.oneIn(kRoundsOfAGame)) return;
        isLittered_ = true;
        play(10, anyFaults());
        play(6, anyFaults(true));
        if (run.oneIn(2) || engine::director()->hasEnded()) return;
        link.note("   return to the menu");
        returnMainMenu("");
        play(5, anyFaults());
    }

    // Draws each of the choices once, in any order, before any comes again.
    template <class T>
    T drawFrom(std::vector<T>& left, const std::vector<T>& choices) {
        if (left.empty()) left = choices;
        std::swap(left[run.below(left.size())], left.back());
        T drawn = left.back();
        left.pop_back();
        return drawn;
    }

    static constexpr std::size_t kRoundsOfAGame = 8;

    Endurance run;
    Collection collection;
    FaultyLink link{server, collection, run};
    std::vector<Option> errands;
    std::vector<Option> battles;

private:
    std::optional<StandIn> bob_;
    bool isLittered_ = false;
};

template <long Rounds>
struct ForRounds : FaultyServer {
    ForRounds() : FaultyServer(Rounds) {}
};

using AtTheLogin = ForRounds<2>;
TEST_F(AtTheLogin, TheGameWithstandsAFaultyServer) {
    while (nextRound()) {
        // A new account comes to the creation of its role.
        player.setAccount(run.oneIn(3) ? "guest" + std::to_string(run.step()) : "sample");
        startAfresh();
        // Most rounds get past the update unharmed.
        if (run.step() > 2 && run.oneIn(3)) {
            play(60, {.spoilsOneIn = 1, .extraInAFrame = 2, .leadsAway = run.oneIn(2)});
            continue;
        }
        player.reachHomePage();
        if (run.step() == 1) {
            queueEverything();
            waitForQueue();
            continue;
        }
        if (!run.oneIn(3)) {
            link.setFaults({.spoilsOneIn = 3});
            player.tapWidget("7008-5");
        } else {
            ControllerFactory::pushControllerByTag(run.oneOf(std::array{kLoginWindow, kRegisterWindow}));
        }
        play(20, anyFaults());
        play(15, anyFaults(true));
    }
}

using DuringAMapLoad = ForRounds<4>;
TEST_F(DuringAMapLoad, TheGameWithstandsAFaultyServer) {
    while (nextRound()) {
        Faults faults = faultsAbout(run.oneOf(
            std::array{kMapMessages, kLineupMessages, kBattleReports, kBattleEvents, std::vector<int>()}));
        faults.extraInAFrame = 0;
        faults.extraInALoad = 100;
        // The first load of a login differs from the others: the login's scene still runs.
        if (run.oneIn(6)) {
            startAfresh();
            player.reachHomePage();
            link.setFaults(faults);
            player.tapWidget("7008-5");
        } else {
            reachTown();
            link.setFaults(faults);
            if (run.oneIn(3))
                sample::enterTown(session(), run.oneIn(2) ? sample::kTown : sample::kFerry);
            else
                choose(run.oneOf(battles));
        }
        play(12, faults);
        endRound();
    }
    reachTown();
    link.setFaults({.extraInALoad = 1});
    queueEverything();
    choose(run.oneOf(battles));
    wait(0.1F);
}

class InTown : public ForRounds<6> {
protected:
    // A window builds its panels when it has slid in.
    static constexpr float kSlideSeconds = 0.8F;

    void open(int window) {
        ControllerFactory::pushControllerByTag(window);
        wait(kSlideSeconds);
    }
    void openRole() {
        openRoleWindow(0);
        wait(kSlideSeconds);
    }
    // The panels for training, medicines and strengthening have no opener in the game.
    void openRolePanels() {
        openRole();
        VLEngine::VLNode* window = getCurentSceneWindow(kRoleWindow);
        VLEngine::VLNode* panel = window ? window->getChildByTag(RoleAndBagNode::kTag) : nullptr;
        if (!panel) return;
        panel->addChild(RoleAttributeUpNode::newRoleAttributeUpNode());
        panel->addChild(RoleMedicationNode::newRoleMedicationNode());
        window->addChild(EquipStrengthNode::newEquipStrengthNode());
    }
    void openExchangeShop() {
        open(kTarotWindow);
        if (auto* tarot = openController<RoleStrengthenLifeCaseController>(kTarotWindow))
            tarot->showTarotShop();
    }
    void openCampaigns() {
        open(kAssistantWindow);
        if (auto* assistant = openController<AssistantController>(kAssistantWindow))
            assistant->setSelectPageWithIndex(1);
    }
    // These two layouts have a widget of each kind, for the widget scripts.
    static void openLayouts() {
        for (const int layout : {8001, 8002}) ScriptRequest::getSingleton()->parseUi(layout);
    }

    // Windows, and the messages that they show. Some windows are opened by a message.
    struct Topic {
        std::function<void()> open;
        std::vector<int> messages;
    };
    const std::vector<Topic> topics = {
        {nullptr, kMapMessages},
        {[this] { openRole(); }, {_MSG_ITEMINFO, _MSG_USERATTRIB, _MSG_EUDEMONATTRIB, _MSG_EUDEMONINFO}},
        {[this] { open(kChatWindow); }, {_MSG_TALK}},
        {nullptr, {_MSG_SHOP, _MSG_ITEMINFO}},
        {nullptr, {_MSG_MONEYTREE}},
        {[this] { open(kDivinationWindow); }, {_MSG_ITEM, _MSG_ITEMINFO}},
        {[this] { openRolePanels(); }, {_MSG_EUDEMONINFO, _MSG_EUDEMON, _MSG_MAGICINFO, _MSG_MATERIALMADE}},
        {[this] { openCampaigns(); }, {_MSG_USERINFO, _MSG_TRIBE}},
        {[this] { openExchangeShop(); }, {_MSG_EXCHANGE_SHOP, _MSG_ITEMINFO, _MSG_ITEM}},
        {nullptr, {_MSG_EMBLEM_SHOP}},
        {nullptr, {_MSG_TASKDIALOG, _MSG_TWICEAFFIRM, _MSG_TRAINING, _MSG_VERSION_NOTES}},
        {[this] { open(kRuneWindow); }, {_MSG_ITEMINFO, _MSG_EUDEMON, _MSG_EUDEMONINFO}},
        {[this] { open(PartnerRecruitingController::kTag); }, {_MSG_EUDEMONINFO, _MSG_MAGICINFO}},
        {openLayouts, {_MSG_CLIENTUI, _MSG_MAPDATA}},
    };
};

TEST_F(InTown, EveryHandlerAndSubCommandIsReached) {
    reachTown();
    openRolePanels();
    link.queue(handWrittenWindowContents());
    waitForQueue();
    openExchangeShop();
    openCampaigns();
    std::set<int> handled;
    for (int id = 0; id <= UINT16_MAX; ++id)
        if (VLEngine::VLMessageCenter::getSingleton()->hasHandler(id)) handled.insert(id);
    link.queue(handWrittenWindowContents());
    queueEverything();
    waitForQueue();
    for (const Message& message : handWrittenMessages())
        if (message.getId() != _MSG_MAPINFO) {
            EXPECT_THAT(link.understood(), testing::Contains(kindOf(message)));
        }

    link.setFaults({.leadsAway = true});
    for (const MessageId id : {_MSG_FASTGAME, _MSG_LOGINBACK}) link.queue(blankMessages(id));
    waitForQueue();
    for (const Kind& kind : link.understood()) handled.erase(kind.first);
    EXPECT_THAT(handled, testing::IsEmpty());
}

TEST_F(InTown, TheGameWithstandsAFaultyServer) {
    for (std::vector<Topic> left; nextRound();) {
        reachTown();
        if (run.oneIn(3)) {
            link.setFaults({.spoilsOneIn = 2});
            choose(run.oneOf(errands));
        }
        Topic topic = drawFrom(left, topics);
        if (topic.open && isInGame()) topic.open();
        // Widget scripts can change and remove what any window shows.
        if (run.oneIn(4)) topic.messages.push_back(_MSG_CLIENTUI);
        play(6, faultsAbout(topic.messages));
        // Some windows have only now been opened, by a message.
        play(topic.open ? 2 : 40, {}, 40);
        closeMessageBoxes();
        play(12, faultsAbout(topic.messages), 2);
        endRound();
    }
}

using InABattle = ForRounds<8>;
TEST_F(InABattle, TheGameWithstandsAFaultyServer) {
    constexpr engine::Point kAttackPlace{860, 90};
    constexpr int kSecondFinger = 1;
    const auto enter = [&](const Option& battle) {
        choose(battle);
        wait(0.2F);
        if (battleManager() && !run.oneIn(4)) beginBattle(1);
    };
    for (std::vector<Option> left; nextRound(); endRound()) {
        reachTown();
        // A spoilt lineup fights on with its extreme values.
        if (run.oneIn(2)) link.setFaults({.spoilsOneIn = 3});
        enter(drawFrom(left, battles));

        player.press(kAttackPlace, kSecondFinger);
        if (run.oneIn(2)) play(5, faultsAbout(kLineupMessages));
        play(15, faultsAbout(kBattleReports));
        // What faults have left behind shows when the fight goes on.
        play(run.oneIn(5) ? 300 : 30, {}, 20);
        if (run.oneIn(2)) play(10, faultsAbout(kBattleEvents));
        play(10, faultsAbout(run.oneIn(2) ? kLineupMessages : kBattleReports));
        player.release(kSecondFinger);
    }
    reachTown();
    enter(run.oneOf(battles));
    queueEverything();
    waitForQueue();
}

}  // namespace
