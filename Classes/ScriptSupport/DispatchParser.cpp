/*
 * Turns a short text into a button's title or background. The text is cut at "@", its first
 * character picks the case, and the rest is a title, a picture name or a number.
 */
#include "ScriptSupport/DispatchParser.h"

#include "Core/TextFunctions.h"
#include "DesignUnits.h"
#include "UI/Build.h"
#include "UI/Icons.h"
#include "VLButton.h"

using namespace VLEngine;

namespace {

void setTitle(VLButton& button, const VLString& text) {
    constexpr float kFontSize = 30;  // pixels
    button.setTitle(text.c_str(), "Arial", kFontSize);
}

void setPicture(VLButton& button, const VLString& name, const PicturePart& part = {}) {
    button.setBackgroundImage(uiImagePath((name + ".png").c_str()), part);
}

}  // namespace

void DispatchParser::buttonAddData(VLButton& button, VLString& data) {
    const auto pieces = data.split("@");
    // Copied before data is overwritten, because the rest is still needed below.
    const VLString text = pieces.empty() ? VLString() : pieces.begin()->second;
    data = firstCharacter(text);
    const VLString rest = text.substr(data.length());
    const int number = rest.toInt();
    int sheet = 0;
    switch (data[0]) {
        // These two marks leave the button as it is.
        case '^':
        case '`':
            break;
        case '~':
            // Drops one more character after the mark: "~1Shop" gives the title "Shop".
            setTitle(button, rest.substr(firstCharacter(rest).length()));
            break;
        case '$':
            setPicture(button, rest);
            break;
        case '#': {
            // This call must come before setPicture, which uses the sheet number passed here by
            // reference.
            const engine::Rect part = getItemTypeImage(number, sheet);
            setPicture(button, sheet, setRealRect(part));
            break;
        }
        case '*': {
            const engine::Rect part = getSkillTypeImage(number, sheet);
            setPicture(button, sheet, setRealRect(part));
            break;
        }
        case '%': {
            // "%12@3" shows part 3 of picture 12; "%12" alone takes part 0.
            const int index = pieces.size() > 1 ? pieces.at(1).toInt() : 0;
            setPicture(button, number, setRealRect(ImagePointer(number, index)));
            break;
        }
        default:
            setTitle(button, rest);
    }
}
