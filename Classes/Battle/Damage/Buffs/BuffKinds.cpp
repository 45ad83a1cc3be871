/*
 * Lists the kinds of buffs with their holds and hooks, and does the arithmetic of attribute
 * values. BuffManager looks a kind up by its number and runs the hooks itself on the buff that it
 * has stored. What a start hook writes into that buff, such as an absorb pool or a skill list, is
 * read later by the damage methods. Kinds without hooks or holds act through the value of their
 * effect row.
 */
#include "Battle/Damage/Buffs/BuffKinds.h"

#include "Battle/Damage/Buffs/BeautySkillManager.h"
#include "Battle/Damage/DamageTerms.h"
#include "Battle/Damage/NewBatteHelper.h"
#include "Battle/Fighters/NBRole.h"
#include "Data/BattleRecords.h"

#include <algorithm>

namespace {

// How the value of a buff changes a number.
enum ValueType { Add = 1, Subtract = 2, AddShare = 3, CutShare = 4 };

void stopWalking(_BuffInfo_&, NBRole& holder, std::uint32_t) {
    holder.interruptWalk();
    holder.stopMove();
}

// Unlike all others, this kind counts its shares in hundredths.
int changedSpeed(const _stuBuffEffect_& effect, int speed) {
    // A value of 50 is a half here: with AddShare a speed of 200 becomes 300. changedAttribute
    // would read the same 50 as a twentieth.
    const float share = static_cast<float>(effect.value) / 100;
    switch (effect.valueType) {
        case AddShare:
            return scaleValue(speed, 1 + share);
        case CutShare:
            return std::max(scaleValue(speed, 1 - share), 0);
        default:
            return changedAttribute(effect, speed, speed);
    }
}

void changeSpeed(_BuffInfo_& buff, NBRole& holder, std::uint32_t) {
    holder.setMoveInterval(changedSpeed(*buff.Effect, holder.getInfo().nSpeed));
}

void restoreSpeed(NBRole& holder) {
    holder.setMoveInterval(holder.getInfo().nSpeed);
}

// An amount of 1500 and a value of 500 heal 750. A mirrored buff starts with the amount 0 and so
// sends no second heal.
void healByAmount(_BuffInfo_& buff, NBRole& holder, std::uint32_t amount) {
    const int heal = scaleValue(amount, fromThousandths(buff.Effect->value));
    if (heal > 0)
        NewBatteHelper::sendAddHpMessage(holder.getInfo().idRole, holder.getInfo().idOwner, &holder, heal);
}

// Ignores the amount and goes by the holder's life, so a mirrored start would heal once more; its
// row therefore sets isMirrored to false.
void healByLife(_BuffInfo_& buff, NBRole& holder, std::uint32_t) {
    healByAmount(buff, holder, holder.getCurLife());
}

void castCompanionSkill(_BuffInfo_& buff, NBRole& holder, std::uint32_t) {
    BeautySkillManager::getSingleton()->beautyTryRunSkill(&holder, buff.Effect->value, false);
}

void clearCoolDowns(_BuffInfo_&, NBRole& holder, std::uint32_t) {
    holder.clearSkillCD();
}

void fillAbsorbPool(_BuffInfo_& buff, NBRole& holder, std::uint32_t) {
    const float pool =
        static_cast<float>(holder.getInfo().nSkillDef) * static_cast<float>(buff.Effect->value);
    buff.AbsorbLeft = std::max(saturate<int>(pool / fight_per_mille), 0);
}

// A param of "101,0,205" leaves 101 and 205. The list doesn't grow when a buff is renewed, since
// BuffManager stores a fresh buff at each start.
void listSkills(_BuffInfo_& buff, NBRole&, std::uint32_t) {
    for (const auto& [index, skill] : buff.Effect->param.split(","))
        if (skill != "0") buff.SkillIds.push_back(skill.toInt());
}

constexpr BuffKind kKinds[] = {
    {BuffAtk},
    {BuffDef},
    {BuffSkillAtk},
    {BuffSkillDef},
    {BuffBlock},
    {BuffSabotage},
    {BuffCritResistance},
    {BuffAttackStrength},
    {BuffSkillStrength},
    {BuffWithStand},
    {BuffAccurate},
    {BuffDefDamage},
    {BuffBaojiRate},
    {BuffDefBaojiRate},
    {BuffBaojiDmg},
    {BuffDamage},
    {BuffLowerSkillAtk},
    {.type = BuffFrozen, .holds = HoldMoveLock | HoldSkillLock, .start = stopWalking},
    {.type = BuffSpeedCut, .start = changeSpeed, .end = restoreSpeed},
    {.type = BuffConstraint, .holds = HoldMoveLock},
    {.type = BuffUnableToBlock, .holds = HoldUnableToBlock},
    {.type = BuffAddHpByDamage, .start = healByAmount},
    {BuffReduceDamageTo},
    {.type = BuffRunSkill, .start = castCompanionSkill, .isMirrored = false},
    {.type = BuffClearCD, .start = clearCoolDowns},
    {.type = BuffMustCrit, .holds = HoldMustCrit},
    {.type = BuffLockSkill, .holds = HoldSkillLock},
    {.type = BuffAddHpByCurHp, .start = healByLife, .isMirrored = false},
    {.type = BuffAbsorbDamageByDef, .start = fillAbsorbPool},
    {BuffMinusGodWeaponDamage},
    {.type = BuffAdditionDamage, .start = listSkills},
    {BuffMinusDamage},
};

}  // namespace

const BuffKind* findBuffKind(int type) {
    const auto* kind = std::ranges::find(kKinds, type, &BuffKind::type);
    return kind == std::end(kKinds) ? nullptr : kind;
}

// AddShare takes its share of the base, CutShare of the running value. With base 1000, value 1200
// and 500 in the row, the first gives 1700 and the second 600. Subtract and CutShare stop at 0.
int changedAttribute(const _stuBuffEffect_& effect, int value, int base) {
    switch (effect.valueType) {
        case Add:
            return sumOf(value, effect.value);
        case Subtract:
            // Widened before the negation, which would overflow for the lowest int.
            return std::max(sumOf(value, -std::int64_t{effect.value}), 0);
        case AddShare:
            return sumOf(value, scaleValue(base, fromThousandths(effect.value)));
        case CutShare:
            return std::max(scaleValue(value, 1 - fromThousandths(effect.value)), 0);
        default:
            return value;
    }
}
