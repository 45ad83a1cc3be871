/*
 * Runs what happens in a battle after a delay or at intervals: support, talents, substitutes,
 * relief troops, cool-downs and the hit sound. A start method restarts a timer that is bound to a
 * callback of this object, and callbacks meant to run once stop their own timer. Cool-downs of
 * special magic are actions on the NBManager instead, each pointing to an entry in
 * m_vecCoolTimeControl. The state that they switch back lives in battle_.
 */
#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Fighters/RoleHelpers.h"
#include "Battle/Hud/BattleHeroFace.h"
#include "Battle/State/NewBattleMessage.h"
#include "Battle/Timers.h"
#include "Core/ScriptCalls.h"
#include "Core/Sound.h"
#include "engine/Actions.h"
#include "engine/Audio.h"
#include "vlengine/VLPath.h"

using namespace VLEngine;

namespace {

// Shared by all cool-down actions, so that stopCoolDowns can find them without keeping a list.
constexpr int kCoolDownTag = 10088;

// In the order of their ids, which is the order in which they enter.
std::vector<unsigned> reliefTroops(const MonsterTables& monsters) {
    std::vector<unsigned> ids;
    for (const auto& [id, placed] : monsters.m_mapMonsterInfo)
        if (placed.isReliefTroop()) ids.push_back(id);
    return ids;
}

// One of the monsters is the boss.
std::size_t maxReliefTroops(const MonsterTables& monsters) {
    // Raising the size to at least 1 keeps the unsigned subtraction from wrapping: no monsters
    // give 0, and six give 5.
    return std::max<std::size_t>(monsters.m_mapMonsterInfo.size(), 1) - 1;
}

// A negative answer of the script allows all.
std::size_t allowedReliefTroops(const MonsterTables& monsters) {
    // The cast turns -1 into the largest size, so min falls back to the maximum. With six
    // monsters, an answer of 3 allows 3, and -1 allows 5.
    const auto asked = static_cast<std::size_t>(callScript("CitadelGuardBattle_getReliefTroopsNum"));
    return std::min(asked, maxReliefTroops(monsters));
}

NBRole* livingFighter(unsigned id) {
    NBRole* role = fighterById(id);
    // A dead fighter is treated like a missing one, so callers need a single test.
    return role && role->IsAlive() ? role : nullptr;
}

}  // namespace

void NewBattleMessage::setSupportStatus(bool on, unsigned owner) {
    constexpr int kMarker = 10'000'006;
    for (NBRole* role : battleRoles()) {
        if (!kPlayerOrPetIds.contains(role->getID()) || role->getIDOwner() != owner) continue;
        // Switching on leaves a running animation alone, so repeated calls don't restart the
        // marker. Switching off removes whatever widget animation the fighter has.
        if (!on)
            role->setWidgetAnimation(nullptr);
        else if (!role->getWidgetAnimation())
            role->setWidgetAnimation(effectAnimation(kMarker));
    }
}

void NewBattleMessage::startSupport() {
    restartTimer({this, &NewBattleMessage::supportTime}, kTickSeconds);
}

void NewBattleMessage::stopSupport() {
    stopTimer({this, &NewBattleMessage::supportTime});
}

void NewBattleMessage::setTalentSkillInfo() {
    restartTimer({this, &NewBattleMessage::onTalentTime}, kTickSeconds);
}

void NewBattleMessage::startBurningTimer() {
    restartTimer({this, &NewBattleMessage::onBurningTime}, kTickSeconds);
}

void NewBattleMessage::startSubstituteFighter() {
    constexpr float kSeconds = 3;
    restartTimer({this, &NewBattleMessage::onSubstituteTime}, kSeconds);
}

// An owner with many pets always has two of them on the field.
void NewBattleMessage::onSubstituteTime(float) {
    constexpr std::size_t kMinPets = 4;
    constexpr int kPetsOnField = 2;
    for (const auto& [owner, pets] : battle_.m_mapOwnerEudemons) {
        if (pets.size() < kMinPets) continue;
        int shown = 0;
        // The counter rises just for living pets, because && stops before it otherwise. With the
        // first of four pets dead, the second and third are shown. The fourth is left as it is,
        // not hidden.
        for (const unsigned id : pets)
            if (NBRole* pet = livingFighter(id); pet && shown++ < kPetsOnField) pet->setIsVisibled(true);
    }
}

void NewBattleMessage::initReliefTroops() {
    const std::size_t allowed = allowedReliefTroops(battle_.monsters);
    const std::vector<unsigned> troops = reliefTroops(battle_.monsters);
    // Here a dead troop still uses up its place: if two are allowed and the first is dead, just
    // the second is shown. Troops beyond the allowed number are hidden.
    for (std::size_t i = 0; i < troops.size(); ++i)
        if (NBRole* troop = fighterById(troops[i])) troop->setIsVisibled(troop->IsAlive() && i < allowed);
}

void NewBattleMessage::startReliefTroops() {
    constexpr unsigned kDefaultSeconds = 60;
    const std::size_t allowed = allowedReliefTroops(battle_.monsters);
    // An answer of 0 is replaced by the default of 60 seconds when the countdown is created.
    const auto seconds = static_cast<unsigned>(callScript("CitadelGuardBattle_getReliefTroopsDownTime"));

    std::vector<unsigned> troops = reliefTroops(battle_.monsters);
    // Keeps the troops with the lowest ids, the same ones that initReliefTroops picks for the same
    // number.
    troops.resize(std::min(troops.size(), allowed));
    for (const unsigned id : troops)
        if (NBRole* troop = livingFighter(id)) troop->setIsVisibled(true);

    // A countdown makes sense just while more troops can come. With six monsters and three troops
    // allowed, 3 is below 5 and it appears; with five allowed it doesn't.
    if (BattleHeroFace* hud = battleHud(); hud && troops.size() < maxReliefTroops(battle_.monsters))
        hud->createReliefTroopsCountDownNode(seconds != 0 ? seconds : kDefaultSeconds);
}

