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

template <class T, auto Free>
using Owned = std::unique_ptr<T, decltype([](T* object) { Free(object); })>;

bool isVersionFile(const fs::path& file) {
    return file.filename() == "version.ini" || file.filename() == "level.ini";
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

void restoreFile(const fs::path& target, const fs::path& backup) {
    std::error_code ignored;
    if (fs::exists(backup, ignored))
        fs::rename(backup, target, ignored);
    else
        fs::remove(target, ignored);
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

bool moveUnpackedFiles(const std::string& from, const std::string& to) {
    std::error_code error;
    std::vector<fs::path> files;
    for (fs::recursive_directory_iterator entry(from, error); !error && entry != end(entry);
         entry.increment(error))
        if (entry->is_regular_file(error)) files.push_back(entry->path().lexically_relative(from));
    if (error || !std::ranges::all_of(files, [&](const fs::path& file) { return makeRoomFor(to / file); }))
        return false;

    std::ranges::stable_partition(files, std::not_fn(isVersionFile));
    const fs::path backups = fs::path(from) / ".replaced";
    if (!fs::create_directory(backups, error)) return false;
    const auto backupOf = [&](std::size_t index) { return backups / std::to_string(index); };
    for (std::size_t moved = 0; moved < files.size(); ++moved) {
        if (replaceFile(from / files[moved], to / files[moved], backupOf(moved))) continue;
        for (std::size_t left = moved; left > 0; --left)
            restoreFile(to / files[left - 1], backupOf(left - 1));
        return false;
    }
    return true;
}
