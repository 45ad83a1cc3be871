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

class Meadow : public VLMainScene {
public:
    void didFinishLaunching() override {
        addElement(hero_);
        hero_->setPosition({400, 400});
    }
    void onTouchAtMap(const engine::Point& place) override { hero_->moveToPosition(place); }

private:
    engine::Ref<Wanderer> hero_ = engine::make<Wanderer>();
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
