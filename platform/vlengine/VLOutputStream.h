#pragma once

#include "vlengine/FieldBuffer.h"

#include <cstddef>
#include <cstdint>
#include <span>
#include <string_view>

namespace VLEngine {

// Writes what VLInputStream reads.
class VLOutputStream {
public:
    void writeByte(int value) { buffer_.write(static_cast<std::uint8_t>(value)); }
    void writeShort(int value) { buffer_.write(static_cast<std::int16_t>(value)); }
    void writeInt(int value) { buffer_.write(static_cast<std::int32_t>(value)); }
    void writeString(std::string_view text) { buffer_.writeText(text); }
    void writeBytes(std::span<const std::byte> bytes) { buffer_.writeBytes(bytes); }

    std::span<const std::byte> bytes() const { return buffer_.bytes(); }
    // Replaces the file as a whole. False when it could not be written; the old one then stays.
    bool saveToFile(const char* path) const;

private:
    FieldBuffer buffer_;
};

}  // namespace VLEngine
