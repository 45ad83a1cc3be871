/*
 * Turns marked-up text into a list of runs: words, icons, VIP badges and links. Reader splits the
 * text at "*" and sends each segment one of two ways: with a "#" in it, it is read as icons and
 * words, otherwise it is split at "|" and each piece is tried as a link, a chat line or a speaker
 * before it counts as plain words. The current colour is shared by all these steps and carries
 * over from segment to segment, so the segments must be read in order. The rules passed in decide
 * which chat forms are recognised.
 */
#include "UI/RichText.h"

#include "Core/TextFunctions.h"

#include <algorithm>
#include <array>
#include <cstddef>
#include <optional>
#include <utility>

using engine::Color;
using VLEngine::numberIn;
using VLEngine::VLString;

namespace {

constexpr std::array<Color, 11> kColors{{{255, 255, 255},
                                         {0, 0, 0},
                                         {255, 0, 0},
                                         {0, 255, 0},
                                         {0, 255, 252},
                                         {255, 113, 8},
                                         {255, 255, 0},
                                         {255, 0, 192},
                                         {0, 60, 255},
                                         {252, 255, 180},
                                         {168, 168, 168}}};
// The eleventh colour, which no single digit reaches; readSinglePiece() picks it for an "a".
constexpr int kGrey = 10;

// The value of a data link's nParam1 with which the link carries an address.
constexpr std::int64_t kWebPage = 21;

// How many pieces of a group each form takes up, the one with the name included.
constexpr std::size_t kDataLinkPieces = 5;
constexpr std::size_t kShortLinkPieces = 3;

constexpr std::size_t kNone = std::string_view::npos;

bool has(std::string_view text, char mark) {
    return text.find(mark) != kNone;
}

bool isDigit(char c) {
    return c >= '0' && c <= '9';
}

// Holds the numbers in brackets and the text after them, as in "(7,12)Go".
struct NumberList {
    std::vector<VLString> numbers;
    std::string_view after;
};

std::optional<NumberList> numberListIn(std::string_view piece) {
    const std::size_t start = piece.find('(');
    const std::size_t end = piece.find(')');
    // Both brackets are the first of their kind, so a ")" in front of the "(" makes the piece no
    // list.
    if (start == kNone || end == kNone || end < start) return std::nullopt;
    NumberList list{.numbers = {}, .after = piece.substr(end + 1)};
    for (const std::string_view number : splitText(piece.substr(start + 1, end - start - 1), ","))
        list.numbers.emplace_back(number);
    return list;
}

// Holds the parts of a line such as "Ann+2+:hello". The VIP level counts only between two "+".
struct SpokenLine {
    int vipLevel = 0;
    std::string_view speaker;
    std::string_view words = {};
};

// "Ann+2+:hello" gives the speaker "Ann", level 2 and the words ":hello". With a single "+", what
// follows it is all words and the level stays 0; without one, the whole text is the speaker.
SpokenLine splitAtBadge(std::string_view text) {
    const std::size_t start = text.find('+');
    if (start == kNone) return {.speaker = text};
    const std::string_view speaker = text.substr(0, start);
    const std::string_view rest = text.substr(start + 1);
    const std::size_t end = rest.find('+');
    if (end == kNone) return {.speaker = speaker, .words = rest};
    return {
        .vipLevel = VLString(rest.substr(0, end)).toInt(), .speaker = speaker, .words = rest.substr(end + 1)};
}

// Reads one text: read() moves the runs out at the end. The rules are held by reference and must
// outlive the reader.
class Reader {
public:
    explicit Reader(const RichTextRules& rules) : rules_(rules) {}

    std::vector<RichRun> read(std::string_view text) {
        // What stands before the first "*" has no colour in front.
        bool isMarked = text.starts_with('*');
        for (const std::string_view segment : splitText(text, "*")) {
            // A digit alone between two marks, as in "*2*", only changes the colour. Without a "*"
            // in front, the digit is text.
            if (isMarked && segment.size() == 1 && isDigit(segment.front()))
                color_ = richTextColor(numberIn(segment));
            else if (has(segment, '#'))
                readIconGroup(segment, isMarked);
            else
                readGroup(segment, isMarked);
            isMarked = true;
        }
        return std::move(runs_);
    }

private:
    using Pieces = std::vector<std::string_view>;

