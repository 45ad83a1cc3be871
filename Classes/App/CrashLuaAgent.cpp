/*
 * Gives scripts a global function that passes an error's message and traceback to the shell's
 * crash reporter.
 */
#include "App/CrashLuaAgent.h"

#include "Bridge/VLPay.h"

#include <lua.hpp>

void CrashLuaAgent::registerLuaExceptionHandler(lua_State* state) {
    lua_register(state, "crashReportLuaException", &reportLuaException);
}

int CrashLuaAgent::reportLuaException(lua_State* state) {
    constexpr int kLuaError = 6;
    VLPay::getSingleton()->reportException(kLuaError, "LuaError", lua_tostring(state, 1),
                                           lua_tostring(state, 2));
    // Tells Lua that the function returns no values.
    return 0;
}
