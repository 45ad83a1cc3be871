/*
 * Opens a registered window on the running scene's stack; null means no navigation controller, an
 * unknown tag or a window already open.
 */
#include "ScriptSupport/LayoutController.h"

#include "ScriptSupport/ControllerFactory.h"
#include "VLNavigationController.h"

VLEngine::VLWindowController* pushWindow(int tag) {
    auto* navigation = getCurentSceneNavigationController();
    auto* controller = navigation ? ControllerFactory::generateControllerByTag(tag) : nullptr;
    if (controller) navigation->pushWindowController(controller);
    return controller;
}
