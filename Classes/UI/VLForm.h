#pragma once

#include "VLNode.h"

#include <map>

// A table with grid lines, filled cell by cell with marked-up texts. Row 0 is the top one. Sizes are in
// design units.
class VLForm : public VLEngine::VLNode {
public:
    static VLForm* formWithRowAndCol(int rows = 1, int columns = 1, int columnWidth = 40, int rowHeight = 20);

    // Replaces the cell's text. Null leaves an empty text box there. Nothing happens outside the grid.
    void setText(const char* text, int row, int column);
    // Returns null for a cell that has never been set.
    const char* getText(int row, int column) const;
    // Sets the size in pixels for the empty text boxes that are made from now on.
    void setCellFontSize(float size) { cellFontSize_ = size; }

private:
    bool initWithGrid(int rows, int columns, engine::Size cell);
    void drawGrid();
    bool hasCell(int row, int column) const;
    int tagOf(int row, int column) const { return column + row * columns_; }

    int rows_ = 0;
    int columns_ = 0;
    engine::Size cell_;
    engine::Size step_;  // from cell to cell
    float cellFontSize_ = 0;
    std::map<int, VLEngine::VLString> texts_;  // by the cell's tag
};
