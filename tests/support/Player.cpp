/*
 * Plays the game as a user does and looks at what it shows. What touches the game goes through
 * ask, which runs a lambda where the player's device lives: in a second process or, without one,
 * right here. An action hands its input to the device and then has the journey run a frame, so
 * that the game can react before the next step. Waiting runs frames until a condition holds, and
 * tapping a text or widget first waits for its place to stop changing.
 */
#include "support/Player.h"

#include "Core/SceneFunctions.h"
#include "Protocol/WindowTags.h"
#include "ScriptSupport/UIEditorParser.h"
#include "VLActivityIndicator.h"
#include "VLBaseScene.h"
#include "VLWindow.h"
#include "engine/Director.h"
#include "engine/LuaEngine.h"
#include "engine/Renderer.h"
#include "engine/TextInput.h"
#include "server/Npcs.h"
#include "support/BuildPaths.h"
#include "support/Device.h"
#include "support/Journey.h"
#include "vlengine/VLMainScene.h"

#include <lua.hpp>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <stdexcept>

namespace test {

using engine::director;
using engine::Point;
using engine::TouchPhase;
using std::string;

namespace {

// The functions of this namespace run in the player's process.

std::optional<Device> device;

// Tries the parser's own lookup first, then goes down from the running scene, one child for each
// tag. When a tag has no child, node turns null, the remaining tags are skipped and the result is
// null, as it is for a hidden widget.
VLEngine::VLNode* shownWidget(const string& path) {
    VLEngine::VLNode* widget = UIEditorParser::getSingleton()->getNodeByID(path.c_str());
    if (!widget) {
        engine::Node* node = director()->runningScene();
        for (const int tag : UIEditorParser::parserIDString(path.c_str()))
            if (node) node = node->getChildByTag(tag);
        widget = dynamic_cast<VLEngine::VLNode*>(node);
    }
    return widget && widget->isShown() ? widget : nullptr;
}

// Looks at the direct children of the scene only, and takes the first map among them. Null while
// the scene has none, which placeOfElement passes on as "no place".
VLEngine::VLMainScene* shownMap() {
    const engine::Array* children = director()->runningScene()->getChildren();
    for (int i = 0; children && i < static_cast<int>(children->count()); ++i)
        if (auto* map = dynamic_cast<VLEngine::VLMainScene*>(children->at<engine::Object>(i))) return map;
    return nullptr;
}

// The middle of a figure on the screen, or beyond its edge.
std::optional<Point> placeOfElement(int tag) {
    const VLEngine::VLMainScene* map = shownMap();
    const VLEngine::VLSceneElement* element = map ? map->getElementByTag(tag) : nullptr;
    if (!element) return std::nullopt;
    const engine::Rect& frame = element->getFrameRect();
    return map->mapPointToScreenPoint(frame.origin + frame.size.middle());
}

// The first character tells success ('+') from an error ('!').
string runLua(const string& lua) {
    // The script becomes the body of a function, so it may use return. The line break before "end"
    // keeps a comment on its last line from swallowing the rest. "return 1 + 1" gives "+2"; nil
    // and false both give just "+", because of the "or ''". A script that doesn't compile is never
    // called, and its message is on the stack like that of a failed call.
    lua_State* state = engine::scripts()->luaState();
    const int top = lua_gettop(state);
    const bool failed =
        luaL_loadstring(state, ("return tostring((function() " + lua + "\nend)() or '')").c_str()) != 0 ||
        lua_pcall(state, 0, 1, 0) != 0;
    const char* text = lua_tostring(state, -1);
    const string result = (failed ? "!" : "+") + string(text ? text : "");
    // Only after the text has been copied, as Lua may free the string once it's off the stack.
    lua_settop(state, top);
    return result;
}

// Has no captures, since ask carries just the type of a lambda to the other process and makes a
// new one there.
constexpr auto touch = [](TouchPhase phase, int finger, Point place) { device->touch(phase, finger, place); };

}  // namespace

Player::Player(Journey& journey, string account, bool hasOwnProcess)
    : journey_(journey), account_(std::move(account)), hasOwnProcess_(hasOwnProcess) {
    // Lies in the folder before the first start, and stays there for later ones.
    folder_.write("newSrv.ini", journey.server.clientSettings());
}

Player::~Player() {
    // After a crash of the other process, its destructor reports that.
    try {
        quit();
    } catch (const std::runtime_error&) {
    }
}

// Each ask passes through here, so the check keeps its lambda from using a device that isn't
// there.
string Player::call(OtherProcess::Function function, const string& argument) {
    if (!running_) throw std::runtime_error("The game of " + account_ + " is not running.");
    return process_ ? process_->call(function, argument) : function(argument);
}

void Player::start() {
    quit();
    // There is one device to a process, so players whose games run at the same time can't share
    // one.
    if (hasOwnProcess_) process_ = std::make_unique<OtherProcess>();
    // Set before the device exists, because call refuses to work without it.
    running_ = true;
    ask(
        [](engine::Size size, const string& account, const string& folder, const string& buildName) {
            device.emplace(Device::Settings{size, account, folder, buildName});
        },
        screenSize_, account_, folder_.path().string(), buildName_);
    journey_.runFrame();
}

void Player::quit() {
    if (!running_) return;
    // The order matters: the log is taken while the device still has it, both questions need
    // running_ to be true, and the process goes last, when its device has been destroyed.
    log();
    ask([] { device.reset(); });
    running_ = false;
    process_.reset();
}

void Player::kill() {
    // Has to come first, as an unfetched log dies with the process.
    log();
    process_->kill();
    running_ = false;
    process_.reset();
}

void Player::enterBackground() {
    ask([] { device->application().applicationDidEnterBackground(); });
    journey_.runFrame();
}

void Player::enterForeground() {
    ask([] { device->application().applicationWillEnterForeground(); });
    journey_.runFrame();
}

void Player::reachHomePage() {
    if (!running_) start();
    waitForWindow(kLoginHomeWindow);
}

void Player::logIn() {
    reachHomePage();
    tapWidget("7008-5");
    waitUntil("the town", [&] { return ask([] { return isInGame(); }); });
    journey_.wait(0.5F);
}

void Player::logOut() {
    tap("登出");
    // The tap waits for this text to appear and rest, so the question has time to open.
    tap("确定");
}

void Player::runFrame() {
    ask([] { device->runFrame(); });
}

std::vector<VLEngine::Connection::Traffic> Player::links() {
    return ask([] { return VLEngine::Connection::openLinks(); });
}

void Player::press(Point place, int finger) {
    ask(touch, TouchPhase::Began, finger, place);
    journey_.runFrame();
}

void Player::moveTo(Point place, int finger) {
    ask(touch, TouchPhase::Moved, finger, place);
    journey_.runFrame();
}

void Player::release(int finger) {
    ask(touch, TouchPhase::Ended, finger, Point{});
    journey_.runFrame();
}

// Moves in equal parts, one a frame, and at least once. With four steps the finger is at 1/4, 2/4,
// 3/4 and then exactly at the end, where it's released.
void Player::drag(Point from, Point to, float seconds) {
    press(from);
    const float steps = std::max(1.0F, std::round(seconds / Stage::kFrameSeconds));
    for (float step = 1; step <= steps; ++step) moveTo(from + (to - from) * (step / steps));
    release();
}

// Takes two frames, so the game can handle the finger's touch before it's lifted.
void Player::tap(Point place) {
    press(place);
    release();
}

// Compares the places found by two checks in a row, with a frame between them, so the first check
// can't succeed. When find comes back empty, that also clears the last place, and two new finds
// are needed.
Point Player::restingPlace(const string& what, const std::function<std::optional<Point>()>& find) {
    std::optional<Point> last;
    waitUntil(what, [&] {
        const std::optional<Point> before = std::exchange(last, find());
        return last && before && engine::distance(*last, *before) < 0.01F;
    });
    return *last;
}

Point Player::placeOfText(const string& text) {
    return restingPlace("the text " + text, [&] {
        return ask([](const string& wanted) { return device->placeOfText(wanted); }, text);
    });
}

Point Player::placeOfWidget(const string& path) {
    constexpr auto place = [](const string& tags) {
        const VLEngine::VLNode* widget = shownWidget(tags);
        return widget ? std::optional(Stage::centerOf(*widget)) : std::nullopt;
    };
    return restingPlace("the widget " + path, [&] { return ask(place, path); });
}

void Player::type(const string& text) {
    ask([](const string& typed) { director()->textInput().insertText(typed.c_str()); }, text);
    journey_.runFrame();
}

void Player::pressBackspace() {
    ask([] { director()->textInput().deleteBackward(); });
    journey_.runFrame();
}

void Player::talkTo(const string& name) {
    const auto& npcs = sample::allNpcs(journey_.server);
    const auto npc =
        std::ranges::find(npcs, name, [](const sample::Npc& each) { return each.record.szName.str(); });
    if (npc == npcs.end()) throw std::runtime_error("The sample world has no NPC " + name);
    const auto place = [&, tag = static_cast<int>(npc->record.nID)] {
        return restingPlace("the NPC " + name,
                            [&] { return ask([](int id) { return placeOfElement(id); }, tag); });
    };

    // Buttons lie along the edges of the screen, so taps stay away from there.
    constexpr int kMaxWalks = 10;
    const engine::Size size = screenSize_;
    // On a screen of 960 by 640, the inner area reaches from 96 to 864 and from 128 to 512. For an
    // NPC at (1200, 300) the tap goes to (864, 300), and his place is then looked up anew, since
    // the walk may have changed it. Inside the area clamp changes nothing, so the comparison is
    // exact. After ten walks the target is tapped wherever it is.
    Point target = place();
    for (int walk = 0; walk < kMaxWalks; ++walk, target = place()) {
        const Point reachable{std::clamp(target.x, size.width * 0.1F, size.width * 0.9F),
                              std::clamp(target.y, size.height * 0.2F, size.height * 0.8F)};
        if (reachable == target) break;
        tap(reachable);
        journey_.wait(1);
    }
    tap(target);
    waitForWindow(kNpcDialogWindow);
}

void Player::choose(std::initializer_list<string> options) {
    constexpr float kAnswerSeconds = 0.5F;
    // Scrolls until the option lies within the list, and tells whether it does. It gives up after
    // six scrolls, or at once when there's no list.
    const auto show = [&](const string& option) {
        constexpr int kMaxScrolls = 6;
        const string list = "5501-200-6";
        const auto isInList = [&] {
            return ask(
                [](const string& text, const string& path) {
                    const auto place = device->placeOfText(text);
                    const VLEngine::VLNode* box = shownWidget(path);
                    // A text can be found although it's outside the list's box. The box is in its
                    // parent's coordinates, so the point is converted to those.
                    return place && box && box->boundingBox().contains(box->getParent()->toNode(*place));
                },
                option, list);
        };
        for (int scroll = 0; scroll < kMaxScrolls && !isInList() && seesWidget(list); ++scroll) {
            const Point middle = placeOfWidget(list);
            // A fifth of the screen's height, so 128 points of 640. With y up, this pushes the
            // list upwards.
            drag(middle, middle + Point{0, screenSize_.height / 5}, 0.5F);
            journey_.wait(kAnswerSeconds);
        }
        // Asked again, as the last scroll may have brought it in.
        return isInList();
    };
    for (const string& option : options) {
        // Turns the page while the option is missing and there is a next one: for an option on the
        // third page, twice. When neither can be shown, the loop ends and the tap below waits in
        // vain, which reports the screen.
        while (!show(option) && show(sample::kMoreOptions)) {
            tap(sample::kMoreOptions);
            journey_.wait(kAnswerSeconds);
        }
        tap(option);
        journey_.wait(kAnswerSeconds);
    }
}

void Player::askSteward(std::initializer_list<string> options) {
    talkTo("管家");
    choose(options);
}

bool Player::sees(const string& text) {
    return shownTexts().find(text) != string::npos;
}

string Player::shownTexts() {
    return ask([] { return device->shownTexts(); });
}

bool Player::hasWindow(int tag) {
    return ask([](int window) { return isWindControllerExistence(window); }, tag);
}

bool Player::seesWidget(const string& path) {
    return ask([](const string& tags) { return shownWidget(tags) != nullptr; }, path);
}

void Player::waitFor(const string& text, float seconds) {
    waitUntil(
        "the text " + text, [&] { return sees(text); }, seconds);
}

void Player::waitForWindow(int tag) {
    constexpr float kOpeningSeconds = 0.6F;
    waitUntil("the window " + std::to_string(tag), [&] { return hasWindow(tag); });
    journey_.wait(kOpeningSeconds);
}

// Checks before each frame and once after the last, so a condition that already holds costs no
// frame. If the time makes three frames, there are four checks.
void Player::waitUntil(const string& what, const std::function<bool()>& condition, float seconds) {
    for (long frames = std::lround(seconds / Stage::kFrameSeconds); !condition(); --frames) {
        if (frames == 0) {
            savePicture("failure");
            throw std::runtime_error(
                fmt::format("{} waited in vain for {}. The screen ({}/pictures/failure.png) shows:\n{}",
                            account_, what, buildFolder, shownTexts()));
        }
        journey_.runFrame();
    }
}

void Player::drawFrame() {
    ask([] { device->drawNextFrame(); });
    journey_.runFrame();
}

testing::AssertionResult Player::looksLike(const string& name) {
    drawFrame();
    // The picture stays in the player's process and just the message comes back, as an
    // AssertionResult can't be packed. An empty message counts as a match.
    const string difference = ask(
        [](const string& file) { return string(test::looksLike(device->picture(), file.c_str()).message()); },
        name);
    return difference.empty() ? testing::AssertionSuccess() : testing::AssertionFailure() << difference;
}

void Player::savePicture(const string& name) {
    const auto folder = std::filesystem::path(buildFolder) / "pictures";
    std::filesystem::create_directories(folder);
    drawFrame();
    ask([](const string& path) { device->picture().savePng(path.c_str()); },
        (folder / (name + ".png")).string());
}

int Player::drawCalls() {
    return ask([] { return director()->renderer().drawCalls(); });
}

string Player::script(const string& lua) {
    const string result = ask([](const string& text) { return runLua(text); }, lua);
    // There's a mark even before an empty text, so front has a character to read.
    if (result.front() == '!') throw std::runtime_error(result.substr(1));
    journey_.runFrame();
    return result.substr(1);
}

// Finds the server's end of the link by its port: the local port of the client is the peer port of
// the server's socket. If the client is on port 50412, the session with peer port 50412 is his.
// The service is checked too, so a link to another service isn't taken.
sample::Session& Player::session() {
    const auto own = links();
    for (const auto& session : journey_.server.sessions())
        if (session->service() == sample::Service::Game &&
            std::ranges::count(own, session->socket().peerPort(), &VLEngine::Connection::Traffic::localPort) >
                0)
            return *session;
    throw std::runtime_error(account_ + " has no link to the game server.");
}

void Player::receive(const sample::Message& message) {
    session().send(message);
    journey_.runFrame();
}

// The text is kept here, so it outlasts the device and can still be read after quit or kill.
const string& Player::log() {
    if (running_) log_ += ask([] { return device->takeLog(); });
    return log_;
}

}  // namespace test
