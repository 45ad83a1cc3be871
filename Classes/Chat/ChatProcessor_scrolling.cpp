/*
 * Runs the scrolling notices: GM texts on a band above the scenes, and two horn strips in the
 * running scene's UI. Both take the first waiting text from a queue in the chat cache, show it as
 * a tip, and start the next when the tip reports its end. gm_ and hornBusy_ record that a tip is
 * running, so that new texts wait their turn.
 */
#include "Chat/ChatDataCache.h"
#include "Chat/ChatProcessor.h"
#include "Core/SceneFunctions.h"
#include "DesignUnits.h"
#include "UI/Build.h"
#include "UI/Messages.h"
#include "UI/Palette.h"
#include "VLImage.h"
#include "VLScrollTip.h"
#include "engine/Director.h"

#include <cmath>

using namespace VLEngine;

namespace {

constexpr int kGmBandTag = 700100;
constexpr int kGmTipTag = 700101;
constexpr float kGmFontSize = 13;
constexpr float kHornFontSize = 15;
constexpr float kHornStripHeight = 18;
constexpr float kHornStripLeft = 110;

// The tags must differ between the horns, because the end handler recognises the horn by its tip's
// tag.
struct Horn {
    const char* picture;
    int stripTag;
    int tipTag;
    int pictureTag;
    float belowTop;  // design units
};

// The big horn, then the horn.
constexpr Horn kHorns[] = {{"3.3/img/new33011.pn", 20160423, 20160425, 20160427, 61},
                           {"3.3/img/new33012.pn", 20160424, 20160426, 20160428, 21}};

float windowWidth() {
    return engine::director()->windowSize().width;
}

// Returns the y, in points, that lies so many design units below the top of the screen.
float belowTop(float distance) {
    // The y axis points up. With a height of 640 and a scale of 2, a distance of 41 gives 640 - 82
    // = 558.
    return engine::director()->windowSize().height - distance * uiScale().y;
}

// Makes a tip without background, which nobody has added yet. Longer texts take longer to pass.
VLScrollTip* makeTip(const VLString& text, engine::Point position, float fontSize, int tag) {
    // A text of 120 bytes gets (2 + 1) * 15 = 45 seconds, and even the shortest gets about 15.
    const float seconds = (static_cast<float>(text.length()) / 60 + 1) * 15;
    VLScrollTip* tip = showScrollTip(text.c_str(), seconds, 1, position, true, fontSize);
    if (!tip) return nullptr;
    tip->setTag(tag);
    tip->setBackgroundColor({0, 0, 0, 0});
    return tip;
}

// Returns false when the scene has no place for the band.
bool showGmBand(float height) {
    VLNode* band = VLNode::node();
    band->setBackgroundColor(Palette::windowBlack());
    band->setContentSize({windowWidth(), height * uiScale().y});
    band->setAnchorPoint(kUpperLeft);
    band->setPosition(0, belowTop(41));
    band->setTag(kGmBandTag);
    return showMessageOnAllScene(band, 0, band, 0, false);
}

void removeGmBandAndTip() {
    unshowMessageOnAllScene(kGmBandTag, kGmBandTag);
    unshowMessageOnAllScene(kGmTipTag, kGmTipTag);
}

// How far left of the screen a GM text ends, estimated from two bytes a character.
float gmScrollDistance(const VLString& text) {
    // For 100 bytes, scale 1 and a window 480 wide: 50 characters take 650, which differs by 170,
    // and the result is 220. The absolute value keeps the distance positive for texts narrower
    // than the window.
    const int characters = text.length() / 2;
    return std::trunc(std::abs(kGmFontSize * static_cast<float>(characters) * uiScale().x - windowWidth())) +
           50;
}

VLNode* hornStrip(VLNode& ui, const Horn& horn) {
    // A strip that is still there is reused, so a following tip doesn't stack a second one over
    // it.
    if (VLNode* strip = ui.getChildByTag(horn.stripTag)) return strip;
    auto* strip =
        VLScrollBox::boxWithWidthHeight(static_cast<unsigned>(windowWidth() - kHornStripLeft * uiScale().x),
                                        static_cast<unsigned>(kHornStripHeight * uiScale().y));
    strip->setScrollHorizontal(false);
    strip->setScrollVertical(false);
    strip->setBackgroundColor(Palette::windowBlack());
    strip->setAnchorPoint(kUpperRight);
    strip->setPosition(windowWidth(), belowTop(horn.belowTop + 1));
    ui.addChild(strip, VLNode::kTopZOrder, horn.stripTag);
    return strip;
}

void showHornPicture(VLNode& ui, const Horn& horn) {
    if (ui.getChildByTag(horn.pictureTag)) return;
    VLImage* picture = VLImage::imageWithFile(uiImagePath(horn.picture));
    if (!picture) return;
    picture->setPosition(80 * uiScale().x,
                         belowTop(horn.belowTop + 9) - picture->getContentSize().height / 2);
    ui.addChild(picture, VLNode::kTopZOrder, horn.pictureTag);
}

void addHornTip(VLNode& strip, VLScrollTip& tip) {
    // Removing the earlier tip keeps one tip per strip.
    if (VLNode* previous = strip.getChildByTag(tip.getTag())) previous->removeSelfFromParentAndCleanup();
    tip.setScrollHorizontal(false);
    tip.setScrollVertical(false);
    tip.setTargetPosX(tip.getContentSize().width - 146 * uiScale().x);
    tip.setAnchorPoint(kLowerLeft);
    // This x equals the strip's width, so the tip starts just outside its right edge.
    tip.setPosition(windowWidth() - kHornStripLeft * uiScale().x, kHornStripHeight * uiScale().y);
    strip.addChild(&tip);
}

VLString takeFirst(ChatDataCache::Lines& queue) {
    // The queue must not be empty; both callers check that first.
    VLString first = std::move(queue.front());
    queue.pop_front();
    return first;
}

}  // namespace

