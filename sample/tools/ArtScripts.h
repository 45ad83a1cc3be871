#pragma once

#include <filesystem>

class Output;

// Runs "art/main.lua" of the sample's folder, which draws most of the sample's images, figures and maps.
// Returns false after a script error, which it prints.
bool runArtScripts(const std::filesystem::path& sample, Output& output);
