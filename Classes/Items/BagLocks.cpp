/*
 * Works out how many pages a bag gets and which of them are veiled. Both functions rely on the
 * same page order: free and bought pages first, then two pages for levels, then six for VIP
 * levels. Cells are counted in pages of 16.
 */
#include "Items/BagLocks.h"

#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "MapObjects/Hero.h"
#include "UI/Build.h"
#include "UI/Palette.h"
#include "VLTableBox.h"

using namespace VLEngine;

namespace {

constexpr int kCellsPerPage = 16;
constexpr int kFreeCells = 32;
constexpr int kMinAddedPages = 8;
constexpr float kShadeMargin = 2;
constexpr int kLockZOrder = 1000;

// From the last page backwards.
struct VipPage {
    int vipLevel;
    const char* key;
};
constexpr VipPage kVipPages[] = {{12, "str3518"}, {10, "str3519"}, {7, "str3520"},
                                 {7, "str3520"},  {5, "str3521"},  {2, "str3522"}};

struct ShadedPart {
    int firstCell;
    int cellCount;
    int tag;
};
constexpr ShadedPart kWholePage{0, kCellsPerPage, 1000};
constexpr ShadedPart kTopHalf{0, kCellsPerPage / 2, 1100};
constexpr ShadedPart kBottomHalf{kCellsPerPage / 2, kCellsPerPage / 2, 1000};

// The levels in the table never rise, so this count is also the length of its locked beginning.
// VIP 7 gives 2, VIP 6 gives 4.
int lockedVipPageCount() {
    const int vipLevel = Hero::getSingleton()->getVipLevel();
    return static_cast<int>(
        std::ranges::count_if(kVipPages, [&](VipPage page) { return vipLevel < page.vipLevel; }));
}

int cellsForLevel(int level) {
    if (level >= 70) return 32;
    if (level >= 60) return 24;
    return level >= 50 ? 16 : 0;
}

void shade(VLNode* page, const ShadedPart& part, const char* key) {
    if (!page) return;
    const engine::Size pageSize = getNodeContentSize(page);
    const float rooms = static_cast<float>(part.cellCount) / kCellsPerPage;
    const engine::Size size{pageSize.width, (pageSize.height - 2 * kShadeMargin) * rooms};
    // Parts that reach the last cell sit at the bottom margin, the top half starts in the middle.
    // On a page 204 high each half is 100 high, starting at 2 and 102.
    const float bottom =
        part.firstCell + part.cellCount == kCellsPerPage ? kShadeMargin : pageSize.height / 2;
    VLNode* veil = VLNode::node();
    setNodeContentSize(veil, size);
    veil->setBackgroundColor({0, 0, 0, 190});
    addWidget(page, veil,
              {.position = {pageSize.width / 2, bottom}, .anchor = kLowerMiddle, .tag = part.tag});
    addLabel(veil, languageText(key), 15, {.position = size.middle(), .tag = 1}, Palette::yellow());
    for (int tag = part.firstCell; tag < part.firstCell + part.cellCount; ++tag)
        if (VLNode* cell = page->getChildByTag(tag))
            addImage(cell, "img/new00259.png", {.position = middleOf(cell), .zOrder = kLockZOrder});
}

}  // namespace

// Cells that come from VIP and levels are subtracted, as their pages are already among the 8. VIP
// 5 at level 60 with a grid level of 120 leaves 120 - 32 - 24 - 32 = 32 bought cells, thus 10
// pages.
int addedBagPageCount() {
    const Hero* hero = Hero::getSingleton();
    const int vipCells = (static_cast<int>(std::size(kVipPages)) - lockedVipPageCount()) * kCellsPerPage;
    const int boughtCells = hero->getGridLevel() - vipCells - cellsForLevel(hero->getLeval()) - kFreeCells;
    return kMinAddedPages + std::max(boughtCells, 0) / kCellsPerPage;
}

// Walks back from the last page. With 10 pages and VIP 5, tags 9 to 6 are veiled, and the level
// pages are 5 and 4.
void shadeLockedBagPages(VLTableBox& pages) {
    int index = pages.getPageCount();
    for (const VipPage& page : std::span(kVipPages).first(static_cast<std::size_t>(lockedVipPageCount())))
        shade(pages.getChildByTag(--index), kWholePage, page.key);

    const int level = Hero::getSingleton()->getLeval();
    VLNode* last = pages.getChildByTag(index - 1);
    if (!last) return;
    if (level < 70) shade(last, kBottomHalf, "str3047");
    if (level < 60) shade(last, kTopHalf, "str3046");
    if (level >= 50) return;
    VLNode* beforeLast = pages.getChildByTag(index - 2);
    shade(beforeLast, kBottomHalf, "str3045");
    // A grid level of 40 leaves 8 after full pages, so the top half counts as owned. 48 leaves 0,
    // and it is veiled.
    const bool ownsTopHalf = Hero::getSingleton()->getGridLevel() % kCellsPerPage == kTopHalf.cellCount;
    if (!ownsTopHalf) shade(beforeLast, kTopHalf, "str3523");
}
