#pragma once

#include "Data/BattleRecords.h"
#include "Data/EShowDamageType.h"
#include "Data/SkillRecords.h"
#include "Data/TableText.h"
#include "engine/Singleton.h"

#include <list>
#include <unordered_map>
#include <vector>

enum class ENewTableType {
    BuffTrigger,
    BuffEffect,
    MagicType,
    MagicForFightExPause,
    MagicForFight,
    HurtForFightEx,
    SceneDynEffect,
    SceneDynMask,
    HurtTangdi,
    NumScale,
    BuffEffectPos,
    EudTemplate,
};

// Who stays down after a hit. Group 0 has the time for all that the others lack.
enum class EHurtTangdiGroupType : unsigned { Default, Player, Pet, Monster };

// The tables that battles ask in every frame. Records are built once, when a table is read, and stay where
// they are until the singleton ends: fighters, buffs and decorations keep pointers to them. Getters give null
// for what is missing.
class NewTableParser : public engine::Object,
                       public engine::Singleton<NewTableParser, engine::SingletonGroup::Data> {
public:
    NewTableParser();

    // Reads the tables of buffs, scenery, falls, numbers and pets. TableParser hands over those of the
    // skills.
    void Init();
    void parse(ENewTableType type, const char* path);
    void parse(ENewTableType type, const TableRow& row);

    const stuMagictype* getMagictype(unsigned skill) const;
    const __stuMagicForFight__* getMagicForFight(unsigned type) const;
    const __stuMagicForFightExPause__* getMagicForFightExPause(unsigned type) const;
    const __stuHurtForFightEx__* getHurtForFightEx(unsigned type) const;

    const _stuBuffTrigger_* getBuffTrigger(unsigned id) const;
    const std::vector<_stuBuffEffect_>* getBuffEffectList(unsigned listId) const;
    const std::vector<_stuSceneDynEffect_>* getSceneDynEffect(unsigned mapTemplate, unsigned cut) const;
    const _stuSceneDynMask_* getSceneDynMask(unsigned fighterType) const;
    const _stuEudTemplate_* getEudTemplate(unsigned id) const;
    // Falls back to the entry of look 0. Where a buff stands depends on how many the fighter has.
    const _stuBuffEffectPos_* getCfgBuffEffectPos(unsigned lookface, unsigned buffCount) const;

    // Seconds that a hit fighter stays down.
    float getHurtTandiTime(EHurtTangdiGroupType group, unsigned id) const;
    // For the numbers shown over fighters, by the battle's setting.
    float getNumScale(EShowDamageType kind) const;

    // What the map makes of companions' damage. The argument is not used.
    float getBeautyDamageRate(unsigned mapId) const;
    float getBeautyDmgScale(unsigned mapId) const;

    // Skills of the hero's classes cool down a little differently each time the tables are read.
    static int randomCoolTime(int skill);

private:
    template <class Value>
    using Table = std::unordered_map<unsigned, Value>;

    // What Init() reads.
    struct Effects {
        Table<_stuBuffTrigger_> buffTriggers;
        Table<std::vector<_stuBuffEffect_>> buffEffects;
        Table<Table<_stuBuffEffectPos_>> buffEffectPositions;
        Table<Table<std::vector<_stuSceneDynEffect_>>> sceneDynEffects;
        Table<_stuSceneDynMask_> sceneDynMasks;
        Table<_stuEudTemplate_> eudTemplates;
        Table<Table<float>> hurtTangdis;
        Table<Table<float>> numScales;

        bool operator==(const Effects&) const = default;
    };

    stuMagictype readSkill(const TableRow& row) const;

    Table<stuMagictype> magictypes_;
    Table<__stuMagicForFight__> magicForFights_;
    Table<__stuMagicForFightExPause__> magicForFightExPauses_;
    Table<__stuHurtForFightEx__> hurtForFightExs_;
    Effects effects_;
    std::list<Effects> replacedEffects_;
    // Seconds; looked up at the first miss and then kept, also when the tables are read again.
    mutable float usualHurtTime_ = -1;
};
