/*
 * Handles the server messages that steer a battle from outside: rankings, clocks, boss damage,
 * awards and data file checks. A dispatcher reads the command number and passes the rest of the
 * message to a handler, which reads its fields before it changes battle state, the HUD or the
 * controller; other commands go to scripts through route tables. The end of a battle runs through
 * battle_.m_strWinInfo: an award fills it, and showWinInfo() or setShowWinInfo() empties it into a
 * notice. The answer to that notice sends the request to leave the map, so the text must be taken
 * just once.
 */
#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Hud/BattleHeroFace.h"
#include "Battle/State/BattleNotices.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/Clocks.h"
#include "Core/ScriptCalls.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "Protocol/BattleCommands.h"
#include "Protocol/BattleMaps.h"
#include "Scenes/MapFunctions.h"
#include "Scenes/MapLayer.h"
#include "UI/Messages.h"

using namespace VLEngine;

namespace {

// Command number on the left, script data id on the right. processMessageUserCallBoss() comes here
// with what it hasn't handled itself. The numbers have a gap at 12, so the table has to be
// searched and can't be indexed by command.
constexpr ScriptRoute kCallBossRoutes[] = {
    {1, LuaData_CALLBOSSDATA_QUEST_BEGIN}, {2, LuaData_CALLBOSSDATA_QUEST_END},
    {3, LuaData_CALLBOSSDATA_RANK_INFO},   {4, LuaData_CALLBOSSDATA_OTHER_BEGIN},
    {5, LuaData_CALLBOSSDATA_OTHER_END},   {6, LuaData_CALLBOSSDATA_GETAWARD},
    {7, LuaData_CALLBOSSDATA_OTHER_ADD},   {8, LuaData_CALLBOSSDATA_REBIRTH},
    {9, LuaData_CALLBOSSDATA_ENTERMAP},    {10, LuaData_CALLBOSSDATA_CALLBOSS},
    {11, LuaData_CALLBOSSDATA_REFRESH},    {13, LuaData_CALLBOSSDATA_OPEN_VIEW}};

// Used by processMessageEudGenral(). The numbers start at 0 and leave out 3, so this table too is
// matched by number and not by position.
constexpr ScriptRoute kGeneralRoutes[] = {
    {0, LuaData_GENERALTYPEINFO_QUERY_BEGIN},     {1, LuaData_GENERALTYPEINFO_QUERY_END},
    {2, LuaData_GENERALTYPEINFO_RECRUIT_SUCCEED}, {4, LuaData_GENERALTYPEINFO_CHANGE_SET},
    {5, LuaData_GENERALTYPEINFO_CHANGE_TRAIN},    {6, LuaData_GENERALTYPEINFO_TRAIN_INFO},
    {7, LuaData_GENERALTYPEINFO_CHANGE_CANCEL}};

// Here an award without gifts doesn't say that there are none.
constexpr MapSet kMapsWithoutGifts =
    kEscortOrTreasureMaps | kLiveDuelMaps | kCampWarMaps | templates(MAPNEWTYPEID_SNATCH) |
    templates(MAPNEWTYPEID_LOOT) |
    kinds(MAPTYPE_REHEARSE_MAP | MAPTYPE_PVP_WAR_MAP | MAPTYPE_YANWUFIELD_MAP | MAPTYPE_CALLBOSS_MAP |
          MAPTYPE_MINI_BOSS_MAP | MAPTYPE_SCRIPTED_DUEL);
// Here the loser's award waits for the lost window.
constexpr MapSet kMapsWithLateDefeat = kArenaMaps | kinds(MAPTYPE_REHEARSE_MAP);
// On these maps an award is shown as soon as it comes, whatever its result and even while the
// battle goes on.
constexpr MapSet kMapsWithoutBanner = kinds(MAPTYPE_TRIBE_BOSS_MAP | MAPTYPE_CALLBOSS_MAP);

constexpr int kAutoCloseSeconds = 3;

// Decides whether an award's text becomes a notice now or stays in m_strWinInfo until the battle
// is declared over. A win or a broken off battle never waits.
bool showsAtOnce(const BattleAward& award, bool battleIsOver) {
    if (award.result == BattleAward::Won || award.result == BattleAward::BrokenOff) return true;
    // A loss on an arena map falls through to the last line, so it is held back while the battle
    // still runs and shown once getIsFinishFight() is true.
    if (award.result == BattleAward::Lost && !isOn(kMapsWithLateDefeat)) return true;
    return battleIsOver || isOn(kMapsWithoutBanner);
}

// The first matching branch wins, so a map that belongs to several sets stops just one kind of AI.
// On maps outside these sets nothing happens.
void stopOpponentAi() {
    if (isOn(kEscortOrTreasureMaps | kinds(MAPTYPE_SCRIPTED_DUEL)))
        callScript("ArenaUserAi_stopAi");
    else if (isOn(kinds(MAPTYPE_DUEL)))
        callScript("DuelTempleAi_stopAi");
    else if (isOn(kPetBoutMaps | templates(MAPNEWTYPEID_SNATCH) | templates(MAPNEWTYPEID_LOOT)))
        NBRole::setIsTeamLeader(false);
}

void processMessageDamageRank(VLDataTransStream& message) {
    const auto ranking = readRecord<_ranking_Info_>(message);
    if (BattleHeroFace* hud = battleHud(); hud && ranking) hud->setRankingInfoList(*ranking);
}

void startWaitingTime(int seconds) {
    if (BattleHeroFace* hud = battleHud()) hud->creatCountDownNode(seconds, BattleHeroFace::kWaitingTime);
}

// The message holds a count byte and then that many pairs of file and result. Reading ends at the
// first changed file: with results 1, 2, 1 the second pair already gives true and the third stays
// unread. A message that breaks off before that counts as unchanged.
bool hasChangedFiles(VLDataTransStream& message) {
    constexpr std::uint32_t kUnchanged = 1;
    for (int left = message.readByte(); left > 0; --left) {
        std::uint32_t file = 0;
        std::uint32_t result = 0;
        if (!readFields(message, file, result)) return false;
        if (result != kUnchanged) return true;
    }
    return false;
}

}  // namespace

