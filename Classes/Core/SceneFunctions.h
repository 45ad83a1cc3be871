#pragma once

namespace VLEngine {
class VLNavigationController;
class VLNode;
class VLWindow;
class VLWindowController;
}  // namespace VLEngine

// The open windows of the running scene, by their controllers' tags. Without a scene, there are
// none. Scripts call these under the same names.

// Whether the running scene is the one with the map, and not that of the login.
bool isInGame();

// The parent of messages, tips and menus; null without a scene.
VLEngine::VLNode* runningUINode();

VLEngine::VLNavigationController* getCurentSceneNavigationController();
VLEngine::VLWindowController* getCurentSceneWindowController(int tag);
VLEngine::VLWindow* getCurentSceneWindow(int tag);
bool isWindControllerExistence(int tag);
VLEngine::VLWindow* getTopWindow();
void setTopWindowVisible(bool visible);
void removeWindowCtrl(VLEngine::VLWindowController* controller);
// Nothing happens for 0 and below, which many windows share.
void removeWindowCtrlByTag(int tag);
void removeAllWindwoController();
