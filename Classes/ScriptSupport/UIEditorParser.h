#pragma once

#include "VLNode.h"
#include "engine/Singleton.h"

#include <span>
#include <vector>

// Builds widgets from layout files, and finds them again by the tags on the way down to them, joined by "-":
// "1007-3-12" is the widget 12 in the widget 3 of the window 1007.
class UIEditorParser : public engine::Object, public engine::Singleton<UIEditorParser> {
public:
    // Builds the layout "common/ui/<folder>/<file>.ui" of the resources, or of the package that the server
    // sent for the folder. Returns null when there is none; the server then hears of it. Nobody has added the
    // widget yet.
    VLEngine::VLNode* getUIWithFile(int folder, int file);
    VLEngine::VLNode* getUIWithFile(int id) { return getUIWithFile(id, id); }
    // Builds a layout from a file of the writable folder.
    VLEngine::VLNode* getUIWithFile(const char* name);

    // Splits a path into its tags.
    static std::vector<int> parserIDString(const char* path);
    // Returns the parent itself for an empty path; null when a step is missing.
    VLEngine::VLNode* getNodeByID(std::span<const int> tags, VLEngine::VLNode* parent);
    VLEngine::VLNode* getNodeByID(const char* path, VLEngine::VLNode* parent) {
        return getNodeByID(parserIDString(path), parent);
    }
    // These two search from the running scene's UI root.
    VLEngine::VLNode* getNodeByID(std::span<const int> tags);
    VLEngine::VLNode* getNodeByID(const char* path) { return getNodeByID(parserIDString(path)); }
    VLEngine::VLString getIDList(const VLEngine::VLNode* node) { return VLEngine::VLNode::getUIlist(node); }
};
