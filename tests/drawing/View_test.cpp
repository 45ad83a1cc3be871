/*
 * Checks how a view turns SDL events into touches and text, and when a window can be opened. Small
 * helpers push hand-made events into SDL's queue, and deliverInput then hands them to the
 * delegates. The Listener keeps one line for each callback, so comparing its list checks order,
 * grouping and coordinates in one go.
 */
#include "Canvas.h"

#include "engine/Log.h"
#include "engine/TextInput.h"
#include "engine/TouchDispatcher.h"

#include <SDL.h>
#include <gmock/gmock.h>

#include <cstdlib>

namespace {

using namespace engine;

// Writes down what arrives.
class Listener : public Object, public TouchDelegate, public TextInputDelegate {
public:
    std::vector<std::string> heard;

    void touchesBegan(TouchSet& touches) override { note("began", touches); }
    void touchesMoved(TouchSet& touches) override { note("moved", touches); }
    void touchesEnded(TouchSet& touches) override { note("ended", touches); }
    bool canAttachWithIME() override { return true; }
    void insertText(const char* text, int) override { heard.push_back(std::string("typed ") + text); }
    void deleteBackward() override { heard.emplace_back("deleted"); }

private:
    // Joins all touches of one callback into one line, rounded to whole numbers, so fingers that
    // are reported together show up as one entry with several places.
    void note(std::string line, const TouchSet& touches) {
        for (const auto& touch : touches) {
            const Point place = touch->locationInView();
            line += " " + std::to_string(std::lround(place.x)) + "," + std::to_string(std::lround(place.y));
        }
        heard.push_back(line);
    }
};

void mouse(Uint32 type, int x, int y) {
    SDL_Event event{};
    event.type = type;
    if (type == SDL_MOUSEMOTION) {
        event.motion.x = x;
        event.motion.y = y;
    } else {
        event.button.button = SDL_BUTTON_LEFT;
        event.button.x = x;
        event.button.y = y;
    }
    SDL_PushEvent(&event);
}

// SDL gives finger positions as fractions from 0 to 1, unlike those of the mouse.
void finger(Uint32 type, SDL_FingerID id, float x, float y) {
    SDL_Event event{};
    event.type = type;
    event.tfinger.fingerId = id;
    event.tfinger.x = x;
    event.tfinger.y = y;
    SDL_PushEvent(&event);
}

void key(SDL_Keycode code) {
    SDL_Event event{};
    event.type = SDL_KEYDOWN;
    event.key.keysym.sym = code;
    SDL_PushEvent(&event);
}

using ViewTest = test::Canvas;

TEST_F(ViewTest, TouchesAndTextArriveInOrderAndInPoints) {
    setSize(200, 100);
    View& view = *director()->view();
    // The view is twice as wide and high as the size set above, so the mouse at 10,20 is heard at
    // 20,40, and a finger at 0.5,0.5 in the middle, at 200,100.
    view.create(400, 200);
    const Ref<Listener> listener = make<Listener>();
    director()->touches().addStandard(listener, 0);
    ASSERT_TRUE(listener->attachWithIME());

    mouse(SDL_MOUSEMOTION, 5, 5);  // nothing is pressed yet
    mouse(SDL_MOUSEBUTTONDOWN, 10, 20);
    // Moves that wait in the queue together are heard as one, with the last place: 15,30 becomes
    // 30,60, and 11,20 never shows up.
    mouse(SDL_MOUSEMOTION, 11, 20);
    mouse(SDL_MOUSEMOTION, 15, 30);
    mouse(SDL_MOUSEBUTTONUP, 15, 30);
    // Fingers that go down one after the other are reported in one call, in the order they came,
    // here 7 before 3.
    finger(SDL_FINGERDOWN, 7, 0.5F, 0.5F);
    finger(SDL_FINGERDOWN, 3, 0.25F, 0.5F);
    finger(SDL_FINGERUP, 7, 0.5F, 0.5F);
    EXPECT_TRUE(view.deliverInput());
    EXPECT_THAT(listener->heard, testing::ElementsAre("began 20,40", "moved 30,60", "ended 30,60",
                                                      "began 200,100 100,100", "ended 200,100"));

    listener->heard.clear();
    SDL_Event typed{.type = SDL_TEXTINPUT};
    SDL_strlcpy(typed.text.text, "你好", sizeof(typed.text.text));
    SDL_PushEvent(&typed);
    key(SDLK_RETURN);
    key(SDLK_BACKSPACE);
    // Quitting makes deliverInput answer false, but the text and keys queued ahead of it must
    // still arrive.
    SDL_Event quit{.type = SDL_QUIT};
    SDL_PushEvent(&quit);
    EXPECT_FALSE(view.deliverInput());
    EXPECT_THAT(listener->heard, testing::ElementsAre("typed 你好", "typed \n", "deleted"));
}

// A node that waits for single keys takes typed text, but keeps the phone's keyboard closed.
TEST_F(ViewTest, AWindowListensForTextWhileSomebodyTakesIt) {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    const auto view = View::open(ViewKind::Window, 64, 64);
    ASSERT_TRUE(view);
    const auto isListening = [&] { return view->deliverInput() && SDL_IsTextInputActive(); };
    EXPECT_FALSE(isListening());
    {
        // The listener lives only in this block, and its end alone has to switch text input off
        // again.
        Listener listener;
        listener.attachWithIME();
        view->setKeyboardOpen(false);
        EXPECT_TRUE(isListening());
    }
    EXPECT_FALSE(isListening());
}

// The system would fall back to a driver that shows nothing.
TEST_F(ViewTest, AWindowNeedsADisplay) {
    for (const char* name : {"DISPLAY", "WAYLAND_DISPLAY", "XDG_RUNTIME_DIR", "SDL_VIDEODRIVER"})
        unsetenv(name);
    std::vector<std::string> lines;
    setLogSink([&](std::string_view line) { lines.emplace_back(line); });
    EXPECT_FALSE(View::open(ViewKind::Window, 64, 64));
    // The sink writes into a local list, so it has to go before that list does.
    setLogSink(nullptr);
    EXPECT_EQ(lines.size(), 1U);
}

}  // namespace
