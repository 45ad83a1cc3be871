/*
 * Checks that a key is made once in the user's data folder and is the same from then on. Each test
 * points XDG_DATA_HOME at a temporary folder, which gives it a fresh start and keeps it away from
 * the user's own key.
 */
#include "engine/CredentialStore.h"

#include "support/Files.h"

#include <gtest/gtest.h>
#include <sys/resource.h>

#include <cstdlib>
#include <future>

namespace {

TEST(CredentialStore, KeepsOneKeyForThisUserAlone) {
    const test::TemporaryFolder folder;
    setenv("XDG_DATA_HOME", folder.path().c_str(), 1);
    // Seven bytes are no whole key, so this file has to be replaced, and the new one must be open
    // to its owner only.
    folder.write("game/credential.key", "cut off");
    const auto key = engine::credentialKey();
    ASSERT_TRUE(key);
    EXPECT_EQ(engine::credentialKey(), key);
    EXPECT_EQ(std::filesystem::status(folder / "game/credential.key").permissions(),
              std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);

    const test::TemporaryFolder other;
    setenv("XDG_DATA_HOME", other.path().c_str(), 1);
    EXPECT_NE(engine::credentialKey(), key);
    // A plain file stands where the folder should be, so nothing can be stored and there is no
    // key.
    setenv("XDG_DATA_HOME", other.write("a file", "").c_str(), 1);
    EXPECT_FALSE(engine::credentialKey());
    unsetenv("XDG_DATA_HOME");
    unsetenv("HOME");
    EXPECT_FALSE(engine::credentialKey());
}

TEST(CredentialStore, AKeyThatCannotBeOpenedNowIsNotLost) {
    const test::TemporaryFolder folder;
    setenv("XDG_DATA_HOME", folder.path().c_str(), 1);
    const auto key = engine::credentialKey();

    rlimit usual{};
    getrlimit(RLIMIT_NOFILE, &usual);
    // With a limit of 0 no file can be opened. The hard limit stays as it is, because it could not
    // be raised again afterwards.
    const rlimit noFiles{0, usual.rlim_max};
    setrlimit(RLIMIT_NOFILE, &noFiles);
    const bool hadKey = engine::credentialKey().has_value();
    setrlimit(RLIMIT_NOFILE, &usual);
    EXPECT_FALSE(hadKey);
    EXPECT_EQ(engine::credentialKey(), key);
}

TEST(CredentialStore, TwoFirstStartsAtOnceGetTheSameKey) {
    for (int round = 0; round < 150; ++round) {
        const test::TemporaryFolder folder;
        setenv("XDG_DATA_HOME", folder.path().c_str(), 1);
        // The variable is set before the thread starts, as both sides read it. The future is
        // destroyed before the folder and waits for its thread, so the folder is still there while
        // the thread works.
        auto other = std::async(std::launch::async, engine::credentialKey);
        const auto key = engine::credentialKey();
        ASSERT_TRUE(key);
        ASSERT_EQ(other.get(), key);
    }
}

}  // namespace
