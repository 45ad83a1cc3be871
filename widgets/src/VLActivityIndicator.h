#pragma once

#include "VLLabel.h"
#include "VLNode.h"
#include "engine/Singleton.h"
#include "vlengine/VLAnimation.h"

namespace VLEngine {

// Shown while the game waits for its server: dims the screen, takes every touch, and closes by itself in the
// end. The three ways to show it have a flag each, all cleared by close(): what was shown since then isn't
// shown again.
class VLActivityIndicator : public VLNode, public engine::Singleton<VLActivityIndicator> {
public:
    static constexpr int kSeconds = 5;

    static void purgeSingleton();

    // True the first time it succeeds. Without its animation it fails, but still dims and takes touches.
    bool init() override;

    void show(float seconds = kSeconds);
    void showEX(float seconds);
    // Null or empty shows no text.
    void showWithText(const char* text, float seconds = kSeconds);
    void close();

    // Whether show() and showEX() may display anything.
    virtual void setShowAble(bool able) { showAble_ = able; }
    virtual bool getShowAble() const { return showAble_; }

    void registerWithTouchDispatcher() override;
    bool touchBegan(engine::Touch* touch) override { return true; }
    void draw() override;

private:
    void showText(const char* text);

    engine::Ref<VLAnimation> animation_;
    engine::Ref<VLLabel> label_;
    bool ready_ = false;
    bool showAble_ = true;
    bool shown_ = false;
    bool shownEX_ = false;
    bool shownWithText_ = false;
};

}  // namespace VLEngine
