/*
 * Times a table of 1000 rows and 5 columns against 5000 bare cells of the same size under a plain
 * node. Both sides build their nodes anew in each round and then let the stage run for one frame,
 * so that frame's work is part of both times.
 */
#include "Compare.h"

#include "VLTable.h"
#include "support/Stage.h"

namespace {

using namespace VLEngine;

constexpr unsigned kRows = 1000;
constexpr unsigned kColumns = 5;
constexpr unsigned kHeight = 40;
constexpr unsigned kWidth = 60;

void fill(VLTable& table) {
    table.setNumberOfRows(kRows);
    table.setNumberOfColumns(kColumns);
    // The counts are set before the sizes, and reflashData comes last, once every row and column
    // has its size.
    for (unsigned row = 0; row < kRows; ++row) table.setHeightForRow(kHeight, row);
    for (unsigned column = 0; column < kColumns; ++column) table.setWidthForColumn(kWidth, column);
    table.reflashData();
}

void fillWithBareCells(VLNode& node) {
    for (unsigned i = 0; i < kRows * kColumns; ++i) {
        VLTableCell* cell = VLTableCell::cell();
        cell->setContentSize({kWidth, kHeight});
        node.addChild(cell);
    }
}

// A script's list of a thousand rows, against the same cells without a table.
void fillLongTable(benchmark::State& state) {
    test::Stage stage;
    const auto endFrame = [&] { stage.wait(test::Stage::kFrameSeconds); };
    bench::compare(
        state,
        [&] {
            fill(*VLTable::table());
            endFrame();
        },
        [&] {
            fillWithBareCells(*VLNode::node());
            endFrame();
        },
        5);
}
BENCHMARK(fillLongTable)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace
