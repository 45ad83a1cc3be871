/*
 * Times how long a bag of 48 buttons takes to open from layout files, against building an equal
 * one by hand. writeBag saves the bag and its button as two files in a temporary folder, and
 * VLPath is pointed there before UIEditorParser reads them. makeBag then makes the same calls for
 * tables and buttons directly. Both sides finish with endFrame, so the clean-up counts for both.
 */
#include "Compare.h"

#include "DesignUnits.h"
#include "ScriptSupport/UIEditorParser.h"
#include "ScriptSupport/UIRecords.h"
#include "VLButton.h"
#include "VLTable.h"
#include "VLTableBox.h"
#include "engine/Director.h"
#include "engine/Scheduler.h"
#include "engine/View.h"
#include "vlengine/VLPath.h"

#include <filesystem>

namespace {

using namespace VLEngine;

constexpr int kPages = 2;
constexpr int kRows = 4;
constexpr int kColumns = 6;
constexpr int kCell = 50;  // design units
// The button is saved as 2.ui, and the bag names that number in its cells.
constexpr int kButtonFile = 2;

// A bag whose cells are buttons.
void writeBag(const std::filesystem::path& folder) {
    UIFormSetType bag;
    bag.id = 1;
    bag.kind = 6;
    bag.width = kColumns * kCell;
    bag.height = kRows * kCell;
    bag.pages = kPages;
    bag.rows = kRows;
    bag.columns = kColumns;
    bag.columnWidth = bag.rowHeight = kCell;
    bag.cells = {kButtonFile};
    UIVLButtonType button;
    button.id = 1;
    button.kind = 2;
    button.width = button.height = kCell;

    // Each record gets a file of its own, named after its number, such as 1.ui for the bag.
    const auto write = [&](int file, const UIRecord& record) {
        VLOutputStream stream;
        writeUIRecords({&record, 1}, stream);
        stream.saveToFile((folder / (std::to_string(file) + ".ui")).c_str());
    };
    std::filesystem::create_directories(folder);
    write(1, bag);
    write(kButtonFile, button);
}

// The same bag without a file.
void makeBag() {
    // The box is given sizes that are already scaled, while the setNode helpers below receive
    // plain design units. Width and height both use the horizontal scale.
    const float scale = uiScale().x;
    const auto size = [&](int cells) {
        return static_cast<unsigned>(static_cast<float>(cells * kCell) * scale);
    };
    VLTableBox* bag = VLTableBox::boxWithWidthHeight(size(kColumns), size(kRows));
    for (int page = 0; page < kPages; ++page) {
        VLTable* table = VLTable::table();
        table->setNumberOfColumns(kColumns);
        table->setNumberOfRows(kRows);
        for (int column = 0; column < kColumns; ++column) setNodeWidthForColumn(table, kCell, column);
        for (int row = 0; row < kRows; ++row) setNodeHeightForRow(table, kCell, row);
        // Column and row sizes are set before this call, and the cells are fetched by tag, 0 to
        // 23, only after it.
        table->reflashData();
        for (int i = 0; i < kRows * kColumns; ++i) {
            VLButton* button = VLButton::button();
            setNodeContentSize(button, {kCell, kCell});
            table->getChildByTag(i)->addChild(button);
        }
        bag->addTable(table);
    }
}

// Neither side keeps the bag it made, so draining the pool here stops bags from piling up over the
// rounds.
void endFrame() {
    engine::director()->scheduler().tick(0);
    engine::drainAutoreleasePool();
}

void openBag(benchmark::State& state) {
    engine::director()->setView(engine::View::open(engine::ViewKind::Offscreen, 960, 640));
    // The process number keeps two runs at the same time out of each other's files.
    const auto folder = std::filesystem::temp_directory_path() / ("layouts-" + std::to_string(getpid()));
    writeBag(folder / "common/ui/1");
    VLPath::setFolders(folder.string(), (folder / "files").string(), "");
    bench::compare(
        state,
        [] {
            UIEditorParser::getSingleton()->getUIWithFile(1);
            endFrame();
        },
        [] {
            makeBag();
            endFrame();
        },
        3);
    engine::purgeDirector();
    std::filesystem::remove_all(folder);
}
BENCHMARK(openBag)->UseManualTime()->Unit(benchmark::kMicrosecond);

}  // namespace
