#include "VLAnimationHelp.h"
#include "VLProgressBar.h"
#include "VLProgressTimer.h"
#include "VLProgressTo.h"
#include "engine/Actions.h"
#include "gallery/Pages.h"

using namespace VLEngine;

namespace gallery {

namespace {

class ProgressPage : public Page {
public:
    bool init() override {
        if (!Page::init()) return false;
        addHeading("进度", "条被截短，不被拉长；图片像扇子一样打开，或从一边长出来。");
        for (int type = EnumProgressBarTypeGay; type < EnumProgressBarLoadingMap; ++type) {
            VLProgressBar* bar =
                placed(VLProgressBar::barWithType(type), {40, 390 - 40 * static_cast<float>(type)});
            bar->setMaxValue(100);
            bar->setValue(40 + 10 * static_cast<unsigned>(type));
            addChild(bar);
        }
        const char* picture = VLAnimationHelp::getRealUIResourcePath("kernal/close-normal.png");
        for (int type = 0; type < 6; ++type) addTimer(picture, type);
        return true;
    }

private:
    void addTimer(const char* picture, int type) {
        constexpr float kSide = 90;
        const engine::Point place{440 + 110 * static_cast<float>(type % 3),
                                  350 - 120 * static_cast<float>(type / 3)};
        VLProgressTimer* timer = placed(VLProgressTimer::progressWithFile(picture), place);
        timer->setScale(kSide / timer->getContentSize().width);
        timer->setType(static_cast<VLProgressTimerType>(type));
        timer->runAction(engine::repeatForever(VLProgressFromTo::actionWithDuration(3, 0, 100)));
        addChild(timer);
    }
};

}  // namespace

Page* progressPage() {
    return engine::make<ProgressPage>();
}

}  // namespace gallery
