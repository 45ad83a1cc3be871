#pragma once

#include "support/Endurance.h"
#include "vlengine/VLDataTransStream.h"

#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace test {

using Message = VLEngine::VLDataTransStream;

// So many zeros are enough for any record whose lists are empty.
constexpr std::size_t kPadding = 400;

inline std::string_view textOf(std::span<const std::byte> bytes) {
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

// What a handler has read of a message: the size of each number and of each run of bytes, by its position.
struct Layout {
    std::map<std::size_t, std::size_t> numbers;
    std::map<std::size_t, std::size_t> runs;
};

// A message that is taken apart into its fields, so that each can be changed by itself.
struct Specimen {
    struct Field {
        enum Type { Number, Text, Bytes };
        Type type = Bytes;
        std::size_t width = 0;  // of a number
        std::uint64_t number = 0;
        std::string bytes{};
    };

    // What the layout doesn't cover becomes one last field of plain bytes.
    explicit Specimen(const Message& message, const Layout& layout = {});
    Message message() const;
    bool hasLayout() const { return fields.empty() || fields.back().type != Field::Bytes; }

    std::uint16_t id;
    std::vector<Field> fields;
};

// Values that mean something to the game, such as the ids of items, skills and fighters.
class Vocabulary {
public:
    void learn(const Specimen& specimen);
    std::uint64_t anyNumber(Endurance& chance) const { return chance.oneOf(numbers_); }
    std::string anyText(Endurance& chance) const { return chance.oneOf(texts_); }

private:
    std::vector<std::uint64_t> numbers_{0};
    std::vector<std::string> texts_{""};
};

Message cutShort(const Message& message, Endurance& chance);
// Returns the message cut short, or with a few fields changed to extreme or misplaced values.
Message spoil(Specimen specimen, const Vocabulary& vocabulary, Endurance& chance);

}  // namespace test
