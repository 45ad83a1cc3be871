#pragma once

#include "vlengine/VLString.h"

#include <string>
#include <string_view>
#include <vector>

// Searching, cutting and cleaning texts, for the game and its scripts. In the game's texts "_" separates
// lines and "*" with a digit colours what follows (UI/RichText.h).

// A position in bytes; -1 when there is none, and for empty or null texts.
int strIndexOf(const char* text, const char* part);
// The first so many bytes, without half a character at the end.
VLEngine::VLString cutDownText(int count, const char* text);

// One separator at the start or the end adds no part; empty parts between separators stay.
std::vector<std::string_view> splitText(std::string_view text, std::string_view separator);
// Appends to the parts.
void splitString(const char* text, const char* separator, std::vector<VLEngine::VLString>& parts);

VLEngine::VLString removeChildStr(std::string_view text, std::string_view piece);
// Typed text without the characters that mean something to the mark-up or the servers.
VLEngine::VLString removeLegitimacyStr(const char* text);
// Whether a typed name may be sent as it is. Quotes matter at its start only.
bool checkCharIsLegitimacy(const char* text);

// The character at the start of a text that isn't empty: its first byte and those that continue it.
std::string_view firstCharacter(std::string_view text);

// Breaks the text into lines of so many columns with "_", and repeats its colour on each new line. A Chinese
// character takes a column and two others share one, unless there are none but those.
std::string wrapText(std::string_view text, int width);
// Wraps the first text of LuaReCall where it is.
void setStringLine(int width);
// Through LuaReCall, whose first text the result stays.
const char* getStringLine(const char* text, int width);

// A text file of the writable folder, with "_" for line ends.
VLEngine::VLString getFileInfo(const char* name);

inline std::string intToString(int number) {
    return std::to_string(number);
}
inline std::string longToString(long number) {
    return std::to_string(number);
}
inline std::string longlongToString(long long number) {
    return std::to_string(number);
}
inline std::string uintToString(unsigned int number) {
    return std::to_string(number);
}

// Each value is given in hundreds of millions and the rest. 1 for a full bar.
float getExpPercent(unsigned int current, unsigned int currentRest, unsigned int most, unsigned int mostRest);
