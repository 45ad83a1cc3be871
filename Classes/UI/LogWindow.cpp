/*
 * Shows log text over the running screen. The first call builds a window, a panel in it and a text
 * box in that; later calls append to the same box. No pointer is kept between calls: the nodes are
 * found again by their tags, so a new window is built once the old one has left the screen.
 */
#include "UI/LogWindow.h"

#include "Core/SceneFunctions.h"
#include "UI/Panels.h"
#include "UI/TextParser.h"
#include "VLDragNode.h"
#include "VLTextBox.h"
#include "VLWindow.h"

using namespace VLEngine;

namespace {

constexpr int kWindowTag = 20160516;
// Panel and box can share this tag, since each is looked up only among the children of its own
// parent.
constexpr int kInnerTag = 1;

VLTextBox* openLogWindow(VLNode& screen) {
    const engine::Size size = screen.getContentSize();
    VLWindow* window = VLWindow::window();
    if (!window) return nullptr;
    window->setFrameVisibled(false);
    window->setCloseButtonVisibled(false);
    window->setContentSize(size);
    window->setTag(kWindowTag);
    addCentered(&screen, window);
    screen.reorderChild(window, engine::Node::kTopZOrder);

    VLDragNode* panel = VLDragNode::node();
    panel->setFrameType(VLEngine::EnumFrameTypeLine);
    panel->setFrameVisibled(true);
    panel->setContentSize(size * 0.7F);
    panel->setTag(kInnerTag);
    addCentered(window, panel);

    // On a screen 1000 wide, the panel takes 700 and the text 600, which leaves 50 on either side.
    const engine::Size inner = size * 0.6F;
    VLTextBox* box = VLTextBox::boxWithWidthHeight(static_cast<unsigned>(inner.width),
                                                   static_cast<unsigned>(inner.height));
    box->setParserDelegate(TextParser::getSingleton());
    box->setTag(kInnerTag);
    addCentered(panel, box);
    return box;
}

}  // namespace

void CreateMyLogWindow(const char* text) {
    VLNode* screen = runningUINode();
    if (!text || !screen) return;
    if (VLNode* window = screen->getChildByTag(kWindowTag)) {
        VLNode* panel = window->getChildByTag(kInnerTag);
        auto* box = childOf<VLTextBox>(panel, kInnerTag);
        if (box) box->addText(text);
    } else if (VLTextBox* box = openLogWindow(*screen)) {
        box->setText(text);
    }
}
