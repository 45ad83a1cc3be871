#include "ScriptSupport/UIEditorParser.h"

#include "Core/SceneFunctions.h"
#include "ScriptSupport/LayoutWidgets.h"
#include "ScriptSupport/UICreater.h"
#include "UI/Build.h"
#include "VLWindow.h"
#include "engine/FileUtility.h"
#include "vlengine/VLPath.h"

using namespace VLEngine;

VLNode* UIEditorParser::getUIWithFile(int folder, int file) {
    VLNode* tree = UILoad().build(folder, file);
    // A layout that a server sent, and that gives nothing, must not hide the game's own for good.
    if (!tree && removeSentLayout(folder, file)) return getUIWithFile(folder, file);
    return tree;
}

VLNode* UIEditorParser::getUIWithFile(const char* name) {
    // The name comes from a script, so it must not lead out of the writable folder.
    const auto path = engine::pathInside(VLPath::getWritableDirectory(), name ? name : "");
    if (!path) return nullptr;
    VLInputStream file(path->c_str());
    UILoad load;
    return UICreater(load, 0).parseUIDataAndCreate(readUIRecords(file));
}

std::vector<int> UIEditorParser::parserIDString(const char* path) {
    std::vector<int> tags;
    for (const auto& [index, tag] : VLString(path).split("-")) tags.push_back(tag.toInt());
    return tags;
}

VLNode* UIEditorParser::getNodeByID(std::span<const int> tags, VLNode* parent) {
    VLNode* node = parent;
    for (const int tag : tags)
        if (node) node = node->getChildByTag(tag);
    return node;
}

VLNode* UIEditorParser::getNodeByID(std::span<const int> tags) {
    VLNode* screen = runningUINode();
    // A script that opens a window again means the new one, also while the last one still slides out.
    const auto* window = tags.empty() ? nullptr : childOf<VLWindow>(screen, tags.front());
    VLWindow* next = window && window->isLeaving() ? getCurentSceneWindow(tags.front()) : nullptr;
    return next ? getNodeByID(tags.subspan(1), next) : getNodeByID(tags, screen);
}
