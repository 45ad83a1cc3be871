/*
 * Builds the messages that report the hero's battle to the server, and decides by the kind of map
 * and by m_bIsSingle which of them go out. Casts, walks, turns and status changes ask
 * replayedHere; long lists of targets, victims and walks are cut into parts by forEachPart. Flags
 * in battle_ keep attack reports and the score from being repeated. Kill reports also move the
 * battle on, as they check whether the block has been cleared, and walkScheduler gathers the walks
 * from the fighters on the field.
 */
#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Fighters/CArenaUserAi.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/State/NewBattleMessage.h"
#include "Battle/Timers.h"
#include "Core/AppInfo.h"
#include "Core/SceneFunctions.h"
#include "Core/ScriptCalls.h"
#include "Core/Send.h"
#include "Core/Upcalls.h"
#include "MapObjects/Hero.h"
#include "Protocol/BattleCommands.h"
#include "Protocol/BattleMaps.h"
#include "Protocol/Interact.h"
#include "Scenes/GameCommonMsgRecive.h"
#include "Update/Api.h"

using namespace VLEngine;

namespace {

// The server computes or adds up the damage itself.
constexpr MapSet kMapsWithoutAttackReports = kWorldBossMaps | kCityGuardMaps;
constexpr MapSet kScoredMaps =
    kHundredBattlesMaps | kinds(MAPTYPE_COPYMAP | MAPTYPE_NEWBIE_COPY | MAPTYPE_THROUGH_MAP);

// What another client would replay on the current map.
struct Replayed {
    // Asked by sendSkillInfo and sendWalkMessage.
    bool castsAndWalks = false;
    // Asked by sendSkillMoveInfo.
    bool turns = false;
    // Asked by sendChgEudStatusMessage; sendRemoveStatus goes out without asking.
    bool statuses = false;
};

// The first test that fits decides, so their order matters where a map is of several kinds. A hero
// alone on a newbie copy map reports statuses but no casts, walks or turns; in company he goes on
// to the later tests.
Replayed replayedHere(bool alone) {
    if (alone && isOn(kCopyMaps)) return {};
    if (alone && isOn(kinds(MAPTYPE_NEWBIE_COPY))) return {.statuses = true};
    if (isOn(kUnsharedMaps)) return {};
    if (isOn(kinds(MAPTYPE_YIQIDQFIELD_MAP))) return {.turns = true};
    if (isOn(kinds(MAPTYPE_SCRIPTED_DUEL))) return {.statuses = true};
    return {true, true, true};
}

// Calls visit with each run of at most so many items.
template <class Item>
void forEachPart(const std::vector<Item>& items, std::size_t maxCount, const auto& visit) {
    // With a limit of 10, 23 items give parts of 10, 10 and 3. An empty list gives no part, so
    // nothing is sent for it. The limit must not be 0, or the loop would never end.
    for (std::size_t first = 0; first < items.size(); first += maxCount) {
        const auto part = std::span(items).subspan(first, std::min(maxCount, items.size() - first));
        // The visitor gets its own copy of the part, which it can move into a message without
        // touching the full list.
        visit(std::vector<Item>(part.begin(), part.end()));
    }
}

void splitSendAttackMessage(const __stAttackInfo__& report) {
    // Each part repeats the report's other fields; just the target list is exchanged, so the
    // server can read every part by itself.
    __stAttackInfo__ part = report;
    forEachPart(report.vecTargets, __stAttackInfo__::kMaxTargetsPerMessage, [&](auto targets) {
        part.vecTargets = std::move(targets);
        send(makeMessage(Interact::Attack, part));
    });
}

// Players and bosses report their walks themselves.
bool isWalkedByLeader(const __stPlayFighterInfo__& record) {
    // The boss test comes on top, since a boss can also be a monster.
    return (record.isMonster() || record.isPet() || record.isAid()) && !record.isBoss();
}

}  // namespace

// Where the hero fights alone, the server only wants to know that he has begun, and about heals and changes
// of form.
void NewBattleMessage::sendAttackMessage(const __stAttackInfo__& report) {
    // A negative low value marks a heal, and one healed target is enough to count.
    const bool heals =
        std::ranges::any_of(report.vecTargets, [](const AttackTarget& t) { return t.value.low < 0; });
    // Opening the latch lets this report through even where just the first one is wanted.
    if (heals || report.isShapeshift()) battle_.m_ucAttackLatch = false;

    const bool sendsOnlyFirst =
        (m_bIsSingle && isOn(kCopyMaps)) || (isOn(kChainMaps) && report.idAttackerOwner == heroId());
    // Where only the first report counts, the sequence hit, hit, heal, hit is sent, dropped, sent,
    // dropped. On the other maps the latch is ignored.
    if ((sendsOnlyFirst && battle_.m_ucAttackLatch) || isOn(kMapsWithoutAttackReports)) return;
    splitSendAttackMessage(report);
    battle_.m_ucAttackLatch = true;
}

