/*
 * Turns a message into a list of fields, changes some of them at random and writes the result back
 * as a message with the same id. The Specimen constructor cuts the bytes up by a Layout, and
 * message() is its inverse. Vocabulary gathers the wide numbers and the texts of the specimens it
 * is shown, so that spoil() can put a value from one message into another. Spoiler does the
 * changes on spoil()'s own copy of the specimen. The random choices come from the Endurance that
 * the caller hands in.
 */
#include "faults/Specimen.h"

#include <algorithm>
#include <cstring>
#include <span>

namespace test {

namespace {

using Field = Specimen::Field;

// Pieces of formats, mark-up, paths and broken UTF-8.
constexpr const char* kOddTexts[] = {
    "%s%s%n%d", "%999999999d", "{}{0}",       "*",          "*9",
    "_",        "*@(",         "*@(1,2,3,4)", "#(",         "#(0,0)",
    "#99",      "*官网+",      "|",           ",",          "-",
    "$",        "\n",          "../../x",     "2147483647", "-2147483648",
    "-1",       "\xff\xfe",    "\xe4\xb8",    "\U0001F600", "99999999999999999999"};

// The vector must already be sorted, as lower_bound searches by halves. A value that occurs in
// many messages still takes a single place.
template <class T>
void addOnce(std::vector<T>& sorted, const T& value) {
    const auto place = std::ranges::lower_bound(sorted, value);
    if (place == sorted.end() || *place != value) sorted.insert(place, value);
}

class Spoiler {
public:
    Spoiler(const Vocabulary& vocabulary, Endurance& chance) : vocabulary_(vocabulary), chance_(chance) {}

    void change(Field& field) {
        if (field.type == Field::Number) field.number = oddNumber(field);
        if (field.type == Field::Text) field.bytes = oddText(field.bytes);
        // An empty run has no byte to pick, so it stays as it is.
        if (field.type == Field::Bytes && !field.bytes.empty()) {
            const std::size_t place = chance_.below(field.bytes.size());
            field.bytes[place] = static_cast<char>(chance_.bits());
        }
    }

    // Takes a small number for the count of all that follows it, and repeats that.
    void lengthenList(std::vector<Field>& fields) {
        constexpr std::size_t kMaxFields = 4000;
        constexpr std::size_t kCounts[] = {2, 7, 20, 127, 255};
        std::vector<std::size_t> counts;
        // The last field is left out because nothing follows it; so the list below has at least
        // one entry.
        for (std::size_t i = 0; i + 1 < fields.size(); ++i)
            if (fields[i].width == 1 && fields[i].number > 0) counts.push_back(i);
        if (counts.empty()) return;

        const std::size_t place = chance_.oneIn(2) ? counts.front() : chance_.oneOf(counts);
        // This has to be a copy: the insertions below may move the vector's storage, and they
        // should repeat the original entries, not the grown list.
        const std::vector list(fields.begin() + static_cast<long>(place) + 1, fields.end());
        const std::uint64_t count = fields[place].number;
        const std::size_t wanted = chance_.oneOf(kCounts);
        // With a count of 2 and 7 wanted, the count goes to 4 and 6 and stops, as 8 would be too
        // many; the list then stands there three times, its copies' first ids raised by 2 and by
        // 4. As 255 is the most that is wanted, a grown count still fits its single byte.
        for (std::uint64_t step = 1; fields[place].number + count <= wanted && fields.size() < kMaxFields;
             ++step) {
            fields[place].number += count;
            // A list's entries mostly begin with their ids, which should differ.
            const std::size_t first = fields.size();
            fields.insert(fields.end(), list.begin(), list.end());
            fields[first].number += step * count;
        }
    }

private:
    // The result may be wider than the field, since message() writes the lowest bytes alone. For
    // one byte the extremes are 0, 127, 128 and 255, the last cut from all ones.
    std::uint64_t oddNumber(const Field& field) {
        const std::uint64_t sign = std::uint64_t{1} << (8 * field.width - 1);
        const std::uint64_t extremes[] = {0, sign - 1, sign, ~std::uint64_t{0}};
        switch (chance_.below(8)) {
            case 0:
                return chance_.below(12);
            case 1:
                // Moves the number by -2 to 2; below zero it wraps round to a huge one.
                return field.number + chance_.below(5) - 2;
            case 2:
                // Gives a power of two that fits the field, from 1 up to the sign bit.
                return sign >> chance_.below(8 * field.width);
            case 3:
            case 4:
                return field.width >= 4 ? vocabulary_.anyNumber(chance_) : chance_.below(300);
            default:
                return chance_.oneOf(extremes);
        }
    }

