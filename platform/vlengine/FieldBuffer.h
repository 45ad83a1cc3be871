#pragma once

#include <atomic>
#include <bit>
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <optional>
#include <span>
#include <string_view>
#include <utility>
#include <vector>

namespace VLEngine {

static_assert(std::endian::native == std::endian::little, "fields are copied as they lie in memory");

template <class T>
concept FieldNumber = std::integral<T> && !std::same_as<T, bool>;

// Bytes with fields in order, as messages and the game's files hold them: little-endian numbers, texts with a
// 16-bit length, data blocks with a 32-bit one. A read past the end fails and uses up what was left, so that
// all later ones fail too.
class FieldBuffer {
public:
    static constexpr std::size_t kLongestText = 0xFFFF;

    // Tells a test of each step that a reader on this thread is about to take, from which it learns a
    // message's layout. Null ends that.
    enum class Step { Number, Bytes, Failure };
    using ReadListener = void (*)(const FieldBuffer& buffer, Step step, std::size_t size);
    static void setReadListener(ReadListener listener);

    FieldBuffer() = default;
    explicit FieldBuffer(std::vector<std::byte> bytes) : bytes_(std::move(bytes)) {}

    template <FieldNumber T>
    void write(T value) {
        writeBytes(std::as_bytes(std::span(&value, 1)));
    }
    // A longer text is cut at a whole character.
    void writeText(std::string_view text);
    void writeBytes(std::span<const std::byte> bytes);

    template <FieldNumber T>
    std::optional<T> read() {
        if (!require(Step::Number, sizeof(T))) return std::nullopt;
        T value;
        std::memcpy(&value, bytes_.data() + position_, sizeof(T));
        position_ += sizeof(T);
        return value;
    }
    // These look at the buffer's own bytes.
    std::optional<std::string_view> readText();
    std::optional<std::span<const std::byte>> readBytes(std::size_t count);

    std::span<const std::byte> bytes() const { return bytes_; }
    std::size_t bytesLeft() const { return bytes_.size() - position_; }
    bool hasFailed() const { return failed_; }
    void fail();

    std::size_t position() const { return position_; }
    // Also lifts a failure that came after that place.
    void setPosition(std::size_t position);

private:
    bool require(Step step, std::size_t count) {
        if (bytesLeft() < count) {
            fail();
            return false;
        }
        if (hasListener_.load(std::memory_order_relaxed)) tellListener(step, count);
        return true;
    }
    void tellListener(Step step, std::size_t count) const;

    // Spares the game the look-up of the thread's listener, which takes longer than reading a field.
    static inline std::atomic<bool> hasListener_ = false;

    std::vector<std::byte> bytes_;
    std::size_t position_ = 0;
    bool failed_ = false;
};

}  // namespace VLEngine
