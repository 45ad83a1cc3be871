#include "Update/PackageFiles.h"

#include "support/Files.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>
#include <climits>
#include <csignal>
#include <cstdio>
#include <filesystem>

namespace {

int renamesLeft = INT_MAX;
bool dies = false;

}  // namespace

// Takes the place of the system's function in this program, so that a test decides which renaming fails, or
// is the one at which the process is killed.
extern "C" int rename(const char* from, const char* to) noexcept {
    if (renamesLeft-- != 0) return renameat(AT_FDCWD, from, AT_FDCWD, to);
    if (dies) raise(SIGKILL);
    errno = EIO;
    return -1;
}

namespace {

// Two files are replaced and one is new.
class Installation {
public:
    Installation() {
        for (const std::string name : {"common/a", "version.ini"}) folder_.write(name, "old ");
        for (const std::string name : {"common/a", "common/b", "version.ini"})
            folder_.write(kUnpackedFiles + ("/" + name), "new ");
    }

    bool run(int renames) {
        renamesLeft = renames;
        const bool isInstalled = installUnpackedFiles(folder_ / "");
        renamesLeft = INT_MAX;
        return isInstalled;
    }
    // Returns false when the process came to its end before so many renames.
    bool isKilledAfter(int renames) {
        const pid_t process = fork();
        if (process == 0) {
            dies = true;
            run(renames);
            _exit(0);
        }
        int status = 0;
        waitpid(process, &status, 0);
        return WIFSIGNALED(status);
    }
    std::string version() const {
        std::string files;
        for (const char* name : {"common/a", "common/b", "version.ini"})
            files += test::contentOf(folder_ / name);
        return files;
    }
    const test::TemporaryFolder& folder() const { return folder_; }

private:
    test::TemporaryFolder folder_;
};

constexpr const char* kOld = "old old ";
constexpr const char* kNew = "new new new ";

TEST(PackageFiles, AMoveThatFailsPutsTheOldFilesBack) {
    int renames = 0;
    for (; !Installation().run(renames); ++renames) {
        Installation failing;
        failing.run(renames);
        EXPECT_EQ(failing.version(), kOld) << renames;
        // The game is killed while it deletes the new files.
        std::filesystem::remove(failing.folder() / "update.unfinished/moving/common/a");
        finishKilledUpdate(failing.folder() / "");
        EXPECT_EQ(failing.version(), kOld) << renames;
    }
    EXPECT_GT(renames, 3);
}

TEST(PackageFiles, AMoveThatIsKilledIsFinishedAtTheNextStart) {
    int renames = 0;
    for (bool wasKilled = true; wasKilled; ++renames) {
        Installation installation;
        wasKilled = installation.isKilledAfter(renames);
        finishKilledUpdate(installation.folder() / "");
        // The first renaming marks the unpacked files as complete.
        EXPECT_EQ(installation.version(), renames == 0 ? kOld : kNew) << renames;
        EXPECT_FALSE(std::filesystem::exists(installation.folder() / kUnfinishedUpdate));
    }
    EXPECT_GT(renames, 4);
}

}  // namespace
