/*
 * Replays another client's status changes on the local fighters. Each entry becomes a Change,
 * replayOf picks the matching Replay by kind or else by skill group, fighterOf finds the fighter
 * concerned, and the chosen function acts on it. Entries run in the order of the report and share
 * its source and target. Some functions only show an effect, while others also start timers or
 * change the state of the talents.
 */
#include "Battle/State/StatusReplay.h"

#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Damage/Buffs/BuffManager.h"
#include "Battle/Damage/Common.h"
#include "Battle/Damage/DamageTerms.h"
#include "Battle/Damage/Talents/TalentManager.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/State/NewBattleMessage.h"
#include "Data/TableParser.h"
#include "Protocol/BattleReports.h"
#include "Protocol/SkillIds.h"

namespace {

// Added to the local timers of freezes and burns, so that they run out later than the nominal end
// of the effect.
constexpr float kSecondsForReport = fromThousandths(BuffManager::kMillisecondsForReport);
// A freeze whose status is missing from the table ends after this time at the latest.
constexpr float kUnknownFreezeSeconds = 5;

// The kind is derived from the status id and selects the replay, while the full id serves to look
// up the table row and the skill group. The parameters change their meaning with the kind: for a
// freeze param1 is the number shown, for a link it is a fighter's id.
struct Change {
    int kind;
    unsigned status;
    int param1;
    int param2;
    unsigned source;
    unsigned target;
};

enum class Who { Source, Target, FirstParam };
enum class IfMissing { Stop, Skip };

// Says whose fighter is acted on, what happens if it is absent, and what to do. A plain function
// pointer lets the tables in replayOf be constexpr.
struct Replay {
    Who who;
    IfMissing ifMissing;
    void (*apply)(NBRole& role, const Change& change);
};

void showText(NBRole& role, const Change& change) {
    role.runTextEffect(change.kind, 0);
}

void showTextWithNumber(NBRole& role, const Change& change) {
    role.runTextEffect(change.kind, change.param1);
}

// Callers take a row whose id is 0 as missing.
stuEudMagicInfo rowOf(const Change& change) {
    return TableParser::getSingleton()->getEudMagicInfoByKey(static_cast<int>(change.status));
}

void guard(NBRole& role, const Change& change) {
    const stuEudMagicInfo row = rowOf(change);
    // Without a row there is no duration to pass on, so nothing is shown.
    if (row.id != 0) role.runTimerEffect(change.kind, change.status, static_cast<float>(row.param2), 0);
}

void freeze(NBRole& role, const Change& change) {
    showTextWithNumber(role, change);
    role.runAoyiSkillEffect(change.kind, &role);
    // Every fighter shows the freeze, but only a hero gets a timer here to end it.
    if (!role.isHero()) return;
    const stuEudMagicInfo row = rowOf(change);
    // A param2 of 3000 gives 3 seconds, and a missing row gives 5; the time for the report comes
    // on top.
    const float seconds = row.id != 0 ? fromThousandths(row.param2) : kUnknownFreezeSeconds;
    role.thawLater(seconds + kSecondsForReport);
}

void showJiaShang(NBRole& role, const Change&) {
    role.playTalentYuyinraoliang();
}

void stun(NBRole& role, const Change& change) {
    role.AddXuanYunTitleEffect(static_cast<float>(change.param1));
}

void burn(NBRole& role, const Change& change) {
    role.setIsBuffBurning(true);
    role.setBuffBurningSendId(change.source);
    const float seconds = NewBattleMessage::getSingleton()->talents().burningSecondsOf(change.source);
    // Without a positive duration the fighter is marked as burning, but no timer to end it starts
    // here.
    if (seconds > 0) role.endBurningLater(seconds + kSecondsForReport);
}

// Both clients may strike the same pet, but its talents save it only so often.
void survive(NBRole& role, const Change& change) {
    // This must be a reference, or the mark would land in a copy and the talent would still count
    // as unused. A pet without an entry just shows the effect.
    auto& survivals = NewBattleMessage::getSingleton()->talents().m_mapTigerTalent;
    if (auto* survival = findIn(survivals, role.getID())) survival->used = true;
    role.runTimerEffect(kStatusSurvival, change.status, kSurvivalEffectSeconds, 0);
}

void cutCriticalRate(NBRole& role, const Change& change) {
    role.setHunYuanLingBiTime(change.param1, change.param2);
}

void seal(NBRole& role, const Change& change) {
    NBManager* manager = battleManager();
    // Without a manager even the text is left out. With one, any fighter shows the text, but only
    // a hero triggers the seal.
    if (!manager) return;
    if (role.isHero()) manager->TriggerFengYinMagic(change.param1, change.param2);
    role.runTextEffect(kStatusSeal, 0);
}

void weaken(NBRole& role, const Change& change) {
    TalentManager::getSingleton()->huangZhong().setTriggerDamageAttr(change.source, change.target);
    role.doHuangZhongEffect();
}

void link(NBRole& role, const Change& change) {
    // The role is the fighter named by param1, not the target of the report, so its own id is
    // passed.
    TalentManager::getSingleton()->dianWei().setTriggerTalent1(change.source, role.getID());
    role.addBuffEffect(TalentDianWei::LINK_EFFECT_ID);
}

void showLastStand(NBRole& role, const Change&) {
    TalentManager::getSingleton()->dianWei().countLastStand(role.getID());
    TalentDianWei::playFullHpEffect(role);
}

// Nothing for a status that other clients needn't show.
std::optional<Replay> replayOf(const Change& change) {
    using enum Who;
    using enum IfMissing;
    // This table is searched before the groups, so a status whose kind is listed here never
    // reaches them.
    constexpr std::pair<int, Replay> kByKind[] = {
        {kStatusFirstUpanishad, {Target, Stop, showText}},
        {kStatusLifeGuard, {Target, Stop, guard}},
        {kStatusProtection, {Target, Stop, guard}},
        {kStatusKuangBao, {Source, Stop, showText}},
        {kStatusMianshang, {Target, Stop, showText}},
        {kStatusHuiXin, {Source, Stop, showText}},
        {kStatusBonus, {Source, Stop, showText}},
        {kStatusReduction, {Target, Stop, showText}},
        {kStatusJianqi, {Target, Stop, showTextWithNumber}},
        {kStatusFreeze, {Target, Stop, freeze}},
        {kStatusSecondFreeze, {Target, Stop, freeze}},
        {kStatusJiaShang, {Source, Stop, showJiaShang}},
        {kStatusStun, {Target, Stop, stun}},
        {kStatusBurning, {Target, Stop, burn}},
        {kStatusSurvival, {Target, Stop, survive}},
        {kStatusHunYuanLingBi, {Target, Skip, cutCriticalRate}},
    };
    constexpr std::pair<IdRange, Replay> kByGroup[] = {
        {kSealEffects, {Target, Stop, seal}},
        {kHuangZhongStrikeTalents, {Target, Skip, weaken}},
        {kDianWeiLinkTalents, {FirstParam, Skip, link}},
        {kDianWeiLastStandTalents, {Target, Skip, showLastStand}},
    };
    for (const auto& [kind, replay] : kByKind)
        if (kind == change.kind) return replay;
    // Only the first id of a range is compared: its skill group stands for the whole range.
    for (const auto& [ids, replay] : kByGroup)
        if (skillGroupOf(firstIdOf(ids)) == skillGroupOf(change.status)) return replay;
    return std::nullopt;
}

NBRole* fighterOf(const Change& change, Who who) {
    // The cast undoes the one made when the Change was built. An id of 3000000000 is held as
    // -1294967296 and comes back unchanged.
    if (who == Who::FirstParam) return fighterById(static_cast<unsigned>(change.param1));
    return fighterById(who == Who::Source ? change.source : change.target);
}

}  // namespace

void replayStatusChanges(const StatusChanges& report) {
    for (const __stChgEudStatus__& entry : report.changes) {
        const Change change{upanishadTypeOf(entry.idStatus), entry.idStatus,  static_cast<int>(entry.nParam1),
                            static_cast<int>(entry.nParam2), report.idSource, report.idTarget};
        const std::optional<Replay> replay = replayOf(change);
        // An unknown status is passed over before any fighter is looked up, so it can't end the
        // report.
        if (!replay) continue;
        // If a stun comes first and its target is absent, the entries after it are dropped too. An
        // absent fighter for a weakening costs only that entry. What was applied earlier stays.
        if (NBRole* role = fighterOf(change, replay->who))
            replay->apply(*role, change);
        else if (replay->ifMissing == IfMissing::Stop)
            return;
    }
}
