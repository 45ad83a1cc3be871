#pragma once

#include "Protocol/BossTypes.h"
#include "Protocol/Fields.h"
#include "Protocol/RoleIds.h"

#include <cstdint>
#include <vector>

// Which way a fighter looks.
enum Facing : std::uint8_t { kFacingLeft = 0, kFacingRight = 1 };

// The two sides of a battle. Monsters are in camp 2. When players fight each other, camp 1 is on the left.
constexpr std::uint8_t kNoCamp = 0;
constexpr std::uint8_t kCamp1 = 1;
constexpr std::uint8_t kCamp2 = 2;

// The combat values that a military-aid form can raise. Rates are chances of 10,000.
struct FighterAttributes {
    std::int32_t nAtk = 0;
    std::int32_t nDef = 0;
    std::int32_t nSkillAtk = 0;
    std::int32_t nSkillDef = 0;
    std::int32_t nDamage = 0;            // armour break: added to each hit
    std::int32_t nDefDamage = 0;         // damage reduction: taken off each hit
    std::int32_t nBaojiRate = 0;         // rate of critical hits
    std::int32_t nDefBaojiRate = 0;      // lowers the attacker's rate of critical hits
    std::int32_t nBaojiDmg = 0;          // raises a critical hit above double damage, in thousandths
    std::int32_t nSabotage = 0;          // lowers the defender's nBlock
    std::int32_t nCritResistance = 0;    // lowers the attacker's nBaojiDmg
    std::int32_t nAttackStrength = 0;    // raises basic attacks by up to 100 %
    std::int32_t nSkillStrength = 0;     // the same for skills
    std::int32_t nWithStand = 0;         // rate of parries
    std::int32_t nAccurate = 0;          // lowers the defender's nWithStand
    std::int32_t nBlock = 0;             // rate of blocks
    std::int32_t nEliteWeaponsHurt = 0;  // added to each strike of the god weapon
    std::int32_t nEliteWeaponsDef = 0;   // taken off each such strike
};

// What the records of monster types and of fighters have in common.
struct FighterTraits : FighterAttributes {
    std::uint32_t idType = 0;  // monsters only; the last three digits are the level
    std::int32_t nLookface = 0;
    std::uint8_t ucBossType = kNoBoss;
    VLEngine::VLString szName;
    std::uint32_t nMaxLife = 0;
    std::int32_t nMaxMana = 0;
    std::uint8_t ucMagicAmount = 0;  // how many skills arrived; vecMagics is what counts
    std::vector<std::uint32_t> vecMagics;
    std::uint32_t idUpMagic = 0;         // the skill on getting up
    std::uint8_t ucUpMagicStopTime = 0;  // seconds that the AI waits after it
    std::uint32_t idDeadMagic = 0;
    std::int32_t nIdentity = 0;  // its decimal digits are the bits of RoleFeature
    std::uint32_t dwMonsterAI = 0;
    std::int32_t nSpeed = 0;  // the length of a step
    std::uint32_t dwMonsterEvent = 0;
    std::int32_t nQingchenIncDmg = 0;  // raises what the companion adds to her owner's hits
    std::int32_t nQingchenDecDmg = 0;  // lowers what the attacker's companion adds
    std::int32_t nBeautyBless = 0;     // the companion wards off a share of each hit
};

struct MilitaryAidBonus {
    std::uint32_t code = 0;  // the attribute times ten, plus a digit that nobody reads
    std::int32_t value = 0;
    static void fields(auto& r, const auto& field) { field(r.code, r.value); }
};

// A form that a fighter can take for a while.
struct __stMilitaryAidFightInfo__ {
    std::uint8_t ucMAidFlag = 0;            // damage grade
    std::uint32_t idMAid = 0;               // aid type, which is also the form's AI id
    std::int32_t nMAidValue1 = 0;           // look
    std::int32_t nMAidValue2 = 0;           // seconds
    std::vector<std::uint32_t> vecMAidIds;  // skills
    std::vector<MilitaryAidBonus> vecMAidPairs;
    std::uint32_t dwMAidState = 0;  // 1 once the form was taken; not sent

