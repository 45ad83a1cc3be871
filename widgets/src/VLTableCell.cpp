#include "VLTableCell.h"

#include "VLTable.h"

namespace VLEngine {

VLRuntimeClass VLTableCell::classVLTableCell("VLTableCell", sizeof(VLTableCell),
                                             &VLDragNode::classVLDragNode);

VLTable* VLTableCell::boundForTable() const {
    return dynamic_cast<VLTable*>(getParent());
}

}  // namespace VLEngine
