/*
 * Turns values into bytes and back by their type alone. The bytes carry no type marks, so a reader
 * must unpack the same types in the same order as they were packed.
 */
#pragma once

#include <cstring>
#include <string>
#include <string_view>
#include <type_traits>

// Carries values between two processes of the same test program: plain values, strings, and vectors of them.
namespace test {

template <class T>
void pack(std::string& bytes, const T& value) {
    if constexpr (std::is_trivially_copyable_v<T>) {
        static_assert(!std::is_pointer_v<T> && !std::is_array_v<T>,
                      "an address means nothing to another process");
        bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
    } else {
        // "ab" becomes the count 2 as a size_t, then its two characters.
        pack(bytes, value.size());
        for (const auto& item : value) pack(bytes, item);
    }
}

template <class T>
T unpack(std::string_view& bytes) {
    T value{};
    if constexpr (std::is_trivially_copyable_v<T>) {
        // Copied, as the bytes may lie at any alignment. The view must still hold a whole value.
        std::memcpy(static_cast<void*>(&value), bytes.data(), sizeof value);
        bytes.remove_prefix(sizeof value);
    } else {
        for (auto count = unpack<std::size_t>(bytes); count > 0; --count)
            value.push_back(unpack<typename T::value_type>(bytes));
    }
    return value;
}

}  // namespace test
