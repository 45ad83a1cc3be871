/*
 * Lays out the lines of a text as a grid of child nodes. parser() splits the text, lets TextParser
 * fill one row node for each line and tags it with the line's number. Each change of the text, the
 * columns or the cell size ends in adjustUI(), which measures the children and places them anew,
 * so the setters work before and after parser().
 */
#include "UI/ParsedNode.h"

#include "DesignUnits.h"
#include "UI/Anchors.h"
#include "UI/TextParser.h"

#include <algorithm>
#include <cmath>
#include <cstddef>

using VLEngine::VLDragNode;

ParsedNode* ParsedNode::getParsedNode(const char* text, int frameMode, int fontSize) {
    if (!text) return nullptr;
    auto* node = engine::make<ParsedNode>();
    node->parser(text, frameMode, fontSize);
    return node;
}

void ParsedNode::parser(const char* text, int frameMode, int fontSize) {
    // Must be set before adjustUI(), which reads it to decide on the frames.
    frameMode_ = frameMode;
    for (const auto& [number, line] : VLEngine::VLString(text).split("_")) {
        VLDragNode* row = VLDragNode::node();
        TextParser::getSingleton()->ParserForNode(row, line.c_str(), fontSize);
        constexpr int kZOrder = 1024;
        addChild(row, kZOrder, number);
    }
    adjustUI();
}

void ParsedNode::setColumns(int columns) {
    // At least one column, because adjustUI() divides by this number.
    columns_ = std::max(columns, 1);
    adjustUI();
}

void ParsedNode::setPerWidthAndHeight(int width, int height) {
    const engine::Point size = setPoint({static_cast<float>(width), static_cast<float>(height)});
    // Cells are whole points, like the measured sizes in adjustUI().
    cell_ = {std::trunc(size.x), std::trunc(size.y)};
    adjustUI();
}

// Works in two passes: the first finds the column width and the total height, the second places
// the lines from the top down.
void ParsedNode::adjustUI() {
    const auto columns = static_cast<std::size_t>(columns_);
    const auto heightOf = [this](const engine::Node& line) {
        return cell_.height == 0 ? std::trunc(line.getContentSize().height) : cell_.height;
    };
    const engine::Array* children = getChildren();
    const auto count = static_cast<std::size_t>(children ? children->count() : 0);

    float width = cell_.width;
    float height = 0;
    for (std::size_t i = 0; i < count; ++i) {
        const engine::Node& line = *children->at<engine::Node>(static_cast<int>(i));
        if (cell_.width == 0) width = std::max(width, std::trunc(line.getContentSize().width));
        // The first line of a row adds the row's height. Five lines in two columns with cells 20
        // high count at 0, 2 and 4, which makes 60.
        if (i % columns == 0) height += heightOf(line);
    }
    setContentSize({width * static_cast<float>(columns_), height});

    float top = height;
    for (std::size_t i = 0; i < count; ++i) {
        // A line's tag is nearly always its position; searching for each would take for ever in a long text.
        const int tag = static_cast<int>(i);
        auto* child = children->at<engine::Node>(tag);
        auto* line = dynamic_cast<VLDragNode*>(child->getTag() == tag ? child : getChildByTag(tag));
        if (!line) continue;
        const engine::Size size = line->getContentSize();
        if (frameMode_ == kFrames) {
            // A frame fills its column, but a line wider than a fixed cell keeps its own width.
            line->setContentSize({std::max(width, std::trunc(size.width)), size.height});
            line->setDragEnabled(false);
            line->setFrameType(VLEngine::EnumFrameTypeListNormal);
            line->setFrameVisibled(true);
        }
        // With this anchor the position is the line's upper left corner, so top can start at the
        // full height and go down.
        line->setAnchorPoint(kUpperLeft);
        line->setPosition(width * static_cast<float>(i % columns), top);
        if ((i + 1) % columns == 0) top -= heightOf(*line);
    }
}

ParsedNode* getItemTextNode(const char* text, int frameMode, int fontSize) {
    return ParsedNode::getParsedNode(text, frameMode, fontSize);
}
