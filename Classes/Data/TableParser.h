#pragma once

#include "Data/BattleRecords.h"
#include "Data/ItemRecords.h"
#include "Data/SkillRecords.h"
#include "Data/TableColumn.h"
#include "Data/TreasureRecords.h"
#include "Data/WorldRecords.h"
#include "engine/Geometry.h"
#include "engine/Singleton.h"

#include <array>
#include <cstdint>
#include <deque>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

// Tables whose rows are kept as text, each named after its file.
enum class TABLE : unsigned {
    itemtype = 0,
    magic_study = 2,
    tally = 3,
    formula_type = 5,
    special_goods = 6,
    u_treasure_formula = 7,
    u_treasure_effect = 8,
    instance_template = 9,
    u_goods_new = 10,
    u_eudemon_levexp = 11,
    help = 13,
    u_equip_gem = 15,
    u_monstermagic = 16,
    mibao_formula = 17,
    mibao_effect = 18,
    u_mountsequip = 19,
    magic_fightEx = 20,
    u_itemtype_attr_range = 21,
    u_item_equip_suit = 22,
    magic_fightEx_PP = 24,
    treasure_formula_sky = 25,
    treasure_effect_sky = 26,
    u_monstertype_combo = 27,
    u_equipment_star = 28,
    u_equip_addition = 29,
    u_smeltmaterial_type = 30,
    u_magiccard_qualityup = 31,
    u_magiccard_levelup = 32,
    u_batchopentype_type = 33,
    u_magiccard_elements = 34,
    u_magictypeEx = 35,
    u_treasure_formula_holy = 36,
    u_treasure_effect_holy = 37,
    anniversary_gala = 38,
    export_item_type = 39,
    magic_fight_dynExpand = 40,
    faceicon = 41,
    magic_fight_stage = 43,
    foot_effect_offset = 44,
};

