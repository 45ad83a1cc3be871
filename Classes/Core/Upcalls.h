#pragma once

#include "engine/Geometry.h"
#include "vlengine/VLString.h"

// Most of what the lower tiers ask of the running game; Core/Requests.h and Bridge/VLPay.h have the rest.
// Each function is defined in the area that owns the state, and the linker joins them.

namespace VLEngine {
class VLButton;
class VLNode;
}  // namespace VLEngine

class MapSet;
struct __SRV_USER_INFO__;

// App

// Creates the singletons that handle the game's messages and hold its tables, once the resources are up to
// date.
void initialization();
// Ends the application after this frame.
void exitGame();
// Points the animation factory at the frame files for this display, which an update may have replaced.
void reloadAniConfig();

// Scenes/Login

// Of the account server's last login reply; 0 and empty before it.
unsigned int getAccountID();
VLEngine::VLString loginServerName();
// Leaves the game for the login, which then shows the text.
void returnMainMenu(const VLEngine::VLString& text);
void returnLoginScreen();
// What the shell asks of the login.
void showLoginScene();
void logInWithAccount(const char* account, const char* password, int serverIndex);
void requestServerListForAccount(const char* account, const char* password, int serverIndex);

// Scenes

// Whether the current map is one of the set.
bool isOn(const MapSet& maps);
// The parent of all that a battle shows; null outside of battles.
VLEngine::VLNode* battleNode();
// How the current map changes the damage of companions, in thousandths.
int mapBeautyDamageRate();
int mapBeautyDamageScale();

// MapObjects

// Null before the game server has sent the hero's record.
const __SRV_USER_INFO__* heroInfo();

// Battle/State

// Tells the game server that a resource file is missing.
void reportMissingFile(const char* path);
// The player's setting for the size of numbers over fighters, 1 to 3.
int damageNumberSize();

// Items

// The full path of an item's icon, and the part of it to show in design units; empty without an image.
VLEngine::VLString itemIconPath(int iconId, engine::Rect& part);

// Chat

// The number by which the chat window finds a line again; -1 when it isn't there.
int chatCopyMark(const char* line);
// Does what a link in a marked-up text stands for.
void followLink(VLEngine::VLButton* link);
