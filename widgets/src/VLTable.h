#pragma once

#include "VLDragNode.h"
#include "VLTableCell.h"

#include <vector>

namespace VLEngine {

// A grid of cells, row 0 at the top. Counts and sizes take effect with the next reflashData().
class VLTable : public VLDragNode {
public:
    static VLRuntimeClass classVLTable;
    VLRuntimeClass* getRuntimeClass() const override { return &classVLTable; }
    static VLTable* table() { return engine::make<VLTable>(); }

    // Larger tables are somebody's mistake, and stay without cells.
    static constexpr unsigned kMaxCells = 10'000;

    // Rows and columns that go leave their room empty until a size is set, so that the others stay where they
    // are. Those that come back have the sizes that they had.
    virtual void setNumberOfRows(unsigned rows);
    virtual unsigned getNumberOfRows() const { return rows_; }
    virtual void setNumberOfColumns(unsigned columns);
    virtual unsigned getNumberOfColumns() const { return columns_; }

    // Points. Outside the table, setting does nothing and getting gives 0.
    void setHeightForRow(unsigned height, unsigned row);
    unsigned getHeightForRow(unsigned row) const;
    void setWidthForColumn(unsigned width, unsigned column);
    unsigned getWidthForColumn(unsigned column) const;
    unsigned getRowsHeight() const;
    unsigned getColumnsWidth() const;

    // Sizes and places the cells. Missing ones are made, those outside the table go; the others keep what is
    // in them.
    void reflashData();
    // The cell of the last layout, also while it is carried. Null outside the table, and while the counts
    // differ from that layout's.
    VLTableCell* cellForRowAndColumn(unsigned row, unsigned column) const;
    // Its lower left corner.
    engine::Point getPositionForCell(unsigned row, unsigned column) const;

private:
    void getCellsFromChildren();
    VLTableCell* makeCell(unsigned row, unsigned column);
    void removeCellsOutside();

    unsigned rows_ = 0;
    unsigned columns_ = 0;
    // These count the dropped ones too, until a size is set.
    unsigned rowsWithRoom_ = 0;
    unsigned columnsWithRoom_ = 0;
    // Sizes that were never set are missing, and those of dropped rows and columns are still there.
    std::vector<unsigned> rowHeights_;
    std::vector<unsigned> columnWidths_;
    std::vector<std::vector<engine::Weak<VLTableCell>>> cells_;  // by row and column
};

}  // namespace VLEngine
