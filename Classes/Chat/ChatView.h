#pragma once

#include "ScriptSupport/LayoutController.h"

namespace VLEngine {
class VLDataTransStream;
}

// A small window with the details behind a link: a title, an achievement or a pet's attributes. A message
// that is cut short changes nothing.
class ChatView : public LayoutController {
public:
    bool init();

    void setInfo(const VLEngine::VLString& text);
    void showTitleInfo(VLEngine::VLDataTransStream& message);
    void showAchieveInfo(VLEngine::VLDataTransStream& message);
    void showPetFightAttrInfo(VLEngine::VLDataTransStream& message);
};
