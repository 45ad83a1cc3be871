#pragma once

#include <chrono>

namespace engine {

// The application's callbacks; all run on the engine's thread. One exists from the first surface on.
class Application {
public:
    virtual ~Application() = default;

    virtual bool initInstance() { return true; }
    // Once, before the first frame. False ends the application.
    virtual bool applicationDidFinishLaunching() = 0;
    // The player has put the window away, or fetched it back.
    virtual void applicationDidEnterBackground() = 0;
    virtual void applicationWillEnterForeground() = 0;

    // Starts the application; frames follow through runFrame(), which the shell's loop calls.
    bool run();
    // One frame, held to the director's interval. False once the application has ended.
    bool runFrame();

private:
    using Clock = std::chrono::steady_clock;

    void followWindow();

    Clock::time_point lastFrame_ = Clock::now();
    Clock::time_point nextFrame_ = lastFrame_;
    bool inBackground_ = false;
};

}  // namespace engine
