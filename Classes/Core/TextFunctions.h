#pragma once

#include "vlengine/VLString.h"

#include <string>
#include <string_view>
#include <vector>

// Searching, cutting and cleaning texts, for the game and its scripts. In the game's texts "_" separates
// lines and "*" with a digit colours what follows (UI/RichText.h).

// Returns the position of the part in bytes; -1 when it is not found, and for empty or null texts.
int strIndexOf(const char* text, const char* part);
// Returns the first so many bytes, without half a character at the end.
VLEngine::VLString cutDownText(int count, const char* text);

// One separator at the start or the end adds no part; empty parts between separators stay.
std::vector<std::string_view> splitText(std::string_view text, std::string_view separator);
// Splits the text in the same way, and appends its parts to the list.
void splitString(const char* text, const char* separator, std::vector<VLEngine::VLString>& parts);

VLEngine::VLString removeChildStr(std::string_view text, std::string_view piece);
// Returns typed text without the characters that mean something to the mark-up or the servers.
VLEngine::VLString removeLegitimacyStr(const char* text);
// Returns whether a typed name may be sent as it is. Quotes matter at its start only.
bool checkCharIsLegitimacy(const char* text);

// Returns the character at the start of a text that isn't empty: its first byte and those that continue it.
std::string_view firstCharacter(std::string_view text);

// Breaks the text into lines of so many columns with "_", and repeats its colour on each new line. A Chinese
// character takes a column and two others share one, unless there are none but those.
std::string wrapText(std::string_view text, int width);
// Wraps the first text of LuaReCall where it is.
void setStringLine(int width);
// Wraps a text. The result is stored as LuaReCall's first text, and is valid until that changes.
const char* getStringLine(const char* text, int width);

// Reads a text file of the writable folder, with "_" for line ends.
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

// Returns how full the experience bar is, from 0 to 1. Each value is given in hundreds of millions and the
// rest.
float getExpPercent(unsigned int current, unsigned int currentRest, unsigned int most, unsigned int mostRest);
