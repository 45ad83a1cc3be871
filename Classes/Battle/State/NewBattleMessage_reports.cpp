#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Damage/HitOutcome.h"
#include "Battle/Damage/Reinforcements.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/State/NewBattleMessage.h"
#include "Battle/Timers.h"
#include "Core/ScriptCalls.h"
#include "Core/Upcalls.h"
#include "Protocol/BattleMaps.h"
#include "Protocol/SkillIds.h"

// A hit is computed once, by the attacker's client. Here the other clients apply it as a difference.

namespace {

// Here the fall of monsters decides nothing.
constexpr MapSet kPlayerBattleMaps = kHandPvpMaps | kPetPvpMaps | kCampWarMaps | kinds(MAPTYPE_DUEL);
constexpr MapSet kMapsThatTheServerEnds = kCampWarMaps | kinds(MAPTYPE_DUEL);

// A heal brings the dead back with full life.
unsigned lifeAfter(unsigned life, unsigned maxLife, std::int64_t damage) {
    if (life == 0 && damage < 0) return maxLife;
    return static_cast<unsigned>(std::clamp<std::int64_t>(life - damage, 0, maxLife));
}

// A hit on a military aid goes to its owner.
NBRole* roleHitBy(const AttackTarget& hit) {
    const unsigned owner =
        kAidIds.contains(hit.idRole) ? Reinforcements::getSingleton()->GetMAidOwnerId(hit.idRole) : 0;
    return fighterById(owner != 0 ? owner : hit.idRole);
}

NBRole* attackerOf(const __stAttackInfo__& report) {
    return fighterById(report.idAttacker != 0 ? report.idAttacker : report.idAttackerOwner);
}

EShowDamageType styleOfSkill(unsigned skillId, const AttackTarget& hit) {
    if (kCompanionSkills.contains(skillId)) return ShowCompanionSkillDamage;
    if (skillId == kLifeStealSkill || hit.value.low < 0) return ShowLifeGain;
    return skillId == kGodWeaponSkill ? ShowGodWeaponDamage : ShowDamage;
}

// Returns the style of the hit's number. Of the flags, only the first one here counts.
EShowDamageType showHit(NBRole& target, const AttackTarget& hit, EShowDamageType style) {
    const int flags = hit.hitFlags;
    if (flags == HitTriggered)
        style = ShowTriggeredHit;
    else if (flags & (HitParried | HitBlocked))
        target.doSpecialEffect(flags & HitParried ? NBRole::ParryEffect : NBRole::BlockEffect);
    else if (flags & HitCritical)
        style = ShowCriticalDamage;
    else if (flags & HitCompanionShare)
        style = ShowCompanionShare;
    else if (flags & HitTalentDamage)
        style = ShowTalentDamage;
    else if (flags & HitLifeStrike)
        style = ShowLifeStrike;
    else if (flags & HitWithoutNumber)
        return style;

    const std::int64_t shown = hit.showValue.joined();
    target.doDamage(shown != 0 ? shown : hit.value.joined(), !target.facesRight(), style);
    return style;
}

// Pets neither stagger players nor those who are reeling already.
bool shrugsOff(const NBRole& target, const __stAttackInfo__& report, const AttackTarget& hit) {
    if (!kPetIds.contains(report.idAttacker) && !kPetIds.contains(report.idAttackerOwner)) return false;
    return target.isReeling() || kPlayerIds.contains(hit.idRole);
}

void react(NBRole& target, const __stAttackInfo__& report) {
    if (const NBRole* attacker = attackerOf(report)) target.setAttackPos(attacker->getPosition());
    target.setAttackDir(report.ucAttackerDir);
    target.hurtBySkill(report.idMagic, report.ucHurtFlag != 0, true);
}

// Ends the fall of somebody who was healed before his body had gone.
void standUpAgain(NBRole& role) {
    role.breakOff();
    engine::Color color = role.getColor();
    color.a = engine::kWhite.a;
    role.setColor(color);
}

}  // namespace

