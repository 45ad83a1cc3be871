/*
 * Shows the kinds of progress bar in a column at the left and six picture timers in a grid at the
 * right. The bars are moved by update, which the page schedules when it is entered; the timers run
 * on their own through a repeated action. bars_ keeps the bars in the order in which the wave
 * passes through them.
 */
#include "VLAnimationHelp.h"
#include "VLImage.h"
#include "VLProgressBar.h"
#include "VLProgressTimer.h"
#include "VLProgressTo.h"
#include "engine/Actions.h"
#include "engine/Director.h"
#include "gallery/Pages.h"

#include <cmath>

using namespace VLEngine;

namespace gallery {

namespace {

class ProgressPage : public Page {
public:
    bool init() override {
        if (!Page::init()) return false;
        addHeading("进度", "条被截短，不被拉长；图片像扇子一样打开，或从一边长出来。");
        for (int type = EnumProgressBarTypeGay; type < EnumProgressBarLoadingMap; ++type) {
            // The type also sets the row, each one 40 lower than the one before.
            VLProgressBar* bar =
                placed(VLProgressBar::barWithType(type), {40, 390 - 40 * static_cast<float>(type)});
            bar->setMaxValue(100);
            addChild(bar);
            bars_.emplace_back(bar);
        }
        const char* picture = VLAnimationHelp::getRealUIResourcePath("imgBK/img0004.jp");
        for (int type = 0; type < 6; ++type) addTimer(picture, type);
        return true;
    }

    void onEnter() override {
        Page::onEnter();
        engine::director()->scheduler().scheduleUpdate(this);
    }

    // The bars rise and fall like a wave.
    void update(float seconds) override {
        seconds_ += seconds;
        float phase = seconds_;
        for (const auto& bar : bars_) {
            // The value stays between 10 and 100, so it is never negative for the cast and never
            // above the maximum. The first bar starts near 10, and each next one is half a radian
            // behind.
            bar->setValue(static_cast<unsigned>(55 - 45 * std::cos(phase)));
            phase -= 0.5F;
        }
    }

private:
    void addTimer(const char* picture, int type) {
        // Two columns and three rows: type 5 gives column 1 and row 2, so its centre is at (640,
        // 156).
        const int column = type % 2;
        const int row = type / 2;
        const engine::Point place{495 + 145 * static_cast<float>(column),
                                  376 - 110 * static_cast<float>(row)};
        VLImage* faded = VLImage::imageWithFile(picture);
        faded->setTransparency(0.2F);
        VLProgressTimer* timer = VLProgressTimer::progressWithFile(picture);
        timer->setType(static_cast<VLProgressTimerType>(type));
        timer->runAction(engine::repeatForever(VLProgressFromTo::actionWithDuration(4, 0, 100)));
        // The faint picture is added first, so that the timer opens on top of it.
        for (VLNode* shown : std::initializer_list<VLNode*>{faded, timer}) {
            shown->setAnchorPoint({0.5F, 0.5F});
            // Makes both 130 wide whatever the size of the file; a picture 520 wide gets the scale
            // 0.25.
            shown->setScale(130 / shown->getContentSize().width);
            addChild(placed(shown, place));
        }
    }

    std::vector<engine::Ref<VLProgressBar>> bars_;
    float seconds_ = 0;
};

}  // namespace

Page* progressPage() {
    return engine::make<ProgressPage>();
}

}  // namespace gallery
