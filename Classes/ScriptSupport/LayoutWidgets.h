#pragma once

#include "VLButton.h"
#include "VLWindow.h"
#include "vlengine/VLString.h"

// Finds and fills the widgets of a layout by their paths, the tags below the root joined by "-". Servers send
// layouts and scripts remove widgets, so each function does nothing for a widget that is missing or of
// another type, and for a null root.

// Builds "common/ui/<folder>/<file>.ui"; null without the file.
VLEngine::VLNode* loadLayout(int folder, int file);
// Builds the window "common/ui/<id>/<id>.ui"; null when the layout is missing or its root is no window.
VLEngine::VLWindow* loadWindow(int id);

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
