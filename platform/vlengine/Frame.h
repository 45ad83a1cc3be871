#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <vector>

namespace VLEngine {

// A message as it travels: a 32-bit length of what follows, a 16-bit id, the fields.
struct Frame {
    static constexpr std::uint32_t kSmallest = 2;
    static constexpr std::uint32_t kLargest = 1024 * 1024;

    std::uint16_t id = 0;
    std::vector<std::byte> fields;
};

// Nothing when the fields are too many for a frame.
std::optional<std::vector<std::byte>> encodeFrame(std::uint16_t id, std::span<const std::byte> fields);

// Finds the frames in a link's bytes, which arrive in pieces of any size.
class FrameReader {
public:
    void add(std::span<const std::byte> bytes);
    // The next complete frame.
    std::optional<Frame> next();
    // A length was impossible: from there on nobody knows where a frame begins.
    bool hasFailed() const { return failed_; }

private:
    std::vector<std::byte> bytes_;
    std::size_t position_ = 0;
    bool failed_ = false;
};

}  // namespace VLEngine
