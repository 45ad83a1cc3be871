/*
 * Presents a bout between two sides and leaves the banner and cover window that follow it. The
 * versus node carries two name strips, an emblem and a timer action, all timed to end together
 * after 1.5 seconds. The timer then hands over to the closing step, which swaps the bout title for
 * the two names, prepares the start of the fight and takes the versus node away. Nodes are found
 * again by tag, so showing a strip a second time replaces the first.
 */
#include "Battle/Control/NBManager.h"

#include "Battle/Fighters/NBRole.h"
#include "Battle/Hud/BattleHeroFace.h"
#include "Battle/Hud/HudWidgets.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Protocol/BattleMaps.h"
#include "UI/Palette.h"
#include "VLFade.h"
#include "VLImage.h"
#include "VLWindow.h"
#include "engine/Actions.h"

using namespace VLEngine;
using engine::delay;
using engine::sequence;

namespace {

constexpr const char* kStripImage = "3.4/3v3/new34012.pn";
constexpr const char* kEmblemImage = "3.4/3v3/new34001.pn";
constexpr const char* kFlashImage = "3.4/3v3/new34013.pn";

constexpr int kEmblemTag = 5;  // in the presentation
constexpr float kNameSize = 10;
constexpr float kSlideLength = 240;  // points
constexpr std::size_t kMaxBoutTextBytes = 10;

// Camp 1 is on the left, whichever the hero is in.
struct PairNames {
    VLString left;
    VLString right;
};

PairNames pairNames() {
    const NewBattleMessage& battle = *NewBattleMessage::getSingleton();
    // Starts with the hero's side on the left and swaps when that side is not camp 1, so both
    // sides see the same order.
    PairNames names{battle.getSworn_friends_pvpHeroInfo().szName,
                    battle.getSworn_friends_pvpPlayInfo().szName};
    if (battle.GetSelfCamp() != kCamp1) std::swap(names.left, names.right);
    return names;
}

void slideInAndOut(VLNode* strip, float way) {
    if (!strip) return;
    // The waits and moves add up to 0.25 + 0.15 + 0.9 + 0.2 = 1.5 seconds, the delay after which
    // the versus node is removed. Change one and the others must follow, or the strips vanish
    // before they have slid out.
    strip->runAction(sequence({delay(0.25F), engine::easeExponentialOut(engine::moveBy(0.15F, {way, 0})),
                               delay(0.9F), engine::easeExponentialOut(engine::moveBy(0.2F, {-way, 0}))}));
}

void addSlidingNames(VLNode* versus) {
    const PairNames names = pairNames();
    // The left strip's right edge moves from -160 to 80 and the right strip's left edge from 264
    // to 24. Both therefore pass the middle of the 110 point wide parent, at 55, where the emblem
    // sits.
    VLImage* left = addImage(versus, kStripImage, {.position = {-160, 0}, .anchor = kMiddleRight, .tag = 1});
    addLabel(left, names.left.c_str(), kNameSize, {.position = {102, 15}, .anchor = kMiddleRight, .tag = 2},
             Palette::green());
    slideInAndOut(left, kSlideLength);
    VLImage* right = addImage(versus, kStripImage, {.position = {264, 0}, .anchor = kMiddleLeft, .tag = 3});
    addLabel(right, names.right.c_str(), kNameSize, {.position = {54, 15}, .anchor = kMiddleLeft, .tag = 4},
             Palette::red());
    slideInAndOut(right, -kSlideLength);
}

// Adds a strip across the middle of the screen, in place of the one with this tag. Its height is given as a
// share of the screen's.
VLNode* showStrip(VLNode* manager, int tag, float height, float thickness) {
    // Removing the old strip first keeps repeated calls from stacking strips under one tag.
    manager->removeChildByTag(tag, true);
    const engine::Size screen = screenSize();
    VLImage* strip =
        addImage(manager, kStripImage, {.position = {screen.width / 2, height * screen.height}, .tag = tag});
    if (strip) strip->setScale(1, thickness);
    return strip;
}

VLNode* showTopBanner(VLNode* manager) {
    return showStrip(manager, NBManager::kBoutBannerTag, 0.955F, 1.1F);
}

void showNamesBanner(VLNode* manager) {
    // Takes the place of the bout title, because both use the same banner tag.
    VLNode* banner = showTopBanner(manager);
    if (VLImage* emblem = addImage(banner, kEmblemImage, {.position = {75, 15}, .tag = 1}))
        emblem->setScale(0.2F);
    // The names end and begin 13 points on either side of the emblem's centre at 75, and grow away
    // from it.
    const PairNames names = pairNames();
    addLabel(banner, names.left.c_str(), kNameSize, {.position = {62, 15}, .anchor = kMiddleRight, .tag = 2},
             Palette::green());
    addLabel(banner, names.right.c_str(), kNameSize, {.position = {88, 15}, .anchor = kMiddleLeft, .tag = 3},
             Palette::red());
}

}  // namespace

