/*
 * Checks what VLZip reports and leaves on disk when it unpacks an archive or copies the packaged
 * resources. The work runs in the background, so each test starts it, lets eventsWhenDone() finish
 * it, and compares the events that the delegate has collected. The fixture points the static
 * folders of VLPath at a temporary tree and resets them at the end.
 */
#include "vlengine/VLZip.h"

#include "engine/Async.h"
#include "support/Files.h"
#include "vlengine/VLFile.h"
#include "vlengine/VLPath.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <functional>
#include <string>
#include <utility>
#include <vector>

using namespace VLEngine;

namespace {

struct Delegate : engine::Object, VLZipDelegate {
    void onZipUncompressBegin(VLZip*, const char*) override { events.emplace_back("begin"); }
    void onZipUncompressing(VLZip*, const char*, int percent) override { lastPercent = percent; }
    void onZipUncompressCompleted(VLZip*, const char* name) override {
        events.emplace_back("completed");
        // Emptied before the call, so the work that the function starts does not run it again on
        // completion.
        if (const auto next = std::exchange(onCompleted, nullptr)) next(name);
    }
    void onZipUncompressError(VLZip*, const char*) override { events.emplace_back("error"); }

    std::vector<std::string> events;
    int lastPercent = -1;
    std::function<void(const char* name)> onCompleted;
};

}  // namespace

class Zip : public testing::Test {
protected:
    using Events = std::vector<std::string>;

    Zip() {
        VLPath::setFolders(folder_ / "resources", folder_ / "files", folder_ / "packaged");
        zip_->setDelegate(delegate_);
    }
    ~Zip() override { VLPath::setFolders("", "", ""); }

    Events eventsWhenDone() {
        engine::finishAsyncWork();
        // Hands over the events and leaves the list empty, so the next check in the same test sees
        // only its own.
        return std::exchange(delegate_->events, {});
    }

    // Has to stay the first member: the archive and the output path below are made from it during
    // construction.
    test::TemporaryFolder folder_;
    std::string archive_ = folder_.write("good.zip", test::zipArchive({{"a.txt", "a"}}));
    std::string out_ = folder_ / "out";
    engine::Ref<Delegate> delegate_ = engine::make<Delegate>();
    engine::Ref<VLZip> zip_ = engine::make<VLZip>();
};

TEST_F(Zip, ReportsEachUnpackingOnce) {
    const std::string broken = folder_.write("broken.zip", "no archive");
    // The name is the path of the archive. It is deleted and the next unpacking is started from
    // inside the report, so the object has to be ready for new work by then.
    delegate_->onCompleted = [&](const char* name) {
        EXPECT_TRUE(VLFile::deleteFile(name));
        zip_->uncompressFile(broken.c_str(), out_.c_str());
    };
    zip_->uncompressFile(archive_.c_str(), out_.c_str());
    EXPECT_EQ(eventsWhenDone(), (Events{"begin", "completed", "begin", "error"}));
    EXPECT_EQ(delegate_->lastPercent, 100);
    EXPECT_EQ(test::contentOf(folder_ / "out/a.txt"), "a");
}

TEST_F(Zip, IsSilentOnceStoppedOrGone) {
    // Drops the pool's hold on the new objects, so that clearing zip_ below ends it at once while
    // its work is still pending.
    engine::drainAutoreleasePool();
    zip_->uncompressFile(archive_.c_str(), out_.c_str());
    // Stopped before any event was handed over, so not even "begin" may appear.
    zip_->stopUncompress();
    EXPECT_EQ(eventsWhenDone(), Events());
    zip_->uncompressFile(archive_.c_str(), out_.c_str());
    zip_ = nullptr;
    EXPECT_EQ(eventsWhenDone(), Events());
}

TEST_F(Zip, BringsAllPackagedResourcesOrFails) {
    folder_.write("packaged/common/a.txt", "new");
    folder_.write("resources/common/a.txt", "older");
    folder_.write("sounds/b.txt", "linked");
    // The sounds are reached through a link to a folder outside the packaged ones. The copy has to
    // follow it and bring the files themselves.
    std::filesystem::create_directory_symlink(folder_ / "sounds", folder_ / "packaged/common/Audio");
    zip_->uncompressApkResources();
    EXPECT_EQ(eventsWhenDone(), (Events{"begin", "completed"}));
    EXPECT_EQ(test::contentOf(folder_ / "resources/common/a.txt"), "new");
    EXPECT_EQ(test::contentOf(folder_ / "resources/common/Audio/b.txt"), "linked");

    // The link now points to nothing. That has to end in an error, as leaving the folder out
    // silently would pass for a complete copy.
    std::filesystem::remove_all(folder_ / "sounds");
    zip_->uncompressApkResources();
    EXPECT_EQ(eventsWhenDone(), (Events{"begin", "error"}));
}
