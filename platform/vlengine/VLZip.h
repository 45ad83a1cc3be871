#pragma once

#include "engine/Ref.h"
#include "vlengine/VLString.h"

#include <cstddef>
#include <functional>
#include <memory>
#include <span>

namespace VLEngine {

class VLZipDelegate {
public:
    virtual void onZipBegin(const VLString& archive) {}
    virtual void onZipProgress(const VLString& archive, int percent) {}
    virtual void onZipFailed(const VLString& archive) {}
    virtual void onZipCompleted(const VLString& archive) {}

protected:
    ~VLZipDelegate() = default;
};

// What an archive may ask of the disk.
struct ZipLimits {
    int entries = 100000;
    std::int64_t entryBytes = 256LL << 20;
    std::int64_t totalBytes = 4LL << 30;
};

// Unpacks on the calling thread. Names that leave the folder, links and archives beyond the limits are
// refused as a whole, before anything is written. goOn gets the percentage and may end the work.
bool unpackArchive(const char* archive, const char* folder, const ZipLimits& limits = {},
                   const std::function<bool(int percent)>& goOn = {});

// Unpacks in the background and reports on the engine's thread. The archive is closed by the last report,
// inside which a new one may start. stopUncompress() and deletion silence all later reports.
class VLZip : public engine::Object {
public:
    VLZip();
    ~VLZip() override;

    void setDelegate(const engine::Weak<VLZipDelegate>& delegate);
    void uncompressFile(const char* archive, const char* folder);
    // The resources packaged with the application, into the resource folder.
    void uncompressApkResources();
    void stopUncompress();

private:
    struct State;
    std::shared_ptr<State> state_;
};

}  // namespace VLEngine
