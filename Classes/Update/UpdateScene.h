#pragma once

#include "VLBaseScene.h"

class UpdateWindowControllor;

// The first scene: shows the logos one after the other, then the update window. Pictures that a build doesn't
// have are left out.
class UpdateScene : public VLEngine::VLBaseScene {
public:
    static UpdateScene* scene() { return engine::make<UpdateScene>(); }

    bool init() override;
    void onEnter() override;

    // Returns null while the logos are showing.
    UpdateWindowControllor* getUpdateWnd() const;

private:
    // Each shows one picture, or goes on to the next step when there is none.
    void showPlatformLogo();
    void buildLogo();
    void showVersionLogo();
    void buildUpdateWindowControllor();

    void pfLogoRemove();
    void logoShade();
    void pVLogoRemove();

    // Shows a logo for some seconds, and then calls the next step. Returns false when its image is missing.
    bool showLogo(const char* picture, int tag, float seconds, void (UpdateScene::*next)());
    void showBackground();

    int fadeAlpha_ = 15;
};
