#pragma once

#include "engine/Geometry.h"
#include "engine/Ref.h"

#include <memory>

namespace engine {

class ActionManager;
class Renderer;
class Scene;
class Scheduler;
class TextInput;
class TextureCache;
class TouchDispatcher;
class View;

// Runs the scene. step() is one frame: results of workers and messages, touches and typed text, timers and
// actions, the change of scene if one was asked for, then drawing, then the autorelease pool.
class Director {
public:
    Director();
    ~Director();

    void setView(std::unique_ptr<View> view);
    // Null before the first surface.
    View* view() const;

    // 2 on displays with two pixels a point; set before the first scene.
    void setContentScaleFactor(float factor);
    float contentScaleFactor() const;
    // Points.
    Size windowSize() const;
    // Returns the window's size times the scale factor.
    Size displaySizeInPixels() const;
    // Between the view's space (y down) and the world's (y up), both in points.
    Point viewToWorld(Point inView) const;

    // Seconds; how often the application's loop steps.
    void setFrameInterval(float seconds);
    float frameInterval() const;

    // Null before the first scene.
    Scene* runningScene() const;
    void startScene(Scene* scene);
    // Held at once, but runningScene() gives the old one until that has left the stage, before the next
    // drawing.
    void replaceScene(Scene* scene);

    // Timers and actions stand still; drawing and touches go on.
    void pause();
    void resume();
    bool isPaused() const;

    // The whole frame loop off and on, in the background. The time between counts for nothing.
    void stopAnimation();
    void startAnimation();
    bool isAnimating() const;

    // Ends the application after this frame.
    void end();
    bool hasEnded() const;

    // False when the animation is stopped or the application has ended.
    bool step(float seconds);
    int framesDrawn() const;

    // Called once a frame, before touches: received messages reach their handlers there.
    void setMessageStep(void (*deliver)());

    Scheduler& scheduler();
    ActionManager& actions();
    TouchDispatcher& touches();
    TextInput& textInput();
    TextureCache& textures();
    // The view's.
    Renderer& renderer();

private:
    friend void purgeDirector();
    struct State;
    std::unique_ptr<State> state_;
};

// The one director. Made on first use.
Director* director();
// Destroys it with all it holds, every singleton, the scripts and the sound; the next director() starts
// afresh.
void purgeDirector();

}  // namespace engine
