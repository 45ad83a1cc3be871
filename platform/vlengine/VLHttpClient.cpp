/*
 * Downloads a file with curl on a worker and tells the delegate how it goes. getFile makes a Job
 * and gives runAsync two steps: work, which runs a Download, and done, which turns its Outcome
 * into the closing report. During the transfer curl calls back into Download for header lines,
 * bytes and progress, and what onBytes and onStep return can end it early. The Job links the two
 * sides: stop() marks it, the worker sees the mark in onStep, and the client is reached only
 * through functions handed to the job.
 */
#include "vlengine/VLHttpClient.h"

#include "engine/Async.h"
#include "engine/FileUtility.h"

#include <curl/curl.h>

#include <algorithm>
#include <chrono>
#include <functional>
#include <memory>
#include <mutex>
#include <span>
#include <string>

namespace VLEngine {

namespace {

using std::chrono::steady_clock;

constexpr long kConnectSeconds = 15;
constexpr long kMaxRedirects = 5;
constexpr long kStatusOk = 200;
constexpr long kStatusOkByProxy = 203;
// A transfer that stands still for so long has failed.
constexpr long kSilentSeconds = 30;
constexpr steady_clock::duration kProgressInterval = std::chrono::milliseconds(100);

enum class Outcome { Completed, Failed, NoConnection };

using Client = std::unique_ptr<CURL, decltype(&curl_easy_cleanup)>;
using DownloadJob = std::shared_ptr<Job<VLHttpClient>>;

struct Progress {
    int total;
    int done;
    int speed;
};

// Runs on a worker.
class Download {
public:
    Download(const DownloadJob& job, std::function<void(const Progress&)> onProgress, const char* path)
        : job_(job), onProgress_(std::move(onProgress)), file_(path) {}

    // Blocks until the transfer is over. The local client owns the handle, and client_ is a plain
    // copy for the callbacks and the queries after the transfer, so it is valid only until this
    // returns.
    Outcome run(const char* address) {
        const Client client(curl_easy_init(), &curl_easy_cleanup);
        if (!client) return Outcome::Failed;
        client_ = client.get();
        set(CURLOPT_URL, address);
        set(CURLOPT_PROTOCOLS_STR, "http,https");
        set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
        set(CURLOPT_FOLLOWLOCATION, 1L);
        set(CURLOPT_MAXREDIRS, kMaxRedirects);
        set(CURLOPT_FAILONERROR, 1L);
        set(CURLOPT_NOSIGNAL, 1L);
        set(CURLOPT_CONNECTTIMEOUT, kConnectSeconds);
        set(CURLOPT_LOW_SPEED_LIMIT, 1L);
        set(CURLOPT_LOW_SPEED_TIME, kSilentSeconds);
        set(CURLOPT_MAXFILESIZE_LARGE, curl_off_t{VLHttpClient::kLargestFile});
        set(CURLOPT_WRITEFUNCTION, &Download::onBytes);
        set(CURLOPT_WRITEDATA, this);
        set(CURLOPT_HEADERFUNCTION, &Download::onHeaderLine);
        set(CURLOPT_HEADERDATA, this);
        set(CURLOPT_NOPROGRESS, 0L);
        set(CURLOPT_XFERINFOFUNCTION, &Download::onStep);
        set(CURLOPT_XFERINFODATA, this);

        const CURLcode code = curl_easy_perform(client_);
        // A finished transfer is not yet a finished file. The reply is checked first, so finish()
        // is not even called for a reply that didn't carry the file.
        if (code == CURLE_OK)
            return hasSentTheFile() && file_.finish() ? Outcome::Completed : Outcome::Failed;
        return hadConnection(code) ? Outcome::Failed : Outcome::NoConnection;
    }

private:
    // curl_easy_setopt is variadic and converts nothing, so each value must already have the exact
    // type its option wants: long for plain numbers, hence 1L, and curl_off_t for the large ones.
    template <class Value>
    void set(CURLoption option, Value value) {
        curl_easy_setopt(client_, option, value);
    }

