/*
 * Draws a grid of line and corner pictures once, then keeps at most one content node per cell. A
 * cell's tag, computed from its row and column, identifies both the child on the form and the
 * entry in texts_. setText replaces the two together, and getText answers from texts_ alone, so it
 * returns the marked-up source and not what is displayed.
 */
#include "UI/VLForm.h"

#include "DesignUnits.h"
#include "UI/Build.h"
#include "UI/ParsedNode.h"
#include "UI/TextParser.h"
#include "VLImage.h"
#include "VLTextBox.h"

#include <algorithm>
#include <cmath>

using engine::Point;
using engine::Rect;
using engine::Size;
using VLEngine::VLImage;
using VLEngine::VLTextBox;

namespace {

constexpr float kLineWidth = 5;
constexpr int kMaxLines = 1000;  // across or down

// An anchor is a fraction of the size, so the same value finds the corner of the form and aligns
// the picture's own corner with it.
constexpr struct {
    const char* picture;
    Point anchor;
} kCorners[] = {{"img/img5054.png", kUpperLeft},
                {"img/img5055.png", kUpperRight},
                {"img/img5056.png", kLowerRight},
                {"img/img5057.png", kLowerLeft}};

}  // namespace

VLForm* VLForm::formWithRowAndCol(int rows, int columns, int columnWidth, int rowHeight) {
    return engine::make<VLForm>(&VLForm::initWithGrid, rows, columns,
                                Size{static_cast<float>(columnWidth), static_cast<float>(rowHeight)});
}

bool VLForm::initWithGrid(int rows, int columns, Size cell) {
    if (!init()) return false;
    // Negative counts become 0. Such a form has no cells, yet still gets one line each way.
    rows_ = std::clamp(rows, 0, kMaxLines);
    columns_ = std::clamp(columns, 0, kMaxLines);
    cell_ = cell;
    step_ = {cell.width + kLineWidth, cell.height + kLineWidth};
    cellFontSize_ = std::trunc(getFontSize(12));
    drawGrid();
    return true;
}

// The first missing picture ends the drawing.
void VLForm::drawGrid() {
    const float width = step_.width * static_cast<float>(columns_);
    const float height = step_.height * static_cast<float>(rows_);
    const Size size{width + kLineWidth, height + kLineWidth};
    setNodeContentSize(this, size);

    const auto add = [this](const char* name, const VLEngine::PicturePart& part, Point place, Point anchor) {
        VLImage* image = VLImage::imageWithFile(uiImagePath(name), part);
        if (!image) return false;
        addWidget(this, image, {.position = place, .anchor = anchor});
        return true;
    };
    const Rect across = setRealRect({0, 0, width, kLineWidth});
    // Three rows need four lines, so i reaches rows_: with cells 20 high, they start at 0, 25, 50
    // and 75.
    for (int i = 0; i <= rows_; ++i)
        if (!add("img/img5053.png", across, {kLineWidth, static_cast<float>(i) * step_.height}, kLowerLeft))
            return;
    const Rect down = setRealRect({0, 0, kLineWidth, height});
    for (int i = 0; i <= columns_; ++i)
        if (!add("img/img5052.png", down, {static_cast<float>(i) * step_.width, kLineWidth}, kLowerLeft))
            return;
    for (const auto& [name, corner] : kCorners)
        if (!add(name, {}, {corner.x * size.width, corner.y * size.height}, corner)) return;
}

bool VLForm::hasCell(int row, int column) const {
    return row >= 0 && row < rows_ && column >= 0 && column < columns_;
}

void VLForm::setText(const char* text, int row, int column) {
    // Tags are unique only inside the grid: with 4 columns, row 0 and column 4 would give tag 4,
    // which belongs to row 1 and column 0.
    if (!hasCell(row, column)) return;
    const int tag = tagOf(row, column);
    removeChildByTag(tag, true);
    texts_[tag] = text;

    // Places count from the bottom, but row 0 is the top one: with three rows of 20, row 0 gives 2
    // * 25 + 10 = 60.
    Point center{static_cast<float>(column) * step_.width + cell_.width / 2,
                 static_cast<float>(rows_ - row - 1) * step_.height + cell_.height / 2};
    VLNode* content = getItemTextNode(text);
    if (content) {
        center += {kLineWidth, kLineWidth};
    } else {
        const Size size = sizeInPoints(cell_);
        auto* box = VLTextBox::boxWithWidthHeightFont(static_cast<unsigned>(size.width),
                                                      static_cast<unsigned>(size.height),
                                                      getDefaultFontName(), cellFontSize_);
        box->setScrollHorizontal(false);
        box->setScrollVertical(false);
        box->setParserDelegate(TextParser::getSingleton());
        content = box;
    }
    addWidget(this, content, {.position = center, .tag = tag});
}

const char* VLForm::getText(int row, int column) const {
    const auto text = hasCell(row, column) ? texts_.find(tagOf(row, column)) : texts_.end();
    return text == texts_.end() ? nullptr : text->second.c_str();
}
