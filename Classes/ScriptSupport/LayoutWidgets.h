#pragma once

#include "VLButton.h"
#include "vlengine/VLString.h"

// Finds and fills the widgets of a layout by their paths, the tags below the root joined by "-". Servers send
// layouts and scripts remove widgets, so each function does nothing for a widget that is missing or of
// another type, and for a null root.

// Builds "common/ui/<folder>/<file>.ui"; null without the file.
VLEngine::VLNode* loadLayout(int folder, int file);
// Removes the package in which a server has sent this layout, if that hides one of the game's own. Otherwise
// it stays, with the other panels of the server's window, and the result is false.
bool removeSentLayout(int folder, int file);
// Builds a layout whose root must be of one class; null when it is missing or has another root.
template <class Widget>
Widget* loadLayoutAs(int folder, int file) {
    auto* root = dynamic_cast<Widget*>(loadLayout(folder, file));
    // What a server sent under the number of the game's own layout must not hide that one for good.
    if (!root && removeSentLayout(folder, file)) return loadLayoutAs<Widget>(folder, file);
    return root;
}

VLEngine::VLNode* findWidget(VLEngine::VLNode* root, const char* path);
template <class Widget>
Widget* findWidget(VLEngine::VLNode* root, const char* path) {
    return dynamic_cast<Widget*>(findWidget(root, path));
}

// Sets the text of a label, a text box or an edit box.
void setText(VLEngine::VLNode* root, const char* path, const VLEngine::VLString& text);
// Sets the picture of an image, or the background of a button, by its name in the folder of the user
// interface. A missing one leaves what was there.
void setImage(VLEngine::VLNode* root, const char* path, const char* image);
void setVisible(VLEngine::VLNode* root, const char* path, bool visible);
// Sets position and size, in design units.
void setFrame(VLEngine::VLNode* root, const char* path, const engine::Rect& frame);
void onClick(VLEngine::VLNode* root, const char* path, const engine::Callback<VLEngine::VLButton*>& clicked);
