#pragma once

#include "Core/SceneFunctions.h"
#include "ScriptSupport/LayoutWidgets.h"
#include "VLWindow.h"
#include "VLWindowController.h"

// The base of feature windows: a controller whose window comes from a layout file. It names its widgets by
// their paths and keeps no pointer to them; LayoutWidgets.h says what each function does.
class LayoutController : public VLEngine::VLWindowController {
public:
    template <class Widget = VLEngine::VLNode>
    Widget* find(const char* path) const {
        return findWidget<Widget>(getWindow(), path);
    }

protected:
    // Returns false when the layout is missing or its root is no window.
    bool initWithLayout(int id) { return VLWindowController::init(loadLayoutAs<VLEngine::VLWindow>(id, id)); }

    void setText(const char* path, const VLEngine::VLString& text) const {
        ::setText(getWindow(), path, text);
    }
    void setImage(const char* path, const char* image) const { ::setImage(getWindow(), path, image); }
    void setVisible(const char* path, bool visible) const { ::setVisible(getWindow(), path, visible); }
    void setFrame(const char* path, const engine::Rect& frame) const { ::setFrame(getWindow(), path, frame); }
    void onClick(const char* path, const engine::Callback<VLEngine::VLButton*>& clicked) const {
        ::onClick(getWindow(), path, clicked);
    }
};

// The controller of the open window with this tag; null when there is none, or one of another class.
template <class Controller>
Controller* openController(int tag) {
    return dynamic_cast<Controller*>(getCurentSceneWindowController(tag));
}
