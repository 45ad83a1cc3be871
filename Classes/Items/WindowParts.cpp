/*
 * Widget helpers that find their target by path or take it directly, then set frames, texts, bars
 * and pages. The page functions depend on each other: newPageRow stores the page size in the row,
 * and appendPage and scrollToPage read it back, so page n always begins at n page widths.
 */
#include "Items/WindowParts.h"

#include "DesignUnits.h"
#include "ScriptSupport/LayoutWidgets.h"
#include "UI/Anchors.h"
#include "UI/ParsedNode.h"
#include "VLProgressBar.h"
#include "VLTable.h"
#include "VLTableBox.h"
#include "VLWindow.h"

using namespace VLEngine;

void showFrames(VLNode* root, std::initializer_list<const char*> paths, int frameType) {
    for (const char* path : paths) setPanelFrame(findWidget(root, path), frameType);
}

void showPanelFrame(VLNode* node) {
    // The round frame goes on first and remains when the node is no drag node or one of the two
    // files is missing.
    setPanelFrame(node, EnumFrameTypeRound);
    auto* panel = dynamic_cast<VLDragNode*>(node);
    if (!panel) return;
    panel->setDragEnabled(false);
    const char* picture = uiImagePath("kernal/Tip3.png");
    const char* description = uiImagePath("kernal/Tip3.ini");
    if (picture && description) panel->setFrameWithFile(picture, description);
}

void setLabel(VLNode* root, const char* path, const VLString& text, engine::Color color) {
    setText(root, path, text);
    setLabelColor(root, path, color);
}

void setLabelColor(VLNode* root, const char* path, engine::Color color) {
    setLabelColor(findWidget(root, path), color);
}

VLNode* setRichText(VLNode* holder, const VLString& text, const Placement& placement) {
    if (!holder) return nullptr;
    // With the tag -1 nothing is taken out, so repeated calls on one holder add texts on top of
    // each other.
    if (placement.tag != -1) holder->removeChildByTag(placement.tag, true);
    VLNode* lines = getItemTextNode(text.c_str());
    addWidget(holder, lines, placement);
    return lines;
}

void setWindowTitleImage(VLWindow* window, const char* image) {
    if (const char* file = uiImagePath(image)) window->setTitleWithImage(file);
}

// Sets the maximum to the bar's own full width, so that the value is a length rather than a share.
// If the full width is 200 and the length converts to 50, a quarter is filled. Fractions are cut
// off, and the length must not be negative, because it ends up unsigned.
void setBarLength(VLProgressBar* bar, float length) {
    if (!bar) return;
    bar->setMaxValue(static_cast<unsigned>(bar->getFullWidth()));
    bar->setValue(static_cast<unsigned>(setPoint({length, 0}).x));
}

VLPageScrollBox* newPageRow(engine::Size pageSize) {
    auto* row = VLPageScrollBox::boxWithWidthHeight(static_cast<unsigned>(pageSize.width),
                                                    static_cast<unsigned>(pageSize.height));
    row->setPageSize(pageSize);
    row->setScrollVertical(false);
    return row;
}

void appendPage(VLPageScrollBox* row, VLNode* page) {
    const engine::Size size = row->getPageSize();
    // Read before the row grows, so the count of the present pages is the index of the new one.
    // With two pages of width 300, the index is 2, the content becomes 900 wide and the page
    // starts at 600.
    const int index = row->getPageCount();
    row->setContentSize({size.width * static_cast<float>(index + 1), size.height});
    page->setAnchorPoint(kLowerLeft);
    page->setPosition(size.width * static_cast<float>(index), 0);
    row->addChild(page, 0, index);
}

// Copies the grid alone: the counts first, then each width and height by its index. No cell
// content is taken from the model.
void appendTableLike(VLTableBox* pages, const VLTable& model) {
    VLTable* table = VLTable::table();
    table->setNumberOfColumns(model.getNumberOfColumns());
    table->setNumberOfRows(model.getNumberOfRows());
    for (unsigned i = 0; i < model.getNumberOfColumns(); ++i)
        table->setWidthForColumn(model.getWidthForColumn(i), i);
    for (unsigned i = 0; i < model.getNumberOfRows(); ++i)
        table->setHeightForRow(model.getHeightForRow(i), i);
    table->reflashData();
    pages->addTable(table);
}

void scrollToPage(VLPageScrollBox* row, int page) {
    // A page outside the row leaves the offset as it is, so callers may pass an index that no
    // longer exists.
    if (row && page >= 0 && page < row->getPageCount())
        row->setOffset({row->getPageSize().width * static_cast<float>(page), 0});
}
