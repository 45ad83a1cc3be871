#pragma once

#include "VLNode.h"

#include <cstdint>
#include <cstring>
#include <optional>
#include <span>
#include <type_traits>

// What layouts and scripts attach to widgets (VLNode::setScriptContent): the text of a script that a click
// runs, or one of these records. A server can attach anything to anything, so a record is read only when its
// size fits.

// On fields for typed text: how far the scene goes up while the player types, in design units.
struct EditRaise {
    std::uint8_t raises = 0;
    std::uint8_t unused[3]{};
    std::int32_t height = 0;
};

// On boxes with pages: the layout for further ones.
struct ItemReference {
    std::int32_t folder = 0;
    std::int32_t file = 0;
};

template <class Record>
void setScriptRecord(VLEngine::VLNode& node, const Record& record) {
    static_assert(std::is_trivially_copyable_v<Record>);
    node.setScriptContent(std::as_bytes(std::span(&record, 1)));
}

template <class Record>
std::optional<Record> scriptRecord(const VLEngine::VLNode& node) {
    static_assert(std::is_trivially_copyable_v<Record>);
    const auto content = node.getScriptContent();
    if (content.size() != sizeof(Record)) return std::nullopt;
    Record record;
    std::memcpy(&record, content.data(), sizeof(Record));
    return record;
}
