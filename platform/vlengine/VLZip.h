#pragma once

#include "engine/Ref.h"
#include "vlengine/Job.h"

#include <functional>
#include <memory>
#include <string>

namespace VLEngine {

class VLZip;

// The name is the archive's path. Each unpacking ends in exactly one of: completed, error.
class VLZipDelegate {
public:
    virtual void onZipUncompressBegin(VLZip* zip, const char* name) {}
    virtual void onZipUncompressing(VLZip* zip, const char* name, int percent) {}
    virtual void onZipUncompressCompleted(VLZip* zip, const char* name) {}
    virtual void onZipUncompressError(VLZip* zip, const char* name) {}

protected:
    ~VLZipDelegate() = default;
};

// Unpacks archives in the background, one at a time. Reports arrive in later frames. By the last one the
// archive is closed, and a new unpacking may start inside it. stopUncompress() and deletion silence all later
// reports.
class VLZip : public engine::Object {
public:
    ~VLZip() override { stopUncompress(); }

    void setDelegate(const engine::Weak<VLZipDelegate>& delegate) { delegate_ = delegate; }
    // Takes the place of an unpacking that still runs.
    void uncompressFile(const char* archive, const char* folder);
    // The resources packaged with the application, into the resource folder.
    void uncompressApkResources();
    void stopUncompress();

private:
    // Runs on a worker; gives the percentage and asks whether to go on.
    using Unpack = std::function<bool(const std::function<bool(int percent)>& goOn)>;

    void start(const std::string& name, Unpack unpack);
    template <class... Params, class... Args>
    void tell(void (VLZipDelegate::*what)(VLZip*, Params...), Args... args);

    engine::Weak<VLZipDelegate> delegate_;
    std::shared_ptr<Job<VLZip>> job_;
};

}  // namespace VLEngine
