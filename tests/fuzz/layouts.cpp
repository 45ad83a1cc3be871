#include "ScriptSupport/UIRecords.h"

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <cstdlib>
#include <span>

using namespace VLEngine;

// Whatever the file holds: once read and written, it is what the next reader and writer make of it.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    const auto rewritten = [](std::span<const std::byte> bytes) {
        VLInputStream file(bytes);
        VLOutputStream written;
        writeUIRecords(readUIRecords(file), written);
        return written;
    };
    const VLOutputStream once = rewritten(std::as_bytes(std::span(data, size)));
    const VLOutputStream twice = rewritten(once.bytes());
    if (!std::ranges::equal(once.bytes(), twice.bytes())) std::abort();
    return 0;
}
