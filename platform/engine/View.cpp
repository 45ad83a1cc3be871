/*
 * Opens a desktop window or an offscreen surface through SDL, and turns SDL's events into touches
 * and typed text for the director. Each deliverInput() empties the event queue into
 * State::handle(), which converts positions to the director's points and gathers touches in a
 * collector. They go out when the phase changes, before text or a key, and at the end of the call.
 * Views come only from open(), which hands one out once its renderer exists, so the other methods
 * use the renderer unchecked.
 */
#include "engine/View.h"

#include "engine/Director.h"
#include "engine/Log.h"
#include "engine/SdlRenderer.h"
#include "engine/TextInput.h"
#include "engine/TouchDispatcher.h"

#include <algorithm>
#include <string_view>

namespace engine {

namespace {

// Lets the mouse share the list of fingers under an id of its own.
constexpr SDL_FingerID kMouse = -1;

struct SdlSystems {
    // When nothing was started the flags are 0, and SDL has nothing to quit.
    ~SdlSystems() { SDL_QuitSubSystem(started); }
    Uint32 started = 0;
};
struct FreeWindow {
    void operator()(SDL_Window* window) const { SDL_DestroyWindow(window); }
};
struct FreeSurface {
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};

// Asked first, since without a display the system's libraries print complaints of their own.
bool mayHaveDisplay() {
    return SDL_getenv("DISPLAY") || SDL_getenv("WAYLAND_DISPLAY") || SDL_getenv("SDL_VIDEODRIVER");
}

// Without a display the library falls back to drivers that show nothing, and says nothing about it.
bool driverWasWanted() {
    // Call it only after the video system has started: before that SDL returns null here, which a
    // string_view can't take.
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    const char* wanted = SDL_getenv("SDL_VIDEODRIVER");
    const bool showsNothing = driver == "offscreen" || driver == "dummy";
    // The variable may list several drivers, so the name is searched for within it: "x11,dummy"
    // accepts the dummy driver.
    return !showsNothing || (wanted && std::string_view(wanted).find(driver) != std::string_view::npos);
}

// SDL reports these keys as key presses, not as typed text, so they are translated here. A held
// key repeats its press, and so its effect.
void pressKey(SDL_Keycode key) {
    if (key == SDLK_RETURN || key == SDLK_KP_ENTER) director()->textInput().insertText("\n");
    if (key == SDLK_BACKSPACE) director()->textInput().deleteBackward();
}

// Only while somebody takes typed text: else the system's input method would come up at every key.
void listenForText() {
    const bool wanted = director()->textInput().delegate() != nullptr;
    if (wanted && !SDL_IsTextInputActive()) SDL_StartTextInput();
    if (!wanted && SDL_IsTextInputActive()) SDL_StopTextInput();
}

// Gathers touches that change in the same way, so that they arrive together, and the many moves of one finger
// in a frame as one.
class TouchCollector {
public:
    void change(TouchPhase phase, SDL_FingerID id, Point locationInView) {
        // What waits has the old phase and must go out first. A press, two moves and a release in
        // one frame become three deliveries: the begin, one move to the last place, and the end.
        if (phase != phase_) deliver();
        phase_ = phase;
        auto finger = std::ranges::find(fingers_, id, &Finger::id);
        // One that begins again has left unnoticed, while the window was away.
        if (finger == fingers_.end() && phase == TouchPhase::Began)
            finger = fingers_.insert(fingers_.end(), {id, make<Touch>(), locationInView});
        // This also drops the mouse's moves while no button is down, since only a begin adds a
        // finger.
        if (finger == fingers_.end()) return;
        finger->location = locationInView;
        finger->hasChanged = true;
    }

