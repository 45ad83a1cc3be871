/*
 * Shows awards in a box of pages. init makes the window with its title, and setData then fills one
 * table for each page and ties a page hint to the box. init has to come first, because setData
 * centres its parts by the window's size. Each call of setData adds another box and hint, so a
 * window takes one list.
 */
#include "Battle/Results/PassBattleRewardController.h"

#include "Battle/Hud/HudWidgets.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Protocol/BattleResultRecords.h"
#include "UI/Palette.h"
#include "VLImage.h"
#include "VLLabel.h"
#include "VLPageHint.h"
#include "VLTable.h"
#include "VLTableBox.h"

#include <algorithm>

using namespace VLEngine;

namespace {

constexpr int kMaxAwards = 20;
constexpr int kColumns = 2;
constexpr int kRows = 3;
constexpr int kAwardsPerPage = kColumns * kRows;
constexpr int kCellWidth = 140;
constexpr int kCellHeight = 60;

// Returns an empty page: first the counts, then the size of each column and row, then the refresh.
// setData asks for cells only after that.
VLTable* makePage() {
    VLTable* page = VLTable::table();
    page->setNumberOfColumns(kColumns);
    page->setNumberOfRows(kRows);
    for (int column = 0; column < kColumns; ++column) setNodeWidthForColumn(page, kCellWidth, column);
    for (int row = 0; row < kRows; ++row) setNodeHeightForRow(page, kCellHeight, row);
    page->reflashData();
    return page;
}

void fillCell(VLNode* cell, const st_AwardList::Award& award) {
    addLabel(cell, award.strName.c_str(), 12, {.position = {55, 20}, .anchor = kLowerLeft}, Palette::green());
    VLImage* frame = addImage(cell, "img/btn0390.png", {.position = {10, 5}, .anchor = kLowerLeft});
    // Filled by itemIconPath with the part of the picture that holds the icon.
    engine::Rect part;
    const VLString icon = itemIconPath(static_cast<int>(award.idIcon), part);
    // Without an icon the award still has its name and an empty frame.
    if (icon.isEmpty()) return;
    addWidget(frame, VLImage::imageWithFile(icon.c_str(), setRealRect(part)), {.position = middleOf(frame)});
}

}  // namespace

bool PassBattleRewardController::init() {
    constexpr engine::Size kSize{300, 230};
    if (!FrameWindow::init()) return false;
    setNodeContentSize(this, kSize);
    setNodePostion(this, screenSize().middle() - engine::Point{0, 5});
    addLabel(this, languageText("str0035"), 12,
             {.position = {kSize.width / 2, kSize.height - 10}, .anchor = kUpperMiddle});
    return true;
}

void PassBattleRewardController::setData(const st_AwardList& list) {
    // Two columns of 140 and three rows of 60 make 280 by 180 design units, which fits into the
    // window of 300 by 230.
    const engine::Size size = sizeInPoints({kColumns * kCellWidth, kRows * kCellHeight});
    VLTableBox* box =
        VLTableBox::boxWithWidthHeight(static_cast<unsigned>(size.width), static_cast<unsigned>(size.height));
    addWidget(this, box, {.position = middleOf(this)});

    const int count = std::min(static_cast<int>(list.stAward.size()), kMaxAwards);
    // Twenty awards give pages that start at 0, 6, 12 and 18, the last with two awards. An empty
    // list still makes one pass, so that the box has a page, and the inner loop then fills
    // nothing.
    for (int first = 0; first < std::max(count, 1); first += kAwardsPerPage) {
        VLTable* page = makePage();
        for (int i = 0; i < std::min(count - first, kAwardsPerPage); ++i)
            fillCell(page->cellForRowAndColumn(i / kColumns, i % kColumns), list.stAward[first + i]);
        box->addTable(page);
    }

    VLPageHint* hint = VLPageHint::hintWithType(EnumPgaeHintTypeHorizontal);
    if (hint) hint->setBoundPageScrollBox(box);
    addWidget(this, hint, {.position = {middleOf(this).x, 20}});
}
