#pragma once

#include "engine/Geometry.h"
#include "vlengine/VLString.h"

#include <cstdint>
#include <string_view>
#include <variant>
#include <vector>

// The mark-up of the game's texts. "*" cuts a text into segments. Each is one of these:
//
//     *3*Hello            a colour for all that follows (3 is green), then a text
//     *3Hello             the same, shorter
//     Hi #(10003,0)you    icons among words; the layout knows what the numbers mean
//     a|b                 a group of pieces. Some pieces of it are more than text:
//
//     @(7,12,30,40)Go                 a link with the label "Go"
//     Ann+Ann+2+:hello                a speaker with a badge, who can be clicked, and what she says
//     [World]Ann+2+:hello             the same without a link
//     Site+Site http://…|11|4|21|0    a link that carries data
//
// A text can't show a mark as itself: typed text loses them before it is sent (removeLegitimacyStr).

// What a click on a link or an icon gets to know. Buttons and the chat menu keep copies of its bytes.
struct stringObj {
    static constexpr int kSpeaker = -99;
    // A link's code joins two numbers: the first times this, plus the second.
    static constexpr std::int64_t kCodeBase = 1000;

    int nId = 0;
    std::int64_t nParam1 = 0;
    std::int64_t nParam2 = 0;
    char szText[128] = {};
    int nKind = 0;
    int nItemFlag = 0;
    int nMark = 0;

    // Splits a code into the id and the kind.
    void setCode(std::int64_t code);
    // Stores as much of the text as fits.
    void setText(std::string_view text);
};

struct WordsRun {
    VLEngine::VLString text;
    engine::Color color;
};

struct LinkRun {
    VLEngine::VLString label;  // may be empty
    engine::Color color;
    stringObj link;
    VLEngine::VLString address = {};  // of a page on the web; empty for other links
};

struct IconRun {
    std::vector<VLEngine::VLString> numbers;  // at least one
};

struct VipRun {
    int level;
    bool inChannelLine;
};

using RichRun = std::variant<WordsRun, LinkRun, IconRun, VipRun>;

struct RichTextRules {
    // Separates a speaker from what is said.
    std::string_view colon = {};
    // A speaker who isn't shown.
    std::string_view systemName = {};
    // For the links of speakers and things: where the chat window finds the line.
    int copyMark = 0;
    // Whether a text may have links with data, channel lines and badges.
    bool chatForms = true;
};

// Returns the runs in reading order. Any text can be read; what fits no form is shown as it stands.
std::vector<RichRun> readRichText(std::string_view text, const RichTextRules& rules);

// Returns the colour that "*" and this number select. Numbers beyond the table wrap around.
engine::Color richTextColor(std::int64_t number);
