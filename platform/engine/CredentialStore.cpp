#include "engine/CredentialStore.h"

#include <fcntl.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <string>
#include <system_error>

namespace engine {

namespace {

namespace fs = std::filesystem;

// Where the desktop's programs keep what belongs to a user. Empty for who has no home.
fs::path userFolder() {
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data) return data;
    const char* home = std::getenv("HOME");
    return home ? fs::path(home) / ".local/share" : fs::path();
}

class File {
public:
    File(const fs::path& path, int flags) : descriptor_(open(path.c_str(), flags | O_CLOEXEC, 0600)) {}
    ~File() {
        if (descriptor_ >= 0) close(descriptor_);
    }
    File(const File&) = delete;
    File& operator=(const File&) = delete;

    bool read(CredentialKey& key) const { return ::read(descriptor_, key.data(), key.size()) == kSize; }
    bool write(const CredentialKey& key) const {
        return ::write(descriptor_, key.data(), key.size()) == kSize;
    }

private:
    static constexpr ssize_t kSize = std::tuple_size_v<CredentialKey>;
    int descriptor_;
};

}  // namespace

std::optional<CredentialKey> credentialKey() {
    if (userFolder().empty()) return std::nullopt;
    const fs::path folder = userFolder() / "game";
    const fs::path path = folder / "credential.key";
    CredentialKey key;
    if (File(path, O_RDONLY).read(key)) return key;

    std::error_code error;
    fs::create_directories(folder, error);
    // A damaged key is replaced. A whole key that just can't be opened now must stay.
    if (fs::file_size(path, error) < key.size()) fs::remove(path, error);
    if (getentropy(key.data(), key.size()) != 0) return std::nullopt;

    // The key gets its name only when it is whole. Of two first starts one wins, and both read its key.
    const fs::path unfinished = folder / ("credential.key." + std::to_string(gettid()));
    if (File(unfinished, O_WRONLY | O_CREAT | O_TRUNC).write(key))
        fs::create_hard_link(unfinished, path, error);
    fs::remove(unfinished, error);
    return File(path, O_RDONLY).read(key) ? std::optional(key) : std::nullopt;
}

}  // namespace engine
