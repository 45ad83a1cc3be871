/*
 * Keeps the sizes of rows and columns apart from the cells, and brings the two together in
 * reflashData(). That drops cells outside the counts, sets the table's size, finds the remaining
 * cells among the children, makes those that are missing and places them all. Between layouts
 * cells_ only refers to cells weakly; the children list holds them.
 */
#include "VLTable.h"

#include <algorithm>
#include <numeric>
#include <ranges>

namespace VLEngine {

VLRuntimeClass VLTable::classVLTable("VLTable", sizeof(VLTable), &VLNode::classVLNode);

void VLTable::Lines::setCount(unsigned wanted) {
    count = std::min(wanted, kMaxCells);
    // Three rows of 20 cut to two still take up 60, until setSize() lowers countWithRoom and the
    // height becomes 40. The sizes are never shortened, so a returning row finds its old one.
    countWithRoom = std::max(countWithRoom, count);
    if (sizes.size() < count) sizes.resize(count);
}

void VLTable::Lines::setSize(unsigned size, unsigned index) {
    if (index >= count) return;
    sizes[index] = size;
    countWithRoom = count;
}

unsigned VLTable::Lines::sumOfFirst(unsigned number) const {
    const auto first = std::views::take(sizes, number);
    return std::accumulate(first.begin(), first.end(), 0U);
}

engine::Point VLTable::getPositionForCell(unsigned row, unsigned column) const {
    if (row >= getNumberOfRows() || column >= getNumberOfColumns()) return {};
    // Rows count from the top but y runs upwards, so the row's own height is subtracted too:
    // heights 20 and 30 in a table 50 high give y 30 and 0.
    return {static_cast<float>(columns_.sumOfFirst(column)),
            storedContentSize().height - static_cast<float>(rows_.sumOfFirst(row + 1))};
}

VLTableCell* VLTable::cellForRowAndColumn(unsigned row, unsigned column) const {
    if (row >= getNumberOfRows() || column >= getNumberOfColumns()) return nullptr;
    // The number of rows is compared first, which keeps cells_[row] within bounds.
    const bool isLaidOut = cells_.size() == getNumberOfRows() && cells_[row].size() == getNumberOfColumns();
    return isLaidOut ? cells_[row][column].get() : nullptr;
}

// Scripts can give several cells the same place; the first child has it then.
void VLTable::getCellsFromChildren() {
    if (!storedChildren()) return;
    for (const engine::Ref<engine::Object>& child : *storedChildren()) {
        auto* cell = dynamic_cast<VLTableCell*>(child.get());
        if (!cell || cell->getRowIndex() >= rows_.count || cell->getColumnIndex() >= columns_.count) continue;
        engine::Weak<VLTableCell>& place = cells_[cell->getRowIndex()][cell->getColumnIndex()];
        if (!place) place = cell;
    }
}

VLTableCell* VLTable::makeCell(unsigned row, unsigned column) {
    VLTableCell* cell = VLTableCell::cell();
    cell->setRowIndex(row);
    cell->setColumnIndex(column);
    addChild(cell);
    return cell;
}

void VLTable::removeCellsOutside() {
    if (!storedChildren()) return;
    // Goes through a snapshot, because removeChild() changes the list of children.
    for (const engine::Ref<engine::Object>& child : storedChildren()->snapshot()) {
        auto* cell = dynamic_cast<VLTableCell*>(child.get());
        if (cell &&
            (cell->getRowIndex() >= getNumberOfRows() || cell->getColumnIndex() >= getNumberOfColumns()))
            removeChild(cell, true);
    }
}

void VLTable::reflashData() {
    removeCellsOutside();
    cells_.clear();
    const unsigned rows = getNumberOfRows();
    const unsigned columns = getNumberOfColumns();
    // Must precede the placing of cells, since getPositionForCell() measures from this height.
    setContentSize({static_cast<float>(getColumnsWidth()), static_cast<float>(getRowsHeight())});
    // setCount() limits each count to 10,000, so the product can't overflow 32 bits.
    if (rows * columns > kMaxCells) return;
    cells_.assign(rows, std::vector<engine::Weak<VLTableCell>>(columns));
    getCellsFromChildren();
    for (unsigned row = 0; row < rows; ++row) {
        for (unsigned column = 0; column < columns; ++column) {
            // A cell that is no longer a child of the table was not found above, so its place gets
            // a new one.
            if (!cells_[row][column]) cells_[row][column] = makeCell(row, column);
            VLTableCell* cell = cells_[row][column].get();
            // Numbers count through the rows, so they change with the number of columns.
            cell->setNumber(static_cast<int>(column + row * columns));
            cell->setContentSize(
                {static_cast<float>(getWidthForColumn(column)), static_cast<float>(getHeightForRow(row))});
            cell->setPosition(getPositionForCell(row, column));
        }
    }
}

}  // namespace VLEngine
