/*
 * Checks how the fields function of a struct turns it into message bytes and back. Entry and
 * Record list their members once, in the order they are sent, and that list serves both
 * makeMessage and readRecord. A message too short for the record gives an empty optional, except
 * that a field marked ifPresent may be missing and keeps its default.
 */
#include "Protocol/Fields.h"

#include "Protocol/ItemActions.h"
#include "support/Bytes.h"

#include <gtest/gtest.h>

namespace {

struct Entry {
    std::uint16_t id = 0;
    VLEngine::VLString name;
    static void fields(auto& r, const auto& field) { field(r.id, r.name); }
};

struct Record {
    bool flag = false;
    int level = 0;
    std::array<std::int16_t, 2> place{};
    std::vector<Entry> entries;
    std::uint8_t tail = 9;
    static void fields(auto& r, const auto& field) {
        field(r.flag, sentAs<std::uint8_t>(r.level), r.place, counted<std::int32_t>(r.entries, 2),
              ifPresent(r.tail));
    }
};

std::optional<Record> read(std::string_view hex) {
    auto message = test::messageFromHex(_MSG_ITEM, hex);
    return readRecord<Record>(message);
}

TEST(Fields, AreWrittenInTheWidthOfTheirTypes) {
    const Record record{true, 200, {-2, 3}, {{0x0102, "a"}}, 7};
    const auto message = makeMessage(ITEMACT_MOVE, record);
    EXPECT_EQ(message.getId(), 1009);
    EXPECT_EQ(test::hexOf(message), test::hex("1c00 01 c8 feff 0300 01000000 0201 0100 61 07"));
}

TEST(Fields, ALastFieldMayBeAbsentAndAListEndsAtItsMax) {
    // The count says 5, but reading stops at the 2 given to counted, and tail keeps its initial 9.
    const auto record = read("01 c8 feff 0300 05000000 0100 0000 0200 0100 62");
    ASSERT_TRUE(record);
    EXPECT_EQ(record->level, 200);
    EXPECT_EQ(record->place[0], -2);
    ASSERT_EQ(record->entries.size(), 2U);
    EXPECT_EQ(record->entries[1].name, "b");
    EXPECT_EQ(record->tail, 9);
}

TEST(Fields, ACutMessageOrANegativeCountGivesNoRecord) {
    // The third message breaks off inside the length of a name, and the fourth has the count -1.
    for (const char* hex : {"", "01 c8 feff", "01 c8 feff 0300 01000000 0100 05",
                            "01 c8 feff 0300 ffffffff 0100 0000 0100 0000"})
        EXPECT_FALSE(read(hex)) << hex;
}

}  // namespace
