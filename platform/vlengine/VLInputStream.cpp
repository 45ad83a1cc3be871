/*
 * Fills a FieldBuffer from a file or a copy of the given bytes and reads blocks and lines from its
 * current position. A file that can't be read becomes an empty buffer, so it looks the same as an
 * empty file.
 */
#include "vlengine/VLInputStream.h"

#include "engine/FileUtility.h"

#include <algorithm>
#include <cstring>

namespace VLEngine {

VLInputStream::VLInputStream(const char* path)
    : buffer_(engine::readAll(path).value_or(std::vector<std::byte>())) {}

VLInputStream::VLInputStream(std::span<const std::byte> bytes)
    : buffer_(std::vector<std::byte>(bytes.begin(), bytes.end())) {}

std::vector<std::byte> VLInputStream::readBytes(int count) {
    const auto bytes = buffer_.readBytes(static_cast<std::size_t>(std::max(count, 0)));
    return bytes ? std::vector<std::byte>(bytes->begin(), bytes->end()) : std::vector<std::byte>();
}

bool VLInputStream::readLine(char* buffer, int size) {
    VLString line;
    if (size <= 0 || !readLine(line)) return false;
    // One byte is kept back for the closing zero. The whole line has already been consumed, so
    // what is cut off is not returned by the next call.
    const std::string_view text = cutText(line, static_cast<std::size_t>(size) - 1);
    std::memcpy(buffer, text.data(), text.size());
    buffer[text.size()] = '\0';
    return true;
}

bool VLInputStream::readLine(VLString& line) {
    const auto rest = buffer_.bytes().subspan(buffer_.position());
    if (rest.empty()) return false;
    const auto end = std::find(rest.begin(), rest.end(), std::byte{'\n'});
    const std::string_view text(reinterpret_cast<const char*>(rest.data()),
                                static_cast<std::size_t>(end - rest.begin()));
    line = VLString(text).removeCRLF();
    // Moves by the raw length, not the stripped one, and over the line feed if there is one. In
    // "ab\r\ncd" the text is 3 bytes with its carriage return, so the next line starts at 4.
    buffer_.setPosition(buffer_.position() + text.size() + (end == rest.end() ? 0 : 1));
    return true;
}

}  // namespace VLEngine
