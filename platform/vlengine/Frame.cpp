/*
 * Packs an id and its fields behind a length, and cuts such frames out of a byte stream again.
 * add() collects the pieces, and next() is then called until it returns nothing.
 */
#include "vlengine/Frame.h"

#include "vlengine/FieldBuffer.h"

#include <cstring>

namespace VLEngine {

std::optional<std::vector<std::byte>> encodeFrame(std::uint16_t id, std::span<const std::byte> fields) {
    // The length leaves itself out: 10 bytes of fields give 12, and 16 bytes in all.
    const std::size_t length = sizeof(id) + fields.size();
    if (length > Frame::kLargest) return std::nullopt;
    FieldBuffer frame;
    frame.write(static_cast<std::uint32_t>(length));
    frame.write(id);
    frame.writeBytes(fields);
    return std::vector<std::byte>(frame.bytes().begin(), frame.bytes().end());
}

void FrameReader::add(std::span<const std::byte> bytes) {
    // Drops the frames that next() has already handed out.
    bytes_.erase(bytes_.begin(), bytes_.begin() + static_cast<std::ptrdiff_t>(position_));
    position_ = 0;
    bytes_.insert(bytes_.end(), bytes.begin(), bytes.end());
}

std::optional<Frame> FrameReader::next() {
    const auto rest = std::span<const std::byte>(bytes_).subspan(position_);
    std::uint32_t length = 0;
    if (failed_ || rest.size() < sizeof(length)) return std::nullopt;
    std::memcpy(&length, rest.data(), sizeof(length));
    // Judged before waiting for the content, and the failure stays.
    failed_ = length < Frame::kSmallest || length > Frame::kLargest;
    // The position has not moved, so a later call reads this length again.
    if (failed_ || rest.size() - sizeof(length) < length) return std::nullopt;

    Frame frame;
    const auto content = rest.subspan(sizeof(length), length);
    std::memcpy(&frame.id, content.data(), sizeof(frame.id));
    frame.fields.assign(content.begin() + sizeof(frame.id), content.end());
    position_ += sizeof(length) + length;
    return frame;
}

}  // namespace VLEngine
