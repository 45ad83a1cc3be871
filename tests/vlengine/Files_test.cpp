/*
 * Exercises the byte streams, the line reader and the resource lookup against real files in a
 * temporary folder. The stream tests save through VLOutputStream, read back through VLInputStream,
 * and look at what is left on disk when a save fails. The path tests share a fixture that points
 * the static folders of VLPath at a small tree. They then judge a lookup by which file of that
 * tree it finds, before and after packages are stored there.
 */
#include "support/Files.h"

#include "vlengine/VLFile.h"
#include "vlengine/VLInputStream.h"
#include "vlengine/VLOutputStream.h"
#include "vlengine/VLPath.h"

#include <gtest/gtest.h>
#include <sys/resource.h>

#include <csignal>
#include <filesystem>
#include <span>
#include <string>
#include <string_view>
#include <vector>

using namespace VLEngine;

namespace {

std::span<const std::byte> bytes(std::string_view text) {
    // The span only refers to the text, so the characters have to outlive its use. The callers
    // pass literals, or an archive that lives until the call returns.
    return std::as_bytes(std::span(text));
}

}  // namespace

TEST(Streams, WhatIsWrittenIsReadBack) {
    const test::TemporaryFolder folder;
    // The old text has 24 bytes and the new content 15, so anything left over from the old file
    // would show in the size.
    const std::string path = folder.write("config", "an older and longer file");
    VLOutputStream out;
    out.writeByte(200);
    out.writeShort(-2);
    out.writeInt(1'000'000);
    out.writeString("你好");
    ASSERT_TRUE(out.saveToFile(path.c_str()));

    VLInputStream in(path.c_str());
    // The string takes a length of two bytes and then six bytes of UTF-8, three for each
    // character.
    EXPECT_EQ(in.getSize(), 1 + 2 + 4 + 2 + 6);
    EXPECT_EQ(in.readByte(), 200);
    EXPECT_EQ(in.readShort(), -2);
    EXPECT_EQ(in.readInt(), 1'000'000);
    EXPECT_EQ(in.readString(), "你好");
    EXPECT_FALSE(in.hasFailed());
    // The 15 bytes are used up, so this read gives 0, and only now does the stream count as
    // failed.
    EXPECT_EQ(in.readInt(), 0);
    EXPECT_TRUE(in.hasFailed());

    EXPECT_FALSE(out.saveToFile((folder / "no folder/config").c_str()));
    EXPECT_EQ(VLInputStream((folder / "missing").c_str()).getSize(), 0);
}

// A limit on the size of files stands in for the full disk. A short file fails only when it is closed.
TEST(Streams, AFullDiskLeavesTheOldFileAndNothingElse) {
    const test::TemporaryFolder folder;
    const std::string path = folder.write("config", "old");
    rlimit usual{};
    getrlimit(RLIMIT_FSIZE, &usual);
    // Only the soft limit is lowered. With the hard limit kept, the process may raise the soft one
    // again afterwards.
    const rlimit full{8, usual.rlim_max};
    // By default this signal ends the process. Once it is ignored, a write beyond the limit
    // returns an error instead.
    std::signal(SIGXFSZ, SIG_IGN);
    for (const std::size_t length : {20, 20'000}) {
        VLOutputStream out;
        out.writeString(std::string(length, 'x').c_str());
        setrlimit(RLIMIT_FSIZE, &full);
        const bool saved = out.saveToFile(path.c_str());
        // The limit holds for the whole process, so it is lifted before the checks, which may
        // write output of their own.
        setrlimit(RLIMIT_FSIZE, &usual);

        EXPECT_FALSE(saved) << length;
        EXPECT_EQ(test::contentOf(path), "old");
        // One entry means that the failed save left no second file beside the old one.
        EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder.path()), {}), 1) << length;
    }
}

TEST(Streams, ReadLines) {
    const struct {
        const char* file;
        std::vector<std::string> lines;
    } cases[] = {
        {"", {}},
        {"1|a\r\n\r\n2|b\n", {"1|a", "", "2|b"}},
        {"no end", {"no end"}},
        {"123456789\nnext", {"1234567", "next"}},
        {"12345你\nnext", {"12345", "next"}},
    };
    for (const auto& [file, lines] : cases) {
        VLInputStream in(bytes(file));
        std::vector<std::string> read;
        // Room for seven bytes and the terminator. Of "123456789" the first seven are kept and the
        // rest of the line is dropped. "12345你" has eight bytes, and a cut after seven would split
        // the last character, so the line ends before it.
        char buffer[8];
        while (in.readLine(buffer, sizeof buffer)) read.emplace_back(buffer);
        EXPECT_EQ(read, lines) << file;
    }
}

