#include "vlengine/VLZip.h"

#include "support/Files.h"
#include "support/LoopbackPeer.h"
#include "vlengine/VLFile.h"
#include "vlengine/VLPath.h"

#include <gtest/gtest.h>

#include <functional>
#include <string>
#include <vector>

using namespace VLEngine;

namespace {

struct Delegate : engine::Object, VLZipDelegate {
    void onZipUncompressBegin(VLZip*, const char*) override { events.emplace_back("begin"); }
    void onZipUncompressing(VLZip*, const char*, int percent) override { lastPercent = percent; }
    void onZipUncompressCompleted(VLZip*, const char* name) override {
        events.emplace_back("completed");
        if (const auto next = std::exchange(onCompleted, nullptr)) next(name);
    }
    void onZipUncompressError(VLZip*, const char*) override { events.emplace_back("error"); }

    std::vector<std::string> events;
    int lastPercent = -1;
    std::function<void(const char* name)> onCompleted;
};

}  // namespace

TEST(Zip, ReportsEachUnpackingOnce) {
    const test::TemporaryFolder folder;
    const std::string first = folder.write("first.zip", test::zipArchive({{"a.txt", "a"}}));
    const std::string broken = folder.write("broken.zip", "no archive");
    const engine::Ref<Delegate> delegate = engine::make<Delegate>();
    const engine::Ref<VLZip> zip = engine::make<VLZip>();
    zip->setDelegate(delegate);

    delegate->onCompleted = [&](const char* name) {
        EXPECT_TRUE(VLFile::deleteFile(name));
        zip->uncompressFile(broken.c_str(), (folder / "out").c_str());
    };
    zip->uncompressFile(first.c_str(), (folder / "out").c_str());
    EXPECT_TRUE(test::stepUntil([&] { return delegate->events.size() >= 4; }));
    EXPECT_EQ(delegate->events, (std::vector<std::string>{"begin", "completed", "begin", "error"}));
    EXPECT_EQ(delegate->lastPercent, 100);
    EXPECT_EQ(test::contentOf(folder / "out/a.txt"), "a");
}

TEST(Zip, BringsThePackagedResources) {
    const test::TemporaryFolder folder;
    folder.write("packaged/common/a.txt", "new");
    folder.write("resources/common/a.txt", "older");
    VLPath::setFolders(folder / "resources", folder / "files", folder / "packaged");
    const engine::Ref<Delegate> delegate = engine::make<Delegate>();
    const engine::Ref<VLZip> zip = engine::make<VLZip>();
    zip->setDelegate(delegate);
    zip->uncompressApkResources();
    EXPECT_TRUE(test::stepUntil([&] { return delegate->events.size() >= 2; }));
    EXPECT_EQ(delegate->events.back(), "completed");
    EXPECT_EQ(test::contentOf(folder / "resources/common/a.txt"), "new");
    VLPath::setFolders("", "", "");
}
