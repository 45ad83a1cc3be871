/*
 * Appends fields to a byte vector and reads them back from a position that moves forward. Reads
 * pass through require(), which checks the bytes left and reports the step to the thread's
 * listener before the position moves.
 */
#include "vlengine/FieldBuffer.h"

#include "vlengine/VLString.h"

#include <algorithm>

namespace VLEngine {

namespace {

thread_local FieldBuffer::ReadListener readListener = nullptr;

}  // namespace

void FieldBuffer::setReadListener(ReadListener listener) {
    readListener = listener;
    hasListener_ = listener != nullptr;
}

void FieldBuffer::writeText(std::string_view text) {
    // Cutting comes first so that the size fits its 16-bit prefix: 70000 bytes would otherwise
    // announce 4464.
    text = cutText(text, kLongestText);
    write(static_cast<std::uint16_t>(text.size()));
    writeBytes(std::as_bytes(std::span(text)));
}

void FieldBuffer::writeBytes(std::span<const std::byte> bytes) {
    bytes_.insert(bytes_.end(), bytes.begin(), bytes.end());
}

std::optional<std::string_view> FieldBuffer::readText() {
    const auto length = read<std::uint16_t>();
    const auto bytes = length ? readBytes(*length) : std::nullopt;
    if (!bytes) return std::nullopt;
    // The view points into bytes_, so a later write may leave it dangling.
    return std::string_view(reinterpret_cast<const char*>(bytes->data()), bytes->size());
}

std::optional<std::span<const std::byte>> FieldBuffer::readBytes(std::size_t count) {
    if (!require(Step::Bytes, count)) return std::nullopt;
    const auto bytes = std::span<const std::byte>(bytes_).subspan(position_, count);
    position_ += count;
    return bytes;
}

void FieldBuffer::tellListener(Step step, std::size_t count) const {
    if (readListener) readListener(*this, step, count);
}

void FieldBuffer::fail() {
    // Told first, while position() still shows where the read failed.
    tellListener(Step::Failure, 0);
    failed_ = true;
    position_ = bytes_.size();
}

void FieldBuffer::setPosition(std::size_t position) {
    // The limit keeps the subtraction in bytesLeft() from wrapping around.
    position_ = std::min(position, bytes_.size());
    failed_ = false;
}

}  // namespace VLEngine
