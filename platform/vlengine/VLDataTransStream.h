#pragma once

#include "engine/Object.h"
#include "vlengine/FieldBuffer.h"
#include "vlengine/VLString.h"

#include <cstddef>
#include <cstdint>
#include <span>
#include <string_view>
#include <utility>
#include <vector>

namespace VLEngine {

// A message: a 16-bit id and fields in order. Reading past the end gives 0 or an empty text and marks the
// stream as failed; ask hasFailed() once, after the last field and before changing anything.
class VLDataTransStream : public engine::Object {
public:
    static constexpr int kNoId = -1;

    VLDataTransStream() = default;
    explicit VLDataTransStream(std::uint16_t id) : id_(id) {}
    VLDataTransStream(std::uint16_t id, std::vector<std::byte> fields)
        : id_(id), buffer_(std::move(fields)) {}

    int getId() const { return id_; }
    bool hasId() const { return id_ != kNoId; }
    std::span<const std::byte> fields() const { return buffer_.bytes(); }

    VLDataTransStream& writeByte(int value) { return *this << static_cast<std::uint8_t>(value); }
    VLDataTransStream& writeShort(int value) { return *this << static_cast<std::int16_t>(value); }
    VLDataTransStream& writeInt(int value) { return *this << static_cast<std::int32_t>(value); }
    VLDataTransStream& writeInt64(std::int64_t value) { return *this << value; }
    VLDataTransStream& writeString(std::string_view text) {
        buffer_.writeText(text);
        return *this;
    }
    VLDataTransStream& writeData(std::span<const std::byte> data);

    std::uint8_t readByte() { return readNumber<std::uint8_t>(); }
    std::int16_t readShort() { return readNumber<std::int16_t>(); }
    std::uint16_t readUShort() { return readNumber<std::uint16_t>(); }
    std::int32_t readInt() { return readNumber<std::int32_t>(); }
    std::uint32_t readUInt() { return readNumber<std::uint32_t>(); }
    std::int64_t readInt64() { return readNumber<std::int64_t>(); }
    VLString readString() { return buffer_.readText().value_or(""); }
    std::vector<std::byte> readData();

    // The width is the variable's. A value past the end leaves the variable unchanged.
    template <FieldNumber T>
    VLDataTransStream& operator>>(T& value) {
        if (const auto next = buffer_.read<T>()) value = *next;
        return *this;
    }
    VLDataTransStream& operator>>(VLString& text) {
        if (const auto next = buffer_.readText()) text = *next;
        return *this;
    }
    template <FieldNumber T>
    VLDataTransStream& operator<<(T value) {
        buffer_.write(value);
        return *this;
    }
    VLDataTransStream& operator<<(const VLString& text) { return writeString(text); }

    // Ask this before a last field that older servers leave out.
    bool hasMore() const { return buffer_.bytesLeft() > 0; }
    int bytesLeft() const { return static_cast<int>(buffer_.bytesLeft()); }
    // Whether a count read from the message can be true: so many records of at least this many bytes each.
    // A count that can't marks the stream as failed.
    bool canHold(int count, int bytesEach);
    bool hasFailed() const { return buffer_.hasFailed(); }

    // A reader that wants to leave the stream as it was notes the place and goes back to it.
    std::size_t position() const { return buffer_.position(); }
    void setPosition(std::size_t position) { buffer_.setPosition(position); }

private:
    template <class T>
    T readNumber() {
        return buffer_.read<T>().value_or(T{});
    }

    int id_ = kNoId;
    FieldBuffer buffer_;
};

}  // namespace VLEngine
