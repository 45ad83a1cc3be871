/*
 * Works out what a hit or a death means for the battle and puts the new life on the HUD.
 * judgeKill() sends a death to the rules of the current map; its counts of living fighters still
 * include the victim, so it has to run before the life drops to 0. showHitInHud() needs the
 * opposite order, because it reads the life already set. takeLife() and applyStolenLife() serve
 * losses and gains beside the main hit, and the first keeps the same order of judging, then
 * zeroing, then reporting.
 */
#include "Battle/Damage/HitOutcome.h"

#include "Battle/Control/NBManager.h"
#include "Battle/Damage/Common.h"
#include "Battle/Damage/NewBatteHelper.h"
#include "Battle/Damage/Reinforcements.h"
#include "Battle/Hud/BattleHeroFace.h"
#include "Core/ScriptCalls.h"
#include "Core/Upcalls.h"
#include "Protocol/BattleMaps.h"
#include "Protocol/HitFlags.h"

namespace {

using Record = __stPlayFighterInfo__;

constexpr int kManaForHitTaken = 2;

// The players alone decide these; pets don't count.
constexpr MapSet kPlayersDecideMaps = templates(MAPNEWTYPEID_SNATCH) | templates(MAPNEWTYPEID_LOOT);
// On these, only the server tells of a loss, or of a win that isn't a boss's death.
constexpr MapSet kServerDecidesMaps = kinds(MAPTYPE_TRIBE_BOSS_MAP | MAPTYPE_BOSS_MAP | MAPTYPE_REHEARSE_MAP);
// Where the hero's side loses its last fighter on these maps, judgeOnResultMap() announces
// nothing.
constexpr MapSet kNoLocalLossMaps = kServerDecidesMaps | kCallBossMaps;
constexpr MapSet kNoLocalWinMaps = kServerDecidesMaps | kCityGuardMaps;
constexpr MapSet kUndecidedByOwnKillMaps = k3v3Maps | kPetScuffleMaps;

// Duels whose opponent has a life bar in the HUD; in the second list, hits also give him mana.
constexpr MapSet kOpponentBarMaps = kArenaMaps | kinds(MAPTYPE_REHEARSE_MAP);
constexpr MapSet kOpponentManaMaps = kLiveDuelMaps | kEscortOrTreasureMaps |
                                     kinds(MAPTYPE_INNER_DEMON_MAP | MAPTYPE_DUEL | MAPTYPE_SYN_CAMPAIGN_WAR |
                                           MAPTYPE_PVP_WAR_MAP | MAPTYPE_SCRIPTED_DUEL);

bool isInLastBlock(const Record& fighter) {
    // The comparison is "at least", so a fighter with an index beyond the last one counts as well.
    return fighter.ucCutIndex >= battle().getCurBlockInfo()->usLastCutIndex;
}

// The victim is still among the living, unless it is a gate or another fighter that never counts.
bool isLastOf(unsigned living, const Record& victim) {
    // A counting victim is the last when 1 is left, namely itself. A gate isn't in the count, so
    // with 1 monster still alive its fall decides nothing; that takes a count of 0.
    return living <= (victim.countsForVictory() ? 1 : 0);
}

bool isLastOfCamp(const Record& victim) {
    return isLastOf(battle().GetAliveCampCount(victim.ucCamp), victim);
}

bool isLastPlayerOfCamp(const Record& victim) {
    return battle().getAlivePlayerCount(victim.ucCamp) <= 1;
}

void judgeOnResultMap(NBManager& manager, const Record& victim) {
    // Sides are told by the owner, so the fall of a pet of the hero can also bring his loss.
    const bool isHeros = victim.idOwner == heroId();
    if (isOn(kPlayersDecideMaps)) {
        // The fall of a pet ends here and must not reach the camp count below.
        if (!victim.isPlayer() || !isLastPlayerOfCamp(victim)) return;
        return isHeros ? manager.showBattleLost() : manager.showBattleWin(false);
    }

    if (!isLastOfCamp(victim)) return;
    // The hero's side is tested first, so the fall of his own last fighter can't be taken for a
    // win, even on maps that announce no loss. A boss comes before the maps without a local win,
    // so its death is still shown there.
    if (isHeros) {
        if (!isOn(kNoLocalLossMaps)) manager.showBattleLost();
    } else if (victim.isBoss()) {
        manager.showKillBoss();
    } else if (!isOn(kNoLocalWinMaps) && (!isOn(kinds(MAPTYPE_FATTY_MAP)) || isInLastBlock(victim))) {
        manager.showBattleWin(false);
    }
}

// In the hundred battles the boss's death isn't enough: with a count of 2, the boss and one more
// monster, the battle goes on, and judgeMonster() may end it later.
void judgeLastBoss(NBManager& manager) {
    if (!isOn(kHundredBattlesMaps)) return manager.showKillBoss();
    if (battle().getAliveMonsterCount() > 1) return;
    manager.setGoStatus(true);
    manager.showBattleWin(false);
}

// Clearing an earlier block wins nothing; on copy maps it only starts the script's check.
void judgeMonster(NBManager& manager, const Record& victim) {
    if (!isLastOf(battle().getAliveMonsterCount(), victim)) return;
    if (isInLastBlock(victim))
        manager.showBattleWin(false);
    else if (isOn(kinds(MAPTYPE_COPYMAP)))
        callScript("GameCopyController_startCheckNetError");
}

void bookHerosDeath() {
    battle().state().score.recordHerosDeath(battle().getCurBlockInfo()->isLast());
}

// In the hundred battles the hero's pets fight on without him.
void judgeHerosSide(NBManager& manager, const Record& victim) {
    // Here the loss and the hero's death are booked together, when the last fighter of the camp
    // falls. On other maps a pet's death does nothing, while the hero's own is booked even if
    // fellow players fight on.
    if (isOn(kHundredBattlesMaps)) {
        if (!isLastOfCamp(victim)) return;
        manager.showBattleLost();
        bookHerosDeath();
    } else if (victim.idRole == heroId()) {
        if (isLastPlayerOfCamp(victim)) manager.showBattleLost();
        bookHerosDeath();
    }
}

int lifeOf(const NBRole& role) {
    return saturate<int>(role.getCurLife());
}

void showOnPanel(const NBRole& role) {
    if (BattleHeroFace* hud = battleHud())
        hud->setPetPlayerHp(static_cast<int>(role.getInfo().idRole), lifeOf(role));
}

void showAsOpponent(NBManager& manager, NBRole& role) {
    manager.setPlayerHp(lifeOf(role));
    // Only a role that has its mana updated here gains any, and the gain doesn't depend on the
    // damage.
    if (role.getIsUpdateMp()) role.setCurMp(sumOf(role.getCurMp(), kManaForHitTaken));
}

void showHeroHit(NBManager& manager, const NBRole& hero) {
    manager.setHeroFaceHp(lifeOf(hero));
    manager.addMana(kManaForHitTaken);
    if (!isOn(kinds(MAPTYPE_REHEARSE_MAP))) battle().state().score.countHitTaken();
}

void showPetHit(NBManager& manager, const NBRole& pet) {
    const Record& info = pet.getInfo();
    // In pet duels the two leading pets stand in for the players, so their life also goes to the
    // big bars: the hero's for his own pet, the opponent's for the other.
    if (isOn(kPetPvpMaps) &&
        (info.idRole == battle().GetEnemyCampPlayerID() || info.idRole == battle().GetSameCampPlayerID())) {
        if (info.idOwner == heroId())
            manager.setHeroFaceHp(lifeOf(pet));
        else
            manager.setPlayerHp(lifeOf(pet));
    }
    showOnPanel(pet);
}

void showBossHit(NBManager& manager, const NBRole& boss, std::uint32_t lifeBefore, Damage damage) {
    BossState& state = battle().state().boss;
    // The animation runs from the old life to the current one, so the new life must already be
    // set.
    manager.BossHpAniStart(boss.getCurLife(), lifeBefore, state.lifeBarOf(boss.getInfo().idRole));
    if (!isOn(kWorldBossMaps)) return;
    state.m_idDamageBoss = boss.getInfo().idRole;
    // The tally stops at the largest unsigned value instead of wrapping around.
    state.m_nBossDamage = saturate<unsigned>(state.m_nBossDamage + damage);
}

// The first matching map group decides which display is used; on a map in none of them nothing is
// shown.
void showPlayerHit(NBManager& manager, const Record& attacker, NBRole& player) {
    if (isOn(kCampWarMaps)) {
        showOnPanel(player);
        // Camp war kills are counted here, as judgeKill() leaves those maps without a verdict. The
        // killer's owner must be in the range of player ids.
        if (player.IsAlive() || !kPlayerIds.contains(attacker.idOwner)) return;
        manager.countKill(attacker, attacker.idOwner, player);
    } else if (isOn(kCopyMaps)) {
        if (BattleHeroFace* hud = battleHud())
            hud->setOtherPlay(static_cast<int>(player.getInfo().idRole), lifeOf(player));
    } else if (isOn(kOpponentBarMaps)) {
        manager.setPlayerHp(lifeOf(player));
    } else if (isOn(kOpponentManaMaps)) {
        showAsOpponent(manager, player);
    } else if (isOn(k3v3Maps)) {
        manager.setPlayerHp(lifeOf(player));
        showOnPanel(player);
    }
}

}  // namespace

