#pragma once

#include "vlengine/VLString.h"

#include <cstddef>
#include <cstdint>
#include <span>
#include <vector>

namespace VLEngine {

// Reads a file or a piece of memory field by field: little-endian numbers, texts with a 16-bit length. Past
// the end it gives 0 and empty texts and marks itself as failed.
class VLInputStream {
public:
    explicit VLInputStream(const char* path);
    explicit VLInputStream(std::span<const std::byte> bytes);

    // 0 for a missing or empty file.
    int getSize() const { return static_cast<int>(bytes_.size()); }
    int position() const { return static_cast<int>(position_); }
    int bytesLeft() const { return getSize() - position(); }
    bool hasFailed() const { return failed_; }

    int readByte();  // 0 to 255
    int readShort();
    int readInt();
    VLString readString();
    std::vector<std::byte> readBytes(int count);

    // The next line without its end. A line longer than the buffer is cut at a whole character and its rest
    // dropped. False at the end; the last line end starts no further line.
    bool readLine(char* buffer, int size);
    bool readLine(VLString& line);

private:
    std::span<const std::byte> take(std::size_t count);

    std::vector<std::byte> bytes_;
    std::size_t position_ = 0;
    bool failed_ = false;
};

}  // namespace VLEngine
