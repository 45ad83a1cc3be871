// Two players who go everywhere: one who never waits, and one who never stops. GAME_SEED and GAME_MINUTES
// vary both; see support/Endurance.h.
#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/SceneFunctions.h"
#include "Core/Send.h"
#include "Core/Upcalls.h"
#include "Protocol/MapSet.h"
#include "Protocol/WindowTags.h"
#include "ScriptSupport/LayoutWidgets.h"
#include "TypingWidget.h"
#include "UI/ModalPanel.h"
#include "VLCloseButton.h"
#include "VLNavigationController.h"
#include "VLWindow.h"
#include "engine/Director.h"
#include "engine/LuaEngine.h"
#include "engine/TextInput.h"
#include "engine/TexturePages.h"
#include "journeys/Destinations.h"
#include "server/Npcs.h"
#include "server/Town.h"
#include "support/Device.h"
#include "support/Endurance.h"
#include "support/Fighting.h"
#include "support/Journey.h"
#include "vlengine/VLAnimationFactory.h"
#include "vlengine/VLMessageCenter.h"

#include <lua.hpp>

#include <cmath>

namespace {

using namespace test;
using engine::director;
using engine::Point;
using engine::TouchPhase;
using VLEngine::VLNode;

constexpr const char* kStartButton = "7008-5";

// What a finger can reach at this moment: the topmost modal window, and the widgets in and above it.
struct Screen {
    Screen() { add(*director()->runningScene()); }

    VLNode* modalWindow = nullptr;
    std::optional<Point> closeButton;
    std::vector<engine::Rect> widgets;
    std::vector<Point> fields;  // the middles of the widgets that take the keyboard

private:
    void add(engine::Node& node) {
        if (!node.getIsVisible()) return;
        if (auto* widget = dynamic_cast<VLNode*>(&node); widget && widget->getIsTouchEnabled())
            addWidget(*widget);
        if (const engine::Array* children = node.getChildren())
            for (const auto& child : *children) add(static_cast<engine::Node&>(*child));
    }

    void addWidget(VLNode& widget) {
        if (dynamic_cast<const VLEngine::VLWindow*>(&widget) || dynamic_cast<const ModalPanel*>(&widget)) {
            modalWindow = &widget;
            closeButton.reset();
            widgets.clear();
            fields.clear();
        }
        const engine::Rect screen{{}, director()->windowSize()};
        const engine::Rect area = widget.nodeToWorld()
                                      .apply(engine::Rect{{}, widget.Node::getContentSize()})
                                      .intersection(widget.touchClip().value_or(screen))
                                      .intersection(screen);
        if (area.isEmpty()) return;
        widgets.push_back(area);
        if (dynamic_cast<const VLEngine::TypingWidget*>(&widget)) fields.push_back(Stage::centerOf(widget));
        if (dynamic_cast<const VLEngine::VLCloseButton*>(&widget)) closeButton = Stage::centerOf(widget);
    }
};

bool isInTown() {
    return isInGame() && isOn(kTownMaps) && NewBattleMessage::getSingleton()->getMapLoadFinish();
}

bool isWaitingForServer() {
    return VLEngine::VLActivityIndicator::getSingleton()->getIsTouchEnabled();
}

std::vector<Destination> shuffled(std::vector<Destination> destinations, Endurance& run) {
    for (std::size_t left = destinations.size(); left > 1; --left)
        std::swap(destinations[left - 1], destinations[run.below(left)]);
    return destinations;
}

// Taps and drags at random, while the link breaks and the game goes to the background. Besides a crash or a
// complaint in the log, it is a failure when he can't get back to the town, or from there to a destination.
class ImpatientPlayer : public Journey {
protected:
    static std::vector<Destination> destinations() {
        std::vector<Destination> all = allWindows();
        all.insert(all.end(), allBattles().begin(), allBattles().end());
        all.push_back({"town", "5918", [](test::Player&) {}});
        all.push_back({"home page", "7008", [](test::Player& player) { player.logOut(); }});
        return all;
    }

    // Goes there again and again, since any gesture or mishap may lead away.
    void visit(const Destination& destination) {
        constexpr int kMaxTries = 30;
        constexpr int kTriesWithOldHero = 4;
        const bool isBattle = destination.widget.empty();
        const int gestures = (isBattle ? 40 : 20) * (run.step() > firstTour() && run.oneIn(4) ? 10 : 1);
        int done = 0;
        for (int tries = 0; done < gestures && tries < kMaxTries; ++tries) {
            if (done == 0 && tries == kTriesWithOldHero) renewHeroes();
            travelTo(destination);
            for (; done < gestures && destination.isReached(player); ++done) act();
        }
        if (done == 0) giveUp("reach " + destination.name);
        forgetSent();
    }

