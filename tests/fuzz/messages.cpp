/*
 * Cuts the input into pieces, feeds them to one frame reader and reads each finished frame as a
 * message whose own bytes choose the fields.
 */
#include "vlengine/Frame.h"
#include "vlengine/VLDataTransStream.h"

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <cstdlib>
#include <span>

namespace {

// Reads fields of all kinds, in an order that the message itself chooses.
void readAll(VLEngine::VLDataTransStream& message) {
    while (message.hasMore()) {
        switch (message.readByte() % 6) {
            case 0:
                message.readShort();
                break;
            case 1:
                message.readInt64();
                break;
            case 2:
                message.readString();
                break;
            case 3:
                message.readData();
                break;
            case 4:
                // The distance comes from the message, so the target may lie past its end.
                message.setPosition(message.position() + message.readByte());
                break;
            default:
                // The count can be any int, so the loop runs only if canHold accepts that many
                // items of 4 bytes.
                if (const int count = message.readInt(); message.canHold(count, 4))
                    for (int i = 0; i < count; ++i) message.readInt();
        }
    }
}

}  // namespace

// The first byte says in which pieces the rest arrives.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    if (size == 0) return 0;
    auto rest = std::as_bytes(std::span(data, size)).subspan(1);
    // A first byte of 0 gives pieces of 1 byte, so the loop below always advances.
    const std::size_t piece = data[0] + std::size_t{1};
    VLEngine::FrameReader frames;
    while (!rest.empty()) {
        const std::size_t count = std::min(piece, rest.size());
        frames.add(rest.first(count));
        rest = rest.subspan(count);
        // One piece may complete several frames.
        while (auto frame = frames.next()) {
            VLEngine::VLDataTransStream message(frame->id, std::move(frame->fields));
            readAll(message);
        }
    }
    return 0;
}
