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
    virtual void setNumberOfRows(unsigned rows) { rows_.setCount(rows); }
    virtual unsigned getNumberOfRows() const { return rows_.count; }
    virtual void setNumberOfColumns(unsigned columns) { columns_.setCount(columns); }
    virtual unsigned getNumberOfColumns() const { return columns_.count; }

    // Points. Outside the table, setting does nothing and getting gives 0.
    void setHeightForRow(unsigned height, unsigned row) { rows_.setSize(height, row); }
    unsigned getHeightForRow(unsigned row) const { return rows_.sizeAt(row); }
    void setWidthForColumn(unsigned width, unsigned column) { columns_.setSize(width, column); }
    unsigned getWidthForColumn(unsigned column) const { return columns_.sizeAt(column); }
    unsigned getRowsHeight() const { return rows_.sumOfFirst(rows_.countWithRoom); }
    unsigned getColumnsWidth() const { return columns_.sumOfFirst(columns_.countWithRoom); }

    // Sizes and places the cells. Missing ones are made, those outside the table go; the others keep what is
    // in them.
    void reflashData();
    // The cell of the last layout, also while it is carried. Null outside the table, and while the counts
    // differ from that layout's.
    VLTableCell* cellForRowAndColumn(unsigned row, unsigned column) const;
    // Its lower left corner.
    engine::Point getPositionForCell(unsigned row, unsigned column) const;

private:
    // The rows, or the columns.
    struct Lines {
        unsigned count = 0;
        unsigned countWithRoom = 0;   // includes the dropped ones until a size is set
        std::vector<unsigned> sizes;  // includes those of all dropped ones

        void setCount(unsigned wanted);
        void setSize(unsigned size, unsigned index);
        unsigned sizeAt(unsigned index) const { return index < count ? sizes[index] : 0; }
        unsigned sumOfFirst(unsigned number) const;
    };

    void getCellsFromChildren();
    VLTableCell* makeCell(unsigned row, unsigned column);
    void removeCellsOutside();

    Lines rows_;
    Lines columns_;
    std::vector<std::vector<engine::Weak<VLTableCell>>> cells_;  // by row and column
};

}  // namespace VLEngine
