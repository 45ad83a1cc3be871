/*
 * Rewrites the text in one pass from left to right: expand turns a letter and its digits into
 * mark-up and says how many digits that used up, and everything else is copied. Only then do the
 * queued links replace their placeholders, so the letters and digits inside their mark-up are
 * never read as codes.
 */
#include "Chat/InputCodes.h"

#include <algorithm>
#include <charconv>
#include <limits>
#include <optional>

namespace {

// Expression 5 becomes "#(10005,0)".
constexpr unsigned kFirstExpressionIcon = 10'000;

struct Expansion {
    std::string markUp;
    std::size_t digitsUsed = 0;
};

std::string_view leadingDigits(std::string_view text) {
    return text.substr(0, text.find_first_not_of("0123456789"));
}

// A number that doesn't fit is too large for every code.
int numberOf(std::string_view digits) {
    // On overflow from_chars leaves the variable alone, so this maximum remains as the result.
    int number = std::numeric_limits<int>::max();
    std::from_chars(digits.data(), digits.data() + digits.size(), number);
    return number;
}

// A code uses as many digits as its value has, up to three; so "b05" is expression 5 followed by a 5.
std::size_t widthOf(int number) {
    return std::min<std::size_t>(std::to_string(number).size(), 3);
}

// No value means that this is no code at all, and the letter is copied without a colour mark. A
// value with empty mark-up is a code that stands for nothing, whose fate the caller's UnknownCodes
// decides.
std::optional<Expansion> expand(char letter, std::string_view digits, const InputCodeLookUp& lookUp) {
    const int number = numberOf(digits);
    switch (letter) {
        case 'b':
            if (number >= static_cast<int>(kExpressionCount)) return std::nullopt;
            return Expansion{"#(" + std::to_string(kFirstExpressionIcon + number) + ",0)", widthOf(number)};
        case 'a':
            return Expansion{lookUp.item(number), widthOf(number)};
        case 'e':
            return Expansion{{}, widthOf(number)};
        case 'k':
            return Expansion{lookUp.script("titleAnalytic", digits), digits.size()};
        case 'l':
            return Expansion{lookUp.script("achievementAnalytic", digits), digits.size()};
        case 'm':
            return Expansion{lookUp.script("partnerAnalytic", digits), digits.size()};
        default:
            return std::nullopt;
    }
}

// Each entry replaces one placeholder, the first that is left. Entries that find none stay in the
// queue for a later call.
void replacePlaceholders(std::string& text, std::string_view placeholder, std::deque<std::string>& queue) {
    for (; !queue.empty(); queue.pop_front()) {
        const std::size_t position = text.find(placeholder);
        if (position == std::string::npos) return;
        text.replace(position, placeholder.size(), queue.front());
    }
}

}  // namespace

std::string expandInputCodes(std::string_view text, std::string_view colorMark, const InputCodeLookUp& lookUp,
                             LinkQueues& links, UnknownCodes unknownCodes) {
    std::string result;
    while (!text.empty()) {
        const char first = text.front();
        text.remove_prefix(1);
        const bool isLetter = first >= 'a' && first <= 'z';
        // In "table3" the letters "t", "a", "b" and "l" have no digit right after them and are
        // copied; only "e3" gets to expand.
        const std::string_view digits = isLetter ? leadingDigits(text) : std::string_view();
        const auto expansion = digits.empty() ? std::nullopt : expand(first, digits, lookUp);
        if (!expansion) {
            result += first;
            continue;
        }
        // A script that knows no answer leaves the digits.
        const bool isUnknown = expansion->markUp.empty() || expansion->markUp == digits;
        if (isUnknown && unknownCodes == UnknownCodes::StayText) {
            // Only the letter has been taken off the text, so the next rounds copy the digits
            // after the colour mark.
            result.append(1, first).append(colorMark);
            continue;
        }
        result.append(expansion->markUp).append(colorMark);
        text.remove_prefix(expansion->digitsUsed);
    }
    replacePlaceholders(result, "[skill]", links.skills);
    replacePlaceholders(result, "[task]", links.tasks);
    replacePlaceholders(result, "[title]", links.titles);
    replacePlaceholders(result, "[achievement]", links.achievements);
    return result;
}
