/*
 * Runs the window where tarot cards are hunted, sold and picked up. Taps send requests through
 * ItemProcessor, and the answers come back as messages to the set methods, which refresh the money
 * and then change or animate what is shown. A card in the field has its place as its tag, and that
 * is how messages and taps find it. Texts and cards that fly away remove themselves at the end of
 * their action.
 */
#include "Items/TarotAugurWindowController.h"

#include "Activities/Api.h"
#include "Core/FormatText.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Items/Api.h"
#include "Items/Guides.h"
#include "Items/WindowParts.h"
#include "MapObjects/Hero.h"
#include "MapObjects/LookfaceParser.h"
#include "Protocol/WindowTags.h"
#include "Scenes/MapFunctions.h"
#include "ScriptSupport/ControllerFactory.h"
#include "UI/Build.h"
#include "UI/Icons.h"
#include "UI/Palette.h"
#include "VLAnimationNode.h"
#include "VLCheckBox.h"
#include "VLNavigationController.h"
#include "engine/Actions.h"

#include <cmath>

using namespace VLEngine;

namespace {

const ControllerFactory::Window kWindow(kDivinationWindow,
                                        &TarotAugurWindowController::newTarotAugurWindowController);

constexpr const char* kField = "20";
constexpr const char* kBagButton = "23";
constexpr int kFirstSpotTag = 2;
// These values are also the buttons' tags in the layout, so the same numbers find the buttons and
// tell the taps apart.
enum AutoAction { kHuntAll = 10, kSellAll, kDistilAll };
constexpr int kNameTag = 1;

constexpr int kHuntAllFeature = 45;
constexpr int kDistilFeature = 78;
constexpr int kCardsPerRow = 10;
constexpr IdRange kWorthlessCardTypes{1'800'000'000, 1'800'009'999};
constexpr std::size_t kMaxFreeHuntsBytes = 126;

// A type ending in 5 gets glow 1152 and one ending in 9 gets 1155. Types ending in 0 to 4 or in 8
// have no glow, and the result is null.
VLNode* newCardGlow(unsigned type) {
    constexpr unsigned kGlows[] = {0, 0, 0, 0, 0, 1152, 1153, 1154, 0, 1155};  // by the type's last digit
    const unsigned glow = kGlows[type % 10];
    VLAnimation* animation =
        glow != 0 ? LookfaceParser::getSingleton()->getAnimationByIndex(glow, glow, EnumFrameAnchorCenter)
                  : nullptr;
    return animation ? VLAnimationNode::nodeWithAnimation(animation) : nullptr;
}

VLButton* newCard(const Item& item) {
    engine::Rect part;
    const VLString picture = ItemProcessor::getSingleton()->getAugurImagePath(item.getIconID(), part);
    if (picture.isEmpty()) return nullptr;
    VLButton* card = VLButton::button();
    card->setTitle(picture.c_str(), setRealRect(part));
    const engine::Size size = getNodeContentSize(card);
    // The name has a tag of its own so that setPickMsg can hide it before the card turns.
    addLabel(card, item.getName(), 10,
             {.position = {size.width / 2, -2}, .anchor = kUpperMiddle, .tag = kNameTag},
             gGetItemColor(item.getIdType()));
    addWidget(card, newCardGlow(item.getIdType()), {.position = size.middle()});
    return card;
}

}  // namespace

bool TarotAugurWindowController::init() {
    // The field and the buttons are required, and without them the window doesn't open. The distil
    // switch and the frames come later and aren't part of this check.
    if (!initWithLayout(kDivinationWindow) || !find(kField) || !bindButtons()) return false;
    getWindow()->setBackgroundColor(Palette::windowRed());
    bindDistilSwitch();
    showFrames(getWindow(), {"300", "302", "304"}, EnumFrameTypeRound);
    refreshMoney();
    return true;
}

