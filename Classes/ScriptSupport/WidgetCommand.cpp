/*
 * Decodes widget scripts, from text or from a binary message, into the same list of commands in
 * the order they arrive, without running them.
 */
#include "ScriptSupport/WidgetCommand.h"

using VLEngine::VLDataTransStream;
using VLEngine::VLString;

std::vector<WidgetCommand> readWidgetScript(std::string_view text) {
    std::vector<WidgetCommand> commands;
    for (const auto& [number, command] : VLString(text).split("|")) {
        // A trailing or doubled "|" gives an empty piece, which is dropped rather than turned into
        // a command without a path.
        if (command.isEmpty()) continue;
        auto fields = command.split(",");
        commands.push_back({.path = fields[0],
                            .kind = static_cast<std::uint8_t>(fields[1].toInt()),
                            .method = static_cast<std::uint8_t>(fields[2].toInt()),
                            .argument = fields[3]});
    }
    return commands;
}

std::vector<WidgetCommand> readWidgetScript(VLDataTransStream& message) {
    // The count byte sizes the list up front, so one message holds at most 255 commands.
    std::vector<WidgetCommand> commands(message.readByte());
    for (WidgetCommand& command : commands) {
        command.path = message.readString();
        command.kind = message.readByte();
        command.method = message.readByte();
        command.argument = message.readString();
    }
    if (message.hasFailed()) commands.clear();
    return commands;
}
