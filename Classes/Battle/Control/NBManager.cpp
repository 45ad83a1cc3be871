/*
 * Builds the battle controller's child nodes and finds them again for other code. The constructor
 * reads the combo and gauge costs and starts three timers; creatBattleNode() then adds the
 * joystick, the buttons with the ultimate's gauge and the HUD, in that order, and stops at the
 * first of these that can't be made. Controls are not kept in fields: the accessors look them up
 * by tag, so the tags given while building must match those used there. The hero's fighter is the
 * exception, remembered through a weak reference.
 */
#include "Battle/Control/NBManager.h"

#include "Battle/Battle.h"
#include "Battle/Control/AttAckBtn.h"
#include "Battle/Control/SkillButton.h"
#include "Battle/Control/UltimateGauge.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Hud/BattleHeroFace.h"
#include "Battle/Hud/HudWidgets.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/ScriptCalls.h"
#include "Core/Upcalls.h"
#include "Data/TableParser.h"
#include "DesignUnits.h"
#include "Protocol/BattleMaps.h"
#include "Scenes/VLJoystick.h"

#include <algorithm>

using namespace VLEngine;

namespace {

FightCosts readFightCosts() {
    constexpr int kComboRow = 1000;
    constexpr int kGaugeRow = 1001;
    const stuFightCost combo = TableParser::getSingleton()->getFightCostByKey(kComboRow);
    const stuFightCost gauge = TableParser::getSingleton()->getFightCostByKey(kGaugeRow);
    // The values go in by position: three from the combo row, then four from the gauge row. Their
    // order must match that of the fields of FightCosts.
    return {combo.N1, combo.N2, combo.N3, gauge.N1, gauge.N2, gauge.N3, gauge.N4};
}

SkillButton* makeSkillButton(int slot, const char* file, const engine::Callback<VLButton*>& clicked) {
    auto* button = engine::make<SkillButton>(slot);
    button->setBackgroundImage(file);
    button->setSelectorOnButtonClicked(clicked);
    return button;
}

}  // namespace

NBManager::NBManager() : costs_(readFightCosts()) {
    schedule({this, &NBManager::updataCoolSkill}, 0.01F);
    schedule({this, &NBManager::updataMp}, 1);
    // Runs twice for each run of updataMp(), and each run takes comboLossPerTick from the combo.
    schedule({this, &NBManager::updataDoubleHitMp}, 0.5F);
}

NBManager::~NBManager() = default;

void NBManager::creatBattleNode(bool twoSided) {
    // The flag is set before anything is built, so a build that stops halfway is not tried again
    // by a later call.
    if (std::exchange(isBuilt_, true)) return;
    const char* pad = uiImagePath("img/new00562.png");
    VLJoystick* stick = pad ? VLJoystick::getJoystickWithImage(pad, pad) : nullptr;
    if (!stick) return;
    stick->setSelectorOnTouchesBegan({this, &NBManager::onJoystickBegan});
    stick->setSelectorOnTouchesEnded({this, &NBManager::onJoystickEnded});
    addWidget(this, stick, {.anchor = kLowerLeft, .tag = kJoystickTag});

    const NewBattleMessage& battle = *NewBattleMessage::getSingleton();
    if (!addButtons()) return;
    // In a military aid duel offerAids() never offers the chooser, so none is built.
    if (!battle.isPvpMilitaryAid()) creatBattleAidListNode();
    if (!addHud(twoSided)) return;
    if (twoSided && isOn(kArenaMaps)) hideJoystickAndAttack();
    // This script may show and hide controls too, so nothing below shows one.
    if (!isOn(kinds(MAPTYPE_NEWBIE_COPY))) callScript("GameCopyController_showBattleCopyName");
    if (isOn(kCampWarMaps)) setShown(getChildByTag(kAttackButtonTag), false);
    if (isOn(k3v3Maps) && !battle.IsOnBattleFighting()) hideJoystickAndAttack();
}

