/*
 * Gathers what a hit's base damage is made of and combines it. AttackValues::of and
 * DefenceValues::of take a fighter's attributes through BuffManager and add script bonuses, the
 * attack side talents too; BaseDamage::of then sets one side against the other under the skill's
 * power. A weakening by pets isn't applied on the way: callers fetch its factor separately, and a
 * scale() made after BaseDamage::of no longer reaches the base. The last functions tell by an
 * attacker's owner id whose hit it is and what its camp adds.
 */
#include "Battle/Damage/CombatValues.h"

#include "Battle/Damage/Buffs/BuffManager.h"
#include "Battle/Damage/Common.h"
#include "Battle/Damage/Talents/TalentManager.h"
#include "Core/Upcalls.h"
#include "Protocol/BattleMaps.h"

int statusBonus(const NBRole& role, EBuffType attribute) {
    // A buff on an attribute has the attribute's code plus this as its number.
    constexpr int kAttributeBuffs = 1000;
    // BuffAtk, 1411, reads attribute 411.
    return role.getStatusAttributeAdd(attribute - kAttributeBuffs);
}

// Handed to of() as an argument, because of() gets only the attacker's record and not the NBRole
// that holds these bonuses.
AttackValues AttackValues::statusBonusesOf(const NBRole& role) {
    return {statusBonus(role, BuffAtk), statusBonus(role, BuffSkillAtk), statusBonus(role, BuffDamage)};
}

AttackValues AttackValues::of(const __stPlayFighterInfo__& attacker, std::uint32_t defenderId,
                              const AttackValues& bonuses) {
    const BuffManager& buffs = *BuffManager::getSingleton();
    const std::uint32_t id = attacker.idOrOwner();

    // The order matters: the talent attribute goes in first, so buffs work on the raised value,
    // while script bonuses and the pets' talents are added after them, out of their reach. The
    // lowering buff sits on the defender, so it is looked up by the defender's id.
    int skillAttack = sumOf(attacker.nSkillAtk, TalentManager::getSingleton()->maChao().getTalentAttr(id));
    skillAttack = buffs.getAttrWithBuff(id, BuffSkillAtk, skillAttack);
    skillAttack = buffs.getAttrWithBuff(defenderId, BuffLowerSkillAtk, skillAttack);
    const bool hasPlayer = kPlayerIds.contains(attacker.idOwner) && fighterById(attacker.idOwner);
    const std::int64_t fromPets = hasPlayer ? battle().talents().skillAttackBonusOf(attacker.idOwner) : 0;

    return {
        .attack = sumOf(buffs.getAttrWithBuff(id, BuffAtk, attacker.nAtk), bonuses.attack),
        .skillAttack = sumOf(skillAttack, bonuses.skillAttack, fromPets),
        .armourBreak = sumOf(buffs.getAttrWithBuff(id, BuffDamage, attacker.nDamage), bonuses.armourBreak)};
}

void AttackValues::scale(float factor) {
    for (int* value : {&attack, &skillAttack, &armourBreak}) *value = scaleValue(*value, factor);
}

DefenceValues DefenceValues::of(const NBRole& defender) {
    const __stPlayFighterInfo__& info = defender.getInfo();
    const auto current = [&](EBuffType attribute, int base) {
        return sumOf(BuffManager::getSingleton()->getAttrWithBuff(info.idRole, attribute, base),
                     statusBonus(defender, attribute));
    };
    return {current(BuffDef, info.nDef), current(BuffSkillDef, info.nSkillDef),
            current(BuffDefDamage, info.nDefDamage)};
}

void DefenceValues::scale(float factor) {
    for (int* value : {&defence, &skillDefence, &reduction}) *value = scaleValue(*value, factor);
}

BaseDamage BaseDamage::of(const AttackValues& attack, const DefenceValues& defence,
                          const __stuMagictype__& skill, int power, int amend) {
    // Attack 1000, power 1500, defence 4000 and amend 0 give 1000 * 1.5 * 0.5 = 750; a reduction
    // of 100 then leaves a basic attack 650, before the flat part.
    const auto through = [&](int attackValue, int defenceValue) {
        return static_cast<float>(attackValue) * fromThousandths(power) *
               shareThroughDefence(static_cast<float>(defenceValue), amend);
    };
    const Damage flat = Damage{attack.armourBreak} + skill.damage;
    if (isBasicAttack(skill.id))
        return {toDamage(through(attack.attack, defence.defence) - static_cast<float>(defence.reduction)),
                flat};
    return {toDamage(through(attack.skillAttack, defence.skillDefence)), flat - defence.reduction};
}

// The pointer leads into the talent tables, so it is valid only as long as the entry stays there.
const TalentTables::Weakening* weakeningBy(std::uint32_t ownerId) {
    const auto* weakening = findIn(battle().talents().weakenings, ownerId);
    return weakening && battle().arePvpTalentsOn() ? weakening : nullptr;
}

std::optional<float> weakenedAttackFactor(const __stPlayFighterInfo__& defender) {
    const auto* weakening = weakeningBy(defender.idOwner);
    if (!weakening) return std::nullopt;
    return 1 - weakening->attributeCut;
}

// Looks two steps up, from the attacker to its owner and to that one's owner, whereas
// weakenedAttackFactor() reads the defender's own idOwner. Empty when the attacker's owner isn't
// among the fighters. A cut of 0.2 gives 0.8.
std::optional<float> weakenedDefenceFactor(const __stPlayFighterInfo__& attacker) {
    const NBRole* owner = fighterById(attacker.idOwner);
    const auto* weakening = owner ? weakeningBy(owner->getInfo().idOwner) : nullptr;
    if (!weakening) return std::nullopt;
    return 1 - weakening->attributeCut;
}

// A pet's owner is read from the pet's record, so a tool whose pet can't be found has no player
// behind it.
std::optional<std::uint32_t> playerBehind(const __stPlayFighterInfo__& attacker) {
    if (kPlayerIds.contains(attacker.idOwner)) return attacker.idOwner;
    const NBRole* pet = kPetIds.contains(attacker.idOwner) ? fighterById(attacker.idOwner) : nullptr;
    if (!pet) return std::nullopt;
    return pet->getInfo().idOwner;
}

bool strikesAsAid(const __stPlayFighterInfo__& attacker) {
    return attacker.isAid() || kAidIds.contains(attacker.idOwner);
}

float campBonusOf(const __stPlayFighterInfo__& attacker) {
    return isOn(kCampWarMaps) ? battle().getAddDmgPercent(attacker.ucCamp) : 0;
}
