/*
 * Runs the scripts that widgets carry when the player touches them, and moves the scene up while a
 * field is being edited. Touches lead to runScript, which queues the script in scripts_, and
 * report then runs each one inside an event of ScriptRequest. Editing is separate: raisedFor_
 * remembers the field that has raised the scene until lowerScene brings it back.
 */
#include "ScriptSupport/ScriptEventListener.h"

#include "Core/Requests.h"
#include "Core/ScriptCalls.h"
#include "DesignUnits.h"
#include "ScriptSupport/ScriptContent.h"
#include "ScriptSupport/ScriptDataParser.h"
#include "ScriptSupport/ScriptRequest.h"
#include "ScriptSupport/UIEditorParser.h"
#include "engine/Actions.h"
#include "engine/Director.h"
#include "engine/Scene.h"
#include "engine/Scheduler.h"

#include <algorithm>

using namespace VLEngine;

namespace {

// The height is in design units.
void moveSceneTo(int height) {
    constexpr float kSeconds = 0.3F;
    if (engine::Scene* scene = engine::director()->runningScene())
        scene->runAction(engine::moveTo(kSeconds, setPoint({0, static_cast<float>(height)})));
}

}  // namespace

void ScriptEventListener::runScript(const VLNode& source, const VLNode& reported) {
    const auto content = source.getScriptContent();
    // A widget without a script reports nothing. The source serves only for this comparison and
    // isn't read through later, so it does no harm when a script removes the widget.
    if (content.empty() || std::ranges::find(scripts_, &source, &Script::source) != scripts_.end()) return;
    // Text and path are taken now, because a script that runs earlier in the queue may change or
    // remove either widget.
    scripts_.push_back({.source = &source,
                        .text = {reinterpret_cast<const char*>(content.data()), content.size()},
                        .path = UIEditorParser::getSingleton()->getIDList(&reported)});
    // A script can tick check boxes that have scripts too, even its own. Those follow when it has ended, and
    // none runs twice for one touch.
    if (scripts_.size() > 1) return;
    // Running a script can append to scripts_, which invalidates a deque's iterators, hence the
    // index. The size is read anew each time, so scripts that join are run as well. The list is
    // cleared only at the end, so that a finished script still counts as run.
    for (std::size_t i = 0; i < scripts_.size(); ++i) report(scripts_[i]);
    scripts_.clear();
}

void ScriptEventListener::report(const Script& script) {
    ScriptRequest* request = ScriptRequest::getSingleton();
    // The event must begin before the script runs, as beginEvent clears the values that the script
    // is about to add.
    request->beginEvent();
    request->setTagList(script.path.c_str());
    ScriptDataParser::getSingleton()->parseData(script.text);
    request->commitEvent();
}

void ScriptEventListener::onRadioGroupItemSelected(VLRadioGroup* group, unsigned /*index*/) {
    runScript(*group, *group);
}

void ScriptEventListener::onListBoxItemSelected(VLListBox* list, VLNode* item, unsigned /*index*/) {
    runScript(*item, *list);
}

void ScriptEventListener::onEditBeginInput(VLEdit* edit) {
    const auto raise = scriptRecord<EditRaise>(*edit);
    if (!raise || !raise->raises) return;
    raisedFor_ = edit;
    moveSceneTo(raise->height);
    engine::director()->scheduler().schedule({this, &ScriptEventListener::watchField}, 0);
}

void ScriptEventListener::onEditEndInput(VLEdit* edit) {
    // When another field has raised the scene in the meantime, the end of the earlier one must not
    // lower it.
    if (edit == raisedFor_.get()) lowerScene();
}

// A field whose window is closed while the player types reports no end of the input.
void ScriptEventListener::watchField() {
    if (!raisedFor_ || !raisedFor_->isRunning()) lowerScene();
}

void ScriptEventListener::lowerScene() {
    engine::director()->scheduler().unschedule({this, &ScriptEventListener::watchField});
    raisedFor_ = nullptr;
    moveSceneTo(0);
}

void ScriptEventListener::onParserBtnClick(VLNode* button) {
    if (!button) return;
    if (button->getTag() == kAllTitlesTag) callScript("showPlayerTitleWnd");
    if (button->getTag() != kTitleTag) return;
    // The content must have exactly the size of an int; otherwise the touch does nothing.
    if (const auto title = scriptRecord<int>(*button)) gTitleMsg(*title);
}
