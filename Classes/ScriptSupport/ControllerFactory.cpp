/*
 * Keeps a table from window tags to functions that make their controllers, filled by static Window
 * objects and read when a window is asked for. A tag whose window is already open gives null, so
 * callers must expect null even for registered tags.
 */
#include "ScriptSupport/ControllerFactory.h"

#include "Core/SceneFunctions.h"
#include "VLNavigationController.h"
#include "VLWindow.h"
#include "VLWindowController.h"

#include <map>

using VLEngine::VLWindowController;

namespace {

// The map is made on first use, since the windows register before the program starts, in any order.
std::map<int, ControllerFactory::Maker>& makers() {
    static std::map<int, ControllerFactory::Maker> all;
    return all;
}

}  // namespace

ControllerFactory::Window::Window(int tag, const Maker& maker) {
    // A second registration of the same tag replaces the first.
    makers()[tag] = maker;
}

bool ControllerFactory::isControllerExists(int tag) {
    return isWindControllerExistence(tag);
}

VLWindowController* ControllerFactory::generateControllerByTag(int tag) {
    if (isControllerExists(tag)) return nullptr;
    // Uses find because operator[] would add an empty maker for an unknown tag, and calling that
    // throws.
    const auto maker = makers().find(tag);
    return maker == makers().end() ? nullptr : maker->second();
}

VLWindowController* ControllerFactory::pushControllerByTag(int tag) {
    VLEngine::VLNavigationController* windows = getCurentSceneNavigationController();
    // Without a navigation controller nothing is made, since nobody would take the new controller.
    VLWindowController* controller = windows ? generateControllerByTag(tag) : nullptr;
    if (controller) windows->pushWindowController(controller);
    return controller;
}

VLWindowController* ControllerFactory::generateControllerWithWindow(VLEngine::VLWindow* window) {
    if (!window || isControllerExists(window->getTag())) return nullptr;
    return VLWindowController::controllerWithWindow(window);
}