void NewBattleMessage::sendKillMessage(const __stKillInfo__& report) {
    // Leaves before the checks below as well, so on city guard maps a kill neither sends the score
    // nor opens a block.
    if (isOn(kCityGuardMaps)) return;
    forEachPart(report.vecVictims, __stKillInfo__::kMaxVictimsPerMessage, [&](auto victims) {
        send(makeMessage(Interact::Kill, __stKillInfo__{report.idMap, report.idKiller, std::move(victims),
                                                        report.idKillerOwner}));
    });

    if (battle_.m_curBlockInfo.isLast()) {
        // Where there is a boss, just the bosses count: ordinary monsters that are still alive
        // don't hold up the victory.
        const unsigned left = battle_.boss.m_idFirstBoss != 0 ? getAliveBossCount() : getAliveMonsterCount();
        if (left == 0) sendFinishMyScore();
    } else if (m_bIsSingle && !battle_.isLost && getAliveMonsterCount() == 0) {
        // Reached when the block isn't the last one, and just for a hero who is alone and hasn't
        // lost.
        setMapBlock();
    }
}

void NewBattleMessage::sendKillInfo(unsigned killer, unsigned victim, unsigned killerOwner) {
    // Takes the same path as a full report, so a single kill can also finish the battle.
    sendKillMessage({currentMapId(), killer, {victim}, killerOwner});
}

void NewBattleMessage::sendSkillInfo(const __struSkillInfo__& cast) {
    if (!replayedHere(m_bIsSingle).castsAndWalks) return;
    // The current map's id is filled in here and the position is scaled here, so callers pass it
    // unscaled; otherwise it would be scaled twice.
    send(makeMessage(Interact::Skill,
                     __struSkillInfo__{currentMapId(), cast.idRole, cast.idMagic, scaledForWire(cast.usPosX),
                                       scaledForWire(cast.usPosY), cast.ucDir}));
}

void NewBattleMessage::sendSkillMoveInfo(const __struSkillmove__& turn) {
    if (replayedHere(m_bIsSingle).turns) send(makeMessage(Interact::SkillMove, turn));
}

void NewBattleMessage::sendChgEudStatusMessage(const std::vector<__stChgEudStatus__>& changes,
                                               unsigned source, unsigned target) {
    // Unlike targets and walks, a list that is too long isn't split; none of it is sent.
    if (changes.empty() || changes.size() > StatusChanges::kMaxSent || !replayedHere(m_bIsSingle).statuses)
        return;
    send(makeMessage(Interact::ChangeStatus, StatusChanges{currentMapId(), source, target, changes}));
}

void NewBattleMessage::sendRemoveStatus(unsigned source, unsigned fighter, unsigned status) {
    send(makeMessage(
        Interact::RemoveStatus,
        StatusEnd{.idMap = currentMapId(), .idSource = source, .idTarget = fighter, .status = {status}}));
}

void NewBattleMessage::sendUserMagic(unsigned skillId) {
    send(makeMessage(Interact::UserMagic, std::uint32_t{skillId}));
}

void NewBattleMessage::sendWalkMessage(const std::vector<__FightWalk__>& walks) {
    if (!replayedHere(m_bIsSingle).castsAndWalks) return;
    // Taken once, so that all parts of one report carry the same battle time.
    const auto time = static_cast<std::uint32_t>(GameCommonMsgRecive::getSingleton()->getBattleUseTime());
    forEachPart(walks, FightWalks::kMaxSent, [time](auto part) {
        send(makeMessage(_MSG_FIGHT_WALK, FightWalks{std::move(part), time}));
    });
}

