/*
 * Shows a walking figure as a portrait in a window, and beside it an animation that belongs to no
 * figure. The portrait's node is given the page's own figure_, and the three buttons act on that
 * same object, so they need no access to the node.
 */
#include "VLAnimationNode.h"
#include "VLRoleNode.h"
#include "gallery/Pages.h"
#include "gallery/Walker.h"
#include "vlengine/VLAnimationFactory.h"

using namespace VLEngine;

namespace gallery {

namespace {

class FigurePage : public Page {
public:
    bool init() override {
        if (!Page::init()) return false;
        addHeading("人物", "地图上的人物，也能放进窗口里当画像。");
        addChild(placed(framed(EnumFrameTypeListGold, {300, 380}), {40, 36}));
        VLRoleNode* portrait = VLRoleNode::nodeWithRole(figure_);
        portrait->setAnchorPoint({0.5F, 0.5F});
        portrait->setScale(2);
        // The middle of the frame above: 40 + 300 / 2 = 190 and 36 + 380 / 2 = 226.
        addChild(placed(portrait, {190, 226}));

        addButton("站着", {390, 350, 140, 52}, {this, &FigurePage::stand});
        addButton("走路", {550, 350, 140, 52}, {this, &FigurePage::walk});
        addButton("转身", {390, 280, 140, 52}, {this, &FigurePage::turn});

        constexpr int kWaitingRing = 1157;
        addText("单独的动画", {390, 190});
        VLAnimation* ring = VLAnimationFactory::getSingleton()->generateAnimationFormPlist(
            kWaitingRing, kWaitingRing, EnumFrameAnchorCenter);
        addChild(placed(VLAnimationNode::nodeWithAnimation(ring), {400, 80}));
        return true;
    }

private:
    void stand() { figure_->stand(); }
    void walk() { figure_->walk(); }
    void turn() {
        // Flips the current mirroring, so a second tap turns the figure back. Without an animation
        // the tap does nothing.
        if (VLAnimation* body = figure_->getAnimation()) body->setTransMirror(!body->getTransMirror());
    }

    // Made together with the page, so it exists before init() hands it to the portrait.
    engine::Ref<Walker> figure_ = engine::make<Walker>();
};

}  // namespace

Page* figurePage() {
    return engine::make<FigurePage>();
}

}  // namespace gallery
