#pragma once

#include "UI/MessageWindow.h"

struct BattleAward;
struct FighterOut;

// The texts and notices with which bouts and battles end.

// A message box over the battle that counts down and then answers itself. There is one at a time, and none
// outside of battles. Returns whether it is shown.
bool showAutoCloseConfirmationWindow(const char* text, int seconds, int windowType,
                                     const MessageWindow::Callback& answered);

// All that an award gives, in one line; empty when it gives nothing.
VLEngine::VLString awardList(const BattleAward& award);

// A line that says who has gone offline.
VLEngine::VLNode* makeOfflineNotice(const FighterOut& fighter);
