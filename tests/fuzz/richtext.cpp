/*
 * Feeds the input to the rich text reader, with chat forms and without them, and then the same
 * text to the line wrapper.
 */
#include "UI/RichText.h"

#include "Core/TextFunctions.h"

#include <cstddef>
#include <cstdint>
#include <string_view>

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    const std::string_view text(reinterpret_cast<const char*>(data), size);
    for (const bool chatForms : {true, false})
        readRichText(text, {.colon = ":", .systemName = "System", .copyMark = 1, .chatForms = chatForms});
    wrapText(text, 9);
    return 0;
}
