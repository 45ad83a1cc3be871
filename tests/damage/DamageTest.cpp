/*
 * Builds the fighters, skills and battles for the damage tests and collects what the client sends.
 * A test starts a battle with newBattle, puts records into it with add, and deals a hit by hand
 * with hit, which returns the life lost along with the reports that were filled in. Outgoing
 * interactions gather in sent_, and the other sent functions each pick one command from there and
 * flatten its reports into plain lists.
 */
#include "damage/DamageTest.h"

#include "Data/LanguageTextParser.h"
#include "Scenes/GameCommonMsgRecive.h"

Record fighter(std::uint32_t id, std::uint32_t owner, std::uint8_t camp) {
    Record record;
    record.idRole = id;
    record.idOwner = owner;
    record.ucCamp = camp;
    record.nLookface = 111010;
    record.usPosX = camp == 1 ? 10 : 30;
    record.usPosY = 17;
    record.ucDir = camp == 1 ? kFacingRight : kFacingLeft;
    record.nMaxLife = record.nCurrLife = kFullLife;
    record.nAtk = 1000;
    record.nSkillAtk = 2000;
    record.nSpeed = 8;
    record.ucMulti = 1;
    return record;
}

Record knowing(Record fighter, std::vector<std::uint32_t> skills) {
    fighter.vecMagics = std::move(skills);
    return fighter;
}

stuMagictype basicAttack() {
    stuMagictype skill;
    skill.id = 101'001'001;
    skill.power = 1000;
    return skill;
}

stuMagictype skillAttack() {
    stuMagictype skill = basicAttack();
    // Only the id differs from the basic attack, and it makes the hit count with the skill attack:
    // 2000 instead of 1000.
    skill.id = 101'005'001;
    return skill;
}

void DamageTest::newBattle(std::uint32_t kind, std::uint32_t templateId) {
    enter(kind, templateId);
    // Changes a copy of the entered map's data and stores it before start(), so the battle begins
    // with these rates.
    MapInfo map = GameCommonMsgRecive::getSingleton()->getMapInfo();
    map.beautyDamageRate = 1500;
    map.beautyDamageScale = 2000;
    map.petAdvantage = 250;
    GameCommonMsgRecive::getSingleton()->setMapInfo(map);
    start();
    // Drops the messages collected from an earlier battle.
    sent_.clear();
}

NBRole& DamageTest::add(const Record& record) {
    // The record goes into the roster before the fighter is created from it.
    battle().state().roster.put(record);
    battle().createFighter(record);
    return role(record.idRole);
}

DamageTest::Outcome DamageTest::hit(NBRole& attacker, NBRole& target, stuMagictype skill) {
    // lifeLost first holds the life before the hit, and the life left is taken off afterwards:
    // 100000 - 99000 = 1000.
    Outcome outcome{.lifeLost = target.getCurLife(), .attack = {}, .kill = {}};
    attacker.setSkill(skill);
    battle().sendHurtInfo(&attacker, &target, false, ShowDamage, outcome.attack, outcome.kill);
    outcome.lifeLost -= target.getCurLife();
    return outcome;
}

void DamageTest::addRow(ENewTableType table, const std::string& row) {
    NewTableParser::getSingleton()->parse(table, TableRow(row));
}

void DamageTest::addSkillLike(std::uint32_t id, int type, int coolDown) {
    addRow(ENewTableType::MagicType, fmt::format("{}|技|{}|1|0|1000|0||0|{}|0|0|0|0", id, type, coolDown));
}

void DamageTest::addRows(TABLE table, std::string rows) {
    // The table parser reads scrambled files, so the rows are scrambled with the key from the
    // settings. This changes the text in place, which is why it is taken by value.
    scramble(rows, tableKey(LanguageTextParser::getSingleton()->settings()));
    TableParser::getSingleton()->parse(stage.folder().write("rows.ini", rows).c_str(), table);
}

const std::vector<DamageTest::Message>& DamageTest::sentInteractions() {
    // Adds what has gone out since the last call to the earlier messages, so the lists below can
    // be asked for repeatedly and in any order.
    std::ranges::move(takeSent(_MSG_INTERACT), std::back_inserter(sent_));
    return sent_;
}

std::vector<DamageTest::Message> DamageTest::sent(Interact command) {
    std::vector<Message> matching;
    // Works on copies, because reading the command moves the reading position. The matches are
    // returned positioned behind it, ready for their record to be read.
    for (Message message : sentInteractions())
        if (message.readUShort() == static_cast<std::uint16_t>(command)) matching.push_back(message);
    return matching;
}

std::vector<SentHit> DamageTest::sentHits() {
    std::vector<SentHit> hits;
    for (Message& message : sent(Interact::Attack)) {
        const auto report = readRecord<__stAttackInfo__>(message).value();
        // One report can name several targets; each becomes an entry of its own with the skill of
        // the report.
        for (const AttackTarget& entry : report.vecTargets)
            hits.push_back({entry.idRole, entry.value.joined(), entry.hitFlags, report.idMagic});
    }
    return hits;
}

std::vector<SentStatus> DamageTest::sentStatuses() {
    std::vector<SentStatus> statuses;
    for (Message& message : sent(Interact::ChangeStatus)) {
        const auto report = readRecord<StatusChanges>(message).value();
        for (const auto& change : report.changes)
            statuses.push_back({change.idStatus, change.nParam1, change.nParam2});
    }
    return statuses;
}

std::vector<std::uint32_t> DamageTest::sentKills() {
    std::vector<std::uint32_t> victims;
    for (Message& message : sent(Interact::Kill))
        std::ranges::copy(readRecord<__stKillInfo__>(message).value().vecVictims,
                          std::back_inserter(victims));
    return victims;
}