// The skills lie in an arc around the attack button. Each stays hidden until its slot gets a skill.
bool NBManager::addButtons() {
    // All checks that can fail come before the first addWidget(), so a false result leaves no
    // buttons behind.
    const char* attackImage = uiImagePath("img/new00563.png");
    const char* skillImage = uiImagePath("img/new00559.png");
    if (!attackImage || !skillImage) return false;
    UltimateGauge* gauge = UltimateGauge::newUltimateGauge(
        makeSkillButton(kUltimateSlot, skillImage, {this, &NBManager::skillEvent5}));
    if (!gauge) return false;
    // The charge lives in NewBattleMessage, not in the gauge, so a new gauge has to be given the
    // current value.
    gauge->showCharge(NewBattleMessage::getSingleton()->getCurDaZhaoCool());

    auto* attack = engine::make<AttAckBtn>();
    attack->setBackgroundImage(attackImage);
    attack->setSelectorOnButtonClicked({this, &NBManager::attackEvent});

    const float right = screenSize().width;
    const engine::Size large = getNodeContentSize(attack);
    const engine::Size small = getNodeContentSize(gauge->button());
    const engine::Size ring = getNodeContentSize(gauge);
    // All but the last point build on the one before. With a screen 1000 wide, an attack button of
    // 100 by 100, skill buttons of 60 by 60 and a ring 90 high, bottom is (806, 15), left (816,
    // 87), upperLeft (873, 134) and top (937, 128).
    const engine::Point bottom{right - large.width - 10 - 1.4F * small.width,
                               (ring.height - small.height) / 2};
    const engine::Point left{bottom.x + small.width / 2 - 20, ring.height - 3};
    const engine::Point upperLeft{left.x + small.width - 3, left.y + small.height - 13};
    const engine::Point top{right - small.width - 3, large.height + 28};

    addWidget(this, attack,
              {.position = {right - large.width / 2 - 10, large.height / 2 + 10}, .tag = kAttackButtonTag});
    const auto addSkill = [&](int slot, engine::Point position, void (NBManager::*clicked)(VLNode*)) {
        addWidget(this, makeSkillButton(slot, skillImage, {this, clicked}),
                  {.position = position, .anchor = kLowerLeft, .tag = kSkillButtonTag + slot});
    };
    // The numbers of the handlers run one behind the slots: skillEvent1() uses slot 2.
    addSkill(2, left, &NBManager::skillEvent1);
    addSkill(3, upperLeft, &NBManager::skillEvent2);
    addSkill(4, bottom, &NBManager::skillEvent3);
    addSkill(5, top, &NBManager::skillEvent4);
    addWidget(this, gauge,
              {.position = {bottom.x - ring.width - 10, 0}, .anchor = kLowerLeft, .tag = kUltimateTag});
    hideSkillButtons();
    return true;
}

// The values stand in until the fighters have arrived.
bool NBManager::addHud(bool twoSided) {
    constexpr int kLife = 1000;
    constexpr int kMana = 100;
    constexpr unsigned kBossLayer = 3000;
    BattleHeroFace* face = twoSided ? BattleHeroFace::newBattleHeroFace(kLife, kMana, kLife, kMana)
                                    : BattleHeroFace::newBattleHeroFace(kLife, kMana, kBossLayer);
    if (!face) return false;
    face->showBossHp(false);
    if (!twoSided && isOn(kDamageShareMaps)) face->createCallBossRankInfo();
    addChild(face, 0, kHudTag);
    return true;
}

void NBManager::clearData() {
    blockButtons();
    clearMilitaryAidData();
}

void NBManager::blockButtons() {
    for (const int slot : kSkillSlots)
        if (SkillButton* button = skillButton(slot)) button->block();
    if (auto* attack = childOf<AttAckBtn>(this, kAttackButtonTag)) attack->block();
}

BattleHeroFace* NBManager::hud() {
    return childOf<BattleHeroFace>(this, kHudTag);
}

VLJoystick* NBManager::joystick() {
    return childOf<VLJoystick>(this, kJoystickTag);
}

UltimateGauge* NBManager::ultimate() {
    return childOf<UltimateGauge>(this, kUltimateTag);
}

SkillButton* NBManager::skillButton(int slot) {
    // Without this check, a number that is no slot could hit another child's tag: -2980 would give
    // 2020, the joystick's.
    if (!isSkillSlot(slot)) return nullptr;
    // Under the ultimate's tag lies the gauge, which holds the button, so that slot takes the way
    // through ultimate().
    if (slot != kUltimateSlot) return childOf<SkillButton>(this, kSkillButtonTag + slot);
    UltimateGauge* gauge = ultimate();
    return gauge ? gauge->button() : nullptr;
}

NBRole* NBManager::getSelf() {
    if (NewBattleMessage::getSingleton()->getReturnMainSecne()) return nullptr;
    // The weak reference doesn't keep the fighter alive, and once it is null the next call
    // searches again. A fallen fighter that still exists would go on being returned, hence
    // forgetSelf().
    if (!self_) self_ = heroFighter();
    return self_.get();
}

NBRole* NBManager::getFighterById(unsigned id) {
    return fighterById(id);
}

// The look is first turned into its face icon, whose place in the array is the result: icon 131010
// gives 2. attackOf() picks the row of kBasicAttacks with this number, so the order here must
// match that table.
int NBManager::getRoleTypeWithLookface(int lookface) {
    constexpr std::array kClassFaces{111010U, 121010U, 131010U, 141010U, 151010U, 171010U};
    const auto* const found =
        std::ranges::find(kClassFaces, TableParser::getSingleton()->getFaceiconByKey(lookface));
    return found != kClassFaces.end() ? static_cast<int>(found - kClassFaces.begin()) : -1;
}
