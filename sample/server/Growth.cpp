// How a hero grows stronger: his life data, the levels of his weapon and skills, and online training.
#include "Fighters.h"
#include "Inventory.h"
#include "Npcs.h"
#include "Protocol/PartnerCommands.h"
#include "Protocol/RoleRecords.h"
#include "Protocol/SkillCommands.h"

namespace sample {
namespace {

using VLEngine::VLString;

// An id other than the hero's own gets the partner's numbers, with 0 for mana. The face is the
// partner's in both cases.
void sendLifeData(Session& session, Message& message) {
    const __SRV_USER_INFO__& hero = session.hero().info;
    const _Parter_Data partner = partnerOf(session.hero());
    LifeValues life{.role = message.readInt(), .face = partner.nFacePhoto};
    // Life, mana, attack, defence, skill attack and skill defence. The sample world knows no others.
    if (life.role == hero.nID)
        life.values = {hero.nMaxLife, kPlayerMana, hero.nAtk, hero.nDef, hero.nSkillAtk, hero.nSkillDef};
    else
        life.values = {partner.nHp, 0, partner.nAtk, partner.nDef, partner.nSkillAtk, partner.nSkillDef};
    session.send(makeMessage(PartnerCommand::LifeDataEx, life));
}

// The slots have fixed meanings, so slot 1 is left as HeroWealth starts it instead of moving the
// others up.
void sendWealth(Session& session, Message&) {
    const __SRV_USER_INFO__& hero = session.hero().info;
    HeroWealth wealth;
    wealth.values[0] = static_cast<std::int32_t>(hero.dwMoney);
    wealth.values[2] = static_cast<std::int32_t>(hero.dwEMoney);
    wealth.values[3] = hero.nTiredness;
    wealth.values[4] = static_cast<std::int32_t>(hero.dwBattleHonor);
    session.send(makeMessage(PartnerCommand::NewLifeData, wealth));
}

constexpr std::uint32_t kSwordIcon = 1501;
// Paid in Emoney, this takes the place of both materials.
constexpr std::uint32_t kLevelUpPrice = 20;
constexpr std::uint16_t kIronNeeded = 4;
constexpr std::uint16_t kGoldNeeded = 3;

__ConsumeEquipLevUp__ material(Character& hero, std::uint32_t type, const char* name, std::uint32_t icon,
                               std::uint16_t needed) {
    // Counts the first stack of the type, the same one that levelUp checks and takes from, so the
    // view and the check agree. Without a stack the row shows 0.
    const ItemInfo* stack = findItemOfType(hero, type);
    return {.name = name,
            .material = type,
            .text = {},
            .needed = needed,
            .owned = stack ? stack->usAmount : std::uint16_t{0},
            .icon = icon};
}

// Changes nothing yet; the view carries the sword's id, and levelUp does the work once a payment
// command arrives. The +5 in the text is fixed and must match the bronze sword's gain per level in
// Inventory.cpp.
void offerLevelUp(Session& session) {
    Character& hero = session.hero();
    const ItemInfo* sword = findItemOfType(hero, kBronzeSword);
    if (!sword) return refuse(session, "青铜剑不在身上");
    session.send(
        makeMessage(EquipMade::LevelUpView,
                    __EquipLevUp_Info__{.description = fmt::format("*3青铜剑_*0{}级 → *6{}级_*5攻击+5",
                                                                   sword->usUpLev, sword->usUpLev + 1),
                                        .text = {},
                                        .icon = kSwordIcon,
                                        .first = sword->id,
                                        .materials = {material(hero, kIron, "玄铁", 1506, kIronNeeded),
                                                      material(hero, kFineGold, "精金", 1507, kGoldNeeded)},
                                        .payment = LevelUpPayment::Either}));
}

void levelUp(Session& session, Message& message, EquipMade payment) {
    const std::uint32_t id = message.readUInt();
    if (!findItem(session.hero(), id)) return refuse(session, "没有这件物品");
    // Both materials are checked before either is taken, so a refusal costs nothing. A new hero
    // has 12 iron but a single piece of gold, and is refused here until he owns 3.
    if (payment == EquipMade::LevelUp) {
        const ItemInfo* iron = findItemOfType(session.hero(), kIron);
        const ItemInfo* gold = findItemOfType(session.hero(), kFineGold);
        if (!iron || iron->usAmount < kIronNeeded) return refuse(session, "玄铁不足");
        if (!gold || gold->usAmount < kGoldNeeded) return refuse(session, "精金不足");
        // Taking the iron may erase its stack and shift the items behind it, which would leave the
        // gold pointer on the wrong item. The id stays good.
        const std::uint32_t goldId = gold->id;
        takeItem(session, iron->id, kIronNeeded);
        takeItem(session, goldId, kGoldNeeded);
    } else if (!pay(session, Currency::Emoney, kLevelUpPrice)) {
        return;
    }
    // Looked up again, because the payment may have moved the items in the list.
    ItemInfo& piece = *findItem(session.hero(), id);
    ++piece.usUpLev;
    resendItem(session, piece);
    // If the piece is worn, its new level changes the wearer's numbers; if it lies in the bag, the
    // sums stay the same.
    announceStrength(session);
    session.send(makeMessage(EquipMade::CloseLevelUp));
}

// The order gives the ids: the first name belongs to 1501, the eighth to 1508.
constexpr const char* kSkillNames[] = {"冲阵", "剑波", "旋风斩", "挑月", "怒涛", "罡气", "疾行", "固守"};
constexpr std::uint32_t kFirstSkill = 1501;  // also its icon
constexpr std::uint32_t kUnlearnableSkill = kFirstSkill + 5;
constexpr std::uint32_t kSkillPrice = 100;
constexpr std::int32_t kSkillAttackOfLevel = 10;

// Counts the upgrades bought, not the level shown. A skill without an entry is at level 1.
struct SkillLevels {
    std::map<std::uint32_t, std::uint8_t> gained;
};

// The id must be one of the eight, since it is used as an index without a check. Both callers see
// to that.
_stSkill_ skillOf(Character& hero, std::uint32_t id) {
    // Reading through the brackets adds a zero for a skill that was never upgraded, which shows as
    // level 1.
    const auto level = static_cast<std::uint8_t>(hero.state<SkillLevels>().gained[id] + 1);
    const char* name = kSkillNames[id - kFirstSkill];
    return {.icon = static_cast<std::int32_t>(id),
            .id = id,
            .name = name,
            .level = level,
            .isUpgradable = id != kUnlearnableSkill,
            .tip = fmt::format("*6{}_*0每升一级，技攻+{}_升级需要{}战功", name, kSkillAttackOfLevel,
                               kSkillPrice)};
}

void sendSkills(Session& session, Message&) {
    SkillList list{.owner = session.hero().id(), .skills = {}};
    for (std::uint32_t i = 0; i < std::size(kSkillNames); ++i)
        list.skills.push_back(skillOf(session.hero(), kFirstSkill + i));
    session.send(makeMessage(MSG_PRACTICE_MAGIC_QUERY_END, list));
}

void upgradeSkill(Session& session, Message& message) {
    const std::uint32_t id = message.readUInt();
    // The difference is unsigned, so one test covers both ends: 1500 wraps to a huge number, and
    // 1509 gives 8.
    if (id - kFirstSkill >= std::size(kSkillNames)) return refuse(session, "没有这门技能");
    // Comes after the check of the id, because it takes the honour at once. The 900 that a hero
    // starts with pay for nine upgrades.
    if (!pay(session, Currency::Honour, kSkillPrice)) return;
    ++session.hero().state<SkillLevels>().gained[id];
    // Added straight to the hero's number and not to the share of his equipment. The call below
    // then changes that share if needed and sends the total, with these 10 in it.
    session.hero().info.nSkillAtk += kSkillAttackOfLevel;
    announceStrength(session);
    session.send(makeMessage(MSG_MAGICS_UPDATA,
                             SkillUpdate{.oldId = id, .skill = skillOf(session.hero(), id), .others = {}}));
}

// A full training has 600 / 5 = 120 steps and brings 120 * 12 = 1440 experience.
constexpr std::uint32_t kTrainingSeconds = 600;
constexpr std::uint32_t kTrainingStepSeconds = 5;
constexpr std::uint32_t kTrainingGain = 12;

// Without progress, no training is running.
struct Training {
    std::optional<OnlineTrainingProgress> progress;
    int round = 0;  // tells the timer of an earlier training that it is over
};

void stopTraining(Session& session) {
    // Progress is emptied before anything is sent, while the copy still serves the summary. A
    // second stop finds nothing and stays silent, and a pending timer step does nothing.
    const auto progress = std::exchange(session.state<Training>().progress, std::nullopt);
    if (!progress) return;
    session.send(makeMessage(OnlineTraining::Stop));
    session.send(makeMessage(OnlineTraining::Summary,
                             VLString(fmt::format("此番打坐共得{}经验。", progress->experience))));
}

// Each step sets the timer for the next one, so there is a single pending step for a round.
void trainOn(Session& session) {
    session.after(kTrainingStepSeconds, [round = session.state<Training>().round](Session& trainee) {
        Training& training = trainee.state<Training>();
        // If a player stops and starts again within five seconds, the old timer still fires and
        // finds progress. The round tells it apart; otherwise two chains would run and double the
        // gain.
        if (!training.progress || training.round != round) return;
        training.progress->experience += kTrainingGain;
        gainExperience(trainee, kTrainingGain);
        training.progress->secondsLeft -= kTrainingStepSeconds;
        trainee.send(makeMessage(OnlineTraining::Progress, *training.progress));
        // 600 is a multiple of 5, so the time left reaches exactly 0, and the last step ends the
        // training with its summary.
        training.progress->secondsLeft > 0 ? trainOn(trainee) : stopTraining(trainee);
    });
}

void startTraining(Session& session) {
    Training& training = session.state<Training>();
    // The new value is built before it is assigned, so the round still comes from the old one. A
    // training that was already running is replaced without a summary.
    training = {.progress = OnlineTrainingProgress{.secondsLeft = kTrainingSeconds},
                .round = training.round + 1};
    session.send(makeMessage(OnlineTraining::Start, *training.progress));
    trainOn(session);
}

const Area kGrowthArea([](Server& server) {
    server.on(PartnerCommand::LifeDataEx, sendLifeData);
    server.on(PartnerCommand::NewLifeData, sendWealth);

    addOption(server, kSteward, {"修行", "升级兵器"}, offerLevelUp);
    // The handler keeps its own copy of the command, since levelUp needs it to tell how the player
    // pays.
    for (const EquipMade payment : {EquipMade::LevelUp, EquipMade::LevelUpForEmoney})
        server.on(payment,
                  [payment](Session& session, Message& message) { levelUp(session, message, payment); });
    server.on(_MSG_INSTANCE, kFindMaterialRoad,
              [](Session& session, Message&) { refuse(session, "杂货铺里有卖"); });

    server.on(MSG_PRACTICE_MAGIC_QUERY, sendSkills);
    server.on(MSG_MAGICS_UPDATA, upgradeSkill);

    addOption(server, kSteward, {"修行", "打坐"}, startTraining);
    server.on(OnlineTraining::Stop, [](Session& session, Message&) { stopTraining(session); });
});

}  // namespace
}  // namespace sample
