/*
 * Reads a window file in one pass and turns it into a VLWindow with its widgets, which is added to
 * the running scene. CreateNewWnd reads the window's head, then an id and a kind byte for each
 * element, and the kind picks a reader from kElements. The readers share one stream, so the order
 * and width of their reads are the file's format: a value that isn't needed must still be read, or
 * what follows is misread. A reader returns its widget placed but without tag or parent, which
 * CreateNewWnd adds.
 */
#include "ScriptSupport/UIParser.h"

#include "DesignUnits.h"
#include "ScriptSupport/BaseParser.h"
#include "UI/Build.h"
#include "UI/Panels.h"
#include "VLButton.h"
#include "VLEdit.h"
#include "VLListBox.h"
#include "VLTable.h"
#include "VLTableBox.h"
#include "VLTextBox.h"
#include "VLWindow.h"
#include "engine/Director.h"
#include "engine/Scene.h"
#include "vlengine/VLInputStream.h"
#include "vlengine/VLPath.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdint>

using namespace VLEngine;

namespace {

constexpr const char* kFont = "Arial";
constexpr int kMaxCells = 1000;

BaseParser readBase(int id, int kind, VLInputStream& file) {
    return BaseParser::LoadBaseData(static_cast<unsigned>(id), kind, file);
}

engine::Size sizeOf(const BaseParser& base) {
    return {static_cast<float>(base.width), static_cast<float>(base.height)};
}

// The widget's position lies so far right of and below the element's upper left corner, in design units.
VLNode* placed(VLNode* widget, const BaseParser& base, engine::Point offset) {
    if (!widget) return nullptr;
    // The file counts y downwards from the top, widgets count it upwards. With a screen 320 high,
    // an element at 40 and an offset of 15, the widget gets y = 320 - 40 - 15 = 265.
    const float screenTop = getPoint({0, engine::director()->windowSize().height}).y;
    setNodePostion(widget, {static_cast<float>(base.lTopX) + offset.x,
                            screenTop - static_cast<float>(base.lTopY) - offset.y});
    widget->setIsVisible(base.visible);
    return widget;
}

VLNode* CreateNewBtn(int id, int kind, VLInputStream& file) {
    file.readString();  // name
    const BaseParser base = readBase(id, kind, file);
    file.readString();  // caption
    file.readBytes(8);
    VLButton* button = VLButton::button();
    button->setBackgroundImage(uiImagePath("3.png"));
    button->setTitle("button", kFont, 24);
    // Half the size as the offset puts the position on the element's middle: 80 x 30 at (10, 20)
    // gives x = 50, and a y that is 35 below the top.
    return placed(button, base, sizeOf(base).middle());
}

VLNode* CreateNewList(int id, int kind, VLInputStream& file) {
    file.readString();  // name
    const BaseParser base = readBase(id, kind, file);
    file.readByte();
    file.readString();
    // Columns and rows. The list is as large as so many whole cells of at most 255.
    const std::vector<std::byte> grid = file.readBytes(file.readByte());
    file.readBytes(5);
    // Rounds a length down to a multiple of the cell count: 100 with 3 columns gives 33 * 3 = 99.
    // A count of 0, or one that the file lacks, gives 0 and so avoids a division by zero.
    const auto wholeCells = [&](int length, std::size_t index) {
        const int count = index < grid.size() ? std::to_integer<int>(grid[index]) : 0;
        return count == 0 ? 0 : static_cast<std::uint8_t>(length / count) * count;
    };
    const int height = wholeCells(base.height, 1);
    VLListBox* list =
        VLListBoxInitWithWidthHeight(engine::make<VLListBox>(), wholeCells(base.width, 0), height);
    return placed(list, base, {0, static_cast<float>(height)});
}

VLNode* CreateNewEdit(int id, int kind, VLInputStream& file) {
    file.readString();  // name
    const BaseParser base = readBase(id, kind, file);
    file.readByte();
    file.readString();
    file.readBytes(2);
    VLEdit* edit = VLEdit::edit();
    setNodeContentSize(edit, sizeOf(base));
    return placed(edit, base, sizeOf(base).middle());
}

VLNode* CreateNewText(int id, int kind, VLInputStream& file) {
    // Here the base data comes before the name, the reverse of the other readers.
    const BaseParser base = readBase(id, kind, file);
    file.readString();  // name
    file.readString();
    file.readByte();
    VLTextBox* box = getBoxWithWidthHeight(base.width, base.height);
    return placed(box, base, {sizeOf(base).width / 2, sizeOf(base).height});
}

VLNode* CreateNewTableBox(int id, int kind, VLInputStream& file) {
    file.readString();  // name
    const BaseParser base = readBase(id, kind, file);
    VLTable* table = VLTable::table();
    const int columns = file.readByte();
    table->setNumberOfColumns(static_cast<unsigned>(columns));
    // A column's width takes two bytes, a row's height below only one.
    for (int column = 0; column < columns; ++column) setNodeWidthForColumn(table, file.readShort(), column);
    const int rows = file.readByte();
    table->setNumberOfRows(static_cast<unsigned>(rows));
    for (int row = 0; row < rows; ++row) setNodeHeightForRow(table, file.readByte(), row);
    file.readBytes(file.readByte());
    file.readByte();
    // Stands before the cells are filled, so that a count such as 255 x 255 = 65025 ends here; 40
    // x 25 = 1000 still passes.
    if (file.hasFailed() || columns * rows > kMaxCells) return nullptr;
    table->reflashData();

    for (int row = 0; row < rows; ++row) {
        for (int column = 0; column < columns; ++column) {
            // Cells are tagged row by row: with 4 columns, row 2 and column 1 give 1 + 2 * 4 = 9.
            VLNode* cell = table->getChildByTag(column + row * columns);
            VLButton* button = VLButton::button();
            button->setTitle(fmt::format("{}x{}", row, column).c_str(), kFont, 15);
            addCentered(cell, button);
        }
    }
    VLTableBox* box = VLTableBox::boxWithWidthHeight(table->getColumnsWidth(), table->getRowsHeight());
    if (!box) return nullptr;
    box->addTable(table);
    return placed(box, base, {0, getNodeContentSize(table).height});
}

constexpr struct Element {
    int kind;
    VLNode* (*read)(int id, int kind, VLInputStream& file);
} kElements[] = {
    {2, CreateNewBtn}, {4, CreateNewList}, {7, CreateNewEdit}, {11, CreateNewText}, {12, CreateNewTableBox},
};

}  // namespace

VLWindow* UIParser::CreateNewWnd(int id) {
    engine::Scene* scene = engine::director()->runningScene();
    const VLString* path = VLPath::getResourceFile(nullptr, fmt::format("ui/{}.ui", id).c_str());
    // A window is made only when both scene and path are there, so the path can be used below
    // without a check.
    VLWindow* window = scene && path ? VLWindow::window() : nullptr;
    if (!window) return nullptr;
    VLInputStream file(path->c_str());
    const int windowId = file.readInt();
    window->setTag(windowId % BaseParser::kMaxIds);
    const int type = file.readByte();
    file.readString();               // name
    readBase(windowId, type, file);  // the window keeps its size and place
    file.readBytes(4);
    // A file that is cut off ends the loop early, and the window keeps the elements read until
    // then.
    for (int count = file.readByte(); count > 0 && !file.hasFailed(); --count) {
        const int elementId = file.readInt();
        const int kind = file.readByte();
        const auto* element = std::ranges::find(kElements, kind, &Element::kind);
        VLNode* widget = element == std::end(kElements) ? nullptr : element->read(elementId, kind, file);
        if (!widget || file.hasFailed()) continue;
        widget->setTag(elementId);
        window->addChild(widget);
    }
    scene->addChild(window);
    return window;
}
