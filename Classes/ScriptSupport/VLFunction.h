/*
 * Static forwarders that give scripts one flat way into the single UIEditorParser: three load a
 * layout by path, by id or by folder and id, two look a node up by its tag path, and one goes the
 * other way, from a node to its tag list.
 */
#pragma once

#include "ScriptSupport/UIEditorParser.h"

// How scripts load layouts and find their widgets. Paths are tags joined by "-".
struct VLFunction {
    static VLEngine::VLNode* getUiByName(const char* path) { return parser().getUIWithFile(path); }
    static VLEngine::VLNode* getUiById(int id) { return parser().getUIWithFile(id); }
    static VLEngine::VLNode* getUiByZipAndId(int folder, int id) {
        return parser().getUIWithFile(folder, id);
    }
    static VLEngine::VLNode* getUiNodeByIdlistAndParent(const char* path, VLEngine::VLNode* parent) {
        return parser().getNodeByID(path, parent);
    }
    static VLEngine::VLNode* getUiNodeByIdlist(const char* path) { return parser().getNodeByID(path); }
    static VLEngine::VLString getUiIdlist(VLEngine::VLNode* node) { return parser().getIDList(node); }

private:
    static UIEditorParser& parser() { return *UIEditorParser::getSingleton(); }
};