    static void fields(auto& r, const auto& field) {
        field(r.ucMAidFlag, r.idMAid, r.nMAidValue1, r.nMAidValue2, counted<std::uint8_t>(r.vecMAidIds),
              counted<std::uint8_t>(r.vecMAidPairs));
    }
};

// The form in which a fighter arrived, and to which it returns from a military-aid form.
struct FighterBaseForm {
    std::int32_t nOrgLookface = 0;  // of an aid fighter: its aid type
    std::vector<std::uint32_t> vecOrgMagics;
    FighterAttributes attributes;
    std::uint32_t nMaxLife = 0;
    std::uint32_t idUpMagic = 0;
    std::uint32_t idDeadMagic = 0;
    std::uint32_t dwMonsterAI = 0;
};

// One participant of a battle, as _MSG_PLAY_FIGHTER and _MSG_MILITARY_AID carry it. idRole 0 means nobody.
struct __stPlayFighterInfo__ : FighterTraits {
    std::uint32_t idRole = 0;
    std::uint32_t idOwner = 0;  // a player owns himself
    std::uint32_t idTemplate = 0;
    std::uint16_t usPosX = 0;  // the starting cell
    std::uint16_t usPosY = 0;
    std::uint8_t ucDir = 0;
    std::uint8_t ucCamp = kNoCamp;
    std::uint8_t ucCutIndex = 0;  // the block of the map in which it appears
    std::uint32_t nCurrLife = 0;
    std::uint8_t ucControlAi = 0;  // 1 on the hero makes this client run the shared AI
    std::uint8_t ucMulti = 0;      // 0 on the hero: he fights alone
    std::uint16_t ucLevel = 0;
    std::int32_t nEliteWeaponsCd = 0;  // the power of the god weapon, in thousandths of nAtk; 0 without one
    std::int32_t nEliteWeaponsAmend = 0;  // the god weapon's level, which also pierces defence
    std::uint8_t ucMilitaryAidFightNum = 0;
    std::vector<__stMilitaryAidFightInfo__> vecMAidFightInfo;
    std::int32_t dwClientVer = 0;
    std::uint8_t ucEudPvpWave = 0;
    std::uint32_t idBeautyTemplate = 0;   // the companion; 0 without one
    std::uint32_t idBeautyMagicType = 0;  // her skill
    std::uint32_t idBeautyTalent = 0;
    std::int32_t nBeautyAtk = 0;  // added to the hits of her skills

    // The rest is not sent.
    std::uint32_t dwAddDamagePre = 0;
    std::vector<std::uint32_t> vecLocalMagics;
    std::vector<std::uint32_t> vecUpanishadMagics;
    std::vector<std::uint32_t> vecEffectMagics;
    FighterBaseForm baseForm;
    bool isShapeshifted = false;  // the record holds a military-aid form

    bool isMonster() const { return kMonsterIds.contains(idRole); }
    bool isAid() const { return kAidIds.contains(idRole); }
    bool isPlayer() const { return kPlayerIds.contains(idRole); }
    bool isPet() const { return kPetIds.contains(idRole); }
    bool isBoss() const { return kBossTypes.contains(ucBossType); }
    // Whether a camp is beaten only when this fighter has fallen.
    bool countsForVictory() const {
        return (isMonster() || isPlayer() || isPet()) && ucBossType != kSceneMaskFighter &&
               ucBossType != kUncountedFighter;
    }
    // A copy of a fighter has no id of its own, and acts in its owner's name.
    std::uint32_t idOrOwner() const { return idRole != 0 ? idRole : idOwner; }

    // Takes the form of this entry of vecMAidFightInfo. Does nothing for an index out of range.
    void doMilitaryAid(int index);
    // Returns to the base form; the current life stays as it is.
    void restoreBaseForm();

    // For the damage log.
    VLEngine::VLString toStringWithDecode() const;

    // For scripts, which get these numbers signed.
    int getnMaxLife() const { return static_cast<int>(nMaxLife); }
    int getnCurrLife() const { return static_cast<int>(nCurrLife); }
    int getMagicWithIndex(int index) const;

