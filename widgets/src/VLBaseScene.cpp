/*
 * Sets up what a scene needs for its windows, an interface node and a navigation controller, after
 * the engine's own setup has succeeded.
 */
#include "VLBaseScene.h"

#include "VLNavigationController.h"
#include "VLNode.h"
#include "engine/Director.h"

namespace VLEngine {

// Null, too, when the running scene is of another type, because the cast is checked.
VLBaseScene* VLBaseScene::getRunningScene() {
    return dynamic_cast<VLBaseScene*>(engine::director()->runningScene());
}

VLBaseScene::VLBaseScene() = default;
VLBaseScene::~VLBaseScene() = default;

bool VLBaseScene::init() {
    if (!engine::Scene::init()) return false;
    uiNode_ = VLNode::node();
    navigation_ = engine::make<VLNavigationController>(this);
    addChild(uiNode_, kTopZOrder);
    return true;
}

}  // namespace VLEngine
