/*
 * Carries the exchange with the server about its windows, all of it in _MSG_CLIENTUI messages that
 * start with a subcommand. requestScript remembers the window's id and asks for it, and
 * responseScript acts on what comes back: it opens the window, runs commands or makes another
 * request. Events are gathered in event_ from beginEvent to commitEvent. Answers arrive only after
 * onSingletonCreated has registered the handler.
 */
#include "ScriptSupport/ScriptRequest.h"

#include "Core/DeviceFiles.h"
#include "Core/Send.h"
#include "Core/Upcalls.h"
#include "ScriptSupport/ScriptDataParser.h"
#include "ScriptSupport/UIEditorParser.h"
#include "VLBaseScene.h"
#include "VLNavigationController.h"
#include "VLWindow.h"
#include "vlengine/VLFile.h"
#include "vlengine/VLInputStream.h"
#include "vlengine/VLMessageCenter.h"
#include "vlengine/VLPath.h"

#include <fmt/format.h>

using namespace VLEngine;

namespace {

enum SubCommand { RequestUi = 10, OpenUi = 13, RunCommands = 14, ReportEvent = 15 };

// An event always carries this many numbers, and as many texts.
constexpr std::size_t kSentValues = 6;

// Creates the folder in which the packages of windows are stored.
void createResourcePath() {
    VLDirectory::createDirectory(writablePath("ui").c_str());
}

// Reads the first line of version.dat in the package, which is "ui/12.zip" for the id 12. Without
// that file the version is 0, and requestScript sends this to the server.
int storedVersion(int id) {
    const std::string package = fmt::format("ui/{}.zip", id);
    const VLString* path = VLPath::getResourceFile(package.c_str(), "version.dat");
    if (!path) {
        reportMissingFile("version.dat");
        return 0;
    }
    VLString version;
    VLInputStream(path->c_str()).readLine(version);
    return version.toInt();
}

// Returns whether the layout with this tag is open already. A window that still slides out ends at once, so
// that the new one can open.
bool isUiOpen(VLNode* screen, int tag) {
    // The reference keeps the node alive while it is taken out of its parent below.
    const engine::Ref<engine::Node> shown = screen->getChildByTag(tag);
    const auto* window = dynamic_cast<VLWindow*>(shown.get());
    // Anything but a leaving window counts as open if it exists, and a missing child gives false.
    if (!window || !window->isLeaving()) return shown;
    shown->removeFromParentAndCleanup(true);
    return false;
}

// Fills the places that a script has left unused: 0 for numbers, an empty text for texts.
template <class T>
T valueAt(const std::vector<T>& values, std::size_t index) {
    return index < values.size() ? values[index] : T();
}

}  // namespace

void ScriptRequest::onSingletonCreated() {
    createResourcePath();
    VLMessageCenter::getSingleton()->registCommand(_MSG_CLIENTUI, {this, &ScriptRequest::responseScript});
}

void ScriptRequest::requestScript(int id, int argument) {
    // responseScript reads no id from an OpenUi answer, so it opens the window remembered here,
    // the last one asked for.
    currentScriptId_ = id;
    VLDataTransStream message(_MSG_CLIENTUI);
    message.writeShort(OpenUi).writeInt(id).writeInt(storedVersion(id)).writeInt(argument);
    send(message);
}

void ScriptRequest::parseUi(int id) {
    const VLBaseScene* scene = VLBaseScene::getRunningScene();
    VLNode* tree = scene ? UIEditorParser::getSingleton()->getUIWithFile(id) : nullptr;
    // The tree has to be built before this check, because the tag to look for is known only from
    // its root.
    if (!tree || isUiOpen(scene->getUINode(), tree->getTag())) return;
    if (auto* window = dynamic_cast<VLWindow*>(tree))
        scene->getNavigationController()->pushWindowController(
            VLWindowController::controllerWithWindow(window));
    else
        scene->getUINode()->addChild(tree);
}

void ScriptRequest::beginEvent() {
    // The id is copied, so a script that requests another window during the event doesn't change
    // which window the event is reported for.
    event_.scriptId = currentScriptId_;
    event_.numbers.clear();
    event_.texts.clear();
}

void ScriptRequest::setTagList(const char* path) {
    if (path) event_.tagList = path;
}

void ScriptRequest::commitEvent() {
    VLDataTransStream message(_MSG_CLIENTUI);
    message.writeShort(ReportEvent).writeInt(event_.scriptId).writeString(event_.tagList);
    // Numbers and texts alternate: the number 7 with the texts "a" and "b" goes out as 7, "a", 0,
    // "b", and then four pairs of 0 and an empty text. Values after the sixth are dropped.
    for (std::size_t i = 0; i < kSentValues; ++i)
        message.writeInt(valueAt(event_.numbers, i)).writeString(valueAt(event_.texts, i));
    send(message);
}

void ScriptRequest::responseScript(VLDataTransStream& message) {
    const int command = message.readShort();
    if (command == OpenUi) {
        parseUi(currentScriptId_);
    } else if (command == RunCommands) {
        ScriptDataParser::getSingleton()->parseData(message);
    } else if (command == RequestUi) {
        const int id = message.readInt();
        // An id that couldn't be read must not replace the current one.
        if (!message.hasFailed()) requestScript(id, 0);
    }
}