    void deliver() {
        TouchSet changed;
        for (Finger& finger : fingers_) {
            if (!std::exchange(finger.hasChanged, false)) continue;
            // The touch moves only now, so that delegates see one step from the last delivered
            // place to the newest one.
            finger.touch->moveTo(finger.location);
            changed.add(finger.touch);
        }
        if (changed.isEmpty()) return;
        // An ended finger leaves the list, so that the next begin under its id, such as another
        // click, makes a new touch.
        if (phase_ == TouchPhase::Ended)
            std::erase_if(fingers_, [&](const Finger& finger) { return changed.contains(finger.touch); });
        director()->touches().dispatch(phase_, changed);
    }

private:
    struct Finger {
        SDL_FingerID id;
        Ref<Touch> touch;
        // In points; newer than the touch's own place while hasChanged is set.
        Point location;
        bool hasChanged = false;
    };
    std::vector<Finger> fingers_;  // oldest first
    TouchPhase phase_ = TouchPhase::Began;
};

}  // namespace

// Members are destroyed from last to first: the renderer goes before the window or surface that it
// draws to, and SDL's systems quit last. Keep that order.
struct View::State {
    SdlSystems systems;
    std::unique_ptr<SDL_Window, FreeWindow> window;
    std::unique_ptr<SDL_Surface, FreeSurface> surface;
    std::unique_ptr<SdlRenderer> renderer;
    Size frameSize;
    Size designSize;
    TouchCollector touches;
    int keyboardType = 0;
    int returnKeyType = 0;
    bool keyboardOpen = false;
    bool hidden = false;

    bool start(Uint32 systemFlags);
    bool openWindow(const char* title);
    bool openSurface();

