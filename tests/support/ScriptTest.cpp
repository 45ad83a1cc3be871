/*
 * Gives each test a script engine of its own with the game's API opened in it, and collects the
 * log meanwhile. Scripts report their errors through that log, so errorOf reads them from its last
 * line.
 */
#include "support/ScriptTest.h"

#include "ScriptModule.h"
#include "engine/Log.h"

#include <tolua++.h>

#include <lua.hpp>

namespace test {

ScriptTest::ScriptTest() {
    engine::setLogSink([this](std::string_view line) { logged_.emplace_back(line); });
    auto engine = engine::LuaEngine::create();
    tolua_scriptexport_open(engine->luaState());
    engine::setScripts(std::move(engine));
    // Drops what the setup has logged, so that a test starts with an empty list.
    logged_.clear();
}

ScriptTest::~ScriptTest() {
    // The engine goes while the sink still works; the sink must then go before logged_, which it
    // writes to.
    engine::setScripts(nullptr);
    engine::setLogSink(nullptr);
}

void ScriptTest::run(std::string_view script) {
    EXPECT_EQ(errorOf(script), "");
}

std::string ScriptTest::errorOf(std::string_view script) {
    if (scripts().runText(script)) return "";
    const std::string& error = logged_.back();
    // Without a traceback, find gives npos and the whole line stays.
    return error.substr(0, error.find("\nstack traceback:"));
}

double ScriptTest::number(const char* global) {
    lua_State* state = scripts().luaState();
    lua_getglobal(state, global);
    const double value = lua_tonumber(state, -1);
    lua_pop(state, 1);
    return value;
}

int ScriptTest::handlerOf(const char* global) {
    lua_State* state = scripts().luaState();
    lua_getglobal(state, global);
    const int handle = engine::LuaEngine::newHandler(state, -1);
    lua_pop(state, 1);
    return handle;
}

void ScriptTest::give(const char* global, void* object, const char* type) {
    lua_State* state = scripts().luaState();
    tolua_pushusertype(state, object, type);
    lua_setglobal(state, global);
}

}  // namespace test
