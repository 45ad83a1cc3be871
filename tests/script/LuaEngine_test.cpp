/*
 * Runs small Lua scripts through the engine and checks what native callers see: integer results,
 * errors that are reported or logged, and the lifetime of functions held by handle. A test defines
 * Lua globals with run, turns one into a handle with handlerOf where it needs one, calls it, and
 * reads the outcome back through Lua globals or the log.
 */
#include "engine/LuaEngine.h"

#include "engine/ScriptHandler.h"
#include "support/ScriptTest.h"

#include <gmock/gmock.h>
#include <lua.hpp>

#include <stdexcept>
#include <string>

namespace {

using engine::ScriptHandler;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class LuaEngineTest : public test::ScriptTest {};

TEST_F(LuaEngineTest, CallsGiveIntegerResults) {
    // The text 'a' is no number, so that call gives 0. Arguments may be strings too: 1 + 2 +
    // tonumber("30") is 33. A handler that holds no function answers 0.
    run("function flag() return 3 end  function text() return 'a' end  "
        "function sum(a, b, c) return a + b + (tonumber(c) or 0) end");
    EXPECT_EQ(scripts().callGlobal("flag"), 3);
    EXPECT_EQ(scripts().callGlobal("text"), 0);
    const ScriptHandler sum(handlerOf("sum"));
    EXPECT_EQ(sum(1, 2), 3);
    EXPECT_EQ(sum(1, 2, 4), 7);
    EXPECT_EQ(sum(1, 2, "30"), 33);
    EXPECT_EQ(ScriptHandler()(1, 2), 0);
}

// Some functions are asked for in every frame, and scripts may guard their globals.
TEST_F(LuaEngineTest, MissingFunctionIsSilent) {
    // This guard raises an error on a read of an undefined global. The engine's lookup has to miss
    // without setting it off, or the log would not stay empty.
    run("setmetatable(_G, {__index = function() error('unknown global') end})");
    EXPECT_EQ(scripts().callGlobal("nobodyWroteThis"), 0);
    EXPECT_THAT(logged_, IsEmpty());
}

TEST_F(LuaEngineTest, EachUncaughtErrorIsReportedOnce) {
    scripts().setErrorFunction("report");
    run(R"(
        reports = 0
        function report(message, traceback)
            reports = reports + 1
            lastMessage, lastTraceback = message, traceback
        end
        function fails() local nothing; return nothing.field end
        function recurses() return 1 + recurses() end
        function throwsTable() error({}) end
        function catches() return pcall(fails) and 1 or 2 end)");

    EXPECT_EQ(scripts().callGlobal("fails"), 0);
    EXPECT_EQ(number("reports"), 1);
    run("assert(lastMessage:find('nothing') and not lastMessage:find('traceback'))"
        "assert(lastTraceback:find('in function'))");
    // The call inside 1 + recurses() is no tail call, so the recursion overflows the stack. The
    // next error has a table as its value instead of a message. Both count as one report each.
    scripts().callGlobal("recurses");
    scripts().callGlobal("throwsTable");
    EXPECT_EQ(number("reports"), 3);
    EXPECT_FALSE(scripts().runText("this is no Lua"));
    EXPECT_FALSE(scripts().runFile("/no/such/file.lua"));
    EXPECT_EQ(number("reports"), 5);
    // Here pcall takes the error, so the script answers 2 and the count stays at five.
    EXPECT_EQ(scripts().callGlobal("catches"), 2);
    EXPECT_EQ(number("reports"), 5);
    EXPECT_EQ(lua_gettop(scripts().luaState()), 0);
}

TEST_F(LuaEngineTest, ErrorInErrorFunctionEndsThere) {
    scripts().setErrorFunction("report");
    run("function report() error('second') end  function fails() error('first') end");
    scripts().callGlobal("fails");
    EXPECT_THAT(logged_, ElementsAre(HasSubstr("first"), HasSubstr("second")));
}

TEST_F(LuaEngineTest, NativeExceptionEndsOnlyTheCall) {
    lua_register(scripts().luaState(), "throws", [](lua_State*) -> int { throw std::runtime_error("x"); });
    EXPECT_FALSE(scripts().runText("throws()"));
    EXPECT_THAT(logged_, ElementsAre("native exception"));
    run("x = 1");
    EXPECT_EQ(lua_gettop(scripts().luaState()), 0);
}

TEST_F(LuaEngineTest, ReleasedFunctionIsCollectedAndItsHandleUnknown) {
    run(R"(
        alive = setmetatable({}, {__mode = 'k'})
        function first() return 1 end
        function second() return 2 end
        alive[first] = true)");
    const int handle = handlerOf("first");
    ScriptHandler handler(handle);
    // A weak key does not keep the function alive, so with the global gone only the handle does.
    run("first = nil; collectgarbage(); assert(next(alive))");
    EXPECT_EQ(handler(), 1);

    handler.set(0);
    run("collectgarbage(); assert(not next(alive))");
    EXPECT_EQ(scripts().callHandler(handle), 0);
    scripts().releaseHandler(handle);  // a second time
    const int one = handlerOf("second");
    const int other = handlerOf("second");
    EXPECT_NE(one, other);
}

// A window that closes in its own click handler drops the function that runs.
TEST_F(LuaEngineTest, HandlerMayBeReplacedInItsOwnCall) {
    // Static, because a lambda must capture nothing to become a lua_CFunction.
    static ScriptHandler handler;
    lua_register(scripts().luaState(), "close", [](lua_State* state) {
        handler.set(0);
        lua_gc(state, LUA_GCCOLLECT, 0);
        return 0;
    });
    // The local is read after close has dropped the handle and forced a full collection, so the
    // running call itself must keep the function alive.
    run("function click() local kept = {5}; close(); return kept[1] end");
    handler.set(handlerOf("click"));
    run("click = nil");
    EXPECT_EQ(handler(), 5);
    EXPECT_EQ(handler(), 0);
}

}  // namespace
