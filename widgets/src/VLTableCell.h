#pragma once

#include "VLDragNode.h"

namespace VLEngine {

class VLTable;

class VLTableCell : public VLDragNode {
public:
    static VLRuntimeClass classVLTableCell;
    VLRuntimeClass* getRuntimeClass() const override { return &classVLTableCell; }
    static VLTableCell* cell() { return engine::make<VLTableCell>(); }

    virtual void setRowIndex(unsigned row) { row_ = row; }
    virtual unsigned getRowIndex() const { return row_; }
    virtual void setColumnIndex(unsigned column) { column_ = column; }
    virtual unsigned getColumnIndex() const { return column_; }
    // The table that holds it, or null.
    VLTable* boundForTable() const;
    // Makes the cell's number in its table its tag, unless somebody has given it another tag.
    void setNumber(int number);

private:
    int number_ = kNoTag;
    unsigned row_ = 0;
    unsigned column_ = 0;
};

}  // namespace VLEngine
