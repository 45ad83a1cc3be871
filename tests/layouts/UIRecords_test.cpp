/*
 * Reads one file of sixteen hand-made records, one for each type number from 2 to 17, and compares
 * what readUIRecords returns with text. A table row holds the bytes that follow a record's common
 * part and the fields expected from them. The common part is checked through baseOf, the rest by a
 * visitor that joins the named fields. No lengths stand between the records, so a field read with
 * the wrong size spoils the records after it.
 */
#include "ScriptSupport/UIRecords.h"

#include "support/Bytes.h"
#include "support/Files.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

namespace {

// Lists the fields that have a name.
struct Describe {
    std::string& text;

    static std::string of(const VLEngine::VLString& value) { return value.str(); }
    static std::string of(int value) { return std::to_string(value); }
    template <class T>
    static std::string of(const std::vector<T>& list) {
        std::string items;
        for (const T& item : list) items += of(item) + ",";
        return items;
    }
    void operator()(const char* name, const auto& value) const {
        if (*name) text += " " + of(value);
    }
};

// The bytes are written by hand, since reader and writer would share a mistake in a list of fields.
TEST(UIRecords, EveryTypeIsReadFromLiteralBytes) {
    // Numbers have their low byte first and a text has its two-byte length in front: 0100 61 is
    // "a", and 07000100 is 0x00010007, or 65543. Bytes of 09 fill places whose value no expected
    // text shows.
    const struct {
        const char* body;
        const char* fields;
    } types[] = {
        {"0100 61 0100 62 01 0100 63 09090909 0100 64 0e00 0100 65", " a b 1 c d 14 e"},
        {"0100 61 01", " a 1"},
        {"00 01", " 1"},
        {"0100 61 0100 62 01 1400 0300 00 09090909 3200", " a b 1 20 3 0 50"},
        {"0100 0200 0300 0400 0500 02 0600 0700", " 1 2 3 4 5 6,7,"},
        {"01", " 1"},
        {"0100 61 0e00 0100 62", " a 14 b"},
        {"0909 02 0100 0200 01 0909 0909", " 1,2,"},
        {"09090909 02", " 2"},
        {"0300 01 0400", " 3 4,"},
        {"6400 0500", " 100 5"},
        {"01 0100 01 0200 01 0300 01 0400 02 0100 61 0100 62 0500 0909", " 1, 2, 3, 4, a,b, 5"},
        {"07000100", " 65543"},
        {"0100 61 0e00 0100 62", " a 14 b"},
        {"0100 61 01 04 0100 0200 0300 0400", " a 1 1,2,3,4,"},
        {"01 01 0100 61 01 0200", " 1 a, 2,"},
    };
    // The file starts with the number of records, 0x10 or 16, which must change with the table.
    std::string hex = "10";
    int type = 2;
    for (const auto& each : types)
        hex += fmt::format(
            "{0:02x} 2a000000 {0:02x} 0100 31 0100 30 f6ff 0200 0300 0400 05000000 0909 0909 0100 78 {1}",
            type++, each.body);
    const auto bytes = test::messageFromHex(0, hex);
    const test::TemporaryFolder folder;
    const std::string_view content(reinterpret_cast<const char*>(bytes.fields().data()),
                                   bytes.fields().size());
    VLEngine::VLInputStream file(folder.write("all.ui", content).c_str());

    const std::vector<UIRecord> records = readUIRecords(file);
    ASSERT_EQ(records.size(), std::size(types));
    for (std::size_t i = 0; i < records.size(); ++i) {
        const UIBaseType& base = baseOf(records[i]);
        // f6ff is 0xfff6, thus -10 as a signed 16-bit number. The kind rises by one from record to
        // record, so taking i away leaves 2.
        EXPECT_EQ(fmt::format("{} {} {} {} {} {} {} {} {}", base.id, base.kind - i, base.anchorX.str(),
                              base.anchorY.str(), base.x, base.y, base.width, base.height, base.parent),
                  "42 2 1 0 -10 2 3 4 5");
        std::string fields;
        std::visit([&](const auto& record) { record.fields(record, Describe{fields}); }, records[i]);
        EXPECT_EQ(fields, types[i].fields) << "type " << i + 2;
    }
}

}  // namespace
