/*
 * Feeds arbitrary bytes to the image decoder and drops the result.
 */
#include "engine/Image.h"

#include <cstddef>
#include <cstdint>
#include <span>

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    engine::Image::decode(std::as_bytes(std::span(data, size)));
    return 0;
}
