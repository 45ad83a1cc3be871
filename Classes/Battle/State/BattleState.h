#pragma once

#include "Battle/State/BattleScore.h"
#include "Battle/State/MapBlock.h"
#include "Battle/State/PetBouts.h"
#include "Battle/State/Roster.h"
#include "Protocol/BattleReports.h"
#include "engine/Ref.h"

#include <cstdint>
#include <map>
#include <string>
#include <vector>

// How often a fighter has used a special magic, and whether its cool-down is over.
struct __stMagicState__ {
    unsigned idRole = 0;
    unsigned kind = 0;
    unsigned useCount = 0;
    bool ready = false;
};

// What the damage model remembers between hits, apart from talents.
struct DamageState {
    float m_fDamageFactor = 0;                          // from the server; 0 and less mean none
    std::map<unsigned char, float> m_mapAddDmgPercent;  // by camp
    std::vector<__stMagicState__> m_vecSpecialMagicCool;
    bool m_bFengYinReady = true;  // "fengyin" is the seal on skills
    int m_nFengYinCount = 0;

    // For the scripts that check hits: how often they do, in seconds, and the largest possible damages.
    float m_fCheckHurtRate = 1;
    float checkHurtElapsed = 0;
    std::map<std::string, std::int64_t, std::less<>> m_mapMaxValue;
};

struct MonsterTables {
    std::map<unsigned, __ST_MONSTERTYPEINFO__> m_mapMonsterType;
    std::map<unsigned, __ST_MONSTERINFO__> m_mapMonsterInfo;  // by fighter id
    std::map<unsigned char, unsigned> m_mapBossEvent;         // by boss type
    std::map<unsigned char, unsigned> m_mapBuliding;          // fighter ids by boss type
};

struct BossState {
    unsigned m_idFirstBoss = 0;  // has the first life bar; any other boss has the second
    // The hero's damage since it was last reported, and the boss that took it.
    unsigned m_nBossDamage = 0;
    unsigned m_idDamageBoss = 0;
    bool BossBeginBattle = false;

    unsigned CallBossID = 0;
    unsigned CallBossDamage = 0;
    unsigned CallBossMaxLife = 0;

    int lifeBarOf(unsigned boss) const { return boss == m_idFirstBoss ? 1 : 2; }
};

// The two fighters of the running bout, in three against three and between pets. In spite of the names, the
// first is camp 1's.
struct FightingPair {
    unsigned m_idSameCampFighting = 0;
    unsigned m_idEnemyCampFighting = 0;
    int m_n3v3NowIndex = 0;  // the bout's number

    bool contains(unsigned id) const { return id == m_idSameCampFighting || id == m_idEnemyCampFighting; }
};

// Everything here starts afresh with each battle.
struct BattleState {
    Roster roster;
    MonsterTables monsters;
    __stMapBlockInfo__ m_curBlockInfo;
    BattleScore score;
    BossState boss;
    DamageState damage;
    FightingPair pair;
    PetBouts petBouts;

    std::map<unsigned, std::vector<unsigned>> m_mapOwnerEudemons;  // each owner's pets
    std::map<unsigned, VLEngine::VLString> m_mapAttributeLog;      // by fighter id, for debugging
    VLEngine::VLString m_strWinInfo;                               // the award's text, until it is shown
    std::map<unsigned, __stKillInfo__> unreportedDeaths;           // on the hero's side, by victim
    unsigned m_idOutFighter = 0;  // who lost the last bout of three against three
    int m_nReviveTime = 0;
    unsigned char m_ucHeroCamp = kNoCamp;
    unsigned char ThroughType = 1;
    bool m_ucAttackLatch = false;  // an attack report has gone out
    bool m_bLockSkill = false;
    bool m_bIsFinishFight = false;
    bool isLost = false;  // m_bIsFinishFight is also set by a victory
    bool m_bHitSoundPlaying = false;
    bool PvpCanFight = false;
    bool ReturnMainSecne = false;
};

// What may be set before the battle that it is for: in town, or while the map loads.
struct BattlePreparations {
    bool m_bWaitStart = false;  // a script holds the fighters when the next count-down or scroll ends
    int m_nBossLeaveTime = 0;   // seconds until the battle begins
    int m_nLimitTime = 0;       // seconds that it may last
    // A final result of three against three that came before the controller, and waits for it.
    engine::Ref<VLEngine::VLDataTransStream> m_p3v3FinalResult;
};
