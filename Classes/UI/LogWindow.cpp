#include "UI/LogWindow.h"

#include "Core/SceneFunctions.h"
#include "UI/Build.h"
#include "UI/TextParser.h"
#include "VLDragNode.h"
#include "VLTextBox.h"
#include "VLWindow.h"

using namespace VLEngine;

namespace {

constexpr int kWindowTag = 20160516;
constexpr int kInnerTag = 1;

VLTextBox* openLogWindow(VLNode& screen) {
    const engine::Size size = screen.getContentSize();
    const auto addInMiddle = [](VLNode& parent, VLNode* child, int zOrder, int tag) {
        child->setAnchorPoint(kCenterAnchor);
        child->setPosition(parent.getContentSize().middle());
        parent.addChild(child, zOrder, tag);
    };

    VLWindow* window = VLWindow::window();
    if (!window) return nullptr;
    window->setFrameVisibled(false);
    window->setCloseButtonVisibled(false);
    window->setContentSize(size);
    addInMiddle(screen, window, engine::Node::kTopZOrder, kWindowTag);

    VLDragNode* panel = VLDragNode::node();
    panel->setFrameType(VLEngine::EnumFrameTypeLine);
    panel->setFrameVisibled(true);
    panel->setContentSize(size * 0.7F);
    addInMiddle(*window, panel, 0, kInnerTag);

    const engine::Size inner = size * 0.6F;
    VLTextBox* box = VLTextBox::boxWithWidthHeight(static_cast<unsigned>(inner.width),
                                                   static_cast<unsigned>(inner.height));
    box->setParserDelegate(TextParser::getSingleton());
    addInMiddle(*panel, box, 0, kInnerTag);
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
