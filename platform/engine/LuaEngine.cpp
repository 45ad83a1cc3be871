#include "engine/LuaEngine.h"

#include "engine/Log.h"
#include "engine/Object.h"

#include <lua.hpp>

#include <algorithm>
#include <utility>
#include <vector>

namespace engine {

namespace {

constexpr std::string_view kTracebackTitle = "\nstack traceback:\n";

// Runs where the error was raised, while the stack still shows how it came about.
int describeError(lua_State* state) {
    const char* message = lua_tostring(state, 1);
    lua_pushvalue(state, lua_upvalueindex(1));  // debug.traceback
    lua_pushstring(state, message ? message : luaL_typename(state, 1));
    lua_pushinteger(state, 2);  // from the function that failed
    lua_call(state, 2, 1);
    return 1;
}

void push(lua_State* state, int number) {
    lua_pushinteger(state, number);
}

void push(lua_State* state, const char* text) {
    lua_pushstring(state, text);
}

// Where watchClasses() leaves its list in the registry.
const char* const kValueTables = "native value tables";

}  // namespace

std::unique_ptr<LuaEngine> LuaEngine::create() {
    lua_State* state = luaL_newstate();
    if (!state) return nullptr;
    luaL_openlibs(state);

    std::unique_ptr<LuaEngine> engine(new LuaEngine());
    engine->state_ = state;
    lua_getglobal(state, "debug");
    lua_getfield(state, -1, "traceback");
    lua_pushcclosure(state, &describeError, 1);
    engine->errorDescriber_ = luaL_ref(state, LUA_REGISTRYINDEX);
    lua_settop(state, 0);
    return engine;
}

LuaEngine::~LuaEngine() {
    lua_close(state_);
}

int LuaEngine::callGlobal(const char* name) {
    int result = 0;
    if (pushGlobalFunction(name)) call(0, &result);
    return result;
}

int LuaEngine::callHandler(int handle) {
    return callHandlerWith(handle);
}

int LuaEngine::callHandler(int handle, int a) {
    return callHandlerWith(handle, a);
}

int LuaEngine::callHandler(int handle, int a, int b) {
    return callHandlerWith(handle, a, b);
}

int LuaEngine::callHandler(int handle, int a, int b, int c) {
    return callHandlerWith(handle, a, b, c);
}

int LuaEngine::callHandler(int handle, int a, int b, const char* text) {
    return callHandlerWith(handle, a, b, text);
}

int LuaEngine::newHandler(lua_State* state, int index) {
    lua_pushvalue(state, index);
    return luaL_ref(state, LUA_REGISTRYINDEX);
}

void LuaEngine::releaseHandler(int handle) {
    // A handle that was released before holds no function any more; a second release would make the registry
    // give the same handle out twice.
    lua_rawgeti(state_, LUA_REGISTRYINDEX, handle);
    const bool known = lua_isfunction(state_, -1);
    lua_pop(state_, 1);
    if (known) luaL_unref(state_, LUA_REGISTRYINDEX, handle);
}

bool LuaEngine::runFile(const char* fullPath) {
    if (luaL_loadfile(state_, fullPath) == 0) return call(0);
    reportError(lua_tostring(state_, -1));
    lua_pop(state_, 1);
    return false;
}

bool LuaEngine::runText(std::string_view script, const char* name) {
    if (luaL_loadbuffer(state_, script.data(), script.size(), name) == 0) return call(0);
    reportError(lua_tostring(state_, -1));
    lua_pop(state_, 1);
    return false;
}

void LuaEngine::forgetValue(const void* address) {
    lua_checkstack(state_, 4);
    lua_getfield(state_, LUA_REGISTRYINDEX, kValueTables);
    const int tables = lua_istable(state_, -1) ? static_cast<int>(lua_objlen(state_, -1)) : 0;
    for (int i = 1; i <= tables; ++i) {
        lua_rawgeti(state_, -1, i);
        lua_pushlightuserdata(state_, const_cast<void*>(address));
        lua_rawget(state_, -2);
        if (!lua_isnil(state_, -1)) {
            if (lua_isuserdata(state_, -1)) *static_cast<void**>(lua_touserdata(state_, -1)) = nullptr;
            lua_pushlightuserdata(state_, const_cast<void*>(address));
            lua_pushnil(state_);
            lua_rawset(state_, -4);
        }
        lua_pop(state_, 2);
    }
    lua_pop(state_, 1);
}

void LuaEngine::watchClasses(lua_State* state, std::span<const char* const> names) {
    constexpr const char* kTable = "tolua_ubox";  // from address to value, one for each tree of classes
    std::vector<const void*> found;
    lua_newtable(state);
    const auto addTop = [&] {
        const void* table = lua_topointer(state, -1);
        if (!lua_istable(state, -1) || std::find(found.begin(), found.end(), table) != found.end())
            return lua_pop(state, 1);
        found.push_back(table);
        lua_rawseti(state, -2, static_cast<int>(found.size()));
    };
    for (const char* name : names) {
        lua_getfield(state, LUA_REGISTRYINDEX, name);
        if (lua_istable(state, -1)) {
            lua_pushstring(state, kTable);
            lua_rawget(state, -2);
            lua_remove(state, -2);
        }
        addTop();
    }
    // The values of types that are no classes, and those that scripts own.
    for (const char* shared : {kTable, "tolua_gc"}) {
        lua_getfield(state, LUA_REGISTRYINDEX, shared);
        addTop();
    }
    lua_setfield(state, LUA_REGISTRYINDEX, kValueTables);
}

bool LuaEngine::pushGlobalFunction(const char* name) {
    // Past any metatable that scripts gave to their globals: a missing function is no error.
    lua_pushstring(state_, name);
    lua_rawget(state_, LUA_GLOBALSINDEX);
    if (lua_isfunction(state_, -1)) return true;
    lua_pop(state_, 1);
    return false;
}

template <class... Args>
int LuaEngine::callHandlerWith(int handle, Args... args) {
    lua_rawgeti(state_, LUA_REGISTRYINDEX, handle);
    if (!lua_isfunction(state_, -1)) {
        lua_pop(state_, 1);
        return 0;
    }
    (push(state_, args), ...);
    int result = 0;
    call(sizeof...(args), &result);
    return result;
}

bool LuaEngine::call(int argumentCount, int* result) {
    const int bottom = lua_gettop(state_) - argumentCount;
    lua_rawgeti(state_, LUA_REGISTRYINDEX, errorDescriber_);
    lua_insert(state_, bottom);
    const int status = lua_pcall(state_, argumentCount, 1, bottom);
    if (status == 0) {
        if (result) *result = static_cast<int>(lua_tointeger(state_, -1));
    } else {
        // A C++ exception leaves no message behind, and what lies in its place is no text.
        const bool hasMessage = status > 0 && lua_isstring(state_, -1);
        reportError(hasMessage ? lua_tostring(state_, -1) : "native exception");
    }
    lua_settop(state_, bottom - 1);
    return status == 0;
}

void LuaEngine::reportError(std::string_view messageAndTraceback) {
    log("%.*s", static_cast<int>(messageAndTraceback.size()), messageAndTraceback.data());
    // An error in the error function itself is only logged.
    if (reportingError_ || errorFunction_.empty() || !pushGlobalFunction(errorFunction_.c_str())) return;

    const std::size_t end = messageAndTraceback.rfind(kTracebackTitle);
    const std::string_view message = messageAndTraceback.substr(0, end);
    const std::string_view traceback =
        end == std::string_view::npos ? "" : messageAndTraceback.substr(end + kTracebackTitle.size());
    lua_pushlstring(state_, message.data(), message.size());
    lua_pushlstring(state_, traceback.data(), traceback.size());
    reportingError_ = true;
    call(2);
    reportingError_ = false;
}

namespace {

std::unique_ptr<LuaEngine>& installed() {
    static std::unique_ptr<LuaEngine> engine;
    return engine;
}

void forgetObject(Object* object) {
    if (LuaEngine* engine = scripts()) engine->forgetValue(object);
}

}  // namespace

LuaEngine* scripts() {
    return installed().get();
}

void setScripts(std::unique_ptr<LuaEngine> engine) {
    // Closing the old state ends objects that only its scripts held; they must find no engine then.
    std::exchange(installed(), nullptr).reset();
    setObjectEndHook(&forgetObject);
    installed() = std::move(engine);
}

}  // namespace engine
