#include "Data/OFileReader.h"

using namespace VLEngine;

namespace {

constexpr int kPayload = 0x3F;
constexpr int kTextTag = 3;

int tagOf(int firstByte) {
    return firstByte >> 6;
}

// Returns the bytes that a number counts for in its line's length: those of its shortest encoding, whichever
// one the file uses.
int size(int value) {
    const auto fits = [value](int bits) { return value >= -(1 << (bits - 1)) && value < 1 << (bits - 1); };
    return fits(6) ? 1 : fits(14) ? 2 : fits(30) ? 4 : 5;
}

}  // namespace

OFileReader::OFileReader(const char* path) : stream_(path) {
    reset();
}

OFileReader::OFileReader(std::span<const std::byte> bytes) : stream_(bytes) {
    reset();
}

void OFileReader::reset() {
    lineCount_ = readInt(stream_.readByte());
    line_ = 0;
    bytesLeft_ = 0;
}

bool OFileReader::hasMoreLine() {
    if (line_ >= lineCount_) return false;
    if (bytesLeft_ <= 0) {
        ++line_;
        bytesLeft_ = readInt(stream_.readByte());
    }
    return !stream_.hasFailed();
}

int OFileReader::readInt() {
    if (bytesLeft_ <= 0) return -1;
    const int value = readInt(stream_.readByte());
    bytesLeft_ -= size(value);
    return stream_.hasFailed() ? -1 : value;
}

VLString OFileReader::readString() {
    if (bytesLeft_ <= 0) return {};
    const int firstByte = stream_.readByte();
    if (tagOf(firstByte) != kTextTag) {
        const int value = readInt(firstByte);
        bytesLeft_ -= size(value);
        return stream_.hasFailed() ? VLString() : VLString(value);
    }
    const int length = (firstByte & kPayload) << 8 | stream_.readByte();
    bytesLeft_ -= length + 2;
    const std::vector<std::byte> text = stream_.readBytes(length);
    return std::string_view(reinterpret_cast<const char*>(text.data()), text.size());
}

// The first byte has a tag, which tells how many bytes follow, and the highest bits, the top one as the sign.
int OFileReader::readInt(int firstByte) {
    constexpr int kFollowing[] = {0, 1, 3, 4};
    auto value = static_cast<std::uint32_t>(((firstByte & kPayload) ^ 0x20) - 0x20);
    for (int i = 0; i < kFollowing[tagOf(firstByte)]; ++i)
        value = value << 8 | static_cast<std::uint32_t>(stream_.readByte());
    return static_cast<int>(value);
}
