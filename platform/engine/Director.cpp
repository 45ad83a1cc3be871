/*
 * Drives the application's frame loop and owns what scenes share: view, timers, actions, touches,
 * text input and textures. The application calls step() once per frame, and the other methods
 * mostly read or set the State that step() works on. replaceScene() and end() only leave a request
 * there, which step() acts on at a fixed point of the frame. director() makes the one object on
 * first use, and purgeDirector() takes it down in a fixed order.
 */
#include "engine/Director.h"

#include "engine/ActionManager.h"
#include "engine/Async.h"
#include "engine/Audio.h"
#include "engine/Renderer.h"
#include "engine/Scene.h"
#include "engine/Scheduler.h"
#include "engine/ScriptHandler.h"
#include "engine/Singleton.h"
#include "engine/TextInput.h"
#include "engine/TextureCache.h"
#include "engine/TouchDispatcher.h"
#include "engine/View.h"

namespace engine {

namespace {

constexpr Color kBackground{0, 0, 0, 255};

// Not destroyed at the program's end: purgeDirector() ends everything in order.
Director* theDirector = nullptr;

// Stands apart so that director(), which every node calls in every frame, is small enough to be inlined.
[[gnu::noinline]] Director* makeDirector() {
    return theDirector = new Director();
}

}  // namespace

// Members are destroyed from the last to the first, so the scenes go before the textures and
// managers, and the view goes last.
struct Director::State {
    std::unique_ptr<View> view;    // outlives the textures
    Renderer* renderer = nullptr;  // the view's
    float contentScaleFactor = 1;
    float frameInterval = 1.0F / 60;
    bool paused = false;
    bool animating = true;
    bool wasStopped = false;
    bool ended = false;
    int framesDrawn = 0;
    void (*deliverMessages)() = nullptr;

    Scheduler scheduler;
    ActionManager actions;
    TouchDispatcher touches;
    TextInput textInput;
    TextureCache textures;

    Ref<Scene> running;
    Ref<Scene> next;

    void changeScene(Scene* scene) {
        if (running == scene) return;
        // Windows that hear of their removal look for "the running scene", and must not find the next one.
        if (running) {
            running->onExit();
            running->cleanup();
        }
        // The old scene is held until the function returns, so its reference is given up only
        // after the new one has entered.
        const Ref<Scene> old = std::exchange(running, scene);
        if (running) running->onEnter();
    }

    void changeSceneIfAsked() {
        // Emptied before the change, so that a replaceScene() from onExit() or onEnter() is kept
        // for the next call. A null request changes nothing on stage; it only withdraws a waiting
        // scene.
        if (const Ref<Scene> scene = std::exchange(next, nullptr)) changeScene(scene);
    }

    void draw() {
        if (!renderer) return;
        renderer->beginFrame(kBackground);
        if (running) running->visit();
        renderer->endFrame();
        ++framesDrawn;
    }
};

Director::Director() : state_(std::make_unique<State>()) {}
Director::~Director() = default;

void Director::setView(std::unique_ptr<View> view) {
    state_->view = std::move(view);
    state_->renderer = state_->view ? &state_->view->renderer() : nullptr;
}

View* Director::view() const {
    return state_->view.get();
}

void Director::setContentScaleFactor(float factor) {
    state_->contentScaleFactor = factor;
}

float Director::contentScaleFactor() const {
    return state_->contentScaleFactor;
}

Size Director::windowSize() const {
    return state_->view ? state_->view->designSize() : Size{};
}

Size Director::displaySizeInPixels() const {
    return windowSize() * state_->contentScaleFactor;
}

Point Director::viewToWorld(Point inView) const {
    // With a design height of 320, a y of 20 below the top becomes 300 above the bottom. Without a
    // view the height is 0, and y only changes its sign.
    return {inView.x, windowSize().height - inView.y};
}

void Director::setFrameInterval(float seconds) {
    state_->frameInterval = seconds;
}

float Director::frameInterval() const {
    return state_->frameInterval;
}

Scene* Director::runningScene() const {
    return state_->running;
}

void Director::startScene(Scene* scene) {
    replaceScene(scene);
    // Only with an empty stage does the scene enter at once; otherwise the change waits for
    // step().
    if (!state_->running) state_->changeSceneIfAsked();
}

void Director::replaceScene(Scene* scene) {
    state_->next = scene;
}

void Director::pause() {
    state_->paused = true;
}

void Director::resume() {
    state_->paused = false;
}

bool Director::isPaused() const {
    return state_->paused;
}

void Director::stopAnimation() {
    state_->animating = false;
}

void Director::startAnimation() {
    if (!std::exchange(state_->animating, true)) state_->wasStopped = true;
}

bool Director::isAnimating() const {
    return state_->animating;
}

void Director::end() {
    state_->ended = true;
}

bool Director::hasEnded() const {
    return state_->ended;
}

bool Director::step(float seconds) {
    State& state = *state_;
    if (state.ended || !state.animating) return false;
    // After 30 seconds in the background, the first step counts as one frame interval, 1/60 s by
    // default, so timers and actions don't leap.
    if (std::exchange(state.wasStopped, false)) seconds = state.frameInterval;
    deliverAsyncResults();
    if (state.deliverMessages) state.deliverMessages();
    // end() sets only a flag, so this frame still ticks and draws before the return value tells
    // the caller to stop.
    if (state.view && !state.view->deliverInput()) end();
    if (!state.paused) {
        state.scheduler.tick(seconds);
        state.actions.tick(seconds);
    }
    // Comes after timers and actions, so that a scene they ask for is drawn in this very frame. It
    // happens while paused too.
    state.changeSceneIfAsked();
    state.draw();
    drainAutoreleasePool();
    return !state.ended;
}

int Director::framesDrawn() const {
    return state_->framesDrawn;
}

void Director::setMessageStep(void (*deliver)()) {
    state_->deliverMessages = deliver;
}

Scheduler& Director::scheduler() {
    return state_->scheduler;
}

ActionManager& Director::actions() {
    return state_->actions;
}

TouchDispatcher& Director::touches() {
    return state_->touches;
}

TextInput& Director::textInput() {
    return state_->textInput;
}

TextureCache& Director::textures() {
    return state_->textures;
}

Renderer& Director::renderer() {
    // Needs a view: the pointer is null until setView() has been given one.
    return *state_->renderer;
}

Director* director() {
    return theDirector ? theDirector : makeDirector();
}

void purgeDirector() {
    // All of it ends while the director still answers.
    Director::State& state = *director()->state_;
    state.changeScene(nullptr);
    purgeAllSingletons();
    state.next = nullptr;
    dropAsyncWork();
    drainAutoreleasePool();
    setScripts(nullptr);
    Audio::audio().end();
    // The pointer is null before the destructor runs, so nothing destroyed here may call
    // director(), which would make a new one.
    delete std::exchange(theDirector, nullptr);
}

}  // namespace engine
