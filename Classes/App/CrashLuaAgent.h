#pragma once

struct lua_State;

// Reports script errors to the shell's crash reporter. The functions are called by scripts.
class CrashLuaAgent {
public:
    // Sets the global function "crashReportLuaException".
    static void registerLuaExceptionHandler(lua_State* state);

    // Takes the error's message and its traceback from the script.
    static int reportLuaException(lua_State* state);
};
