/*
 * Turns the server's fighter and monster messages into records in battle_.roster and into the
 * monster tables, and answers lookups on both. A monster record is joined from a type and a place,
 * so a type has to arrive before the places that use it. A fighter's own message is completed from
 * those tables, stored, and then welcomed, which creates the fighter or just loads its animations.
 * Lists of AI rules go to their singletons instead of battle_.
 */
#include "Battle/Battle.h"
#include "Battle/Damage/Buffs/BeautySkillManager.h"
#include "Battle/Fighters/CArenaUserAi.h"
#include "Battle/Fighters/CMonsterAi.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Hud/BattleHeroFace.h"
#include "Battle/State/HudFill.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/Upcalls.h"
#include "Protocol/BattleCommands.h"
#include "Protocol/BattleMaps.h"

namespace {

using Record = __stPlayFighterInfo__;

// Elsewhere a pet waits for the first block.
constexpr MapSet kMapsWherePetsEnterAtOnce = kChainMaps | kWorldBossMaps;

// A list behind a count byte; nothing when the message is cut short.
template <class Item>
std::optional<std::vector<Item>> readList(VLEngine::VLDataTransStream& message) {
    std::vector<Item> items;
    // A cut message gives nullopt and a complete message without items gives an empty list;
    // processMessageHeroAi treats the two differently.
    if (!readFields(message, counted<std::uint8_t>(items))) return std::nullopt;
    return items;
}

// In the city guard, whatever is no relief troop is the boss.
void applyCityGuardRole(Record& record, const __ST_MONSTERINFO__& placed) {
    if (!isOn(kCityGuardMaps)) return;
    record.ucBossType = placed.isReliefTroop() ? kNoBoss : kCopyBoss;
    record.dwAddDamagePre = placed.dwAddDamagePre;
}

// Joins a place with its type: the type gives the traits, the place gives the id, position,
// direction, camera-independent cut index and current life.
Record setPlayerInfo(const __ST_MONSTERINFO__& placed, const __ST_MONSTERTYPEINFO__& type) {
    Record record;
    static_cast<FighterTraits&>(record) = type;
    record.idRole = placed.idRole;
    record.usPosX = placed.usPosX;
    record.usPosY = placed.usPosY;
    record.ucDir = placed.ucDir;
    // The level is the last three decimal digits of the type id: 30045 gives level 45, and 31000
    // gives 0.
    record.ucLevel = static_cast<std::uint16_t>(placed.idType % 1000);
    record.ucCamp = kCamp2;
    record.ucCutIndex = placed.ucCutIndex;
    record.nCurrLife = placed.nCurrLife;
    record.dwAddDamagePre = placed.dwAddDamagePre;
    record.finishReading();
    // Comes last, so that nothing above can overwrite the boss type which the city guard decides.
    applyCityGuardRole(record, placed);
    return record;
}

void showScriptedDuellist(const Record& player) {
    BattleHeroFace* hud = battleHud();
    if (!hud) return;
    if (player.idRole == heroId())
        showAsHero(*hud, player);
    else
        showAsOpponent(*hud, player);
}

// A talent that is registered twice fires twice as often, and each return to life brings a new record.
void addCompanion(const Record& owner, std::uint32_t talentBefore) {
    BeautySkillManager& companions = *BeautySkillManager::getSingleton();
    if (owner.idBeautyMagicType != 0) companions.addBeautySkill(owner, owner.idBeautyMagicType, false);
    // A fighter who wasn't in the roster is compared with an empty record. One who returns with
    // the same talent, say 7 before and 7 now, is skipped, while a changed talent is registered.
    if (owner.idBeautyTalent != 0 && owner.idBeautyTalent != talentBefore)
        companions.addBeautySkill(owner, owner.idBeautyTalent, true);
}

}  // namespace

Record NewBattleMessage::getFighterInfoById(unsigned id) const {
    // The caller gets a copy, so changing it doesn't touch the roster. An unknown id gives a fresh
    // Record.
    const Record* record = battle_.roster.find(id);
    return record ? *record : Record{};
}

