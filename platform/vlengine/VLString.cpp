/*
 * Searches, splits and cuts text by bytes and reads numbers from it without regard to the locale.
 * Number reading goes through the same two steps, blanks and then sign, and stops at the first
 * character that doesn't fit. Only cutText() and countCharacters() look at UTF-8 characters.
 */
#include "vlengine/VLString.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace VLEngine {

namespace {

bool isDigit(char c) {
    return c >= '0' && c <= '9';
}

bool isBlank(char c) {
    return c == ' ' || (c >= '\t' && c <= '\r');
}

std::string_view withoutLeadingBlanks(std::string_view text) {
    while (!text.empty() && isBlank(text[0])) text.remove_prefix(1);
    return text;
}

// Takes the sign off the text; true for a minus.
bool takeSign(std::string_view& text) {
    if (text.empty() || (text[0] != '-' && text[0] != '+')) return false;
    const bool negative = text[0] == '-';
    text.remove_prefix(1);
    return negative;
}

// UTF-8: whether the byte is not the first one of its character.
bool continuesCharacter(char byte) {
    // Such bytes have 10 as their top two bits. "é" is C3 A9, and only A9 matches.
    return (static_cast<unsigned char>(byte) & 0xC0) == 0x80;
}

int positionOf(std::size_t found) {
    return found == std::string::npos ? VLString::kNotFound : static_cast<int>(found);
}

}  // namespace

VLString VLString::substr(int position, int count) const {
    // The check also keeps std::string::substr() from throwing for a position past the end.
    if (position < 0 || position >= length()) return {};
    return text_.substr(static_cast<std::size_t>(position),
                        count < 0 ? std::string::npos : static_cast<std::size_t>(count));
}

int VLString::find(std::string_view part, int from) const {
    return positionOf(text_.find(part, static_cast<std::size_t>(std::max(from, 0))));
}

int VLString::findlast(std::string_view part) const {
    return positionOf(text_.rfind(part));
}

// "a,,b," at "," gives 0: "a", 1: "", 2: "b", 3: "". Without the empty parts it gives 0: "a", 1:
// "b", numbered without gaps. An empty separator gives the whole text as one part.
std::map<int, VLString> VLString::split(std::string_view separator, bool keepEmpty) const {
    std::map<int, VLString> parts;
    std::string_view rest = text_;
    while (!rest.empty()) {
        const std::size_t end = separator.empty() ? std::string_view::npos : rest.find(separator);
        const std::string_view part = rest.substr(0, end);
        if (keepEmpty || !part.empty()) parts.emplace_hint(parts.end(), static_cast<int>(parts.size()), part);
        if (end == std::string_view::npos) break;
        rest.remove_prefix(end + separator.size());
        // A separator at the end is followed by one more, empty part.
        if (rest.empty() && keepEmpty) parts.emplace_hint(parts.end(), static_cast<int>(parts.size()), "");
    }
    return parts;
}

// Stricter than numberIn(): a blank or a trailing letter makes it false, and so does a sign alone.
bool VLString::isNumeric() const {
    std::string_view digits = text_;
    takeSign(digits);
    return !digits.empty() && std::all_of(digits.begin(), digits.end(), isDigit);
}

std::int64_t numberIn(std::string_view text) {
    std::string_view digits = withoutLeadingBlanks(text);
    const bool negative = takeSign(digits);
    // Unsigned, so that too many digits wrap around instead of overflowing a signed number, which
    // would be undefined.
    std::uint64_t number = 0;
    for (const char c : digits) {
        if (!isDigit(c)) break;
        number = number * 10 + static_cast<std::uint64_t>(c - '0');
    }
    return static_cast<std::int64_t>(negative ? 0 - number : number);
}

float VLString::toFloat() const {
    // std::from_chars() accepts neither leading blanks nor a plus, so both are taken off first. If
    // it finds no number, the 0 stays.
    std::string_view digits = withoutLeadingBlanks(text_);
    const bool negative = takeSign(digits);
    float number = 0;
    std::from_chars(digits.data(), digits.data() + digits.size(), number);
    // std::from_chars() also reads "inf" and "nan"; these become 0.
    if (!std::isfinite(number)) return 0;
    return negative ? -number : number;
}

VLString& VLString::removeCRLF() {
    std::erase_if(text_, [](char c) { return c == '\r' || c == '\n'; });
    return *this;
}

std::string_view cutText(std::string_view text, std::size_t maxBytes) {
    if (text.size() <= maxBytes) return text;
    // For "aé", the bytes 61 C3 A9, and a limit of 2, text[2] continues a character, so the end
    // moves back to 1 and "a" remains. Reading text[end] is within bounds because the text is
    // longer than the limit.
    std::size_t end = maxBytes;
    // No character has more than three such bytes; a text with more of them in a row is no UTF-8.
    while (end > 0 && maxBytes - end < 3 && continuesCharacter(text[end])) --end;
    return text.substr(0, continuesCharacter(text[end]) ? maxBytes : end);
}

unsigned countCharacters(std::string_view text) {
    return static_cast<unsigned>(text.size() - std::ranges::count_if(text, continuesCharacter));
}

}  // namespace VLEngine