// A command without a case falls out of the switch and is ignored. The handlers go on reading
// where the command number ended, so nothing else may be read here.
void NewBattleMessage::processMessageCalendar(Message& message) {
    switch (static_cast<CalendarCommand>(message.readUShort())) {
        case CalendarCommand::DamageRank:
            return processMessageDamageRank(message);
        case CalendarCommand::BossLeaveTime:
            return processMessageBossLeaveTime(message);
        case CalendarCommand::MyRank:
            return processMyRank(message);
        case CalendarCommand::BossDamage:
            return processMessageCalendarBossHpUpdata(message);
        case CalendarCommand::ArenaTime:
            return processMessageArenaTime(message);
        case CalendarCommand::Award:
            return processMessageBattleAward(message);
        case CalendarCommand::ReviveTime:
            return processMessageBattleReviveTime(message);
        case CalendarCommand::TopUpIntegral:
            return handToScript(LuaData_MSG_TOP_UP_INTEGRAL, message);
        case CalendarCommand::GuildGameTime:
            return handToScript(LuaData_MSG_SYNGAME_TIME, message);
        case CalendarCommand::BossBegin:
            return processMessageBossBeginBattle(message);
    }
}

// The player's own entry is taken from the end of the list. back() needs at least one entry, hence
// the check for an empty ranking.
void NewBattleMessage::processMyRank(Message& message) {
    const auto ranking = readRecord<_ranking_Info_>(message);
    if (!ranking || ranking->vecRank.empty()) return;
    const _struOtherRank_& own = ranking->vecRank.back();
    processMessageMyRankInfo(own.usRank, VLString(own.dwDamage).c_str());
}

// Returns false when there is no HUD to write to, in which case the rank is not kept anywhere.
bool NewBattleMessage::processMessageMyRankInfo(unsigned rank, const char* damage) {
    BattleHeroFace* hud = battleHud();
    if (!hud) return false;
    hud->setRankingInfo(
        (languageText("str9224") + VLString(rank) + " " + languageText("str9225") + damage).c_str());
    return true;
}

