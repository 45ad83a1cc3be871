#include "ScriptSupport/ScriptEventListener.h"

#include "Core/Requests.h"
#include "VLNode.h"
#include "engine/LuaEngine.h"

#include <cstring>

void ScriptEventListener::onParserBtnClick(VLEngine::VLNode* button) {
    if (!button) return;
    if (button->getTag() == kAllTitlesTag && engine::scripts())
        engine::scripts()->callGlobal("showPlayerTitleWnd");
    const auto content = button->getScriptContent();
    if (int title = 0; button->getTag() == kTitleTag && content.size() >= sizeof title) {
        std::memcpy(&title, content.data(), sizeof title);
        gTitleMsg(title);
    }
}