bool TarotAugurWindowController::bindButtons() {
    int tag = kFirstSpotTag;
    for (auto& button : spotButtons_) {
        // The buttons are found by layout tag only this once and then kept, because showSpot
        // replaces their tags with spot ids.
        button = find<VLButton>(VLString(tag++).c_str());
        if (!button) return false;
        button->setSelectorOnButtonClicked({this, &TarotAugurWindowController::onClickedBtnHunter});
    }
    for (const int action : {kHuntAll, kSellAll, kDistilAll}) {
        auto* button = find<VLButton>(VLString(action).c_str());
        if (!button) return false;
        button->setSelectorOnButtonClicked({this, &TarotAugurWindowController::onClickedAutoAction});
        // Only this button depends on a feature; the other two are left as the layout has them.
        if (action == kHuntAll) button->setIsVisible(isUnLock(kHuntAllFeature));
    }
    for (const char* path : {kBagButton, "15"})
        onClick(path, {this, &TarotAugurWindowController::onClickedTarot});
    // Picked cards fly towards this point.
    if (const auto* bag = find<VLButton>(kBagButton)) returnPoint_ = bag->getPosition();
    return true;
}

void TarotAugurWindowController::bindDistilSwitch() {
    auto* box = find<VLCheckBox>("200");
    if (!box) return;
    box->setSelectorOnButtonClicked({this, &TarotAugurWindowController::onClickedAutoAff});
    box->setBackgroundImage(uiImagePath("img/channelSetClose.png"));
    box->setSelectedImage(uiImagePath("img/channelSetOpen.png"));
    box->setIsVisible(isUnLock(kDistilFeature));
}

void TarotAugurWindowController::onPushEnded() {
    showCurTarot();
    getWindow()->setCloseButtonVisibled(false);
    showGuide(kTarotGuide, 5, false);
}

void TarotAugurWindowController::onPopBegan() {
    getGuideRestartFlag(kFirstStepsGuide) ? showGuide(kTarotGuide, 4, true) : endGuide(kTarotGuide);
}

// The place must be one of the field's, as the callers check. In a field of 500 by 200, the place
// 13 after the first is in row 1 and column 3, at x = 50 * 3 = 150 and y = 200 - 100 = 100. That
// is the card's upper left corner, with y counted from the bottom.
engine::Point TarotAugurWindowController::getPtByPlace(int place) const {
    const engine::Size field = getNodeContentSize(find(kField));
    const auto [row, column] = std::div(place - static_cast<int>(kHuntedCardPlaces.first), kCardsPerRow);
    return {std::trunc(field.width / kCardsPerRow) * static_cast<float>(column),
            std::trunc(field.height - std::trunc(field.height / 2) * static_cast<float>(row))};
}

void TarotAugurWindowController::showCurTarot() {
    // Only cards show in the field, whatever the layout has there.
    VLNode* field = find(kField);
    if (const engine::Array* children = field ? field->getChildren() : nullptr)
        for (const auto& child : *children) static_cast<VLNode*>(child.get())->setIsVisible(false);
    for (const Item* card : ItemProcessor::getSingleton()->getTarotTmpBagItem()) setAugurItem(card);
}

void TarotAugurWindowController::setAugurItem(const Item* item) {
    VLNode* field = find(kField);
    if (!item || !field || item->isWorn() || !kHuntedCardPlaces.contains(item->getPlace())) return;
    // Removing what lies there first means that repeated calls leave one card at a place. It also
    // happens before the picture is looked up, so a card without a picture leaves the place empty.
    field->removeChildByTag(item->getPlace(), true);
    VLButton* card = newCard(*item);
    if (!card) return;
    card->setSelectorOnButtonClicked({this, &TarotAugurWindowController::onClickedItem});
    addWidget(field, card,
              {.position = getPtByPlace(item->getPlace()), .anchor = kUpperLeft, .tag = item->getPlace()});
}

