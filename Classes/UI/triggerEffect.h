#pragma once

#include "VLDragNode.h"

// An animation over everything on the screen. Each is made, and shown when a scene is running; null when
// there is no such animation.
class triggerEffect : public VLEngine::VLDragNode {
public:
    using Callback = engine::Callback<triggerEffect*>;

    // Plays once.
    static triggerEffect* createShowedEffect(unsigned group, unsigned index,
                                             engine::Point center = centerOfScreen());
    // Plays until it is stopped by its tag.
    static triggerEffect* createShowedEffect(unsigned group, unsigned index, int tag,
                                             engine::Point center = centerOfScreen());
    static void stopShowedEffect(int tag);

    // The callback runs when an effect that plays once has ended.
    void setReturnSelector(const Callback& callback) { ended_ = callback; }

private:
    static engine::Point centerOfScreen();
    static triggerEffect* show(unsigned group, unsigned index, int tag, engine::Point center, bool playsOnce);
    bool createEffectAni(unsigned group, unsigned index, engine::Point center, bool playsOnce);
    void onAniRunEnd();

    Callback ended_;
};
