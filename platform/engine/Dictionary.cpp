/*
 * Both lookups search the same map, and a name that holds the other kind of value reads as
 * missing.
 */
#include "engine/Dictionary.h"

namespace engine {

// The result points into the map, so setting the name again affects it.
const std::string* Dictionary::text(std::string_view name) const {
    const auto found = values_.find(name);
    return found == values_.end() ? nullptr : std::get_if<std::string>(&found->second);
}

Dictionary* Dictionary::child(std::string_view name) const {
    const auto found = values_.find(name);
    if (found == values_.end()) return nullptr;
    const auto* child = std::get_if<Ref<Dictionary>>(&found->second);
    return child ? child->get() : nullptr;
}

}  // namespace engine
