/*
 * Builds a question window whose answer is the number of the tapped button. The captions are split
 * here only to count them, which decides the window's width and the buttons' places; addChoice
 * splits them again for each title. A tap leads from onClickReturn to the callback set with
 * setBtnSelector.
 */
#include "Update/UpDateConfirmationWnd.h"

#include "Bridge/DiagnosticLog.h"
#include "DesignUnits.h"
#include "UI/Build.h"
#include "VLTextBox.h"

using namespace VLEngine;

namespace {

// Returns the left edges of the buttons for so many captions.
std::vector<float> buttonPlaces(std::size_t captionCount) {
    switch (captionCount) {
        case 0:
        case 1:
            return {75};
        case 2:
            return {10, 140};
        case 3:
            return {10, 106, 198};
        default:
            return {10, 106};
    }
}

}  // namespace

bool UpDateConfirmationWnd::initWithTexts(const char* captions, const char* message) {
    const std::size_t count = VLString(captions).split("_").size();
    const bool isWide = count > 2;
    const engine::Size size{isWide ? 300.0F : 250.0F, 160};
    if (!initDialog(size)) return false;

    int number = 0;
    for (const float x : buttonPlaces(count)) {
        VLButton* button = VLButton::button(EnumBtnType9Atlas);
        setNodeContentSize(button, {90, 32});
        addChoice(button, captions, number++, x);
    }
    addTextBox({isWide ? 225.0F : 200.0F, 90}, size.middle());
    getTextBox()->setText((VLString("   ") + message).c_str());
    return true;
}

void UpDateConfirmationWnd::setTitleImg(const char* image) {
    constexpr float kAboveText = 130;
    addImage(this, image,
             {.position = {getNodeContentSize(this).width / 2, kAboveText}, .anchor = kLowerMiddle});
}

void UpDateConfirmationWnd::onClickReturn(VLButton* button) {
    // A window without a parent has been removed already, so a further tap must not answer again.
    if (!getParent()) return;
    // The callback reads the answer from the window's tag, so the tag is set before the call.
    setTag(button->getTag());
    chosen_(this);
    vlLog("onClickReturn  ok");
    removeSelfFromParentAndCleanup();
}
