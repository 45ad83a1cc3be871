#pragma once

#include "VLNode.h"
#include "engine/NotBuilt.h"
#include "engine/Singleton.h"

// Builds widgets from layout files, and finds them again by the tags on the way down to them, joined by "-".
class UIEditorParser : public engine::Object, public engine::Singleton<UIEditorParser> {
public:
    // A layout of the game's resources, from the folder of the same number or another one.
    VLEngine::VLNode* getUIWithFile(int id) { return getUIWithFile(id, id); }
    VLEngine::VLNode* getUIWithFile(int folder, int id) { return NOT_BUILT("layout files"); }
    // In the writable folder.
    VLEngine::VLNode* getUIWithFile(const char* path) { return NOT_BUILT("layout files"); }

    VLEngine::VLNode* getNodeByID(const char* path, VLEngine::VLNode* parent) {
        return NOT_BUILT("finding a widget by its tags");
    }
    // From the running scene's UI root.
    VLEngine::VLNode* getNodeByID(const char* path) { return NOT_BUILT("finding a widget by its tags"); }
    VLEngine::VLString getIDList(const VLEngine::VLNode* node) { return VLEngine::VLNode::getUIlist(node); }
};