void NewBattleMessage::processMessageInteractAttack(Message& message) {
    const auto report = readRecord<__stAttackInfo__>(message);
    if (!report) return;

    if (!report->isShapeshift()) {
        for (const AttackTarget& hit : report->vecTargets) applyHit(*report, hit);
    } else if (NBManager* manager = battleManager()) {
        manager->militaryAidShapeshift(
            static_cast<int>(report->idAttacker), static_cast<int>(report->idMagic),
            static_cast<int>(report->vecTargets[0].idRole), report->ucAttackerDir, true);
    }
}

void NewBattleMessage::applyHit(const __stAttackInfo__& report, const AttackTarget& hit) {
    const engine::Ref<NBRole> target = roleHitBy(hit);
    if (!target) return;

    const std::int64_t damage = hit.value.joined();
    const unsigned oldLife = target->getCurLife();
    const unsigned life = lifeAfter(oldLife, target->getMaxHp(), damage);
    target->setDirection(hit.ucDir);
    target->setCurLife(life);
    if (oldLife == 0 && life != 0) standUpAgain(*target);

    // Jianqi is shown by its status change.
    if (!kJianqiUpanishads.contains(report.idMagic)) {
        const EShowDamageType style = showHit(*target, hit, styleOfSkill(report.idMagic, hit));
        if (style != ShowGodWeaponDamage && style != ShowLifeGain && !shrugsOff(*target, report, hit))
            react(*target, report);
    }
    applyLifeSteal(report, *target, static_cast<int>(std::min<std::int64_t>(damage, INT32_MAX)));
    setPlayerBloodbar(target->getInfo(), life, oldLife);
    if (oldLife != 0 && life == 0 && target->getIDOwner() == heroId() && isOn(kHandPvpMaps | kCampWarMaps))
        awaitKillReport(target->getID(), report);
}

void NewBattleMessage::awaitKillReport(unsigned victim, const __stAttackInfo__& lastHit) {
    constexpr float kSeconds = 1;
    battle_.unreportedDeaths[victim] = {
        currentMapId(), lastHit.idAttacker, {victim}, lastHit.idAttackerOwner};
    restartTimer({this, &NewBattleMessage::reportOwnDeaths}, kSeconds);
}

// Two clients whose hits cross on the way each see the victim survive, so neither reports the kill. Without a
// report, a duel would never end, and in a war the server would never let the hero come back.
void NewBattleMessage::reportOwnDeaths(float) {
    stopTimer({this, &NewBattleMessage::reportOwnDeaths});
    for (const auto& [id, report] : std::exchange(battle_.unreportedDeaths, {})) {
        const NBRole* victim = fighterById(id);
        if (victim && victim->IsAlive()) continue;
        sendKillMessage(report);
        // Not every server sends the report back. That of practice duels does, and the order of its reports
        // decides who has won.
        if (!isOn(kinds(MAPTYPE_REHEARSE_MAP))) applyKill(report);
    }
}

// Only the client that steers the target applies and reports it.
void NewBattleMessage::applyLifeSteal(const __stAttackInfo__& report, NBRole& target, int damage) {
    const int stolen = getSuckBloodLife(report.idAttacker, report.idAttackerOwner, damage);
    NBRole* attacker = attackerOf(report);
    if (!attacker || target.getInfo().ucCamp != GetSelfCamp() || target.getIDOwner() != heroId()) return;
    if (const int burnt = applyStolenLife(report, *attacker, target, stolen, HitLifeGain); burnt > 0)
        takeLife(*attacker, burnt, report.idAttacker, report.idAttackerOwner);
}

int NewBattleMessage::getSuckBloodLife(unsigned attacker, unsigned owner, int damage) {
    if (damage <= 0 || kAidIds.contains(attacker) || kAidIds.contains(owner)) return 0;

    // Where pets fight one by one, only the talent's holder steals life; elsewhere its whole side does.
    const unsigned id = attacker != 0 ? attacker : owner;
    const bool isAllowed = isOn(kPetSinglesMaps) ? talents_.lifeStealPets.contains(id) : arePvpTalentsOn();
    const Record* record = battle_.roster.find(id);
    if (!isAllowed || !record) return 0;

    const auto found = talents_.lifeSteals.find(record->idOwner);
    if (found == talents_.lifeSteals.end()) return 0;
    const TalentTables::LifeSteal& talent = found->second;
    if (talent.chance <= 0 || !rollThousandths(talent.chance)) return 0;

    const int stolen = std::max(scaleValue(damage, talent.rate), 0);
    const int cap = scaleValue(record->nMaxLife, m_fSuckBloodCapRate);
    return cap > 0 ? std::min(stolen, cap) : stolen;
}