Record NewBattleMessage::getFighterInfoByPos(int index) const {
    // The index counts in the roster's own order. One that is negative or past the end gives a
    // fresh Record instead of reading outside of the list.
    return index >= 0 && index < battle_.roster.size() ? battle_.roster.begin()[index] : Record{};
}

unsigned char NewBattleMessage::GetSelfCamp() const {
    const Record* hero = battle_.roster.find(heroId());
    // Until the hero's record has arrived, he counts as a member of the first camp.
    return hero ? hero->ucCamp : kCamp1;
}

std::vector<unsigned> NewBattleMessage::getSameCampFightIdsWithSort(unsigned char camp) const {
    return battle_.roster.getSameCampFightIdsWithSort(camp);
}

void NewBattleMessage::setAllBuliding(unsigned char bossType, unsigned id) {
    // There is one building per boss type, so a second id for the same type replaces the first.
    battle_.monsters.m_mapBuliding[bossType] = id;
}

unsigned NewBattleMessage::getBulidingByType(unsigned char bossType) const {
    const auto& buildings = battle_.monsters.m_mapBuliding;
    // Searching with find adds no entry for an unknown type; the answer is then 0, which stands
    // for no building.
    const auto found = buildings.find(bossType);
    return found == buildings.end() ? 0 : found->second;
}

void NewBattleMessage::processMessageFighterInfo(Message& message) {
    auto record = readRecord<Record>(message);
    if (!record) return;

    // Has to come before the record is stored and welcomed, so that both see the final boss type
    // and monster event.
    completeFromMonsterTables(*record);
    if (record->isPet()) {
        // Asks the roster before put below stores the pet; afterwards it would be found there and
        // never join the wave.
        if (!battle_.roster.find(record->idRole)) addPetToWave(*record);
        battle_.m_mapOwnerEudemons[record->idOwner].push_back(record->idRole);
    }
    // Has to be read before put replaces the record. Read later, it would equal the new talent,
    // and addCompanion would register none.
    const std::uint32_t talentBefore = getFighterInfoById(record->idRole).idBeautyTalent;
    battle_.roster.put(*record);
    welcomeFighter(*record);

    // On 3v3 maps the set-up runs again for each fighter record that arrives.
    if (isOn(k3v3Maps))
        setUp3v3();
    else if (record->isPlayer() && isOn(kinds(MAPTYPE_SCRIPTED_DUEL)))
        showScriptedDuellist(*record);
    addCompanion(*record, talentBefore);
}

void NewBattleMessage::completeFromMonsterTables(Record& record) const {
    const MonsterTables& monsters = battle_.monsters;
    // This step may change ucBossType, which is the key of the event lookup below, so the two
    // can't change places.
    if (const auto placed = monsters.m_mapMonsterInfo.find(record.idRole);
        placed != monsters.m_mapMonsterInfo.end())
        applyCityGuardRole(record, placed->second);
    // Events are found by boss type, not by monster id, and a record that is no monster keeps the
    // event it came with.
    if (const auto event = monsters.m_mapBossEvent.find(record.ucBossType);
        record.isMonster() && event != monsters.m_mapBossEvent.end())
        record.dwMonsterEvent = event->second;
}

// Players appear at once; the others are created with their block.
void NewBattleMessage::welcomeFighter(const Record& record) {
    if (record.isPlayer()) {
        // Decides whether the hero counts as alone, which the send methods use to hold back
        // reports that nobody would replay.
        if (record.idRole == heroId()) m_bIsSingle = record.ucMulti == 0;
        battle_.roster.PushBackPublicMagicFrom(record.idRole);
        createFighter(record);
        preloadNBAnimation(record, m_pFightAnis, true);
    } else if (record.isPet()) {
        battle_.roster.PushBackPublicMagicSelf(record.idRole, record.idOwner);
        preloadNBAnimation(record, m_pEudAnis, false);
        if (isOn(kMapsWherePetsEnterAtOnce)) createFighter(record);
    } else if (record.isMonster() && record.ucCutIndex == 0) {
        // Monsters with another cut index get no animations here.
        preloadNBAnimation(record, m_pMonsterAnis, false);
        m_pMonsterAnis.preloadSkill(record.idDeadMagic, false, m_bSmallMemory);
    }
}

