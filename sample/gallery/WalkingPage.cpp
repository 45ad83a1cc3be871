#include "VLBaseScene.h"
#include "engine/Director.h"
#include "gallery/Pages.h"
#include "gallery/Walker.h"
#include "vlengine/VLDraw.h"
#include "vlengine/VLMainScene.h"
#include "vlengine/VLPath.h"

using namespace VLEngine;

namespace gallery {

namespace {

class Meadow : public VLMainScene {
public:
    void didFinishLaunching() override {
        hero_->setPosition({400, 400});
        addElement(hero_);
        engine::director()->scheduler().scheduleUpdate(this);
    }
    void onTouchAtMap(const engine::Point& place) override { hero_->moveToPosition(place); }
    void update(float seconds) override { setMapCenter(hero_->getPosition()); }

private:
    engine::Ref<Walker> hero_ = engine::make<Walker>();
};

// The meadow lies behind the user interface, as maps do, so the page has no sheet.
class WalkingPage : public Page {
public:
    bool init() override {
        if (!Page::init()) return false;
        addHeading("行走", "点草地上的任意一处，人物会绕过湖和墙走过去。");
        return true;
    }

    void onEnter() override {
        Page::onEnter();
        const VLString* map = VLPath::getResourceFile(nullptr, "common/map/1001.tmx");
        if (!map) return;
        meadow_ = engine::make<Meadow>();
        meadow_->launchMap(map->c_str());
        VLBaseScene::getRunningScene()->addChild(meadow_);
    }
    void onExit() override {
        Page::onExit();
        if (meadow_) meadow_->removeFromParentAndCleanup(true);
    }
    void draw() override { VLDraw::drawRecttangle({16, 440, 520, 92}, {24, 18, 14, 170}); }

private:
    engine::Ref<Meadow> meadow_;
};

}  // namespace

Page* walkingPage() {
    return engine::make<WalkingPage>();
}

}  // namespace gallery
