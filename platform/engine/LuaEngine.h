#pragma once

#include <memory>
#include <span>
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
    // Keeps the function at this place of the stack; for the script API.
    static int newHandler(lua_State* state, int index);

    bool runFile(const char* fullPath);
    bool runText(std::string_view script, const char* name = "text");

    // Scripts keep one value for each native address. When what lies there ends while a script may still hold
    // it, call this, or the next one at that address would pass for it. Every Object does so itself.
    void forgetValue(const void* address);
    // The value on top of the stack lies inside the one at this place. It is forgotten with that one, and
    // saves it from the garbage collector.
    static void markAsPart(lua_State* state, int whole);
    // The script API calls this with the names of the classes whose values can end that way. Those below a
    // named one are included.
    static void watchClasses(lua_State* state, std::span<const char* const> names);

private:
    LuaEngine() = default;
    bool pushGlobalFunction(const char* name);
    template <class... Args>
    int callHandlerWith(int handle, Args... args);
    // Calls what is on the stack and removes it, function and arguments.
    bool call(int argumentCount, int* result = nullptr);
    void reportError(std::string_view messageAndTraceback);

    lua_State* state_ = nullptr;
    int errorDescriber_ = 0;
    std::string errorFunction_;
    bool reportingError_ = false;
};

// The engine that script handlers and the game's calls use; null without scripts.
LuaEngine* scripts();
void setScripts(std::unique_ptr<LuaEngine> engine);

}  // namespace engine
