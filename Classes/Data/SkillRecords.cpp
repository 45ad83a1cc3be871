/*
 * Gives a skill's animations and tools by index, as copies; an index below zero or past the end
 * yields an entry of zeros.
 */
#include "Data/SkillRecords.h"

namespace {

template <class Entry>
Entry at(const std::vector<Entry>& entries, int index) {
    return index >= 0 && static_cast<std::size_t>(index) < entries.size()
               ? entries[static_cast<std::size_t>(index)]
               : Entry();
}

}  // namespace

AnimationInfo __stuMagictype__::getAniInfoByIndex(int index) const {
    return at(anis, index);
}

ToolInfo __stuMagictype__::getToolInfoByIndex(int index) const {
    return at(vecToolInfo, index);
}
