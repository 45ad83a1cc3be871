#include "Battle/Control/NBManager.h"

#include "Battle/Control/SkillButton.h"
#include "Battle/Control/UltimateGauge.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Fighters/RoleHelpers.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/Saturate.h"
#include "Core/ScriptCalls.h"
#include "Core/Upcalls.h"
#include "Data/TableParser.h"
#include "Protocol/BattleMaps.h"
#include "Protocol/SkillIds.h"
#include "UI/Build.h"

#include <utility>

using namespace VLEngine;

namespace {

// The markers that the beginner's guide puts on the buttons.
constexpr int kSkillMarkerTag = 1000;
constexpr int kAttackMarkerTag = 70001;

// The id is 0 when the role has no basic attack.
stuMagictype attackOf(const NBRole& role, int step) {
    const int type = NBManager::getRoleTypeWithLookface(role.getInfo().nLookface);
    if (type < 0) return {};
    return skillRow(kBasicAttacks.at(type).at(step % kBasicAttackSteps));
}

int tagOfCurrentAction(const NBRole& role) {
    const NBAction* action = role.getCurrentAction();
    return action ? std::max(action->getTag(), 0) : 0;
}

bool takesAttackPress(const NBRole& hero) {
    if (hero.getStatus() == StatusAttack) return hero.getSkill().attackStyle == AttackNormal;
    return hero.getStatus() != StatusHurt && hero.getStatus() != StatusDead;
}

}  // namespace

void NBManager::pressButton(int slot) {
    if (!isSkillSlot(slot))
        attackEvent(getChildByTag(kAttackButtonTag));
    else if (SkillButton* button = skillButton(slot))
        useSkill(slot, button);
}

void NBManager::attackEvent(VLNode* sender) {
    NBRole* hero = getSelf();
    if (!hero || NewBattleMessage::getSingleton()->getLockSkill() || !takesAttackPress(*hero)) return;
    if (hero->getActionCount() == 0) {
        chain_ = {};
        runAttackActionWithIndex(*hero, 0);
    } else if (chain_.nextAction == 0) {
        chain_.nextAction = chain_.index;
        runNextAttackAction(*hero);
    }

    if (!sender) return;
    sender->removeChildByTag(kAttackMarkerTag, true);
    callScript("GuidePoint_startSkillNode");
}

void NBManager::queueCall(NBRole& hero, void (NBManager::*step)(), int tag) {
    auto* call =
        engine::make<NBActionCallFunc>(&NBActionCallFunc::initWithTarget, engine::Callback<>{this, step});
    call->setTag(tag);
    hero.addAction(call);
}

void NBManager::runAttackActionWithIndex(NBRole& hero, int step) {
    queueCall(hero, &NBManager::setActionIndexWithTag, step + 1);
    runAttack(hero, step);
}

void NBManager::runAttack(NBRole& hero, int step) {
    const stuMagictype attack = attackOf(hero, step);
    if (attack.id == 0) return;
    hero.runSkill(attack, false);
    queueCall(hero, &NBManager::setActionIndexZero);
}

// After the fourth step the index is 0 again, so a press during it queues nothing.
void NBManager::runNextAttackAction(NBRole& hero) {
    if (chain_.isSkillNext()) {
        queueCall(hero, &NBManager::callSkill);
    } else if (chain_.nextAction > 0) {
        queueCall(hero, &NBManager::setActionIndexWithTag, chain_.index + 1);
        queueCall(hero, &NBManager::callAttack, chain_.nextAction);
    }
}

// A step begins: its skill judges the hits from now on, and the next press queues the step after it.
void NBManager::setActionIndexWithTag() {
    NBRole* hero = getSelf();
    if (!hero) return;
    chain_.index = tagOfCurrentAction(*hero) % kBasicAttackSteps;
    const stuMagictype attack = attackOf(*hero, chain_.index + kBasicAttackSteps - 1);
    if (attack.id != 0) hero->setSkill(attack);
}

// The step gives way to a skill that was pressed after it, unless that can't be cast.
void NBManager::callAttack() {
    if (castNextSkill()) return setActionIndexZero();
    if (NBRole* hero = getSelf()) runAttack(*hero, tagOfCurrentAction(*hero));
}

// Returns false when no skill follows, or it can't be cast.
bool NBManager::castNextSkill() {
    const int slot = chain_.nextAction - AttackChain::kSkillFollowUp;
    setNextActionIndexZero();
    return isSkillSlot(slot) && useSkill(slot, nullptr);
}

bool NBManager::useSkill(int slot, VLNode* sender) {
    NBRole* hero = getSelf();
    if (!hero || NewBattleMessage::getSingleton()->getLockSkill() || isSkillFengYin(slot)) return false;
    const int status = hero->getStatus();
    const bool isFree = status == StatusStand || status == StatusMove;
    // A free hero has nothing queued. If a follow-up is still noted, a hit has dropped it.
    if (isFree) setNextActionIndexZero();
    if (sender && status == StatusAttack && !chain_.isSkillNext()) {
        const int step = std::exchange(chain_.nextAction, AttackChain::kSkillFollowUp + slot);
        // A step that is still queued casts the skill in its place.
        if (!hero->getActionByTag(step)) runNextAttackAction(*hero);
        return false;
    }
    if (sender && !isFree) return false;
    return slot == kUltimateSlot ? useUltimate() : useSlotSkill(slot, sender);
}

bool NBManager::useSlotSkill(int slot, VLNode* sender) {
    SkillButton* button = skillButton(slot);
    if (!button || button->has(SkillButton::Mark::CoolDown)) return false;
    const SkillSlot& skill = slots_[slot];
    const bool isUsable = skill.manaCost != 0 && curMp_ >= skill.manaCost && skill.totalCoolTime != 0;
    // In a camp war every skill can be cast, and the mana may fall below 0.
    if (!isUsable && !isOn(kCampWarMaps)) return false;

    curMp_ = saturate<int>(std::int64_t{curMp_} - skill.manaCost);
    if (skill.totalCoolTime > 0) creatCoolImage(slot);
    setSkillMask();
    runSkillByOption(slot);
    setHeroFaceMp(curMp_);
    removeChildOf(sender, kSkillMarkerTag);
    return true;
}

bool NBManager::useUltimate() {
    UltimateGauge* gauge = ultimate();
    if (!gauge || !gauge->isReady()) return false;
    gauge->showCharge(0);
    NewBattleMessage::getSingleton()->setCurDaZhaoCool(0);
    runSkillByOption(kUltimateSlot);
    removeChildOf(skillButton(kUltimateSlot), kSkillMarkerTag);
    return true;
}

stuMagictype NBManager::getSkillByOption(int slot) {
    const NBRole* hero = getSelf();
    if (!hero) return {};
    for (const unsigned id : hero->getInfo().vecMagics) {
        stuMagictype skill = TableParser::getSingleton()->getMagicTypeByKey(static_cast<int>(id));
        if (skill.position == slot) return skill;
    }
    return {};
}

void NBManager::runSkillByOption(int slot) {
    const stuMagictype skill = getSkillByOption(slot);
    if (skill.id == 0) return;
    getSelf()->runSkill(skill, false);
    NewBattleMessage::getSingleton()->sendUserMagic(skill.id);
}
