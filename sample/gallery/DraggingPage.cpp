/*
 * Shows a table as a bag whose things can be dragged from cell to cell. init() builds the table
 * and puts a draggable node into some cells, with the page as its delegate. When a drag ends,
 * onNodeEndDrag() finds the cell under the drop with cellAt() and changes the parents with move().
 * A cell holds at most one thing, so dropping on an occupied cell swaps the two.
 */
#include "VLTable.h"
#include "VLTableCell.h"
#include "gallery/Pages.h"

using namespace VLEngine;

namespace gallery {

namespace {

constexpr unsigned kRows = 3;
constexpr unsigned kColumns = 6;
constexpr unsigned kCellSize = 108;

// A bag: what lies in its cells can be carried to other cells.
class DraggingPage : public Page, public VLDragNodeDelegate {
public:
    bool init() override {
        if (!Page::init()) return false;
        addHeading("拖放", "按住一件东西半秒，就能把它搬到别的格子里。");
        table_ = placed(VLTable::table(), {46, 60});
        // The counts come first, then the sizes, then reflashData(); the cells are asked for only
        // after that.
        table_->setNumberOfRows(kRows);
        table_->setNumberOfColumns(kColumns);
        for (unsigned row = 0; row < kRows; ++row) table_->setHeightForRow(kCellSize, row);
        for (unsigned column = 0; column < kColumns; ++column) table_->setWidthForColumn(kCellSize, column);
        table_->reflashData();
        addChild(table_.get());

        constexpr const char* kThings[] = {"剑", "弓", "琴", "茶", "伞"};
        for (unsigned row = 0; row < kRows; ++row) {
            for (unsigned column = 0; column < kColumns; ++column) {
                VLTableCell* cell = table_->cellForRowAndColumn(row, column);
                cell->setFrameType(EnumFrameTypeListRegional);
                cell->setFrameVisibled(true);
                const unsigned index = row * kColumns + column;
                // Fills every third cell while there are things left: indexes 0, 3, 6, 9 and 12.
                // Index 15 would be thing 5 of 5, so its cell stays empty.
                if (index % 3 == 0 && index / 3 < std::size(kThings))
                    cell->addChild(thing(kThings[index / 3]));
            }
        }
        return true;
    }

    void onNodeEndDrag(VLDragNode* node, const engine::Point& place) override {
        VLTableCell* cell = cellAt(place);
        // The cast holds because things are added to table cells and nowhere else, both in init()
        // and in move().
        auto* oldCell = static_cast<VLTableCell*>(node->getParent());
        // A drop outside the table or on the thing's own cell changes no parent.
        if (!cell || !oldCell || cell == oldCell) return;
        // Both references keep the nodes alive while they have no parent. The other thing must be
        // looked up before the carried one moves in, since both have the same tag.
        const engine::Ref<VLDragNode> carried = node;
        const engine::Ref<VLNode> other = cell->getChildByTag(kThing);
        move(carried, cell);
        if (other) move(other, oldCell);
    }

private:
    // Marks the things among a cell's children, so that a drop finds them and not some other
    // child.
    static constexpr int kThing = 1;

    VLDragNode* thing(const char* name) {
        constexpr float kSize = 84;
        // A drop is told by the place of the anchor.
        VLDragNode* node =
            placed(framed(EnumFrameTypeListGold, {kSize, kSize}), {kCellSize / 2.0F, kCellSize / 2.0F});
        // Centred in a cell of 108, at 54, the thing of 84 leaves 12 free on each side.
        node->setAnchorPoint({0.5F, 0.5F});
        node->setDragEnabled(true);
        node->setDelegate(this);
        node->setTag(kThing);
        VLLabel* label = VLLabel::labelWithStringFont(name, "", 42);
        label->setColor(kGold);
        label->setAnchorPoint({0.5F, 0.5F});
        node->addChild(placed(label, {kSize / 2, kSize / 2}));
        return node;
    }

    static void move(VLNode* thing, VLTableCell* cell) {
        // The caller must hold a reference, as the old cell gives up its own here. No cleanup is
        // asked for, because the node lives on in the other cell.
        thing->removeFromParentAndCleanup(false);
        cell->addChild(thing);
    }

    // Of a place in the world.
    VLTableCell* cellAt(engine::Point place) const {
        // Brings the place into the cell's own space, where the cell reaches from the origin to
        // its content size. The first match wins, and a place in no cell gives null.
        for (unsigned row = 0; row < kRows; ++row) {
            for (unsigned column = 0; column < kColumns; ++column) {
                VLTableCell* cell = table_->cellForRowAndColumn(row, column);
                if (engine::Rect({}, cell->getContentSize()).contains(cell->toNode(place))) return cell;
            }
        }
        return nullptr;
    }

    engine::Ref<VLTable> table_;
};

}  // namespace

Page* draggingPage() {
    return engine::make<DraggingPage>();
}

}  // namespace gallery