    // The library sees a failure only from 400 on, not in a redirection to nowhere, a mere part, or a reply
    // that ends inside its headers.
    bool hasSentTheFile() const {
        long status = 0;
        curl_easy_getinfo(client_, CURLINFO_RESPONSE_CODE, &status);
        return hasWholeHeader_ && (status == kStatusOk || status == kStatusOkByProxy);
    }

    // Tells a dead network from a failed download. A timeout can mean either: with a connect time
    // of 0 no connection was made, while one above 0 means the server was reached and then took
    // too long.
    bool hadConnection(CURLcode code) const {
        if (code == CURLE_COULDNT_RESOLVE_HOST || code == CURLE_COULDNT_CONNECT) return false;
        curl_off_t connectTime = 0;
        curl_easy_getinfo(client_, CURLINFO_CONNECT_TIME_T, &connectTime);
        return code != CURLE_OPERATION_TIMEDOUT || connectTime > 0;
    }

    // Each reply of a chain of redirections begins with its status line, and an empty line ends its headers.
    static std::size_t onHeaderLine(char* bytes, std::size_t size, std::size_t count, void* self) {
        auto& download = *static_cast<Download*>(self);
        const std::string_view line(bytes, size * count);
        // With a redirection the lines run 301, headers, empty line, 200, headers, empty line.
        // Resetting at each status line makes the flag speak for the last reply alone.
        if (line.starts_with("HTTP/")) download.hasWholeHeader_ = false;
        if (line == "\r\n" || line == "\n") download.hasWholeHeader_ = true;
        return line.size();
    }

    static std::size_t onBytes(char* bytes, std::size_t size, std::size_t count, void* self) {
        auto& download = *static_cast<Download*>(self);
        const std::span<const char> block(bytes, size * count);
        // Counted in 64 bits, so the sum can pass kLargestFile, the largest int, without
        // overflowing before it is compared.
        download.size_ += static_cast<std::int64_t>(block.size());
        // The server may tell no size, or a wrong one.
        const bool goOn =
            download.size_ <= VLHttpClient::kLargestFile && download.file_.write(std::as_bytes(block));
        // Taking fewer bytes than were offered makes curl end the transfer with a write error,
        // which run() reports as Failed.
        return goOn ? block.size() : 0;
    }

    // Called often, also while nothing arrives. Anything but 0 ends the transfer.
    static int onStep(void* self, curl_off_t total, curl_off_t done, curl_off_t, curl_off_t) {
        auto& download = *static_cast<Download*>(self);
        // The total is 0 while the size is unknown, so such a download reports no progress. The
        // upper limit lets the total fit the int of the delegate's methods.
        if (total > 0 && total <= VLHttpClient::kLargestFile)
            download.tellProgress(static_cast<int>(total), static_cast<int>(done));
        return download.job_->isStopped() ? 1 : 0;
    }

    void tellProgress(int total, int done) {
        // Skips a count that was already told, and anything within 100 ms of the last report
        // unless the file is complete. With 1000 bytes in total, 400 arriving 50 ms after a report
        // is passed over, but 1000 is told at once.
        if (done == told_ || (done < total && steady_clock::now() < nextTelling_)) return;
        told_ = done;
        nextTelling_ = steady_clock::now() + kProgressInterval;
        curl_off_t speed = 0;
        curl_easy_getinfo(client_, CURLINFO_SPEED_DOWNLOAD_T, &speed);
        onProgress_({total, done, static_cast<int>(std::min<curl_off_t>(speed, VLHttpClient::kLargestFile))});
    }