class Paths : public testing::Test {
protected:
    Paths() {
        // In order: the downloaded resources, the place where saved packages are unpacked, and the
        // files shipped with the program. Just the last one ends in a slash, so the lookups cover
        // both spellings.
        VLPath::setFolders(folder_ / "resources", folder_ / "resources/files", folder_ / "packaged/");
        VLPath::setPackageFolder("ui", "common/ui");
    }
    ~Paths() override {
        // The folders are static state. They are reset here because the temporary folder goes away
        // right after this body, when the members are destroyed.
        VLPath::setFolders("", "", "");
        VLPath::setPackageFolder("", "");
    }

    // Relative to the test's folder; empty when nothing is found.
    std::string find(const char* package, const char* name) const {
        const VLString* path = VLPath::getResourceFile(package, name);
        return path ? path->str().substr(folder_.path().string().size() + 1) : "";
    }

    test::TemporaryFolder folder_;
};

TEST_F(Paths, LookUpStaysInItsFolders) {
    folder_.write("packaged/a.png", "packaged");
    folder_.write("packaged/b.png", "packaged");
    folder_.write("resources/a.png", "downloaded");
    folder_.write("resources/newSrv.ini", "");
    folder_.write("secret", "");

    EXPECT_EQ(find(nullptr, "a.png"), "resources/a.png");
    EXPECT_EQ(find(nullptr, "b.png"), "packaged/b.png");
    // The ".." climbs no higher than the folder the name starts from, so the name is accepted,
    // though the test makes no folder "common".
    EXPECT_EQ(find(nullptr, "common/../newSrv.ini"), "resources/newSrv.ini");
    // The file "secret" does exist, one level above "resources", so the two names that climb to it
    // fail because they leave the folder and not because nothing is there.
    for (const char* name : {"", ".", "c.png", "../secret", "a/../../secret", "/etc/passwd", "files"})
        EXPECT_EQ(find(nullptr, name), "") << name;
    EXPECT_EQ(VLPath::getResourceFile(nullptr, nullptr), nullptr);
    EXPECT_TRUE(VLDirectory::isDirectoryExists(VLPath::getWritableDirectory().c_str()));
}

TEST_F(Paths, StoredPackagesAreSearched) {
    folder_.write("resources/common/ui/2001/25.ui", "from the update");
    EXPECT_EQ(find("ui/2001.zip", "version.dat"), "");
    EXPECT_EQ(find(nullptr, "common/ui/2001/2001.ui"), "");

    const auto save = [](const char* package, const std::string& archive) {
        return VLPath::savePackage(package, bytes(archive));
    };
    ASSERT_TRUE(save("ui/2001.zip", test::zipArchive({{"version.dat", "1"}, {"2001.ui", "first"}})));
    EXPECT_EQ(find("ui/2001.zip", "version.dat"), "resources/files/ui/2001/version.dat");
    EXPECT_EQ(find(nullptr, "common/ui/2001/2001.ui"), "resources/files/ui/2001/2001.ui");
    EXPECT_EQ(find(nullptr, "common/ui/2001/25.ui"), "resources/common/ui/2001/25.ui");

    ASSERT_TRUE(save("ui/2001.zip", test::zipArchive({{"version.dat", "2"}, {"25.ui", "pushed"}})));
    EXPECT_EQ(test::contentOf(folder_.path() / find("ui/2001.zip", "version.dat")), "2");
    // A file from a stored package now comes before the downloaded one of the same name, which was
    // found as long as the package did not hold it.
    EXPECT_EQ(find(nullptr, "common/ui/2001/25.ui"), "resources/files/ui/2001/25.ui");
    // Saving replaces the package as a whole: a file that was only in the first archive is gone.
    EXPECT_EQ(find(nullptr, "common/ui/2001/2001.ui"), "");

    EXPECT_FALSE(save("ui/2001.zip", "no archive"));
    // The second file finds no place, when the first one is written already.
    EXPECT_FALSE(save("ui/2001.zip", test::zipArchive({{"version.dat", "3"}, {"version.dat/below", "x"}})));
    // The archive names version.dat both as a file and as a folder, so unpacking breaks off
    // halfway. The content is still "2", not "3", so the stored package changes only once
    // unpacking has succeeded.
    EXPECT_EQ(test::contentOf(folder_.path() / find("ui/2001.zip", "version.dat")), "2");
    EXPECT_FALSE(VLDirectory::isDirectoryExists((folder_ / "resources/files/ui/2001.part").c_str()));
    // Without the ending ".zip", "ui/..zip" would stand for "ui/." and "ui/...zip" for "ui/..",
    // which are not folders of their own. The last name lacks the ending.
    for (const char* name : {"../2001.zip", "ui/..zip", "ui/...zip", "ui/2001"})
        EXPECT_FALSE(save(name, "x")) << name;
}
