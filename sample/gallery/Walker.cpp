/*
 * Swaps a figure's animation between standing and walking, and mirrors it by the direction of its
 * steps.
 */
#include "gallery/Walker.h"

#include "vlengine/VLAnimationFactory.h"

using namespace VLEngine;

namespace gallery {

Walker::Walker() {
    setMoveInterval(3);
    stand();
}

void Walker::stand() {
    show(101);
}

void Walker::walk() {
    show(102);
}

void Walker::willSetPosition(engine::Point position) {
    // The last step may lead back a little, which is no reason to turn round.
    if (position == getDestination()) return;
    // Measured from the old position, so this must run before the new one is stored. A purely
    // vertical step keeps the facing.
    const float step = position.x - getPosition().x;
    if (step != 0 && getAnimation()) getAnimation()->setTransMirror(step < 0);
}

void Walker::show(unsigned action) {
    constexpr int kFrameFile = 21001;
    constexpr unsigned kFirstAnimation = 100000;
    VLAnimation* animation =
        VLAnimationFactory::getSingleton()->generateAnimationById(kFrameFile, kFirstAnimation + action);
    if (!animation) return;
    // Carries the facing over to the new animation.
    animation->setTransMirror(getAnimation() && getAnimation()->getTransMirror());
    setAnimation(animation);
}

}  // namespace gallery
