#include "faults/Repertoire.h"

#include "Core/SceneFunctions.h"
#include "Protocol/ActivityRecords.h"
#include "Protocol/BattleCommands.h"
#include "Protocol/BuffRecords.h"
#include "Protocol/ChatRecords.h"
#include "Protocol/Interact.h"
#include "Protocol/ItemRecords.h"
#include "Protocol/PartnerCommands.h"
#include "Protocol/RoleRecords.h"
#include "Protocol/ShopRecords.h"
#include "Protocol/SkillCommands.h"
#include "Protocol/TalentIds.h"
#include "Protocol/UiPackage.h"
#include "VLNode.h"
#include "server/Battle.h"
#include "server/Town.h"
#include "support/BuildPaths.h"
#include "support/Files.h"

#include <sstream>

namespace test {

namespace {

using VLEngine::VLString;

// The rehearsal keeps only what is sent to the hero with this id, so it has to be the hero of the
// account "sample".
constexpr std::uint32_t kArin = 1'000'001;
constexpr std::uint32_t kBob = 1'000'002;
constexpr std::uint32_t kLook = 111'010;
constexpr std::uint32_t kPartner = 2'000'001;
constexpr std::uint32_t kMonster = sample::kFirstMonsterId;
constexpr int kIcon = 1501;

// Time moves in steps of one second, so ten seconds are ten calls of advance and not one long
// jump. Zero or less does nothing.
void pass(sample::Server& server, int seconds) {
    for (; seconds > 0; --seconds) server.advance(1);
}

// Sends each request that a window could send, about the first field, item or role.
void requestEverything(const StandIn& player) {
    // Five kinds, 256 commands and two subjects make 2560 requests for each call. The command
    // counter has 16 bits because an 8-bit one would wrap from 255 to 0 and the loop would never
    // end.
    for (const MessageId id : {_MSG_MONEYTREE, _MSG_SHOP, _MSG_MAGICINFO, _MSG_EUDEMONINFO, _MSG_ITEM})
        for (std::uint16_t command = 0; command <= UINT8_MAX; ++command)
            for (const std::uint32_t subject : {1U, kArin})
                player.send(makeMessage(id, command, subject, std::array<std::uint32_t, 6>{}));
}

// Reports the fall of each fighter, so that the battle goes on to its end.
void fightToTheEnd(const StandIn& player, std::vector<std::uint32_t> fighters) {
    // The monsters' ids are not looked up. The 20 ids from kMonster on are reported whether or not
    // the battle has that many, and the fighters given by the caller fall before them.
    for (std::uint32_t monster = kMonster; monster < kMonster + 20; ++monster) fighters.push_back(monster);
    for (const std::uint32_t id : fighters) {
        player.send(makeMessage(Interact::Kill, __stKillInfo__{0, kArin, {id}, kArin}));
        // The server gets a second after each fall, so a call with one given fighter takes 21
        // seconds of its time.
        pass(player.session().server(), 1);
    }
}

// The first column of one of the sample's tables.
std::vector<std::uint32_t> idsIn(const std::string& table) {
    std::istringstream lines(
        contentOf(std::string(sourceFolder) + "/sample/resources/common/table/" + table + ".table"));
    std::vector<std::uint32_t> ids;
    // atol reads the leading digits and ignores the rest of the line. Blank lines and lines that
    // begin with text give 0 and are left out, so a heading does no harm; an id of 0 could not be
    // listed either.
    for (std::string line; std::getline(lines, line);)
        if (const long id = std::atol(line.c_str())) ids.push_back(static_cast<std::uint32_t>(id));
    return ids;
}

void addBattleReports(std::vector<Message>& messages) {
    // The pairs form a ring, so that each of the three acts once and is once the target. Each pair
    // adds 11 reports, 33 in all.
    for (const auto& [fighter, target] : {std::pair{kBob, kMonster}, {kMonster, kArin}, {kArin, kBob}}) {
        const __FightWalk__ walk{fighter, kFacingRight, 900, 1400, 1500, 1300};
        const std::vector lives{CityGuardLife{.idSync = target, .life = 100}};
        const StatusEnd end{.idSource = fighter, .idTarget = target, .status = {500'002'001}};
        messages.insert(
            messages.end(),
            {makeMessage(_MSG_FIGHT_WALK, FightWalks{{walk}, 1000}),
             makeMessage(Interact::Attack,
                         __stAttackInfo__{0, fighter, 400, 560, 101'001'001, {{target, {70}}}}),
             makeMessage(Interact::SkillMove, __struSkillmove__{0, fighter, kFacingLeft}),
             makeMessage(Interact::RemoveStatus, end), makeMessage(Interact::AddLife, target, 100),
             makeMessage(Interact::AddMana, target, 100), makeMessage(Interact::LeaderOn, target),
             makeMessage(Interact::LeaderOff, target), makeMessage(Interact::ChangeAi, target),
             makeMessage(Interact::MilitaryAid, fighter, 1, std::uint8_t{1}, fighter),
             makeMessage(Interact::CityGuardLife, counted<std::uint8_t>(lives))});
    }
    // The remainder splits the skills between the two fighters: 101001001 leaves 1 and goes to
    // kArin, while an id divisible by 3 goes to the monster.
    for (const std::uint32_t skill : idsIn("magictype"))
        messages.push_back(makeMessage(
            Interact::Skill, __struSkillInfo__{0, skill % 3 == 0 ? kMonster : kArin, skill, 900, 1400, 1}));
    // The first id stands for its whole range. The parameter is sent once as a small number and
    // once as a fighter's id, which makes 30 messages from 15 ranges.
    for (const IdRange& status :
         {kLifeGuardUpanishads, kKuangBaoUpanishads, kJianqiUpanishads, kFreezeUpanishads, kJiaShangTalents,
          kTimedTalents, kBurningTalents, kSurvivalTalents, kWeakeningTalents, kCharmTalents,
          kWildfireTalents, kSealEffects, kHuangZhongStrikeTalents, kDianWeiLinkTalents,
          kDianWeiLastStandTalents})
        for (const std::uint32_t param : {2U, kMonster})
            messages.push_back(makeMessage(
                Interact::ChangeStatus, StatusChanges{0, kMonster, kArin, {{firstIdOf(status), param, 3}}}));
    for (const std::uint32_t effect : {1, 2})
        for (const std::uint32_t trigger : idsIn("u_buff_trigger")) {
            const std::vector buffs{stBuffTime{kArin, effect, trigger, 1411, 2000}};
            messages.push_back(makeMessage(Interact::BuffTime, counted<std::uint8_t>(buffs)));
        }
    // The new monster takes an id of its own, 50 past kMonster, since the reports above already
    // use that one.
    const std::vector places{__ST_MONSTERINFO__{kMonster + 50, 400'001, 14, 14, 0, 0, 500}};
    messages.push_back(makeMessage(MonsterCommand::Create, counted<std::uint8_t>(places)));
}

void addMapsOfEachKind(std::vector<Message>& messages) {
    // Each of the 32 bits is set alone, from 1 up to 2147483648, so that no map mixes two of them.
    for (int bit = 0; bit < 32; ++bit)
        messages.push_back(makeMessage(_MSG_MAPINFO, sample::battleMap(1000300, 1U << bit, 1, "野外")));
    // These kinds are plain values and go into the argument after the bits, which stay 0 here. The
    // first two are converted because all elements of a braced list in a loop must have the same
    // type.
    for (const std::int64_t kind : {std::int64_t{MAPNEWTYPEID_SNATCH}, std::int64_t{MAPNEWTYPEID_TOURNAMENT},
                                    MAPNEWTYPEID_PEAK_DUEL.first, MAPNEWTYPEID_HUNDRED_BATTLES.first})
        messages.push_back(makeMessage(
            _MSG_MAPINFO, sample::battleMap(1000300, 0, static_cast<std::uint32_t>(kind), "野外")));
}

void addTownNews(std::vector<Message>& messages) {
    // The types strictly between TALK_CROSS_SERVER_HORN and TALK_REGISTRATION are left out; both
    // of these are sent.
    for (std::uint16_t type = TALK_NEARBY; type <= TALK_ERROR; ++type)
        if (type <= TALK_CROSS_SERVER_HORN || type >= TALK_REGISTRATION)
            messages.push_back(makeMessage(
                _MSG_TALK, __SRV_MSG_INFO__{kLook, type, 0, 0, "Bob|3", "3,桃源", "*6说得是#01", 12}));
    for (const ActionCode action : {actionGetItemSet, actionLogin3, actionLogin4, actionKickBack})
        messages.push_back(makeMessage(_MSG_ACTION, __SRV_ACTION_INFO__{0, kArin, 14, 14, 1, 0, action}));
    // The numbers of the attributes are small, and each has a handler of its own.
    for (std::uint32_t first = 0; first < 200; first += 4) {
        // Four attributes share a message: 0 to 3, then 4 to 7, up to 196 to 199. Each of the 50
        // groups goes out for both heroes and for the partner, 150 messages in all.
        std::vector<AttributeChange<std::uint32_t>> changes;
        for (std::uint32_t attribute = first; attribute < first + 4; ++attribute)
            changes.push_back({attribute, 2});
        for (const int id : {kArin, kBob})
            messages.push_back(makeMessage(_MSG_USERATTRIB, UserAttributes{.id = id, .numbers = changes}));
        messages.push_back(makeMessage(_MSG_EUDEMONATTRIB, PartnerAttributes{kPartner, changes}));
    }
    for (const std::uint32_t type : idsIn("itemtype")) {
        ItemInfo item;
        // This keeps the ids between 9000 and 9999: type 1501 becomes item 9501. Types with the
        // same last three digits share an id.
        item.id = type % 1000 + 9000;
        item.idType = type;
        messages.push_back(makeMessage(ItemList::OtherPlayer, std::uint8_t{1}, item));
    }
    const std::string package = zipArchive({{"version.dat", "2"}});
    messages.push_back(makeMessage(MapDataCommand::UiPackage,
                                   UiPackage{.window = 8001, .archive = {package.begin(), package.end()}}));
}

}  // namespace

StandIn::StandIn(sample::Server& server, const char* account)
    : link_("127.0.0.1", server.port(sample::Service::Game)) {
    // The server makes the session only while it polls. The list from before the loop tells the
    // new session from those of other players, and the loop relies on new sessions being added at
    // the end.
    const std::vector before = server.sessions();
    while (!session_) {
        server.poll(1);
        if (!server.sessions().empty() && std::ranges::count(before, server.sessions().back()) == 0)
            session_ = server.sessions().back();
    }
    // Setting the account directly takes the place of a login. The server has to know the account,
    // because the result of find is dereferenced at once.
    session_->setAccount(*server.accounts().find(account));
    sample::sendHero(*session_);
    for (const ActionCode action : {actionEnterMap, actionEnterMapOK})
        send(makeMessage(_MSG_ACTION, __SRV_ACTION_INFO__{.usAction = action}));
}

// The message does not travel over link_, so the server handles it within this call and the caller
// need not poll.
void StandIn::send(Message message) const {
    session_->server().dispatch(*session_, message);
}

// Speaks for a game that has loaded its map, in the order of loading, asking for the rules and
// beginning. The rehearsal calls it after each deed, with or without a battle.
void StandIn::reportReady() const {
    send(makeMessage(CopyCommand::MapLoaded));
    send(makeMessage(AutoFightCommand::AskRules));
    send(makeMessage(Interact::BeginBattle));
}

void travelTo(sample::Session& player, const Option& option) {
    // Only the map's id is replaced; everything else, such as the place of arrival, stays that of
    // the town. A player who is already on that map is not sent there again.
    MapInfo town = sample::kTown;
    town.mapId = option.mapId;
    if (player.hero().map.mapId != town.mapId) sample::enterTown(player, town);
}

Rehearsal rehearse(const sample::Options& serverOptions) {
    Rehearsal found;
    sample::Server server(serverOptions);
    server.onSent = [&](sample::Session& session, const Message& message) {
        if (session.hero().id() == kArin) found.messages.push_back(message);
    };
    const StandIn arin(server, "sample");
    const StandIn bob(server, "second");
    requestEverything(arin);

    for (const sample::Npc& npc : sample::allNpcs(server)) {
        arin.send(makeMessage(_MSG_CASTTIME, NpcTalk::kCommand, npc.record.nID));
        for (const auto& deed : sample::deedsOf(server, npc.record.nID)) {
            Option option{npc.mapId, deed};
            // One option is Session::close itself, after which there would be nothing more to hear.
            if (deed.target<decltype(&sample::Session::close)>()) continue;
            for (const StandIn* each : {&arin, &bob}) travelTo(each->session(), option);
            deed(arin.session());
            // If the deed gives the first player no battle, the second player does the same. A
            // battle that exists only after that needs a partner.
            if (!sample::currentBattle(arin.session())) {
                deed(bob.session());
                option.needsPartner = sample::currentBattle(arin.session()) != nullptr;
            }
            // This is asked again because the second player's deed may have started the battle. It
            // is also asked before time passes, as the battle may be over ten seconds later.
            option.isBattle = sample::currentBattle(arin.session()) != nullptr;
            for (const StandIn* each : {&arin, &bob}) each->reportReady();
            pass(server, 10);
            // A battle left running would still be found after the next deed, which would then be
            // taken for the start of one.
            if (option.isBattle) fightToTheEnd(arin, {kBob});
            found.options.push_back(std::move(option));
        }
    }
    // The deeds have changed the players meanwhile, so the same requests may get other answers
    // than at the start.
    requestEverything(arin);
    server.onSent = nullptr;
    return found;
}

std::vector<Message> handWrittenWindowContents() {
    const st_Daily_Task_Info task{13, "拜访", "拜访好友 *30/1", 0, 1, "前往"};
    const __ItemStrengthen__ sword{11,        kIcon,     "*3青铜剑", 2,
                                   "攻击+25", "攻击+30", "300",      StrengthenState::Possible};
    const ExchangeGoodsList exchange{
        .balance = 120, .idShop = 406, .goods = {{.idGoods = 7, .dwPrice = 50, .idItemType = kIcon}}};
    // What brings an entry stands before what changes it: kAdd before kUpdate, and the equipment
    // with sword 11 before its strengthening and its states. Keep that order when adding messages.
    return {
        makeMessage(USERINFO_OPEN_EVERYDAY, DailyTaskHeader{1, DailyTaskHeader::kAdd}, task),
        makeMessage(USERINFO_OPEN_EVERYDAY, DailyTaskHeader{1, DailyTaskHeader::kUpdate}, task),
        makeMessage(USERINFO_SEND_USERINFO, DailyFigures{12, {340, 5000, 60}, 6, 1, 20}),
        makeMessage(USERINFO_INTERIM_AWARD, DailyAward{1, "可领_*6铜钱 500"}),
        makeMessage(USERINFO_OPEN_WORLD_EVENT, WorldActivityList{{{1, "护镖", "送货", 3, "参加", kIcon}}}),
        makeMessage(USERINFO_JION_WORLD_EVENT, WorldActivityChoice{1, WorldActivityChoice::kSubstituteOn}),
        makeMessage(TribeCommand::Campaigns, CampaignList{{{7, "宴饮", kIcon, "午时开席", 1, 1, "入席"}}}),
        makeMessage(PartnerCommand::LifeData, LifeText{kArin, "*5生命 101_*5内力 102", 111010}),
        makeMessage(PartnerCommand::TrainingInfo, TrainingOffer{kArin, {10, 20, 30, 40}, {{1, 0, 500}}, 0}),
        makeMessage(PartnerCommand::Train, TrainingResult{kArin, {9, 20, 35, 41}, 0}),
        makeMessage(PartnerChange::Remove, kPartner),
        makeMessage(MSG_IMMORTALITY_QUERY,
                    MedicineList{.role = kArin, .medicines = {{1, 0, 2, 5, 1, "一品", kIcon}}}),
        makeMessage(EquipMade::RoleEquipment, __EquipStrengthen_Info__{kArin, {sword}}),
        makeMessage(EquipMade::Strengthened, __EquipStrengthen_Info__{kArin, {sword}}),
        makeMessage(EquipMade::StrengthenStates, StrengthenStates{kArin, {{11, {}}}}),
        makeMessage(ExchangeShopCommand::Goods, exchange)};
}

// A test expects the game to read each kind in this list to its end, except _MSG_MAPINFO. A
// message added here therefore has to be complete and of a kind that the game handles.
std::vector<Message> handWrittenMessages() {
    std::vector<Message> messages = handWrittenWindowContents();
    addBattleReports(messages);
    addMapsOfEachKind(messages);
    addTownNews(messages);
    return messages;
}

Message anyWidgetScript(Endurance& chance) {
    constexpr std::uint16_t kRunCommands = 14;
    constexpr std::uint8_t kKindsOfWidget = 20;
    // 0 and 1 stand here twice and so fill two of the 21 places each.
    constexpr std::uint8_t kMethods[] = {0,  0,  1,   1,   2,   3,   4,   5,   6,   7,  8,
                                         50, 51, 100, 101, 102, 103, 104, 105, 106, 107};
    constexpr const char* kArguments[] = {"",
                                          "0",
                                          "1",
                                          "8001",
                                          "8002-1",
                                          "1501-3",
                                          "2147483647-2147483647-2147483647",
                                          "img/roleRow.png-0-0-99999-99999",
                                          "#文#-$7$",
                                          "*3文字_*4文字"};
    std::string path;
    // Walks down from the running UI node to a random child each time. It may stop before any
    // step, with one chance in eight, so the path can name a window, something deep inside it, or
    // nothing at all. Without a UI node the path stays empty.
    for (engine::Node* node = runningUINode(); node && !chance.oneIn(8);) {
        const engine::Array* children = node->getChildren();
        if (!children || children->count() == 0) break;
        node = children->at<engine::Node>(static_cast<int>(chance.below(children->count())));
        // A negative tag cannot be part of a path, where its minus sign would look like the
        // separator. The path then ends at the parent.
        if (node->getTag() < 0) break;
        // Tag 8001 and below it tag 5 give "8001-5".
        path += (path.empty() ? "" : "-") + std::to_string(node->getTag());
    }

    // Only the command for the widget's own kind has an effect.
    const std::uint8_t method = chance.oneOf(kMethods);
    const VLString argument = chance.oneOf(kArguments);
    // The number written here has to match the commands that the loop appends, 20 of them. They
    // differ only in the kind, so one fits whatever widget the path leads to, if its kind is below
    // 20.
    Message script = makeMessage(_MSG_CLIENTUI, kRunCommands, kKindsOfWidget);
    for (std::uint8_t kind = 0; kind < kKindsOfWidget; ++kind)
        FieldWriter{script}(VLString(path), kind, method, argument);
    return script;
}

}  // namespace test
