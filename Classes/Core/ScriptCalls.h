#pragma once

#include "Core/EnumLuaData.h"

#include <span>

namespace VLEngine {
class VLDataTransStream;
}

// Calls a global function of the scripts and returns its number: 0 without scripts, without the function and
// after an error. Arguments pass through the mailbox, LuaReCall.
int callScript(const char* name);

// Lets the script that waits at this slot read the rest of the message.
void handToScript(EnumLuaData slot, VLEngine::VLDataTransStream& message);

// A sub-command that only scripts handle, and the slot where they get it.
struct ScriptRoute {
    int command;
    EnumLuaData slot;
};
// Hands the message to the slot of its sub-command. A sub-command without a route is ignored.
void routeToScript(std::span<const ScriptRoute> routes, int command, VLEngine::VLDataTransStream& message);