void NewBattleMessage::processMessageInteractKill(Message& message) {
    if (const auto report = readRecord<__stKillInfo__>(message)) applyKill(*report);
}

void NewBattleMessage::applyKill(const __stKillInfo__& report) {
    const engine::Ref<NBManager> manager = battleManager();
    if (!manager) return;

    bool bossFell = false;
    for (const unsigned id : report.vecVictims) {
        battle_.unreportedDeaths.erase(id);
        if (id == heroId()) {
            battle_.score.recordHerosDeath(battle_.m_curBlockInfo.isLast());
            manager->forgetSelf();
        }
        if (const engine::Ref<NBRole> victim = fighterById(id)) {
            removeVictim(*manager, *victim, report.idKillerOwner);
            bossFell |= victim->getInfo().isBoss();
        }
    }

    if (isOn(kPlayerBattleMaps))
        judgePlayerBattle(*manager, report);
    else
        judgeMonsterBattle(*manager, bossFell);
}

void NewBattleMessage::removeVictim(NBManager& manager, NBRole& victim, unsigned killerOwner) {
    // The role leaves only with the next tick, and must not count as alive until then.
    const Record& record = victim.getInfo();
    const unsigned oldLife = victim.getCurLife();
    victim.setCurLife(0);
    setPlayerBloodbar(record, 0, oldLife);
    victim.removeSelf();

    Reinforcements::getSingleton()->onFighterFell(record.idRole);
    if (isOn(kPetBoutMaps)) battle_.petBouts.removeFallen(record.idRole);

    const NBRole* killer = fighterById(killerOwner);
    if (!isOn(kCampWarMaps) || !killer || !kPlayerIds.contains(killerOwner)) return;
    if (record.isPlayer()) {
        manager.countKill(killer->getInfo(), killerOwner, victim);
    } else if (isTowerType(record.ucBossType)) {
        manager.updataKillBaseInfo(killer->getInfo(), record.ucBossType);
    }
}

void NewBattleMessage::judgeMonsterBattle(NBManager& manager, bool bossFell) {
    if (!battle_.m_curBlockInfo.isLast()) {
        if (isOn(kinds(MAPTYPE_COPYMAP)) && getAliveMonsterCount() == 0)
            callScript("GameCopyController_startCheckNetError");
    } else if ((bossFell ? getAliveBossCount() : getAliveMonsterCount()) == 0) {
        if (bossFell)
            manager.showKillBoss();
        else
            manager.showBattleWin(false);
        return sendFinishMyScore();
    }
    if (getAlivePlayerCount() == 0) manager.showBattleLost();
}

void NewBattleMessage::judgePlayerBattle(NBManager& manager, const __stKillInfo__& report) {
    if (isOn(k3v3Maps)) return;
    if (isOn(kPetBoutMaps)) return eudemon_pvp_Player_Battle_Result();
    if (isOn(kMapsThatTheServerEnds)) return;

    const unsigned char ownCamp = GetSelfCamp();
    const bool othersFell = GetAliveCampCount(getOtherCamp(ownCamp)) == 0;
    const bool ownFell = GetAliveCampCount(ownCamp) == 0;
    // Those who have struck each other down are both dead here already, and the first report decides.
    const bool ownFellFirst = ownFell && !report.vecVictims.empty() &&
                              getFighterInfoById(report.vecVictims.front()).ucCamp == ownCamp;
    if (othersFell && !ownFellFirst)
        manager.showBattleWin(false);
    else if (ownFell)
        manager.showBattleLost();
}
