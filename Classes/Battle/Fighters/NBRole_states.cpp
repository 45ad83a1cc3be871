// A fighter's protection, its timed states, and the bonuses that scripts give it.
#include "Battle/Battle.h"
#include "Battle/Damage/Reinforcements.h"
#include "Battle/Damage/ReinforcementsMessage.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Fighters/RoleHelpers.h"
#include "Battle/Hud/BattleHeroFace.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/Saturate.h"
#include "Data/TableParser.h"
#include "Protocol/CombatAttribute.h"
#include "Protocol/GameKinds.h"
#include "Protocol/SkillIds.h"

#include <algorithm>
#include <cmath>
#include <optional>

namespace {

constexpr float kMinSeconds = 0.000001F;  // a protection for less than this has no time limit
constexpr float kWorldBossSafeSeconds = 3;
constexpr std::uint8_t kBlinkOpacity = 100;
constexpr engine::Color kBurningColor{255, 136, 136};
constexpr int kGodWeaponTicks = 5;

// The ids by which other clients learn of these states.
constexpr std::uint32_t kFrozenStatus = 500'002'001;
constexpr std::uint32_t kBurningStatus = firstIdOf(kBurningTalents);
constexpr std::uint32_t kHunYuanLingBiStatus = firstIdOf(kBaMenJinSuoTalents);
constexpr std::uint32_t kJiaShangStatus = 107'021'001;

// Nothing for a group that scripts can't change.
std::optional<std::int64_t> baseValueOf(int group, const __stPlayFighterInfo__& info) {
    // These are the record's own values. What scripts have added lies apart in bonuses_, so a
    // second change in thousandths is again worked out from the record and doesn't compound.
    const std::pair<int, std::int64_t> values[] = {
        {AttributeAtk, info.nAtk},
        {AttributeDef, info.nDef},
        {AttributeSkillAtk, info.nSkillAtk},
        {AttributeSkillDef, info.nSkillDef},
        {AttributeMaxLife, info.nMaxLife},
        {AttributeMaxMana, info.nMaxMana},
        {AttributeDefDamage, info.nDefDamage},
        {AttributeBaojiRate, info.nBaojiRate},
        {AttributeDefBaojiRate, info.nDefBaojiRate},
        {AttributeBaojiDmg, info.nBaojiDmg},
        {AttributeDamage, info.nDamage},
    };
    for (const auto& [key, value] : values)
        if (key == group) return value;
    return std::nullopt;
}

// The thousandths are divided first, so that less than 1000 changes nothing. Scripts rely on that.
std::int64_t changeOf(int operation, std::int64_t value, std::int64_t base) {
    // These are the last digits of a script's code. AddThousandths is 3 and SubtractThousandths is
    // 4. With a base of 300, a value of 2000 adds 600, and so does 2500, because 2500 / 1000 is
    // cut to 2.
    enum { Add = 1, Subtract, AddThousandths, SubtractThousandths };
    switch (operation) {
        case Add:
            return value;
        case Subtract:
            return -value;
        case AddThousandths:
            return value / 1000 * base;
        case SubtractThousandths:
            return -(value / 1000 * base);
        default:
            return 0;
    }
}

void setOpacity(NBRole& role, std::uint8_t opacity) {
    engine::Color color = role.getColor();
    color.a = opacity;
    role.setColor(color);
}

// Sent when a timer here ends a state that other clients show, so that they take it off too.
void reportEnd(const NBRole& role, std::uint32_t status) {
    NewBattleMessage::getSingleton()->sendRemoveStatus(0, role.getID(), status);
}

}  // namespace

