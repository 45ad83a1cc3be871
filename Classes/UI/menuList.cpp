/*
 * Lays out a list of texts as buttons on a framed panel, in one column or several, and reports the
 * one that is pressed. init makes the empty panel, and one call of createMenu must follow: it
 * sizes window and panel by the number of rows, adds title and entries, and only then puts the
 * menu on the running screen. An entry's index travels as its button's tag, and its text is read
 * back from the label inside the button.
 */
#include "UI/menuList.h"

#include "Core/SceneFunctions.h"
#include "DelegateCall.h"
#include "DesignUnits.h"
#include "UI/Build.h"
#include "UI/FittingText.h"
#include "VLButton.h"
#include "VLDragNode.h"
#include "VLImage.h"
#include "VLLabel.h"
#include "engine/Director.h"

using engine::Point;
using engine::Size;
using VLEngine::VLButton;
using VLEngine::VLDragNode;
using VLEngine::VLImage;
using VLEngine::VLLabel;
using VLEngine::VLString;

namespace {

constexpr int kMenuTag = 5920;
constexpr int kPanelTag = 1;
// May equal kPanelTag, because a tag is looked up among the children of one parent: the panel is a
// child of the window, and the text is a child of an entry's button.
constexpr int kTextTag = 1;

// Design units. The panel with the entries is shifted to the left of the window, whose close button then
// stands beside it.
constexpr Point kPanelPlace{-39, -10};
constexpr float kPanelMargin = 10;
constexpr Size kEntrySize{90, 30};
constexpr float kRowHeight = 34;
constexpr float kColumnWidth = 110;
constexpr float kSingleColumnWidth = 130;
constexpr float kHeightWithoutEntries = 75;
// The first entry's place, from the window's upper edge and the panel's left one: its middle in a single
// column, and its lower left corner in several.
constexpr float kSingleColumnDrop = 51;
constexpr float kColumnsDrop = 77;
constexpr float kColumnsLeft = 15;
constexpr float kTitleDrop = 25;
constexpr float kUnderlineDrop = 16;  // from the title's middle; any lower, a single column would cover it
constexpr float kFontSize = 15;

VLLabel* addFittingLabel(VLEngine::VLNode* parent, const char* text, Point center, float width) {
    VLLabel* label =
        VLLabel::labelWithStringFont(text, getDefaultFontName(), fittingFontSize(text, kFontSize, width));
    addWidget(parent, label, {.position = center});
    return label;
}

// Five entries in two columns need three rows, which makes the menu 2 * 110 = 220 wide and 75 + 3
// * 30 = 165 high.
Size menuSize(int entries, int columns) {
    const int rows = entries / columns + (entries % columns == 0 ? 0 : 1);
    const float width = columns == 1 ? kSingleColumnWidth : kColumnWidth * static_cast<float>(columns);
    return {width, kHeightWithoutEntries + kEntrySize.height * static_cast<float>(rows)};
}

}  // namespace

bool menuList::init() {
    if (!VLWindow::init()) return false;
    setTag(kMenuTag);
    const Size screen = engine::director()->windowSize();
    setAnchorPoint(kCenterAnchor);
    // Subtracting the panel's negative x moves the window to the right by as much as the panel
    // stands to the left in it, so the two shifts cancel out.
    setPosition(screen.width / 2 - setPoint(kPanelPlace).x, screen.height / 2);
    setFrameVisibled(false);

    VLDragNode* panel = VLDragNode::node();
    panel->setFrameType(VLEngine::EnumFrameTypeLine);
    panel->setFrameVisibled(true);
    setNodePostion(panel, kPanelPlace);
    panel_ = panel;
    addChild(panel_, 0, kPanelTag);
    return true;
}

void menuList::createMenu(const char* title, int columns, const char* entries, int buttonType) {
    std::vector<VLString> all;
    for (const auto& [number, entry] : VLString(entries).split("_")) all.push_back(entry);
    createMenu(all, columns, title, buttonType);
}

void menuList::createMenu(const std::vector<VLString>& entries, int columns, const char* title,
                          int buttonType) {
    // The entries are divided by the number of columns, so 0 must not get any further.
    if (columns < 1) return;
    const Size size = menuSize(static_cast<int>(entries.size()), columns);
    setNodeContentSize(this, size);
    const Size panel{size.width + kPanelMargin, size.height + kPanelMargin};
    setNodeContentSize(panel_, panel);
    if (title) addTitle(title);

    // With five entries in two columns, the first stands at {15, 165 - 77 = 88}. Entry 3 is in row
    // 1 and column 1, so it stands at {15 + 110, 88 - 34} = {125, 54}.
    const Point first = columns == 1 ? Point{panel.width / 2, size.height - kSingleColumnDrop}
                                     : Point{kColumnsLeft, size.height - kColumnsDrop};
    for (int i = 0; i < static_cast<int>(entries.size()); ++i) {
        const int row = i / columns;
        const Point step{kColumnWidth * static_cast<float>(i % columns),
                         -kRowHeight * static_cast<float>(row)};
        addEntry(entries[static_cast<std::size_t>(i)],
                 {.position = first + step, .anchor = columns == 1 ? kCenterAnchor : kLowerLeft, .tag = i},
                 buttonType);
    }
    if (VLEngine::VLNode* screen = runningUINode()) screen->addChild(this);
}

void menuList::addTitle(const char* text) {
    const Size panel = getNodeContentSize(panel_);
    VLLabel* title = addFittingLabel(panel_, text, {panel.width / 2, panel.height - kTitleDrop}, panel.width);
    VLImage* line = VLImage::imageWithFile(uiImagePath("img/img0015.png"));
    // The title stays, only without its line.
    if (!line) return;
    line->setScale(2, 1);
    line->setAnchorPoint(kCenterAnchor);
    setNodePostion(line, middleOf(title) - Point{0, kUnderlineDrop});
    title->addChild(line);
}

void menuList::addEntry(const VLString& text, const Placement& placement, int buttonType) {
    VLButton* button = VLButton::button(buttonType);
    setNodeContentSize(button, kEntrySize);
    button->setSelectorOnButtonClicked({this, &menuList::onMenuClikced});
    addWidget(panel_, button, placement);

    constexpr float kEdges = 6;
    // The text is fitted to 90 - 6 = 84 units. The tag lets onMenuClikced find the label again.
    addFittingLabel(button, text.c_str(), kEntrySize.middle(), kEntrySize.width - kEdges)->setTag(kTextTag);
}

void menuList::onMenuClikced(VLNode* button) {
    const int index = button->getTag();
    const auto* label = childOf<VLLabel>(button, kTextTag);
    VLEngine::tell(delegate_, &StringListDelegate::onStringListSelected, this, index,
                   label ? label->getText() : "");
    // Only a native callback needs the number here; otherwise the menu keeps kMenuTag. The
    // delegate has been called before this and still sees the old tag.
    if (chosen_.native()) setTag(index);
    chosen_(this, index);
    // Everyone who is told gets this menu, so it may leave the screen only after the last of them.
    removeSelfFromParentAndCleanup();
}
