#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <map>
#include <string>
#include <string_view>

namespace VLEngine {

// Leading blanks, sign, digits, then stop; 0 for what is no number.
std::int64_t numberIn(std::string_view text);

// The game's value text: UTF-8, lengths and positions in bytes.
class VLString {
public:
    static constexpr int kNotFound = -1;

    VLString() = default;
    VLString(const char* text) : text_(text ? text : "") {}
    VLString(std::string_view text) : text_(text) {}
    VLString(std::string text) : text_(std::move(text)) {}
    // Numbers become decimal text; floating-point ones with six decimals.
    template <std::integral T>
        requires(!std::same_as<T, char> && !std::same_as<T, bool>)
    VLString(T number) : text_(std::to_string(number)) {}
    VLString(double number) : text_(std::to_string(number)) {}

    const char* c_str() const { return text_.c_str(); }
    const std::string& str() const { return text_; }
    operator std::string_view() const { return text_; }

    int length() const { return static_cast<int>(text_.size()); }
    bool isEmpty() const { return text_.empty(); }
    // 0 outside the text.
    char operator[](int index) const {
        return index >= 0 && index < length() ? text_[static_cast<std::size_t>(index)] : '\0';
    }

    VLString& operator+=(const VLString& other) {
        text_ += other.text_;
        return *this;
    }
    friend VLString operator+(VLString a, const VLString& b) { return a += b; }
    friend bool operator==(const VLString& a, const VLString& b) { return a.text_ == b.text_; }
    friend bool operator==(const VLString& a, const char* b) { return a.text_ == (b ? b : ""); }
    friend bool operator<(const VLString& a, const VLString& b) { return a.text_ < b.text_; }

    // Cut at the end of the text; empty from a position outside it.
    VLString substr(int position, int count = -1) const;
    int find(std::string_view part, int from = 0) const;
    int findlast(std::string_view part) const;
    // Parts numbered from 0 in text order, empty ones in place. An empty text has no part.
    std::map<int, VLString> split(std::string_view separator, bool keepEmpty = true) const;

    bool isNumeric() const;
    // As numberIn(). The low 32 bits, since ids above 2^31 are keys of signed maps.
    int toInt() const { return static_cast<int>(toInt64()); }
    std::int64_t toInt64() const { return numberIn(text_); }
    float toFloat() const;

    // Drops every line end.
    VLString& removeCRLF();

private:
    std::string text_;
};

// The longest beginning of at most so many bytes that ends with a whole character.
std::string_view cutText(std::string_view text, std::size_t maxBytes);
unsigned countCharacters(std::string_view text);

}  // namespace VLEngine
