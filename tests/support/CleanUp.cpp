#include "engine/Director.h"

#include <gtest/gtest.h>

#include <cstdlib>

namespace {

// Each test starts with a new director and no singleton, and leaves no object behind.
class CleanUp : public testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo&) override { engine::purgeDirector(); }
};

const bool installed = [] {
    // SDL would take Ctrl+C for a closed window, and the test would go on without its game.
    setenv("SDL_NO_SIGNAL_HANDLERS", "1", 1);
    testing::UnitTest::GetInstance()->listeners().Append(new CleanUp);
    return true;
}();

}  // namespace
