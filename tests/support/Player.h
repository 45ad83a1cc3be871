#pragma once

#include "engine/Geometry.h"
#include "server/Session.h"
#include "support/Files.h"
#include "support/OtherProcess.h"
#include "support/Packing.h"
#include "vlengine/Connection.h"

#include <gtest/gtest.h>

#include <functional>
#include <initializer_list>
#include <memory>
#include <string>
#include <tuple>
#include <vector>

namespace test {

class Journey;

// Somebody with a phone, who taps, types, waits and looks. Points are the screen's, y up. A step that can't
// be taken in its time ends the test, and says what the screen shows instead.
class Player {
public:
    static constexpr float kPatienceSeconds = 20;

    Player(Journey& journey, std::string account, bool hasOwnProcess);
    ~Player();

    // The game's life. Its files stay on the device between two starts.

    void setScreenSize(engine::Size size) { screenSize_ = size; }
    // The account that the shell offers while the device has none.
    void setAccount(std::string account) { account_ = std::move(account); }
    // Only for a player with a process of his own, since the game asks for this name once.
    void setBuildName(std::string name) { buildName_ = std::move(name); }
    // The resource folder, where a test may put files of its own; the game writes in "files/" below it.
    const TemporaryFolder& folder() const { return folder_; }
    void start();
    void quit();
    // Only for a player with a process of his own.
    void kill();
    void enterBackground();
    void enterForeground();
    // Starts the game if need be, and waits for the home page.
    void reachHomePage();
    // Goes on from there into the town.
    void logIn();
    // Answers the question, too.
    void logOut();

    // Fingers and keys. Each step takes a frame or more.

    void press(engine::Point place, int finger = 0);
    void moveTo(engine::Point place, int finger = 0);
    void release(int finger = 0);
    void drag(engine::Point from, engine::Point to, float seconds = 0.25F);
    void tap(engine::Point place);
    // Waits until the text stands still on the screen, and taps it.
    void tap(const std::string& text) { tap(placeOfText(text)); }
    // The same for a widget, by its tags from the scene's UI root or from the scene: "7008-5".
    void tapWidget(const std::string& path) { tap(placeOfWidget(path)); }
    engine::Point placeOfText(const std::string& text);
    engine::Point placeOfWidget(const std::string& path);
    void type(const std::string& text);
    void pressBackspace();

    // Walks to the NPC with this name, and waits for the dialogue.
    void talkTo(const std::string& npc);
    // Chooses options of the open dialogue, one after the other, and turns its pages to find them.
    void choose(std::initializer_list<std::string> options);
    void askSteward(std::initializer_list<std::string> options);

    // Looking.

    // Whether the last frame drew a text that contains this one. Texts below a window count too.
    bool sees(const std::string& text);
    std::string shownTexts();
    bool hasWindow(int tag);
    // Whether the widget is there and shown.
    bool seesWidget(const std::string& path);
    void waitFor(const std::string& text, float seconds = kPatienceSeconds);
    // Also waits until the window has come to rest.
    void waitForWindow(int tag);
    void waitUntil(const std::string& what, const std::function<bool()>& condition,
                   float seconds = kPatienceSeconds);
    // Compares the next frame with tests/pictures/<name>.png.
    testing::AssertionResult looksLike(const std::string& name);
    // Saves the next frame as pictures/<name>.png in the build folder.
    void savePicture(const std::string& name);
    int drawCalls();

    // Behind the screen, for what no player can start or see.

    // Runs a piece of Lua and returns the text of what it returns. An error ends the test.
    std::string script(const std::string& lua);
    // The player's link to the game server, as the server holds it.
    sample::Session& session();
    // Has the game server send a message, and lets the client handle it.
    void receive(const sample::Message& message);
    // All that the client has logged.
    const std::string& log();

    // Calls a lambda without captures in the player's process, where the game's singletons are his. Arguments
    // and result are plain values, std::string or vectors of them.
    template <class Lambda, class... Arguments>
    auto ask(Lambda, const Arguments&... arguments) {
        using Result = std::invoke_result_t<Lambda, const Arguments&...>;
        std::string packed;
        (pack(packed, arguments), ...);
        const std::string answer = call(&answerWith<Lambda, Arguments...>, packed);
        if constexpr (!std::is_void_v<Result>) {
            std::string_view bytes = answer;
            return unpack<Result>(bytes);
        }
    }

private:
    friend class Journey;

    template <class Lambda, class... Arguments>
    static std::string answerWith([[maybe_unused]] std::string_view bytes) {
        const std::tuple<Arguments...> arguments{unpack<Arguments>(bytes)...};
        std::string answer;
        if constexpr (std::is_void_v<std::invoke_result_t<Lambda, const Arguments&...>>)
            std::apply(Lambda{}, arguments);
        else
            pack(answer, std::apply(Lambda{}, arguments));
        return answer;
    }
    std::string call(OtherProcess::Function function, const std::string& argument);

    bool isRunning() const { return running_; }
    void runFrame();
    std::vector<VLEngine::Connection::Traffic> links();
    void drawFrame();
    engine::Point restingPlace(const std::string& what,
                               const std::function<std::optional<engine::Point>()>& find);

    Journey& journey_;
    std::string account_;
    std::string buildName_ = "game";
    bool hasOwnProcess_;
    engine::Size screenSize_{960, 640};
    TemporaryFolder folder_;
    std::unique_ptr<OtherProcess> process_;
    std::string log_;
    bool running_ = false;
};

}  // namespace test
