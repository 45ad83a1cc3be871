#include "VLTable.h"

#include <numeric>

namespace VLEngine {

namespace {

// Of the first ones, or of all.
unsigned sum(const std::vector<unsigned>& sizes, std::size_t count) {
    return std::accumulate(sizes.begin(), sizes.begin() + static_cast<std::ptrdiff_t>(count), 0U);
}

}  // namespace

VLRuntimeClass VLTable::classVLTable("VLTable", sizeof(VLTable), &VLNode::classVLNode);

void VLTable::setHeightForRow(unsigned height, unsigned row) {
    if (row < rowHeights_.size()) rowHeights_[row] = height;
}

unsigned VLTable::getHeightForRow(unsigned row) const {
    return row < rowHeights_.size() ? rowHeights_[row] : 0;
}

void VLTable::setWidthForColumn(unsigned width, unsigned column) {
    if (column < columnWidths_.size()) columnWidths_[column] = width;
}

unsigned VLTable::getWidthForColumn(unsigned column) const {
    return column < columnWidths_.size() ? columnWidths_[column] : 0;
}

unsigned VLTable::getRowsHeight() const {
    return sum(rowHeights_, rowHeights_.size());
}

unsigned VLTable::getColumnsWidth() const {
    return sum(columnWidths_, columnWidths_.size());
}

engine::Point VLTable::getPositionForCell(unsigned row, unsigned column) const {
    if (row >= getNumberOfRows() || column >= getNumberOfColumns()) return {};
    return {static_cast<float>(sum(columnWidths_, column)),
            storedContentSize().height - static_cast<float>(sum(rowHeights_, row + 1))};
}

VLTableCell* VLTable::cellForRowAndColumn(unsigned row, unsigned column) const {
    if (row >= getNumberOfRows() || column >= getNumberOfColumns()) return nullptr;
    const bool isLaidOut = cells_.size() == getNumberOfRows() && cells_[row].size() == getNumberOfColumns();
    return isLaidOut ? cells_[row][column].get() : nullptr;
}

VLTableCell* VLTable::getCellFromChildren(unsigned row, unsigned column) const {
    if (!storedChildren()) return nullptr;
    for (const engine::Ref<engine::Object>& child : *storedChildren()) {
        auto* cell = dynamic_cast<VLTableCell*>(child.get());
        if (cell && cell->getRowIndex() == row && cell->getColumnIndex() == column) return cell;
    }
    return nullptr;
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
    setContentSize({static_cast<float>(getColumnsWidth()), static_cast<float>(getRowsHeight())});
    if (rows * columns > kMaxCells) return;
    cells_.resize(rows);
    for (unsigned row = 0; row < rows; ++row) {
        for (unsigned column = 0; column < columns; ++column) {
            VLTableCell* cell = getCellFromChildren(row, column);
            if (!cell) cell = makeCell(row, column);
            // Numbers count through the rows, so they change with the number of columns.
            cell->setNumber(static_cast<int>(column + row * columns));
            cell->setContentSize(
                {static_cast<float>(columnWidths_[column]), static_cast<float>(rowHeights_[row])});
            cell->setPosition(getPositionForCell(row, column));
            cells_[row].emplace_back(cell);
        }
    }
}

}  // namespace VLEngine