// The code packs two numbers: the last decimal digit is the operation and the rest is the
// attribute's group. Code 52, for example, is operation 2 (Subtract) on group 5. An unknown group
// is ignored; an unknown operation counts as a change of 0.
void NBRole::addStatusAttribute(int code, int value) {
    const int group = code / 10;
    const std::optional<std::int64_t> base = baseValueOf(group, Info);
    if (!base) return;
    const std::int64_t change = changeOf(code % 10, value, *base);
    // This group moves the current life and leaves nMaxLife alone, which also caps a gain. The
    // change is 64 bits wide, so a loss beyond the remaining life goes negative and is clamped
    // instead of wrapping: a living role with 300 life that loses 500 comes to -200 and keeps 1.
    if (group == AttributeMaxLife) {
        // A loss leaves 1 life, since nobody would report the kill.
        const std::int64_t life = std::max<std::int64_t>(CurLife + change, IsAlive() ? 1 : 0);
        setCurLife(static_cast<std::uint32_t>(std::min<std::int64_t>(life, Info.nMaxLife)));
        if (BattleHeroFace* hud = battleHud(); hud && Info.isBoss()) {
            hud->setBossCurHp(CurLife, 1);
            hud->setBossHp(CurLife, 1);
        }
    }
    // A group without an entry starts at 0. The life group is summed here too, with the full
    // change, even if the limits above cut part of it off.
    int& sum = bonuses_.StatusAttributes[static_cast<std::uint32_t>(group)];
    sum = saturate<int>(sum + change);
}

// Looks the group up with find, so that asking about an unchanged attribute adds no entry.
int NBRole::getStatusAttributeAdd(std::uint32_t group) const {
    const auto found = bonuses_.StatusAttributes.find(group);
    return found == bonuses_.StatusAttributes.end() ? 0 : found->second;
}

// Ranks the request against the protection in force. Invincible and armored are strong and replace
// whatever is there. None and steadfast are weak and have to pass the checks below first.
void NBRole::setProperty(int property, float seconds) {
    const auto isStrong = [](int value) { return value == PropertyInvincible || value == PropertyArmored; };
    int& current = conditions_.Property;
    if (!isStrong(property)) {
        // For such a role every weak request, even PropertyNone, ends in steadfastness.
        // Invincibility stays, but armor gives way. The return also means that no timer is
        // started.
        if (hasFeature(FeatureAlwaysSteadfast)) {
            if (current != PropertyInvincible) current = PropertySteadfast;
            return;
        }
        if (isStrong(current)) return;
        // What is left here is PropertyNone. It doesn't cut a timed protection short;
        // setPropertyEnd will clear that.
        if (property != PropertySteadfast) {
            if (!conditions_.IsPropertyTimed) current = property;
            return;
        }
    }
    current = property;
    if (std::abs(seconds) <= kMinSeconds) return;
    conditions_.IsPropertyTimed = true;
    restartTimer({this, &NBRole::setPropertyEnd}, seconds);
    // Steadfastness doesn't blink, since the role can still be hit for full damage.
    if (isStrong(property)) restartTimer({this, &NBRole::doPropertyBlink}, kBlinkSeconds);
}

// Flips between full and reduced opacity at each call, and any other opacity goes back to full
// first. It never stops its own timer; setPropertyEnd does that.
void NBRole::doPropertyBlink() {
    setOpacity(*this, getColor().a == engine::kWhite.a ? kBlinkOpacity : engine::kWhite.a);
}

// Ends a protection whose time is up. In the middle of a skill or tool action the role drops to
// steadfast rather than to none, so that a hit can't break the cast. A normal attack doesn't
// count.
void NBRole::setPropertyEnd() {
    const NBAction* action = getCurrentAction();
    const bool isCasting =
        action && (action->getTag() == TagSkillAttack || action->getTag() == TagToolAction);
    conditions_.Property = isCasting || hasFeature(FeatureAlwaysSteadfast) ? PropertySteadfast : PropertyNone;
    // With both flags down, the next resetInvincible can take away the steadfastness that was left
    // for the cast.
    conditions_.KeepPropertyOnReset = false;
    conditions_.IsPropertyTimed = false;
    setOpacity(*this, engine::kWhite.a);
    stopTimer({this, &NBRole::setPropertyEnd});
    stopTimer({this, &NBRole::doPropertyBlink});
}

// Bypasses the ranking of setProperty, so it can also lower a strong protection. The added feature
// turns later weak requests into steadfastness, and the timers stop so that an earlier time limit
// can't overwrite the forced value.
void NBRole::setPropertyForce(int property) {
    conditions_.Property = property;
    conditions_.IsPropertyTimed = false;
    traits_.Feature |= FeatureAlwaysSteadfast;
    stopTimer({this, &NBRole::setPropertyEnd});
    stopTimer({this, &NBRole::doPropertyBlink});
}

