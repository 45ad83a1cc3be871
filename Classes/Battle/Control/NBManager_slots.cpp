/*
 * Keeps the hero's skill slots in step with their buttons: cool-down, missing mana, seals and
 * locks. The numbers live in slots_, while the marks are children of the buttons, so the ticks
 * read both. creatCoolImage starts a cool-down that updataCoolSkill counts down, and the two mask
 * methods compare curMp_ with a slot's cost. Seals are kept as skill ids and turned into slots
 * again whenever they are shown or removed.
 */
#include "Battle/Control/NBManager.h"

#include "Battle/Control/SkillButton.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Hud/HudWidgets.h"
#include "Data/TableParser.h"
#include "Scenes/VLJoystick.h"

#include <algorithm>
#include <cstdlib>

namespace {

using Mark = SkillButton::Mark;

int slotOf(unsigned skillId) {
    return TableParser::getSingleton()->getMagicTypeByKey(static_cast<int>(skillId)).position;
}

}  // namespace

void NBManager::setSkillImage(int slot, const char* image) {
    SkillButton* button = skillButton(slot);
    // A missing button gives a null file too, so the one check below covers both before the button
    // is used.
    const char* file = button && image ? uiImagePath(image) : nullptr;
    if (!file) return;
    setShown(getChildByTag(kSkillButtonTag + slot), true);
    button->setBackgroundImage(file);
}

void NBManager::setCoolTime(int slot, float milliseconds) {
    // Stored in seconds, because updataCoolSkill subtracts seconds: 2500 becomes 2.5.
    if (isSkillSlot(slot)) slots_[slot].totalCoolTime = milliseconds / 1000;
}

void NBManager::setSkillCostMp(int slot, int cost) {
    if (isSkillSlot(slot)) slots_[slot].manaCost = cost;
}

float NBManager::getCoolTime(int slot) const {
    return isSkillSlot(slot) ? slots_[slot].coolTime : -1;
}

float NBManager::getCoolTotalTime(int slot) const {
    return isSkillSlot(slot) ? slots_[slot].totalCoolTime : -1;
}

// The next tick ends the cool-downs, so that every button flashes.
void NBManager::clearCoolTime() {
    // Zero would not do: updataCoolSkill skips a slot at zero, which would leave its mark on and
    // its touches off.
    for (SkillSlot& skill : slots_.slots) skill.coolTime = 0.01F;
}

void NBManager::creatCoolImage(int slot) {
    SkillButton* button = skillButton(slot);
    // add() fails while the mark is there, so a repeated call doesn't restart a running cool-down.
    if (!button->add(Mark::CoolDown)) return;
    button->setIsTouchEnabled(false);
    slots_[slot].coolTime = slots_[slot].totalCoolTime;
}

void NBManager::updataCoolSkill(float seconds) {
    for (const int slot : kCoolingSlots) {
        SkillSlot& skill = slots_[slot];
        if (skill.coolTime <= 0) continue;
        // The time runs on even when the slot has no button to show it.
        skill.coolTime -= seconds;
        SkillButton* button = skillButton(slot);
        if (!button) continue;
        if (skill.coolTime > 0) {
            button->showCoolDown(shareOf(skill.coolTime, skill.totalCoolTime));
            continue;
        }
        button->remove(Mark::CoolDown);
        // Without mana there is no flash now; clearSkillMask gives it once the mana is back.
        if (!button->has(Mark::NoMana)) button->add(Mark::ReadyFlash);
        button->setIsTouchEnabled(true);
    }
}

void NBManager::setSkillMask() {
    for (const int slot : kCoolingSlots) {
        SkillButton* button = skillButton(slot);
        // add() stands last, so the mark is tried only when mana is short, and a button that has
        // it already is left alone.
        if (button && curMp_ < slots_[slot].manaCost && button->add(Mark::NoMana))
            button->setIsTouchEnabled(false);
    }
}

void NBManager::clearSkillMask() {
    for (const int slot : kCoolingSlots) {
        SkillButton* button = skillButton(slot);
        // Mana equal to the cost is enough: 50 pays for a skill of 50.
        if (!button || curMp_ < slots_[slot].manaCost) continue;
        button->setIsTouchEnabled(true);
        // This must be asked before the mark is removed below, or no button would flash.
        if (button->has(Mark::NoMana) && !button->has(Mark::CoolDown)) button->add(Mark::ReadyFlash);
        button->remove(Mark::NoMana);
    }
}

void NBManager::TriggerFengYinMagic(int milliseconds, int count) {
    std::vector<unsigned>& sealed = slots_.sealedSkills;
    const NBRole* hero = getSelf();
    // A seal that is still running is neither extended nor replaced.
    if (!hero || !sealed.empty()) return;
    for (const unsigned id : hero->getInfo().vecMagics)
        if (isSkillSlot(slotOf(id))) sealed.push_back(id);
    // Shuffles by swapping each entry with a random one at or before it, so the entries kept below
    // are a random pick. A count above the number of skills seals them all.
    for (std::size_t i = 1; i < sealed.size(); ++i) std::swap(sealed[i], sealed[std::rand() % (i + 1)]);
    sealed.resize(std::min(sealed.size(), static_cast<std::size_t>(count)));
    showSeals(true);
    // Integer division drops the rest: 2900 ms seal for 2 seconds.
    const int wholeSeconds = milliseconds / 1000;
    schedule({this, &NBManager::onTimerFengYin}, static_cast<float>(wholeSeconds));
}

void NBManager::onTimerFengYin() {
    unschedule({this, &NBManager::onTimerFengYin});
    // The seals come off before the list is cleared, since showSeals finds the buttons through it.
    showSeals(false);
    slots_.sealedSkills.clear();
}

void NBManager::showSeals(bool shown) {
    for (const unsigned id : slots_.sealedSkills) {
        SkillButton* button = skillButton(slotOf(id));
        if (!button) continue;
        if (shown)
            button->add(Mark::Seal);
        else
            button->remove(Mark::Seal);
    }
}

bool NBManager::isSkillFengYin(int slot) {
    const std::vector<unsigned>& sealed = slots_.sealedSkills;
    return !sealed.empty() &&
           std::ranges::find(sealed, static_cast<unsigned>(getSkillByOption(slot).id)) != sealed.end();
}

void NBManager::creatLockSkillAll() {
    for (const int slot : kSkillSlots)
        if (SkillButton* button = skillButton(slot)) button->add(Mark::Lock);
}

void NBManager::clearLockSkillAll() {
    for (const int slot : kSkillSlots)
        if (SkillButton* button = skillButton(slot)) button->remove(Mark::Lock);
}

void NBManager::lockScreen() {
    // A skill that was to follow is neither cast nor paid any more.
    setNextActionIndexZero();
    unschedule({this, &NBManager::updataMp});
    unschedule({this, &NBManager::updataCoolSkill});
    unschedule({this, &NBManager::updataDoubleEffect});
    setIsTouchEnabled(false);
    if (VLJoystick* stick = joystick()) {
        stick->setIsTouchEnabled(false);
        stick->resetData();
        // Ends a walk that is already under way by making the hero's position his destination.
        onJoystickEnded();
    }
    blockButtons();
}
