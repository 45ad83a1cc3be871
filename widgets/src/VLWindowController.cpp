/*
 * Ties a window to its controller and stops the timers of a controller that no navigation
 * controller has taken up.
 */
#include "VLWindowController.h"

#include "VLNavigationController.h"
#include "VLWindow.h"
#include "engine/Director.h"
#include "engine/Scheduler.h"

namespace VLEngine {

VLWindowController::VLWindowController() {
    // The check runs from the scheduler and not at once, which leaves the creator time to open the
    // controller.
    engine::director()->scheduler().schedule({this, &VLWindowController::doCleanupIfNotBeAdded}, 0);
}

VLWindowController::~VLWindowController() = default;

bool VLWindowController::init(VLWindow* window) {
    if (!window) return false;
    window_ = window;
    // Copied once; a later change of the window's tag does not reach the controller.
    tag_ = window->getTag();
    return true;
}

VLNavigationController* VLWindowController::bindNavigationController() const {
    return navigation_.get();
}

void VLWindowController::cleanup() {
    scriptEvent_.set(0);
    engine::director()->scheduler().unscheduleAll(this);
}

// A controller that nobody opened must not live on through its own timers.
void VLWindowController::doCleanupIfNotBeAdded() {
    // Taken off first, so the check runs a single time even for a controller in use.
    engine::director()->scheduler().unschedule({this, &VLWindowController::doCleanupIfNotBeAdded});
    if (!bindNavigationController()) cleanup();
}

}  // namespace VLEngine
