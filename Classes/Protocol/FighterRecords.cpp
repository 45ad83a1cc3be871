/*
 * Switches a fighter record between the form it arrived in and a military-aid form, and prints its
 * numbers for the damage log. doMilitaryAid overwrites look, AI and skills from the chosen entry
 * and adds its bonuses to the combat values; restoreBaseForm copies the old state back from
 * baseForm, which finishReading fills. So finishReading has to run before the first aid form is
 * taken, or there are only defaults to return to.
 */
#include "Protocol/FighterRecords.h"

#include "Protocol/CombatAttribute.h"

#include <fmt/format.h>

#include <map>
#include <string>

namespace {

using Fighter = __stPlayFighterInfo__;

void addBonus(FighterAttributes& attributes, const MilitaryAidBonus& bonus) {
    using A = FighterAttributes;
    // Built on the first call and then shared. The pointers can only name members of
    // FighterAttributes, and restoreBaseForm copies that whole struct back, so whatever a bonus
    // raises is undone there.
    static const std::map<std::uint32_t, std::int32_t A::*> kAttributes = {
        {AttributeAtk, &A::nAtk},
        {AttributeDef, &A::nDef},
        {AttributeSkillAtk, &A::nSkillAtk},
        {AttributeSkillDef, &A::nSkillDef},
        {AttributeDamage, &A::nDamage},
        {AttributeDefDamage, &A::nDefDamage},
        {AttributeBaojiRate, &A::nBaojiRate},
        {AttributeDefBaojiRate, &A::nDefBaojiRate},
        {AttributeBaojiDmg, &A::nBaojiDmg},
        {AttributeSabotage, &A::nSabotage},
        {AttributeCritResistance, &A::nCritResistance},
        {AttributeAttackStrength, &A::nAttackStrength},
        {AttributeSkillStrength, &A::nSkillStrength},
        {AttributeWithStand, &A::nWithStand},
        {AttributeAccurate, &A::nAccurate},
        {AttributeBlock, &A::nBlock},
        {AttributeEliteWeaponsHurt, &A::nEliteWeaponsHurt},
        {AttributeEliteWeaponsDef, &A::nEliteWeaponsDef}};

    // The division drops the last digit: codes 170 and 173 both look up attribute 17.
    const auto found = kAttributes.find(bonus.code / 10);
    if (found == kAttributes.end()) return;
    std::int32_t& value = attributes.*found->second;
    // The sum is taken in 64 bits because 2,147,483,600 + 100 would overflow an int32; it stops at
    // 2,147,483,647 instead.
    value = static_cast<std::int32_t>(
        std::clamp<std::int64_t>(std::int64_t{value} + bonus.value, INT32_MIN, INT32_MAX));
}

// Ids 11 and 12 give "11-12-", and an empty list gives an empty text.
std::string listed(const std::vector<std::uint32_t>& skills) {
    std::string text;
    for (const std::uint32_t id : skills) text += std::to_string(id) + "-";
    return text;
}

}  // namespace

void Fighter::doMilitaryAid(int index) {
    if (index < 0 || index >= std::ssize(vecMAidFightInfo)) return;
    __stMilitaryAidFightInfo__& aid = vecMAidFightInfo[index];

    nLookface = aid.nMAidValue1;
    dwMonsterAI = aid.idMAid;
    vecMagics = aid.vecMAidIds;
    ucMagicAmount = static_cast<std::uint8_t>(vecMagics.size());
    idUpMagic = 0;
    idDeadMagic = 0;
    // Bonuses go on top of the current values: +50 taken twice without restoreBaseForm in between
    // raises nAtk by 100.
    for (const MilitaryAidBonus& bonus : aid.vecMAidPairs) addBonus(*this, bonus);
    // aid is a reference, so this marks the entry in the vector itself. restoreBaseForm leaves the
    // mark at 1.
    aid.dwMAidState = 1;
    isShapeshifted = true;
}

void Fighter::restoreBaseForm() {
    // The cast limits the assignment to the FighterAttributes part of the record; ids, position
    // and current life stay.
    static_cast<FighterAttributes&>(*this) = baseForm.attributes;
    nLookface = baseForm.nOrgLookface;
    vecMagics = baseForm.vecOrgMagics;
    ucMagicAmount = static_cast<std::uint8_t>(vecMagics.size());
    nMaxLife = baseForm.nMaxLife;
    idUpMagic = baseForm.idUpMagic;
    idDeadMagic = baseForm.idDeadMagic;
    dwMonsterAI = baseForm.dwMonsterAI;
    isShapeshifted = false;
}

int Fighter::getMagicWithIndex(int index) const {
    return index >= 0 && index < std::ssize(vecMagics) ? static_cast<int>(vecMagics[index]) : 0;
}

VLEngine::VLString Fighter::toStringWithDecode() const {
    // 64 bits hold both the signed members and the unsigned ones, such as nMaxLife, without
    // changing their value.
    const std::pair<const char*, std::int64_t> values[] = {
        {",nMaxLife=", nMaxLife},
        {",nMaxMana=", nMaxMana},
        {",nAtk(物理攻击)=", nAtk},
        {",nDef(物理防御)=", nDef},
        {",nSkillAtk(技能攻击)=", nSkillAtk},
        {",nSkillDef(技能防御)=", nSkillDef},
        {",nDamage(破甲伤害)=", nDamage},
        {",nDefDamage(减免伤害)=", nDefDamage},
        {",nBaojiRate(暴击)=", nBaojiRate},
        {",nDefBaojiRate(暴击抵抗)=", nDefBaojiRate},
        {",nBaojiDmg(暴击伤害)=", nBaojiDmg},
        {",nSabotage(破击)=", nSabotage},
        {",nCritResistance(暴击防御)=", nCritResistance},
        {",nAttackStrength(物攻强度)=", nAttackStrength},
        {",nSkillStrength(技攻强度)=", nSkillStrength},
        {",nWithStand(招架)=", nWithStand},
        {",nAccurate(精准)=", nAccurate},
        {",nBlock(格挡)=", nBlock},
        {",nEliteWeaponsHurt(神兵伤害)=", nEliteWeaponsHurt},
        {",nEliteWeaponsDef(神兵抵抗)=", nEliteWeaponsDef},
        {",nEliteWeaponsCd(神兵技能CD)=", nEliteWeaponsCd},
        {",nEliteWeaponsAmend(神兵等级)=", nEliteWeaponsAmend},
        {",idBeautyTemplate(携带的美人类型)=", idBeautyTemplate},
        {",idBeautyMagicType(美人技能)=", idBeautyMagicType},
        {",idBeautyTalent(美人天赋)=", idBeautyTalent},
        {",nQingchenIncDmg(倾城增伤)=", nQingchenIncDmg},
        {",nQingchenDecDmg(倾城减伤)=", nQingchenDecDmg},
        {",nBeautyAtk(美人攻击)=", nBeautyAtk},
        {",nBeautyBless(美人护佑)=", nBeautyBless}};

    std::string text = fmt::format("idRole={},idOwner={},idTemplate={},szName={}", idRole, idOwner,
                                   idTemplate, std::string_view(szName));
    for (const auto& [label, value] : values) text += label + std::to_string(value);
    return text + ",技能=" + listed(vecMagics) + ",奥义=" + listed(vecUpanishadMagics) +
           ",特效技能=" + listed(vecEffectMagics);
}
