#pragma once

#include "vlengine/VLString.h"

#include <optional>
#include <string_view>
#include <vector>

// The small files that say which resources are installed, and how far the last update got.

// The update server gets the last of these with the next request.
enum class UpdateReport {
    AllWell = 0,
    HttpRequestFailed = 2,
    DownloadFailed = 3,
    NoScene = 4,
    UnpackingFailed = 5,
    Downloading = 6,
    Unpacking = 7,
    Ending = 8,
    HandingOverInstaller = 9,
    Preloaded = 11,
    LoginSceneFailed = 12,
    ClosedByPlayer = 13,
    Requested = 14,
    Offered = 15,
    OfferedOnAndroid = 16,
    UnpackingInstaller = 17,
};

void saveErrorMsgToBuffer(UpdateReport code, const VLEngine::VLString& text = {});
// Returns "1" on the very first start.
VLEngine::VLString getLoaclErrorMsg();

// Returns the number behind the word, in a file with a word and a number on each line. An empty line ends it.
std::optional<int> readVersion(const char* path, std::string_view word);

// The player level that the installed level packages are enough for. When no file tells it, the level that
// the client was shipped for is written to one.
int readResourceLevel();
void saveResourceLevel(int level);
int readPlayerLevel();

// Resources that a player needs only from a certain level on.
struct LevelPackage {
    int level = 0;
    VLEngine::VLString name;
};

struct LevelPackages {
    VLEngine::VLString baseAddress;
    std::vector<LevelPackage> packages;
};

// Reads the list that the installed resources have for this build.
LevelPackages readLevelPackages();
// Takes the first section of the list whose client type is a part of the application's name.
LevelPackages parseLevelPackages(std::string_view list, std::string_view appName);
