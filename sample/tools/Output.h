#pragma once

#include "Drawings.h"

#include <filesystem>
#include <string>
#include <string_view>

// The folder of built resources. Names are relative to it, and a later file takes an earlier one's place.
// Whatever is written to the folder of large images also goes, at half its size, to the one that displays of
// up to 480 pixels use.
class Output {
public:
    Output(std::filesystem::path folder, const std::filesystem::path& cache);

    bool writeFile(const std::string& name, std::string_view content) const;
    void writeImage(const std::string& name, const std::string& drawing);
    auto writeSheet(const std::string& name, std::span<const std::string> drawings) {
        return drawings_.writeSheet(folder_ / name, drawings);
    }
    // Returns false when a drawing is broken.
    bool finish() { return drawings_.finish(); }

private:
    std::filesystem::path folder_;
    Drawings drawings_;
};
