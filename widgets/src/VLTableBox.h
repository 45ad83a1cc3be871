#pragma once

#include "VLPageScrollBox.h"

namespace VLEngine {

class VLTable;

// Tables side by side, one a page. A page's tag is its number.
class VLTableBox : public VLPageScrollBox {
public:
    static VLRuntimeClass classVLTableBox;
    VLRuntimeClass* getRuntimeClass() const override { return &classVLTableBox; }

    static VLTableBox* boxWithWidthHeight(unsigned width, unsigned height) {
        return engine::make<VLTableBox>(&VLTableBox::initWithWidthHeight, width, height);
    }
    bool initWithWidthHeight(unsigned width, unsigned height) override;

    void addTable(VLTable* table);
    // Any other widget in a table's place.
    void addPage(VLNode* page);
    VLTable* getTableByIndex(unsigned index);
    // Nothing happens when the box has no such table. Those after it move up.
    void removeTable(VLTable* table);
    void removeTableByIndex(unsigned index);
    void removeAllTables() { removeAllChildrenWithCleanup(true); }

private:
    void fitContent();
};

}  // namespace VLEngine
