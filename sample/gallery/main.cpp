// gallery RESOURCES WRITABLE [--seconds N]
#include "engine/Application.h"
#include "engine/Director.h"
#include "engine/View.h"
#include "gallery/GalleryScene.h"
#include "vlengine/VLPath.h"

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <limits>
#include <string_view>

namespace {

class GalleryApplication : public engine::Application {
public:
    bool applicationDidFinishLaunching() override {
        engine::director()->startScene(gallery::GalleryScene::scene());
        return true;
    }
    void applicationDidEnterBackground() override { engine::director()->stopAnimation(); }
    void applicationWillEnterForeground() override { engine::director()->startAnimation(); }
};

}  // namespace

int main(int count, char** arguments) {
    // The program's name counts too, so the option and its number make five.
    const bool hasLimit = count == 5 && std::string_view(arguments[3]) == "--seconds";
    if (count != 3 && !hasLimit) {
        std::fputs("gallery RESOURCES WRITABLE [--seconds N]\n", stderr);
        return 2;
    }
    // The writable folder fills the first two places, and the resources, though first on the
    // command line, come last.
    VLEngine::VLPath::setFolders(arguments[2], arguments[2], arguments[1]);
    auto view = engine::View::open(engine::ViewKind::Window, 960, 640, "控件陈列");
    if (!view) return 1;
    engine::director()->setView(std::move(view));

    using Clock = std::chrono::steady_clock;
    // Without a limit the span is infinite and the comparison below always holds. Text that is no
    // number counts as 0, which still allows one frame, because runFrame() is called before the
    // clock is read.
    const std::chrono::duration<double> limit(hasLimit ? std::atof(arguments[4])
                                                       : std::numeric_limits<double>::infinity());
    GalleryApplication application;
    application.run();
    // Taken after run(), so that the launch does not use up the limit.
    const auto start = Clock::now();
    while (application.runFrame() && Clock::now() - start < limit) {
    }
    // Must be read before the director is purged.
    const bool hasDrawn = engine::director()->framesDrawn() > 0;
    engine::purgeDirector();
    return hasDrawn ? 0 : 1;
}
