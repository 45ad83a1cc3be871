/*
 * Fills the HUD and the controls from fighter data and passes later changes on to the HUD. At the
 * start of a fight the mana, the bars and the skill buttons are set from the hero, or from the
 * fighter of his camp when teams take turns. After that, most calls are thin relays that do
 * nothing while there is no HUD. In three against three they may also swap sides, since the HUD's
 * hero side then stands for camp 1 and not for the hero.
 */
#include "Battle/Control/NBManager.h"

#include "Battle/Battle.h"
#include "Battle/Control/SkillButton.h"
#include "Battle/Damage/Reinforcements.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Hud/BattleHeroFace.h"
#include "Battle/Hud/HudWidgets.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/Saturate.h"
#include "Core/ScriptCalls.h"
#include "Core/Upcalls.h"
#include "Data/TableParser.h"
#include "Protocol/BattleMaps.h"

using namespace VLEngine;

namespace {

using Hud = BattleHeroFace;

// Calls the HUD, if there is one.
template <class... Params>
void relay(Hud* hud, void (Hud::*show)(Params...), std::type_identity_t<Params>... arguments) {
    if (hud) (hud->*show)(arguments...);
}

// In three against three, the HUD's hero side belongs to camp 1.
template <class Operation>
Operation onSide(Operation usual, Operation swapped) {
    // Both methods must have the same signature. Outside three against three the usual one is
    // taken, whatever the camp.
    return isOn(k3v3Maps) && NewBattleMessage::getSingleton()->GetSelfCamp() != kCamp1 ? swapped : usual;
}

}  // namespace

void NBManager::setHeroInfo() {
    NBRole* hero = heroFighter();
    if (!hero) return;
    hero->setPosition(hero->getPosition());  // centres the map on him
    Hud* face = hud();
    if (!face) return;

    const __stPlayFighterInfo__& info = hero->getInfo();
    if (info.ucControlAi == 1) NBRole::setIsTeamLeader(true);
    // Mana starts full, while life below starts at its current value.
    maxMp_ = curMp_ = info.nMaxMana;
    face->setDefaultSum(saturate<int>(info.nMaxLife), maxMp_, Hud::kUnchangedBoss);
    face->setHeroMaxMp(maxMp_);
    face->setHeroHp(saturate<int>(info.nCurrLife));
    // Arena maps stop here: their bars are filled, but the skill buttons and controls are left as
    // they are.
    if (isOn(kArenaMaps)) return;
    if (!isOn(kCallBossMaps) && isOn(kCampWarMaps)) face->setHeroLookface(info.nLookface);
    face->setHeroMp(curMp_);

    // Old cool times and marks are cleared before fillControls sets up the new skills, so nothing
    // from an earlier fight blocks a button.
    for (SkillSlot& skill : slots_.slots) skill.coolTime = 0;
    for (const int slot : kCoolingSlots) {
        SkillButton* button = skillButton(slot);
        if (!button) continue;
        button->setIsTouchEnabled(true);
        using enum SkillButton::Mark;
        for (const SkillButton::Mark mark : {CoolDown, NoMana, ReadyFlash}) button->remove(mark);
    }
    fillControls(info);
}

void NBManager::setSworn_friends_pvpHeroInfo() {
    const NewBattleMessage& battle = *NewBattleMessage::getSingleton();
    // The fighter now standing for the hero's camp, who need not be the hero.
    NBRole* fighter = fighterById(battle.GetSameCampPlayerID());
    if (!fighter) return;
    fighter->setPosition(fighter->getPosition());
    if (!hud()) return;
    maxMp_ = curMp_ = fighter->getInfo().nMaxMana;
    // A hero who is only watching gets the mana values but no controls.
    if (!battle.IsOnBattleFighting()) return hideControls();
    setShown(getChildByTag(kJoystickTag), true);
    fillControls(fighter->getInfo());
}

void NBManager::setEudemonPvpScuffleHeroInfo() {
    callScript("Eudemon_pvp_loading_showWindow");
    hideControls();
}

// An aid form has no basic attack.
void NBManager::fillControls(const __stPlayFighterInfo__& fighter) {
    setShown(getChildByTag(kAttackButtonTag), !Reinforcements::getSingleton()->getUseMilitaryAid());
    // Hides all the buttons first, so a slot the new fighter has no skill for doesn't keep the old
    // one.
    hideSkillButtons();
    for (const unsigned id : fighter.vecMagics) {
        // The table entry decides the slot through its position, so the order of the ids doesn't
        // matter.
        const stuMagictype skill = TableParser::getSingleton()->getMagicTypeByKey(static_cast<int>(id));
        setSkillImage(skill.position, (VLString("Skill/") + skill.faction_photo + ".pn").c_str());
        setCoolTime(skill.position, static_cast<float>(skill.cool_down));
        setSkillCostMp(skill.position, skill.use_mp);
    }
    offerAids(fighter);
}

void NBManager::hideJoystickAndAttack() {
    setShown(getChildByTag(kJoystickTag), false);
    setShown(getChildByTag(kAttackButtonTag), false);
}

