// build_resources SOURCE OUTPUT: builds a folder of readable resources into one that the client can use.
#include "Data/TextLines.h"
#include "Kinds.h"
#include "engine/FileUtility.h"

#include <fmt/format.h>

#include <algorithm>
#include <filesystem>
#include <iterator>
#include <span>

namespace fs = std::filesystem;

namespace {

bool write(const fs::path& path, std::string_view content) {
    fs::create_directories(path.parent_path());
    return engine::writeAll(path.c_str(), std::as_bytes(std::span(content)));
}

bool build(const fs::path& source, fs::path target, const TextMap& settings) {
    const auto* kind = std::ranges::find(kKinds, source.extension().string(), &Kind::extension);
    if (kind == std::end(kKinds)) {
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
    return complete ? 0 : 1;
}