    // A reference, so the job pointer given to the constructor must outlive this object. The work
    // function holds it throughout run().
    const DownloadJob& job_;
    std::function<void(const Progress&)> onProgress_;
    engine::NewFile file_;
    CURL* client_ = nullptr;
    std::int64_t size_ = 0;
    bool hasWholeHeader_ = false;
    // Below any real count, so that even 0 bytes done is told once.
    int told_ = -1;
    steady_clock::time_point nextTelling_;
};

// Splits the address for the request error report. An address that can't be parsed leaves the text
// of both parts null.
VLHttpRequestDetail requestDetail(const std::string& address) {
    const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> url(curl_url(), &curl_url_cleanup);
    curl_url_set(url.get(), CURLUPART_URL, address.c_str(), 0);
    const auto part = [&](CURLUPart which) {
        char* text = nullptr;
        // With this flag an address without a port gives the default of its scheme: http yields 80
        // and https 443.
        curl_url_get(url.get(), which, &text, CURLU_DEFAULT_PORT);
        const std::unique_ptr<char, decltype(&curl_free)> owned(text, &curl_free);
        return VLString(text);
    };
    return {part(CURLUPART_HOST), static_cast<std::int16_t>(part(CURLUPART_PORT).toInt())};
}

}  // namespace

// The new job is set up before the work is queued, and the old one is stopped first. Both strings
// are copied, because the work runs after the caller's pointers may be gone.
void VLHttpClient::getFile(const char* address, const char* localPath) {
    stop();
    job_ = std::make_shared<Job<VLHttpClient>>(this);
    const std::string from = address ? address : "";
    const std::string to = localPath ? localPath : "";

    const auto work = [job = job_, from, to] {
        // A stopped download needs a moment to notice, and may be writing to the same path.
        static std::mutex oneAtATime;
        // The mutex is static and so shared by all clients: a second download waits here on its
        // worker until the first has ended.
        const std::scoped_lock lock(oneAtATime);
        // The wait may have been long. A job stopped meanwhile must neither report a beginning nor
        // open the file.
        if (job->isStopped()) return Outcome::Failed;
        reportLater(job, [from](VLHttpClient& client) {
            client.tell(&VLHttpClientDelegate::onHttpGetBegin, from.c_str());
        });
        const auto onProgress = [&](const Progress& progress) {
            reportLater(job, [from, speed = progress.speed](VLHttpClient& client) {
                client.tell(&VLHttpClientDelegate::onHttpSpeed, from.c_str(), speed);
            });
            reportLater(job, [from, progress](VLHttpClient& client) {
                client.tell(&VLHttpClientDelegate::onHttpGetting, from.c_str(), progress.total,
                            progress.done);
            });
        };
        return Download(job, onProgress, to.c_str()).run(from.c_str());
    };

    const auto done = [job = job_, from](Outcome outcome) {
        job->report([&](VLHttpClient& client) {
            // Drops the finished job before the delegate hears of it. The other way round, a
            // getFile() called inside the callback would have its new job stopped here.
            client.stop();
            if (outcome == Outcome::Completed) {
                client.tell(&VLHttpClientDelegate::onHttpGetCompleted, from.c_str());
            } else if (outcome == Outcome::Failed) {
                client.tell(&VLHttpClientDelegate::onHttpGetError, from.c_str());
            } else {
                const VLHttpRequestDetail detail = requestDetail(from);
                client.tell(&VLHttpClientDelegate::onHttpRequestError, &detail);
            }
        });
    };
    engine::runAsync(work, done, engine::WorkKind::Network);
}

void VLHttpClient::stop() {
    // Doesn't wait for the worker: the transfer ends when curl next calls onStep. Calling it
    // again, or before the first download, does nothing.
    if (job_) job_->stop();
    job_.reset();
}

template <class... Params, class... Args>
void VLHttpClient::tell(void (VLHttpClientDelegate::*what)(VLHttpClient*, Params...), Args... args) {
    // Holds the delegate's object for the length of the call, since the callback may drop the last
    // other reference to it. A delegate that is already gone is skipped.
    const engine::Ref<engine::Object> alive = delegate_.object();
    if (VLHttpClientDelegate* delegate = delegate_.get()) (delegate->*what)(this, args...);
}

}  // namespace VLEngine
