#pragma once

#include "vlengine/VLString.h"

#include <cstdint>
#include <map>
#include <set>
#include <vector>

// A further strike that may follow each hit of a pet's owner.
struct _TalentExtraDamage_ {
    std::uint32_t petId = 0;
    int chance = 0;  // thousandths
    float rate = 0;  // of the hit's damage
};

// A pet's burning talent. A copy of it, with source, target and clocks, is a fighter that burns.
struct __stTalentInfo__ {
    std::uint32_t sourceId = 0;
    std::uint32_t targetId = 0;
    std::uint32_t holderId = 0;
    std::uint32_t holderOwner = 0;
    int chance = 0;        // thousandths
    float damageRate = 0;  // of the target's max life, for each tick
    float tickInterval = 0;
    float duration = 0;
    float elapsed = 0;
    float tickTime = 0;
};

// What the talents of pets bring into a battle. The battle holds one, and fills it in initTalentSkillInfo().
// Times are in seconds.
struct TalentTables {
    // Raises the damage of one hit, then recharges.
    struct JiaShang {
        float seconds = 0;
        float rate = 0;
    };
    struct SkillAttackBonus {
        std::uint32_t owner = 0;
        int bonus = 0;
    };
    struct LifeSteal {
        int chance = 0;  // thousandths
        float rate = 0;  // of the damage
    };
    // A bonus that grows with each period of support.
    struct SupportBonus {
        float step = 0;
        float max = 0;
        float value = 0;
    };
    // Comes on at intervals, and then raises the damage dealt and lowers the damage taken.
    struct Support {
        std::uint32_t pet = 0;  // 0 once the pet has left
        bool active = false;
        float activeLength = 0;
        float interval = 0;
        float waitTime = 0;
        float activeTime = 0;
        SupportBonus damage;
        SupportBonus reduction;
    };
    // Lowers the damage both taken and dealt at the start of a battle, while the pet stands idle.
    struct TimedSkill {
        std::uint32_t pet = 0;
        bool active = false;
        float activeLength = 0;
        float elapsed = 0;
        float takenReduction = 0;
        float dealtReduction = 0;
    };
    // Brings a pet back to full life once, when it falls below a line.
    struct Survival {
        bool used = false;
        std::uint32_t lifeLine = 0;
    };
    // Lowers the attributes of everybody whom the owner's side fights, and their JiaShang.
    struct Weakening {
        float attributeCut = 0;
        float jiaShangCut = 0;
    };
    // The weakening pet's own defence.
    struct PetGuard {
        int chance = 0;  // thousandths
        float reduction = 0;
    };
    // Lowers the critical rate of whoever the pet's BaMenJinSuo strike hits.
    struct BaMenJinSuo {
        int milliseconds = 0;
        int criticalCut = 0;  // thousandths
    };
    // Makes the pet's burning last longer, and turns the life that its victims steal into damage.
    struct Wildfire {
        float extraSeconds = 0;
        float lifeStealDamageRate = 0;
    };

    template <class Value>
    using ByOwner = std::map<std::uint32_t, Value>;
    template <class Value>
    using ByFighter = std::map<std::uint32_t, Value>;

    ByOwner<JiaShang> jiaShang;
    ByFighter<SkillAttackBonus> skillAttackBonuses;
    std::set<std::uint32_t> blockBonusPets;
    ByOwner<int> blockBonuses;
    ByOwner<std::vector<_TalentExtraDamage_>> extraDamages;  // only the first of each list strikes
    std::set<std::uint32_t> lifeStealPets;
    ByOwner<LifeSteal> lifeSteals;
    ByOwner<Support> supports;
    VLEngine::VLString timedSkillName;
    ByOwner<TimedSkill> timedSkills;
    ByFighter<__stTalentInfo__> burningTalents;
    ByFighter<__stTalentInfo__> burning;
    ByFighter<Survival> m_mapTigerTalent;
    ByOwner<Weakening> weakenings;
    ByFighter<PetGuard> petGuards;
    ByFighter<BaMenJinSuo> baMenJinSuo;
    std::set<std::uint32_t> charmed;  // these fighters can't use their upanishads
    ByFighter<Wildfire> wildfires;

    // Empties all but the supports and the wildfires, which last from one bout of pets into the next.
    void clearForNextBout();
    // Takes back the bonuses that end when a fighter leaves; the others last until the battle ends.
    void removeFighter(std::uint32_t owner, std::uint32_t fighter);
    // Ends the owner's JiaShang for the rest of the battle.
    void disableJiaShang(std::uint32_t owner);
    // How long the pet's victims burn; 0 when it sets nobody on fire.
    float burningSecondsOf(std::uint32_t pet) const;
    // The sum of what the owner's pets add to its skill attack.
    std::int64_t skillAttackBonusOf(std::uint32_t owner) const;
};
