/*
 * Checks how C++ array members appear as fields in Lua. The fixture registers a Record class with
 * the field templates and gives scripts two records, so that tests can write from Lua and compare
 * in C++, and can see that one record's arrays are not mistaken for the other's.
 */
#include "ScriptFields.h"
#include "support/ScriptTest.h"

#include <gmock/gmock.h>

namespace {

using testing::HasSubstr;

struct Record {
    int odds[3] = {1, 2, 3};
    std::array<Point, 2> places;
    unsigned char bytes[3] = {5, 0, 7};
};

class ScriptFields : public test::ScriptTest {
protected:
    // Fields must be registered between the begin and end of their class module, and the class
    // before any record is given out. The records are already built when this body runs, since
    // members come before it.
    ScriptFields() {
        lua_State* state = scripts().luaState();
        tolua_usertype(state, "Record");
        tolua_beginmodule(state, nullptr);
        tolua_cclass(state, "Record", "Record", "", nullptr);
        tolua_beginmodule(state, "Record");
        scriptArray<&Record::odds>(state, "odds");
        // Elements that are objects need the Lua name of their type, which is also what an
        // assignment is checked against.
        scriptArray<&Record::places>(state, "places", "Point");
        scriptBytes<&Record::bytes>(state, "bytes");
        tolua_endmodule(state);
        tolua_endmodule(state);
        give("a", &a_, "Record");
        give("b", &b_, "Record");
    }
    Record a_;
    Record b_;
};

TEST_F(ScriptFields, ArraysAreReadAndWritten) {
    // Numbers follow the clamping rule: 3000000000 stops at 2147483647, and text that is no number
    // becomes 0. An element such as a.places[1] is a view into the record, so setting its x to 9
    // turns (7, 8) into (9, 8) in C++ as well.
    run(R"(
        a.odds[0] = 3000000000
        a.odds[1] = 'no number'
        local first, second = a.odds, b.odds
        assert(first[0] == 2147483647 and first[1] == 0 and first[2] == 3)
        assert(second[0] == 1)
        a.places[1] = Point(7, 8)
        a.places[1].x = 9)");
    EXPECT_EQ(a_.places[1], (Point{9, 8}));
    for (const auto& [script, error] :
         {std::pair{"return a.odds[3]", "array indexing out of range"},
          {"a.odds[-1] = 1", "array indexing out of range"},
          {"return a.odds.x", "invalid type in array indexing"},
          {"a.places[0] = nil", "invalid type in variable assignment"},
          {"a.places[0] = Size()", "invalid type in variable assignment"},
          {"return Record.odds[0]", "invalid 'self' in accessing variable 'odds'"}})
        EXPECT_THAT(errorOf(script), HasSubstr(error)) << script;
}

TEST_F(ScriptFields, BytesAreText) {
    // Reading stops at the first zero byte or at the end of the array, so {5, 0, 7} reads as one
    // character. Writing fills at most two of the three bytes and leaves the last alone, which is
    // why '1234' reads back as '12' followed by the old 7.
    run("assert(a.bytes == '\\5'); a.bytes = '1234'; assert(a.bytes == '12\\7'); a.bytes = 7; assert(a.bytes "
        "== '7')");
    EXPECT_EQ(a_.bytes[2], 7);
    EXPECT_THAT(errorOf("a.bytes = nil"), HasSubstr("invalid type in variable assignment"));
    EXPECT_THAT(errorOf("a.bytes = {}"), HasSubstr("invalid type in variable assignment"));
}

}  // namespace
