#pragma once

#include "UI/FrameWindow.h"

#include <vector>

namespace VLEngine {
class VLImage;
class VLLabel;
}  // namespace VLEngine

// A framed window with a title plate and an exit button. It may have ornaments in its corners and a picture
// behind its content; both start hidden.
class SmallWindow : public FrameWindow {
public:
    SmallWindow();
    ~SmallWindow() override;
    // The size is in points. Returns null when the window would be too small for its parts, or when one of
    // their pictures is missing.
    static SmallWindow* newSmallWindow(unsigned width, unsigned height) {
        return engine::make<SmallWindow>(&SmallWindow::initWithWidthHeight, width, height);
    }
    bool initWithWidthHeight(unsigned width, unsigned height);

    void setTitle(const char* text);
    void setTitleColor(engine::Color color);
    void setIsTitleVisible(bool visible);
    // Shows or hides the ornaments in the corners.
    void setIsScriptVisible(bool visible);
    void setIsExitBtnVisible(bool visible);
    void setBackgroundImgIsVisible(bool visible);

    void onClickExitBtn() { removeSelfFromParentAndCleanup(); }

private:
    bool fillBackground();
    bool fillFrameScript();  // the ornaments
    bool fillTitle();
    bool fillExitBtn();

    engine::Ref<VLEngine::VLImage> background_;
    std::vector<engine::Ref<VLEngine::VLImage>> ornaments_;
    engine::Ref<VLEngine::VLImage> plate_;
    engine::Ref<VLEngine::VLLabel> title_;
    engine::Ref<VLEngine::VLButton> exit_;
};
