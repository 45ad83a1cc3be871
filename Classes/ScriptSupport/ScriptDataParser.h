#pragma once

#include "engine/Singleton.h"
#include "vlengine/VLDataTransStream.h"

#include <string_view>

struct WidgetCommand;

// Runs widget scripts: short commands by which the server changes and reads the widgets of its windows. A
// command for a widget that isn't there, or is of another kind, does nothing.
class ScriptDataParser : public engine::Object, public engine::Singleton<ScriptDataParser> {
public:
    void parseData(std::string_view script);
    void parseData(VLEngine::VLDataTransStream& message);

private:
    static void processMethod(const WidgetCommand& command);
};
