/*
 * Runs the record reader over the fuzzer's bytes. The end is checked once per pair, so a text may
 * be asked for when nothing is left.
 */
#include "Data/OFileReader.h"

#include <cstddef>
#include <cstdint>

// Numbers and texts by turns.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    OFileReader file(std::as_bytes(std::span(data, size)));
    while (file.hasMoreLine()) {
        file.readInt();
        file.readString();
    }
    return 0;
}
