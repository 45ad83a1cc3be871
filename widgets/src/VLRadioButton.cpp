/*
 * Stores the new selection before the delegate hears of it, so that a delegate calling back into
 * the button meets the new state; the pictures are drawn before the caption.
 */
#include "VLRadioButton.h"

#include "DelegateCall.h"

namespace VLEngine {

VLRuntimeClass VLRadioButton::classVLRadioButton("VLRadioButton", sizeof(VLRadioButton),
                                                 &VLNode::classVLNode);

void VLRadioButton::onSelect(bool selected) {
    setSelect(selected);
    tell(delegate_,
         selected ? &VLRadioButtonDelegate::onRadioButtonSelected
                  : &VLRadioButtonDelegate::onRadioButtonUnSelected,
         this);
}

void VLRadioButton::draw() {
    ToggleWidget::draw();
    drawSelectedImage(captionColor());
    drawBackgroundImage(captionColor());
    drawCaption();
}

}  // namespace VLEngine
