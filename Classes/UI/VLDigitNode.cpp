/*
 * Cuts one cell per character out of a strip of glyphs, lines the cells up, and moves the row to
 * its target whenever the node enters the stage. Target and time are read on entering, so they
 * must be set before the node is added; the callback is read on arrival.
 */
#include "UI/VLDigitNode.h"

#include "UI/Build.h"
#include "VLImage.h"
#include "engine/Actions.h"

#include <string_view>

using VLEngine::VLImage;
using VLEngine::VLString;

namespace {

// The image of each style holds these characters side by side.
constexpr std::string_view kCells = "+-0123456789";
constexpr int kStyles = 5;

}  // namespace

bool VLDigitNode::init(const VLString& text, unsigned char style) {
    if (!VLNode::init() || style >= kStyles) return false;
    const VLString name = VLString("img/img203") + style + ".png";
    const char* file = uiImagePath(name.c_str());
    const VLImage* strip = VLImage::imageWithFile(file);
    if (!strip) return false;

    const engine::Size all = strip->getContentSize();
    const engine::Size cell{all.width / static_cast<float>(kCells.size()), all.height};
    setContentSize({cell.width * static_cast<float>(text.length()), cell.height});
    std::size_t shown = 0;
    float x = 0;
    // '3' has index 5 in kCells, so its cell starts 5 cell widths into the strip. An unknown first
    // character gets index 0, the '+'.
    for (const char character : text.str()) {
        // Other characters look like the one before them.
        if (const std::size_t index = kCells.find(character); index != kCells.npos) shown = index;
        VLImage* image = VLImage::imageWithFile(
            file, engine::Rect{cell.width * static_cast<float>(shown), 0, cell.width, cell.height});
        if (!image) return false;
        image->setPosition(x, 0);
        addChild(image);
        x += cell.width;
    }
    return true;
}

void VLDigitNode::onEnter() {
    VLNode::onEnter();
    constexpr int kFlight = 1;
    // Entering again must not leave two moves running on the node.
    stopActionByTag(kFlight);
    engine::IntervalAction* flight = engine::sequence(
        {engine::moveTo(seconds_, target_), engine::callFunc({this, &VLDigitNode::onMoveToPosCompleted})});
    flight->setTag(kFlight);
    runAction(flight);
}

void VLDigitNode::onMoveToPosCompleted() {
    // The callback gets this node, so it runs before the removal.
    arrived_(this);
    if (removesItself_) removeSelfFromParentAndCleanup();
}
