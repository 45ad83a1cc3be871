#include "Update/PackageFiles.h"

#include "support/Files.h"

#include <gtest/gtest.h>

#include <climits>
#include <filesystem>

namespace {

TEST(PackageFiles, AMoveThatFailsMidwayPutsTheOldFilesBack) {
    const test::TemporaryFolder folder;
    // The live folder's path leaves room for short names, but not for the version file, which moves last.
    std::string live = "live/";
    const std::size_t length = PATH_MAX - sizeof("version.ini") + 1 - (folder / "").size();
    while (live.size() < length)
        live += std::string(std::min<std::size_t>(length - live.size(), 200), 'd') + "/";
    folder.write(live + "a", "old");
    for (const std::string name : {"a", "b", "version.ini"}) folder.write("new/" + name, "new");

    EXPECT_FALSE(moveUnpackedFiles(folder / "new/", folder / live));
    EXPECT_FALSE(std::filesystem::exists(folder / "new/b")) << "the move had begun";
    EXPECT_EQ(test::contentOf(folder / (live + "a")), "old");
    EXPECT_FALSE(std::filesystem::exists(folder / (live + "b")));
}

}  // namespace
