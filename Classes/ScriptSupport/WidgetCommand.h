#pragma once

#include "vlengine/VLDataTransStream.h"
#include "vlengine/VLString.h"

#include <cstdint>
#include <string_view>
#include <vector>

// One step of a widget script: calls a method on a widget. ScriptDataParser.cpp has the numbers.
struct WidgetCommand {
    VLEngine::VLString path;  // the widget's, by tags
    std::uint8_t kind = 0;
    std::uint8_t method = 0;
    VLEngine::VLString argument;
};

// Reads a text such as "1007-3,2,1,Buy|1007-4,5,0,Sold out": missing fields are empty, or 0.
std::vector<WidgetCommand> readWidgetScript(std::string_view text);
// Reads a count byte, and then path, kind, method and argument of each command. Returns none when the message
// is cut off.
std::vector<WidgetCommand> readWidgetScript(VLEngine::VLDataTransStream& message);
