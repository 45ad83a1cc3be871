/*
 * Lays a text out as one row of labels and buttons. ParserForNode passes the runs in reading order
 * to a single RowLayout, whose pen and size carry over from one run to the next. Words and links
 * move both by their width, while the two kinds of badges are placed by rules of their own.
 */
#include "DesignUnits.h"
#include "ScriptSupport/ScriptContent.h"
#include "ScriptSupport/ScriptEventListener.h"
#include "UI/Build.h"
#include "UI/TextParser.h"
#include "VLButton.h"
#include "VLDragNode.h"
#include "VLLabel.h"

#include <algorithm>

using engine::Point;
using engine::Size;
using VLEngine::VLButton;

namespace {

constexpr float kBadgeTouchScale = 1.5F;

// Turns each run into a label or a button of a row. Sizes are in points.
class RowLayout {
public:
    RowLayout(VLEngine::VLDragNode& row, int fontSize)
        : row_(row), fontSize_(getFontSize(static_cast<float>(fontSize))) {
        row_.setContentSize(size_);
    }

    void operator()(const WordsRun& words) {
        auto* label =
            VLEngine::VLLabel::labelWithStringFont(words.text.c_str(), getDefaultFontName(), fontSize_);
        if (!label) return;
        label->setColor(words.color);
        append(label);
    }

    void operator()(const LinkRun& run) {
        VLButton* button = newButton();
        button->setTitle(run.label.c_str(), getDefaultFontName(), fontSize_, run.color);
        setScriptRecord(*button, run.link);
        append(button);
    }

    void operator()(const IconRun& badge) {
        // The second number picks the badge, and for "1" the first is the title: (57,1) gives the
        // badge of title 57. Any other second number shows nothing.
        if (badge.numbers.size() < 2) return;
        if (badge.numbers[1] == "0") addBadgeOfAllTitles();
        if (badge.numbers[1] == "1") addBadgeOfTitle(badge.numbers[0].toInt());
    }

    void operator()(const VipRun&) const {}  // rows are read without them

private:
    static VLButton* newButton() {
        VLButton* button = VLButton::button();
        button->setSelectorOnButtonClicked(
            {ScriptEventListener::getSingleton(), &ScriptEventListener::onParserBtnClick});
        return button;
    }

    // Returns null when the badge's image is missing.
    static VLButton* newBadge(const char* picture, int tag) {
        const char* file = uiImagePath(picture);
        if (!file) return nullptr;
        VLButton* badge = newButton();
        badge->setTitle(file);
        badge->setTouchRectScale(kBadgeTouchScale, kBadgeTouchScale);
        badge->setTag(tag);
        return badge;
    }

    // At a scale of 1 the pen starts at 4 and the row's width at 10: a label 30 wide goes to 4,
    // the pen moves to 34 and the row widens to 40, which keeps 6 free at the end.
    void append(VLEngine::VLNode* item) {
        const float width = item->getContentSize().width;
        item->setPosition(pen_);
        pen_.x += width;
        row_.addChild(item);
        widen(width);
    }

    void widen(float width) {
        size_.width += width;
        row_.setContentSize(size_);
    }

    void addBadgeOfAllTitles() {
        VLButton* badge = newBadge("img/img8031.png", ScriptEventListener::kAllTitlesTag);
        if (!badge) return;
        append(badge);
        // Overrides the place from append(), which has already counted the badge in size_. At a
        // scale of 1, a row that is now 60 wide still has its badge at 100.
        badge->setPosition(std::max(size_.width, 100 * scale_.x), pen_.y - scale_.y);
    }

    void addBadgeOfTitle(int title) {
        VLButton* badge = newBadge("img/img8039.png", ScriptEventListener::kTitleTag);
        if (!badge) return;
        setScriptRecord(*badge, title);
        pen_.x += badge->getContentSize().width;
        row_.addChild(badge);
        // The row grows by 3 units, not by the badge's width, and the badge then goes to the new
        // right edge.
        widen(3 * scale_.x);
        badge->setPosition(size_.width, pen_.y);
    }

    VLEngine::VLDragNode& row_;
    const float fontSize_;  // pixels
    // Must stand before pen_ and size_, whose initial values use it: members are initialised in
    // the order of declaration.
    const Point scale_ = uiScale();
    Point pen_{4 * scale_.x, 0};
    Size size_{10 * scale_.x, 14 * scale_.y};
};

}  // namespace

void TextParser::ParserForNode(VLEngine::VLDragNode* row, const char* text, int fontSize) {
    if (!row || !text) return;
    RowLayout layout(*row, fontSize);
    for (const RichRun& run : read(text, false)) std::visit(layout, run);
}
