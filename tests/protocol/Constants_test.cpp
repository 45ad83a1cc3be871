/*
 * Checks that a map belongs to a set by one of its kind bits or by its template id, and that Lua
 * scripts see some protocol constants while others stay nil.
 */
#include "Protocol/MapSet.h"
#include "support/ScriptTest.h"

namespace {

TEST(MapSet, HoldsAMapByAnyOfItsKindBitsOrByItsTemplate) {
    constexpr MapSet kMaps = kinds(MAPTYPE_ARENA | MAPTYPE_LIVE_DUEL) | templates(MAPNEWTYPEID_LOOT) |
                             templates(MAPNEWTYPEID_PET_SINGLES);
    // Of these two bits only 256 is in the set, since 16 alone is refused below.
    EXPECT_TRUE(kMaps.contains(256 + 16, 0));
    EXPECT_TRUE(kMaps.contains(0, 9001000));
    EXPECT_TRUE(kMaps.contains(0, 10000204));
    EXPECT_FALSE(kMaps.contains(16, 10000205));
    EXPECT_FALSE(kMaps.contains(0, 0));
}

using ProtocolConstants = test::ScriptTest;

TEST_F(ProtocolConstants, ScriptsSeeTheirOwnAndNotThoseOfTheNativeCode) {
    run(R"(
        assert(_MSG_CALENDARACTION == 2402 and USERINFO_CURREMCY3LIMIT == 119 and USERATTRIB_INVALID == -1)
        assert(MAPTYPE_YIQIDQFIELD_MAP == 2147483648 and MAPNEWTYPEID_LOOT == 9001000)
        assert(_MSG_INTERACT == nil and MAPTYPE_CAMP_WAR == nil and USERINFO_OFFLINE == nil)
    )");
}

}  // namespace