void NewBattleMessage::processMessageBossLeaveTime(Message& message) {
    const int seconds = message.readInt();
    if (message.hasFailed()) return;
    setBossLeaveTime(seconds);
    // A time of 0 or less is stored but doesn't release the skills. fillBlock() lowers this lock
    // when the next block is filled.
    if (seconds > 0) battle_.m_bLockSkill = true;
}

// The damage that other players have dealt to the world boss.
void NewBattleMessage::processMessageCalendarBossHpUpdata(Message& message) {
    std::uint32_t bossId = 0;
    std::uint32_t damage = 0;
    NBRole* boss = getBossRole();
    NBManager* manager = battleManager();
    // Both fields are read first, since the damage comes after the id. Nothing is changed unless
    // the message is complete and the boss and the controller both exist.
    if (!readFields(message, bossId, damage) || !isOn(kWorldBossMaps) || !boss || !manager) return;

    const unsigned oldLife = boss->getCurLife();
    // The life is unsigned, so the damage is capped to keep it from wrapping around. With 300 life
    // and 500 damage, 300 is subtracted and 0 remains.
    boss->setCurLife(oldLife - std::min(oldLife, damage));
    manager->BossHpAniStart(boss->getCurLife(), oldLife, 1);
}

void NewBattleMessage::processMessageArenaTime(Message& message) {
    const int seconds = message.readInt();
    const std::uint8_t throughType = message.readByte();
    // Both values are read before this check, so a message that is cut short changes neither the
    // limit nor the type.
    if (message.hasFailed()) return;

    setLimitTime(seconds);
    setThroughType(throughType);
    // The limit is stored in any case, but a clock is started just for a positive time. The script
    // below is told either way.
    if (NBManager* manager = battleManager(); manager && seconds > 0) {
        manager->resetCountDownNode(seconds);
        manager->creatBossCountDownNode(seconds, BattleHeroFace::kTimeLimit);
    }
    callScript("DuelTemple_isFight");
}

void NewBattleMessage::processMessageBattleReviveTime(Message& message) {
    const int seconds = message.readInt();
    if (message.hasFailed()) return;
    // A time of 0 is stored as well and so replaces an older one, but starts no countdown.
    setReviveTime(seconds);
    if (NBManager* manager = battleManager(); manager && seconds > 0)
        manager->createBattleReviveCountDownNode(seconds);
}

void NewBattleMessage::processMessageBossBeginBattle(Message& message) {
    const int seconds = message.readInt();
    if (message.hasFailed()) return;
    // A positive time means that the fight is still to come and shows the waiting clock; 0 or less
    // means that it begins now.
    if (seconds > 0)
        startWaitingTime(seconds);
    else
        setBossBeginBattle(true);
}

// Builds the notice in m_strWinInfo from the award's text and its gifts, then either shows it or
// leaves it there for the end of the battle. An award that can't be read leaves the waiting text
// untouched.
void NewBattleMessage::processMessageBattleAward(Message& message) {
    constexpr const char* kGainedKey = "str9189";
    constexpr const char* kNoRewardsKey = "str6204";
    constexpr const char* kBattleOverKey = "str9308";
    const auto award = readRecord<BattleAward>(message);
    if (!award) return;

    // A reference, so each change below is made to the waiting text itself. An award without a
    // text of its own adds its gifts to what is already waiting.
    VLString& text = battle_.m_strWinInfo;
    // The underscore begins a new line.
    if (!award->text.isEmpty()) text = award->text;
    if (const VLString gifts = awardList(*award); !gifts.isEmpty())
        text += VLString("_") + languageText(kGainedKey) + gifts;
    else if (!isOn(kMapsWithoutGifts))
        text += VLString("_") + languageText(kNoRewardsKey);
    // Reached with an empty text when the award had neither words nor gifts on a map that doesn't
    // mention missing gifts. An empty text would show no notice at all, and the player would get
    // no question that leads out of the map.
    if (text.isEmpty()) text = languageText(kBattleOverKey);

    if (isOn(kinds(MAPTYPE_MINI_BOSS_MAP))) {
        // What another question keeps away is shown after the banner, or at once when that is over.
        NBManager* manager = battleManager();
        // The text is cleared only if the window really appeared. Otherwise it must stay, because
        // showWinInfo() shows nothing without it.
        if (showLeavingNotice(text))
            text = {};
        else if (getIsFinishFight() && manager && !manager->getChildByTag(NBManager::kBannerTag))
            showWinInfo();
        return;
    }
    // Shown or not, the opponent's AI is stopped afterwards. Mini boss maps have returned before
    // this point and don't stop it here.
    if (showsAtOnce(*award, getIsFinishFight())) showWinInfo();
    stopOpponentAi();
}

