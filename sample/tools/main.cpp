// build_resources SOURCE OUTPUT: builds a folder of readable resources into one that the client can use.
#include "Data/TextLines.h"
#include "FileKinds.h"
#include "engine/FileUtility.h"

#include <fmt/format.h>
#include <pugixml.hpp>

#include <algorithm>
#include <filesystem>
#include <iterator>
#include <span>
#include <sstream>
#include <string>

namespace fs = std::filesystem;

namespace {

bool write(const fs::path& path, std::string_view content) {
    fs::create_directories(path.parent_path());
    return engine::writeAll(path.c_str(), std::as_bytes(std::span(content)));
}

bool build(const fs::path& source, fs::path target, const TextMap& settings) {
    const auto* kind = std::ranges::find(kFileKinds, source.extension().string(), &FileKind::extension);
    if (kind == std::end(kFileKinds)) {
        fs::create_directories(target.parent_path());
        return fs::copy_file(source, target);
    }
    const Built built = kind->build(readText(source.c_str()), settings);
    if (!built.error.empty()) {
        fmt::print(stderr, "{}: {}\n", source.string(), built.error);
        return false;
    }
    return write(target.replace_extension(kind->builtExtension), built.content);
}

// A drawing, or the four edges of one that stretches, at half its size.
std::string halved(const std::string& file) {
    std::ostringstream result;
    pugi::xml_document drawing;
    if (drawing.load_string(file.c_str())) {
        pugi::xml_node root = drawing.first_child();
        const int width = root.attribute("width").as_int();
        const int height = root.attribute("height").as_int();
        root.append_attribute("viewBox") = fmt::format("0 0 {} {}", width, height).c_str();
        root.attribute("width") = width / 2;
        root.attribute("height") = height / 2;
        drawing.save(result);
    } else {
        std::istringstream edges(file);
        for (int edge = 0; edges >> edge;) result << edge / 2 << ' ';
    }
    return result.str();
}

// Displays of up to 480 pixels look for the same pictures in another folder.
bool buildSmallPictures(const fs::path& common) {
    const fs::path large = common / "UIResource_HD";
    bool complete = true;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(large)) {
        const fs::path small = common / "UIResource" / fs::relative(entry.path(), large);
        if (entry.is_regular_file() && !fs::exists(small))
            complete &= write(small, halved(readText(entry.path().c_str())));
    }
    return complete;
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 3) {
        fmt::print(stderr, "build_resources SOURCE OUTPUT\n");
        return 2;
    }
    const fs::path source = arguments[1];
    const fs::path output = arguments[2];
    const TextMap settings = readTextEntries(readText((source / "common/srv.ini").c_str()));

    fs::remove_all(output);
    bool complete = true;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(source))
        if (entry.is_regular_file())
            complete &= build(entry.path(), output / fs::relative(entry.path(), source), settings);
    complete &= buildSmallPictures(output / "common");
    return complete ? 0 : 1;
}