    // The first tour through all destinations is a brisk one, and all that ./check has time for.
    static long firstTour() { return static_cast<long>(destinations().size()); }

    Endurance run{firstTour()};

private:
    static constexpr int kThumb = 1;  // the finger that rests on the screen between gestures

    // Getting there and back.

    void travelTo(const Destination& destination) {
        constexpr double kPatienceSeconds = 15;
        returnToTown();
        destination.setOut(player);
        const double end = server.now() + kPatienceSeconds;
        const bool fidgets = run.oneIn(4);
        for (int gestures = fidgets ? 5 : 0; gestures > 0; --gestures) act();
        while (!destination.isReached(player) && isInGame() && server.now() < end) {
            pass(kSlideFrames);
            if (director()->isPaused()) act();
            if (fidgets && isInTown()) return;
        }
    }

    // He may have sold or dropped what a window needs.
    void renewHeroes() {
        breakLink();
        runFrame();
        for (sample::Account& account : server.accounts().all()) {
            if (!account.hero) continue;
            const __SRV_USER_INFO__ old = account.hero->info;
            sample::Accounts::addHero(account, old.strName, old.dwLookFace, old.ucProfession);
        }
    }

    void returnToTown() {
        constexpr int kMaxSteps = 300;
        touch(TouchPhase::Ended, {}, kThumb);
        for (int step = 0; step < kMaxSteps; ++step) {
            pass(3);
            if (!isInGame())
                stepTowardsLogin();
            else if (!isInHomeTown())
                stepOutOfMap();
            else if (isCovered())
                stepOutOfWindow(Screen());
            else if (staysInOpenTown())
                return;
        }
        giveUp("return to the town");
    }

    bool isInHomeTown() const { return isInTown() && !server.playersOn(sample::kTown.mapId).empty(); }
    static bool isCovered() { return Screen().modalWindow || isWaitingForServer(); }

    // The answer to an earlier tap may still open a window.
    bool staysInOpenTown() {
        pass(kSlideFrames);
        return isInHomeTown() && !isCovered() && !director()->isPaused();
    }

    void stepTowardsLogin() {
        // His taps may have chosen a full server. Its refusal opens the login window, which leads to another.
        const std::map<int, const char*> wayOn = {
            {kLoginHomeWindow, kStartButton}, {kLoginWindow, "5001-9"}, {kServerListWindow, "5002-5-50"}};
        const Screen screen;
        if (isWaitingForServer() || !screen.modalWindow) return pass(kSlideFrames);
        const auto way = wayOn.find(screen.modalWindow->getTag());
        const VLNode* button = way == wayOn.end() ? nullptr : findWidget(runningUINode(), way->second);
        if (!button || run.oneIn(4)) return stepOutOfWindow(screen);
        tap(Stage::centerOf(*button));
        pass(kSlideFrames);
    }

    // Most battles have no way out but their end, so the server calls them off.
    void stepOutOfMap() {
        if (run.oneIn(2)) return act();
        for (sample::Session* session : server.players()) sample::enterTown(*session);
        pass(kSlideFrames);
    }

    void stepOutOfWindow(const Screen& screen) {
        tap(screen.closeButton && !run.oneIn(4) ? *screen.closeButton : somewhere());
        pass(kSlideFrames / 2);
    }

    [[noreturn]] void giveUp(const std::string& aim) {
        player.savePicture("failure");
        throw std::runtime_error("The player can't " + aim + ". The screen (pictures/failure.png) shows:\n" +
                                 player.shownTexts());
    }

    // Gestures.

    void act() {
        constexpr std::pair<int, void (ImpatientPlayer::*)()> kGesturesByPercent[] = {
            {50, &ImpatientPlayer::tapOnce},     {8, &ImpatientPlayer::tapTwice},
            {6, &ImpatientPlayer::tapWithTwo},   {12, &ImpatientPlayer::swipe},
            {4, &ImpatientPlayer::holdAndCarry}, {10, &ImpatientPlayer::moveThumb},
            {5, &ImpatientPlayer::type},         {4, &ImpatientPlayer::hesitate},
            {1, &ImpatientPlayer::receiveNews}};
        // Few windows have a field, so he rarely leaves one alone.
        if (run.oneIn(3) && !Screen().fields.empty()) return type();
        int lot = static_cast<int>(run.below(100));
        for (const auto& [percent, gesture] : kGesturesByPercent)
            if ((lot -= percent) < 0) return (this->*gesture)();
    }

