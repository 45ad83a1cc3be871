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
        chain_.index = 0;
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
    const int next = chain_.nextAction;
    if (isSkillSlot(next - AttackChain::kSkillFollowUp)) {
        queueCall(hero, &NBManager::setNextActionIndexZero, next);
        queueCall(hero, &NBManager::callSkill, next);
    } else if (next > 0) {
        queueCall(hero, &NBManager::setActionIndexWithTag, chain_.index + 1);
        queueCall(hero, &NBManager::callAttack, next);
    }
}

// A step begins: its skill judges the hits from now on, and the next press queues the step after it.
void NBManager::setActionIndexWithTag() {
    NBRole* hero = getSelf();
    if (!hero) return;
    chain_ = {.index = tagOfCurrentAction(*hero) % kBasicAttackSteps};
    const stuMagictype attack = attackOf(*hero, chain_.index + kBasicAttackSteps - 1);
    if (attack.id != 0) hero->setSkill(attack);
}

void NBManager::callAttack() {
    if (NBRole* hero = getSelf()) runAttack(*hero, tagOfCurrentAction(*hero));
}

void NBManager::callSkill() {
    const engine::Ref<NBRole> hero = getSelf();
    if (!hero) return;
    const int slot = tagOfCurrentAction(*hero) - AttackChain::kSkillFollowUp;
    if (isSkillSlot(slot)) useSkill(slot, nullptr);
    queueCall(*hero, &NBManager::setActionIndexZero);
}

void NBManager::useSkill(int slot, VLNode* sender) {
    NBRole* hero = getSelf();
    if (!hero || NewBattleMessage::getSingleton()->getLockSkill() || isSkillFengYin(slot)) return;
    const int status = hero->getStatus();
    const bool isFree = status == StatusStand || status == StatusMove;
    // Then nothing is queued: a hit has dropped any follow-up that was.
    if (isFree) chain_.nextAction = 0;
    if (sender && status == StatusAttack && chain_.nextAction == 0) {
        chain_.nextAction = AttackChain::kSkillFollowUp + slot;
        return runNextAttackAction(*hero);
    }
    if (sender && !isFree) return;
    if (slot == kUltimateSlot)
        useUltimate();
    else
        useSlotSkill(slot, sender);
}

void NBManager::useSlotSkill(int slot, VLNode* sender) {
    SkillButton* button = skillButton(slot);
    if (!button || button->has(SkillButton::Mark::CoolDown)) return;
    const SkillSlot& skill = slots_[slot];
    const bool isUsable = skill.manaCost != 0 && curMp_ >= skill.manaCost && skill.totalCoolTime != 0;
    // In a camp war every skill can be cast, and the mana may fall below 0.
    if (!isUsable && !isOn(kCampWarMaps)) return;

    curMp_ = saturate<int>(std::int64_t{curMp_} - skill.manaCost);
    if (skill.totalCoolTime > 0) creatCoolImage(slot);
    setSkillMask();
    runSkillByOption(slot);
    setHeroFaceMp(curMp_);
    removeChildOf(sender, kSkillMarkerTag);
}

void NBManager::useUltimate() {
    UltimateGauge* gauge = ultimate();
    if (!gauge || !gauge->isReady()) return;
    gauge->showCharge(0);
    NewBattleMessage::getSingleton()->setCurDaZhaoCool(0);
    runSkillByOption(kUltimateSlot);
    removeChildOf(skillButton(kUltimateSlot), kSkillMarkerTag);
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
