/*
 * Searches, splits, cleans and wraps texts, mostly on views, so that null from a script can be
 * treated as an empty text. Wrapping goes through the text character by character and counts
 * columns, while the mark-up for lines and colours takes no room. For scripts, the wrapped text
 * travels through the LuaReCall mailbox.
 */
#include "Core/TextFunctions.h"

#include "Core/LuaReCall.h"
#include "Data/TextLines.h"
#include "engine/FileUtility.h"
#include "vlengine/VLPath.h"

#include <algorithm>
#include <cstddef>

using VLEngine::VLString;

namespace {

// A view must not be built from a null pointer, so null becomes an empty view here.
std::string_view viewOf(const char* text) {
    return text ? std::string_view(text) : std::string_view();
}

constexpr std::string_view kMarkUp = "_*#|()+[]!";
constexpr std::string_view kQuotes = "\"'`";

bool isOneOf(std::string_view characters, char c) {
    return characters.find(c) != std::string_view::npos;
}

bool isDigit(char c) {
    return c >= '0' && c <= '9';
}

}  // namespace

int strIndexOf(const char* text, const char* part) {
    // Without this check, an empty part would be found at position 0.
    if (viewOf(text).empty() || viewOf(part).empty()) return -1;
    const std::size_t found = viewOf(text).find(part);
    return found == std::string_view::npos ? -1 : static_cast<int>(found);
}

VLString cutDownText(int count, const char* text) {
    // A negative count becomes 0; converted directly, it would turn into a huge size.
    return VLEngine::cutText(viewOf(text), static_cast<std::size_t>(std::max(count, 0)));
}

// The parts point into the given text and copy nothing, so that text must outlive them. For
// example, ",a,,b," split at "," gives "a", an empty part and "b".
std::vector<std::string_view> splitText(std::string_view text, std::string_view separator) {
    std::vector<std::string_view> parts;
    if (separator.empty()) return parts;
    if (text.starts_with(separator)) text.remove_prefix(separator.size());
    while (!text.empty()) {
        const std::size_t end = text.find(separator);
        parts.push_back(text.substr(0, end));
        if (end == std::string_view::npos) break;
        text.remove_prefix(end + separator.size());
    }
    return parts;
}

void splitString(const char* text, const char* separator, std::vector<VLString>& parts) {
    for (const std::string_view part : splitText(viewOf(text), viewOf(separator))) parts.emplace_back(part);
}

VLString removeChildStr(std::string_view text, std::string_view piece) {
    if (piece.empty()) return text;
    std::string kept;
    // Text that joins up after a removal isn't searched again: taking "ab" out of "aabb" leaves
    // "ab".
    for (std::size_t found; (found = text.find(piece)) != std::string_view::npos;) {
        kept += text.substr(0, found);
        text.remove_prefix(found + piece.size());
    }
    return kept + std::string(text);
}

VLString removeLegitimacyStr(const char* text) {
    std::string kept(viewOf(text));
    std::erase_if(kept, [](char c) { return c == '\n' || isOneOf(kMarkUp, c) || isOneOf(kQuotes, c); });
    return kept;
}

bool checkCharIsLegitimacy(const char* text) {
    if (!text) return false;
    const std::string_view name = text;
    if (name.find_first_of(kMarkUp) != std::string_view::npos) return false;
    // An empty name passes, while null was refused above.
    return name.empty() || !isOneOf(kQuotes, name.front());
}

std::string_view firstCharacter(std::string_view text) {
    // Starts behind the first byte, so a text that isn't empty always yields at least one byte and
    // loops over characters move on. Bytes of the form 10xxxxxx continue a UTF-8 character.
    std::size_t end = 1;
    while (end < text.size() && (static_cast<unsigned char>(text[end]) & 0xC0) == 0x80) ++end;
    return text.substr(0, end);
}

std::string wrapText(std::string_view text, int width) {
    std::string wrapped;
    std::string_view color;
    int column = 1;
    int narrowInColumn = 0;
    bool hasWide = false;
    while (!text.empty()) {
        std::string_view next = firstCharacter(text);
        // A colour code is taken as one unit, so no line break can separate the star from its
        // digit.
        if (next == "*" && text.size() > 1 && isDigit(text[1])) next = text.substr(0, 2);
        text.remove_prefix(next.size());
        wrapped += next;
        // A break already in the text starts the count afresh.
        if (next == "_") {
            column = 1;
            narrowInColumn = 0;
            continue;
        }
        if (next.front() == '*') {
            color = next;
            continue;
        }

        const bool isWide = static_cast<unsigned char>(next.front()) >= 0x80;
        // Narrow characters fill a column each until the first wide one appears; from then on two
        // share one. What was counted before isn't measured again.
        hasWide = hasWide || isWide;
        if (!isWide) ++narrowInColumn;
        const bool fillsColumn = isWide || !hasWide;
        // The break comes after the current character. With a width of 3, six wide characters
        // become three, a "_" and three more. The second condition ends the line one column early
        // when a wide character follows a single narrow one.
        const bool isFull = column >= width || (column == width - 1 && isWide && narrowInColumn == 1);
        if (isFull) {
            // The last character needs no break, which would add an empty line.
            if (text.empty()) break;
            wrapped += '_';
            wrapped += color;
            column = (isWide ? 0 : 1) + (fillsColumn ? 1 : 0);
            narrowInColumn = 0;
        } else {
            if (fillsColumn || narrowInColumn == 2) ++column;
            if (narrowInColumn == 2) narrowInColumn = 0;
        }
    }
    return wrapped;
}

void setStringLine(int width) {
    LuaReCall* mailbox = LuaReCall::getSingleton();
    // wrapText() builds a separate string, so the mailbox text is read completely before it is
    // replaced.
    mailbox->setText(wrapText(mailbox->getText(), width).c_str());
}

const char* getStringLine(const char* text, int width) {
    LuaReCall* mailbox = LuaReCall::getSingleton();
    mailbox->setText(text);
    setStringLine(width);
    return mailbox->getszText();
}

VLString getFileInfo(const char* name) {
    const auto path = engine::pathInside(VLEngine::VLPath::getWritableDirectory(), viewOf(name));
    // A name that pathInside() gives no path for yields an empty text, and no file is read.
    if (!path) return {};
    std::string text = readText(path->c_str());
    std::ranges::replace(text, '\n', '_');
    return text;
}

float getExpPercent(unsigned int current, unsigned int currentRest, unsigned int most,
                    unsigned int mostRest) {
    constexpr float kWhole = 100'000'000;
    const auto value = [](unsigned int whole, unsigned int rest) {
        return static_cast<float>(whole) + static_cast<float>(rest) / kWhole;
    };
    // With 1 and 50,000,000 out of 3 and 0, this is 1.5 / 3 = 0.5. The full value must be above
    // zero, since it is the divisor.
    return value(current, currentRest) / value(most, mostRest);
}