// The items must have their new places before this is called, because both places are drawn again
// from ItemProcessor.
void TarotAugurWindowController::setTarotPosChange(int fromPlace, int toPlace) {
    // A card that has left the field stays for a moment, since the message that lets it fly may still come.
    constexpr float kSecondsToStay = 1;
    VLNode* card = cardAt(fromPlace);
    // Within the field the old node can go at once, since the loop below draws the card at its new
    // place.
    if (card && kHuntedCardPlaces.contains(toPlace))
        card->removeSelfFromParentAndCleanup();
    else if (card)
        card->runAction(
            engine::sequence({engine::delay(kSecondsToStay),
                              engine::callFunc({this, &TarotAugurWindowController::endMoveCallBack})}));
    // In a swap, another card lies at the old place already.
    for (const int place : {fromPlace, toPlace})
        setAugurItem(ItemProcessor::getSingleton()->getItemByPlace(place));
}

VLNode* TarotAugurWindowController::cardAt(int place) const {
    VLNode* field = find(kField);
    // The range check keeps other children of the field, whose tags aren't places, from being
    // taken for cards.
    return field && kHuntedCardPlaces.contains(place) ? field->getChildByTag(place) : nullptr;
}

// Frees a card for its last flight; the caller must start an action that removes it in the end.
VLNode* TarotAugurWindowController::releaseCard(int place) const {
    VLNode* card = cardAt(place);
    if (!card) return nullptr;
    // With its old tag, the card would be removed in mid-flight as soon as setAugurItem draws
    // another one at that place.
    card->setTag(kNoPlace);
    // This also cancels the delayed removal that setTarotPosChange may have started, which would
    // cut the flight short.
    card->stopAllActions();
    return card;
}

void TarotAugurWindowController::refreshMoney() {
    constexpr unsigned kTenThousand = 10'000;
    const Hero* hero = Hero::getSingleton();
    const unsigned money = hero->getMoney();
    // Above ten thousand, only whole ten thousands are shown: 25,999 becomes 2 with the unit's
    // text, while exactly 10,000 is still written out.
    setText("301", money > kTenThousand ? VLString(money / kTenThousand) + languageText("str2050") : money);
    setText("303", hero->getFragment());
    setText("305", hero->getEmoney());
}

void TarotAugurWindowController::setHunterData(Stream& message) {
    refreshMoney();
    std::vector<st_hunter> spots;
    if (!readFields(message, counted<std::uint8_t>(spots))) return;
    // The message may hold more or fewer spots than there are buttons. Spots beyond the buttons
    // are ignored, and buttons beyond the spots keep what they show.
    for (std::size_t i = 0; i < std::min(spots.size(), spotButtons_.size()); ++i)
        if (spotButtons_[i]) showSpot(spotButtons_[i].get(), spots[i]);
}

void TarotAugurWindowController::showSpot(VLButton* button, const st_hunter& spot) {
    const auto id = static_cast<int>(spot.id);
    // The tag carries the spot's id to onClickedBtnHunter, which sends it back.
    button->setTag(id);
    setTitleImage(button, ("img/" + VLString(spot.image) + ".png").c_str());
    button->setIsTouchEnabled(spot.isActive);
    // Each message builds the content anew, so the text or call-out button of the last one has to
    // go first.
    button->removeAllChildrenWithCleanup(true);
    if (!spot.hasCallOut) {
        setRichText(button, spot.text, {.anchor = kUpperLeft});
        return;
    }
    const char* pressed = uiImagePath("img/Btn2551.png");
    if (!pressed) return;
    if (VLButton* callOut =
            addButton(button, "img/Btn2550.png", {this, &TarotAugurWindowController::onClickedCallOut},
                      {.position = {-2, 15}, .anchor = kLowerLeft, .tag = id}))
        callOut->setSelectedImage(pressed);
}

void TarotAugurWindowController::setHunterMsg(Stream& message) {
    refreshMoney();
    const int tag = message.readInt();
    const VLString text = message.readString();
    // Both reads are checked together, before either value is used.
    if (message.hasFailed()) return;
    actionMoveTo(setRichText(getWindow()->getChildByTag(tag), text, {.anchor = kLowerLeft}), {0, 120}, 2);
}

