#pragma once

#include "faults/Specimen.h"

#include <utility>

namespace test {

// A message id, and its sub-command or 0.
using Kind = std::pair<int, int>;
Kind kindOf(const Message& message);

// Returns each possible sub-command of the message, with nothing but zeros behind it.
std::vector<Message> blankMessages(std::uint16_t id);

// The messages that the faulty server knows, by their kind.
class Collection {
public:
    // Adds a message that a sound server sends. For one that is known, it keeps the more detailed layout.
    void addSound(const Message& message, const Layout& layout = {});
    // Keeps a made-up message only if its handler has read more fields than in any other of its kind. So the
    // collection comes to hold what the sample server never sends.
    void addMadeUp(const Message& message, const Layout& layout);

    // Null for a message that is not in the collection.
    const Specimen* find(const Message& message) const;
    // Lists the kinds of these messages, or without ids all kinds.
    std::vector<Kind> kinds(const std::vector<int>& ids = {}) const;
    const Specimen& any(const Kind& kind, Endurance& chance) const;
    std::vector<Message> oneOfEachKind() const;
    const Vocabulary& vocabulary() const { return vocabulary_; }

private:
    struct Entry {
        Message message;
        Specimen specimen;
    };

    std::map<Kind, std::vector<Entry>> kinds_;
    Vocabulary vocabulary_;
};

}  // namespace test