// Declares the battle over and shows the given text, which replaces one that was still waiting.
// From then on getIsFinishFight() lets a late award be shown at once.
void NewBattleMessage::setShowWinInfo(const char* text) {
    // Must be read before the flag is raised in the next line, or each call would look like a
    // repeated one and the plain box would never appear.
    const bool wasOver = getIsFinishFight();
    setIsFinishFight(true);
    setEndTime();
    battle_.m_strWinInfo = text;
    const VLString notice = takeWinInfo();
    // Ends here without a text, when the leaving notice could be shown, or when the battle had
    // been over before. The last case keeps a second call from laying another plain box on top.
    if (notice.isEmpty() || showLeavingNotice(notice) || wasOver) return;
    // Another question keeps the notice away. Nothing else would end the battle, so a plain box lies over it.
    showMessage(notice.c_str(), {this, &NewBattleMessage::onBattleAwardSure});
}

// Can be called again without harm, since the first call empties the text and the next finds
// nothing to show.
void NewBattleMessage::showWinInfo() {
    if (const VLString notice = takeWinInfo(); !notice.isEmpty())
        showMessage(notice.c_str(), {this, &NewBattleMessage::onBattleAwardSure});
}

// Stops the hero's AI and, when a text is waiting, the battle's clock.
VLString NewBattleMessage::takeWinInfo() {
    if (NBRole* hero = heroFighter()) hero->setControlAi(0);
    // The text has to be tested before the exchange below empties it. Without a text the clock
    // keeps running.
    if (BattleHeroFace* hud = battleHud(); hud && !battle_.m_strWinInfo.isEmpty()) {
        hud->storCountDownNode();
        hud->removeChildByTag(BattleHeroFace::kCountDownTag, true);
        // processCallBossBegin() starts a clock from a positive limit, so 0 keeps a late message
        // from bringing it back.
        setLimitTime(0);
    }
    // Hands out the text and leaves an empty one, so that one text leads to one notice whichever
    // caller comes first.
    return std::exchange(battle_.m_strWinInfo, {});
}

// Takes the place of the question whether to leave. Returns whether it is shown.
bool NewBattleMessage::showLeavingNotice(const VLString& text) {
    // The open question is closed first to make room. The new window can still be refused, and
    // then the caller has to decide what becomes of the text.
    if (BattleHeroFace* hud = battleHud()) hud->closeLeaveQuestion();
    return showAutoCloseConfirmationWindow(text.c_str(), kAutoCloseSeconds, WIN_AUTO_CLOSE_YES,
                                           {this, &NewBattleMessage::onBattleAwardSure});
}

// A box also answers when it goes away with its map; the battle has then been left already.
void NewBattleMessage::onBattleAwardSure(engine::Node* box) {
    if (box->getTag() != MessageWindow::kNoAnswer) sendLeaveCopyMapMessage();
}

