/*
 * Builds the reward window from the reward that BattleRewardProcessor holds. init() picks a layout
 * by whether there are stars, then finds the layout's widgets by tag and fills, replaces or hides
 * them. The reward is not copied: a click on an item reads it again from the processor, so it has
 * to stay there until onExit() clears it. The return callback runs once, from the OK button or
 * else from onExit().
 */
#include "Battle/Results/BattleEndRewardController.h"

#include "Activities/Api.h"
#include "Battle/Hud/HudWidgets.h"
#include "Battle/Results/BattleRewardProcessor.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "ScriptSupport/LayoutWidgets.h"
#include "UI/Messages.h"
#include "UI/Palette.h"
#include "UI/ParsedNode.h"
#include "UI/ProgressBarEx.h"
#include "VLButton.h"
#include "VLImage.h"
#include "VLLabel.h"

#include <algorithm>
#include <array>

using namespace VLEngine;

namespace {

constexpr int kStarLayout = 2025;
constexpr int kStarlessLayout = 2026;

// The widgets of the layouts; each list has consecutive tags.
constexpr int kFirstStarTag = 2;
constexpr int kFirstBarTag = 5;
constexpr int kSecondBarTag = 6;
constexpr int kRatingTag = 7;
constexpr int kFirstTextTag = 8;
constexpr int kFirstItemTag = 20;
constexpr int kOkTag = 30;
constexpr int kFirstTextFrameTag = 48;
constexpr int kStarRuleTag = 10771;
constexpr std::array kRuleTags{10772, 10773};

constexpr int kMaxStars = 3;
constexpr int kTextPlaces = 5;
constexpr int kItemPlaces = 6;
// Item tags run from 20 and must stay below the OK button's 30, which leaves room for 10.
constexpr int kMaxItems = kOkTag - kFirstItemTag;
constexpr std::array kRatingKeys{"str0030", "str0031", "str0032", "str0033"};  // by stars

constexpr int kFirstCopyGuide = 1001;
constexpr int kRewardGuide = 33;

void stretch(VLNode* rule) {
    // Only the width grows; the height keeps the scale it has.
    if (rule) rule->setScale(2.2F, rule->getScaleY());
}

void addBarBeside(VLNode* window, VLNode* caption, int type, unsigned value) {
    constexpr unsigned kPercentPerPoint = 30;
    ProgressBarEx* bar = caption ? ProgressBarEx::newProgressBarEx(type, 150) : nullptr;
    if (!bar) return;
    bar->setMaxValue(100);
    // Points become percent of the bar: a value of 2 fills 60 of 100.
    bar->setValue(value * kPercentPerPoint);
    // The caption belongs to the layout but the bar is added to the window, so the two match only
    // while the layout sits at the window's origin. The same holds for the texts.
    setNodePostion(bar, getNodePostion(caption) + engine::Point{getNodeContentSize(caption).width, 2});
    window->addChild(bar);
}

bool continueGuide(int guide, int step, int dialogueStep) {
    if (!isGuideCanStart(guide)) return false;
    // The restart flag is cleared before the step is shown, and only for a guide that can start.
    setGuideRestartFlag(guide, false);
    showGuideStep(guide, step, dialogueStep);
    return true;
}

}  // namespace

bool BattleEndRewardController::init() {
    const st_BattleReward* reward = BattleRewardProcessor::getSingleton()->getReward();
    if (!reward || !FrameWindow::init()) return false;
    const bool hasStars = reward->ucStarCount != 0;
    // The tag doubles as the layout's number. It stays on the window unless OK replaces it, which
    // lets the return callback tell the two ways of closing apart.
    setTag(hasStars ? kStarLayout : kStarlessLayout);
    VLNode* layout = loadLayout(getTag(), getTag());
    if (!layout) return false;
    setContentSize(layout->getContentSize());
    addChild(layout);

    for (const int tag : kRuleTags) stretch(layout->getChildByTag(tag));
    if (auto* ok = childOf<VLButton>(layout, kOkTag))
        ok->setSelectorOnButtonClicked({this, &BattleEndRewardController::onClickOk});
    if (hasStars) showRating(layout, *reward);
    showTexts(layout, *reward);
    // Has to come last: it gives the item buttons the tags 0, 1, 2 and so on, and from 2 up these
    // would clash with the star, bar and text tags that the calls above look up.
    showItems(layout, *reward);
    return true;
}

