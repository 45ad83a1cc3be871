/*
 * Turns an XML layout into the binary list of UI records. The builder walks the elements depth
 * first, copies the empty record whose name matches the element, and fills its fields from the
 * attributes of the same names. Parents therefore come before their children in the list. An error
 * doesn't stop the walk: a later one replaces an earlier one, and the last is returned beside the
 * bytes.
 */
#include "FileKinds.h"
#include "ScriptSupport/UIRecords.h"

#include <fmt/format.h>
#include <pugixml.hpp>

#include <algorithm>
#include <set>
#include <string>
#include <vector>

using VLEngine::VLString;

namespace {

constexpr std::size_t kMaxItems = 255;

// Elements without an id get one from here on: nobody asks for them.
constexpr int kFirstFreeId = 10001;

// Takes a field's value from the attribute of its name.
struct AttributeReader {
    const pugi::xml_node& element;
    std::vector<std::string>& known;

    template <class T>
    void operator()(const char* name, T& value) const {
        // A field without a name can't be set from a layout and keeps its value.
        if (!*name) return;
        // Noted even if the attribute is absent, since fill() needs the names that the record has,
        // not those in use.
        known.emplace_back(name);
        if (const pugi::xml_attribute attribute = element.attribute(name)) parse(attribute.value(), value);
    }

    static void parse(const VLString& text, VLString& value) { value = text; }
    template <class T>
    static void parse(const VLString& text, T& value) {
        value = static_cast<T>(text.toInt());
    }
    template <class T>
    static void parse(const VLString& text, std::vector<T>& list) {
        // "3,4" adds two items, each read by the overload for the list's item type.
        for (const auto& [index, item] : text.split(",")) parse(item, list.emplace_back());
    }
};

class LayoutBuilder {
public:
    void add(const pugi::xml_node& element, int parent) {
        const auto type = std::ranges::find_if(emptyUIRecords(), [&](const UIRecord& record) {
            return std::visit(
                [&](const auto& fields) { return std::string_view(fields.kName) == element.name(); }, record);
        });
        if (type == emptyUIRecords().end()) {
            error = fmt::format("<{}> is no widget", element.name());
            return;
        }
        // The recursion below can move the vector's storage, so this reference must not be used
        // after it; the id is copied for that reason.
        UIRecord& record = records.emplace_back(*type);
        int id = 0;
        std::visit([&](auto& fields) { id = fill(fields, element, parent); }, record);
        if (!ids_.insert(id).second) error = fmt::format("there are two widgets {}", id);
        for (const pugi::xml_node& child : element.children()) add(child, id);
    }

    std::vector<UIRecord> records;
    std::string error;

private:
    template <class Record>
    int fill(Record& record, const pugi::xml_node& element, int parent) {
        // Set before the attributes are read, so that one of them can replace it. The number is
        // used up either way: after an element with its own id, the next free one is 10002.
        record.id = nextId_++;
        record.parent = parent;
        std::vector<std::string> known;
        forEachField(record, AttributeReader{element, known});
        // An attribute that no field asked for, such as a misspelt one, is an error rather than
        // silently lost.
        for (const pugi::xml_attribute& attribute : element.attributes())
            if (std::ranges::find(known, attribute.name()) == known.end())
                error = fmt::format("<{}> has no {}", element.name(), attribute.name());
        return record.id;
    }

    std::set<int> ids_;
    int nextId_ = kFirstFreeId;
};

}  // namespace

// A layout is an element for each widget, within that of its parent. Attributes are the fields of
// UIRecords.h; what is left out is 0 or empty. Lists are separated by commas.
Built buildLayout(std::string_view source, const TextMap&) {
    pugi::xml_document document;
    const pugi::xml_parse_result parsed = document.load_buffer(source.data(), source.size());
    if (!parsed) return {"", parsed.description()};
    LayoutBuilder layout;
    layout.add(document.document_element(), 0);
    if (layout.records.size() > kMaxItems) layout.error = "too many widgets";
    VLEngine::VLOutputStream file;
    writeUIRecords(layout.records, file);
    const auto bytes = file.bytes();
    return {std::string(reinterpret_cast<const char*>(bytes.data()), bytes.size()), layout.error};
}
