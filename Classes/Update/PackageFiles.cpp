#include "Update/PackageFiles.h"

#include "Data/TextEntries.h"
#include "Data/TextLines.h"
#include "engine/FileUtility.h"
#include "vlengine/VLPath.h"

#include <openssl/evp.h>
#include <openssl/pem.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <memory>
#include <vector>

namespace fs = std::filesystem;

namespace {

// The installation renames the folder of the unpacked files to this, so that it holds complete files only. A
// move that was killed can therefore always be finished.
constexpr const char* kMovingFiles = "update.unfinished/moving";
constexpr const char* kReplacedFiles = "update.unfinished/replaced";

constexpr std::size_t kMaxSignatureBytes = 1024;

template <class T, auto Free>
using Owned = std::unique_ptr<T, decltype([](T* object) { Free(object); })>;

bool isVersionFile(const fs::path& file) {
    return file.filename() == "version.ini" || file.filename() == "level.ini";
}

// Lists the files below a folder, the version files last. Returns nothing when a part can't be read.
std::optional<std::vector<fs::path>> filesIn(const fs::path& folder) {
    std::error_code error;
    std::vector<fs::path> files;
    for (fs::recursive_directory_iterator entry(folder, error); !error && entry != end(entry);
         entry.increment(error))
        if (entry->is_regular_file(error)) files.push_back(entry->path().lexically_relative(folder));
    if (error) return std::nullopt;
    std::ranges::stable_partition(files, std::not_fn(isVersionFile));
    return files;
}

// Makes the folders on the way to the file.
bool makeRoomFor(const fs::path& file) {
    std::error_code error;
    fs::create_directories(file.parent_path(), error);
    return !error && !fs::is_directory(file, error);
}

// Renames the new file over the old one, so that one of the two is always there. The old one stays under the
// name of the backup.
bool replaceFile(const fs::path& newFile, const fs::path& target, const fs::path& backup) {
    std::error_code error;
    if (fs::exists(target, error)) {
        fs::create_hard_link(target, backup, error);
        // Memory cards have no links.
        if (error) fs::copy_file(target, backup, error);
        if (error) return false;
    }
    fs::rename(newFile, target, error);
    return !error;
}

// The new file goes back first: should the game be killed here, its next start can still finish the move.
void restoreFile(const fs::path& newFile, const fs::path& target, const fs::path& backup) {
    std::error_code ignored;
    fs::rename(target, newFile, ignored);
    fs::rename(backup, target, ignored);
}

}  // namespace

bool isWebAddress(std::string_view address) {
    return address.starts_with("http://") || address.starts_with("https://");
}

bool isPlainFileName(std::string_view name) {
    return !name.empty() && name != "." && name != ".." &&
           name.find_first_of("/\\") == std::string_view::npos;
}

std::optional<std::string> readUpdatePublicKey() {
    const VLEngine::VLString& packaged = VLEngine::VLPath::getPackagedPath();
    const TextMap settings = readTextEntries(readText((packaged + "common/srv.ini").c_str()));
    const char* name = valueOr(settings, "UpdatePublicKey", nullptr);
    if (!name) return std::nullopt;
    const auto path = engine::pathInside(packaged, name);
    return path ? readText(path->c_str()) : "";
}

bool hasValidSignature(const std::string& archive, const std::string& signatureFile,
                       const std::string& publicKey) {
    std::error_code error;
    if (fs::file_size(signatureFile, error) > kMaxSignatureBytes) return false;
    const std::string signature = readText(signatureFile.c_str());

    const Owned<BIO, BIO_free> pem(BIO_new_mem_buf(publicKey.data(), static_cast<int>(publicKey.size())));
    const Owned<EVP_PKEY, EVP_PKEY_free> key(pem ? PEM_read_bio_PUBKEY(pem.get(), nullptr, nullptr, nullptr)
                                                 : nullptr);
    const Owned<EVP_MD_CTX, EVP_MD_CTX_free> digest(EVP_MD_CTX_new());
    if (!key || !digest || EVP_DigestVerifyInit(digest.get(), nullptr, EVP_sha256(), nullptr, key.get()) != 1)
        return false;

    constexpr std::streamsize kBlockBytes = 64 << 10;
    std::vector<char> block(kBlockBytes);
    std::ifstream file(archive, std::ios::binary);
    while (file.read(block.data(), kBlockBytes).gcount() > 0)
        EVP_DigestVerifyUpdate(digest.get(), block.data(), static_cast<std::size_t>(file.gcount()));
    return EVP_DigestVerifyFinal(digest.get(), reinterpret_cast<const unsigned char*>(signature.data()),
                                 signature.size()) == 1;
}

bool installUnpackedFiles(const std::string& resources) {
    const fs::path target = resources;
    const auto files = filesIn(target / kUnpackedFiles);
    if (!files ||
        !std::ranges::all_of(*files, [&](const fs::path& file) { return makeRoomFor(target / file); }))
        return false;

    const fs::path moving = target / kMovingFiles;
    const fs::path backups = target / kReplacedFiles;
    std::error_code error;
    fs::create_directory(backups, error);
    if (!error) fs::rename(target / kUnpackedFiles, moving, error);
    if (error) return false;
    const auto backupOf = [&](std::size_t index) { return backups / std::to_string(index); };
    for (std::size_t moved = 0; moved < files->size(); ++moved) {
        const fs::path& file = (*files)[moved];
        if (replaceFile(moving / file, target / file, backupOf(moved))) continue;
        while (moved-- > 0) restoreFile(moving / (*files)[moved], target / (*files)[moved], backupOf(moved));
        // What is left after a kill from here on may be incomplete, and must not be installed.
        fs::rename(moving, target / kUnpackedFiles, error);
        return false;
    }
    return true;
}

void finishKilledUpdate(const std::string& resources) {
    const fs::path target = resources;
    const fs::path moving = target / kMovingFiles;
    std::error_code error;
    for (const fs::path& file : filesIn(moving).value_or(std::vector<fs::path>())) {
        fs::rename(moving / file, target / file, error);
        // The old version file then stays, so that the server offers the update again.
        if (error) break;
    }
    fs::remove_all(target / kUnfinishedUpdate, error);
}
