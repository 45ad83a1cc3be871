#pragma once

#include "engine/Ref.h"
#include "vlengine/VLString.h"

#include <cstdint>
#include <memory>

namespace VLEngine {

struct VLHttpRequestDetail {
    VLString host;
    std::int16_t port = 0;
};

// Each download ends in exactly one of the last three.
class VLHttpClientDelegate {
public:
    virtual void onHttpBegin(const VLString& address) {}
    virtual void onHttpProgress(std::int64_t totalBytes, std::int64_t doneBytes) {}
    virtual void onHttpSpeed(int bytesPerSecond) {}
    virtual void onHttpCompleted(const VLString& address) {}
    virtual void onHttpGetError(const VLString& address) {}
    // No connection.
    virtual void onHttpRequestError(const VLHttpRequestDetail& detail) {}

protected:
    ~VLHttpClientDelegate() = default;
};

// Downloads files in the background. Reports arrive on the engine's thread; a new download may start inside
// the last one. stop() and deletion silence all later reports.
class VLHttpClient : public engine::Object {
public:
    static constexpr std::int64_t kLargestFile = 1LL << 31;

    VLHttpClient();
    ~VLHttpClient() override;

    void setDelegate(const engine::Weak<VLHttpClientDelegate>& delegate);
    // The file appears under its path only when complete.
    void getFile(const char* address, const char* localPath);
    void stop();

private:
    struct State;
    std::shared_ptr<State> state_;
};

}  // namespace VLEngine
