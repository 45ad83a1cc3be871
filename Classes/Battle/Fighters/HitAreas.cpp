#include "Battle/Fighters/HitAreas.h"

namespace {

class WordReader {
public:
    explicit WordReader(std::span<const std::byte> bytes) : rest_(bytes) {}

    // Past the end it returns 0 and the reader has failed.
    std::int32_t getw() {
        constexpr std::size_t kWordSize = 4;
        if (rest_.size() < kWordSize) {
            hasFailed_ = true;
            return 0;
        }
        std::uint32_t word = 0;
        for (std::size_t i = 0; i < kWordSize; ++i)
            word |= std::to_integer<std::uint32_t>(rest_[i]) << (8 * i);
        rest_ = rest_.subspan(kWordSize);
        return static_cast<std::int32_t>(word);
    }
    bool hasFailed() const { return hasFailed_; }

    // Reads a count and then so many items, or as many as are complete.
    template <class Item>
    std::vector<Item> readList(Item (*readItem)(WordReader&)) {
        std::vector<Item> items;
        for (std::int32_t left = getw(); left > 0; --left) {
            Item item = readItem(*this);
            if (hasFailed_) break;
            items.push_back(std::move(item));
        }
        return items;
    }

private:
    std::span<const std::byte> rest_;
    bool hasFailed_ = false;
};

// Braced lists are evaluated from left to right, which is the order of the file.
__STU_AREA__ readArea(WordReader& file) {
    return {file.getw(), file.getw(), file.getw(), file.getw(), file.getw()};
}

__STU_FRAME__ readFrame(WordReader& file) {
    return {file.getw(), file.readList(readArea)};
}

std::pair<std::int32_t, std::vector<__STU_FRAME__>> readAnimation(WordReader& file) {
    return {file.getw(), file.readList(readFrame)};
}

}  // namespace

HitAreaTable readPlistArea(std::span<const std::byte> file) {
    HitAreaTable table;
    for (auto& [id, frames] : WordReader(file).readList(readAnimation)) table[id] = std::move(frames);
    return table;
}