// Makes the tip for a GM text; the caller adds it, which starts it.
VLScrollTip* ChatProcessor::makeGMTip(const VLString& text) {
    VLScrollTip* tip = makeTip(text, {windowWidth(), belowTop(40)}, kGmFontSize, kGmTipTag);
    if (tip) tip->setSelectorOnScrollEnd({this, &ChatProcessor::onGMMsgScollTipEnd});
    return tip;
}

void ChatProcessor::startGMScrollTip() {
    gm_.currentText = {};
    ChatDataCache::Lines& queue = chatCache().gmNotices;
    // Starting a tip clears idle, which ends the loop. If a tip can't be made, its band is taken
    // down and the next text gets its turn.
    while (gm_.idle && !queue.empty()) {
        const VLString text = takeFirst(queue);
        if (!showGmBand(15)) return;  // going on would lose all waiting texts at once
        VLScrollTip* tip = makeGMTip(text);
        if (!tip) {
            removeGmBandAndTip();
            continue;
        }
        // State and target must be set before the tip is added, because adding starts it.
        gm_ = {.idle = false, .currentText = text};
        tip->setTargetPosX(gmScrollDistance(text));
        showMessageOnAllScene(tip, 1, tip, 1, false);
    }
}

// Also serves as the way forward when resetGMScrollTip has nothing to show. Setting gm_ back makes
// it idle, without which the next text would not start.
void ChatProcessor::onGMMsgScollTipEnd() {
    removeGmBandAndTip();
    gm_ = {};
    startGMScrollTip();
}

void ChatProcessor::resetGMScrollTip(const VLString& text) {
    // An empty text, a missing band or a failed tip all lead on to the queue.
    VLScrollTip* tip = !text.isEmpty() && showGmBand(20) ? makeGMTip(text) : nullptr;
    if (!tip) return onGMMsgScollTipEnd();
    showMessageOnAllScene(tip, 1, tip, 1, false);
    // Forgetting the text lets a second clearGMScrollMSG move on: the first call restarts the
    // current text, the next one finds none and goes to the queue.
    gm_.currentText = {};
}

void ChatProcessor::clearGMScrollMSG() {
    removeGmBandAndTip();
    // Passes a copy, since the parameter would otherwise refer to the very field that
    // resetGMScrollTip empties.
    resetGMScrollTip(VLString(gm_.currentText));
}

void ChatProcessor::startHornScrollTip(int horn) {
    VLNode* ui = runningUINode();
    // Without a UI node the queue is left alone, so its lines wait for a later call.
    if (!ui) return;
    // Any number other than 1 means the big horn.
    const int index = horn == 1 ? 1 : 0;
    const Horn& look = kHorns[index];
    ChatDataCache::Lines& queue = chatCache().hornLines[index];
    // A tip that went away with its scene never reports its end.
    if (!queue.empty() && hornBusy_[index] && ui->getChildByTag(look.stripTag)) return;

    // Texts whose tip can't be made are skipped. The first tip that works ends the call, and its
    // end report continues the queue.
    while (!queue.empty()) {
        VLScrollTip* tip =
            makeTip(takeFirst(queue), {0, belowTop(look.belowTop)}, kHornFontSize, look.tipTag);
        if (!tip) continue;
        tip->setSelectorOnScrollEnd({this, &ChatProcessor::onHornMsgScollTipEnd});
        addHornTip(*hornStrip(*ui, look), *tip);
        showHornPicture(*ui, look);
        hornBusy_[index] = true;
        return;
    }
    // Reached once the queue is empty, so picture and strip go together and the horn is free
    // again.
    ui->removeChildByTag(look.pictureTag, true);
    ui->removeChildByTag(look.stripTag, true);
    hornBusy_[index] = false;
}

void ChatProcessor::onHornMsgScollTipEnd(VLNode* tip) {
    const int index = tip->getTag() == kHorns[0].tipTag ? 0 : 1;
    // Must be cleared first, or startHornScrollTip would take the finished tip for a running one
    // and leave the queue waiting.
    hornBusy_[index] = false;
    startHornScrollTip(index);
}
