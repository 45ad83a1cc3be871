#pragma once

#include "engine/Ref.h"
#include "engine/ScriptHandler.h"

namespace VLEngine {

class VLNavigationController;
class VLWindow;

// What a script hears of a controller, after the controller's tag.
// tolua_begin
enum LuaControllerEvent {
    LuaControllerEventPushEnded,
    LuaControllerEventPopBegan,
    LuaControllerEventAddEnded,
    LuaControllerEventRemoveBegan,
    LuaControllerEventBackToSelf
};
// tolua_end

// Owns one window and its logic. Each feature's window has a subclass; a navigation controller opens and
// closes it.
class VLWindowController : public engine::Object {
public:
    // Null without a window.
    static VLWindowController* controllerWithWindow(VLWindow* window) {
        return engine::make<VLWindowController>(window);
    }

    VLWindowController();
    ~VLWindowController() override;

    // Takes the window's tag for its own.
    virtual bool init(VLWindow* window);

    VLWindow* getWindow() const { return window_; }
    int getTag() const { return tag_; }
    void setTag(int tag) { tag_ = tag; }
    // The stack that the controller is on, or null.
    VLNavigationController* bindNavigationController() const;

    // Each is followed by the script event of the same moment.
    virtual void onPushEnded() {}
    virtual void onPopBegan() {}
    virtual void onAddEnded() {}
    virtual void onRemovBegan() {}
    // A window has closed and this one is on top now.
    virtual void onBackToSelf() {}

    void luaSetSelectorOnEvent(int handler) { scriptEvent_.set(handler); }

    // Lets go of the script function and stops the controller's timers.
    virtual void cleanup();

    // True from the start of the leave animation until the controller is opened again.
    virtual bool getRemoveIng() const { return leaving_; }
    virtual void setRemoveIng(bool leaving) { leaving_ = leaving; }

private:
    friend class VLNavigationController;
    void doCleanupIfNotBeAdded();

    engine::Ref<VLWindow> window_;
    engine::Weak<VLNavigationController> navigation_;
    engine::ScriptHandler scriptEvent_;
    int tag_ = -1;
    bool leaving_ = false;
};

}  // namespace VLEngine
