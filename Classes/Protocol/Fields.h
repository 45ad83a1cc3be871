#pragma once

#include "Protocol/MessageIds.h"
#include "vlengine/VLDataTransStream.h"

#include <algorithm>
#include <array>
#include <cstddef>
#include <limits>
#include <optional>
#include <tuple>
#include <type_traits>
#include <vector>

// A wire record lists its fields once, in wire order, and both reading and writing follow that list:
//
//     struct MapExits {
//         std::uint8_t kind = 0;
//         std::vector<MapExit> exits;
//         static void fields(auto& r, const auto& field) { field(r.kind, counted<std::uint8_t>(r.exits)); }
//     };
//     const auto exits = readRecord<MapExits>(message);  // nothing when the message is cut short
//     send(makeMessage(_MSG_MAPPORTAL, exits));
//
// A field is as wide as its C++ type. It may be a number, an enum, a bool (one byte), a VLString, a
// std::array, another record, or one of the three wrappers below. A list may call field() several times, with
// an `if` on what has been read before.

template <class Count, class List>
struct CountedField {
    List& list;
    std::size_t maxCount;
};
// A std::vector behind its length. With a max, no more items than that are on the wire, whatever the length
// says.
template <class Count, class List>
CountedField<Count, List> counted(List& list, std::size_t maxCount = std::numeric_limits<Count>::max()) {
    return {list, maxCount};
}

template <class Wire, class Value>
struct ConvertedField {
    Value& value;
};
// A member whose type is not the one on the wire.
template <class Wire, class Value>
ConvertedField<Wire, Value> sentAs(Value& value) {
    return {value};
}

template <class... Values>
struct TrailingFields {
    std::tuple<Values&...> values;
};
// The last fields, all numbers, which the sender may leave out. Those that are missing or cut short keep
// their values.
template <class... Values>
TrailingFields<Values...> ifPresent(Values&... values) {
    return {{values...}};
}

class FieldReader {
public:
    explicit FieldReader(VLEngine::VLDataTransStream& message) : message_(message) {}

    void operator()(auto&&... fields) const { (read(fields), ...); }

private:
    template <class T>
    void read(T& field) const {
        if constexpr (std::is_same_v<T, bool>) {
            field = message_.readByte() != 0;
        } else if constexpr (std::is_enum_v<T>) {
            read(sentAs<std::underlying_type_t<T>>(field));
        } else if constexpr (requires { T::fields(field, *this); }) {
            T::fields(field, *this);
        } else {
            message_ >> field;
        }
    }
    template <class T, std::size_t Size>
    void read(std::array<T, Size>& items) const {
        for (T& item : items) read(item);
    }
    template <class Count, class List>
    void read(CountedField<Count, List> field) const {
        Count sent = 0;
        message_ >> sent;
        const auto count = static_cast<int>(std::min(static_cast<std::size_t>(sent), field.maxCount));
        field.list.clear();
        if (!message_.canHold(sent < 0 ? -1 : count, 1)) return;
        for (int i = 0; i < count && !message_.hasFailed(); ++i) read(field.list.emplace_back());
    }
    template <class Wire, class Value>
    void read(ConvertedField<Wire, Value> field) const {
        Wire sent{};
        read(sent);
        field.value = static_cast<Value>(sent);
    }
    template <class... Values>
    void read(TrailingFields<Values...> fields) const {
        const auto readOne = [this](auto& value) {
            const bool isWhole = message_.bytesLeft() >= static_cast<int>(sizeof(value));
            if (isWhole) message_ >> value;
            return isWhole;
        };
        std::apply([&](auto&... values) { (readOne(values) && ...); }, fields.values);
    }

    VLEngine::VLDataTransStream& message_;
};

class FieldWriter {
public:
    explicit FieldWriter(VLEngine::VLDataTransStream& message) : message_(message) {}

    void operator()(const auto&... fields) const { (write(fields), ...); }

private:
    template <class T>
    void write(const T& field) const {
        if constexpr (std::is_same_v<T, bool>) {
            message_.writeByte(field ? 1 : 0);
        } else if constexpr (std::is_enum_v<T>) {
            message_ << static_cast<std::underlying_type_t<T>>(field);
        } else if constexpr (requires { T::fields(field, *this); }) {
            T::fields(field, *this);
        } else {
            static_assert(!std::is_floating_point_v<T>, "the protocol has only whole numbers");
            message_ << field;
        }
    }
    template <class T, std::size_t Size>
    void write(const std::array<T, Size>& items) const {
        for (const T& item : items) write(item);
    }
    template <class Count, class List>
    void write(CountedField<Count, List> field) const {
        const std::size_t count = std::min(field.list.size(), field.maxCount);
        message_ << static_cast<Count>(count);
        for (std::size_t i = 0; i < count; ++i) write(field.list[i]);
    }
    template <class Wire, class Value>
    void write(ConvertedField<Wire, Value> field) const {
        write(static_cast<Wire>(field.value));
    }
    template <class... Values>
    void write(TrailingFields<Values...> fields) const {
        std::apply(*this, fields.values);
    }

    VLEngine::VLDataTransStream& message_;
};

// Reads the next fields into variables. Returns false when the message is cut short.
bool readFields(VLEngine::VLDataTransStream& message, auto&&... fields) {
    FieldReader{message}(fields...);
    return !message.hasFailed();
}

template <class Record>
std::optional<Record> readRecord(VLEngine::VLDataTransStream& message) {
    Record record{};
    if (!readFields(message, record)) return std::nullopt;
    return record;
}

VLEngine::VLDataTransStream makeMessage(MessageId id, const auto&... fields) {
    VLEngine::VLDataTransStream message(id);
    FieldWriter{message}(fields...);
    return message;
}

// An enum of sub-commands names its message with a function messageOf(Enum) beside it.
template <class T>
concept SubCommand = std::is_enum_v<T> && requires(T command) { messageOf(command); };

// Makes the sub-command's message, whose first field is the sub-command in the width of its enum.
VLEngine::VLDataTransStream makeMessage(SubCommand auto command, const auto&... fields) {
    return makeMessage(messageOf(command), command, fields...);
}
