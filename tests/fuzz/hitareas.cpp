#include "Battle/Fighters/HitAreas.h"

// Any bytes as the hit-area file.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    readPlistArea(std::as_bytes(std::span(data, size)));
    return 0;
}