void NBManager::show3V3PK_Vs_Action(int bout) {
    // Everything in the presentation hangs on this one node, so removing it clears whatever an
    // earlier bout left behind.
    removeChildByTag(kVersusTag, true);
    const engine::Size screen = screenSize();
    VLNode* versus =
        addPlainNode(this, {}, {.position = {screen.width / 2, screen.height}, .tag = kVersusTag});
    versus->setContentSize({110, 320});  // points
    addSlidingNames(versus);
    if (VLImage* emblem = addImage(versus, kEmblemImage, {.position = {55, 0}, .tag = kEmblemTag})) {
        emblem->setScale(1.6F);
        // Runs for 0.3 + 1 + 0.2 = 1.5 seconds, as long as the name strips.
        emblem->runAction(sequence({engine::scaleTo(0.3F, 0.4F), delay(1), VLFadeOut::create(0.2F)}));
        // Runs alongside the scaling: the flash image is in place from 0.05 to 0.25 seconds, while
        // the emblem is still shrinking.
        emblem->runAction(sequence({delay(0.05F), engine::callFunc({this, &NBManager::SetVSWhiltColor}),
                                    delay(0.2F), engine::callFunc({this, &NBManager::SetVSTrueColor})}));
    }
    // The tag lets a fighter's going offline break the presentation off.
    engine::Action* end =
        sequence({delay(1.5F), engine::callFunc({this, &NBManager::show3V3PK_Vs_ActionEnd})});
    end->setTag(kVersusTag);
    versus->runAction(end);

    const VLString title = VLString(languageText("str21073")) + bout + languageText("strywl00045");
    addLabel(showTopBanner(this), VLString(cutText(title, kMaxBoutTextBytes)).c_str(), 13,
             {.position = {75, 15}, .tag = 1});
}

void NBManager::SetVSWhiltColor() {
    showImage(childOf<VLImage>(getChildByTag(kVersusTag), kEmblemTag), kFlashImage);
}

void NBManager::SetVSTrueColor() {
    showImage(childOf<VLImage>(getChildByTag(kVersusTag), kEmblemTag), kEmblemImage);
}

void NBManager::show3V3PK_Vs_ActionEnd() {
    showNamesBanner(this);
    // The cover window may already be there from an earlier call, and is then kept.
    if (!getChildByTag(kStartWindowTag)) addCoverWindow(this, kStartWindowTag);
    NewBattleMessage& battle = *NewBattleMessage::getSingleton();
    // Only the three against three maps get a countdown in the cover window. On pet bout maps the
    // hero's camp decides whether he leads this bout.
    if (isOn(k3v3Maps))
        addCountDown(getChildByTag(kStartWindowTag));
    else if (isOn(kPetBoutMaps))
        NBRole::setIsTeamLeader(battle.state().petBouts.doesHeroLead(battle.GetSelfCamp() == kCamp1));
    if (BattleHeroFace* face = hud()) reorderChild(face, 0);
    // Comes last, since this method is called by an action running on that very node.
    removeChildByTag(kVersusTag, true);
}

void NBManager::ShowWatchModle() {
    // Once the hero fights himself the spectator banner goes. Otherwise it is put up anew, so this
    // can be called whenever his state may have changed.
    if (NewBattleMessage::getSingleton()->IsOnBattleFighting())
        return removeChildByTag(kSpectatorBannerTag, true);
    addLabel(showStrip(this, kSpectatorBannerTag, 0.2F, 1.3F), languageText("strywl00064"), 14,
             {.position = {80, 15.5F}, .tag = 1}, Palette::red());
}
