/*
 * Shows one field of the farm and turns a click on it into the action that fits its state. setData
 * displays a record as it is, while setUpdate also compares its level with the previous one and
 * plays an animation for the change. Both hide everything first and then show just the parts the
 * new state needs. The record stays in field_, which the click handler, the count-down and the
 * callbacks of animations read later.
 */
#include "MoneyTree/TreeNode.h"

#include "DesignUnits.h"
#include "MoneyTree/GoldTreeNode.h"
#include "MoneyTree/MoneyTreeController.h"
#include "MoneyTree/MoneyTreeProcessor.h"
#include "UI/Build.h"
#include "UI/CountDownNode.h"
#include "UI/Panels.h"
#include "VLImage.h"

using namespace VLEngine;

namespace {

// By level, and by quality from 1.
constexpr const char* kFieldImages[] = {"img/img1040.png", "img/img1041.png", "img/img1042.png"};
constexpr const char* kFruitImages[] = {"img/img1044.png", "img/img1045.png", "img/img1046.png",
                                        "img/img1047.png", "img/img1048.png"};

// Effects are tagged with their index, so repeated updates do not stack copies of the same one.
void showUnlessShown(VLNode& parent, TreeEffect effect) {
    if (!parent.getChildByTag(effect)) showEffect(parent, effect);
}

}  // namespace

TreeNode::TreeNode() = default;
TreeNode::~TreeNode() = default;

bool TreeNode::init() {
    if (!VLDragNode::init()) return false;
    setDragEnabled(false);
    const auto makeButton = [this] {
        VLButton* button = VLButton::button();
        setNodeContentSize(button, {40, 40});
        button->setTouchRectScale(0.5F, 0.7F);
        button->setSelectorOnButtonClicked({this, &TreeNode::onBtnClick});
        return button;
    };
    fieldButton_ = makeButton();
    setTitleImage(fieldButton_, kFieldImages[0]);
    fieldButton_->setIsVisible(false);
    // The node takes its size from the field's button before anything is centred in it; the open
    // button then gets the same size.
    setContentSize(fieldButton_->getContentSize());
    addCentered(this, fieldButton_);

    openButton_ = makeButton();
    openButton_->setContentSize(getContentSize());
    addCentered(this, openButton_);
    openButton_->setPosition(openButton_->getPosition() - setPoint({0, 15}));

    // This picture just gives the image something to load; showFruit() replaces it before the
    // fruit becomes visible.
    fruit_ = VLImage::imageWithFile(uiImagePath(kFieldImages[0]));
    setShown(fruit_, false);
    addCentered(this, fruit_);

    countDown_ = CountDownNode::newCountDownNode(DisplayTimeType_Hour_Minute_Second, 12);
    countDown_->setIsVisible(false);
    countDown_->setTimeoutSelector({this, &TreeNode::onTimeCountEnd});
    addCentered(this, countDown_);
    return true;
}

// Hides the parts without removing them. The closed mark is left alone here and goes in
// showField() once the field has a level picture.
void TreeNode::clearLastShow() {
    openButton_->setIsVisible(false);
    countDown_->setIsVisible(false);
    fieldButton_->setIsVisible(false);
    setShown(fruit_, false);
}

void TreeNode::setData(const __FieldInfo__& field) {
    clearLastShow();
    field_ = field;
    // Sets the starting point for setUpdate(), which finds growth by comparing levels.
    lastLevel_ = field.level;
    if (field.state == FieldState::Hidden) return;
    showField();
    showFruit();
    if (field.state == FieldState::Cooling) showCountDownTime();
}

