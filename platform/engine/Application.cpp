#include "engine/Application.h"

#include "engine/Director.h"
#include "engine/View.h"

#include <algorithm>
#include <thread>
#include <utility>

namespace engine {

bool Application::run() {
    if (initInstance() && applicationDidFinishLaunching()) return true;
    director()->end();
    return false;
}

bool Application::runFrame() {
    const auto interval = std::chrono::duration_cast<Clock::duration>(
        std::chrono::duration<float>(director()->frameInterval()));
    std::this_thread::sleep_until(nextFrame_);
    const auto now = Clock::now();
    // From when the frame was due, so that late wake-ups do not add up; a long frame is not made up for.
    nextFrame_ = std::max(nextFrame_ + interval, now);
    director()->step(std::chrono::duration<float>(now - std::exchange(lastFrame_, now)).count());
    followWindow();
    return !director()->hasEnded();
}

void Application::followWindow() {
    View* view = director()->view();
    if (!view) return;
    // Frames that stand still don't look after the window.
    if (!director()->isAnimating() && !view->deliverInput()) director()->end();
    if (view->isHidden() == inBackground_) return;
    inBackground_ = view->isHidden();
    if (inBackground_)
        applicationDidEnterBackground();
    else
        applicationWillEnterForeground();
}

}  // namespace engine
