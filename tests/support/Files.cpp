/*
 * Gives tests real files in a folder of their own, and zip archives as strings. zipArchive builds
 * on the other two parts: it writes into a TemporaryFolder and reads the result with contentOf.
 */
#include "support/Files.h"

#include <zip.h>

#include <fstream>
#include <iterator>
#include <stdexcept>

namespace test {

namespace fs = std::filesystem;

TemporaryFolder::TemporaryFolder() {
    std::string name = (fs::temp_directory_path() / "game-test-XXXXXX").string();
    // mkdtemp replaces the X's in place, so name holds the real path only after this call.
    if (!mkdtemp(name.data())) throw std::runtime_error("no temporary folder");
    path_ = name;
}

TemporaryFolder::~TemporaryFolder() {
    // With an error code, remove_all reports a failure without throwing out of the destructor.
    std::error_code error;
    fs::remove_all(path_, error);
}

std::string TemporaryFolder::write(std::string_view name, std::string_view content) const {
    const fs::path path = path_ / name;
    fs::create_directories(path.parent_path());
    std::ofstream(path, std::ios::binary) << content;
    return path.string();
}

std::string contentOf(const fs::path& path) {
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

std::string zipArchive(const std::vector<std::pair<std::string, std::string>>& files) {
    const TemporaryFolder folder;
    const std::string path = folder / "archive.zip";
    // libzip reads the buffers only in zip_close, so the contents in files must stay unchanged
    // until then.
    zip_t* archive = zip_open(path.c_str(), ZIP_CREATE, nullptr);
    for (const auto& [name, content] : files) {
        if (name.ends_with('/'))
            zip_dir_add(archive, name.c_str(), 0);
        else
            zip_file_add(archive, name.c_str(), zip_source_buffer(archive, content.data(), content.size(), 0),
                         0);
    }
    if (zip_close(archive) != 0) throw std::runtime_error("the archive could not be written");
    return contentOf(path);
}

}  // namespace test
