/*
 * Puts a hero on a drill ground and supplies what tests of fighters need around him. The
 * constructor enters a copy map, and a test may call enter() again for another kind of battle.
 * player(), pet() and monster() only make records, all finished by with(); a fighter exists once
 * add() gets the record. addSkill() and addRows() feed the game's tables, and watch() lets time
 * run until a fighter has finished moving.
 */
#include "FighterTest.h"

#include "Data/LanguageTextParser.h"
#include "Data/NewTableParser.h"
#include "Scenes/MapFunctions.h"
#include "Scenes/MapLayer.h"
#include "engine/Director.h"
#include "engine/Renderer.h"

#include <fmt/format.h>

namespace {

constexpr std::uint32_t kDrillGround = 1003;

__stPlayFighterInfo__ with(__stPlayFighterInfo__ record, int column, const Details& details) {
    record.usPosX = static_cast<std::uint16_t>(column);
    record.usPosY = static_cast<std::uint16_t>(details.row);
    record.ucDir = details.direction;
    // Without a camp in the details the record keeps the one it came with; the other details
    // replace its values even when they are left at their defaults.
    record.ucCamp = details.camp.value_or(record.ucCamp);
    record.vecMagics = details.skills;
    record.nIdentity = details.identity;
    record.ucBossType = details.bossType;
    record.dwMonsterAI = details.ai;
    return record;
}

}  // namespace

FighterTest::FighterTest() {
    mapFile = kDrillGround;
    enter(MAPTYPE_COPYMAP);
}

void FighterTest::enter(std::uint32_t kind) {
    BattleBench::enter(kind);
    Record record = with(heroRecord(), kHeroColumn, {.direction = kFacingRight, .skills = {kWhirl}});
    record.ucMulti = kind == MAPTYPE_COPYMAP ? 0 : 1;
    add(record);
    start();
    // One frame runs after the start, before the test goes on.
    wait(kFrame);
}

stuMagictype FighterTest::skill(unsigned id) {
    return TableParser::getSingleton()->getMagicTypeByKey(static_cast<int>(id));
}

FighterTest::Record FighterTest::player(int column, const Details& details) {
    // All three kinds share one counter, raised before use, so a player never gets the hero's own
    // id.
    return with(playerRecord(kHeroId + ++lastId_, 1), column, details);
}

FighterTest::Record FighterTest::pet(int column, const Details& details) {
    return with(petRecord(heroRecord(), kPetId + ++lastId_), column, details);
}

FighterTest::Record FighterTest::monster(int column, const Details& details) {
    return with(monsterRecord(kMonsterId + ++lastId_), column, details);
}

std::vector<NBRole*> FighterTest::clones() {
    std::vector<NBRole*> found;
    for (const auto& element : getMapLayer()->arrayOfElement()->getVector())
        if (auto* role = dynamic_cast<NBRole*>(element.get()); role && role->getID() == 0)
            found.push_back(role);
    return found;
}

engine::Point FighterTest::placeOf(int column, int row) {
    // A cell is 40 wide and high: column 7, row 20 is at (280, 800).
    return engine::Point{static_cast<float>(column), static_cast<float>(row)} * 40;
}

void FighterTest::addSkill(unsigned id, const SkillColumns& columns) {
    NewTableParser* tables = NewTableParser::getSingleton();
    // 101007001 is type 101007 at level 1. The fight table goes by the type, the magic table by
    // the full id.
    const unsigned type = id / 1000;
    tables->parse(ENewTableType::MagicForFight, TableRow(fmt::format("{}|{}", type, columns.fight)));
    tables->parse(
        ENewTableType::MagicType,
        TableRow(fmt::format("{}|skill|{}|{}|0|{}|0||0|{}|0|0|{}|{}", id, type, id % 1000, columns.power,
                             columns.coolDown, columns.extraValue, columns.toolDeathSkill)));
}

void FighterTest::addRows(TABLE table, std::string rows) {
    // The parser expects scrambled files, so the rows are scrambled in place, in this function's
    // own copy.
    scramble(rows, tableKey(LanguageTextParser::getSingleton()->settings()));
    TableParser::getSingleton()->parse(stage.folder().write("rows.ini", rows).c_str(), table);
}

// Going left is noted frame by frame: a fighter who goes 3 to the right and 1 back has moved by 2
// and still went left. Height doesn't count while he lies. The time limit turns an endless action
// into a failed test.
FighterTest::Way FighterTest::watch(NBRole& role) {
    constexpr float kTimeout = 20;
    const engine::Point start = role.getPosition();
    const float ground = role.getGroundPos().y;
    Way way;
    while (role.getActionCount() > 0 && way.seconds < kTimeout) {
        if (role.getCurrentAction()->getTag() != TagLying)
            way.top = std::max(way.top, ground - role.getPosition().y);
        const float x = role.getPosition().x;
        wait(kFrame);
        way.seconds += kFrame;
        way.wentLeft |= role.getPosition().x < x;
    }
    EXPECT_LT(way.seconds, kTimeout) << "the fighter hangs";
    way.moved = role.getPosition() - start;
    return way;
}
