/*
 * Checks the rules at the border between Lua and native code: how numbers are converted, which
 * arguments are refused, who keeps values and objects alive, and how messages and callbacks reach
 * scripts. LuaData hands a message to the function registered for its slot, while LuaReCall is a
 * mailbox that carries ids and text and calls back whoever waits. Both are singletons, so a test
 * sees the same state from Lua and from C++.
 */
#include "Core/LuaData.h"
#include "Core/LuaReCall.h"
#include "VLButton.h"
#include "VLLabel.h"
#include "VLSlider.h"
#include "engine/Array.h"
#include "engine/Dictionary.h"
#include "support/ScriptTest.h"

#include <gmock/gmock.h>

#include <cstddef>
#include <new>

namespace {

using testing::HasSubstr;
using VLEngine::VLDataTransStream;

class ScriptApi : public test::ScriptTest {};

TEST_F(ScriptApi, NumbersAreCutAndClamped) {
    // Each case lists the input, the signed result and the unsigned one. Fractions are cut toward
    // zero, values out of range stop at the nearest limit, and NaN becomes 0. The constructors of
    // small types wrap instead: 300 - 256 gives 44 for a color part and byte(257) gives 1, yet
    // assigning -3 to a color field stops at 0.
    run(R"(
        local box = LuaReCall:getSingleton()
        for _, case in ipairs{{3000000000, 2147483647, 3000000000}, {-1, -1, 0}, {-2.5, -2, 0}, {3.9, 3, 3},
                              {5e20, 2147483647, 4294967295}, {0/0, 0, 0}} do
            box:setnID(case[1])
            box:setuID(case[1])
            assert(box:getnID() == case[2], box:getnID())
            assert(box:getuID() == case[3], box:getuID())
        end
        local color = Color(1, 2, 300)
        assert(color.b == 44 and color.a == 255)
        color.r = -3
        assert(color.r == 0)
        assert(byte(257):value() == 1 and ushort(65537):value() == 1 and uint(3000000000):value() == 3000000000))");
}

TEST_F(ScriptApi, ArgumentsAreChecked) {
    run("box = LuaReCall:getSingleton()");
    struct Case {
        const char* script;
        const char* error;
    };
    // The calls with a dot pass no self, or a wrong one, and must fail before the native method
    // runs. The last two cases show that a field holding a value takes neither nil nor a value of
    // another type.
    for (const Case& test :
         {Case{"box:setnID('a')", "error in function 'setnID'"},
          {"box:setnID(1, 2)", "error in function 'setnID'"},
          {"box:setnID(nil)", "error in function 'setnID'"},
          {"LuaReCall.getSingleton()", "error in function 'getSingleton'"},
          {"LuaReCall.getnID(nil)", "invalid 'self' in function 'getnID'"},
          {"LuaReCall.getnID(Point())", "error in function 'getnID'"},
          {"LuaData:getSingleton():luaSetSelectorOnRecvData(nil, 1)", "'nil'; 'function' expected"},
          {"LuaData:getSingleton():luaSetSelectorOnRecvData(5, 1)", "'function' expected"},
          {"Rect().origin = nil", "invalid type in variable assignment"},
          {"Rect().origin = Size()", "invalid type in variable assignment"}})
        EXPECT_THAT(errorOf(test.script), HasSubstr(test.error)) << test.script;
}

// The sanitizer finds those that end without their destructor, or twice.
TEST_F(ScriptApi, ValuesOwnedByScriptsEndWithThem) {
    // The text has 34 * 4 = 136 characters, too long for the usual small buffer inside a string
    // object, so a missed destructor leaks memory that can be noticed.
    run(R"(
        local box = LuaReCall:getSingleton()
        box:setText(string.rep('long enough for memory of its own ', 4))
        for i = 1, 500 do
            local text, point, number = box:getText(), Point(i, 2), uint(i)
            assert(#text:value() == 136 and point.x == i and VLString('a'):value() == 'a')
        end
        collectgarbage())");
}

// As scripts do that move something in every frame.
TEST_F(ScriptApi, ShortLivedValuesDoNotPileUp) {
    // Each Point is garbage at once. The peak is taken inside the loop, since a figure read only
    // at the end could miss a pile that had just been collected.
    run(R"(
        kilobytes = 0
        for i = 1, 300000 do
            Point(i, i)
            kilobytes = math.max(kilobytes, collectgarbage('count'))
        end)");
    EXPECT_LT(number("kilobytes"), 7000);
}

TEST_F(ScriptApi, APartKeepsTheWholeAlive) {
    // Reading whole.size gives a view into the Rect and not a copy, as the width written through
    // it shows. The view therefore has to keep the Rect alive. Two collections are run because Lua
    // finalizes a userdata in one cycle and frees its memory in a later one.
    run(R"(
        local whole = Rect(1, 2, 3, 4)
        whole.size.width = 30
        assert(whole.size.width == 30)
        local size, name = whole.size, TableParser:getSingleton():getItemInfoByKey(1).name
        whole = nil
        collectgarbage()
        collectgarbage()
        assert(size.height == 4 and name:value() == ''))");
}

// Objects come and go by the thousand, and the next one may lie where a script still sees the old one.
TEST_F(ScriptApi, NewObjectIsNotTakenForTheOldOneAtItsAddress) {
    alignas(std::max_align_t) std::byte place[256];
    static_assert(sizeof(engine::Array) <= sizeof(place) && sizeof(engine::Dictionary) <= sizeof(place));
    auto* old = new (place) engine::Array();
    give("old", old, "Array");
    run("kept = old; assert(kept:count() == 0)");
    // Ending the object by hand leaves its memory in place, so the next one is certain to get the
    // same address.
    old->~Array();
    EXPECT_THAT(errorOf("kept:count()"), HasSubstr("invalid 'self' in function 'count'"));

    auto* fresh = new (place) engine::Dictionary();
    give("fresh", fresh, "Dictionary");
    // The new object must be known as a Dictionary, which offers scripts no count method. The old
    // variable must stay invalid although its address is in use again.
    EXPECT_THAT(errorOf("fresh:count()"), HasSubstr("attempt to call method 'count'"));
    EXPECT_THAT(errorOf("kept:count()"), HasSubstr("invalid 'self' in function 'count'"));
    fresh->~Dictionary();
}

TEST_F(ScriptApi, NodesAreCastOnlyToWhatTheyAre) {
    engine::Array nodes;
    nodes.add(VLEngine::VLButton::button());
    nodes.add(VLEngine::VLLabel::labelWithStringFont("text", "宋体", 30));
    nodes.add(engine::Array::array());
    nodes.add(engine::make<VLEngine::VLSlider>());  // scripts know its class, but not as a node
    give("nodes", &nodes, "Array");
    // Positions start at 0, and one outside the array gives nil. An object of a class that scripts
    // do not see as a node arrives as the nearest base they know. The cast goes by the real class:
    // the label at 1 comes back with label methods such as getText but without setTitle, and the
    // slider at 3 stays a VLNode.
    run(R"(
        assert(nodes:count() == 4 and nodes:objectAt(4) == nil and nodes:objectAt(-1) == nil)
        assert(tolua.type(nodes:objectAt(1)) == 'VLNode' and tolua.type(nodes:objectAt(2)) == 'Object')
        assert(tolua.type(VLTypeCast:castNodeToButton(nodes:objectAt(0))) == 'VLButton')
        VLTypeCast:castNodeToButton(nodes:objectAt(1)):setIsVisible(false)
        assert(VLTypeCast:castNodeToButton(nodes:objectAt(1)):getText() == 'text')
        assert(tolua.type(VLTypeCast:castNodeToButton(nodes:objectAt(3))) == 'VLNode')
        assert(VLTypeCast:castNodeToButton(nil) == nil))");
    EXPECT_THAT(errorOf("VLTypeCast:castNodeToButton(nodes:objectAt(1)):setTitle('a')"),
                HasSubstr("attempt to call method 'setTitle'"));
    // With a dot instead of a colon the node lands in the place of self, and the call is refused.
    EXPECT_THAT(errorOf("VLTypeCast.castNodeToButton(nodes:objectAt(0))"),
                HasSubstr("error in function 'castNodeToButton'"));
}

TEST_F(ScriptApi, MessageIsReadInItsSlotOnly) {
    // The second function for the VIP slot replaces the first, whose error would otherwise end the
    // test. Inside it another message is delivered to a different slot, and afterwards the outer
    // message must be the current one again, with its read position kept: the byte was read before
    // the inner delivery and the text after it.
    run(R"(
        slots = LuaData:getSingleton()
        slots:luaSetSelectorOnRecvData(function() error('replaced') end, LuaData_USERINFO_VIP_INFO)
        slots:luaSetSelectorOnRecvData(function()
            local message = slots:getDataTransStream()
            id, small = message:getId(), message:readByte()
            slots:setDataTransStream(LuaData_QUERY_CURRENCY_INFO, other)
            text = slots:getDataTransStream():readString():value()
            missing = message:readInt()
            failed = message:hasFailed()
        end, LuaData_USERINFO_VIP_INFO)
        slots:luaSetSelectorOnRecvData(function()
            inner = slots:getDataTransStream():getId()
        end, LuaData_QUERY_CURRENCY_INFO))");
    const engine::Ref<VLDataTransStream> other = engine::make<VLDataTransStream>();
    give("other", other.get(), "VLDataTransStream");

    VLDataTransStream message(1032);
    // The script reads 200 as an unsigned byte and then the text. Nothing is left for readInt,
    // which gives 0 and marks the message as failed.
    message.writeByte(200).writeString("贵宾");
    LuaData::getSingleton()->setDataTransStream(LuaData_USERINFO_VIP_INFO, &message);
    LuaData::getSingleton()->setDataTransStream(LuaData_USERINFO_GOODNESS, &message);  // nobody waits for it

    run("assert(id == 1032 and small == 200 and text == '贵宾' and missing == 0 and failed and inner == -1)"
        "assert(slots:getDataTransStream() == nil)");
    // The message lives on the stack, so a reference kept by a slot would outlast it.
    EXPECT_EQ(message.retainCount(), 1u);
}

// Scripts and library pass each other ids in the mailbox, which no message may replace between two frames.
TEST_F(ScriptApi, OnlyAScriptThatWaitsForOtherMessagesFindsTheirIdInTheMailbox) {
    // Without a function in the LuaData_NULL slot the mailbox keeps its 7. Once one is registered
    // there, it finds 1303.
    VLDataTransStream message(1303);
    LuaReCall::getSingleton()->setuID(7);
    LuaData::getSingleton()->offer(message);
    EXPECT_EQ(LuaReCall::getSingleton()->getuID(), 7U);

    run(R"(
        LuaData:getSingleton():luaSetSelectorOnRecvData(function()
            id = LuaReCall:getSingleton():getuID()
        end, LuaData_NULL))");
    LuaData::getSingleton()->offer(message);
    EXPECT_EQ(number("id"), 1303);
}

TEST_F(ScriptApi, PurgedSlotsLetTheirFunctionsGo) {
    // The handler destroys the singleton that is calling it. The weak table then shows whether any
    // slot still holds the function.
    run(R"(
        weak = setmetatable({}, {__mode = 'k'})
        local function handler() LuaData:purgeSingleton() end
        weak[handler] = true
        LuaData:getSingleton():luaSetSelectorOnRecvData(handler, LuaData_NULL))");
    VLDataTransStream message(1);
    LuaData::getSingleton()->setDataTransStream(LuaData_NULL, &message);
    EXPECT_FALSE(LuaData::hasSingleton());
    run("collectgarbage(); assert(next(weak) == nil)");
}

// Counts its answers and calls the mailbox again from within the callback. That inner call must
// find nobody waiting, or the two would call each other without end.
struct Asker : engine::Object {
    void onAnswer(LuaReCall* box) {
        ++answers;
        name = box->getText();
        box->reCall();  // clears the mailbox before its next question
    }
    int answers = 0;
    VLEngine::VLString name;
};

TEST_F(ScriptApi, MailboxCallsBackOnce) {
    Asker asker;
    LuaReCall* box = LuaReCall::getSingleton();
    box->setReturnSelector({&asker, &Asker::onAnswer});
    run("fired = 0  function fire() fired = fired + 1 end");
    // A native listener and a script function wait side by side. The first reCall serves both and
    // forgets them, so neither the nested call nor the script's second one reaches them again.
    box->luasetSelector(handlerOf("fire"));

    run("local box = LuaReCall:getSingleton(); box:setText('关羽'); box:reCall(); box:reCall()");
    EXPECT_EQ(asker.answers, 1);
    EXPECT_EQ(asker.name, "关羽");
    EXPECT_EQ(number("fired"), 1);

    run("local box = LuaReCall:getSingleton(); box:setText(); assert(box:getszText() == '')");
}

TEST_F(ScriptApi, MailboxKeepsWhoWaitsUntilItIsFiredOrReplaced) {
    LuaReCall* box = LuaReCall::getSingleton();
    // Draining the pool leaves the mailbox as the only owner of the Asker, so the weak reference
    // tells exactly when the mailbox lets go.
    const auto ask = [&] {
        const engine::Weak<Asker> asker = engine::make<Asker>();
        box->setReturnSelector({asker.get(), &Asker::onAnswer});
        engine::drainAutoreleasePool();
        return asker;
    };
    const auto first = ask();
    EXPECT_TRUE(first);
    const auto second = ask();
    EXPECT_FALSE(first);
    EXPECT_TRUE(second);
    box->reCall();
    EXPECT_FALSE(second);
}

}  // namespace