void NewBattleMessage::processMessageUserCallBoss(Message& message) {
    const int command = message.readUShort();
    switch (static_cast<CallBossCommand>(command)) {
        case CallBossCommand::Boss:
            return processCallBossDamage(message);
        case CallBossCommand::Begin:
            return processCallBossBegin(message);
        case CallBossCommand::Ranking:
            // In a town the ranking goes on to the scripts through the route table. Elsewhere it
            // belongs to the HUD and is dropped when there is none.
            if (isOn(kTownMaps)) break;
            if (BattleHeroFace* hud = battleHud()) hud->setCallBossRankInfo(&message);
            return;
    }
    routeToScript(kCallBossRoutes, command, message);
}

void NewBattleMessage::processCallBossDamage(Message& message) {
    std::uint32_t boss = 0;
    std::uint32_t damage = 0;
    if (!readFields(message, boss, damage)) return;
    // The message carries the total, so it replaces the stored damage, unlike
    // setCallBossDamageAndClear(), which adds to it.
    setCallBossID(boss);
    setCallBossDamage(damage);
    if (BattleHeroFace* hud = battleHud()) hud->setCallBossHeroDamage(damage);
}

void NewBattleMessage::processCallBossBegin(Message& message) {
    const int seconds = message.readInt();
    if (message.hasFailed()) return;
    // While time is left this only shows the waiting clock. The flag and the clocks below are
    // touched when the fight really begins.
    if (seconds > 0) return startWaitingTime(seconds);

    // The controller lowers the flag again. It stays raised for the scripts only while the map still loads.
    CallBossBeginFight = true;
    NBManager* manager = battleManager();
    if (!manager) return;
    manager->claerReviveCountDown();
    setBossLeaveTime(0);
    // The limit may have been stored by processMessageArenaTime() before the fight began, so the
    // clock is started from it here.
    if (getLimitTime() > 0) manager->creatBossCountDownNode(getLimitTime(), BattleHeroFace::kTimeLimit);
}

// Moves the damage gathered in m_nBossDamage into the total. With a total of 1000 and 50 gathered,
// the total becomes 1050 and the gathered damage 0.
void NewBattleMessage::setCallBossDamageAndClear() {
    BossState& boss = battle_.boss;
    // A null HUD here stands for two cases, nothing gathered or nowhere to show it. In the second
    // the gathered damage is kept for a later call.
    BattleHeroFace* hud = boss.m_nBossDamage != 0 ? battleHud() : nullptr;
    if (!hud) return;
    boss.CallBossDamage += std::exchange(boss.m_nBossDamage, 0);
    hud->setCallBossHeroDamage(boss.CallBossDamage);
}

void NewBattleMessage::setBeginTime() {
    battle_.score.m_nBeginTime = currentTimeInSecond();
}

void NewBattleMessage::setEndTime() {
    battle_.score.m_nEndTime = currentTimeInSecond();
}

void NewBattleMessage::processMessageEudGenral(Message& message) {
    const int command = message.readUShort();
    // 0 is a real command in kGeneralRoutes, so a failed read can't be told by its value and has
    // to be asked for separately.
    if (!message.hasFailed()) routeToScript(kGeneralRoutes, command, message);
}

// The server's answers to the digests of the data files.
void NewBattleMessage::processMessageCheckMsg(Message& message) {
    enum Answer { kVerdict = 1, kCheckStorage = 2, kFileResults = 3 };
    switch (message.readUShort()) {
        case kVerdict:
            // A verdict other than 1 is a failure. A message too short to hold one calls neither
            // script.
            if (std::uint8_t verdict = 0; readFields(message, verdict))
                callScript(verdict == 1 ? "LoadGame_setCheckOk" : "LoadGame_setCheckFail");
            break;
        case kCheckStorage:
            // Only the lowest byte counts: 1 and 257 both pass, 256 doesn't.
            if (static_cast<std::uint8_t>(message.readUInt()) == 1) callScript("LoadGame_SetIsCheckSDCard");
            break;
        case kFileResults:
            if (!hasChangedFiles(message)) break;
            // With a map on the screen the player is asked at once and the flag is lowered.
            // Without one there is nowhere to ask, so the flag is raised instead.
            CheckMD5 = getMapLayer() == nullptr;
            if (MapLayer* map = getMapLayer()) map->showChangeFileConfirmationWin();
            break;
        default:
            break;
    }
}
