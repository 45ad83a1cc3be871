/*
 * Shows the progress of an update in three pieces: a download panel with a bar, an unpacking panel
 * with a percentage, and a waiting figure. init builds them all, and entering the stage picks the
 * kind of update and starts it; after that, the setters switch between the pieces. The members are
 * weak references to child nodes and stay null for a piece that could not be built, so the setters
 * test them first.
 */
#include "Update/UpdateWindowControllor.h"

#include "Bridge/VLPay.h"
#include "Core/AppInfo.h"
#include "Core/FormatText.h"
#include "Core/SceneFunctions.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "MapObjects/LookfaceParser.h"
#include "UI/Backdrop.h"
#include "UI/Build.h"
#include "UI/Palette.h"
#include "Update/LoginBgNode.h"
#include "Update/UpdateProcessor.h"
#include "VLAnimationNode.h"
#include "VLProgressBar.h"

#include <algorithm>

using namespace VLEngine;

namespace {

constexpr int kSlideshowTag = 5555;
constexpr int kBackdropTag = 10001;

VLNode* newRunningFigure() {
    constexpr int kAnimation = 1031;
    VLAnimation* animation =
        LookfaceParser::getSingleton()->getAnimationByIndex(kAnimation, kAnimation, EnumFrameAnchorCenter);
    return animation ? VLAnimationNode::nodeWithAnimation(animation) : nullptr;
}

void setLabel(VLLabel* label, const VLString& text) {
    if (label) label->setText(text.c_str());
}

}  // namespace

UpdateWindowControllor* UpdateWindowControllor::createUpdateWndCtrl(bool duringPlay) {
    auto* window = engine::make<UpdateWindowControllor>();
    // The flag is set only after make returns, so init must not depend on it. startWork reads it
    // later, on entering.
    if (window) window->duringPlay_ = duringPlay;
    return window;
}

UpdateWindowControllor* UpdateWindowControllor::current() {
    VLNode* ui = runningUINode();
    return childOf<UpdateWindowControllor>(ui, kTag);
}

bool UpdateWindowControllor::init() {
    if (!VLDragNode::init()) return false;
    setTag(kTag);
    setDragEnabled(false);
    // The window is as large as the screen, so the children can be placed in screen coordinates.
    setNodeContentSize(this, screenSize());
    centerOnScreen(this);

    notice_ = addLabel(this, "", 10,
                       {.position = {screenSize().width / 2, 5}, .anchor = kLowerMiddle, .zOrder = 100},
                       Palette::yellow());
    localVersion_ = addLabel(this, "", 12, {.position = {10, 10}, .anchor = kLowerLeft}, Palette::orange());
    serverVersion_ = addLabel(this, "", 12, {.position = {10, 30}, .anchor = kLowerLeft}, Palette::orange());
    addLabel(this, (VLString(languageText("str2920")) + kClientVersionName).c_str(), 12,
             {.position = {10, screenSize().height - 15}, .anchor = kLowerLeft}, Palette::green());
    createDownLoadNode();
    createUnZipNode();
    createWaitingNode();
    return true;
}

void UpdateWindowControllor::onEnter() {
    VLDragNode::onEnter();
    startWork();
}

// Picks one of three ways. Data that lies in the game package comes first; then the normal update,
// for which the version of the app is asked only before the login, since duringPlay_ cuts the test
// short; what remains is an update of the app itself.
void UpdateWindowControllor::startWork() const {
    UpdateProcessor* update = UpdateProcessor::getSingleton();
    if (update->isInGamePackage())
        update->updataSpecialZip(languageText("str0010"), languageText("transfer conditions"));
    else if (duringPlay_ || !VLPay::getSingleton()->IsNeedUpdateVersion())
        update->startUpdate(duringPlay_);
    else
        VLPay::getSingleton()->VlAppVersionUpdate();
}

void UpdateWindowControllor::createDownLoadNode() {
    constexpr engine::Size kSize{220, 60};
    VLNode* panel = VLNode::node();
    setNodeContentSize(panel, kSize);
    // Stays hidden until the first progress arrives through setDownLoadPer or showDownNode.
    panel->setIsVisible(false);
    addWidget(this, panel, {.position = screenSize().middle() + engine::Point{0, 60}});
    downloadPanel_ = panel;

    // The panel's middle is {110, 30}, so the frame is centred at {110, -130}, well below the
    // panel's own area. Without the frame, the bar and both texts are left out too, and their
    // members stay null.
    if (VLImage* frame =
            addImage(panel, "update/1001.png", {.position = kSize.middle() - engine::Point{0, 160}})) {
        const float top = getNodeContentSize(frame).height;
        if (VLProgressBar* bar = VLProgressBar::barWithType(VLProgressBar::kUpdateBar)) {
            // With this maximum the bar takes thousandths as they come, without conversion.
            bar->setMaxValue(kComplete);
            addWidget(frame, bar, {.position = {9, top / 2}, .anchor = kMiddleLeft});
            bar_ = bar;
        }
        addLabel(frame, languageText("str2926"), 10, {.position = {15, top}, .anchor = kLowerLeft},
                 Palette::orange());
        firstText_ = addLabel(frame, " ", 10, {.position = {70, top}, .anchor = kLowerLeft});
        secondText_ =
            addLabel(frame, " ", 10, {.position = {150, top}, .anchor = kLowerLeft}, Palette::green());
    }
    addLabel(panel, languageText("str6286"), 13, {.position = kSize.middle() - engine::Point{0, 180}},
             Palette::orange());
}

