#include "ScriptSupport/UIEditorParser.h"

#include "Core/SceneFunctions.h"
#include "ScriptSupport/UICreater.h"
#include "engine/FileUtility.h"
#include "vlengine/VLPath.h"

using namespace VLEngine;

VLNode* UIEditorParser::getUIWithFile(int folder, int file) {
    return UILoad().build(folder, file);
}

VLNode* UIEditorParser::getUIWithFile(const char* name) {
    // Scripts give the name.
    const auto path = engine::pathInside(VLPath::getWritableDirectory(), name ? name : "");
    if (!path) return nullptr;
    VLInputStream file(path->c_str());
    UILoad load;
    return UICreater(load, 0).createUI(readUIRecords(file));
}

VLNode* UIEditorParser::getNodeByID(const char* path, VLNode* parent) {
    VLNode* node = parent;
    for (const auto& [index, tag] : VLString(path).split("-"))
        if (node) node = node->getChildByTag(tag.toInt());
    return node;
}

VLNode* UIEditorParser::getNodeByID(const char* path) {
    return getNodeByID(path, runningUINode());
}
