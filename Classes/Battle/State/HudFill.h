#pragma once

class BattleHeroFace;
struct __stPlayFighterInfo__;

// Fills the parts of the HUD from a fighter's record.

// The mana that both sides of a duel show.
constexpr int kDuelMana = 200;

// The large portraits with their bars.
void showAsHero(BattleHeroFace& hud, const __stPlayFighterInfo__& record);
void showAsOpponent(BattleHeroFace& hud, const __stPlayFighterInfo__& record);
// A small portrait with a life bar, on the hero's side or on the other one.
void addSmallPanel(BattleHeroFace& hud, const __stPlayFighterInfo__& record, bool onHerosSide);
// Camp 1's panels stand on the hero's side, whatever his camp is. Does nothing for a fighter of neither camp.
void addCampPanel(BattleHeroFace& hud, const __stPlayFighterInfo__& record);

void showFirstBoss(BattleHeroFace& hud, const __stPlayFighterInfo__& boss);
void showSecondBoss(BattleHeroFace& hud, const __stPlayFighterInfo__& boss);
// Only the first bar's life, without name and level.
void fillFirstBossBar(BattleHeroFace& hud, const __stPlayFighterInfo__& boss);

// Acts as the player's tap on the auto-fight button.
void pressAutoFight(BattleHeroFace& hud);
