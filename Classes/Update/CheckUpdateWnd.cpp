/*
 * Builds a notice of fixed size with two buttons, if there are captions for them, and a text box
 * above. A press on either button comes to onClickReturn, which closes the window and, for the
 * first button only, also asks the server for the update.
 */
#include "Update/CheckUpdateWnd.h"

#include "Core/AppInfo.h"
#include "Core/Send.h"
#include "UI/Build.h"
#include "UI/TextParser.h"
#include "VLTextBox.h"

using namespace VLEngine;

namespace {

constexpr engine::Size kSize{250, 300};
constexpr float kButtonPlaces[] = {10, 140};
constexpr int kUpdateButton = 0;

}  // namespace

bool CheckUpdateWnd::initWithTexts(const char* captions, const char* message) {
    if (!initDialog(kSize)) return false;
    const char* normal = uiImagePath("img/itemViewNormalBtn.png");
    const char* pressed = uiImagePath("img/itemViewClickBtn.png");
    // Captions and both pictures are needed; if one is missing, no button is made at all.
    for (int number = 0; captions && normal && pressed && number < std::ssize(kButtonPlaces); ++number) {
        VLButton* button = VLButton::button();
        button->setBackgroundImage(normal);
        button->setSelectedImage(pressed);
        addChoice(button, captions, number, kButtonPlaces[number]);
    }
    addTextBox({230, 220}, kSize.middle() + engine::Point{0, 20});
    // Set before the text is added, so that the box already has the parser for its marks.
    getTextBox()->setParserDelegate(TextParser::getSingleton());
    getTextBox()->addText(message);
    return true;
}

void CheckUpdateWnd::onClickReturn(VLButton* button) {
    if (button->getTag() == kUpdateButton)
        send(makeMessage(_MSG_UPDATE, VLString("NOKIA_N73"), kClientVersion));
    removeSelfFromParentAndCleanup();
}
