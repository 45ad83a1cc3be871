#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace test {

// An empty folder that is gone at the end of the test.
class TemporaryFolder {
public:
    TemporaryFolder();
    ~TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    const std::filesystem::path& path() const { return path_; }
    std::string operator/(std::string_view name) const { return (path_ / name).string(); }

    // Makes the folders on the way too; gives the full path.
    std::string write(std::string_view name, std::string_view content) const;

private:
    std::filesystem::path path_;
};

// Empty for a missing file.
std::string contentOf(const std::filesystem::path& path);

// A zip archive of these files, name and content. A name that ends with a slash is a folder.
std::string zipArchive(const std::vector<std::pair<std::string, std::string>>& files);

}  // namespace test
