#pragma once

#include "vlengine/VLString.h"

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string_view>
#include <variant>

// A whole number, a fraction or a text for a placeholder.
struct FormatArgument {
    FormatArgument(std::integral auto number) : value(static_cast<std::int64_t>(number)) {}
    FormatArgument(std::floating_point auto number) : value(static_cast<double>(number)) {}
    FormatArgument(const char* text) : value(std::string_view(text ? text : "")) {}
    FormatArgument(std::string_view text) : value(text) {}
    FormatArgument(const std::string& text) : value(std::string_view(text)) {}
    FormatArgument(const VLEngine::VLString& text) : value(std::string_view(text)) {}

    std::variant<std::int64_t, double, std::string_view> value;
};

VLEngine::VLString fillPlaceholders(std::string_view format, std::initializer_list<FormatArgument> arguments);

// Fills printf placeholders (%d, %u, %s, %.2f, %02d, %%) in order. Formats come from the language table,
// which is downloaded, so none is trusted: an argument of another kind than its placeholder is shown as it
// is, and unknown or surplus placeholders stay in the text.
VLEngine::VLString formatText(std::string_view format, const auto&... arguments) {
    return fillPlaceholders(format, {FormatArgument(arguments)...});
}
