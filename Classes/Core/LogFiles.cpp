/*
 * Adds one line to a log file and closes it again on each call, so nothing stays open between
 * calls. Failures are silent: the caller never learns that a line wasn't written.
 */
#include "Core/LogFiles.h"

#include "engine/Clock.h"
#include "engine/FileUtility.h"
#include "vlengine/VLPath.h"

#include <fmt/format.h>

#include <ctime>
#include <filesystem>
#include <fstream>

namespace {

constexpr std::size_t kMaxLogLineLength = 8847;  // bytes

std::string timeStamp() {
    const auto now = static_cast<std::time_t>(engine::currentSeconds());
    std::tm local{};
    localtime_r(&now, &local);
    // Numbers aren't padded, as in "2024-3-5 9:7:2".
    return fmt::format("{}-{}-{} {}:{}:{}", local.tm_year + 1900, local.tm_mon + 1, local.tm_mday,
                       local.tm_hour, local.tm_min, local.tm_sec);
}

}  // namespace

void LogSave(const char* name, const char* text) {
    if (!name || !text) return;
    const std::string folder = VLEngine::VLPath::getWritableDirectory().str() + "log";
    const auto path = engine::pathInside(folder, std::string(name) + ".log");
    if (!path) return;
    // With an error code a failure doesn't throw; the file then just doesn't open.
    std::error_code error;
    std::filesystem::create_directories(std::filesystem::path(*path).parent_path(), error);
    // The limit includes the time stamp.
    std::ofstream(*path, std::ios::app)
        << VLEngine::cutText(timeStamp() + " " + text, kMaxLogLineLength) << '\n';
}
