#pragma once

#include "engine/Ref.h"

#include <map>
#include <string>
#include <string_view>
#include <variant>

namespace engine {

// What a property list holds: texts and further dictionaries, by name.
class Dictionary : public Object {
public:
    using Value = std::variant<std::string, Ref<Dictionary>>;

    static Dictionary* dictionary() { return make<Dictionary>(); }

    // Null when the name is missing or stands for a dictionary.
    const std::string* text(std::string_view name) const;
    // Null when the name is missing or stands for a text.
    Dictionary* child(std::string_view name) const;

    void set(std::string_view name, std::string_view text) {
        values_.insert_or_assign(std::string(name), std::string(text));
    }
    void set(std::string_view name, Dictionary* child) {
        values_.insert_or_assign(std::string(name), Ref<Dictionary>(child));
    }

    int count() const { return static_cast<int>(values_.size()); }
    auto begin() const { return values_.begin(); }
    auto end() const { return values_.end(); }

private:
    std::map<std::string, Value, std::less<>> values_;
};

}  // namespace engine
