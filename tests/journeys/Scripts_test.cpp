/*
 * Calls the functions bound for scripts with odd numbers and odd native objects, in town and in a
 * battle, and checks that the game goes on. The native values are created first, then the script
 * that defines the table Odd is loaded, and only then can the values be put into it. Functions
 * that would end something are held back for one last script. The names that were never reached
 * form the result.
 */
#include "Chat/Channels.h"
#include "Core/SceneFunctions.h"
#include "Items/ItemProcessor.h"
#include "Protocol/ChatRecords.h"
#include "Roles/RoleAndBagNode.h"
#include "Roles/RoleInfoNode.h"
#include "ScriptGlue.h"
#include "support/Fighting.h"
#include "support/Journey.h"
#include "support/OddArguments.h"

namespace {

using namespace test;

constexpr int kArin = 1'000'001;

// Values of the types that no bound function makes.
struct NativeValues {
    engine::Ref<VLDataTransStream> message = engine::make<VLDataTransStream>();
    // Must be declared before view, whose initializer uses it.
    engine::Ref<RoleAndBagNode> panel = RoleAndBagNode::newRoleAndBagNode({});
    engine::Ref<RoleInfoNode> view = RoleInfoNode::newRoleInfoNode(kArin, panel.get());
    __SRV_MSG_INFO__ chatRecord;
    stPackageOpenFlag packageFlags;
    std::vector<VLString> texts;
    ChatType channel{};
    SPE attribute = -1;
    unsigned number = ~0U;
    float seconds = -1;
    NodeSelector nodeSelector = nullptr;
    ObjectSelector objectSelector = nullptr;

    // Scripts get bare pointers to these members, so this object has to outlive every call that
    // may use them.
    void giveToScripts() {
        const std::pair<const char*, void*> values[] = {{"VLDataTransStream", message.get()},
                                                        {"RoleAndBagNode", panel.get()},
                                                        {"RoleInfoNode", view.get()},
                                                        {"SRV_MSG_INFO", &chatRecord},
                                                        {"stPackageOpenFlag", &packageFlags},
                                                        {"vector<VLString>", &texts},
                                                        {"ChatType", &channel},
                                                        {"SPE", &attribute},
                                                        {"uint", &number},
                                                        {"TimeStep", &seconds},
                                                        {"NodeSelector", &nodeSelector},
                                                        {"ObjectSelector", &objectSelector}};
        lua_State* state = engine::scripts()->luaState();
        lua_getglobal(state, "Odd");
        lua_getfield(state, -1, "given");
        for (const auto& [type, value] : values) {
            tolua_pushusertype(state, value, type);
            // Stores the value in the table "given" and takes it off the stack, so the table is on
            // top again for the next round. The final pop removes that table and Odd.
            lua_setfield(state, -2, type);
        }
        lua_pop(state, 2);
    }
};

// Whatever a script passes, at worst it gets an error. The sanitizers see the rest.
class OddArguments : public Journey {
protected:
    OddArguments() {
        for (const char* provoked : {"missing ", "stack traceback:", "was cut short"}) tolerate(provoked);
        player.logIn();
    }

    // Returns the names of the functions that no call has reached.
    std::string callEverything() {
        NativeValues values;
        player.script(loadOddArguments());
        values.giveToScripts();
        // Calls to functions that end something are only collected in the loop, because the check
        // for being in the game would fail after them.
        std::string last = "Odd.callAll(1)";
        for (const std::string& number : kOddNumbers) {
            player.script("Odd.callAll(" + number + ")");
            player.tap(Point{480, 320});
            EXPECT_TRUE(isInGame()) << number;
            last += " Odd.callThoseThatEnd(" + number + ")";
        }
        player.script(last);
        return player.script("return Odd.unreached()");
    }
};

TEST_F(OddArguments, HarmNothingInTown) {
    // Without a battle there is no manager or fighter to call on, so only their functions may be
    // left over.
    EXPECT_THAT(callEverything(), testing::MatchesRegex("((NBManager|NBRole)\\.\\w+ ?)*"));
}

TEST_F(OddArguments, HarmNothingInABattle) {
    askForBattle(player, {"副本", "初战"});
    waitForFight(player);
    // In a battle those objects exist too, and nothing may remain unreached.
    EXPECT_EQ(callEverything(), "");
}

}  // namespace
