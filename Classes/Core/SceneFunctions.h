#pragma once

#include "engine/NotBuilt.h"
#include "vlengine/VLString.h"

namespace VLEngine {
class VLNavigationController;
class VLNode;
class VLWindow;
class VLWindowController;
}  // namespace VLEngine

class MapLayer;

// The open windows of the running scene, by their controllers' tags, and its map. Without a scene, there are
// none. Scripts call these under the same names.

// Whether the running scene is the one with the map, and not that of the login.
bool isInGame();
// To the login, which then shows the text.
inline void returnMainMenu(const VLEngine::VLString& text) {
    NOT_BUILT("the way back to the login");
}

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

// Null before the first map.
MapLayer* getMapLayer();
// Whether the player has reached the feature with this number.
bool isUnLock(int feature);
// Whether the role fights beside the hero.
bool isParterFighter(unsigned role);
