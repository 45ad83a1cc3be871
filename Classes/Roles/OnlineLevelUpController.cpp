/*
 * Shows the progress of online training in a small window and decorates the hero meanwhile. The
 * processor creates the window and calls fillOnlineLevUpInfo() for each progress record, which
 * sets the total and the clock, lets the gain rise and puts on the aura. Leaving the scene tree
 * undoes the aura and reports the stop.
 */
#include "Roles/OnlineLevelUpController.h"

#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "MapObjects/Hero.h"
#include "MapObjects/LookfaceParser.h"
#include "Roles/OnlineLevelUpProcessor.h"
#include "ScriptSupport/LayoutWidgets.h"
#include "UI/Build.h"
#include "UI/CountDownNode.h"
#include "UI/Palette.h"
#include "VLAnimationNode.h"
#include "vlengine/VLAnimation.h"

using namespace VLEngine;

namespace {

constexpr unsigned kAuraGroup = 1101;
constexpr unsigned kAuraIndex = 1135;

VLString experienceText(unsigned experience) {
    return VLString(experience) + languageText("str0192");
}

void showGain(unsigned gain) {
    VLLabel* label =
        VLLabel::labelWithStringFont(experienceText(gain).c_str(), getDefaultFontName(), getFontSize(12));
    label->setColor(Palette::green());
    Hero::getSingleton()->addMoveTitle(label);
}

// Does nothing while the aura or the hero has no animation, because the position needs the sizes
// of both.
void showAura() {
    VLAnimation* animation =
        LookfaceParser::getSingleton()->getAnimationByIndex(kAuraGroup, kAuraIndex, EnumFrameAnchorCenter);
    Hero* hero = Hero::getSingleton();
    if (!animation || !hero->getAnimation()) return;
    VLAnimationNode* aura = VLAnimationNode::nodeWithAnimation(animation);
    hero->setTitle(aura, kSoulTitle);
    const float heroHeight = getRealRect(hero->getAnimation()->getFrameRect()).size.height;
    // With an aura 60 high and a hero 100 high, the offset is 30 - 100 - 10 = -80.
    hero->setTitlePos(kSoulTitle, {0, getNodeContentSize(aura).height / 2 - heroHeight - 10});
}

}  // namespace

bool OnlineLevelUpController::init() {
    VLNode* root = loadLayout(kTag, kTag);
    VLNode* clock = findWidget(root, "5");
    if (!clock || !FrameWindow::init()) return false;
    const engine::Size size = getNodeContentSize(root);
    setNodeContentSize(this, size);
    addWidget(this, root, {.position = size.middle() + engine::Point{0, 5}});
    setAnchorPoint(kLowerLeft);
    // With the lower left anchor, subtracting the width and 42 leaves a margin of 42 at the right
    // edge of the screen.
    setNodePostion(this, {screenSize().width - size.width - 42, size.height / 2 + 10});
    m_pCountDown = CountDownNode::newCountDownNode(DisplayTimeType_Hour_Minute_Second, 12);
    addWidget(clock, m_pCountDown.get(), {.anchor = kLowerLeft});
    return true;
}

void OnlineLevelUpController::onExit() {
    OnlineLevelUpProcessor::getSingleton()->sendOnlineLevUpInfo(OnlineTraining::Stop);
    // The hero may already be gone when the window is torn down, and asking for the singleton
    // would then be wrong.
    if (Hero::hasSingleton()) Hero::getSingleton()->removeTitle(kSoulTitle);
    FrameWindow::onExit();
}

void OnlineLevelUpController::fillOnlineLevUpInfo(const OnlineTrainingProgress& progress,
                                                  unsigned previousTotal) {
    setText(this, "1014-3", experienceText(progress.experience));
    if (m_pCountDown) m_pCountDown->setTime(progress.secondsLeft, 1);
    // Both totals are unsigned, so a smaller new total would wrap if subtracted. From 1200 to 1500
    // a gain of 300 is shown; an equal or lower total shows none.
    if (progress.experience > previousTotal) showGain(progress.experience - previousTotal);
    showAura();
}