void judgeKill(const Record& victim) {
    // The reference is held for the whole call, because judging can run a script.
    const engine::Ref<NBManager> manager = battleManager();
    if (!manager) return;
    // Maps with a result screen follow their own rules and skip all that comes below.
    if (battle().IsShowBattleResult_Map()) return judgeOnResultMap(*manager, victim);

    if (isOn(kUndecidedByOwnKillMaps)) return;
    if (isOn(kPetBoutMaps)) {
        // The fallen pet has to leave the bout before the result is asked for.
        battle().state().petBouts.removeFallen(victim.idRole);
        return battle().eudemon_pvp_Player_Battle_Result();
    }
    if (isOn(kCampWarMaps)) return;

    // The count still includes this boss, so 1 means that it is the last. A boss that fails this
    // test can still be judged as a monster below.
    if (victim.isBoss() && isInLastBlock(victim) && battle().getAliveBossCount() <= 1)
        judgeLastBoss(*manager);
    else if (victim.isMonster())
        judgeMonster(*manager, victim);
    else if (victim.idRole == heroId() || victim.idOwner == heroId())
        judgeHerosSide(*manager, victim);
    else if (victim.isPlayer() && victim.ucCamp == battle().GetSelfCamp() && isLastPlayerOfCamp(victim))
        // The hero has fallen before, while his client went on leading the monsters.
        manager->showBattleLost();
}

