#pragma once

struct lua_State;

// Registers the whole script API in the state's global table; gives 1. Once for each state, before any
// script.
extern "C" int tolua_scriptexport_open(lua_State* state);
// The entry that Lua's `require` looks for.
extern "C" int luaopen_scriptexport(lua_State* state);
