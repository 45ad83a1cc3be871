/*
 * Turns a fighter's record into calls on the HUD, and keeps nothing itself. Where maximum and
 * current life are set separately, the maximum goes first. The portraits and small panels take
 * life as an int, so larger values are held at the limit, while the boss bars get the record's
 * values as they are.
 */
#include "Battle/State/HudFill.h"

#include "Battle/Hud/BattleHeroFace.h"
#include "Core/Saturate.h"
#include "Core/Upcalls.h"
#include "Protocol/FighterRecords.h"
#include "Protocol/MapSet.h"
#include "UI/Build.h"

namespace {

using Record = __stPlayFighterInfo__;

// On other maps the level shown by the HUD isn't touched.
constexpr MapSet kMapsWithBossLevel =
    kinds(MAPTYPE_BOSS_MAP | MAPTYPE_TRIBE_BOSS_MAP | MAPTYPE_SINGLE_TREE_MAP);

// Both setters get the current life, because the callers have already set the maximum. The bar is
// 1 or 2.
void fillBossLife(BattleHeroFace& hud, const Record& boss, int bar) {
    hud.setBossCurHp(boss.nCurrLife, bar);
    hud.setBossHp(boss.nCurrLife, bar);
}

}  // namespace

void showAsHero(BattleHeroFace& hud, const Record& record) {
    // A life of 3000000000 would appear as 2147483647 instead of wrapping to a negative number.
    hud.setHeroDefaultSum(saturate<int>(record.nMaxLife), kDuelMana);
    hud.setHeroLookFace(record.nLookface);
    hud.setHeroHp(saturate<int>(record.nCurrLife));
}

void showAsOpponent(BattleHeroFace& hud, const Record& record) {
    hud.setPlayDefaultSum(saturate<int>(record.nMaxLife), kDuelMana);
    hud.setPlayLookFace(record.nLookface);
    hud.setPlayerHp(saturate<int>(record.nCurrLife));
}

void addSmallPanel(BattleHeroFace& hud, const Record& record, bool onHerosSide) {
    // Both methods take the same arguments, so a pointer to the right one lets the list be written
    // once.
    const auto create =
        onHerosSide ? &BattleHeroFace::CreatePetPlayer : &BattleHeroFace::CreateOtherPetPlayer;
    (hud.*create)(record.szName.c_str(), saturate<int>(record.nMaxLife), static_cast<int>(record.idRole),
                  record.nLookface, record.ucLevel, saturate<int>(record.nCurrLife));
}

void addCampPanel(BattleHeroFace& hud, const Record& record) {
    // The test is needed because addSmallPanel knows only two sides: a fighter of neither camp
    // would otherwise land on the opponents' side.
    if (record.ucCamp == kCamp1 || record.ucCamp == kCamp2)
        addSmallPanel(hud, record, record.ucCamp == kCamp1);
}

void showFirstBoss(BattleHeroFace& hud, const Record& boss) {
    hud.showBossHp(true);
    hud.setBossName(boss.szName.c_str());
    if (isOn(kMapsWithBossLevel)) hud.setBossLevel(boss.ucLevel);
    fillFirstBossBar(hud, boss);
}

void showSecondBoss(BattleHeroFace& hud, const Record& boss) {
    hud.showBossHp2(true);
    hud.setBossName2(boss.szName.c_str());
    if (isOn(kMapsWithBossLevel)) hud.setBossLevel2(boss.ucLevel);
    hud.setDefaultSum2(boss.nMaxLife);
    fillBossLife(hud, boss, 2);
}

void fillFirstBossBar(BattleHeroFace& hud, const Record& boss) {
    // Only the boss's maximum changes; the first two sums stay as they are. A boss whose name and
    // level are already shown can therefore be refilled through this alone.
    hud.setDefaultSum(BattleHeroFace::kUnchanged, BattleHeroFace::kUnchanged, boss.nMaxLife);
    fillBossLife(hud, boss, 1);
}

void pressAutoFight(BattleHeroFace& hud) {
    // The handler is given the button itself, found by its tag.
    hud.onAutoFightAiBtnClick(childOf(&hud, BattleHeroFace::kAutoFightButtonTag));
}
