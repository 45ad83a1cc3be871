/*
 * Finds a cell's table through its parent, and lets the table renumber the cell's tag only while
 * that tag is still the number last set.
 */
#include "VLTableCell.h"

#include "VLTable.h"

namespace VLEngine {

VLRuntimeClass VLTableCell::classVLTableCell("VLTableCell", sizeof(VLTableCell),
                                             &VLDragNode::classVLDragNode);

VLTable* VLTableCell::boundForTable() const {
    return dynamic_cast<VLTable*>(getParent());
}

void VLTableCell::setNumber(int number) {
    if (getTag() != number_) return;
    number_ = number;
    setTag(number);
}

}  // namespace VLEngine
