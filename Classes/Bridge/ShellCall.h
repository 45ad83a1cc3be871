#pragma once

#include "vlengine/VLString.h"

#include <initializer_list>
#include <optional>
#include <variant>

// Classes of the Java shell.
inline constexpr const char* kPayClass = "com/vorlan/trqm/vlpay";
inline constexpr const char* kDeviceClass = "com/vorlan/trqm/vlCmwap";
inline constexpr const char* kInstallerClass = "com/vorlan/trqm/vlUpdateApk";
inline constexpr const char* kWebClass = "com/vorlan/trqm/vlWebwiew";
inline constexpr const char* kCrashClass = "com/vorlan/trqm/CrashAgent";

// A static method of the shell. With a name for the log, each call leaves a line in the diagnostic log that
// tells whether the method is there.
struct ShellMethod {
    const char* classPath;
    const char* name;
    const char* logName = nullptr;
    const char* foundText = " functionexists! ";  // null: only a missing method is logged
};

// A number, or a text that may be null.
using ShellArgument = std::variant<int, const char*>;
using ShellArguments = std::initializer_list<ShellArgument>;

// The arguments and the result decide which method of that name is meant. No shell knows all methods: a
// missing or failing one gives false or nothing.
bool callShell(const ShellMethod& method, ShellArguments arguments = {});
std::optional<int> numberFromShell(const ShellMethod& method, ShellArguments arguments = {});
std::optional<VLEngine::VLString> textFromShell(const ShellMethod& method, ShellArguments arguments = {});
