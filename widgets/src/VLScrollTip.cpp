/*
 * Slides a text box to its target once it enters the stage, counts down the passes, then reports
 * the end and removes it.
 */
#include "VLScrollTip.h"

#include "engine/Actions.h"

namespace VLEngine {

VLRuntimeClass VLScrollTip::classVLScrollTip("VLScrollTip", sizeof(VLScrollTip), &VLNode::classVLNode);

void VLScrollTip::onEnter() {
    VLTextBox::onEnter();
    setAnchorPoint({0, 1});
    runScrollAction();
}

void VLScrollTip::runScrollAction() {
    if (passesLeft_ > 0) {
        runAction(engine::sequence({engine::moveTo(secondsPerPass_, {-targetDistance_, getPosition().y}),
                                    engine::callFunc({this, &VLScrollTip::repeatUntilAction})}));
        return;
    }
    // The callback may remove the tip itself, so it is kept alive for the call after it.
    engine::keepForThisFrame(this);
    scrollEnded_(this);
    removeFromParentAndCleanup(true);
}

void VLScrollTip::repeatUntilAction() {
    --passesLeft_;
    runScrollAction();
}

}  // namespace VLEngine
