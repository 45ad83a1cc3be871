#include "ScriptSupport/UIParser.h"

#include "DesignUnits.h"
#include "VLAnimationHelp.h"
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
#include <numeric>

using namespace VLEngine;

namespace {

constexpr const char* kFont = "Arial";
constexpr int kMostWindowIds = 100'000'000;
constexpr int kMostCells = 1000;

// Where an element stands, in design units from the upper left corner of the screen.
struct Place {
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;
    bool isVisible = false;
};

Place readPlace(VLInputStream& file) {
    constexpr int kVisible = 8;
    constexpr int kUnsignedShort = 0xFFFF;
    for (int neighbour = 0; neighbour < 4; ++neighbour) file.readShort();
    Place place;
    place.x = static_cast<float>(file.readShort());
    place.y = static_cast<float>(file.readShort());
    place.width = static_cast<float>(file.readShort() & kUnsignedShort);
    place.height = static_cast<float>(file.readShort() & kUnsignedShort);
    file.readInt();    // text colour
    file.readInt();    // reference
    file.readShort();  // mode
    place.isVisible = (file.readByte() & kVisible) != 0;
    return place;
}

// The lower left corner of a box of this height, from the lower left corner of the screen.
engine::Point below(const Place& place, float height) {
    return {place.x, getPoint({0, engine::director()->windowSize().height}).y - place.y - height};
}
engine::Point middle(const Place& place) {
    return below(place, place.height / 2) + engine::Point{place.width / 2, 0};
}

VLNode* placed(VLNode* widget, const Place& place, engine::Point position) {
    if (!widget) return nullptr;
    setNodePostion(widget, position);
    widget->setIsVisible(place.isVisible);
    return widget;
}

VLNode* CreateNewBtn(VLInputStream& file) {
    file.readString();  // name
    const Place place = readPlace(file);
    file.readString();  // caption
    file.readBytes(8);
    VLButton* button = VLButton::button();
    button->setBackgroundImage(VLAnimationHelp::getRealUIResourcePath("3.png"));
    button->setTitle("button", kFont, 24);
    return placed(button, place, middle(place));
}

VLNode* CreateNewList(VLInputStream& file) {
    file.readString();  // name
    const Place place = readPlace(file);
    file.readByte();
    file.readString();
    // Columns and rows. The list is as large as so many whole cells of at most 255.
    const std::vector<std::byte> grid = file.readBytes(file.readByte());
    file.readBytes(5);
    const auto wholeCells = [&](float length, std::size_t index) {
        const int count = index < grid.size() ? std::to_integer<int>(grid[index]) : 0;
        return count == 0 ? 0 : (static_cast<int>(length) / count & 0xFF) * count;
    };
    const int height = wholeCells(place.height, 1);
    VLListBox* list =
        VLListBoxInitWithWidthHeight(engine::make<VLListBox>(), wholeCells(place.width, 0), height);
    return placed(list, place, below(place, static_cast<float>(height)));
}

VLNode* CreateNewEdit(VLInputStream& file) {
    file.readString();  // name
    const Place place = readPlace(file);
    file.readByte();
    file.readString();
    file.readBytes(2);
    VLEdit* edit = VLEdit::edit();
    setNodeContentSize(edit, {place.width, place.height});
    return placed(edit, place, middle(place));
}

VLNode* CreateNewText(VLInputStream& file) {
    const Place place = readPlace(file);
    file.readString();  // name
    file.readString();
    file.readByte();
    VLTextBox* box = getBoxWithWidthHeight(static_cast<int>(place.width), static_cast<int>(place.height));
    return placed(box, place, below(place, place.height) + engine::Point{place.width / 2, 0});
}

VLNode* CreateNewTableBox(VLInputStream& file) {
    file.readString();  // name
    const Place place = readPlace(file);
    VLTable* table = VLTable::table();
    const int columns = file.readByte();
    table->setNumberOfColumns(static_cast<unsigned>(columns));
    for (int column = 0; column < columns; ++column) setNodeWidthForColumn(table, file.readShort(), column);
    const int rows = file.readByte();
    table->setNumberOfRows(static_cast<unsigned>(rows));
    for (int row = 0; row < rows; ++row) setNodeHeightForRow(table, file.readByte(), row);
    file.readBytes(file.readByte());
    file.readByte();
    if (file.hasFailed() || columns * rows > kMostCells) return nullptr;
    table->reflashData();

    for (int row = 0; row < rows; ++row) {
        for (int column = 0; column < columns; ++column) {
            VLNode* cell = table->getChildByTag(column + row * columns);
            VLButton* button = VLButton::button();
            button->setTitle(fmt::format("{}x{}", row, column).c_str(), kFont, 15);
            button->setAnchorPoint({0.5F, 0.5F});
            button->setPosition(cell->getContentSize().middle());
            cell->addChild(button);
        }
    }
    VLTableBox* box = VLTableBox::boxWithWidthHeight(table->getColumnsWidth(), table->getRowsHeight());
    if (!box) return nullptr;
    box->addTable(table);
    return placed(box, place, below(place, getNodeContentSize(table).height));
}

constexpr struct {
    int kind;
    VLNode* (*read)(VLInputStream& file);
} kElements[] = {
    {2, CreateNewBtn}, {4, CreateNewList}, {7, CreateNewEdit}, {11, CreateNewText}, {12, CreateNewTableBox},
};

}  // namespace

VLWindow* UIParser::CreateNewWnd(int id) {
    engine::Scene* scene = engine::director()->runningScene();
    const VLString* path = VLPath::getResourceFile(nullptr, fmt::format("ui/{}.ui", id).c_str());
    VLWindow* window = scene && path ? VLWindow::window() : nullptr;
    if (!window) return nullptr;
    VLInputStream file(path->c_str());
    window->setTag(file.readInt() % kMostWindowIds);
    file.readByte();    // type
    file.readString();  // name
    readPlace(file);    // the window keeps its size and place
    file.readBytes(4);
    for (int count = file.readByte(); count > 0 && !file.hasFailed(); --count) {
        const int elementId = file.readInt();
        const auto* element =
            std::ranges::find(kElements, file.readByte(), [](const auto& each) { return each.kind; });
        VLNode* widget = element == std::end(kElements) ? nullptr : element->read(file);
        if (!widget || file.hasFailed()) continue;
        widget->setTag(elementId);
        window->addChild(widget);
    }
    scene->addChild(window);
    return window;
}
