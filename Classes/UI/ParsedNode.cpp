#include "UI/ParsedNode.h"

#include "DesignUnits.h"
#include "UI/TextParser.h"
#include "VLDragNode.h"

#include <algorithm>
#include <cmath>
#include <cstddef>

using VLEngine::VLDragNode;
using VLEngine::VLNode;

ParsedNode* ParsedNode::getParsedNode(const char* text, int frameMode, int fontSize) {
    if (!text) return nullptr;
    auto* node = engine::make<ParsedNode>();
    node->parser(text, frameMode, fontSize);
    return node;
}

void ParsedNode::parser(const char* text, int frameMode, int fontSize) {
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
    columns_ = std::max(columns, 1);
    adjustUI();
}

void ParsedNode::setPerWidthAndHeight(int width, int height) {
    const engine::Point size = setPoint({static_cast<float>(width), static_cast<float>(height)});
    cell_ = {std::trunc(size.x), std::trunc(size.y)};
    adjustUI();
}

std::vector<VLNode*> ParsedNode::lines() {
    std::vector<VLNode*> all;
    while (VLNode* line = getChildByTag(static_cast<int>(all.size()))) all.push_back(line);
    return all;
}

void ParsedNode::adjustUI() {
    const std::vector<VLNode*> all = lines();
    if (all.empty()) return;
    const auto columns = static_cast<std::size_t>(columns_);

    float width = cell_.width;
    float height = 0;
    for (std::size_t i = 0; i < all.size(); ++i) {
        const engine::Size line = all[i]->getContentSize();
        if (cell_.width == 0) width = std::max(width, std::trunc(line.width));
        if (i % columns == 0) height += cell_.height == 0 ? std::trunc(line.height) : cell_.height;
    }
    setContentSize({width * static_cast<float>(columns_), height});

    float top = height;
    for (std::size_t i = 0; i < all.size(); ++i) {
        engine::Size line = all[i]->getContentSize();
        if (frameMode_ == kFrames) {
            auto* framed = static_cast<VLDragNode*>(all[i]);
            line.width = std::max(width, std::trunc(line.width));
            framed->setContentSize(line);
            framed->setDragEnabled(false);
            framed->setFrameType(VLEngine::EnumFrameTypeListNormal);
            framed->setFrameVisibled(true);
        }
        all[i]->setAnchorPoint({0, 1});
        all[i]->setPosition(width * static_cast<float>(i % columns), top);
        if ((i + 1) % columns == 0) top = std::trunc(top - (cell_.height == 0 ? line.height : cell_.height));
    }
}

ParsedNode* getItemTextNode(const char* text, int frameMode, int fontSize) {
    return ParsedNode::getParsedNode(text, frameMode, fontSize);
}
