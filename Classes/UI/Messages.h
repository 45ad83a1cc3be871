#pragma once

#include "UI/MessageWindow.h"
#include "UI/TipWindow.h"

namespace VLEngine {
class VLScrollTip;
}

// Messages, tips and questions, wherever the player is. Without a running scene, nothing is shown. Texts are
// marked up (UI/RichText.h). Scripts call most of these under the same names.

// Closes by itself after three seconds.
void showMessage(const char* text, int imageType = kNullImgTyp);
void showMessage(const char* text, int windowType, int imageType);
MessageWindow* showMessageSetTime(const char* text, int seconds);

// Only in battles, whose display lies over everything else.
void showMessage(const char* text, const MessageWindow::Callback& answered);
MessageWindow* showMessageSetTime(const char* text, const MessageWindow::Callback& answered);
MessageWindow* luaShowMessage(const char* text, int windowType);

// A question. There is one at a time: as long as the player sees it, others aren't asked and give null. One
// that is left open in town waits there, hidden, until the battle is over.
MessageWindow* showConfirmationWindow(const char* text, int windowType,
                                      const MessageWindow::Callback& answered);

// Shows a tip and closes the previous one.
TipWindow* showTip(const char* text, std::span<const char* const> buttons, const TipWindow::Callback& chosen);
TipWindow* showTipLua(const char* text);
// The same for a tip that the caller has filled. The callback's target stays alive until the tip has ended.
TipWindow* presentTip(TipWindow* tip, const TipWindow::Callback& chosen);
// Null when no tip is open.
TipWindow* openTip();

// A line that slides to the left; seconds are those of a pass. It may be left to the caller to add it.
VLEngine::VLScrollTip* showScrollTip(const char* text, float seconds, unsigned char passes,
                                     engine::Point position, bool addsNothing, float fontSize);

// For nodes that players must see in town and in battle alike: one of the two is shown. Without their own z
// order, the nodes keep theirs. True also when the one to be shown is null.
bool showMessageOnAllScene(VLEngine::VLNode* inTown, int townZOrder, VLEngine::VLNode* inBattle,
                           int battleZOrder, bool usesZOrder);
// By their tags, both above 0. False when there is no battle.
bool unshowMessageOnAllScene(int inTown, int inBattle);
