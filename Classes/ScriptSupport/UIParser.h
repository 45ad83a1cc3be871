#pragma once

namespace VLEngine {
class VLWindow;
}

// Builds windows from the older window files, "ui/<id>.ui" in the resources.
struct UIParser {
    // Added to the running scene. Null without a scene or a file.
    static VLEngine::VLWindow* CreateNewWnd(int id);
};
