/*
 * Checks the message buffer on its own, then the way received messages reach their handlers.
 * Messages are queued in VLMessageCenter and handed out when the director steps a frame, and each
 * Receiver notes its calls in a list that the test owns. The center is a singleton, so what one
 * test registers stays until the receiver removes it in its destructor, and the fallback stays set
 * after its test.
 */
#include "vlengine/VLDataTransStream.h"
#include "vlengine/VLMessageCenter.h"

#include "engine/Director.h"

#include <gtest/gtest.h>

#include <chrono>
#include <string>
#include <thread>
#include <vector>

using namespace VLEngine;

TEST(DataTransStream, FieldsAreReadBackInOrder) {
    VLDataTransStream message(1010);
    const VLString name = "你好";
    // More than 65,535 bytes, so a length of two bytes could not describe them.
    const std::vector<std::byte> data(70'000, std::byte{7});
    message.writeByte(-1).writeShort(-2).writeInt(-3).writeInt64(1LL << 40).writeString(name).writeData(data);
    message << std::uint16_t{60'000} << name;

    // Bytes are read without a sign, so -1 comes back as 255, while a short keeps its sign. In the
    // same way -3, read as unsigned, is 0xFFFFFFFD.
    EXPECT_EQ(message.readByte(), 255);
    EXPECT_EQ(message.readShort(), -2);
    EXPECT_EQ(message.readUInt(), 0xFFFFFFFDU);
    EXPECT_EQ(message.readInt64(), 1LL << 40);
    EXPECT_EQ(message.readString(), name);
    EXPECT_EQ(message.readData(), data);
    // Reading removes nothing from the message. Going back to this place lets a second reader get
    // the same fields.
    const std::size_t place = message.position();
    for (int reader = 0; reader < 2; ++reader) {
        std::uint16_t number = 0;
        VLString text;
        message >> number >> text;
        EXPECT_EQ(number, 60'000);
        EXPECT_EQ(text, name);
        EXPECT_FALSE(message.hasMore());
        message.setPosition(place);
    }
    EXPECT_FALSE(message.hasFailed());
}

TEST(DataTransStream, ReadingPastTheEndGivesNothing) {
    VLDataTransStream message(1);
    message.writeShort(500).writeByte(1);

    // The short written above is taken as the length of the string, and a single byte follows it.
    EXPECT_EQ(message.readString(), "");  // 500 bytes are not there
    EXPECT_TRUE(message.hasFailed());
    EXPECT_FALSE(message.hasMore());
    EXPECT_EQ(message.readByte(), 0);
    std::uint8_t kept = 42;
    // After a failure, this operator leaves its target as it was, while the read methods return
    // zero or an empty value.
    message >> kept;
    EXPECT_EQ(kept, 42);

    message.setPosition(0);
    EXPECT_FALSE(message.hasFailed());
    EXPECT_TRUE(message.canHold(3, 1));
    EXPECT_EQ(message.readUShort(), 500);
    // One byte is left after position 2, so two elements are too many. A negative count is refused
    // as well. The last pair asks for 4 times 2^30 bytes, which is 2^32 and would wrap to 0 in 32
    // bits, so the product needs a wider type.
    for (const auto& [count, each] : {std::pair(2, 1), std::pair(-1, 1), std::pair(1 << 30, 4)}) {
        message.setPosition(2);
        EXPECT_FALSE(message.canHold(count, each));
        EXPECT_TRUE(message.hasFailed());
    }
}

namespace {

using Calls = std::vector<std::string>;

struct Receiver : engine::Object {
    // Removes every registration of this object, so that the center does not call a receiver that
    // is gone.
    ~Receiver() override { VLMessageCenter::getSingleton()->unregistCommandForTarget(this); }

    void onMessage(VLDataTransStream& message) { calls->push_back(name + std::to_string(message.getId())); }
    // The handler ends its own object.
    void onLastMessage(VLDataTransStream& message) {
        *owner = nullptr;
        // Still uses members after the owner's reference was dropped. The center therefore has to
        // keep the receiver alive until the handler returns.
        onMessage(message);
    }

    void onSlowMessage(VLDataTransStream& message) {
        onMessage(message);
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    }

    Calls* calls = nullptr;
    std::string name;
    engine::Ref<Receiver>* owner = nullptr;
};

engine::Ref<Receiver> receiver(Calls& calls, const char* name) {
    engine::Ref<Receiver> made = engine::make<Receiver>();
    // Takes the new object out of the autorelease pool, so that it ends as soon as the last Ref is
    // cleared. The tests that end a receiver halfway depend on this.
    engine::drainAutoreleasePool();
    made->calls = &calls;
    made->name = name;
    return made;
}

// Outside the test because the fallback that writes to it stays in the singleton when the test is
// over.
Calls unhandled;

void deliver(std::initializer_list<std::uint16_t> ids) {
    // The messages only queue up here; the handlers run in the step below.
    for (const std::uint16_t id : ids) VLMessageCenter::getSingleton()->receive(VLDataTransStream(id));
    engine::director()->step(0);
}

// On a busy machine, a frame may not have time for more than one.
void deliverOneByOne(std::initializer_list<std::uint16_t> ids) {
    for (const std::uint16_t id : ids) deliver({id});
}

}  // namespace

TEST(MessageCenter, LastRegistrationWinsAndOutlivesTheFirst) {
    Calls calls;
    VLMessageCenter& center = *VLMessageCenter::getSingleton();
    unhandled.clear();
    center.setFallback(
        [](VLDataTransStream& message) { unhandled.push_back(std::to_string(message.getId())); });

    auto first = receiver(calls, "first ");
    const auto second = receiver(calls, "second ");
    center.registCommand(1, {first.get(), &Receiver::onMessage});
    center.registCommand(2, {first.get(), &Receiver::onMessage});
    center.registCommand(1, {second.get(), &Receiver::onMessage});
    deliverOneByOne({1, 2, 9});
    EXPECT_EQ(calls, (Calls{"second 1", "first 2"}));

    // This unregisters the first receiver. Command 1 already belongs to the second and stays,
    // while command 2 is left without a handler and goes to the fallback.
    first = nullptr;
    calls.clear();
    deliverOneByOne({1, 2});
    EXPECT_EQ(calls, (Calls{"second 1"}));
    EXPECT_EQ(unhandled, (Calls{"9", "2"}));
}

TEST(MessageCenter, HandlerMayEndItsOwnObject) {
    Calls calls;
    auto last = receiver(calls, "last ");
    last->owner = &last;
    VLMessageCenter::getSingleton()->registCommand(3, {last.get(), &Receiver::onLastMessage});
    // Both messages are queued before the first one runs. It ends the receiver, so the second no
    // longer finds it.
    deliver({3, 3});
    EXPECT_EQ(calls, (Calls{"last 3"}));
}

TEST(MessageCenter, SlowMessagesHoldUpNoFrameButWhatFollowsThem) {
    Calls calls;
    const auto slow = receiver(calls, "");
    VLMessageCenter& center = *VLMessageCenter::getSingleton();
    center.registCommand(4, {slow.get(), &Receiver::onSlowMessage});
    center.afterReceived([&] { calls.emplace_back("after"); });
    // Each message takes 20 ms, which uses up a frame, so one is handled and two wait. The
    // callback was added before the messages arrived, yet it runs only when they are done.
    deliver({4, 4, 4});
    EXPECT_EQ(calls, (Calls{"4"}));
    for (int frame = 0; frame < 4; ++frame) deliver({});
    EXPECT_EQ(calls, (Calls{"4", "4", "4", "after"}));
}