    void changeMouse(TouchPhase phase, int x, int y);
    void changeFinger(TouchPhase phase, const SDL_TouchFingerEvent& event);
    void changeWindow(std::uint8_t event);
    bool handle(const SDL_Event& event);
};

bool View::State::start(Uint32 systemFlags) {
    if (SDL_InitSubSystem(systemFlags) != 0) return false;
    // Noted only after success, so that the destructor quits just what was started.
    systems.started = systemFlags;
    return true;
}

bool View::State::openWindow(const char* title) {
    // Each finger and the mouse report once, as themselves.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    // SDL by default keeps the input method's own interface, such as its list of candidates,
    // hidden.
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    if (mayHaveDisplay() && !start(SDL_INIT_VIDEO)) return false;
    if (!mayHaveDisplay() || !driverWasWanted()) {
        // SDL itself saw no failure here, so the reason that open() logs has to be set by hand.
        SDL_SetError("there is no display");
        return false;
    }
    window.reset(SDL_CreateWindow(title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                  static_cast<int>(frameSize.width), static_cast<int>(frameSize.height), 0));
    if (!window) return false;
    SDL_Renderer* made = SDL_CreateRenderer(window.get(), -1, 0);
    if (made) renderer = std::make_unique<SdlRenderer>(made);
    // Without a renderer the result is false, and the window is destroyed together with the view
    // that open() drops.
    return made;
}

bool View::State::openSurface() {
    // The event queue is needed here too, since deliverInput() polls it for both kinds of view.
    if (!start(SDL_INIT_EVENTS)) return false;
    surface.reset(SDL_CreateRGBSurfaceWithFormat(0, static_cast<int>(frameSize.width),
                                                 static_cast<int>(frameSize.height), 32,
                                                 SDL_PIXELFORMAT_RGBA32));
    // If there is no surface, no renderer is tried, and SDL's error still tells why the surface
    // failed.
    SDL_Renderer* made = surface ? SDL_CreateSoftwareRenderer(surface.get()) : nullptr;
    if (made) renderer = std::make_unique<SdlRenderer>(made);
    return made;
}

View::View() : state_(std::make_unique<State>()) {}
View::~View() = default;

std::unique_ptr<View> View::open(ViewKind kind, int surfaceWidth, int surfaceHeight, const char* title) {
    // The constructor is private, so std::make_unique can't be used.
    std::unique_ptr<View> view(new View());
    State& state = *view->state_;
    state.frameSize = {static_cast<float>(surfaceWidth), static_cast<float>(surfaceHeight)};
    state.designSize = state.frameSize;
    if (kind == ViewKind::Window ? state.openWindow(title) : state.openSurface()) return view;
    log("cannot open a view: %s", SDL_GetError());
    return nullptr;
}

void View::create(float designWidth, float designHeight) {
    state_->designSize = {designWidth, designHeight};
    state_->renderer->setWorldSize(state_->designSize);
}

Size View::frameSize() const {
    return state_->frameSize;
}

Size View::designSize() const {
    return state_->designSize;
}

Renderer& View::renderer() {
    return *state_->renderer;
}

Image View::readPixels() {
    return state_->renderer->readPixels();
}

void View::setKeyboardType(int type) {
    state_->keyboardType = type;
}

void View::setReturnKeyType(int type) {
    state_->returnKeyType = type;
}

int View::keyboardType() const {
    return state_->keyboardType;
}

int View::returnKeyType() const {
    return state_->returnKeyType;
}

void View::setKeyboardOpen(bool open) {
    state_->keyboardOpen = open;
}

bool View::isKeyboardOpen() const {
    return state_->keyboardOpen;
}

// Scales from the window's coordinates to points: at x = 320 in a window 1280 wide, with 960
// points across, the touch is at 240. Without a window the frame's size stands in.
void View::State::changeMouse(TouchPhase phase, int x, int y) {
    const Size points = director()->windowSize();
    int width = static_cast<int>(frameSize.width);
    int height = static_cast<int>(frameSize.height);
    if (window) SDL_GetWindowSize(window.get(), &width, &height);
    touches.change(phase, kMouse,
                   {static_cast<float>(x) * points.width / static_cast<float>(width),
                    static_cast<float>(y) * points.height / static_cast<float>(height)});
}

void View::State::changeFinger(TouchPhase phase, const SDL_TouchFingerEvent& event) {
    const Size points = director()->windowSize();
    // SDL gives finger positions as fractions of the window, so 0.5 of 960 points is 480.
    touches.change(phase, event.fingerId, {event.x * points.width, event.y * points.height});
}

void View::State::changeWindow(std::uint8_t event) {
    if (event == SDL_WINDOWEVENT_MINIMIZED) hidden = true;
    if (event == SDL_WINDOWEVENT_RESTORED) hidden = false;
}

// False when the player closed the window.
bool View::State::handle(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT:
            return false;
        case SDL_MOUSEBUTTONDOWN:
            if (event.button.button == SDL_BUTTON_LEFT)
                changeMouse(TouchPhase::Began, event.button.x, event.button.y);
            break;
        case SDL_MOUSEMOTION:
            changeMouse(TouchPhase::Moved, event.motion.x, event.motion.y);
            break;
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT)
                changeMouse(TouchPhase::Ended, event.button.x, event.button.y);
            break;
        case SDL_FINGERDOWN:
            changeFinger(TouchPhase::Began, event.tfinger);
            break;
        case SDL_FINGERMOTION:
            changeFinger(TouchPhase::Moved, event.tfinger);
            break;
        case SDL_FINGERUP:
            changeFinger(TouchPhase::Ended, event.tfinger);
            break;
        case SDL_TEXTINPUT:
            // Waiting touches go first, to keep the player's order: a tap that chooses a text
            // field must arrive before the letters typed into it.
            touches.deliver();
            director()->textInput().insertText(event.text.text);
            break;
        case SDL_KEYDOWN:
            touches.deliver();
            pressKey(event.key.keysym.sym);
            break;
        case SDL_WINDOWEVENT:
            changeWindow(event.window.event);
            break;
        case SDL_RENDER_TARGETS_RESET:
        case SDL_RENDER_DEVICE_RESET:
            // After a reset the contents of render targets, or the textures altogether, are lost
            // on the graphics card.
            renderer->forgetTextures();
            break;
        default:
            break;
    }
    return true;
}

bool View::isHidden() const {
    return state_->hidden;
}

bool View::deliverInput() {
    // handle() stands before the && so that events behind a quit are still handled, while isOpen
    // stays false once it has become so.
    bool isOpen = true;
    SDL_Event event;
    while (SDL_PollEvent(&event)) isOpen = state_->handle(event) && isOpen;
    state_->touches.deliver();
    // An offscreen view never starts the video system, which SDL's text input belongs to.
    if (state_->window) listenForText();
    return isOpen;
}

}  // namespace engine
