/*
 * Turns a single marked-up line into a panel with icons and coloured words. LineReader cuts the
 * line into runs of items, colours and texts, in the order in which they stand. getLineNode()
 * walks through these runs, keeps the current colour between them and hands each widget to Line,
 * which puts it to the right of the ones before. Colours add no widget; they only affect the texts
 * after them.
 */
#include "Core/TextFunctions.h"
#include "Core/Upcalls.h"
#include "DesignUnits.h"
#include "UI/Palette.h"
#include "UI/ParsedNode.h"
#include "VLImage.h"
#include "VLLabel.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstddef>
#include <utility>

using engine::Color;
using engine::Size;
using VLEngine::VLDragNode;
using VLEngine::VLString;

namespace {

constexpr std::size_t kNone = std::string_view::npos;

// Single lines use the colours of windows, most of which differ a little from those of richTextColor().
constexpr std::array kColors{Palette::white(),       Palette::black(),   Palette::red(),
                             Palette::green(),       Palette::skyBlue(), Palette::orange(),
                             Palette::yellow(),      Palette::purple(),  Palette::deepBlue(),
                             Palette::lightYellow(), Palette::gray()};

// Reads one line once: read() moves its runs out. The line is only viewed, so its characters must
// outlive the reader. "#(1001)ab*2cd" gives the item 1001 at 0 with length 7, the text "ab" at 7,
// the colour 2 at 9 with length 2 and the text "cd" at 11.
class LineReader {
public:
    explicit LineReader(std::string_view line) : line_(line) {}

    std::vector<ItemData> read() {
        std::size_t start = 0;
        for (std::size_t mark; (mark = line_.find("#(", start)) != kNone;) {
            // A line that starts with an icon gets no text run in front of it.
            if (mark > 0) addText(start, mark);
            const std::size_t end = line_.find(')', mark);
            // An icon without its closing bracket ends the reading: the runs so far are kept, and
            // the line is dropped from the "#(" on.
            if (end == kNone) return std::move(runs_);
            add(ItemData::kItem, mark, end + 1, VLString(line_.substr(mark + 2, end - mark - 2)).toInt());
            start = end + 1;
        }
        addText(start, line_.size());
        return std::move(runs_);
    }

private:
    // Start and end are byte offsets in the line, the end being exclusive. Only texts carry their
    // characters; items and colours carry a value.
    void add(ItemData::Kind kind, std::size_t start, std::size_t end, int value = 0) {
        runs_.push_back({.kind = kind,
                         .start = static_cast<int>(start),
                         .length = static_cast<int>(end - start),
                         .value = value,
                         .text = kind == ItemData::kText ? line_.substr(start, end - start) : ""});
    }

    // "*2" among the words starts a colour.
    void addText(std::size_t start, std::size_t end) {
        // kNone is the largest std::size_t, so the smaller of the two is the end when no "*"
        // follows.
        std::size_t mark = std::min(line_.find('*', start), end);
        // Adds no empty text before a leading "*", but does add one for an empty range, such as
        // the end of a line that closes with an icon.
        if (mark > start || mark == end) add(ItemData::kText, start, mark);
        while (mark < end) {
            const std::size_t words = endOfColor(mark, end);
            add(ItemData::kColor, mark, words, VLString(line_.substr(mark + 1, words - mark - 1)).toInt());
            mark = std::min(line_.find('*', words), end);
            // Each colour is followed by a text run, even an empty one, as between the two marks
            // of "*2*3".
            add(ItemData::kText, words, mark);
        }
    }

    // A Chinese character after the "*" selects nothing, and stays.
    std::size_t endOfColor(std::size_t mark, std::size_t end) const {
        const std::string_view next = line_.substr(mark + 1, end - mark - 1);
        // Gives the offset where the words start: two after the "*" when a one-byte character
        // follows, which is then taken for the colour, otherwise one after it.
        return mark + 1 + (!next.empty() && firstCharacter(next).size() == 1 ? 1 : 0);
    }

    std::string_view line_;
    std::vector<ItemData> runs_;
};

// Puts widgets side by side on one panel. Sizes are in design units.
class Line {
public:
    Line() { setNodeContentSize(node_, size_); }

    // The panel gets a margin after the item.
    void append(VLEngine::VLNode* item, float margin) {
        const Size itemSize = getNodeContentSize(item);
        setNodePostion(item, {size_.width, 0});
        size_.width += itemSize.width;
        size_.height = std::max(size_.height, itemSize.height);
        // size_ leaves the margin out, so margins don't add up and the next item starts right at
        // the end of this one. An icon of 16 by 16 without a margin and then words of 24 by 14
        // with a margin of 2 make a panel of 42 by 18.
        setNodeContentSize(node_, {size_.width + margin, size_.height + margin});
        constexpr int kZOrder = 100;
        node_->addChild(item, kZOrder);
    }

    VLDragNode* node() const { return node_; }

private:
    VLDragNode* node_ = VLDragNode::node();
    Size size_;
};

VLEngine::VLImage* itemIcon(int itemType) {
    engine::Rect part;
    const VLString icon = itemIconPath(itemType, part);
    // An empty path means that there is no icon for this type; getLineNode() then goes on without
    // leaving a gap.
    return icon.isEmpty() ? nullptr : VLEngine::VLImage::imageWithFile(icon.c_str(), setRealRect(part));
}

VLEngine::VLLabel* wordsOf(const VLString& text, Color color) {
    constexpr float kFontSize = 12;
    auto* label = VLEngine::VLLabel::labelWithStringFont(text.c_str(), getDefaultFontName(),
                                                         std::trunc(getFontSize(kFontSize)));
    label->setColor(color);
    return label;
}

}  // namespace

std::vector<ItemData> ParsedNode::getLineTextParser(std::string_view text) {
    return LineReader(text).read();
}

VLDragNode* ParsedNode::getLineNode(const char* text) {
    if (!text || !*text) return nullptr;
    constexpr float kTextMargin = 2;
    Line line;
    // Holds until the next colour run, also across icons. "*2" picks entry 2 of kColors, which is
    // red.
    Color color = Palette::white();
    for (const ItemData& run : getLineTextParser(text)) {
        switch (run.kind) {
            case ItemData::kItem:
                if (auto* icon = itemIcon(run.value)) line.append(icon, 0);
                break;
            case ItemData::kColor:
                color = kColors[static_cast<std::size_t>(run.value)];  // a single digit
                break;
            case ItemData::kText:
                line.append(wordsOf(run.text, color), kTextMargin);
                break;
        }
    }
    return line.node();
}
