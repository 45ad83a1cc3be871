/*
 * Handles byte blocks, which carry their length as 32 bits in front, and tests counts against the
 * bytes that are left.
 */
#include "vlengine/VLDataTransStream.h"

namespace VLEngine {

VLDataTransStream& VLDataTransStream::writeData(std::span<const std::byte> data) {
    buffer_.write(static_cast<std::uint32_t>(data.size()));
    buffer_.writeBytes(data);
    return *this;
}

std::vector<std::byte> VLDataTransStream::readData() {
    const auto count = buffer_.read<std::uint32_t>();
    const auto data = count ? buffer_.readBytes(*count) : std::nullopt;
    return data ? std::vector<std::byte>(data->begin(), data->end()) : std::vector<std::byte>();
}

bool VLDataTransStream::canHold(int count, int bytesEach) {
    // Multiplied in 64 bits, since 600000000 records of 4 bytes would overflow an int.
    if (count >= 0 && std::int64_t{count} * bytesEach <= bytesLeft()) return true;
    buffer_.fail();
    return false;
}

}  // namespace VLEngine