    // Fills what follows from the fields that were read: the counts and the base form.
    void finishReading() {
        ucMagicAmount = static_cast<std::uint8_t>(vecMagics.size());
        ucMilitaryAidFightNum = static_cast<std::uint8_t>(vecMAidFightInfo.size());
        baseForm = {nLookface, vecMagics, *this, nMaxLife, idUpMagic, idDeadMagic, dwMonsterAI};
    }

    static void fields(auto& r, const auto& field) {
        field(r.idRole, r.idOwner, r.idTemplate, r.nLookface, r.szName, r.usPosX, r.usPosY, r.ucDir,
              r.nMaxLife, r.nMaxMana);
        field(r.nAtk, r.nDef, r.nSkillAtk, r.nSkillDef, r.nDamage, r.nDefDamage, r.nBaojiRate,
              r.nDefBaojiRate, r.nBaojiDmg, counted<std::uint8_t>(r.vecMagics));
        field(r.ucCamp, r.ucBossType, r.ucCutIndex, r.nCurrLife, r.ucControlAi, r.idUpMagic, r.idDeadMagic,
              r.nIdentity, r.dwMonsterAI, r.nSpeed, r.ucMulti, r.ucUpMagicStopTime, r.ucLevel);
        field(r.nSabotage, r.nCritResistance, r.nAttackStrength, r.nSkillStrength, r.nWithStand, r.nAccurate,
              r.nBlock, r.nEliteWeaponsHurt, r.nEliteWeaponsDef, r.nEliteWeaponsCd, r.nEliteWeaponsAmend);
        field(counted<std::uint8_t>(r.vecMAidFightInfo));
        field(ifPresent(r.dwClientVer, r.ucEudPvpWave, r.idBeautyTemplate, r.idBeautyMagicType,
                        r.idBeautyTalent, r.nQingchenIncDmg, r.nQingchenDecDmg, r.nBeautyAtk,
                        r.nBeautyBless));
        if constexpr (requires { r.finishReading(); }) r.finishReading();
    }
};
using stPlayFighterInfo = __stPlayFighterInfo__;

// The server describes each type of monster once, and then places monsters by their type.
struct __ST_MONSTERTYPEINFO__ : FighterTraits {
    static void fields(auto& r, const auto& field) {
        field(r.idType, r.nLookface, r.ucBossType, r.szName, r.nMaxLife, r.nMaxMana);
        field(r.nAtk, r.nDef, r.nSkillAtk, r.nSkillDef, r.nDamage, r.nDefDamage, r.nBaojiRate,
              r.nDefBaojiRate, r.nBaojiDmg, counted<std::uint8_t>(r.vecMagics));
        field(r.idUpMagic, r.idDeadMagic, r.nIdentity, r.dwMonsterAI, r.nSpeed, r.ucUpMagicStopTime,
              r.dwMonsterEvent);
        field(r.nCritResistance, r.nAttackStrength, r.nSkillStrength, r.nWithStand, r.nAccurate, r.nBlock,
              r.nSabotage, r.nQingchenIncDmg, r.nQingchenDecDmg, r.nBeautyBless);
    }
};

struct __ST_MONSTERINFO__ {
    std::uint32_t idRole = 0;
    std::uint32_t idType = 0;
    std::uint16_t usPosX = 0;
    std::uint16_t usPosY = 0;
    std::uint8_t ucDir = 0;
    std::uint8_t ucCutIndex = 0;
    std::uint32_t nCurrLife = 0;
    std::uint32_t idSync = 0;  // its name in Interact::CityGuardLife
    std::uint8_t ucReliefTroop = 0;
    std::uint32_t dwAddDamagePre = 0;

    bool isReliefTroop() const { return ucReliefTroop == 1; }

    static void fields(auto& r, const auto& field) {
        field(r.idRole, r.idType, r.usPosX, r.usPosY, r.ucDir, r.ucCutIndex, r.nCurrLife, r.idSync,
              r.ucReliefTroop, r.dwAddDamagePre);
    }
};
