#pragma once

#include "engine/Ref.h"
#include "vlengine/VLString.h"

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <vector>

namespace VLEngine {

// A message: a 16-bit id and fields in order. Numbers are little-endian; texts are UTF-8 with a 16-bit
// length, data blocks have a 32-bit one. Reading past the end gives 0 or an empty text and marks the stream
// as failed; ask hasFailed() once, after the last field and before changing anything.
class VLDataTransStream : public engine::Object {
public:
    static constexpr int kNoId = -1;

    VLDataTransStream() = default;
    explicit VLDataTransStream(std::uint16_t id) : id_(id) {}
    VLDataTransStream(std::uint16_t id, std::vector<std::byte> fields) : id_(id), bytes_(std::move(fields)) {}

    int getId() const { return id_; }
    bool hasId() const { return id_ != kNoId; }
    std::span<const std::byte> fields() const { return bytes_; }

    VLDataTransStream& writeByte(int value);
    VLDataTransStream& writeShort(int value);
    VLDataTransStream& writeInt(int value);
    VLDataTransStream& writeInt64(std::int64_t value);
    VLDataTransStream& writeString(std::string_view text);
    VLDataTransStream& writeData(std::span<const std::byte> data);

    std::uint8_t readByte() { return readNumber<std::uint8_t>(); }
    std::int16_t readShort() { return readNumber<std::int16_t>(); }
    std::uint16_t readUShort() { return readNumber<std::uint16_t>(); }
    std::int32_t readInt() { return readNumber<std::int32_t>(); }
    std::uint32_t readUInt() { return readNumber<std::uint32_t>(); }
    std::int64_t readInt64() { return readNumber<std::int64_t>(); }
    VLString readString();
    std::vector<std::byte> readData();

    // The width is the variable's. A value past the end leaves the variable unchanged.
    template <std::integral T>
    VLDataTransStream& operator>>(T& value) {
        if (const auto next = tryRead<T>()) value = *next;
        return *this;
    }
    VLDataTransStream& operator>>(VLString& text);
    template <std::integral T>
    VLDataTransStream& operator<<(T value) {
        append(static_cast<std::uint64_t>(value), sizeof(T));
        return *this;
    }
    VLDataTransStream& operator<<(const VLString& text) { return writeString(text); }

    // For a last field that older servers leave out.
    bool hasMore() const { return position_ < bytes_.size(); }
    int bytesLeft() const { return static_cast<int>(bytes_.size() - position_); }
    // Whether a count read from the message can be true: so many records of at least this many bytes each.
    bool canHold(int count, int bytesEach);
    bool hasFailed() const { return failed_; }

    // A reader that wants to leave the stream as it was notes the place and goes back to it.
    std::size_t position() const { return position_; }
    void setPosition(std::size_t position);

private:
    template <class T>
    std::optional<T> tryRead() {
        if (failed_ || bytes_.size() - position_ < sizeof(T)) {
            failed_ = true;
            return std::nullopt;
        }
        std::uint64_t value = 0;
        for (std::size_t i = 0; i < sizeof(T); ++i)
            value |= static_cast<std::uint64_t>(bytes_[position_ + i]) << (8 * i);
        position_ += sizeof(T);
        return static_cast<T>(value);
    }
    template <class T>
    T readNumber() {
        return tryRead<T>().value_or(T{});
    }
    void append(std::uint64_t value, std::size_t width);

    int id_ = kNoId;
    std::vector<std::byte> bytes_;
    std::size_t position_ = 0;
    bool failed_ = false;
};

}  // namespace VLEngine