int NewBattleMessage::getReliefTroopsCount() const {
    // Counts the placed troops, whether they are alive, dead or hidden.
    return static_cast<int>(reliefTroops(battle_.monsters).size());
}

void NewBattleMessage::startFengYinCoolDown() {
    constexpr float kSeconds = 20;
    battle_.damage.m_bFengYinReady = false;
    restartTimer({this, &NewBattleMessage::onCoolTimerFengYin}, kSeconds);
}

void NewBattleMessage::onCoolTimerFengYin(float) {
    battle_.damage.m_bFengYinReady = true;
    // The timer would otherwise go on firing every 20 seconds.
    stopTimer({this, &NewBattleMessage::onCoolTimerFengYin});
}

void NewBattleMessage::ControlCoolTime(const __stMagicState__& state, unsigned seconds) {
    NBManager* manager = battleManager();
    if (!manager) return;
    // The action below keeps this entry's address, so the container must not move its elements
    // when others are added or erased.
    __stMagicState__& entry = m_vecCoolTimeControl.emplace_back(state);
    engine::Action* action =
        engine::sequence({engine::delay(static_cast<float>(seconds)),
                          engine::callFunc({this, &NewBattleMessage::onCoolTimerSpeciaMagic}, &entry)});
    action->setTag(kCoolDownTag);
    manager->runAction(action);
}

void NewBattleMessage::onCoolTimerSpeciaMagic(engine::Node*, void* entry) {
    // Searches by address, since two entries can have the same role and kind. The pointer is
    // compared but not followed, so an entry that has been cleared just ends the call.
    const auto ended =
        std::ranges::find_if(m_vecCoolTimeControl, [entry](const auto& e) { return &e == entry; });
    if (ended == m_vecCoolTimeControl.end()) return;

    auto& states = battle_.damage.m_vecSpecialMagicCool;
    // The battle keeps its own record of the state, so it is matched by role and kind. If it has
    // gone, the entry is still erased.
    const auto state = std::ranges::find_if(states, [&](const __stMagicState__& s) {
        return s.idRole == ended->idRole && s.kind == ended->kind;
    });
    if (state != states.end()) state->ready = true;
    m_vecCoolTimeControl.erase(ended);
}

void NewBattleMessage::stopCoolDowns() {
    NBManager* manager = battleManager();
    while (manager && manager->getActionByTag(kCoolDownTag)) manager->stopActionByTag(kCoolDownTag);
    // Comes after the actions have been stopped, because they hold addresses of these entries.
    m_vecCoolTimeControl.clear();
}

void NewBattleMessage::clearGodWeaponTimes(unsigned owner) {
    constexpr int kExemptTag = 1'000'000;
    // A role with the exempt tag keeps its times even if the owner matches.
    for (NBRole* role : battleRoles())
        if (role->getIDOwner() == owner && role->getTag() != kExemptTag) role->clearGodWeaponTimes();
}

void NewBattleMessage::beginFightUseMilitaryAid() {
    if (!isPvpMilitaryAid()) return;
    // Loops over a copy, so that a change to the roster during the loop can't disturb it.
    for (const Record& record : Roster(battle_.roster)) {
        // Concerns just the hero, and just when he picks his aid by hand; the other players start
        // at once.
        const bool choosesByHand = record.idRole == heroId() && isHandPvpMilitaryAid();
        if (NBRole* role = fighterById(record.idRole); role && record.isPlayer() && !choosesByHand)
            role->startPvpMilitaryAidInfo();
    }
}

void NewBattleMessage::increaseAttackTimes() {
    if (NBManager* manager = battleManager()) {
        BattleScore& score = battle_.score;
        // Keeps the longest run for the score message: with a best of 12, a current run of 9
        // changes nothing. The current run is just read here.
        score.m_nMaxAttackTimes = std::max(score.m_nMaxAttackTimes, score.m_nAttackTimes);
        // A hit with a tool earns no mana, and neither does one without a hero on the field.
        if (const NBRole* hero = heroFighter(); hero && hero->getSkill().attackStyle != AttackTool)
            manager->addMana(1);
    }
    playHitSound();
}

void NewBattleMessage::playHitSound() {
    constexpr const char* kSound = "common/fightSoundEffect/1.wav";
    constexpr float kSeconds = 0.18F;
    // Limits the sound while many hits land together: of hits at 0, 0.1 and 0.2 seconds, the first
    // and third are heard.
    if (!getEffectMusicEnable() || battle_.m_bHitSoundPlaying) return;

    const VLString* file = VLPath::getResourceFile(nullptr, kSound);
    // The flag stays down, so the next hit looks for the file again; sendResCheckInfo limits how
    // often this is reported.
    if (!file) return sendResCheckInfo(kSound);
    engine::Audio::audio().playEffect(file->c_str());
    battle_.m_bHitSoundPlaying = true;
    restartTimer({this, &NewBattleMessage::resetBeHitSoundEffect}, kSeconds);
}

void NewBattleMessage::resetBeHitSoundEffect(float) {
    battle_.m_bHitSoundPlaying = false;
    // Stops the repeating timer; the next sound starts it anew.
    stopTimer({this, &NewBattleMessage::resetBeHitSoundEffect});
}