    void readIconGroup(std::string_view segment, bool isMarked);
    void readWordsBeforeIcons(std::string_view words, bool isMarked);
    void readIcon(std::string_view piece);

    void readGroup(std::string_view segment, bool isMarked);
    // Gives how many pieces of the group it has used.
    std::size_t readPiece(std::string_view piece, const Pieces& group, bool isMarked);
    // Both link readers index the group up to the last piece of their form, so readPiece() checks
    // its size before it calls them.
    void readDataLink(std::string_view name, std::string_view rest, const Pieces& group);
    void readShortLink(std::string_view name, std::string_view rest, const Pieces& group);
    bool readChannelLine(std::string_view piece);
    void readSpeaker(std::string_view name, std::string_view rest);
    void readSinglePiece(std::string_view piece, bool isMarked);
    void readScriptLink(const NumberList& list);

    void addWords(std::string_view text) {
        if (!text.empty()) runs_.emplace_back(WordsRun{.text = text, .color = color_});
    }
    // Level 0 stands for no badge and adds nothing.
    void addVip(int level, bool inChannelLine) {
        if (level != 0) runs_.emplace_back(VipRun{.level = level, .inChannelLine = inChannelLine});
    }

    const RichTextRules& rules_;
    Color color_ = kColors[0];
    std::vector<RichRun> runs_;
};

void Reader::readIconGroup(std::string_view segment, bool isMarked) {
    bool isBeforeIcons = !segment.starts_with('#');
    for (const std::string_view piece : splitText(segment, "#")) {
        // True for the first piece at most, and only if the segment doesn't start with "#". In
        // "*2#(10003,0)you" the piece "2" sets the colour, and "(10003,0)you" then gives an icon
        // and the word "you" in that colour.
        if (std::exchange(isBeforeIcons, false))
            readWordsBeforeIcons(piece, isMarked);
        else if (piece == "(" || piece == " ")
            continue;
        else if (piece.size() == 1)
            color_ = richTextColor(numberIn(piece));
        else
            readIcon(piece);
    }
}

// Here every ASCII character after the "*" is taken for a colour, also one that selects none.
void Reader::readWordsBeforeIcons(std::string_view words, bool isMarked) {
    // A first character of several bytes can't be a colour, so the words stay whole.
    if (!isMarked || firstCharacter(words).size() > 1) return addWords(words);
    // front() needs a character. There is one, because the caller comes here only for a segment
    // that has a "#" but doesn't start with it.
    if (words.front() == '(' || words == " ") return;
    color_ = richTextColor(numberIn(words.substr(0, 1)));
    addWords(words.substr(1));
}

// Reads an icon and the words after it, as in "(10003,0)you".
void Reader::readIcon(std::string_view piece) {
    if (auto list = numberListIn(piece)) {
        if (!list->numbers.empty()) runs_.emplace_back(IconRun{.numbers = std::move(list->numbers)});
        // The words are a view into the piece, so moving the numbers out above doesn't touch them.
        addWords(list->after);
    } else if (has(piece, ')') && !has(piece, '(')) {
        // A closing bracket alone is taken for the end of a broken list, and only what follows it
        // is shown. An opening one alone leaves the piece as it is.
        addWords(piece.substr(piece.find(')') + 1));
    } else {
        addWords(piece);
    }
}

void Reader::readGroup(std::string_view segment, bool isMarked) {
    const Pieces group = splitText(segment, "|");
    // A link takes up several pieces at once. One that stands late in the group can push i past
    // the end, which ends the loop too.
    for (std::size_t i = 0; i < group.size();) i += readPiece(group[i], group, isMarked);
}

std::size_t Reader::readPiece(std::string_view piece, const Pieces& group, bool isMarked) {
    const std::size_t plus = piece.find('+');
    // An empty colon would be found at 0 in every piece, so it is treated as absent, which turns
    // the speaker forms off.
    const std::size_t colon = rules_.colon.empty() ? kNone : piece.find(rules_.colon);
    if (plus != kNone) {
        const std::string_view name = piece.substr(0, plus);
        const std::string_view rest = piece.substr(plus + 1);
        // A link repeats its name after the "+". The name must not be empty, because any text
        // starts with an empty one.
        if (colon == kNone && rules_.chatForms && !name.empty() && rest.starts_with(name)) {
            if (group.size() >= kDataLinkPieces) {
                readDataLink(name, rest, group);
                return kDataLinkPieces;
            }
            // Reached with three or four pieces, since five or more were a data link. With fewer,
            // the piece falls through to the plain forms.
            if (group.size() >= kShortLinkPieces) {
                readShortLink(name, rest, group);
                return kShortLinkPieces;
            }
        }
        // The colon must follow the "+"; with one before it, the piece is read as ordinary text.
        if (colon != kNone && colon > plus) {
            if (!rules_.chatForms || !readChannelLine(piece)) readSpeaker(name, rest);
            return 1;
        }
    }
    if (group.size() == 1)
        readSinglePiece(piece, isMarked);
    else
        addWords(piece);
    return 1;
}

// Reads a link such as "Site+Site http://…|11|4|21|0": kind, colour, code and value stand in these places of
// the group, wherever the link itself stands.
void Reader::readDataLink(std::string_view name, std::string_view rest, const Pieces& group) {
    const std::int64_t code = numberIn(group[3]);
    stringObj link;
    link.nKind = static_cast<int>(numberIn(group[1]));
    link.nId = static_cast<int>(code / stringObj::kCodeBase);
    // The remainder goes to nParam1 and not to nKind, as it does in setCode(), because here the
    // kind has a place of its own in the group.
    link.nParam1 = code % stringObj::kCodeBase;
    link.nParam2 = numberIn(group[4]);
    link.nMark = rules_.copyMark;
    runs_.emplace_back(LinkRun{.label = name,
                               .color = richTextColor(numberIn(group[2])),
                               .link = link,
                               .address = link.nParam1 == kWebPage ? rest : std::string_view()});
}

// Reads a link with a kind and a colour only, as in "Ann+Ann's shop|7|4".
void Reader::readShortLink(std::string_view name, std::string_view rest, const Pieces& group) {
    stringObj link;
    link.nKind = static_cast<int>(numberIn(group[1]));
    // The link refers to the name, but shows what follows the "+": "Ann" is stored and "Ann's
    // shop" is the label.
    link.setText(name);
    link.nMark = rules_.copyMark;
    runs_.emplace_back(LinkRun{.label = rest, .color = richTextColor(numberIn(group[2])), .link = link});
}

// Reads a line such as "[World]Ann+2+:hello". Returns false when it names no channel.
bool Reader::readChannelLine(std::string_view piece) {
    const std::size_t end = piece.find(']');
    // The "]" must come before the first "+", otherwise the bracket belongs to the words. On false
    // nothing has been added yet, so the caller can still read the piece as a speaker.
    if (!piece.starts_with('[') || end == kNone || end > piece.find('+')) return false;
    if (end == 1) return true;  // "[]" hides the line
    const std::string_view channel = piece.substr(0, end + 1);
    const SpokenLine line = splitAtBadge(piece.substr(end + 1));
    addWords(channel);
    addVip(line.vipLevel, true);
    // Name and words become one run: the example above gives "[World]", a badge of level 2 and
    // "Ann:hello".
    addWords(std::string(line.speaker) + std::string(line.words));
    return true;
}

// Reads "Ann+Ann+2+:hello", or without a badge "Ann+Ann:hello". What doesn't repeat the name is the link as a
// whole.
void Reader::readSpeaker(std::string_view name, std::string_view rest) {
    std::string_view said = rest.starts_with(name) ? rest.substr(name.size()) : std::string_view();
    const std::string_view label = said.empty() ? rest : name;
    if (rules_.chatForms) {
        // For "Ann+Ann+2+:hello", said is "+2+:hello" here, which gives level 2. The badge is
        // added before the link and so stands in front of the name.
        addVip(splitAtBadge(said).vipLevel, false);
        // Cuts up to the last "+", which leaves ":hello". Without a "+", rfind() gives npos, and
        // adding 1 wraps to 0, so nothing is cut.
        said.remove_prefix(said.rfind('+') + 1);
    }
    // The system's name gets no link; of its lines only the words after the repeated name are
    // shown.
    if (!name.empty() && name != rules_.systemName) {
        stringObj link;
        link.nKind = stringObj::kSpeaker;
        link.setText(name);
        link.nMark = rules_.copyMark;
        runs_.emplace_back(LinkRun{.label = label, .color = color_, .link = link});
    }
    addWords(said);
}

void Reader::readSinglePiece(std::string_view piece, bool isMarked) {
    // In "*2Hello" the 2 is the colour and "Hello" remains. Without a "*" in front, the digit
    // stays in the text.
    if (isMarked && !piece.empty() && (isDigit(piece.front()) || piece.front() == 'a')) {
        color_ = piece.front() == 'a' ? kColors[kGrey] : richTextColor(numberIn(piece.substr(0, 1)));
        piece.remove_prefix(1);
    }
    // Brackets count only together with an "@", so that ordinary words may contain them.
    const auto list = has(piece, '@') ? numberListIn(piece) : std::nullopt;
    if (list)
        readScriptLink(*list);
    else if (has(piece, '@') && has(piece, '!'))
        addWords(piece.substr(piece.find('!') + 1));
    else
        addWords(piece);
}

// Reads a link such as "@(7,12,30,40)Go". With three numbers, the first one joins id and kind.
void Reader::readScriptLink(const NumberList& list) {
    // Only valid for an index below the size of the list, which each case of the switch
    // guarantees.
    const auto number = [&](std::size_t i) { return list.numbers[i].toInt64(); };
    stringObj link;
    switch (list.numbers.size()) {
        case 4:
            link.nId = static_cast<int>(number(0));
            link.nParam1 = number(1);
            link.nParam2 = number(2);
            link.nKind = static_cast<int>(number(3));
            break;
        case 3:
            link.setCode(number(0));
            link.nParam1 = number(1);
            link.nParam2 = number(2);
            break;
        case 1:
            link.nId = static_cast<int>(number(0));
            break;
        // Any other count still gives a link with its label, but none of the numbers are used.
        default:
            break;
    }
    runs_.emplace_back(LinkRun{.label = list.after, .color = color_, .link = link});
}

}  // namespace

// Takes apart a code made as id * kCodeBase + kind.
void stringObj::setCode(std::int64_t code) {
    nId = static_cast<int>(code / kCodeBase);
    nKind = static_cast<int>(code % kCodeBase);
}

void stringObj::setText(std::string_view text) {
    // Leaves room for the closing zero. Filling the whole array first also removes the rest of a
    // longer earlier text.
    const std::string_view fitting = VLEngine::cutText(text, sizeof szText - 1);
    std::ranges::fill(szText, '\0');
    std::ranges::copy(fitting, szText);
}

std::vector<RichRun> readRichText(std::string_view text, const RichTextRules& rules) {
    // A new reader for each text, so that no colour carries over from the last one: each starts
    // with entry 0.
    return Reader(rules).read(text);
}

Color richTextColor(std::int64_t number) {
    constexpr auto kCount = static_cast<std::int64_t>(kColors.size());
    // Wraps any number into the table. The remainder of a negative number is negative in C++,
    // hence the added count: 12 gives 1, and -1 gives 10.
    return kColors[static_cast<std::size_t>((number % kCount + kCount) % kCount)];
}