void NBRole::resetInvincible() {
    // PropertyNone is a weak request. On a role without FeatureAlwaysSteadfast it clears an
    // untimed steadfastness, but leaves timed or strong protection in place.
    if (!conditions_.KeepPropertyOnReset) setProperty(PropertyNone);
    // The clone that has cast a BaMenJinSuo strike is done.
    if (Info.idRole == 0 && kGroundLockSkills.contains(cast_.Skill.id)) removeSelf();
}

void NBRole::propertyNoRivalForWorldBoss() {
    setProperty(PropertyInvincible, kWorldBossSafeSeconds);
}

void NBRole::runTimerEffect(int kind, std::uint32_t skillId, float seconds, int number) {
    // The flag and the text come before the switch, so that a kind without a timed state gets them
    // as well.
    setUpanishadFlag(skillId, true);
    runTextEffect(kind, number);
    switch (kind) {
        case kStatusLifeGuard:
            return setProperty(PropertyInvincible, seconds);
        case kStatusProtection:
            return setProperty(PropertySteadfast, seconds);
        case kStatusFreeze:
        case kStatusSecondFreeze:
            // Both kinds share one timer, so a second freeze sets the time anew. This handles the
            // ice and its end; conditions_.IsFrozen isn't touched here.
            showFrozen(*this);
            return restartTimer({this, &NBRole::onTimerBingDong}, seconds);
        case kStatusBurning:
            setIsBuffBurning(true);
            return endBurningLater(seconds);
        case kStatusSurvival:
            return enterStageForm(skillId, seconds);
        default:
            return;
    }
}

void NBRole::onTimerBingDong() {
    stopTimer({this, &NBRole::onTimerBingDong});
    reportEnd(*this, kFrozenStatus);
    setSuperWeaponAnimation(nullptr);
}

// Keeps the flag and the tint in step. Lighting the fire starts no timer, so endBurningLater has
// to follow if it is to go out by itself. Putting it out cancels the timer, so that an early end
// isn't followed by a late report.
void NBRole::setIsBuffBurning(bool burning) {
    conditions_.IsBuffBurning = burning;
    setColor(burning ? kBurningColor : engine::kWhite);
    if (!burning) stopTimer({this, &NBRole::onTimerBurning});
}

void NBRole::endBurningLater(float seconds) {
    restartTimer({this, &NBRole::onTimerBurning}, seconds);
}

void NBRole::onTimerBurning() {
    setIsBuffBurning(false);
    // setIsBuffBurning leaves the sender's id alone, so it is cleared here.
    conditions_.BuffBurningSendId = 0;
    reportEnd(*this, kBurningStatus);
}

// The role rests unharmed for the time, and takes the look and the skills of the skill's fight stage.
void NBRole::enterStageForm(std::uint32_t skillId, float seconds) {
    // The move ends before the AI is paused, or the role would go on moving while it rests.
    stopMove();
    endMoveSkill();
    conditions_.IsPauseAi = true;
    setProperty(PropertyInvincible, seconds);
    restartTimer({this, &NBRole::onTimerStage}, seconds);

    const stuMagictype skill = skillRow(skillId);
    // Without a skill or stage row the role still rests unharmed for the time, but keeps its form.
    if (skill.id <= 0) return;
    const stuMagicFightStage stage = TableParser::getSingleton()->getMagicFightStageByKey(skill.extraValue);
    if (stage.id <= 0) return;

    // Starts from a copy of the record, so that everything but the look and the skills carries
    // over.
    __stPlayFighterInfo__ form = Info;
    form.nLookface = stage.lookface;
    form.vecMagics.clear();
    for (const int id : {stage.magic1, stage.magic2, stage.magic3})
        if (id > 0) form.vecMagics.push_back(static_cast<std::uint32_t>(id));
    const std::uint32_t life = CurLife;
    // Drops the old form's bits, also a FeatureAlwaysSteadfast from setPropertyForce, before the
    // role is set up again. The life is put back afterwards, so that the change of form neither
    // heals nor hurts.
    traits_.Feature = 0;
    initWithFighterInfo(form);
    setCurLife(life);
}

