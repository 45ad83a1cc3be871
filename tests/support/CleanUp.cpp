#include "engine/Object.h"
#include "engine/Singleton.h"

#include <gtest/gtest.h>

namespace {

// Each test starts with no singleton alive and leaves no object behind.
class CleanUp : public testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo&) override {
        engine::purgeAllSingletons();
        engine::drainAutoreleasePool();
    }
};

const bool installed = [] {
    testing::UnitTest::GetInstance()->listeners().Append(new CleanUp);
    return true;
}();

}  // namespace