    void tapOnce() {
        tap(somewhere());
        passUpTo(6);
    }

    void tapTwice() {
        const Point place = somewhere();
        tap(place);
        passUpTo(1);
        tap(place);
    }

    void tapWithTwo() {
        constexpr int kOtherFinger = 2;
        touch(TouchPhase::Began, somewhere(), kOtherFinger);
        tap(somewhere());
        touch(TouchPhase::Ended, {}, kOtherFinger);
    }

    void swipe() { drag(0); }
    void holdAndCarry() { drag(kPickUpFrames); }

    void drag(int framesHeld) {
        const Point from = somewhere();
        const Point to = somewhere();
        touch(TouchPhase::Began, from);
        pass(framesHeld);
        for (const float part : {0.1F, 0.4F, 0.8F, 1.0F}) {
            touch(TouchPhase::Moved, from + (to - from) * part);
            passUpTo(2);
        }
        touch(run.oneIn(10) ? TouchPhase::Cancelled : TouchPhase::Ended, to);
    }

    // In a battle, the thumb mostly steers.
    void moveThumb() {
        touch(TouchPhase::Ended, {}, kThumb);
        if (run.oneIn(2)) return;
        const VLNode* stick = findWidget(battleManager(), "2020-2013");
        const Point from = stick ? Stage::centerOf(*stick) : somewhere();
        touch(TouchPhase::Began, from, kThumb);
        touch(TouchPhase::Moved, from + Point{run.between(-70, 70), run.between(-70, 70)}, kThumb);
        passUpTo(10);
    }

    // Mostly he taps a field first, and sometimes he writes a long line.
    void type() {
        constexpr std::size_t kLongLineBytes = 300;
        constexpr const char* kFiller = "😀";  // fields count characters, and this one has four bytes
        const std::string texts[] = {"7", "99999999999", "Bob", "你好", "😀", " ", "*", "/", "%s", "\n"};
        if (const std::vector<Point> fields = Screen().fields; !fields.empty() && !run.oneIn(4)) {
            tap(run.oneOf(fields));
            pass(1);
        }
        if (run.oneIn(3)) return director()->textInput().deleteBackward();
        std::string text = run.oneOf(texts);
        if (run.oneIn(3))
            while (text.size() < kLongLineBytes) text += kFiller;
        director()->textInput().insertText(text.c_str());
    }

    void hesitate() { passUpTo(40); }

    void receiveNews() {
        constexpr const char* kOptions[] = {"公告与喇叭", "提示框",    "飘字",         "提醒",
                                            "链接",       "借马",      "寄一副羽翼来", "版本说明",
                                            "借十万铜钱", "带路去渡口"};
        for (sample::Session* session : server.players()) sample::takeOption(*session, run.oneOf(kOptions));
    }

    // Mostly a widget that reacts; else a text, which may be a link or stand over a figure, or any place.
    Point somewhere() {
        const std::vector<engine::Rect> widgets = Screen().widgets;
        engine::Rect area{{}, director()->windowSize()};
        if (!widgets.empty() && !run.oneIn(5)) {
            area = run.oneOf(widgets);
        } else if (const auto texts = Device::current().placesOfTexts(); !texts.empty() && run.oneIn(2)) {
            area = run.oneOf(texts);
        }
        return {run.between(area.left(), area.right()), run.between(area.bottom(), area.top())};
    }

    // Unlike Player's, these touches take no frame, so that several fall into one.
    static void touch(TouchPhase phase, Point place, int finger = 0) {
        Device::current().touch(phase, finger, place);
    }

    void tap(Point place) {
        touch(TouchPhase::Began, place);
        passUpTo(2);
        touch(TouchPhase::Ended, place);
    }

    // Time, and what goes wrong in it.

    void passUpTo(int frames) { pass(static_cast<int>(run.below(frames + 1))); }

    void pass(int frames) {
        while (frames > 0) {
            // Most can go wrong on the way into the game and between two maps, which take only a few frames.
            const bool isUnderWay = !server.sessions().empty() && !isInTown() && !battleManager();
            if (run.oneIn(isUnderWay ? 25 : 500)) breakLink();
            if (run.oneIn(isUnderWay ? 25 : 150)) goToBackground();
            // The sample server leaves some requests unanswered, and their timeouts would be most of the run.
            if (isInGame() && run.oneIn(4)) endWaiting();
            const int length = std::min(frames, 3 + static_cast<int>(run.below(8)));
            runSlowFrame(length);
            frames -= length;
            // The game ends by itself when the steward has had its files repaired.
            if (director()->hasEnded()) player.start();
        }
    }

    void breakLink() {
        for (const auto& session : server.sessions()) session->close();
    }

