#include "engine/FileUtility.h"

#include "engine/Dictionary.h"
#include "engine/FileReads.h"

#include <array>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <memory>
#include <mutex>
#include <pugixml.hpp>

namespace engine {

namespace {

// Deeper lists are no lists of ours; reading them would only use up the stack.
constexpr int kDeepestDictionary = 32;

// Null when anything in it is neither a dictionary nor a plain value.
Dictionary* readDictionary(const pugi::xml_node& list, int depth) {
    if (depth > kDeepestDictionary) return nullptr;
    Dictionary* dictionary = Dictionary::dictionary();
    for (pugi::xml_node key = list.first_child(); key; key = key.next_sibling()) {
        const std::string_view name = key.text().get();
        if (std::strcmp(key.name(), "key") != 0) return nullptr;
        key = key.next_sibling();

        const std::string_view kind = key.name();
        if (kind == "dict") {
            Dictionary* child = readDictionary(key, depth + 1);
            if (!child) return nullptr;
            dictionary->set(name, child);
        } else if (kind == "string" || kind == "integer" || kind == "real") {
            dictionary->set(name, std::string_view(key.text().get()));
        } else {
            return nullptr;
        }
    }
    return dictionary;
}

std::mutex readListenerMutex;
std::function<void(const char*)> readListener;

void reportRead(const char* path) {
    const std::scoped_lock lock(readListenerMutex);
    if (readListener) readListener(path);
}

}  // namespace

void setFileReadListener(std::function<void(const char* path)> listener) {
    const std::scoped_lock lock(readListenerMutex);
    readListener = std::move(listener);
}

std::optional<std::vector<std::byte>> readAll(const char* path) {
    const std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(path ? std::fopen(path, "rb") : nullptr,
                                                               &std::fclose);
    if (!file) return std::nullopt;
    reportRead(path);
    // Read to the end instead of asking for the size, which is 0 for the system's own files.
    std::vector<std::byte> bytes;
    std::array<std::byte, 64 * 1024> block;
    while (const std::size_t count = std::fread(block.data(), 1, block.size(), file.get()))
        bytes.insert(bytes.end(), block.begin(), block.begin() + static_cast<std::ptrdiff_t>(count));
    if (bytes.empty() || std::ferror(file.get())) return std::nullopt;
    return bytes;
}

bool writeAll(const char* path, std::span<const std::byte> bytes) {
    NewFile file(path);
    return file.write(bytes) && file.finish();
}

NewFile::NewFile(const char* path)
    : path_(path ? path : ""),
      unfinishedPath_(path_ + ".part"),
      file_(path_.empty() ? nullptr : std::fopen(unfinishedPath_.c_str(), "wb")) {}

NewFile::~NewFile() {
    if (!file_) return;
    file_.reset();
    std::remove(unfinishedPath_.c_str());
}

bool NewFile::write(std::span<const std::byte> bytes) {
    // An empty span may have no address, which fwrite() doesn't allow.
    complete_ = complete_ && file_ &&
                (bytes.empty() || std::fwrite(bytes.data(), 1, bytes.size(), file_.get()) == bytes.size());
    return complete_;
}

bool NewFile::finish() {
    if (!file_) return false;
    // A full disk may show only when the file is closed.
    const bool closed = std::fclose(file_.release()) == 0;
    if (complete_ && closed && std::rename(unfinishedPath_.c_str(), path_.c_str()) == 0) return true;
    std::remove(unfinishedPath_.c_str());
    return false;
}

Dictionary* readPropertyList(const char* path) {
    const auto bytes = readAll(path);
    if (!bytes) return nullptr;
    return parsePropertyList({reinterpret_cast<const char*>(bytes->data()), bytes->size()});
}

Dictionary* parsePropertyList(std::string_view xml) {
    pugi::xml_document document;
    // Blanks alone are a text too.
    if (!document.load_buffer(xml.data(), xml.size(), pugi::parse_default | pugi::parse_ws_pcdata_single))
        return nullptr;
    const pugi::xml_node root = document.child("plist").child("dict");
    return root ? readDictionary(root, 0) : nullptr;
}

std::optional<std::string> pathInside(std::string_view folder, std::string_view name) {
    // A zero byte would end the path early for the system.
    if (folder.empty() || name.empty() || name.find('\0') != std::string_view::npos) return std::nullopt;
    const std::filesystem::path path = std::filesystem::path(name).lexically_normal();
    if (path.is_absolute() || path == "." || *path.begin() == "..") return std::nullopt;
    return (std::filesystem::path(folder) / path).string();
}

}  // namespace engine