void NewBattleMessage::walkScheduler(float seconds) {
    // Advances before the leader test, so that this clock also runs for players who report no
    // walks.
    battle_.damage.checkHurtElapsed += seconds;
    if (!NBRole::isTeamLeader()) return;

    std::vector<__FightWalk__> walks;
    for (NBRole* role : battleRoles()) {
        const engine::Point from = role->getPosition();
        // Compares with the position last reported, so a fighter who stands still costs nothing.
        if (from == role->getLastPos() || !isWalkedByLeader(role->getInfo())) continue;
        const engine::Point to = role->getDestination();
        walks.push_back({role->getID(), role->getDirection(), scaledForWire(from.x), scaledForWire(from.y),
                         scaledForWire(to.x), scaledForWire(to.y)});
        // Without this, a fighter who has moved once would be reported again on each call.
        role->setLastPos(from);
    }
    sendWalkMessage(walks);
}

void NewBattleMessage::sendActionBeginMessage() {
    send(makeMessage(CopyCommand::MapLoaded));
}

void NewBattleMessage::sendAutoAiInfo() {
    if (!IsShowAutoFightBtn()) return;
    // The rules depend on the profession; the answer is handled by processMessageHeroAi.
    send(makeMessage(AutoFightCommand::AskRules).writeInt(Hero::getSingleton()->getProfessionID()));
    // On a chain of maps, auto-fight goes on from one map to the next.
    if (!isOn(kChainMaps)) CArenaUserAi::getSingleton()->setIsStartAutoAi(false);
}

void NewBattleMessage::sendBeginBattleMessage() {
    if (isOn(kSynchronisedMaps)) send(makeMessage(Interact::BeginBattle, std::uint32_t{currentMapId()}));
}

// A score tells the server of a victory. What the hero has thrown may still kill after he has lost.
void NewBattleMessage::sendFinishMyScore() {
    // The score flag matters because further kill reports can find the field empty again after the
    // victory.
    if (battle_.isLost || battle_.score.m_bScoreSent || !isOn(kScoredMaps)) return;
    const int total = getScoreCombo() + getScoreKill() + getScoreTime() + getScoreOper();
    send(makeMessage(CopyCommand::Score).writeInt(total).writeInt(battle_.score.m_nMaxAttackTimes));
    battle_.score.m_bScoreSent = true;
}

void NewBattleMessage::sendBossDamageAndClear() {
    // Reading and clearing are one step, so the next damage starts a new sum and a second call
    // sends nothing. Damage without a boss id is dropped too.
    const std::uint32_t boss = std::exchange(battle_.boss.m_idDamageBoss, 0);
    const std::uint32_t damage = std::exchange(battle_.boss.m_nBossDamage, 0);
    if (boss != 0 && damage != 0) send(makeMessage(CalendarCommand::BossDamage, boss, damage));
}

void NewBattleMessage::sendLeaveCopyMapMessage() {
    beginPlayAnimation();
    battle_.m_strWinInfo = {};
    setBossLeaveTime(0);
    setLimitTime(0);
    battle_.m_nReviveTime = 0;

    request(isOn(kHundredBattlesMaps) ? makeMessage(HundredBattlesCommand::Leave)
                                      : makeMessage(CopyCommand::Leave));
    clearAnimations();
    // Ends the walk reports, and with them the hurt clock that walkScheduler advances.
    stopTimer({this, &NewBattleMessage::walkScheduler});
    // The manager may already be gone when the hero leaves.
    if (NBManager* manager = battleManager()) manager->forgetAwaitedBanner();
    callScript("PlotDailog_clearData");
}

void NewBattleMessage::sendEnterBackgroundMsg() {
    if (isInGame() && !isOn(kTownMaps)) send(makeMessage(Interact::EnterBackground));
}

void NewBattleMessage::sendChangeAiMessage() {
    send(makeMessage(Interact::ChangeAi));
}

void NewBattleMessage::sendResCheckInfo(const char* path) {
    constexpr int kMaxResChecks = 5;
    // Counts attempts over the life of this object: the sixth report and later ones are dropped,
    // so a file that is asked for constantly can't flood the server.
    if (!isInGame() || m_nResCheckCount >= kMaxResChecks) return;
    ++m_nResCheckCount;

    send(makeMessage(Interact::ResCheck)
             .writeInt(kClientVersion)
             .writeInt(UpdateProcessor::getSingleton()->getCurResourceVer())
             .writeShort(Hero::getSingleton()->getLeval())
             .writeString(getAppName())
             .writeString(path ? path : ""));
}

void reportMissingFile(const char* path) {
    // Shares the counter with playHitSound, so the limit of five holds for both together.
    NewBattleMessage::getSingleton()->sendResCheckInfo(path);
}
