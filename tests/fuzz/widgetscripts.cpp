/*
 * Reads the same bytes as a widget script twice, first as text and then as a binary message
 * stream.
 */
#include "ScriptSupport/WidgetCommand.h"

#include <cstddef>
#include <cstdint>
#include <string_view>

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    const std::string_view text(reinterpret_cast<const char*>(data), size);
    readWidgetScript(text);
    const auto* bytes = reinterpret_cast<const std::byte*>(data);
    VLEngine::VLDataTransStream message(0, {bytes, bytes + size});
    readWidgetScript(message);
    return 0;
}
