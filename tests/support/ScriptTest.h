#pragma once

#include "engine/LuaEngine.h"

#include <gtest/gtest.h>

#include <string>
#include <string_view>
#include <vector>

namespace test {

// Runs scripts against the game's script API.
class ScriptTest : public testing::Test {
protected:
    ScriptTest();
    ~ScriptTest() override;

    static engine::LuaEngine& scripts() { return *engine::scripts(); }

    // The test fails with the script's error.
    void run(std::string_view script);
    // What the script's error says; empty when there is none.
    std::string errorOf(std::string_view script);

    // A global number that the script has set.
    static double number(const char* global);
    // The global function as a handle, as the script API takes it.
    static int handlerOf(const char* global);
    // Sets a global to an object, as the API hands it to scripts.
    static void give(const char* global, void* object, const char* type);

    // Lines of the log, errors among them.
    std::vector<std::string> logged_;
};

}  // namespace test