// The numbers of the game: items, skills, treasures, shops and more, from the files in "common/table/". A
// getter gives a copy of a row as a record, with zeros and empty texts for a key that its table lacks.
class TableParser : public engine::Object,
                    public engine::Singleton<TableParser, engine::SingletonGroup::Data> {
public:
    // Loads all tables at the first use, and again at the first use after purgeSingleton(). The object stays
    // where it is until the program ends, since fighters and scripts keep pointers to it and into it.
    static TableParser* getSingleton();
    static void purgeSingleton();

    // The text of a row; empty when the table has none for the key.
    std::string_view valueOfTable(int key, TABLE table) const;

    // Adds the rows of a table file; a later row replaces an earlier one with its key.
    void parse(const char* path, TABLE table);

    // Items and equipment
    stuItemtype getItemInfoByKey(unsigned itemType) const;
    stuTally getTallyByKey(int key) const;
    BaoShuxing getBOS(unsigned key) const;
    stuEquipmentStar getEquipmentStarByKey(int key) const;
    stuEquipAddition getEquipAdditionByKey(int key) const;
    stuSuit getSuitKey(unsigned key) const;
    stuAttrRange getMountsAttrRangeByKey(unsigned key) const;
    stuMountsEquip getMountsEquipInfoByKey(unsigned key) const;
    stuSmeltmaterial getSmeltmaterialByKey(unsigned key) const;
    bool isBatchOpenType(unsigned key) const;
    bool isExportItemTypeByKey(unsigned itemType) const;

    // Skills, fights and pets
    stuMagictype getMagicTypeByKey(int skill) const;
    stuMagicStudy getMagicStudyByKey(int key) const;
    stuFightCost getFightCostByKey(int key) const;
    stuFightCost getFightCostPvPByKey(int key) const;
    stuMonsterComboMagic getMonsterComboMagic(int key) const;
    stuMonsterMagic getMonsterMagic(unsigned key) const;
    stuMagicDynExpand getMagicDynExpandByKey(int key) const;
    stuMagicFightStage getMagicFightStageByKey(int key) const;
    stuEudMagicInfo getEudMagicInfoByKey(int key) const;
    stuEudLevExp getEudLevExp(unsigned key) const;

    // Treasures, crafting and magic cards
    stuTreasureFormula getTreasureFormula(int key) const;
    stuTreasureEffect getTreasureEffect(int key) const;
    stuTianBaoFormula getTianBaoFormula(int key) const;
    stuTianBaoEffect getTianBaoEffect(int key) const;
    stuMysticalFormula getMysticalFormulaByKey(int key) const;
    stuMysticalEffect getMysticalEffectByKey(int key) const;
    stuShengBaoFormula getShengBaoFormulaByKey(int key) const;
    stuShengBaoEffect getShengBaoEffectByKey(int key) const;
    stuFormulaType getFormulaTypeByKey(unsigned key) const;
    // The key is 10,000 times the quality, plus the star.
    stuMagiccardQualityup getMagiccardQualityupByKey(int key) const;
    stuMagiccardLevelup getMagiccardLevelupByKey(int key) const;
    // The key is 10,000 times the element, plus the star.
    stuMagiccardElements getMagiccardElementsByKey(int key) const;
    // The display name of an attribute; empty for an unknown one. Sky treasures are variant 1.
    static VLEngine::VLString getAttrNameByIndex(int index, int variant);

    // Help pages, shops, dungeons, looks and events
    stuHelp getHelp(unsigned key) const;
    stuGoods getGoods(unsigned key) const;
    stuSpecialGoods getSpecialGoods(int key) const;
    stuInstanceTemplate getInstanceTemplate(unsigned key) const;
    // The key itself when it has no icon of its own.
    unsigned getFaceiconByKey(unsigned key) const;
    engine::Point getFootEffectOffsetByKey(int key) const;
    stuAnniversaryGala getAnniversaryGalaByKey(int key) const;
    // One of the events that are on now, or 0.
    int getAnniversaryGalaRandKey() const;
    // Item types that the shops sell for game money and for premium money.
    const std::vector<unsigned>& getMoneyGoods() const { return content_.moneyGoods; }
    const std::vector<unsigned>& getEmoneyGoods() const { return content_.emoneyGoods; }

    // Battles
    stuHurtForFight* getHurtForFight() { return &content_.hurtForFight; }
    // For animation a when c is 0, else for the pair of c and b. Zeros when there is none.
    __stuAniAreaShift__ getAniAreaShiftByKey(unsigned a, unsigned b, unsigned c) const;
    // The entry itself: what a fight changes in it stays. Null when there is none.
    __U_ARENA_AI__* getArenaAiByKey(unsigned id);

    // A setting of the scripts; "0" when there is none.
    const char* getLuacfgByKey(const char* name) const;

    // Digests of the data files that the game server wants to check, and the message that reports them.
    const std::vector<std::string>& getMD5Info() const { return content_.digests; }
    void sendCheckMD5Info() const;

private:
    using RawTable = std::unordered_map<int, std::string_view>;

    struct ArenaAi {
        __U_ARENA_AI__ entry;
        bool inTable = false;
    };

    void load();
    void parseForMagiccardQualityup(const char* path);
    void parseForMagiccardElements(const char* path);
    void parseForHurt(const char* path);
    void parseForGoods(const char* path);
    void parseForAniAreaShift(const char* path);
    void parseForArenaAi(const char* path);
    void parseForLuacfg(const char* path);
    void parseCheckFile();

    template <class KeyOf>
    void addRows(TABLE table, const char* path, KeyOf keyOf);

    const RawTable& rows(TABLE table) const { return content_.tables[static_cast<std::size_t>(table)]; }
    RawTable& rows(TABLE table) { return content_.tables[static_cast<std::size_t>(table)]; }

    template <class Record, std::size_t Count>
    Record getRecord(int key, TABLE table, const Column<Record> (&columns)[Count]) const {
        return readRecord(TableRow(valueOfTable(key, table)), columns);
    }

    // All that load() replaces.
    struct Content {
        std::deque<std::string> texts;  // the rows of the tables point into these
        std::array<RawTable, 45> tables;
        stuHurtForFight hurtForFight;
        std::vector<unsigned> moneyGoods;
        std::vector<unsigned> emoneyGoods;
        std::unordered_map<std::string, __stuAniAreaShift__> aniAreaShifts;
        std::unordered_map<std::string, std::string> luacfg;
        std::vector<std::string> digests;
    };

    bool isLoaded_ = false;
    Content content_;
    // Never emptied, since fights point at its entries.
    std::unordered_map<unsigned, ArenaAi> arenaAis_;
};
