#pragma once

namespace VLEngine {
class VLWindow;
}

// Builds windows from the older window files, "ui/<id>.ui" in the resources.
struct UIParser {
    // Adds the window to the running scene. Returns null without a scene or a file.
    static VLEngine::VLWindow* CreateNewWnd(int id);
};
