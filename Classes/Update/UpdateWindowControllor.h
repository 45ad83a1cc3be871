#pragma once

#include "VLDragNode.h"

namespace VLEngine {
class VLLabel;
class VLProgressBar;
}  // namespace VLEngine

// Shows how the update gets on; UpdateProcessor drives it. Entering the stage starts the update. A piece
// whose image or animation is missing is left out.
class UpdateWindowControllor : public VLEngine::VLDragNode {
public:
    // The tags, in the scene's UI node, of this window and of the modal frame that lies below it during play.
    static constexpr int kTag = 888;
    static constexpr int kFrameTag = 889;

    // The window is for packages that are fetched during play, or else for the whole update before the login.
    static UpdateWindowControllor* createUpdateWndCtrl(bool duringPlay);
    // Returns the window of the running scene, or null.
    static UpdateWindowControllor* current();

    bool init() override;
    void onEnter() override;

    // Sets the two texts above the bar. Without the first one, both stay as they are.
    void setDes(const char* first, const char* second);
    static constexpr int kComplete = 1000;
    void setDownLoadPer(float perMille);
    void setUnZipPer(unsigned percent);
    void showDownNode(bool shown);
    // The unpacking panel and the waiting animation take turns.
    void showUzZipNode(bool shown);
    void showWaitingAni(bool shown);
    // With kLevelPackage as the local version, the other number is the level whose package is coming.
    static constexpr int kLevelPackage = -1;
    void setVerInfo(int local, int server);

    // The slideshow of game tips.
    void showLoadGame();
    void toggleSlideshow();

private:
    void createDownLoadNode();
    void createUnZipNode();
    void createWaitingNode();
    void addBackdrop();
    void startWork() const;

    bool duringPlay_ = false;
    engine::Weak<VLEngine::VLLabel> notice_;
    engine::Weak<VLEngine::VLLabel> localVersion_;
    engine::Weak<VLEngine::VLLabel> serverVersion_;
    engine::Weak<VLNode> downloadPanel_;
    engine::Weak<VLEngine::VLProgressBar> bar_;
    engine::Weak<VLEngine::VLLabel> firstText_;
    engine::Weak<VLEngine::VLLabel> secondText_;
    engine::Weak<VLNode> unzipPanel_;
    engine::Weak<VLEngine::VLLabel> unzipPercent_;
    engine::Weak<VLNode> waiting_;
};