void NewBattleMessage::processMessageMonsterTypeInfo(Message& message) {
    // Reading the command moves the stream on to the list that the handlers expect. An unlisted
    // command falls through and changes nothing.
    switch (static_cast<MonsterCommand>(message.readUShort())) {
        case MonsterCommand::Types:
            return processMessageMonsterType(message);
        case MonsterCommand::Places:
            return processMessageMonsterInfo(message);
        case MonsterCommand::Create:
            return processMessageCreateMonster(message);
    }
}

void NewBattleMessage::processMessageMonsterType(Message& message) {
    const auto types = readList<__ST_MONSTERTYPEINFO__>(message);
    if (!types) return;
    for (const __ST_MONSTERTYPEINFO__& type : *types) {
        // The first description of a type id stays; a repeated id doesn't replace it.
        battle_.monsters.m_mapMonsterType.try_emplace(type.idType, type);
        // Unlike the types, events are overwritten: if two types share a boss type, the later
        // event counts. Ordinary monsters and copy bosses, and types without an event, add
        // nothing.
        if (type.ucBossType > kCopyBoss && type.dwMonsterEvent != 0)
            battle_.monsters.m_mapBossEvent[type.ucBossType] = type.dwMonsterEvent;
    }
}

void NewBattleMessage::processMessageMonsterInfo(Message& message) {
    // These monsters are just entered in the roster; creating them is left to other steps.
    for (const Record& monster : readPlacedMonsters(message)) battle_.roster.put(monster);
}

// A monster that the roster doesn't list appears at once, and stays outside of the roster.
void NewBattleMessage::processMessageCreateMonster(Message& message) {
    for (const Record& monster : readPlacedMonsters(message)) {
        if (battle_.roster.find(monster.idRole))
            battle_.roster.put(monster);
        else
            createFighter(monster);
    }
}

// Stores all places, and returns the records of the monsters whose type is known.
std::vector<Record> NewBattleMessage::readPlacedMonsters(Message& message) {
    const auto places = readList<__ST_MONSTERINFO__>(message);
    if (!places) return {};

    MonsterTables& tables = battle_.monsters;
    std::vector<Record> monsters;
    for (const __ST_MONSTERINFO__& placed : *places) {
        // The place is kept even if its type is unknown, because completeFromMonsterTables and the
        // relief troops read this table by themselves.
        tables.m_mapMonsterInfo[placed.idRole] = placed;
        // A type that arrives later doesn't bring the skipped monster back. Of three places with
        // one unknown type, three are stored and two records are returned.
        if (const auto type = tables.m_mapMonsterType.find(placed.idType);
            type != tables.m_mapMonsterType.end())
            monsters.push_back(setPlayerInfo(placed, type->second));
    }
    return monsters;
}

void NewBattleMessage::processMessageMonsterAi(Message& message) {
    // The whole list is read before the first rule is stored, so a message that is cut short
    // stores none of them.
    if (const auto list = readList<__U_MONSTER_AI__>(message))
        for (const __U_MONSTER_AI__& ai : *list) CMonsterAi::getSingleton()->store(ai);
}

void NewBattleMessage::processMessageArenaAi(Message& message) {
    if (const auto list = readList<__U_ARENA_AI__>(message))
        for (const __U_ARENA_AI__& ai : *list) CArenaUserAi::getSingleton()->store(ai);
}

void NewBattleMessage::processMessageHeroAi(Message& message) {
    const auto list = readList<__U_ARENA_AI__>(message);
    if (!list) return;
    // An empty list is handed over as well, but then the button below isn't touched.
    CArenaUserAi::getSingleton()->setAutoFightAis(*list);

    BattleHeroFace* hud = battleHud();
    if (list->empty() || !hud) return;
    hud->setAutoAiBtnVisible(true);
    // The button is made visible first, and pressed for the player just on copy maps.
    if (AllAutoFight && isOn(kCopyMaps)) pressAutoFight(*hud);
}
