/*
 * Converts between messages and hex text, so that tests can state and compare exact bytes.
 */
#include "support/Bytes.h"

#include <fmt/format.h>

#include <cctype>

namespace test {

VLEngine::VLDataTransStream messageFromHex(std::uint16_t id, std::string_view bytes) {
    const std::string digits = hex(bytes);
    VLEngine::VLDataTransStream message(id);
    // Two digits make one byte: "0a ff" writes 10 and then 255.
    for (std::size_t i = 0; i < digits.size(); i += 2)
        message.writeByte(std::stoi(digits.substr(i, 2), nullptr, 16));
    return message;
}

std::string hexOf(const VLEngine::VLDataTransStream& message) {
    std::string digits;
    for (const std::byte byte : message.fields()) digits += fmt::format("{:02x}", static_cast<int>(byte));
    return digits;
}

// Letters keep their case, while hexOf() writes lower case, so expected bytes need lower case too.
std::string hex(std::string_view bytes) {
    std::string digits(bytes);
    std::erase_if(digits, [](unsigned char character) { return std::isspace(character); });
    return digits;
}

}  // namespace test
