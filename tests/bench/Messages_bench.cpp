/*
 * Times the reading of one message of ten fields through VLDataTransStream's operators against
 * plain memory copies. message() writes the fields once, and both readers then go over the same
 * bytes again and again. The order of fields in message(), readChecked and readUnchecked has to
 * agree, as nothing in the bytes tells one field from another.
 */
#include "Compare.h"

#include "vlengine/VLDataTransStream.h"

#include <cstdint>
#include <cstring>

namespace {

using namespace VLEngine;

constexpr int kReadings = 1000;

struct Player {
    std::uint32_t id;
    std::int16_t x, y;
    std::uint8_t direction, flags;
    VLString name;
    std::int32_t life, mana;
    std::int64_t money;
    VLString title;
};

VLDataTransStream message() {
    VLDataTransStream written(1014);
    written.writeInt(1'000'001).writeShort(1200).writeShort(480).writeByte(3).writeByte(0x41);
    written.writeString("你好世界").writeInt(5000).writeInt(800).writeInt64(1LL << 40).writeString("勇士");
    return written;
}

Player readChecked(VLDataTransStream& message) {
    // The stream is shared by all readings, so each has to go back to the start.
    message.setPosition(0);
    Player player;
    message >> player.id >> player.x >> player.y >> player.direction >> player.flags >> player.name >>
        player.life >> player.mana >> player.money >> player.title;
    return player;
}

template <class T>
void copy(const std::byte*& from, T& to) {
    // memcpy works at any alignment, which matters because the strings before a field can have any
    // length.
    std::memcpy(&to, from, sizeof to);
    from += sizeof to;
}

// Chosen over the template for strings: a length of two bytes comes first, then that many bytes of
// text.
void copy(const std::byte*& from, VLString& to) {
    std::uint16_t length;
    copy(from, length);
    to = std::string_view(reinterpret_cast<const char*>(from), length);
    from += length;
}

// Knows no end of the data, so the pointer must lead to a whole message.
Player readUnchecked(const std::byte* from) {
    Player player;
    copy(from, player.id);
    copy(from, player.x);
    copy(from, player.y);
    copy(from, player.direction);
    copy(from, player.flags);
    copy(from, player.name);
    copy(from, player.life);
    copy(from, player.mana);
    copy(from, player.money);
    copy(from, player.title);
    return player;
}

void repeat(auto read) {
    for (int i = 0; i < kReadings; ++i) {
        Player player = read();
        // Without this the compiler could drop a reading whose result nobody uses.
        benchmark::DoNotOptimize(player);
    }
}

void readTenFields(benchmark::State& state) {
    VLDataTransStream read = message();
    bench::compare(
        state, [&] { repeat([&] { return readChecked(read); }); },
        [&] { repeat([&] { return readUnchecked(read.fields().data()); }); }, 3);
}
BENCHMARK(readTenFields)->UseManualTime();

}  // namespace
