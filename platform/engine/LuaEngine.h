#pragma once

#include <memory>
#include <string>
#include <string_view>

struct lua_State;

namespace engine {

// Runs the game's scripts. Functions that scripts hand over are kept under integer handles, 1 and up; 0 means
// none. An error in a script is reported once and never stops the caller.
class LuaEngine {
public:
    // Null when the state cannot be made.
    static std::unique_ptr<LuaEngine> create();
    ~LuaEngine();

    lua_State* luaState() const { return state_; }

    // The global function that uncaught errors go to, with message and traceback.
    void setErrorFunction(std::string_view globalName) { errorFunction_ = globalName; }

    // The function's integer result; 0 when it has none, fails or does not exist.
    int callGlobal(const char* name);
    int callHandler(int handle);
    int callHandler(int handle, int a);
    int callHandler(int handle, int a, int b);
    int callHandler(int handle, int a, int b, int c);
    int callHandler(int handle, int a, int b, const char* text);
    // Unknown handles are ignored.
    void releaseHandler(int handle);

    bool runFile(const char* fullPath);
    bool runText(std::string_view script, const char* name = "text");

private:
    LuaEngine() = default;
    bool pushHandler(int handle);
    // Calls what is on the stack; leaves the stack as it was before function and arguments were pushed.
    int call(int argumentCount);
    void reportError();

    lua_State* state_ = nullptr;
    std::string errorFunction_;
    bool reportingError_ = false;
};

// The engine that script handlers and the game's calls use; null without scripts.
LuaEngine* scripts();
void setScripts(std::unique_ptr<LuaEngine> engine);

}  // namespace engine
