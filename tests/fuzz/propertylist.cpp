/*
 * Parses the fuzzer's bytes as a property list, then drains the autorelease pool so that
 * autoreleased objects don't outlive their input.
 */
#include "engine/Dictionary.h"
#include "engine/FileUtility.h"

#include <cstddef>
#include <cstdint>

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    engine::parsePropertyList({reinterpret_cast<const char*>(data), size});
    engine::drainAutoreleasePool();
    return 0;
}
