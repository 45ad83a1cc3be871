/*
 * Builds small zip archives, good and bad ones, and checks what unpackArchive() leaves on disk. A
 * good archive replaces older files and reports its progress up to 100 percent. A bad one must be
 * refused as a whole, without even the output folder being made. The helpers make bad archives by
 * changing a good one: its names in the raw bytes, or an entry's attributes through the zip
 * library.
 */
#include "vlengine/Archive.h"

#include "support/Files.h"

#include <gtest/gtest.h>
#include <sys/stat.h>
#include <zip.h>

#include <algorithm>
#include <filesystem>
#include <string>
#include <vector>

using VLEngine::unpackArchive;

namespace {

// A name is plain text in the archive: once before the file and once in the list at the end.
std::string renamed(std::string archive, const std::string& from, const std::string& to) {
    // Both names must be equally long, since the archive also stores name lengths and offsets:
    // "xx/yy.txt", "../yy.txt" and "/tmp/yyyy" have nine characters each. The search goes on
    // behind the new name, so it is not searched again.
    for (std::size_t at = 0; (at = archive.find(from, at)) != std::string::npos; at += to.size())
        archive.replace(at, from.size(), to);
    return archive;
}

std::string withLink(const std::string& archive) {
    const test::TemporaryFolder folder;
    const std::string path = folder.write("a.zip", archive);
    zip_t* zip = zip_open(path.c_str(), 0, nullptr);
    // The upper 16 bits hold the Unix file mode, which makes the first entry a symbolic link.
    // zip_close() writes the change to the file.
    zip_file_set_external_attributes(zip, 0, 0, ZIP_OPSYS_UNIX, (S_IFLNK | 0777U) << 16);
    EXPECT_EQ(zip_close(zip), 0);
    return test::contentOf(path);
}

}  // namespace

TEST(Archive, UnpacksOverOlderFiles) {
    const test::TemporaryFolder folder;
    // Longer than its replacement, so any rest of the old text would show up.
    folder.write("out/common/a.txt", "an older and longer text");
    const std::string large(300'000, 'x');
    const std::string archive = folder.write(
        "new.zip",
        test::zipArchive({{"empty/", ""}, {"common/a.txt", "new"}, {"b.txt", large}, {"none", ""}}));

    std::vector<int> percents;
    EXPECT_TRUE(unpackArchive(archive.c_str(), (folder / "out").c_str(), {}, [&](int percent) {
        percents.push_back(percent);
        return true;
    }));
    EXPECT_EQ(test::contentOf(folder / "out/common/a.txt"), "new");
    EXPECT_EQ(test::contentOf(folder / "out/b.txt"), large);
    EXPECT_TRUE(std::filesystem::is_directory(folder / "out/empty"));
    EXPECT_TRUE(std::filesystem::is_regular_file(folder / "out/none"));
    EXPECT_TRUE(std::is_sorted(percents.begin(), percents.end()));
    EXPECT_EQ(percents.back(), 100);
}

TEST(Archive, FailsWhenAFolderCannotBeMade) {
    const test::TemporaryFolder folder;
    // A plain file already stands where the archive wants a folder.
    folder.write("out/taken", "a file");
    const std::string archive = folder.write("new.zip", test::zipArchive({{"taken/", ""}}));
    EXPECT_FALSE(unpackArchive(archive.c_str(), (folder / "out").c_str()));
}

TEST(Archive, RefusesBadOnesAsAWhole) {
    const std::string good = test::zipArchive({{"first.txt", "1"}, {"xx/yy.txt", "2"}});
    // Each limit is passed by just one: two entries for 1, five bytes for 4, and 3 + 3 = 6 bytes
    // for 5.
    const struct {
        const char* why;
        std::string archive;
        VLEngine::ArchiveLimits limits{};
    } cases[] = {
        {"no archive", "PK"},
        {"cut short", good.substr(0, good.size() / 2)},
        {"leaves the folder", renamed(good, "xx/yy.txt", "../yy.txt")},
        {"absolute", renamed(good, "xx/yy.txt", "/tmp/yyyy")},
        {"a link", withLink(good)},
        {"too many files", good, {.entries = 1}},
        {"a large file", test::zipArchive({{"a", "1"}, {"b", "12345"}}), {.entryBytes = 4}},
        {"large in all", test::zipArchive({{"a", "123"}, {"b", "123"}}), {.totalBytes = 5}},
    };
    for (const auto& [why, content, limits] : cases) {
        const test::TemporaryFolder folder;
        const std::string archive = folder.write("bad.zip", content);
        EXPECT_FALSE(unpackArchive(archive.c_str(), (folder / "out").c_str(), limits)) << why;
        EXPECT_FALSE(std::filesystem::exists(folder / "out")) << why;
        // This is where "../yy.txt" would land, seen from the output folder.
        EXPECT_FALSE(std::filesystem::exists(folder / "yy.txt")) << why;
    }
    EXPECT_FALSE(unpackArchive("missing.zip", "out"));
}

TEST(Archive, KeepsAnEntryThatIsNamedLikeAnUnfinishedFile) {
    const test::TemporaryFolder folder;
    // If "a" were first written under the name "a.part", it would destroy the entry unpacked
    // before it. Both contents together show that each file has survived.
    const std::string archive = folder.write("a.zip", test::zipArchive({{"a.part", "1"}, {"a", "2"}}));
    ASSERT_TRUE(unpackArchive(archive.c_str(), (folder / "out").c_str()));
    EXPECT_EQ(test::contentOf(folder / "out/a.part") + test::contentOf(folder / "out/a"), "12");
}
