/*
 * Moves two pages with help tips to the left across the screen, one following the other. A page
 * that has left the screen jumps back to the right side and gets a new random tip, so the two are
 * enough for an endless row. pickTip draws from the page's own range of tips, and changePicture
 * then builds one of two layouts, chosen by the tip's photoid. A button of the screen's size lies
 * behind the pages, and update does nothing while isPaused_ is set.
 */
#include "Update/LoginBgNode.h"

#include "Core/Clocks.h"
#include "Core/FormatText.h"
#include "Data/TableParser.h"
#include "DesignUnits.h"
#include "Protocol/IdRange.h"
#include "UI/Palette.h"
#include "UI/Panels.h"
#include "VLTextBox.h"

#include <algorithm>
#include <cstdio>

using namespace VLEngine;

namespace {

constexpr int kPauseButtonTag = 999;
constexpr int kPageTags[] = {100, 200};
constexpr float kPointsPerFrame = 2;

// A tip whose photoid lies in this range gets the layout with the large picture, and any other the
// one with the icon.
constexpr IdRange kStoryPictures{1'000'000, 9'999'999};
// These icons start 4 units further to the left than the others, at 13 instead of 17.
constexpr int kWideIcons[] = {5002, 5003, 5005, 5007, 5008, 5009, 5011, 5012,
                              5014, 5016, 5018, 5019, 5020, 5021, 5033, 5034};

VLNode* addFrame(VLNode* parent, engine::Size size, int type, const Placement& placement) {
    VLNode* frame = makeFramedPanel(size, type);
    addWidget(parent, frame, placement);
    return frame;
}

void addTipText(VLNode* parent, const stuHelp& tip, int width, int height, float top) {
    VLTextBox* box = getBoxWithWidthHeight(width, height);
    box->setText(tip.text.c_str());
    addWidget(parent, box, {.position = {13, top}, .anchor = kUpperLeft, .tag = 800});
}

void buildPictureTip(VLNode* page, const stuHelp& tip) {
    const VLString picture = formatText("PlotPhoto/%d.pn", tip.photoid);
    // changePicture has cleared the page by now, so it stays empty when the picture is missing.
    if (!uiImagePath(picture.c_str())) return;
    constexpr engine::Size kSize{345, 170};
    VLNode* frame = addFrame(page, kSize, EnumFrameTypeLine,
                             {.position = screenSize().middle() + engine::Point{0, 37}, .tag = 2});

    // Both inner panels are placed from the frame's middle, 172.5: the left one at 75.5 and the
    // right one at 235.5.
    VLNode* left = addFrame(frame, {130, 150}, EnumFrameTypeTip3,
                            {.position = kSize.middle() - engine::Point{97, 0}, .tag = 10048});
    addImage(left, picture.c_str(), {.position = {65, 8}, .anchor = kLowerMiddle, .tag = 10});

    VLNode* right = addFrame(frame, {200, 150}, EnumFrameTypeTip3,
                             {.position = kSize.middle() + engine::Point{63, 0}, .tag = 10049});
    addLabel(right, tip.name.c_str(), 15, {.position = {13, 130}, .anchor = kMiddleLeft, .tag = 11},
             Palette::orange());
    addTipText(right, tip, 170, 105, 115);
}

void buildIconTip(VLNode* page, const stuHelp& tip) {
    constexpr engine::Size kSize{337, 141};
    VLNode* frame = addFrame(
        page, kSize, EnumFrameTypeLine,
        {.position = screenSize().middle() - engine::Point{0, 48}, .anchor = kLowerMiddle, .tag = 2});
    if (VLImage* logo = addImage(frame, "imgBK/img2073.pn",
                                 {.position = {kSize.width / 2, 110}, .anchor = kLowerMiddle, .tag = 3}))
        logo->setScale(0.7F);

    VLButton* icon = VLButton::button();
    setNodeContentSize(icon, {35, 40});
    // Unlike the large picture, a missing icon leaves only its button blank; the text is still
    // shown.
    if (const char* file = uiImagePath(formatText("MainInterfaceImg/%d.pn", tip.photoid).c_str()))
        icon->setTitle(file);
    const float left = std::ranges::count(kWideIcons, tip.photoid) > 0 ? 13 : 17;
    addWidget(frame, icon, {.position = {left, 42.5F}, .anchor = kLowerLeft, .tag = 5});

    VLNode* right = addFrame(frame, {268, 105}, EnumFrameTypeTip3,
                             {.position = {62, 9.5F}, .anchor = kLowerLeft, .tag = 4});
    addTipText(right, tip, 240, 70, 94);
}

}  // namespace

bool LoginBgNode::init() {
    if (!VLNode::init()) return false;
    // Seeded by the clock, so that the tips differ from one start to the next.
    random_.seed(currentTimeInSecond());
    VLButton* pause = VLButton::button();
    setNodeContentSize(pause, screenSize());
    pause->setSelectorOnButtonClicked({this, &LoginBgNode::onPauseBtnClick});
    addWidget(this, pause, {.position = screenSize().middle(), .tag = kPauseButtonTag});

    for (std::size_t page = 0; page < pages_.size(); ++page) {
        pages_[page] = VLNode::node();
        // Page 0 starts on the screen, and page 1 one width to the right of it.
        const engine::Point position{screenSize().width * static_cast<float>(page), 0};
        addWidget(this, pages_[page], {.position = position, .anchor = kLowerLeft, .tag = kPageTags[page]});
        changePicture(page);
    }
    return true;
}

std::optional<stuHelp> LoginBgNode::pickTip(std::size_t page) {
    const TableParser* tables = TableParser::getSingleton();
    // Each range starts out empty, from 1 to 0, and stays so unless the text of tip 0 fills it in.
    int first[2] = {1, 1};
    int last[2] = {0, 0};
    // The text "1-20 21-40" lets page 0 choose from tips 1 to 20 and page 1 from 21 to 40, both
    // ends included. With "1-20" alone, page 1 gets no tip.
    std::sscanf(tables->getHelp(0).text.c_str(), "%d-%d %d-%d", &first[0], &last[0], &first[1], &last[1]);
    if (first[page] > last[page]) return std::nullopt;
    return tables->getHelp(
        static_cast<unsigned>(std::uniform_int_distribution(first[page], last[page])(random_)));
}

void LoginBgNode::changePicture(std::size_t page) {
    const auto tip = pickTip(page);
    // Checked before the page is cleared, so without a new tip the old one stays.
    if (!tip) return;
    pages_[page]->removeAllChildrenWithCleanup(true);
    if (kStoryPictures.contains(tip->photoid))
        buildPictureTip(pages_[page], *tip);
    else
        buildIconTip(pages_[page], *tip);
}

void LoginBgNode::update(float /*seconds*/) {
    if (isPaused_) return;
    const float width = getContentSize().width;
    for (std::size_t page = 0; page < pages_.size(); ++page) {
        // With a width of 480, page 0 reaches -480 after 240 frames, just when page 1 fills the
        // screen at 0. The next call puts page 0 at 480.
        if (pages_[page]->getPosition().x > -width) continue;
        pages_[page]->setPosition(width, 0);
        // Returning here skips the movement of both pages for this frame; moving just one of them
        // would change the distance between them.
        return changePicture(page);
    }
    for (const auto& page : pages_) page->setPosition(page->getPosition().x - kPointsPerFrame, 0);
}