void NBManager::hideControls() {
    hideJoystickAndAttack();
    hideSkillButtons();
    setChooseAidNodeVisible(false);
}

void NBManager::hideSkillButtons() {
    // Each button's tag is the base tag plus its slot number.
    for (const int slot : kSkillSlots) setShown(getChildByTag(kSkillButtonTag + slot), false);
}

void NBManager::createPlay() {
    Hud* face = battleHud();
    if (!face) return;
    for (const engine::Ref<NBRole>& role : battleRoles()) {
        const __stPlayFighterInfo__& info = role->getInfo();
        // The hero has his own place in the HUD. Of the rest, his pets and the other players get
        // an entry, and a fighter that is neither gets none.
        if (info.idRole == heroId()) continue;
        const auto id = static_cast<int>(info.idRole);
        if (info.idOwner == heroId())
            face->CreatePetPlayer(info.szName.c_str(), saturate<int>(info.nMaxLife), id, info.nLookface,
                                  info.ucLevel, 0);
        if (info.isPlayer())
            face->CreateOtherPlay(info.szName.c_str(), saturate<int>(info.nMaxLife), id, info.nLookface,
                                  info.ucLevel);
    }
}

void NBManager::setHeroFaceMp(int mana) {
    // Stored before the skill masks are cleared, so that whatever follows sees the new mana. The
    // value is taken as it is; keeping it in range is up to the callers.
    curMp_ = mana;
    clearSkillMask();
    showHeroMp(mana);
}

void NBManager::addMana(std::int64_t amount) {
    // Limited to what an int holds, not to maxMp_. The next updataMp brings a higher value back to
    // the maximum.
    setHeroFaceMp(saturate<int>(curMp_ + amount));
}

void NBManager::showHeroMp(int mana) {
    // Changes only the display and leaves curMp_ alone.
    relay(hud(), onSide(&Hud::setHeroMp, &Hud::setPlayerMp), mana);
}

void NBManager::claerReviveCountDown() {
    relay(hud(), &Hud::claerReviveCountDown);
    // Reset even without a HUD, as the flag belongs to the battle and not to the display.
    NewBattleMessage::getSingleton()->setCallBossBeginFight(false);
}

void NBManager::setHeroFaceHp(int life) {
    // For a hero outside camp 1 in three against three this fills the player side, and setPlayerHp
    // fills the hero side. The pairs below mirror each other in the same way, so a change to one
    // needs the same change in its partner.
    relay(hud(), onSide(&Hud::setHeroHp, &Hud::setPlayerHp), life);
}

void NBManager::setPlayerHp(int life) {
    relay(hud(), onSide(&Hud::setPlayerHp, &Hud::setHeroHp), life);
}

void NBManager::setHeroSkillName(const char* name) {
    relay(hud(), onSide(&Hud::setHeroSkillName, &Hud::setPlayerSkillName), name);
}

void NBManager::setPlayerSkillName(const char* name) {
    relay(hud(), onSide(&Hud::setPlayerSkillName, &Hud::setHeroSkillName), name);
}

void NBManager::setHeroSkillCD(int seconds) {
    relay(hud(), onSide(&Hud::setHeroSkillCD, &Hud::setPlayerSkillCD), seconds);
}

void NBManager::setPlayerSkillCD(int seconds) {
    relay(hud(), onSide(&Hud::setPlayerSkillCD, &Hud::setHeroSkillCD), seconds);
}

void NBManager::setHeroPowerDown(bool shown) {
    relay(hud(), onSide(&Hud::setHeroPowerDown, &Hud::setPlayerPowerDown), shown);
}

void NBManager::setPlayerPowerDown(bool shown) {
    relay(hud(), onSide(&Hud::setPlayerPowerDown, &Hud::setHeroPowerDown), shown);
}

void NBManager::setPlayerMp(int mana) {
    relay(hud(), &Hud::setPlayerMp, mana);
}

void NBManager::BossHpAniStart(unsigned newLife, unsigned oldLife, int bar) {
    // The boss bar and the countdowns belong to neither camp, so they are passed on without
    // choosing a side.
    relay(hud(), &Hud::BossHpAniStart, newLife, oldLife, bar);
}

void NBManager::setBossHp(unsigned life, int bar) {
    relay(hud(), &Hud::setBossHp, life, bar);
}

void NBManager::creatBossCountDownNode(unsigned seconds, int mode) {
    relay(hud(), &Hud::creatCountDownNode, seconds, mode);
}

void NBManager::resetCountDownNode(unsigned seconds) {
    relay(hud(), &Hud::resetCountDownNode, seconds);
}

void NBManager::createBattleReviveCountDownNode(unsigned seconds) {
    relay(hud(), &Hud::createBattleReviveCountDownNode, seconds);
}

void NBManager::createMilitaryAidCountDownNode(unsigned seconds) {
    relay(hud(), &Hud::createMilitaryAidCountDownNode, seconds);
}
