#include "VLBaseScene.h"
#include "gallery/Pages.h"
#include "gallery/Walker.h"
#include "vlengine/VLDraw.h"
#include "vlengine/VLMainScene.h"
#include "vlengine/VLPath.h"

using namespace VLEngine;

namespace gallery {

namespace {

// The map moves with him, in the same step: a frame later, he would tremble.
class Wanderer : public Walker {
public:
    void setPosition(engine::Point position) override {
        Walker::setPosition(position);
        if (getMainScene()) getMainScene()->setMapCenter(position);
    }
};

class Street : public VLMainScene {
public:
    void didFinishLaunching() override {
        addElement(hero_);
        hero_->setPosition({1060, 620});
    }
    void onTouchAtMap(const engine::Point& place) override { hero_->moveToPosition(place); }

private:
    engine::Ref<Wanderer> hero_ = engine::make<Wanderer>();
};

// The street lies behind the user interface, as maps do, so the page has no sheet.
class WalkingPage : public Page {
public:
    bool init() override {
        if (!Page::init()) return false;
        addHeading("行走", "点街上的任意一处，人物会绕过亭子走过去。");
        return true;
    }

    void onEnter() override {
        Page::onEnter();
        const VLString* map = VLPath::getResourceFile(nullptr, "common/map/1001.tmx");
        if (!map) return;
        street_ = engine::make<Street>();
        street_->launchMap(map->c_str());
        VLBaseScene::getRunningScene()->addChild(street_);
    }
    void onExit() override {
        Page::onExit();
        if (street_) street_->removeFromParentAndCleanup(true);
    }
    void draw() override { VLDraw::drawRecttangle({16, 440, 520, 92}, {24, 18, 14, 170}); }

private:
    engine::Ref<Street> street_;
};

}  // namespace

Page* walkingPage() {
    return engine::make<WalkingPage>();
}

}  // namespace gallery