// Lets the AI go on. The invincibility has a timer of its own, and the stage's look and skills
// stay.
void NBRole::onTimerStage() {
    stopTimer({this, &NBRole::onTimerStage});
    conditions_.IsPauseAi = false;
}

// Starts the wait between two uses of the talent: the flag stays false until talentJiaShangTime
// raises it again.
void NBRole::beginTalentJiaShangTime(float seconds) {
    playTalentYuyinraoliang();
    bonuses_.TalentJiaShang = false;
    keepTimerRunning({this, &NBRole::talentJiaShangTime}, seconds);
    NewBattleMessage::getSingleton()->sendChgEudStatusMessage({{kJiaShangStatus, 0, 0}}, Info.idRole, 0);
}

void NBRole::talentJiaShangTime() {
    stopTimer({this, &NBRole::talentJiaShangTime});
    bonuses_.TalentJiaShang = true;
}

void NBRole::clearTalentJiaShangTime() {
    if (Info.isPet() && bonuses_.EudJiaShang)
        NewBattleMessage::getSingleton()->talents().disableJiaShang(Info.idOwner);
}

void NBRole::onTimeGodWeapon() {
    // The count is compared before it grows. After a clear, the first five calls see 0 to 4, and
    // the sixth sees 5 and sets the flag.
    if (bonuses_.GodWeaponTimes++ >= kGodWeaponTicks) bonuses_.GodWeaponTimeOut = true;
}

void NBRole::clearGodWeaponTimes() {
    bonuses_.GodWeaponTimes = 0;
    bonuses_.GodWeaponTimeOut = false;
    bonuses_.GodWeaponCanClear = false;
}

// A new call replaces both the rate and the time that is left, so hits don't add up. A time of
// 3000 gives 3 seconds.
void NBRole::setHunYuanLingBiTime(int milliseconds, int rate) {
    bonuses_.HylbJianBaoJiRate = fromThousandths(rate);
    restartTimer({this, &NBRole::onTimerHunYuanLB}, toSeconds(milliseconds));
}

void NBRole::onTimerHunYuanLB() {
    stopTimer({this, &NBRole::onTimerHunYuanLB});
    bonuses_.HylbJianBaoJiRate = 0;
    reportEnd(*this, kHunYuanLingBiStatus);
}

// Takes the player's next military-aid form, or its own form when none is left.
void NBRole::startPvpMilitaryAidInfo() {
    const NewBattleMessage* battle = NewBattleMessage::getSingleton();
    const auto& aids = Info.vecMAidFightInfo;
    if (!Info.isPlayer() || aids.empty() || !battle->isPvpMilitaryAid()) return;
    // A state of 0 marks an aid that can still be taken: with states 1, 1, 0 the third is next.
    // Type 0 stands for the role's own form, which is also used when isHandPvpMilitaryAid holds.
    const auto next = std::ranges::find(aids, 0U, &__stMilitaryAidFightInfo__::dwMAidState);
    const std::uint32_t aidType = next == aids.end() || battle->isHandPvpMilitaryAid() ? 0 : next->idMAid;

    // A dead role is shown lying before the change begins.
    if (!IsAlive()) {
        setAnimation(lookAnimation(*this, dirAction_DaoDi));
        mirrorBody();
    }
    // Outside a multiple battle the change is cast directly as a skill. In one, the hero's client
    // sends a message instead, and the other roles stop at the next check.
    if (!battle->isMultipleBattle())
        return runSkill(static_cast<unsigned>(Reinforcements::GetMilitaryAidSkill(static_cast<int>(aidType))),
                        false);
    if (!isHero()) return;
    if (aidType == 0) return ReinforcementsMessage::SendMilitaryAidUse(traits_.MilitaryAidRoleId, 0);
    // Nothing is sent when the owner has no fighter record for this aid.
    if (const auto* aid = Reinforcements::getSingleton()->GetMAidFighterInfoById(Info.idOwner, aidType))
        ReinforcementsMessage::SendMilitaryAidUse(aid->idRole, 1);
}
