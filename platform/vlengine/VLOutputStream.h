#pragma once

#include <cstddef>
#include <span>
#include <string_view>
#include <vector>

namespace VLEngine {

// Writes what VLInputStream reads.
class VLOutputStream {
public:
    void writeByte(int value);
    void writeShort(int value);
    void writeInt(int value);
    void writeString(std::string_view text);
    void writeBytes(std::span<const std::byte> bytes);

    std::span<const std::byte> bytes() const { return bytes_; }
    // Replaces the file as a whole. False when it could not be written; the old one then stays.
    bool saveToFile(const char* path) const;

private:
    std::vector<std::byte> bytes_;
};

}  // namespace VLEngine
