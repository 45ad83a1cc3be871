/*
 * Builds a battle out of server messages. The constructor sets up tables, singletons and the
 * account's hero; after that enter() sends the map, add() the fighters, and start() opens a block
 * and lets them act, in this order. Every message passes through receive(), which dispatches until
 * VLMessageCenter has nothing left. What the client sends in return waits in server_ until
 * takeSent() reads it.
 */
#include "support/BattleBench.h"

#include "Core/Send.h"
#include "Core/Upcalls.h"
#include "Data/NewTableParser.h"
#include "MapObjects/VLLookfaceParser.h"
#include "Protocol/ActionCodes.h"
#include "Protocol/HeroRecords.h"
#include "Protocol/MapRecords.h"
#include "Protocol/UserInfoCommands.h"
#include "Scenes/GameCommonMsgRecive.h"
#include "engine/Async.h"
#include "engine/Director.h"
#include "engine/Renderer.h"
#include "support/DrawnMap.h"
#include "vlengine/VLMessageCenter.h"

namespace test {

namespace {

constexpr int kSwordsman = 111010;

void writeOpenMap(const TemporaryFolder& folder) {
    // 24 rows of 80 dots: a dot is neither wall, cover nor digit, so every mask stays 0.
    const std::filesystem::path map =
        DrawnMap::write(folder, "9000.tmx", std::vector(24, std::string(80, '.')));
    // The rename does not create parent folders, so common has to exist first. Moving the whole
    // folder takes tiles.png along, which the map names relative to itself.
    std::filesystem::create_directories(folder / "common");
    std::filesystem::rename(map.parent_path(), folder / "common/map");
}

}  // namespace

BattleBench::BattleBench() {
    engine::director()->renderer().setFillsPixels(false);
    writeOpenMap(stage.folder());
    reloadAniConfig();
    VLLookfaceParser::getSingleton()->preLoadLookfaceDict();
    NewTableParser::getSingleton()->Init();
    // The result is dropped; the call is there so that the singleton exists before the first
    // message.
    NewBattleMessage::getSingleton();
    GameCommonMsgRecive::getSingleton()->createGameScene();

    // Id, name, look and level agree with heroRecord(), so the account's hero and the fighter
    // added later are the same person.
    __SRV_USER_INFO__ hero;
    hero.nID = kHeroId;
    hero.strName = "Arin";
    hero.dwLookFace = kSwordsman;
    hero.ucProfession = 1;
    hero.ucLevel = 12;
    receive(makeMessage(USERINFO_HERO, hero));
}

// Drops what the client sent during the load, so that a test's first takeSent() shows only its own
// doings. The seed comes last, since random numbers drawn while loading would otherwise shift the
// sequence the test gets.
void BattleBench::enter(std::uint32_t kind, std::uint32_t templateId, unsigned seed) {
    beginLoading(kind, templateId);
    finishLoading();
    takeSent();
    std::srand(seed);
}

void BattleBench::beginLoading(std::uint32_t kind, std::uint32_t templateId) {
    receive(makeMessage(_MSG_MAPINFO, MapInfo{.mapId = kMapId,
                                              .fileId = mapFile,
                                              .kind = kind,
                                              .templateId = templateId,
                                              .beautyDamageScale = 1000}));
}

// Once the workers are done, two frames pass in which the game can take up their results.
void BattleBench::finishLoading() {
    engine::finishAsyncWork();
    stage.wait(2 * Stage::kFrameSeconds);
}

// Keeps the rest of the current record, and goes round receive(), because a map message would load
// the map again and end the battle.
void BattleBench::setMapKind(std::uint32_t kind, std::uint32_t templateId) {
    MapInfo map = GameCommonMsgRecive::getSingleton()->getMapInfo();
    map.kind = kind;
    map.templateId = templateId;
    GameCommonMsgRecive::getSingleton()->setMapInfo(map);
}

BattleBench::Record BattleBench::heroRecord() {
    Record hero = playerRecord(kHeroId, 1);
    hero.szName = "Arin";
    hero.ucControlAi = 1;
    hero.ucMulti = 0;
    return hero;
}

// The other records start from this one. Camp 1 stands in column 10 facing right, any other camp
// in column 12 facing left, so the two look at each other.
BattleBench::Record BattleBench::playerRecord(unsigned id, unsigned char camp) {
    Record player;
    player.idRole = player.idOwner = id;
    player.szName = "Bob";
    player.nLookface = kSwordsman;
    player.ucCamp = camp;
    player.ucDir = camp == 1 ? kFacingRight : kFacingLeft;
    player.usPosX = camp == 1 ? 10 : 12;
    player.usPosY = 17;
    player.nMaxLife = player.nCurrLife = kLife;
    player.nMaxMana = 200;
    player.nAtk = player.nSkillAtk = kAttack;
    player.nSpeed = 8;
    player.ucLevel = 12;
    player.ucMulti = 1;
    return player;
}

BattleBench::Record BattleBench::monsterRecord(unsigned id) {
    Record monster = playerRecord(id, 2);
    monster.idOwner = 0;
    monster.szName = "山贼";
    monster.nLookface = 300001;
    return monster;
}

// The cell follows from the camp alone: a pet of the hero gets (10, 17) as well, even if the test
// has moved its owner's record.
BattleBench::Record BattleBench::petRecord(const Record& owner, unsigned id) {
    Record pet = playerRecord(id, owner.ucCamp);
    pet.idOwner = owner.idRole;
    pet.szName = "灵狐";
    pet.nLookface = 300004;
    return pet;
}

NBRole* BattleBench::add(const Record& record) {
    receive(makeMessage(_MSG_PLAY_FIGHTER, record));
    // The message alone leaves the fighter waiting for its block. With block 0 current, a record
    // with ucCutIndex 0 is created here, one with ucCutIndex 1 is not.
    if (record.ucCutIndex == battle().getCurBlockInfo()->usCutIndex)
        battle().createFighter(battle().getFighterInfoById(record.idRole));
    return fighterById(record.idRole);
}

void BattleBench::start(unsigned lastBlock) {
    openBlock(0, lastBlock);
    beginBattle(1);
    takeSent();
}

void BattleBench::openBlock(unsigned index, unsigned lastBlock) {
    // usDir carries the index of the block and dwData that of the last one: start(2) sends usDir
    // 0, dwData 2 and usPosY 24, while start() sends dwData 0 and usPosY 46.
    receive(makeMessage(_MSG_ACTION,
                        __SRV_ACTION_INFO__{.usPosX = 24,
                                            .usPosY = static_cast<std::uint16_t>(lastBlock == 0 ? 46 : 24),
                                            .usDir = static_cast<std::uint16_t>(index),
                                            .dwData = lastBlock,
                                            .usAction = actionMapBlock}));
}

void BattleBench::receive(const Message& message) {
    GameServer::send(message);
    auto* center = VLEngine::VLMessageCenter::getSingleton();
    while (const auto next = center->next()) center->dispatch(next);
}

// The mark takes the same way as the client's own messages, so whatever was sent earlier is read
// before it. A message without an id ends the loop too.
std::vector<BattleBench::Message> BattleBench::takeSent() {
    constexpr std::uint16_t kEndMark = 1;
    send(Message(kEndMark).writeByte(0));
    std::vector<Message> sent;
    for (Message next = server_.receive(); next.hasId() && next.getId() != kEndMark; next = server_.receive())
        sent.push_back(next);
    return sent;
}

// Messages with other ids are read and thrown away, so a second call for another id will not find
// them.
std::vector<BattleBench::Message> BattleBench::takeSent(MessageId id) {
    std::vector<Message> sent = takeSent();
    std::erase_if(sent, [id](const Message& message) { return message.getId() != id; });
    return sent;
}

}  // namespace test
