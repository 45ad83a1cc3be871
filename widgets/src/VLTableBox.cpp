/*
 * Lays pages out from left to right, each one box width wide, and uses the tag as the link between
 * a page and its place. Adding gives the next free number; removing renumbers and shifts the later
 * pages, so that tags stay without gaps and match positions.
 */
#include "VLTableBox.h"

#include "VLTable.h"

#include <algorithm>

namespace VLEngine {

VLRuntimeClass VLTableBox::classVLTableBox("VLTableBox", sizeof(VLTableBox),
                                           &VLPageScrollBox::classVLPageScrollBox);

bool VLTableBox::initWithWidthHeight(unsigned width, unsigned height) {
    setScrollVertical(false);
    return VLPageScrollBox::initWithWidthHeight(width, height);
}

void VLTableBox::addTable(VLTable* table) {
    addPage(table);
}

void VLTableBox::addPage(VLNode* page) {
    if (!page) return;
    // Counted before addChild(), so the first page gets number 0 and position 0.
    const int index = getPageCount();
    page->setTag(index);
    page->setPosition(static_cast<float>(index) * storedContentSize().width, 0);
    addChild(page);
    fitContent();
}

void VLTableBox::fitContent() {
    const engine::Size box = storedContentSize();
    // An empty box still has the width of one page.
    setContentSize({static_cast<float>(std::max(getPageCount(), 1)) * box.width, box.height});
}

VLTable* VLTableBox::getTableByIndex(unsigned index) {
    return dynamic_cast<VLTable*>(getChildByTag(static_cast<int>(index)));
}

void VLTableBox::removeTable(VLTable* table) {
    if (!table) return;
    const auto index = static_cast<unsigned>(table->getTag());
    // A table from elsewhere may carry the same tag, so the page found must be this very table.
    if (getTableByIndex(index) == table) removeTableByIndex(index);
}

void VLTableBox::removeTableByIndex(unsigned index) {
    const engine::Ref<VLNode> removed = getChildByTag(static_cast<int>(index));
    if (!removed) return;
    // Not removeChild(): what the player has seen counts by place, not by table.
    removed->removeFromParentAndCleanup(true);
    // After page 1 of 0 to 3 goes, pages 2 and 3 become 1 and 2, each one width further left.
    for (const engine::Ref<engine::Object>& child : *getChildren()) {
        auto* page = static_cast<VLNode*>(child.get());
        if (page->getTag() <= static_cast<int>(index)) continue;
        page->setTag(page->getTag() - 1);
        page->setPosition(page->getPosition() - engine::Point{storedContentSize().width, 0});
    }
    fitContent();
}

}  // namespace VLEngine
