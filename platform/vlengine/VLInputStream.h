#pragma once

#include "vlengine/FieldBuffer.h"
#include "vlengine/VLString.h"

#include <cstddef>
#include <cstdint>
#include <span>
#include <vector>

namespace VLEngine {

// Reads a file or a piece of memory field by field. Past the end it gives 0 and empty texts and marks itself
// as failed.
class VLInputStream {
public:
    explicit VLInputStream(const char* path);
    explicit VLInputStream(std::span<const std::byte> bytes);

    // 0 for a missing or empty file.
    int getSize() const { return static_cast<int>(buffer_.bytes().size()); }
    int position() const { return static_cast<int>(buffer_.position()); }
    int bytesLeft() const { return static_cast<int>(buffer_.bytesLeft()); }
    bool hasFailed() const { return buffer_.hasFailed(); }

    int readByte() { return buffer_.read<std::uint8_t>().value_or(0); }  // 0 to 255
    int readShort() { return buffer_.read<std::int16_t>().value_or(0); }
    int readInt() { return buffer_.read<std::int32_t>().value_or(0); }
    VLString readString() { return buffer_.readText().value_or(""); }
    // Empty unless there are so many.
    std::vector<std::byte> readBytes(int count);

    // The next line without its end. A line longer than the buffer is cut at a whole character and its rest
    // dropped. False at the end; the last line end starts no further line.
    bool readLine(char* buffer, int size);
    bool readLine(VLString& line);

private:
    FieldBuffer buffer_;
};

}  // namespace VLEngine
