/*
 * Builds and updates the small widgets that the battle screens share. The add functions create a
 * node, set it up and attach it to the parent at a given placement, while the show functions
 * change the image of a widget that exists. Bars combine two of these: shareOf() turns a value
 * into a fraction, and showStretch() crops the image to it.
 */
#include "Battle/Hud/HudWidgets.h"

#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "UI/Build.h"
#include "VLAnimationNode.h"
#include "VLButton.h"
#include "VLDragNode.h"
#include "VLImage.h"
#include "VLTextBox.h"
#include "VLWindow.h"
#include "vlengine/VLAnimationFactory.h"

#include <algorithm>

using namespace VLEngine;

namespace {

constexpr const char* kPromptImage = "kernal/Promptbox.png";
constexpr const char* kPromptEdges = "kernal/Promptbox.ini";

}  // namespace

VLNode* addPlainNode(VLNode* parent, engine::Size size, const Placement& placement,
                     engine::Color background) {
    VLNode* node = VLNode::node();
    setNodeContentSize(node, size);
    node->setBackgroundColor(background);
    addWidget(parent, node, placement);
    return node;
}

// Without a widget or a file for the name nothing happens, so the widget keeps the image it had.
void showImage(VLImage* widget, const char* image) {
    const char* file = widget ? uiImagePath(image) : nullptr;
    if (file) widget->setImage(file);
}

void showStretch(VLImage* widget, const char* image, float from, float to) {
    const char* file = widget ? uiImagePath(image) : nullptr;
    // The whole image is set first because the widget may still hold a cropped one, and the
    // fractions refer to the full width. For an image 200 wide, 0.25 to 0.75 then cuts 100 from x
    // = 50.
    if (!file || !widget->setImage(file)) return;
    const engine::Size whole = widget->getContentSize();
    widget->setImage(file, engine::Rect(from * whole.width, 0, (to - from) * whole.width, whole.height));
}

float shareOf(double value, double max) {
    // A value of 50 with a max of 200 gives 0.25; values outside the range end at 0 or 1. The
    // check on max also avoids a division by 0.
    return max > 0 ? static_cast<float>(std::clamp(value / max, 0.0, 1.0)) : 0;
}

VLTextBox* addFixedTextBox(VLNode* parent, engine::Size size, float fontSize, const Placement& placement) {
    VLTextBox* box = makeTextBox(size, fontSize);
    box->setScrollVertical(false);
    box->setScrollHorizontal(false);
    addWidget(parent, box, placement);
    return box;
}

VLButton* addBareButton(VLNode* parent, engine::Size size, const engine::Callback<VLButton*>& clicked,
                        const Placement& placement) {
    VLButton* button = VLButton::button();
    setNodeContentSize(button, size);
    button->setSelectorOnButtonClicked(clicked);
    addWidget(parent, button, placement);
    return button;
}

void addBackButton(VLNode* parent, engine::Size size, const engine::Callback<VLButton*>& clicked,
                   const Placement& placement) {
    VLButton* button = addBareButton(parent, size, clicked, placement);
    button->setButtonType(EnumBtnType9Atlas);
    button->setTitle(languageText("str0287"), getDefaultFontName(), getFontSize(15));
}

VLAnimationNode* addEffect(VLNode* parent, int effect, int tag) {
    VLAnimation* animation =
        VLAnimationFactory::getSingleton()->generateAnimationFormPlist(effect, effect, EnumFrameAnchorCenter);
    // The parent is checked before middleOf() needs its size.
    if (!parent || !animation) return nullptr;
    VLAnimationNode* node = VLAnimationNode::nodeWithAnimation(animation);
    addWidget(parent, node, {.position = middleOf(parent), .tag = tag});
    return node;
}

VLAnimationNode* playEffectOnce(VLNode* parent, int effect, int tag, float framesPerSecond,
                                const VLAnimation::CompleteCallback& ended) {
    VLAnimationNode* node = addEffect(parent, effect, tag);
    // Without an effect, the callback is never set, so a caller that waits for it has to look at
    // the returned null.
    if (!node) return nullptr;
    VLAnimation* animation = node->getAnimation();
    animation->setFPS(framesPerSecond);
    animation->setAutoremoveOnComplete(true);
    animation->setSelectorOnComplete(ended);
    return node;
}

VLWindow* addCoverWindow(VLNode* parent, int tag) {
    VLWindow* window = VLWindow::window();
    if (!window) return nullptr;
    window->setFrameVisibled(false);
    window->setCloseButtonVisibled(false);
    // With the frame, the close button and closing by touch all off, the window stays until code
    // removes it.
    window->setAutoCloseOnTouchSpace(false);
    parent->addChild(window, 0, tag);
    return window;
}

bool hasPromptFrame() {
    // Covers the two files whose paths addPromptPanel() passes on unchecked, so a caller can ask
    // here before it builds the panel.
    return uiImagePath(kPromptImage) && uiImagePath(kPromptEdges);
}

VLNode* addPromptPanel(VLNode* window, int tag) {
    const auto [width, height] = screenSize();
    VLDragNode* panel = VLDragNode::node();
    panel->setFrameWithFile(uiImagePath(kPromptImage), uiImagePath(kPromptEdges));
    panel->setFrameVisibled(true);
    // On a screen of 480 by 320, the panel measures 160 by 64.
    setNodeContentSize(panel, {width / 3, height / 5});
    addWidget(window, panel, {.position = {width / 2, height * 2 / 3}, .tag = tag});
    return panel;
}
