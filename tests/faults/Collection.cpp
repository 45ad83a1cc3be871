/*
 * Keeps specimens of messages, sorted by kind, as material for spoilt and misplaced messages.
 * Sound messages enter by their content, made-up ones by how much of them a handler has read, and
 * the vocabulary learns from the sound ones alone. A kind enters the map together with its first
 * entry, so no list is empty; any() and oneOfEachKind() rely on that.
 */
#include "faults/Collection.h"

#include "Protocol/MessageIds.h"

#include <algorithm>

namespace test {

namespace {

// Limits what addSound stores. Beyond it, new messages still teach the vocabulary, and known ones
// can still get a better layout.
constexpr std::size_t kMaxOfAKind = 100;

// Where a message holds its sub-command, in bytes: {2, 4} is two bytes wide and starts at offset
// 4.
struct SubCommandField {
    std::size_t width;
    std::size_t position = 0;
};

const std::map<int, SubCommandField> kSubCommands = {
    {_MSG_USERINFO, {2}},      {_MSG_ITEM, {2}},           {_MSG_SHOP, {2}},
    {_MSG_TRAINING, {2}},      {_MSG_MAGICINFO, {2}},      {_MSG_EUDEMONINFO, {2}},
    {_MSG_EUDEMON, {2}},       {_MSG_AUTOFINDROAD, {2}},   {_MSG_MATERIALMADE, {2}},
    {_MSG_CLIENTUI, {2}},      {_MSG_TRIBE, {2}},          {_MSG_MONEYTREE, {2}},
    {_MSG_INTERACT, {2}},      {_MSG_CALENDARACTION, {2}}, {_MSG_MONSTER_INFO, {2}},
    {_MSG_CALL_BOSS, {2}},     {_MSG_EUD_GENERAL, {2}},    {_MSG_FILE_CHECK, {2}},
    {_MSG_EXCHANGE_SHOP, {2}}, {_MSG_CONNECT_EX, {1}},     {_MSG_MAPDATA, {1}},
    {_MSG_EMBLEM_SHOP, {1}},   {_MSG_UPDATE, {1}},         {_MSG_VERSION_NOTES, {1}},
    {_MSG_TALK, {2, 4}},       {_MSG_ACTION, {2, 18}},
};

bool beginsWithSubCommand(int id) {
    return kSubCommands.contains(id) && kSubCommands.at(id).position == 0;
}

// Compares the fields alone, as callers pass the entries of a single kind, whose id already
// agrees.
auto findIn(auto& entries, const Message& message) {
    return std::ranges::find_if(entries, [&](const auto& entry) {
        return textOf(entry.message.fields()) == textOf(message.fields());
    });
}

}  // namespace

Kind kindOf(const Message& message) {
    const auto found = kSubCommands.find(message.getId());
    if (found == kSubCommands.end()) return {message.getId(), 0};
    // Reading moves the position, so it is done on a copy.
    Message copy = message;
    copy.setPosition(found->second.position);
    return {message.getId(), found->second.width == 1 ? copy.readByte() : copy.readUShort()};
}

std::vector<Message> blankMessages(std::uint16_t id) {
    std::vector<Message> messages;
    // Gives 256 messages if the sub-command comes first, otherwise a single blank one. Just the
    // first byte counts up; the second byte of a wider sub-command stays zero.
    for (int command = 0; command <= (beginsWithSubCommand(id) ? UINT8_MAX : 0); ++command) {
        std::vector<std::byte> fields(kPadding);
        fields[0] = static_cast<std::byte>(command);
        messages.emplace_back(id, std::move(fields));
    }
    return messages;
}

void Collection::addSound(const Message& message, const Layout& layout) {
    Specimen specimen(message, layout);
    // The key and the port of a login differ from run to run.
    if (message.getId() != _MSG_LOGINBACK && message.getId() != _MSG_UPDATE) vocabulary_.learn(specimen);

    std::vector<Entry>& entries = kinds_[kindOf(message)];
    const auto known = findIn(entries, message);
    if (known == entries.end()) {
        if (entries.size() < kMaxOfAKind) entries.push_back({message, std::move(specimen)});
    } else if (known->specimen.fields.size() < specimen.fields.size()) {
        known->specimen = std::move(specimen);
    }
}

void Collection::addMadeUp(const Message& message, const Layout& layout) {
    constexpr std::size_t kMaxFields = 120;
    constexpr std::size_t kMaxBytes = 1000;
    // A single number may be no more than the sub-command, so at least two must have been read.
    if (layout.numbers.size() < 2 || layout.numbers.size() > kMaxFields ||
        message.fields().size() > kMaxBytes)
        return;
    const Kind kind = kindOf(message);
    // Any number may stand in the middle of a record, where no table tells a sub-command from nonsense.
    if (kSubCommands.contains(kind.first) && !beginsWithSubCommand(kind.first)) return;

    Specimen specimen(message, layout);
    // Cut off, so that a closing run of bytes counts neither in the comparison nor in the message
    // stored, which is rebuilt from the remaining fields.
    if (specimen.fields.back().type == Specimen::Field::Bytes) specimen.fields.pop_back();
    std::vector<Entry>& entries = kinds_[kind];
    const auto isShorter = [&](const Entry& entry) {
        return entry.specimen.fields.size() < specimen.fields.size();
    };
    // With entries of 3 and 5 fields, one of 6 is added, but another of 5 is not. An empty list
    // takes the first that comes.
    if (std::ranges::all_of(entries, isShorter)) entries.push_back({specimen.message(), specimen});
}

// The pointer leads into a list that grows, so use it before anything is added to the collection.
const Specimen* Collection::find(const Message& message) const {
    const auto kind = kinds_.find(kindOf(message));
    if (kind == kinds_.end()) return nullptr;
    const auto entry = findIn(kind->second, message);
    return entry == kind->second.end() ? nullptr : &entry->specimen;
}

// The result follows the order of the map, by id and then sub-command, not the order of the ids
// given.
std::vector<Kind> Collection::kinds(const std::vector<int>& ids) const {
    std::vector<Kind> found;
    for (const auto& [kind, entries] : kinds_)
        if (ids.empty() || std::ranges::count(ids, kind.first) > 0) found.push_back(kind);
    return found;
}

const Specimen& Collection::any(const Kind& kind, Endurance& chance) const {
    // Throws for a kind that is not in the collection, so pass one that kinds() has returned.
    const std::vector<Entry>& entries = kinds_.at(kind);
    return entries[chance.below(entries.size())].specimen;
}

std::vector<Message> Collection::oneOfEachKind() const {
    std::vector<Message> messages;
    for (const auto& [kind, entries] : kinds_) messages.push_back(entries.front().message);
    return messages;
}

}  // namespace test
