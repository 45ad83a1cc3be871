#pragma once

#include "UI/Anchors.h"
#include "VLButton.h"
#include "VLImage.h"
#include "VLLabel.h"

// Puts screens together by hand. Positions and font sizes are in design units, and images go by their names
// in the folder of the user interface, such as "img/new00365.png".
//
//     addLabel(panel, languageText("str0208"), 14, {.position = {60, 20}, .tag = kTitleTag});

namespace VLEngine {
class VLTextBox;
}

struct Placement {
    engine::Point position{};
    engine::Point anchor = kCenterAnchor;
    int zOrder = 0;
    int tag = -1;  // -1 leaves the widget's own tag
};

// The window's size in design units.
engine::Size screenSize();
// The full path of an image of the user interface; null when it is missing.
const char* uiImagePath(const char* name);
// Anchors the widget at its centre and puts that in the middle of the screen.
void centerOnScreen(VLEngine::VLNode* widget);

// Null when the parent is null, and when the child is missing or of another type.
template <class Widget = VLEngine::VLNode>
Widget* childOf(engine::Node* parent, int tag) {
    return parent ? dynamic_cast<Widget*>(parent->getChildByTag(tag)) : nullptr;
}
// These two do nothing for null.
void removeChildOf(engine::Node* parent, int tag);
void setShown(engine::Node* widget, bool visible);
// The middle of the widget's area, as a position for its children.
engine::Point middleOf(VLEngine::VLNode* widget);

// Does nothing when parent or child is null.
void addWidget(VLEngine::VLNode* parent, VLEngine::VLNode* child, const Placement& placement);

// The size is in design units.
VLEngine::VLTextBox* makeTextBox(engine::Size size, float fontSize);
// Each returns null, and adds nothing, when its text is null or its image is missing.
VLEngine::VLLabel* addLabel(VLEngine::VLNode* parent, const char* text, float fontSize,
                            const Placement& placement, engine::Color color = engine::kWhite);
VLEngine::VLImage* addImage(VLEngine::VLNode* parent, const char* image, const Placement& placement);
// Shows a part of the image, which is given in design units.
VLEngine::VLImage* addImagePart(VLEngine::VLNode* parent, const char* image, const engine::Rect& part,
                                const Placement& placement);
VLEngine::VLButton* addButton(VLEngine::VLNode* parent, const char* image,
                              const engine::Callback<VLEngine::VLButton*>& clicked,
                              const Placement& placement);
