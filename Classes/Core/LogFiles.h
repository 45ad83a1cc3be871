#pragma once

// Adds a line with the time to the file <name>.log in the folder "log" of the writable folder. A name that
// would leave the folder is refused; long lines are cut. Null writes nothing.
void LogSave(const char* name, const char* text);
inline void LogSaveLua(const char* name, const char* text) {
    LogSave(name, text);
}