void TarotAugurWindowController::setPickMsg(Stream& message) {
    constexpr float kSeconds = 1;
    constexpr int kAboveOtherCards = 100;
    refreshMoney();
    VLNode* card = releaseCard(message.readUShort());
    if (!card) return;
    setShown(card->getChildByTag(kNameTag), false);
    // The card crosses the field on its way, so it is raised above the others.
    card->getParent()->reorderChild(card, kAboveOtherCards);
    // The card is anchored at its upper left corner, so it ends with its top one card height below
    // the bag button's position.
    const engine::Point target = returnPoint_ - engine::Point{0, card->getContentSize().height};
    card->runAction(
        engine::sequence({engine::spawn({engine::moveTo(kSeconds, target), engine::rotateBy(kSeconds, 360)}),
                          engine::callFunc({this, &TarotAugurWindowController::endMoveCallBack})}));
}

void TarotAugurWindowController::setFreeTime(Stream& message) {
    refreshMoney();
    const VLString text = formatText(languageText("str5035"), message.readByte());
    // The byte is read while the text is formatted, so the check afterwards keeps a failed read
    // off the window.
    if (!message.hasFailed()) setText("202", cutText(text, kMaxFreeHuntsBytes));
}

void TarotAugurWindowController::setSellMsg(Stream& message) {
    refreshMoney();
    const int place = message.readUShort();
    const VLString text = message.readString();
    if (message.hasFailed() || !kHuntedCardPlaces.contains(place)) return;
    // The text starts 20 below the top of the card's place and rises by 50, so it ends 30 above
    // that top.
    const engine::Point start = getPtByPlace(place) - engine::Point{0, 20};
    actionMoveTo(setRichText(find(kField), text, {.position = start, .anchor = kLowerLeft}),
                 start + engine::Point{0, 50}, 2);
    VLNode* card = releaseCard(place);
    // The target is where the card already lies, so it waits 0.3 seconds, shrinks a little and
    // disappears.
    actionMoveTo(card, getNodePostion(card), 0.3F);
}

// Moves the node, shrinks it briefly to nine tenths and then removes it. Null is ignored, so
// callers can pass on the result of setRichText or releaseCard unchecked.
void TarotAugurWindowController::actionMoveTo(VLNode* node, engine::Point target, float seconds) {
    if (!node) return;
    node->runAction(
        engine::sequence({engine::moveTo(seconds, setPoint(target)), engine::scaleBy(0.02F, 0.9F),
                          engine::callFunc({this, &TarotAugurWindowController::endMoveCallBack})}));
}

// The action passes in the node it ran on, so one callback serves cards and texts alike.
void TarotAugurWindowController::endMoveCallBack(engine::Node* node) {
    node->removeFromParentAndCleanup(true);
}

void TarotAugurWindowController::onClickedBtnHunter(VLNode* button) {
    ItemProcessor::getSingleton()->sendHunter(button->getTag());
    showGuide(kTarotGuide, 6, false);
}

void TarotAugurWindowController::onClickedCallOut(VLNode* button) {
    ItemProcessor::getSingleton()->sendCallOutHunter(button->getTag());
}

void TarotAugurWindowController::onClickedAutoAction(VLNode* button) {
    ItemProcessor* items = ItemProcessor::getSingleton();
    if (button->getTag() == kHuntAll) items->sendAutoHunt();
    if (button->getTag() == kSellAll) items->sendAutoSell();
    if (button->getTag() == kDistilAll) items->sendAutoDistiall(distils_);
}

void TarotAugurWindowController::onClickedItem(VLNode* card) {
    ItemProcessor* items = ItemProcessor::getSingleton();
    const Item* item =
        kHuntedCardPlaces.contains(card->getTag()) ? items->getItemByPlace(card->getTag()) : nullptr;
    if (!item) return;
    const auto id = static_cast<int>(item->getID());
    // One tap does what suits the card: type 1,800,000,005 lies in the range and is sold, while
    // 1,800,010,005 is picked up, with the distil setting sent along.
    kWorthlessCardTypes.contains(item->getIdType()) ? items->sendSellTarot(id)
                                                    : items->sendPickTarot(id, distils_);
}

void TarotAugurWindowController::onClickedTarot() {
    // This window is closed before the tarot window opens, so the two don't pile up.
    if (auto* navigation = bindNavigationController()) navigation->popWindowController();
    openTarotWindow();
}
