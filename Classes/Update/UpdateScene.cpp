/*
 * Takes the player through a chain of start pictures and ends it with the update window. Entering
 * the scene starts the chain; a step either shows its picture and leaves the next step to a timer,
 * or passes straight on when there is nothing to show. The pictures and the window hang in the UI
 * node, where the later steps find them again by tag.
 */
#include "Update/UpdateScene.h"

#include "Core/AppInfo.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "UI/Backdrop.h"
#include "UI/Build.h"
#include "Update/UpdateProcessor.h"
#include "Update/UpdateWindowControllor.h"
#include "VLImage.h"
#include "engine/Actions.h"
#include "engine/Device.h"
#include "engine/Director.h"
#include "vlengine/VLDetectLog.h"

using namespace VLEngine;

namespace {

enum Tag { VersionLogo = 996, PlatformLogo = 997, FadingLogo = 998 };

constexpr float kPlatformLogoSeconds = 2;
constexpr float kVersionLogoSeconds = 3;
constexpr float kFadeStepSeconds = 0.1F;
// The alpha starts at 15, so 24 steps of 10 bring it to exactly 255, after about 2.4 seconds.
// Other numbers could overshoot 255 and wrap in the cast to a byte.
constexpr int kFadeStep = 10;

constexpr int kOpaque = 255;

// The background is made for windows of 480 points.
constexpr float kWideWindowScale = 1.1833333F;

// The builds with these tags skip the logos, or show one more.
constexpr const char* kWithoutLogos = "_DWKP";
constexpr const char* kWithLogo = "_7HQRT";

}  // namespace

bool UpdateScene::init() {
    if (!VLBaseScene::init()) return false;
    UpdateProcessor::getSingleton();
    UpdateProcessor::readSoundIsOpenSet();
    return true;
}

void UpdateScene::onEnter() {
    const VLDetectLogObject trace(__FILE__, __func__, __LINE__);
    VLBaseScene::onEnter();
    showPlatformLogo();
}

UpdateWindowControllor* UpdateScene::getUpdateWnd() const {
    // The cast is unchecked and relies on no other child of the UI node using this tag.
    return static_cast<UpdateWindowControllor*>(getUINode()->getChildByTag(UpdateWindowControllor::kTag));
}

void UpdateScene::showPlatformLogo() {
    if (showLogo("img/platformIcon.png", PlatformLogo, kPlatformLogoSeconds, &UpdateScene::pfLogoRemove))
        return;
    // The tag counts only without a platform picture; pfLogoRemove goes on to buildLogo in either
    // case.
    if (hasBuildTag(kWithoutLogos))
        buildUpdateWindowControllor();
    else
        buildLogo();
}

void UpdateScene::pfLogoRemove() {
    getUINode()->removeChildByTag(PlatformLogo, true);
    buildLogo();
}

void UpdateScene::buildLogo() {
    VLNode* backdrop = VLNode::node();
    backdrop->setBackgroundColor({0, 0, 0, 255});
    getUINode()->addChild(backdrop);

    const char* picture = nullptr;
    if (hasBuildTag(kWithLogo)) {
        picture = uiImagePath("imgBK/new00134.pn");
        if (!picture) picture = uiImagePath("img/new00134.pn");
    }
    if (!picture) return showVersionLogo();

    // The logo lies below the node's own colour, which grows darker step by step.
    VLNode* shade = VLNode::node();
    centerOnScreen(shade);
    getUINode()->addChild(shade, 0, FadingLogo);
    // Without the image the shade still darkens, so the chain goes on.
    if (VLImage* logo = VLImage::imageWithFile(picture)) {
        centerOnScreen(logo);
        shade->addChild(logo, -1);
    }
    engine::director()->scheduler().schedule({this, &UpdateScene::logoShade}, kFadeStepSeconds);
}

void UpdateScene::logoShade() {
    fadeAlpha_ += kFadeStep;
    if (VLNode* shade = getUINode()->getChildByTag(FadingLogo))
        shade->setBackgroundColor({0, 0, 0, static_cast<std::uint8_t>(fadeAlpha_)});
    if (fadeAlpha_ < kOpaque) return;
    // Has to happen before the next step, or the timer would show the version logo again at its
    // next tick.
    engine::director()->scheduler().unschedule({this, &UpdateScene::logoShade});
    getUINode()->removeChildByTag(FadingLogo, true);
    showVersionLogo();
}

void UpdateScene::showVersionLogo() {
    if (!showLogo("img/versionIcon.png", VersionLogo, kVersionLogoSeconds, &UpdateScene::pVLogoRemove))
        buildUpdateWindowControllor();
}

void UpdateScene::pVLogoRemove() {
    getUINode()->removeChildByTag(VersionLogo, true);
    buildUpdateWindowControllor();
}

void UpdateScene::buildUpdateWindowControllor() {
    showBackground();

    UpdateWindowControllor* window = UpdateWindowControllor::createUpdateWndCtrl(false);
    if (!window) {
        engine::messageBox(languageText("installing program error"), languageText("sorry"));
        return;
    }
    centerOnScreen(window);
    getUINode()->addChild(window, 0, UpdateWindowControllor::kTag);
}

void UpdateScene::showBackground() {
    VLImage* background = VLImage::imageWithFile(uiImagePath(kTitleBackdrop));
    if (!background) return;
    // 480 points times 1.1833333 gives 568, so only the width is stretched.
    if (isIphone5())
        background->setScale(kWideWindowScale, 1);
    else
        scaleToScreen(background);
    getUINode()->addChild(background);
}

bool UpdateScene::showLogo(const char* picture, int tag, float seconds, void (UpdateScene::*next)()) {
    VLImage* logo = VLImage::imageWithFile(uiImagePath(picture));
    if (!logo) return false;
    centerOnScreen(logo);
    getUINode()->addChild(logo, 0, tag);
    // The sequence runs on the scene and not on the logo, so the next step can remove the logo
    // without ending the action that is calling it.
    runAction(engine::sequence({engine::delay(seconds), engine::callFunc({this, next})}));
    return true;
}