    std::string oddText(std::string text) {
        // The place may also be the very end, so that an insertion can append.
        const std::size_t place = chance_.below(text.size() + 1);
        switch (chance_.below(8)) {
            case 0:
                return "";
            case 1:
                return text.substr(0, place);
            case 2:
                return vocabulary_.anyText(chance_);
            case 3:
                return chance_.oneOf(kOddTexts);
            case 4:
                // The piece must not be empty, or longText() would never end; an empty text is
                // therefore replaced by an odd one.
                return longText(chance_.oneIn(2) && !text.empty() ? text : chance_.oneOf(kOddTexts));
            case 5:
                return text.insert(place, 1, '\0');
            default:
                return text.insert(place, chance_.oneOf(kOddTexts));
        }
    }

    std::string longText(const std::string& piece) {
        const std::size_t size = chance_.oneIn(20) ? VLEngine::FieldBuffer::kLongestText : 600;
        std::string text;
        while (text.size() < size) text += piece;
        return text;
    }

    const Vocabulary& vocabulary_;
    Endurance& chance_;
};

}  // namespace

// Fields are read without gaps from the start, and the first position that the layout doesn't know
// ends the walk. The layout must belong to this very message, because its positions and sizes are
// used as they are.
Specimen::Specimen(const Message& message, const Layout& layout)
    : id(static_cast<std::uint16_t>(message.getId())) {
    const std::string_view bytes = textOf(message.fields());
    std::size_t position = 0;
    while (layout.numbers.contains(position)) {
        Field field{.type = Field::Number, .width = layout.numbers.at(position)};
        std::memcpy(&field.number, &bytes[position], field.width);
        position += field.width;
        // A two-byte number followed by a run of just that many bytes is the length of a text. The
        // bytes 3, 0, a, b, c with a number at 0 and a run of 3 at 2 become the one text "abc".
        // Its length isn't kept, so a changed text gets a fitting one from writeText().
        if (field.width == 2 && layout.runs.contains(position) && layout.runs.at(position) == field.number) {
            field = {.type = Field::Text, .bytes = std::string(bytes.substr(position, field.number))};
            position += field.bytes.size();
        }
        fields.push_back(std::move(field));
    }
    if (position < bytes.size()) fields.push_back({.bytes = std::string(bytes.substr(position))});
}

Message Specimen::message() const {
    VLEngine::FieldBuffer buffer;
    for (const Field& field : fields) {
        if (field.type == Field::Text)
            buffer.writeText(field.bytes);
        else if (field.type == Field::Number)
            buffer.writeBytes(std::as_bytes(std::span(&field.number, 1)).first(field.width));
        else
            buffer.writeBytes(std::as_bytes(std::span(field.bytes)));
    }
    return {id, {buffer.bytes().begin(), buffer.bytes().end()}};
}

void Vocabulary::learn(const Specimen& specimen) {
    for (const Field& field : specimen.fields) {
        if (field.type == Field::Text) addOnce(texts_, field.bytes);
        // Texts and plain bytes have width 0 and don't pass.
        if (field.width >= 4) addOnce(numbers_, field.number);
    }
}

Message cutShort(const Message& message, Endurance& chance) {
    if (message.fields().empty()) return message;
    // At least the last byte is lost, and possibly all of them.
    const auto kept = message.fields().first(chance.below(message.fields().size()));
    return {static_cast<std::uint16_t>(message.getId()), {kept.begin(), kept.end()}};
}

Message spoil(Specimen specimen, const Vocabulary& vocabulary, Endurance& chance) {
    std::vector<Field>& fields = specimen.fields;
    if (fields.empty()) return specimen.message();
    if (chance.oneIn(5)) return cutShort(specimen.message(), chance);

    Spoiler spoiler(vocabulary, chance);
    // Nine fields get one to four changes, though the same field may be hit twice.
    for (std::size_t changes = 1 + chance.below(1 + fields.size() / 3); changes > 0; --changes)
        spoiler.change(fields[chance.below(fields.size())]);
    // The count is chosen after the changes, so it may be one that they have altered.
    if (chance.oneIn(10)) spoiler.lengthenList(fields);
    // A count that has grown finds more entries here.
    if (chance.oneIn(2)) fields.push_back({.bytes = std::string(kPadding, '\0')});
    return specimen.message();
}

}  // namespace test
