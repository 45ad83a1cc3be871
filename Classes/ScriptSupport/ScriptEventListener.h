#pragma once

#include "engine/Singleton.h"

namespace VLEngine {
class VLNode;
}

// Hears of clicks in windows that servers and scripts describe.
class ScriptEventListener : public engine::Object, public engine::Singleton<ScriptEventListener> {
public:
    // Tags of the badges in rows of text. The second one has the title's id as its script content.
    static constexpr int kAllTitlesTag = 0;
    static constexpr int kTitleTag = 1;

    void onParserBtnClick(VLEngine::VLNode* button);
};
