#pragma once

#include <deque>
#include <functional>
#include <string>
#include <string_view>

// The chat's edit box holds plain text, in which a letter and a number stand for an inserted object:
//
//     b5     expression 5                k7     title 7
//     a12    the item at bag place 12    l7     achievement 7
//     e3     nothing                     m7     partner 7

constexpr unsigned kExpressionCount = 24;

// The mark-up that waits to replace the placeholders "[skill]", "[task]", "[title]" and "[achievement]".
struct LinkQueues {
    std::deque<std::string> skills;
    std::deque<std::string> tasks;
    std::deque<std::string> titles;
    std::deque<std::string> achievements;
};

// How the codes that depend on the game become mark-up.
struct InputCodeLookUp {
    // Returns an empty text for an empty place.
    std::function<std::string(int place)> item;
    // Returns what the named script function makes of the digits.
    std::function<std::string(const char* function, std::string_view digits)> script;
};

// What becomes of a code that stands for nothing, such as "e3" in "table3". As text, it has the colour mark
// after its letter, so that whoever receives the line doesn't take it for a code either.
enum class UnknownCodes { Vanish, StayText };

// Turns input codes and placeholders into mark-up (UI/RichText.h). The colour mark is repeated after every
// code. A placeholder whose queue is empty stays as it is.
std::string expandInputCodes(std::string_view text, std::string_view colorMark, const InputCodeLookUp& lookUp,
                             LinkQueues& links, UnknownCodes unknownCodes);
