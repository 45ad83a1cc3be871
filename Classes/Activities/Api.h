#pragma once

// What the world and other features want of the beginner guide and the assistant.

namespace VLEngine {
class VLDataTransStream;
}

// Scripts run the guides; windows know them by their numbers and tell them what the player does.
void showGuideStep(int type, int step, int dialogueStep);
void restartGuideStep(int type);
void removeGuideWnd();
void setGuideRestartFlag(int type, bool flag);
bool getGuideRestartFlag(int type);
bool isGuideCanStart(int type);

// Lets the open assistant window read a reply of _MSG_USERINFO, if the sub-command is one of its own. The
// message is left where it was, for the scripts to read.
void offerToAssistant(int command, VLEngine::VLDataTransStream& message);
