#include "engine/Director.h"

#include <gtest/gtest.h>

namespace {

// Each test starts with a new director and no singleton, and leaves no object behind.
class CleanUp : public testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo&) override { engine::purgeDirector(); }
};

const bool installed = [] {
    testing::UnitTest::GetInstance()->listeners().Append(new CleanUp);
    return true;
}();

}  // namespace