void UpdateWindowControllor::createUnZipNode() {
    // The figure is itself the panel, so without its animation there is no percentage either.
    VLNode* panel = newRunningFigure();
    if (!panel) return;
    panel->setIsVisible(false);
    addWidget(this, panel,
              {.position = screenSize().middle() - engine::Point{0, 120}, .anchor = kUpperMiddle});
    unzipPanel_ = panel;

    // The middle of the figure's upper edge. The caption stands on it, and the percentage 20
    // points higher.
    const engine::Point top{getNodeContentSize(panel).width / 2, getNodeContentSize(panel).height};
    unzipPercent_ = addLabel(
        panel, "0%", 15, {.position = top + engine::Point{0, 20}, .anchor = kLowerMiddle}, Palette::orange());
    addLabel(panel, languageText("str2915"), 15, {.position = top, .anchor = kLowerMiddle},
             Palette::orange());
}

void UpdateWindowControllor::createWaitingNode() {
    VLNode* figure = newRunningFigure();
    if (!figure) return;
    // Unlike the two panels, this figure is visible from the start.
    addWidget(this, figure, {.position = {screenSize().width / 2, 30}, .anchor = kLowerMiddle});
    addLabel(figure, languageText("str2917"), 12,
             {.position = {getNodeContentSize(figure).width / 2, 0}, .anchor = kUpperMiddle},
             Palette::orange());
    waiting_ = figure;
}

void UpdateWindowControllor::addBackdrop() {
    // The tag keeps a second call from stacking another picture. The order of -100 puts it behind
    // the window's other pieces.
    if (getChildByTag(kBackdropTag)) return;
    scaleToScreen(
        addImage(this, "imgBK/new00795.jp", {.anchor = kLowerLeft, .zOrder = -100, .tag = kBackdropTag}));
}

void UpdateWindowControllor::setDes(const char* first, const char* second) {
    if (!first || !firstText_) return;
    firstText_->setText(first);
    // A null second text leaves the old one standing, while an empty one clears it.
    if (!second || !secondText_) return;
    secondText_->setText(second);
    // Measured after the new text is set, so the second text follows the first at a distance of
    // 10. With the first at x 70 and 60 wide, the second starts at 140.
    const engine::Point gap{getNodeContentSize(firstText_.get()).width + 10, 0};
    setNodePostion(secondText_.get(), getNodePostion(firstText_.get()) + gap);
}

void UpdateWindowControllor::setDownLoadPer(float perMille) {
    setShown(unzipPanel_.get(), false);
    showDownNode(true);
    // The clamp must come before the cast, since a negative float has no defined unsigned value.
    // 1200 becomes 1000, and -5 becomes 0.
    if (bar_) bar_->setValue(static_cast<unsigned>(std::clamp<float>(perMille, 0, kComplete)));
}

void UpdateWindowControllor::setUnZipPer(unsigned percent) {
    // Shows the panel directly and not through showUzZipNode, so the waiting figure and the
    // backdrop are left as they are.
    setShown(unzipPanel_.get(), true);
    showDownNode(false);
    setLabel(unzipPercent_.get(), VLString(percent) + "%");
}

void UpdateWindowControllor::showDownNode(bool shown) {
    setShown(downloadPanel_.get(), shown);
}

void UpdateWindowControllor::showUzZipNode(bool shown) {
    if (!unzipPanel_) return;
    unzipPanel_->setIsVisible(shown);
    // Showing the panel hides the waiting figure, which also brings in the backdrop. Without a
    // panel the early return leaves the figure as it was.
    showWaitingAni(!shown);
}

void UpdateWindowControllor::showWaitingAni(bool shown) {
    if (!waiting_) return;
    // While the download panel is visible, a message above the bar stands in for the figure, whose
    // own visibility doesn't change.
    if (shown && downloadPanel_ && downloadPanel_->getIsVisible())
        return setDes(languageText("strcf030"), "");
    waiting_->setIsVisible(shown);
    if (!shown) addBackdrop();
}

void UpdateWindowControllor::setVerInfo(int local, int server) {
    const bool isLevelPackage = local == kLevelPackage;
    // For a level package, server is the level that goes into the notice. The two version labels
    // are still filled below, but hidden.
    if (isLevelPackage) setLabel(notice_.get(), formatText(languageText("str9353"), server));
    setShown(localVersion_.get(), !isLevelPackage);
    setShown(serverVersion_.get(), !isLevelPackage);
    setLabel(localVersion_.get(), VLString(languageText("str2904")) + local);
    setLabel(serverVersion_.get(), VLString(languageText("str2905")) + server);
}

void UpdateWindowControllor::showLoadGame() {
    // A second call keeps the slideshow that is already running instead of starting another.
    if (getChildByTag(kSlideshowTag)) return;
    LoginBgNode* slideshow = LoginBgNode::getLoginBgNode();
    if (!slideshow) return;
    addWidget(this, slideshow, {.anchor = kLowerLeft, .tag = kSlideshowTag});
    slideshow->runScreenAction();
}

void UpdateWindowControllor::toggleSlideshow() {
    if (auto* slideshow = childOf<LoginBgNode>(this, kSlideshowTag)) slideshow->onPauseBtnClick();
}
