#pragma once

#include "vlengine/VLDataTransStream.h"

#include <string>
#include <string_view>

// Messages as literal bytes, which pin a layout without going through its list of fields. Bytes are pairs of
// hex digits; blanks between them only help the reader.
namespace test {

VLEngine::VLDataTransStream messageFromHex(std::uint16_t id, std::string_view bytes);
// The fields of a message, to be compared with hex("…").
std::string hexOf(const VLEngine::VLDataTransStream& message);
std::string hex(std::string_view bytes);

}  // namespace test
