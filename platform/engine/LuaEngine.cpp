#include "engine/LuaEngine.h"

#include "engine/Log.h"
#include "engine/LuaValues.h"
#include "engine/Ref.h"

#include <lua.hpp>

#include <algorithm>
#include <cstring>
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
// From address to value, one for each tree of classes.
const char* const kByAddress = "tolua_ubox";
// In the registry: for a value, the set of its parts.
const char* const kParts = "parts of native values";
// In the registry: for a part of plain bytes, their number.
const char* const kPlainSizes = "sizes of native values";
// In the registry: for a value, what it keeps alive.
const char* const kKept = "kept by native values";

// Pushes the table that belongs to the key on top of the stack, in the key's place. It is made when it is
// missing, and doesn't keep its own keys alive.
void pushWeakTable(lua_State* state, int owner) {
    lua_pushvalue(state, -1);
    lua_rawget(state, owner);
    if (lua_isnil(state, -1)) {
        lua_pop(state, 1);
        lua_newtable(state);
        lua_createtable(state, 0, 1);
        lua_pushliteral(state, "k");
        lua_setfield(state, -2, "__mode");
        lua_setmetatable(state, -2);
        lua_pushvalue(state, -2);
        lua_pushvalue(state, -2);
        lua_rawset(state, owner);
    }
    lua_remove(state, -2);
}

// Removes an address from the table on top of the stack.
void eraseAddress(lua_State* state, const void* address) {
    lua_pushlightuserdata(state, const_cast<void*>(address));
    lua_pushnil(state);
    lua_rawset(state, -3);
}

// Pushes what a table of the registry has for the value at this place.
void pushNote(lua_State* state, const char* table, int value) {
    lua_pushstring(state, table);
    pushWeakTable(state, LUA_REGISTRYINDEX);
    lua_pushvalue(state, value);
    lua_rawget(state, -2);
    lua_remove(state, -2);
}

// Moves what is on top of the stack into a table of the registry, for the value at this place. It must not
// refer back to the value, which would then never be collected.
void setNote(lua_State* state, const char* table, int value) {
    lua_pushstring(state, table);
    pushWeakTable(state, LUA_REGISTRYINDEX);
    lua_pushvalue(state, value);
    lua_pushvalue(state, -3);
    lua_rawset(state, -3);
    lua_pop(state, 2);
}

// The value on top of the stack, and its parts, stand for nothing from now on. Parts of plain bytes keep a
// copy. These are still in place, also when the destructors have run, since memory is freed last.
void emptyValue(lua_State* state) {
    const int value = lua_gettop(state);
    lua_checkstack(state, 12);
    if (!luaL_getmetafield(state, value, kByAddress)) lua_getfield(state, LUA_REGISTRYINDEX, kByAddress);
    void*& address = *static_cast<void**>(lua_touserdata(state, value));
    const void* ended = std::exchange(address, nullptr);
    eraseAddress(state, ended);
    pushNote(state, kPlainSizes, value);
    if (const auto size = static_cast<std::size_t>(lua_tointeger(state, -1)); size > 0 && ended) {
        address = std::memcpy(lua_newuserdata(state, size), ended, size);
        setNote(state, kKept, value);
    }

    lua_getfield(state, LUA_REGISTRYINDEX, kParts);
    lua_pushvalue(state, value);
    if (lua_istable(state, -2)) lua_rawget(state, -2);
    if (lua_istable(state, -1)) {
        for (lua_pushnil(state); lua_next(state, -2);) {
            lua_pop(state, 1);
            emptyValue(state);
        }
    }
    lua_settop(state, value);
}

}  // namespace

void keepLastBytes(lua_State* state, std::size_t size) {
    lua_pushinteger(state, static_cast<lua_Integer>(size));
    setNote(state, kPlainSizes, lua_gettop(state) - 1);
}

void keepObject(lua_State* state, Object* object) {
    new (lua_newuserdata(state, sizeof(Ref<Object>))) Ref<Object>(object);
    if (luaL_newmetatable(state, "reference to a native object")) {
        lua_pushcfunction(state, [](lua_State* collecting) {
            static_cast<Ref<Object>*>(lua_touserdata(collecting, 1))->~Ref();
            return 0;
        });
        lua_setfield(state, -2, "__gc");
    }
    lua_setmetatable(state, -2);
    setNote(state, kKept, lua_gettop(state) - 1);
}

void keepSameObject(lua_State* state, int other) {
    pushNote(state, kKept, other);
    // The value on top may be an older one with a hold of its own, which must not be taken away.
    if (lua_isnil(state, -1)) return lua_pop(state, 1);
    setNote(state, kKept, lua_gettop(state) - 1);
}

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
        const bool known = !lua_isnil(state_, -1);
        if (lua_isuserdata(state_, -1)) emptyValue(state_);
        lua_pop(state_, 1);
        if (known) eraseAddress(state_, address);
        lua_pop(state_, 1);
    }
    lua_pop(state_, 1);
}

void LuaEngine::markAsPart(lua_State* state, int whole) {
    const int part = lua_gettop(state);
    // What a value's environment refers to lives as long as the value.
    lua_createtable(state, 1, 0);
    lua_pushvalue(state, whole);
    lua_rawseti(state, -2, 1);
    lua_setfenv(state, part);

    lua_pushstring(state, kParts);
    pushWeakTable(state, LUA_REGISTRYINDEX);
    lua_pushvalue(state, whole);
    pushWeakTable(state, part + 1);
    lua_pushvalue(state, part);
    lua_pushboolean(state, true);
    lua_rawset(state, -3);
    lua_settop(state, part);
}

void LuaEngine::watchClasses(lua_State* state, std::span<const char* const> names) {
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
            lua_pushstring(state, kByAddress);
            lua_rawget(state, -2);
            lua_remove(state, -2);
        }
        addTop();
    }
    // The values of types that are no classes, and those that scripts own.
    for (const char* shared : {kByAddress, "tolua_gc"}) {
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
