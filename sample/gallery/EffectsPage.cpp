/*
 * Shows drifting petals from a particle file and one picture that four buttons set in motion. The
 * buttons lead to small methods that make an action and hand it to play(), which first puts the
 * picture back to rest. So a tap in the middle of one action starts the next from the same state.
 */
#include "VLAnimationHelp.h"
#include "VLFade.h"
#include "VLImage.h"
#include "VLParticleNode.h"
#include "VLShake.h"
#include "engine/Actions.h"
#include "gallery/Pages.h"

using namespace VLEngine;

namespace gallery {

namespace {

class EffectsPage : public Page {
public:
    bool init() override {
        if (!Page::init()) return false;
        addHeading("特效", "风里的花瓣，和一张图片的四种动作。");
        addChild(placed(VLParticleNode::nodeWithFileName("common/particle/petals.plist", {1, 1}), {30, 50}));
        picture_ = VLImage::imageWithFile(VLAnimationHelp::getRealUIResourcePath("img/platformIcon.png"));
        // The page can't do without its picture, so a failed load fails the page, before the
        // picture is used.
        if (!picture_) return false;
        picture_->setAnchorPoint({0.5F, 0.5F});
        picture_->setScale(0.7F);
        addChild(placed(picture_.get(), kPicturePlace));

        addButton("淡出淡入", {40, 40, 150, 52}, {this, &EffectsPage::fade});
        addButton("震动", {210, 40, 150, 52}, {this, &EffectsPage::shake});
        addButton("旋转", {380, 40, 150, 52}, {this, &EffectsPage::turn});
        addButton("跳跃", {550, 40, 150, 52}, {this, &EffectsPage::jump});
        return true;
    }

private:
    // Used both by init() and by play(), so that the picture returns to where it began.
    static constexpr engine::Point kPicturePlace{kPageSize.width / 2, 270};

    // Two halves of 0.6 seconds, so the picture is visible again at the end.
    void fade() { play(engine::sequence({VLFadeOut::create(0.6F), VLFadeIn::create(0.6F)})); }
    void shake() { play(VLFallOffShake::create(0.6F, 12)); }
    void turn() { play(engine::rotateBy(0.8F, 360)); }
    void jump() { play(engine::jumpBy(0.8F, {}, 60, 2)); }

    // From rest: an action that began in the middle of another would end beside the picture's place.
    void play(engine::Action* action) {
        // Stopped first, or the running action could change the values set below. A fade cut off
        // halfway would otherwise leave the next action with a pale picture. The scale from init()
        // is not restored here, which an action that changes it would need.
        picture_->stopAllActions();
        picture_->setPosition(kPicturePlace);
        picture_->setRotation(0);
        picture_->setOpacity(255);
        picture_->runAction(action);
    }

    engine::Ref<VLImage> picture_;
};

}  // namespace

Page* effectsPage() {
    return engine::make<EffectsPage>();
}

}  // namespace gallery
