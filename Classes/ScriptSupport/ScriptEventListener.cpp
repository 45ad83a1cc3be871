#include "ScriptSupport/ScriptEventListener.h"

#include "Core/Requests.h"
#include "DesignUnits.h"
#include "ScriptSupport/ScriptContent.h"
#include "ScriptSupport/ScriptDataParser.h"
#include "ScriptSupport/ScriptRequest.h"
#include "ScriptSupport/UIEditorParser.h"
#include "engine/Actions.h"
#include "engine/Director.h"
#include "engine/LuaEngine.h"
#include "engine/Scene.h"

#include <string>

using namespace VLEngine;

namespace {

void moveScene(const VLEdit& edit, bool up) {
    constexpr float kSeconds = 0.3F;
    const auto raise = scriptRecord<EditRaise>(edit);
    engine::Scene* scene = engine::director()->runningScene();
    if (!scene || !raise || !raise->raises) return;
    const engine::Point place{0, up ? static_cast<float>(raise->height) : 0};
    scene->runAction(engine::moveTo(kSeconds, setPoint(place)));
}

}  // namespace

void ScriptEventListener::runScript(const VLNode& source, const VLNode& reported) {
    // A copy, since a script can replace itself.
    const auto content = source.getScriptContent();
    const std::string script(reinterpret_cast<const char*>(content.data()), content.size());
    // A script can tick check boxes, also the one that it belongs to: that starts no event within this one.
    if (script.empty() || running_) return;
    running_ = true;
    ScriptRequest* request = ScriptRequest::getSingleton();
    request->beginEvent();
    request->setTagList(UIEditorParser::getSingleton()->getIDList(&reported).c_str());
    ScriptDataParser::getSingleton()->parseData(script);
    request->commitEvent();
    running_ = false;
}

void ScriptEventListener::onRadioGroupItemSelected(VLRadioGroup* group, unsigned /*index*/) {
    runScript(*group, *group);
}

void ScriptEventListener::onListBoxItemSelected(VLListBox* list, VLNode* item, unsigned /*index*/) {
    runScript(*item, *list);
}

void ScriptEventListener::onEditBeginInput(VLEdit* edit) {
    moveScene(*edit, true);
}

void ScriptEventListener::onEditEndInput(VLEdit* edit) {
    moveScene(*edit, false);
}

void ScriptEventListener::onParserBtnClick(VLNode* button) {
    if (!button) return;
    if (button->getTag() == kAllTitlesTag && engine::scripts())
        engine::scripts()->callGlobal("showPlayerTitleWnd");
    if (button->getTag() != kTitleTag) return;
    if (const auto title = scriptRecord<int>(*button)) gTitleMsg(*title);
}
