#pragma once

#include "MapObjects/MapObject.h"
#include "MapObjects/Titles.h"
#include "Protocol/UserAttribute.h"

// Stores and shows a text attribute that the records of the hero and of other players have in common. Other
// attributes change nothing.
template <class Record>
void changeTitleText(MapObject& figure, Record& info, std::uint32_t attribute,
                     const VLEngine::VLString& text) {
    switch (attribute) {
        case USERATTRIB_TRIBE_NAME:
            info.szTribeName = text;
            return figure.setTitle(tribeTitle(text), kTribeTitle);
        case USERATTRIB_SWORN_TITLE:
            info.szSwornTitle = text;
            break;
        case USERATTRIB_SWORN_FONT_SIZE:
            info.szSwornFontSize = text;
            break;
        default:
            return;
    }
    figure.removeTitle(kSwornTitle);
    figure.setTitle(swornTitle(info.szSwornTitle, info.szSwornFontSize), kSwornTitle);
}
