/*
 * Runs one Lua script with a handful of C++ functions bound as globals, through which the script
 * writes into an Output. Every binding is a closure that carries the Output's address as its
 * upvalue, so the functions need no global variable to find it. Arguments are read from the Lua
 * stack as strings, and lists go back as new tables. Whatever error the script raises ends at the
 * protected call in runArtScripts, which prints it and returns false.
 */
#include "ArtScripts.h"

#include "Output.h"

#include <fmt/format.h>
#include <lua.hpp>

#include <memory>
#include <set>

namespace fs = std::filesystem;

namespace {

// Works just in closures made by runArtScripts, which stores the pointer as upvalue 1.
Output& outputOf(lua_State* state) {
    return *static_cast<Output*>(lua_touserdata(state, lua_upvalueindex(1)));
}

// Takes the length from Lua, so a text with zero bytes inside arrives whole. An argument that is
// neither string nor number raises a Lua error.
std::string textAt(lua_State* state, int index) {
    std::size_t length = 0;
    const char* text = luaL_checklstring(state, index, &length);
    return {text, length};
}

void pushList(lua_State* state, const auto& texts) {
    lua_newtable(state);
    int index = 0;
    for (const std::string& text : texts) {
        lua_pushstring(state, text.c_str());
        // The table lies just below the new string, hence -2; setting the item pops the string
        // again. Indices start at 1, as Lua's lists do.
        lua_rawseti(state, -2, ++index);
    }
}

// writeFile(name, content)
int writeFile(lua_State* state) {
    if (!outputOf(state).writeFile(textAt(state, 1), textAt(state, 2)))
        luaL_error(state, "can't write the file");
    return 0;
}

// writeImage(name, drawing)
int writeImage(lua_State* state) {
    outputOf(state).writeImage(textAt(state, 1), textAt(state, 2));
    return 0;
}

// writeSheet(name, drawings) gives "x y width height left top" for each drawing.
int writeSheet(lua_State* state) {
    std::vector<std::string> drawings;
    for (int i = 1; i <= static_cast<int>(lua_objlen(state, 2)); ++i) {
        lua_rawgeti(state, 2, i);
        drawings.push_back(textAt(state, -1));
        // Takes the item off again, so that the stack stays level however many drawings there are.
        lua_pop(state, 1);
    }
    const auto parts = outputOf(state).writeSheet(textAt(state, 1), drawings);
    if (!parts) return luaL_error(state, "a drawing of the sheet is broken");
    std::vector<std::string> lines;
    for (const auto& [x, y, width, height, left, top] : *parts)
        lines.push_back(fmt::format("{} {} {} {} {} {}", x, y, width, height, left, top));
    pushList(state, lines);
    return 1;
}

// filesIn(folder) gives their full paths, sorted.
int filesIn(lua_State* state) {
    std::set<std::string> paths;
    for (const fs::directory_entry& entry : fs::directory_iterator(textAt(state, 1)))
        paths.insert(entry.path());
    pushList(state, paths);
    return 1;
}

}  // namespace

bool runArtScripts(const fs::path& sample, Output& output) {
    // Closes the state on both ways out, after the error message, which the state owns, has been
    // printed.
    const std::unique_ptr<lua_State, decltype(&lua_close)> owner(luaL_newstate(), lua_close);
    lua_State* state = owner.get();
    luaL_openlibs(state);
    constexpr luaL_Reg kFunctions[] = {{"writeFile", writeFile},
                                       {"writeImage", writeImage},
                                       {"writeSheet", writeSheet},
                                       {"filesIn", filesIn}};
    for (const luaL_Reg& function : kFunctions) {
        lua_pushlightuserdata(state, &output);
        // Pops the pointer pushed before it and keeps it as the closure's one upvalue.
        lua_pushcclosure(state, function.func, 1);
        lua_setglobal(state, function.name);
    }
    lua_pushstring(state, sample.c_str());
    lua_setglobal(state, "SAMPLE_FOLDER");

    if (luaL_dofile(state, (sample / "art/main.lua").c_str()) == 0) return true;
    fmt::print(stderr, "error: {}\n", lua_tostring(state, -1));
    return false;
}
