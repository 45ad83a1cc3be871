#pragma once

#include "engine/Ref.h"
#include "vlengine/Job.h"
#include "vlengine/VLString.h"

#include <cstdint>
#include <limits>
#include <memory>

namespace VLEngine {

class VLHttpClient;

struct VLHttpRequestDetail {
    VLString host;
    std::int16_t port = 0;
};

// Each download ends in exactly one of: completed, get error, request error.
class VLHttpClientDelegate {
public:
    virtual void onHttpGetBegin(VLHttpClient* client, const char* address) {}
    // Bytes. Only for files whose size the server tells.
    virtual void onHttpGetting(VLHttpClient* client, const char* address, int total, int done) {}
    // Bytes per second.
    virtual void onHttpSpeed(VLHttpClient* client, const char* address, int speed) {}
    virtual void onHttpGetCompleted(VLHttpClient* client, const char* address) {}
    virtual void onHttpGetError(VLHttpClient* client, const char* address) {}
    // There was no connection.
    virtual void onHttpRequestError(VLHttpClient* client, const VLHttpRequestDetail* detail) {}

protected:
    ~VLHttpClientDelegate() = default;
};

// Downloads files in the background, one at a time. Reports arrive in later frames; a new download may start
// inside the last one. stop() and deletion silence all later reports.
class VLHttpClient : public engine::Object {
public:
    static constexpr int kLargestFile = std::numeric_limits<int>::max();

    ~VLHttpClient() override { stop(); }

    void setDelegate(const engine::Weak<VLHttpClientDelegate>& delegate) { delegate_ = delegate; }
    // The file appears under its path only when complete. Takes the place of a download that still runs.
    void getFile(const char* address, const char* localPath);
    void stop();

private:
    template <class... Params, class... Args>
    void tell(void (VLHttpClientDelegate::*what)(VLHttpClient*, Params...), Args... args);

    engine::Weak<VLHttpClientDelegate> delegate_;
    std::shared_ptr<Job<VLHttpClient>> job_;
};

}  // namespace VLEngine
