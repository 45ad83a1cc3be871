// build_resources SAMPLE OUTPUT: builds the sample's readable resources and its art into a folder that the
// client can use.
#include "ArtScripts.h"
#include "Data/TextLines.h"
#include "FileKinds.h"
#include "Output.h"

#include <fmt/format.h>

#include <algorithm>
#include <filesystem>
#include <iterator>
#include <string>

namespace fs = std::filesystem;

namespace {

// Takes the name by value because its ending may be replaced. Errors of a builder are printed here
// with the source's path.
bool build(const fs::path& source, fs::path name, const TextMap& settings, Output& output) {
    const std::string content = readText(source.c_str());
    // Drawings that the client knows under another ending than ".png" have that ending here too.
    if (content.starts_with("<svg") || source.extension() == ".svg") {
        // A file that merely contains SVG keeps its name, and Drawings chooses the format by its
        // ending.
        output.writeImage(source.extension() == ".svg" ? name.replace_extension(".png") : name, content);
        return true;
    }
    const auto* kind = std::ranges::find(kFileKinds, source.extension().string(), &FileKind::extension);
    if (kind == std::end(kFileKinds)) return output.writeFile(name, content);

    const Built built = kind->build(content, settings);
    // Content that comes with an error is not written.
    if (!built.error.empty()) {
        fmt::print(stderr, "error: {}: {}\n", source.string(), built.error);
        return false;
    }
    return output.writeFile(name.replace_extension(kind->builtExtension), built.content);
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 3) {
        fmt::print(stderr, "build_resources SAMPLE OUTPUT\n");
        return 2;
    }
    const fs::path sample = arguments[1];
    const fs::path resources = sample / "resources";
    const TextMap settings = readTextEntries(readText((resources / "common/srv.ini").c_str()));
    // The cache lies beside the output folder, as "out.cache" for "out", because Output empties
    // its folder at the start.
    Output output(arguments[2], std::string(arguments[2]) + ".cache");

    // Runs before the resources are read, so a drawing among them replaces the script's one of the
    // same name.
    bool complete = runArtScripts(sample, output);
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(resources))
        if (entry.is_regular_file())
            complete &= build(entry.path(), entry.path().lexically_relative(resources), settings, output);
    // With &= the right side runs even after a failure, so one run reports as much as it can. This
    // must come last: it renders the images that the script and the resources have added.
    complete &= output.finish();
    return complete ? 0 : 1;
}
