#pragma once

#include "engine/Scene.h"

namespace VLEngine {

class VLNavigationController;
class VLNode;

// The base of every scene of the game: the user interface lies above all else that the scene draws.
class VLBaseScene : public engine::Scene {
public:
    static VLBaseScene* scene() { return engine::make<VLBaseScene>(); }
    // Null before the first scene.
    static VLBaseScene* getRunningScene();

    VLBaseScene();
    ~VLBaseScene() override;
    bool init() override;

    // The parent of windows and whatever else belongs on top.
    VLNode* getUINode() const { return uiNode_; }
    VLNavigationController* getNavigationController() const { return navigation_; }

private:
    engine::Ref<VLNode> uiNode_;
    engine::Ref<VLNavigationController> navigation_;
};

}  // namespace VLEngine
