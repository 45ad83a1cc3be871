#pragma once

#include "VLDragNode.h"

#include <string_view>
#include <vector>

// A run of a single line.
struct ItemData {
    enum Kind { kItem, kColor, kText };

    Kind kind = kText;
    int start = 0;
    int length = 0;
    int value = 0;  // the item's type, or the colour's number
    VLEngine::VLString text;
};

// Lines of marked-up text (UI/RichText.h) in a grid, such as the attributes of a role. "_" separates the
// lines, which are children tagged 0, 1, 2 … and fill the rows from left to right.
class ParsedNode : public VLEngine::VLNode {
public:
    enum FrameMode { kNoFrames, kFrames };

    // Returns null for a null text. The font size is in design units.
    static ParsedNode* getParsedNode(const char* text, int frameMode, int fontSize = 12);
    // Makes a node without lines: set the grid, then call parser().
    static ParsedNode* getSingleNode() { return engine::make<ParsedNode>(); }

    void parser(const char* text, int frameMode, int fontSize);
    void setColumns(int columns);
    // Sets the size of a cell, in design units. 0 takes the widest line's width or each line's own height.
    void setPerWidthAndHeight(int width, int height);
    void adjustUI();

    // Builds a single line from a mark-up of its own, with icons of items and colours: "#(1001)剑*2红".
    // Returns null for an empty text.
    static VLEngine::VLDragNode* getLineNode(const char* text);
    static std::vector<ItemData> getLineTextParser(std::string_view text);

private:
    int columns_ = 1;
    engine::Size cell_;  // points
    int frameMode_ = kNoFrames;
};

ParsedNode* getItemTextNode(const char* text, int frameMode = 0, int fontSize = 12);