void BattleEndRewardController::showRating(VLNode* layout, const st_BattleReward& reward) {
    const int stars = reward.ucStarCount;
    stretch(layout->getChildByTag(kStarRuleTag));
    for (int i = 0; i < std::min(stars, kMaxStars); ++i)
        showImage(childOf<VLImage>(layout, kFirstStarTag + i), "img/img1004.png");
    addBarBeside(this, layout->getChildByTag(kFirstBarTag), 2, reward.ucBarValue1);
    addBarBeside(this, layout->getChildByTag(kSecondBarTag), 5, reward.ucBarValue2);
    if (auto* rating = childOf<VLLabel>(layout, kRatingTag)) {
        // The list has entries for 0 to 3 stars, so a higher count gets an empty rating instead of
        // an index out of range. The loop above likewise lights no more than three.
        rating->setText(stars <= kMaxStars ? languageText(kRatingKeys.at(stars)) : "");
        rating->setColor(Palette::yellow());
    }
}

void BattleEndRewardController::showTexts(VLNode* layout, const st_BattleReward& reward) {
    for (int i = 0; i < kTextPlaces; ++i) {
        const bool isUsed = i < std::ssize(reward.strText);
        if (auto* frame = childOf<VLDragNode>(layout, kFirstTextFrameTag + i)) {
            frame->setFrameType(EnumFrameTypeRound);
            frame->setFrameVisibled(true);
            frame->setDragEnabled(false);
            frame->setIsVisible(isUsed);
        }
        VLNode* place = layout->getChildByTag(kFirstTextTag + i);
        // The layout's label only marks the place. It is hidden even when unused, and the
        // marked-up text goes to its position as a node of its own.
        setShown(place, false);
        VLNode* text = place && isUsed ? getItemTextNode(reward.strText[i].c_str()) : nullptr;
        if (!text) continue;
        text->setPosition(place->getPosition());
        addChild(text);
    }
}

void BattleEndRewardController::showItems(VLNode* layout, const st_BattleReward& reward) {
    // All places start hidden, and only an item with both a button and an icon shows its place
    // again.
    for (int i = 0; i < kItemPlaces; ++i) setShown(layout->getChildByTag(kFirstItemTag + i), false);
    if (reward.stItems.empty()) {
        addLabel(this, languageText("str0034"), 12,
                 {.position = getNodePostion(layout->getChildByTag(kFirstItemTag)), .anchor = kLowerLeft},
                 Palette::yellow());
    }
    for (int i = 0; i < std::min<int>(static_cast<int>(reward.stItems.size()), kMaxItems); ++i) {
        const st_BattleReward::Item& item = reward.stItems[i];
        auto* button = childOf<VLButton>(layout, kFirstItemTag + i);
        engine::Rect part;
        const VLString icon = itemIconPath(static_cast<int>(item.idIcon), part);
        if (!button || icon.isEmpty()) continue;
        button->setTitle(icon.c_str(), setRealRect(part));
        // The tag becomes the index into stItems, by which onClickItem() finds the tip. It stays
        // right when an earlier item was skipped.
        button->setTag(i);
        button->setIsVisible(true);
        button->setSelectorOnButtonClicked({this, &BattleEndRewardController::onClickItem});
        if (item.nCount > 1) {
            addLabel(button, VLString(item.nCount).c_str(), 12,
                     {.position = {getNodeContentSize(button).width, 0}, .anchor = kLowerRight});
        }
    }
}

void BattleEndRewardController::onClickItem(VLNode* button) {
    const st_BattleReward* reward = BattleRewardProcessor::getSingleton()->getReward();
    const auto index = static_cast<std::size_t>(button->getTag());
    // A negative tag turns into a huge index in the cast, so this one comparison rejects it too.
    if (reward && index < reward->stItems.size()) showTip(reward->stItems[index].strTip.c_str(), {}, {});
}

void BattleEndRewardController::onClickOk(VLNode* button) {
    if (returned_) setTag(button->getTag());
    // The callback is emptied before it runs, so the onExit() that follows the removal doesn't
    // call it a second time.
    std::exchange(returned_, {})(this);
    removeSelfFromParentAndCleanup();
}

void BattleEndRewardController::onEnter() {
    SmallWindow::onEnter();
    // The reward guide gets its turn only when the first one can't start.
    if (!continueGuide(kFirstCopyGuide, 6, 5)) continueGuide(kRewardGuide, -1, 0);
}

void BattleEndRewardController::onExit() {
    // Runs before the reward is cleared, so the callback can still read it.
    std::exchange(returned_, {})(this);
    BattleRewardProcessor::getSingleton()->clearReward();
    SmallWindow::onExit();
    continueGuide(kFirstCopyGuide, 7, 6);
}
