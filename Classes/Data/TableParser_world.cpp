/*
 * Reads the rows on help pages, shops, dungeons and events, along with face icons and foot effect
 * offsets. Most getters pass a key and a column array to getRecord, while the two for icons and
 * offsets take single columns from the row's text. The event table is also scanned as a whole to
 * pick a running event at random. parseForGoods works the other way round: it goes through a file
 * once and fills the lists of goods in content_.
 */
#include "Data/TableFile.h"
#include "Data/TableParser.h"
#include "DesignUnits.h"
#include "Protocol/IdRange.h"
#include "engine/Clock.h"

#include <algorithm>
#include <cstdlib>

namespace {

constexpr Column<stuHelp> kHelpColumns[] = {
    {0, into<&stuHelp::id>},        {1, into<&stuHelp::text>},      {2, into<&stuHelp::photoid>},
    {3, into<&stuHelp::name>},      {4, into<&stuHelp::max_level>}, {5, into<&stuHelp::title>},
    {6, into<&stuHelp::sub_title>}, {7, into<&stuHelp::show_type>},
};

constexpr Column<stuGoods> kGoodsColumns[] = {
    {0, into<&stuGoods::id>},
    {1, into<&stuGoods::type>},
    {2, into<&stuGoods::itemtype>},
    {3, into<&stuGoods::position>},
};

constexpr Column<stuSpecialGoods> kSpecialGoodsColumns[] = {
    {0, into<&stuSpecialGoods::id>},          {1, into<&stuSpecialGoods::type>},
    {2, into<&stuSpecialGoods::itemtype_id>}, {3, into<&stuSpecialGoods::position>},
    {4, into<&stuSpecialGoods::cost>},
};

constexpr Column<stuInstanceTemplate> kInstanceTemplateColumns[] = {
    {0, into<&stuInstanceTemplate::id>},
    {1, into<&stuInstanceTemplate::type>},
    {2, into<&stuInstanceTemplate::nGroup>},
    {3, into<&stuInstanceTemplate::name>},
};

// Used both for a lookup by key and for the scan in getAnniversaryGalaRandKey, so the two see the
// same times for an event.
constexpr Column<stuAnniversaryGala> kAnniversaryGalaColumns[] = {
    {0, into<&stuAnniversaryGala::id>},
    {1, into<&stuAnniversaryGala::start_time>},
    {2, into<&stuAnniversaryGala::end_time>},
    {3, into<&stuAnniversaryGala::image>},
};

}  // namespace

stuHelp TableParser::getHelp(unsigned key) const {
    return getRecord(key, TABLE::help, kHelpColumns);
}

stuGoods TableParser::getGoods(unsigned key) const {
    return getRecord(key, TABLE::u_goods_new, kGoodsColumns);
}

stuSpecialGoods TableParser::getSpecialGoods(int key) const {
    return getRecord(key, TABLE::special_goods, kSpecialGoodsColumns);
}

stuInstanceTemplate TableParser::getInstanceTemplate(unsigned key) const {
    return getRecord(key, TABLE::instance_template, kInstanceTemplateColumns);
}

stuAnniversaryGala TableParser::getAnniversaryGalaByKey(int key) const {
    return getRecord(key, TABLE::anniversary_gala, kAnniversaryGalaColumns);
}

unsigned TableParser::getFaceiconByKey(unsigned key) const {
    const std::string_view row = valueOfTable(key, TABLE::faceicon);
    // A key without a row serves as its own icon number, so the table needs rows just for the
    // exceptions.
    return row.empty() ? key : TableRow(row).number(1);
}

engine::Point TableParser::getFootEffectOffsetByKey(int key) const {
    const TableRow row(valueOfTable(key, TABLE::foot_effect_offset));
    // Columns 1 and 2 hold the offset in design units. Each axis has its own scale: an offset of
    // 10 and 20 at scales 2 and 1.5 gives 20 and 30.
    return {fromColumn<float>(row[1]) * uiScale().x, fromColumn<float>(row[2]) * uiScale().y};
}

int TableParser::getAnniversaryGalaRandKey() const {
    // The clock is read once, before the loop, so that every event is compared with the same
    // moment.
    const auto now = static_cast<unsigned>(engine::currentSeconds());
    std::vector<int> current;
    for (const auto& [key, text] : rows(TABLE::anniversary_gala)) {
        const auto event = readRecord(TableRow(text), kAnniversaryGalaColumns);
        // Both bounds are exclusive: an event from 100 to 200 counts from second 101 to second
        // 199.
        if (event.start_time < now && now < event.end_time) current.push_back(key);
    }
    // The number is drawn even without an event, so that the generator's sequence does not depend on the
    // table.
    const auto drawn = static_cast<std::size_t>(std::rand());
    // With no running event the result is 0. Leaving here also keeps the remainder below from
    // dividing by zero.
    if (current.empty()) return 0;
    // Sorting makes the choice depend on the drawn number and the keys alone, not on the order in
    // which rows gives them. With three keys, a drawn 7 picks index 1.
    std::ranges::sort(current);
    return current[drawn % current.size()];
}

// Appends to the lists without clearing them, so a second call would add the goods again.
void TableParser::parseForGoods(const char* path) {
    enum Currency { kMoney = 1, kEmoney = 2 };
    static constexpr IdRange kMoneyKeys{30'001, 40'000};
    static constexpr IdRange kEmoneyKeys{40'001, 50'000};
    forEachRow(readTableFile(path), [this](const TableRow& row) {
        const int key = row.number(0);
        const int currency = row.number(1);
        // The currency and the key range must agree. A row "30005|1|700" adds 700 to moneyGoods,
        // while "30005|2|700" is skipped.
        if (currency == kMoney && kMoneyKeys.contains(key)) content_.moneyGoods.push_back(row.number(2));
        if (currency == kEmoney && kEmoneyKeys.contains(key)) content_.emoneyGoods.push_back(row.number(2));
    });
}