void TreeNode::setUpdate(const __FieldInfo__& field) {
    clearLastShow();
    field_ = field;
    // Going from level 0 to 1 gives kReachedLevel1, from 1 to 2 or straight from 0 to 2
    // kReachedLevel2. An unchanged or lower level, or one above 2, gives no animation.
    // kFieldOpened needs level 0 and no earlier record.
    std::optional<TreeEffect> growth;
    if (!lastLevel_ && field.level == 0) growth = kFieldOpened;
    if (lastLevel_ && field.level > *lastLevel_ && field.level <= 2)
        growth = field.level == 1 ? kReachedLevel1 : kReachedLevel2;
    // Must follow the comparisons above, which need the old level.
    lastLevel_ = field.level;
    // A field that grows shows its new picture when the animation ends.
    if (growth) playOnce(*growth, {this, &TreeNode::showField});
    if (field.state == FieldState::Hidden) return;
    if (!growth || field.state == FieldState::Closed) showField();

    showFruit();
    if (field.state == FieldState::Cooling) {
        playOnce(kBurst);
        showCountDownTime();
    } else if (field.state == FieldState::Ripe && field.goldFlag == 1) {
        // A gold fruit is presented by its own node; showFruit() leaves fields with this flag out.
        if (auto* coin = GoldTreeNode::newGoldTreeNode(field.index, field.quality)) coin->startShow();
    }
}

// If the effect is still running, the new callback is dropped and the first one fires. For growth
// this is enough, since showField() reads the current field_ when it is called.
void TreeNode::playOnce(TreeEffect effect, const engine::Callback<>& ended) {
    if (!getChildByTag(effect)) playEffectOnce(*this, effect, ended);
}

void TreeNode::showField() {
    // The level is tested before the state: levels 0 to 2 have a picture, and a closed field gets
    // the open button if its level lies beyond them.
    if (field_.level < std::size(kFieldImages)) {
        removeChildByTag(kClosedMark, true);
        setTitleImage(fieldButton_, kFieldImages[field_.level]);
        fieldButton_->setTouchRectScale(0.5F, 0.5F);
        fieldButton_->setIsVisible(true);
    } else if (field_.state == FieldState::Closed) {
        openButton_->setIsVisible(true);
        showUnlessShown(*this, kClosedMark);
    }
}

void TreeNode::showFruit() {
    if (!fruit_ || field_.state != FieldState::Ripe || field_.quality == 0 || field_.goldFlag == 1) return;
    // Quality 1 takes the first picture and quality 5 the last; a higher one, such as 6, falls
    // back to the first. Quality 0 has returned above, so the index cannot go below zero.
    fruit_->setImage(
        uiImagePath(kFruitImages[field_.quality <= std::size(kFruitImages) ? field_.quality - 1 : 0]));
    fruit_->setIsVisible(true);
    // The effects are children of the fruit, so they are hidden and shown together with it.
    showUnlessShown(*fruit_, kFruitGlow);
    showUnlessShown(*fruit_, kFruitSparks);
}

void TreeNode::showCountDownTime() {
    countDown_->setIsVisible(true);
    countDown_->setTime(field_.seconds, 1);
}

void TreeNode::showCanHaving() {
    showUnlessShown(*this, kRipeEffect);
}

void TreeNode::onTimeCountEnd() {
    // A cool-down that the player has cut short runs on unseen; it must not empty a field that was sown
    // since.
    if (field_.state == FieldState::Cooling) field_.state = FieldState::Empty;
    countDown_->setIsVisible(false);
}

void TreeNode::onBtnClick() {
    // No record has arrived yet, so field_ holds nothing to act on.
    if (!lastLevel_) return;
    MoneyTreeProcessor* server = MoneyTreeProcessor::getSingleton();
    switch (field_.state) {
        case FieldState::Empty:
            // Sowing first needs a choice of seed, so this case goes through the window; the other
            // actions are sent at once.
            if (MoneyTreeController* window = MoneyTreeController::open())
                window->showChosePlant(field_.index, false);
            return;
        case FieldState::Ripe:
            return server->sendHarvest(field_.index);
        case FieldState::Cooling:
            return server->sendResetField(field_.index);
        case FieldState::Closed:
            return server->sendOpenField();
        default:
            return;
    }
}
