/*
 * Calls functions of the scripts, and leaves server messages in LuaData slots for them to read.
 */
#include "Core/ScriptCalls.h"

#include "Core/LuaData.h"
#include "engine/LuaEngine.h"

#include <algorithm>

int callScript(const char* name) {
    return engine::scripts() ? engine::scripts()->callGlobal(name) : 0;
}

void handToScript(EnumLuaData slot, VLEngine::VLDataTransStream& message) {
    LuaData::getSingleton()->setDataTransStream(slot, &message);
}

void routeToScript(std::span<const ScriptRoute> routes, int command, VLEngine::VLDataTransStream& message) {
    // Searches in order, so the first of two routes for the same command wins.
    const auto route = std::ranges::find(routes, command, &ScriptRoute::command);
    if (route != routes.end()) handToScript(route->slot, message);
}
