#include <gtest/gtest.h>
#include <lua.hpp>

#include <memory>

namespace {

// Plain lua5.1 leaves a function by longjmp, and every C++ object in between stays alive.
TEST(LuaLibrary, ScriptErrorRunsDestructors) {
    static std::weak_ptr<int> local;
    lua_State* state = luaL_newstate();
    lua_pushcfunction(state, [](lua_State* inner) {
        auto value = std::make_shared<int>(1);
        local = value;
        return luaL_error(inner, "on purpose");
    });

    EXPECT_EQ(lua_pcall(state, 0, 0, 0), LUA_ERRRUN);
    EXPECT_TRUE(local.expired());
    lua_close(state);
}

}  // namespace