    void goToBackground() {
        player.enterBackground();
        if (run.oneIn(4)) breakLink();
        wait(run.between(0, 3));
        player.enterForeground();
    }

    static constexpr int kSlideFrames = 16;
    static constexpr int kPickUpFrames = 42;
};

TEST_F(ImpatientPlayer, GoesEverywhere) {
    player.logIn();
    for (std::vector<Destination> left; run.goesOn(); left.pop_back()) {
        if (left.empty()) left = shuffled(destinations(), run);
        std::cout << "Step " << run.step() << " at " << server.now() << " s: " << left.back().name
                  << std::endl;
        visit(left.back());
    }
}

// Plays round after round, and looks whether anything piles up.
class LongEvening : public Journey {
protected:
    using Census = std::map<std::string, std::size_t>;

    static Census census() {
        lua_State* state = engine::scripts()->luaState();
        // What only the scripts' garbage or the caches of images and animations hold is no leak.
        lua_gc(state, LUA_GCCOLLECT, 0);
        VLEngine::VLAnimationFactory::getSingleton()->forceRemoveUnusedAnimation();
        return {{"live objects", engine::Object::liveCount()},
                {"timers", director()->scheduler().timerCount()},
                {"message handlers", VLEngine::VLMessageCenter::getSingleton()->handlerCount()},
                {"script handles", scriptHandleCount(state)},
                {"texture pages", engine::TexturePage::liveCount()}};
    }

    void playRound(const Destination& battle) {
        player.tapWidget(kStartButton);
        runUntil("the town", isInTown);
        visitWindows();
        fight(battle);
        if (run.oneIn(2))
            player.logOut();
        else
            player.session().close();
        runUntil("the home page", [] { return !isInGame(); });
        pass(kMessageSeconds);
        forgetSent();
    }

    static constexpr int kRounds = 30;
    Endurance run{kRounds};

private:
    static constexpr float kSlowFrameSeconds = 0.25F;
    static constexpr float kSlideSeconds = 0.5F;
    static constexpr float kFightSeconds = 5;
    // Until the message about a lost link has faded.
    static constexpr float kMessageSeconds = 5;

    static std::size_t scriptHandleCount(lua_State* state) {
        std::size_t count = 0;
        for (lua_pushnil(state); lua_next(state, LUA_REGISTRYINDEX); lua_pop(state, 1))
            if (lua_type(state, -2) == LUA_TNUMBER && lua_isfunction(state, -1)) ++count;
        return count;
    }

    // The first round opens every window, so that all that is made on first use exists from then on.
    void visitWindows() {
        constexpr std::size_t kWindowsInARound = 5;
        std::vector<Destination> windows = shuffled(allWindows(), run);
        if (run.step() > 1) windows.resize(kWindowsInARound);
        for (const Destination& window : windows) {
            reach(window);
            pass(kSlideSeconds);
            closeWindows();
        }
    }

    void fight(const Destination& battle) {
        reach(battle);
        if (player.seesWidget(kAutoFightButton)) player.tapWidget(kAutoFightButton);
        pass(kFightSeconds);
        sample::enterTown(player.session());
        runUntil("the town", isInTown);
        closeWindows();
    }

    void reach(const Destination& destination) {
        destination.setOut(player);
        runUntil(destination.name, [&] { return destination.isReached(player); });
    }

    void closeWindows() {
        endWaiting();
        while (VLNode* window = Screen().modalWindow) {
            if (window == getTopWindow())
                getCurentSceneNavigationController()->popWindowController();
            else
                window->removeSelfFromParentAndCleanup();
            pass(kSlideSeconds);
        }
    }

    void runUntil(const std::string& what, const std::function<bool()>& condition) {
        player.waitUntil(what, [&] {
            if (!condition()) pass(kSlowFrameSeconds);
            return condition();
        });
    }

    void pass(float seconds) {
        const auto length = static_cast<int>(std::lround(kSlowFrameSeconds / Stage::kFrameSeconds));
        for (; seconds > 0; seconds -= kSlowFrameSeconds) runSlowFrame(length);
    }
};

// The seed chooses the battle, the windows of each round, and the ways back to the menu.
TEST_F(LongEvening, LeavesNothingBehind) {
    const Destination battle = run.oneOf(allBattles());
    player.reachHomePage();
    Census afterSecondRound;
    while (run.goesOn()) {
        std::cout << "Step " << run.step() << ": " << battle.name << std::endl;
        playRound(battle);
        if (run.step() <= 2) afterSecondRound = census();
        ASSERT_EQ(census(), afterSecondRound);
    }
}

}  // namespace
