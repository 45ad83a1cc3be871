#pragma once

#include <functional>

namespace VLEngine {
class VLWindow;
class VLWindowController;
}  // namespace VLEngine

// Makes the controllers of the feature windows by their tags, which are also the numbers of their layouts.
// Whoever asks for one pushes it on a navigation controller.
//
// A window makes itself known with a line in its own source:
//
//     const ControllerFactory::Window kShop(1007, &ShopController::newShopController);
class ControllerFactory {
public:
    using Maker = std::function<VLEngine::VLWindowController*()>;

    struct Window {
        Window(int tag, const Maker& maker);
    };

    static bool isControllerExists(int tag);
    // Null for an unknown tag, and while a window with this tag is open.
    static VLEngine::VLWindowController* generateControllerByTag(int tag);
    // Pushes that controller on the running scene's stack, and returns it.
    static VLEngine::VLWindowController* pushControllerByTag(int tag);
    // A plain controller; null while a window with the same tag is open.
    static VLEngine::VLWindowController* generateControllerWithWindow(VLEngine::VLWindow* window);
};
