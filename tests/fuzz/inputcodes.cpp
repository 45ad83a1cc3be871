/*
 * Expands arbitrary text as chat input codes, with link queues and look-ups that themselves hand
 * back codes or nothing.
 */
#include "Chat/InputCodes.h"

#include <cstddef>
#include <cstdint>

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    const std::string_view text(reinterpret_cast<const char*>(data), size);
    // What is put in holds placeholders and codes itself.
    LinkQueues links{.skills = {"[skill]", "b5"}, .tasks = {"[skill]"}, .titles = {}, .achievements = {""}};
    const InputCodeLookUp lookUp{
        .item = [](int place) { return place % 2 == 0 ? "a1[title]" : ""; },
        .script = [](const char*, std::string_view digits) { return std::string(digits); }};
    // Text shorter than two bytes is fine for substr(0, 2), which then returns what there is.
    for (const UnknownCodes unknownCodes : {UnknownCodes::Vanish, UnknownCodes::StayText})
        expandInputCodes(text, text.substr(0, 2), lookUp, links, unknownCodes);
    return 0;
}
