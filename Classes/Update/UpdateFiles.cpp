/*
 * Reads and writes the small files that carry the state of updates from one start of the game to
 * the next, and reads the list of level packages. A missing file is an ordinary case: it gives "1"
 * as the last report, no version, the shipped level or an empty list. The list is taken apart by
 * parseLevelPackages, which works on text alone.
 */
#include "Update/UpdateFiles.h"

#include "Core/AppInfo.h"
#include "Core/DeviceFiles.h"
#include "Core/Upcalls.h"
#include "Data/TextLines.h"
#include "UI/Build.h"
#include "VLAnimationHelp.h"
#include "engine/FileUtility.h"
#include "vlengine/VLFile.h"
#include "vlengine/VLInputStream.h"
#include "vlengine/VLOutputStream.h"
#include "vlengine/VLPath.h"

#include <sstream>

using namespace VLEngine;

namespace {

constexpr int kShippedLevel = 20;

VLString reportPath() {
    return writablePath("ErrorFile");
}

std::vector<VLString> linesBeforeEmptyOne(const char* path) {
    std::vector<VLString> lines;
    VLInputStream file(path);
    for (VLString line; file.readLine(line) && !line.isEmpty();) lines.push_back(line);
    return lines;
}

// The mark may stand anywhere in the line, and its first place counts. The result is a view into
// the line, so it must not outlive it.
std::optional<std::string_view> textAfter(std::string_view line, std::string_view mark) {
    const std::size_t place = line.find(mark);
    if (place == std::string_view::npos) return std::nullopt;
    return line.substr(place + mark.size());
}

// A line is "level=name size"; nobody needs the size.
std::optional<LevelPackage> parseLevelPackage(std::string_view line) {
    // The line "30=a.zip 512" gives level 30 and the name "a.zip". Without an equals sign its
    // place is npos, which is greater than that of any blank, so the same test refuses the line.
    const std::size_t equals = line.find('=');
    const std::size_t blank = line.find(' ');
    if (blank == std::string_view::npos || blank < equals) return std::nullopt;
    return LevelPackage{static_cast<int>(numberIn(line)), line.substr(equals + 1, blank - equals - 1)};
}

}  // namespace

void saveErrorMsgToBuffer(UpdateReport code, const VLString& text) {
    VLOutputStream file;
    file.writeString(VLString(static_cast<int>(code)) + "  " + text);
    file.saveToFile(reportPath().c_str());
}

VLString getLoaclErrorMsg() {
    if (!VLFile::isFileExists(reportPath().c_str())) return "1";
    VLInputStream file(reportPath().c_str());
    // An empty file counts as "0", the code of AllWell.
    return file.getSize() > 0 ? file.readString() : "0";
}

std::optional<int> readVersion(const char* path, std::string_view word) {
    if (!path) return std::nullopt;
    for (const VLString& line : linesBeforeEmptyOne(path)) {
        // The words are read anew for each line, and a line that has the word but no number gives
        // 0.
        std::string found;
        int number = 0;
        std::istringstream(line.str()) >> found >> number;
        if (found == word) return number;
    }
    return std::nullopt;
}

int readResourceLevel() {
    const char* path = uiImagePath("level.ini");
    if (!path) {
        saveResourceLevel(kShippedLevel);
        return kShippedLevel;
    }
    const std::vector<VLString> lines = linesBeforeEmptyOne(path);
    // The last line before the first empty one counts. A file that exists but has no such line
    // gives level 0, not the shipped level.
    return lines.empty() ? 0 : lines.back().toInt();
}

void saveResourceLevel(int level) {
    const VLString folder = VLPath::getResourcePath() + VLAnimationHelp::uiResourceFolder();
    if (!VLDirectory::isDirectoryExists(folder.c_str())) return;
    const std::string text = std::to_string(level);
    engine::writeAll((folder + "level.ini").c_str(), std::as_bytes(std::span(text)));
}

int readPlayerLevel() {
    return VLInputStream(writablePath(kPlayerLevelFile).c_str()).readInt();
}

LevelPackages readLevelPackages() {
    constexpr const char* kList = "common/levelUpdata.ini";
    if (const VLString* path = VLPath::getResourceFile(nullptr, kList))
        return parseLevelPackages(readText(path->c_str()), getAppName());
    reportMissingFile(kList);
    return {};
}

LevelPackages parseLevelPackages(std::string_view list, std::string_view appName) {
    // The states only move forward: find the section, find its address, collect packages until the
    // next "[". Package lines ahead of the address are skipped.
    enum { kSeeksSection, kSeeksAddress, kReadsPackages, kDone } state = kSeeksSection;
    LevelPackages result;
    forEachLine(list, [&](std::string_view line) {
        if (state == kSeeksSection) {
            const auto type = textAfter(line, "clienttype=");
            // Only whether the type occurs in the name matters here, not the text behind it.
            if (type && textAfter(appName, *type)) state = kSeeksAddress;
        } else if (const auto address = textAfter(line, "addr="); state == kSeeksAddress && address) {
            result.baseAddress = *address;
            state = kReadsPackages;
        } else if (state == kReadsPackages && textAfter(line, "[")) {
            state = kDone;
        } else if (const auto package = parseLevelPackage(line); state == kReadsPackages && package) {
            result.packages.push_back(*package);
        }
    });
    return result;
}
