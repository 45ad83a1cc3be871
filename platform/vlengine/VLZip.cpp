/*
 * Unpacks an archive or copies a folder on a worker and reports the progress to a delegate. Both
 * ways go through start(), which makes a new job and hands the worker that job along with copies
 * of the names. The worker doesn't hold the VLZip: it passes functions that receive it to the job,
 * and these call the delegate through tell(). Stopping marks the job, and the worker learns of it
 * at its next question whether to go on.
 */
#include "vlengine/VLZip.h"

#include "engine/Async.h"
#include "vlengine/Archive.h"
#include "vlengine/VLPath.h"

#include <filesystem>
#include <mutex>
#include <system_error>
#include <utility>
#include <vector>

namespace VLEngine {

namespace {

namespace fs = std::filesystem;

// None when a part of the folder can't be read: the rest must not pass for the whole.
std::vector<fs::path> filesIn(const fs::path& folder) {
    std::vector<fs::path> files;
    std::error_code error;
    fs::recursive_directory_iterator entry(folder, fs::directory_options::follow_directory_symlink, error);
    for (; !error && entry != end(entry); entry.increment(error)) {
        if (entry->is_regular_file(error)) files.push_back(entry->path().lexically_relative(folder));
        // Leaves at once, because the increment would overwrite the error with its own result.
        if (error) break;
    }
    return error ? std::vector<fs::path>() : files;
}

// Each file appears under its name only when complete.
bool copyFile(const fs::path& from, const fs::path& to) {
    // The unfinished copy lies beside its target, so the final step is a rename within one folder.
    // One left over from an earlier attempt is overwritten.
    fs::path unfinished = to;
    unfinished += ".part";
    std::error_code error;
    // A failure here needs no check of its own: without the folder, copy_file() fails and sets the
    // error again.
    fs::create_directories(to.parent_path(), error);
    if (fs::copy_file(from, unfinished, fs::copy_options::overwrite_existing, error))
        fs::rename(unfinished, to, error);
    if (!error) return true;
    // Reuses error, so the result can't be taken from it after this line.
    fs::remove(unfinished, error);
    return false;
}

bool copyFolder(const fs::path& from, const fs::path& to, const std::function<bool(int percent)>& goOn) {
    const std::vector<fs::path> files = filesIn(from);
    for (std::size_t i = 0; i < files.size(); ++i) {
        if (!copyFile(from / files[i], to / files[i])) return false;
        // Three files give 33, 66 and 100. A stop leaves the files copied so far in place.
        if (!goOn(static_cast<int>((i + 1) * 100 / files.size()))) return false;
    }
    // An empty list counts as a failure, since filesIn() also returns one when it couldn't read
    // the folder.
    return !files.empty();
}

}  // namespace

void VLZip::uncompressFile(const char* archive, const char* folder) {
    // Copied into strings because the worker may run after the caller's pointers have gone; null
    // becomes an empty path.
    const std::string from = archive ? archive : "";
    const std::string to = folder ? folder : "";
    start(from, [from, to](const auto& goOn) { return unpackArchive(from.c_str(), to.c_str(), {}, goOn); });
}

void VLZip::uncompressApkResources() {
    const std::string from = VLPath::getPackagedPath().str();
    const std::string to = VLPath::getResourcePath().str();
    start(from, [from, to](const auto& goOn) { return copyFolder(from, to, goOn); });
}

void VLZip::stopUncompress() {
    if (job_) job_->stop();
    job_.reset();
}

void VLZip::start(const std::string& name, Unpack unpack) {
    stopUncompress();
    job_ = std::make_shared<Job<VLZip>>(this);

    const auto work = [job = job_, name, unpack = std::move(unpack)] {
        // A stopped unpacking needs a moment to notice, and may be writing to the same folder.
        static std::mutex oneAtATime;
        const std::scoped_lock lock(oneAtATime);
        // The job may have been stopped while it waited for the lock, so it is asked before
        // anything is written.
        if (job->isStopped()) return false;
        reportLater(job,
                    [name](VLZip& zip) { zip.tell(&VLZipDelegate::onZipUncompressBegin, name.c_str()); });
        return unpack([&, told = -1](int percent) mutable {
            // Passes on a percentage only when it changes: 200 files give 0, 1, 1, 2, 2 and so on,
            // and the repeats are dropped. Starting from -1 lets a first 0 through.
            if (std::exchange(told, percent) != percent)
                reportLater(job, [name, percent](VLZip& zip) {
                    zip.tell(&VLZipDelegate::onZipUncompressing, name.c_str(), percent);
                });
            return !job->isStopped();
        });
    };

    const auto done = [job = job_, name](bool unpacked) {
        job->report([&](VLZip& zip) {
            // Must come before the delegate hears of the end: it may start a new unpacking from
            // inside the call, and stopping afterwards would end that one.
            zip.stopUncompress();
            zip.tell(
                unpacked ? &VLZipDelegate::onZipUncompressCompleted : &VLZipDelegate::onZipUncompressError,
                name.c_str());
        });
    };
    engine::runAsync(work, done);
}

template <class... Params, class... Args>
void VLZip::tell(void (VLZipDelegate::*what)(VLZip*, Params...), Args... args) {
    // Holds the delegate's object during the call, in which its last other owner may let go of it.
    // Without a delegate nothing is called.
    const engine::Ref<engine::Object> alive = delegate_.object();
    if (VLZipDelegate* delegate = delegate_.get()) (delegate->*what)(this, args...);
}

}  // namespace VLEngine
