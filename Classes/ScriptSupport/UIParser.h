#pragma once

namespace VLEngine {
class VLWindow;
}

// Builds windows from the older window files, "ui/<id>.ui". Their elements also name their neighbours, for
// players with keys instead of a touch screen.
struct UIParser {
    // Added to the running scene. Null without a scene or a file.
    static VLEngine::VLWindow* CreateNewWnd(int id);
};
