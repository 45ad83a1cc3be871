/*
 * Backs the macros that send generated binding code here: argument checks return 1 or fill in the
 * error, and parts of objects go out by address. Handing out a part relies on the size table to
 * tell plain values, whose bytes can outlive the owner, from other types.
 */
#include "ScriptGlue.h"

#include "engine/LuaValues.h"

#include <string>
#include <utility>

#undef tolua_isvaluenil

int scriptIsFunction(lua_State* state, int index, int mayBeMissing, tolua_Error* error) {
    if (lua_isfunction(state, index) || (mayBeMissing && lua_isnone(state, index))) return 1;
    *error = {.index = index, .array = 0, .type = "function"};
    return 0;
}

int scriptIsNothing(lua_State* state, int index, tolua_Error* error) {
    // The macro is undefined above, so this reaches the library's own check; with it, the function
    // would call itself without end.
    if (tolua_isvaluenil(state, index, error)) return 1;
    if (!lua_isuserdata(state, index) || tolua_tousertype(state, index, nullptr)) return 0;
    *error = {.index = index, .array = 0, .type = "value"};
    return 1;
}

void scriptPart(lua_State* state, void* part, const char* type) {
    tolua_pushusertype(state, part, type);
    engine::LuaEngine::markAsPart(state, 1);
    if (const std::size_t size = scriptPlainSize(type); size > 0) engine::keepLastBytes(state, size);
}

std::size_t scriptPlainSize(std::string_view type) {
    constexpr std::string_view kConst = "const ";
    constexpr std::pair<std::string_view, std::size_t> kSizes[] = {
        {"byte", sizeof(byte)},   {"uchar", sizeof(uchar)},       {"ushort", sizeof(ushort)},
        {"uint", sizeof(uint)},   {"TimeStep", sizeof(TimeStep)}, {"Color", sizeof(Color)},
        {"Point", sizeof(Point)}, {"Size", sizeof(Size)},         {"Rect", sizeof(Rect)}};
    // Both "const Point" and "Point" give sizeof(Point).
    if (type.starts_with(kConst)) type.remove_prefix(kConst.size());
    for (const auto& [name, size] : kSizes)
        if (name == type) return size;
    return 0;
}

void scriptCollector(lua_State* state, const char* type, lua_CFunction collector) {
    // Both metatables must be registered by now: for an unknown name luaL_getmetatable pushes nil,
    // and lua_rawset needs a table.
    for (const std::string& name : {std::string(type), "const " + std::string(type)}) {
        luaL_getmetatable(state, name.c_str());
        lua_pushstring(state, ".collector");
        lua_pushcfunction(state, collector);
        lua_rawset(state, -3);
        lua_pop(state, 1);
    }
}
