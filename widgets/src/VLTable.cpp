#include "VLTable.h"

#include <algorithm>
#include <numeric>
#include <ranges>

namespace VLEngine {

namespace {

unsigned sumOfFirst(unsigned count, const std::vector<unsigned>& sizes) {
    const auto first = std::views::take(sizes, count);
    return std::accumulate(first.begin(), first.end(), 0U);
}

unsigned sizeAt(const std::vector<unsigned>& sizes, unsigned index) {
    return index < sizes.size() ? sizes[index] : 0;
}

void storeSize(std::vector<unsigned>& sizes, unsigned index, unsigned size) {
    if (index >= sizes.size()) sizes.resize(index + 1);
    sizes[index] = size;
}

}  // namespace

VLRuntimeClass VLTable::classVLTable("VLTable", sizeof(VLTable), &VLNode::classVLNode);

void VLTable::setNumberOfRows(unsigned rows) {
    rows_ = std::min(rows, kMaxCells);
    rowsWithRoom_ = std::max(rowsWithRoom_, rows_);
}

void VLTable::setNumberOfColumns(unsigned columns) {
    columns_ = std::min(columns, kMaxCells);
    columnsWithRoom_ = std::max(columnsWithRoom_, columns_);
}

void VLTable::setHeightForRow(unsigned height, unsigned row) {
    if (row >= rows_) return;
    storeSize(rowHeights_, row, height);
    rowsWithRoom_ = rows_;
}

unsigned VLTable::getHeightForRow(unsigned row) const {
    return row < rows_ ? sizeAt(rowHeights_, row) : 0;
}

void VLTable::setWidthForColumn(unsigned width, unsigned column) {
    if (column >= columns_) return;
    storeSize(columnWidths_, column, width);
    columnsWithRoom_ = columns_;
}

unsigned VLTable::getWidthForColumn(unsigned column) const {
    return column < columns_ ? sizeAt(columnWidths_, column) : 0;
}

unsigned VLTable::getRowsHeight() const {
    return sumOfFirst(rowsWithRoom_, rowHeights_);
}

unsigned VLTable::getColumnsWidth() const {
    return sumOfFirst(columnsWithRoom_, columnWidths_);
}

engine::Point VLTable::getPositionForCell(unsigned row, unsigned column) const {
    if (row >= getNumberOfRows() || column >= getNumberOfColumns()) return {};
    return {static_cast<float>(sumOfFirst(column, columnWidths_)),
            storedContentSize().height - static_cast<float>(sumOfFirst(row + 1, rowHeights_))};
}

VLTableCell* VLTable::cellForRowAndColumn(unsigned row, unsigned column) const {
    if (row >= getNumberOfRows() || column >= getNumberOfColumns()) return nullptr;
    const bool isLaidOut = cells_.size() == getNumberOfRows() && cells_[row].size() == getNumberOfColumns();
    return isLaidOut ? cells_[row][column].get() : nullptr;
}

// Scripts can give several cells the same place; the first child has it then.
void VLTable::getCellsFromChildren() {
    if (!storedChildren()) return;
    for (const engine::Ref<engine::Object>& child : *storedChildren()) {
        auto* cell = dynamic_cast<VLTableCell*>(child.get());
        if (!cell || cell->getRowIndex() >= rows_ || cell->getColumnIndex() >= columns_) continue;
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
    cells_.assign(rows, std::vector<engine::Weak<VLTableCell>>(columns));
    getCellsFromChildren();
    for (unsigned row = 0; row < rows; ++row) {
        for (unsigned column = 0; column < columns; ++column) {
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
