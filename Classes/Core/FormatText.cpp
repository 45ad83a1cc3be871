/*
 * Walks through the format and replaces each placeholder with the next argument. The type of the
 * argument, not the letter of the placeholder, picks the fill function, so a wrong letter in a
 * format can't make a number be read as a text. Whatever isn't a placeholder is copied character
 * by character.
 */
#include "Core/FormatText.h"

#include <fmt/format.h>

#include <optional>
#include <string>

namespace {

constexpr int kDefaultPrecision = 6;

struct Placeholder {
    std::size_t length = 0;  // in the format, with the per cent sign
    bool padsWithZeros = false;
    int width = 0;
    int precision = kDefaultPrecision;
    char conversion = 0;
};

bool skip(std::string_view& text, char character) {
    if (!text.starts_with(character)) return false;
    text.remove_prefix(1);
    return true;
}

// Takes at most two digits, so that no format can ask for a huge text.
int takeSmallNumber(std::string_view& text) {
    // "123d" yields 12 and leaves "3d". As 3 is no conversion, readPlaceholder then gives up and
    // the whole placeholder stays in the text.
    const std::string_view digits = text.substr(0, 2).substr(0, text.find_first_not_of("0123456789"));
    text.remove_prefix(digits.size());
    return static_cast<int>(VLEngine::numberIn(digits));
}

// The text begins with a per cent sign.
std::optional<Placeholder> readPlaceholder(std::string_view text) {
    std::string_view rest = text.substr(1);
    Placeholder placeholder;
    // The zero has to go before the width is read, or "%02d" would lose its flag and pad with
    // spaces.
    placeholder.padsWithZeros = skip(rest, '0');
    placeholder.width = takeSmallNumber(rest);
    if (skip(rest, '.')) placeholder.precision = takeSmallNumber(rest);
    while (skip(rest, 'l') || skip(rest, 'h')) continue;
    // The search also fails on an empty rest, so a format that ends in "%" never gets to front().
    if (rest.find_first_of("diufs") != 0) return std::nullopt;
    placeholder.conversion = rest.front();
    // For "%02d!" the rest is "d!", which gives 5 - 2 + 1 = 4.
    placeholder.length = text.size() - rest.size() + 1;
    return placeholder;
}

std::string fill(const Placeholder& placeholder, std::string_view text) {
    return std::string(text);
}

std::string fill(const Placeholder& placeholder, double number) {
    return fmt::format("{:{}.{}f}", number, placeholder.width, placeholder.precision);
}

std::string fill(const Placeholder& placeholder, std::int64_t number) {
    // A whole number fits a fraction's placeholder too: 5 in "%.2f" becomes "5.00".
    if (placeholder.conversion == 'f') return fill(placeholder, static_cast<double>(number));
    return placeholder.padsWithZeros ? fmt::format("{:0{}}", number, placeholder.width)
                                     : fmt::format("{:{}}", number, placeholder.width);
}

}  // namespace

VLEngine::VLString fillPlaceholders(std::string_view format,
                                    std::initializer_list<FormatArgument> arguments) {
    std::string result;
    const FormatArgument* next = arguments.begin();
    while (!format.empty()) {
        const auto placeholder =
            format.front() == '%' && next != arguments.end() ? readPlaceholder(format) : std::nullopt;
        if (placeholder) {
            result += std::visit([&](auto value) { return fill(*placeholder, value); }, (next++)->value);
            format.remove_prefix(placeholder->length);
        } else {
            result += format.front();
            // For "%%" one sign has been added and both are skipped. An unknown placeholder loses
            // only its sign here; the rest follows as ordinary text, and no argument is used up.
            format.remove_prefix(format.starts_with("%%") ? 2 : 1);
        }
    }
    return result;
}
