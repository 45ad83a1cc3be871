/*
 * Checks digests of texts and of files, where a file's digest begins with a key set beforehand. An
 * empty file therefore has the digest of the key alone, while a missing file or a null path gives
 * an empty text.
 */
#include "Core/Digest.h"
#include "support/Files.h"

#include <gtest/gtest.h>

#include <string>

namespace {

std::string md5(std::string_view bytes) {
    return VLMD5_getMd5(bytes.data(), bytes.size(), false).str();
}

TEST(Digest, OfTexts) {
    EXPECT_EQ(getMD5("abc"), "900150983cd24fb0d6963f7d28e17f72");
    // The length cuts "abcd" to "abc", hence the digest above, in capitals.
    EXPECT_EQ(getMD5("abcd", 3, true), "900150983CD24FB0D6963F7D28E17F72");
    EXPECT_EQ(getMD5(""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(getMD5(nullptr), "");
}

// The server's digests follow the same rule about zero bytes.
TEST(Digest, OfFilesStartsWithTheKeyAndSkipsWhatFollowsZeroInALine) {
    using namespace std::string_literals;
    const std::string key = "0123456789abcdef0123456789abcdef";
    setFileDigestKey(key);
    const test::TemporaryFolder folder;
    const std::string longLine(1500, 'x');
    // A zero byte drops the rest of its line including the line break, so "one" is followed
    // directly by "two".
    const std::string file = folder.write("data", "one\0lost\ntwo\n"s + longLine + "\0lost"s);
    EXPECT_EQ(VLMD5_getFileMd5(file.c_str(), false), md5(key + "onetwo\n" + longLine).c_str());
    EXPECT_EQ(VLMD5_getFileMd5(folder.write("empty", "").c_str(), false), md5(key).c_str());
    EXPECT_EQ(VLMD5_getFileMd5((folder / "missing").c_str(), false), "");
    EXPECT_EQ(VLMD5_getFileMd5(nullptr, false), "");
    setFileDigestKey("");
}

}  // namespace