void takeLife(NBRole& role, Damage damage, std::uint32_t killerId, std::uint32_t killerOwnerId) {
    // Damage equal to the life is already deadly: 100 on 100 life goes on to the death below, 99
    // leaves 1.
    if (damage < role.getCurLife()) return setLifeAndBar(role, role.getCurLife() - damage);

    // Judging the kill may run a script that removes the fighter.
    const engine::Ref<NBRole> victim(&role);
    if (!battle().getIsFinishFight()) judgeKill(victim->getInfo());
    setLifeAndBar(*victim, 0);
    Reinforcements::getSingleton()->onFighterFell(victim->getID());
    battle().sendKillInfo(killerId, victim->getID(), killerOwnerId);
}

int applyStolenLife(const __stAttackInfo__& hit, NBRole& attacker, NBRole& target, int stolen, int lossFlag) {
    // Only missing life can be refilled: 500 stolen with 200 missing heals 200. At full life the
    // result is 0, and then a burning attacker loses nothing either.
    const int heal = saturate<int>(std::min<Damage>(stolen, missingLife(attacker)));
    if (heal <= 0 || !attacker.IsAlive()) return 0;

    if (!attacker.getIsBuffBurning()) {
        attacker.doDamage(heal, hit.ucAttackerDir, ShowLifeGain);
        // The life is widened before adding, so the sum can't wrap in 32 bits.
        setLifeAndBar(attacker, Damage{attacker.getCurLife()} + heal);
        NewBatteHelper::sendAddHpMessage(&target, &attacker, -heal, HitLifeGain);
        return 0;
    }

    const auto* wildfire = findIn(battle().talents().wildfires, attacker.getBuffBurningSendId());
    // The loss is a part of the capped heal, not of the whole stolen amount. Without a wildfire
    // from the fighter who set the burning, it is 0.
    const int loss = wildfire ? scaleValue(heal, wildfire->lifeStealDamageRate) : 0;
    if (loss <= 0) return 0;
    // The loss is reported and shown here, but the attacker's life isn't touched; dropping the
    // returned value would leave it too high on this client.
    NewBatteHelper::sendAddHpMessage(&target, &attacker, loss, lossFlag);
    attacker.doDamage(loss, attacker.getDirection(), ShowDamage);
    return loss;
}

void showHitInHud(const Record& attacker, NBRole& target, std::uint32_t lifeBefore, Damage damage) {
    const engine::Ref<NBManager> manager = battleManager();
    const Record& info = target.getInfo();
    if (!manager) return;
    if (info.idRole == heroId()) return showHeroHit(*manager, target);

    // No return after a pet, since it may also be the manager's current opponent, whose bar is set
    // at the end.
    if (info.idOwner != 0 && info.idOwner != info.idRole) showPetHit(*manager, target);
    if (info.isPlayer()) return showPlayerHit(*manager, attacker, target);

    // A tower counts as destroyed only when its life is already 0, another reason to set the life
    // before this call.
    if (info.isBoss())
        showBossHit(*manager, target, lifeBefore, damage);
    else if (!target.IsAlive() && isTowerType(info.ucBossType))
        manager->updataKillBaseInfo(attacker, info.ucBossType);
    if (manager->getCurPlayerID() == info.idRole) showAsOpponent(*manager, target);
}
