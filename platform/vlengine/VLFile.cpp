/*
 * Small static wrappers over std::filesystem that take C strings and answer with a plain bool. The
 * error_code overloads turn file system errors into false instead of exceptions, and a null path
 * gives false too.
 */
#include "vlengine/VLFile.h"

#include <filesystem>
#include <system_error>

namespace VLEngine {

namespace fs = std::filesystem;

bool VLFile::isFileExists(const char* path) {
    std::error_code error;
    return path && fs::is_regular_file(path, error);
}

bool VLFile::deleteFile(const char* path) {
    std::error_code error;
    return isFileExists(path) && fs::remove(path, error);
}

bool VLDirectory::isDirectoryExists(const char* path) {
    std::error_code error;
    return path && fs::is_directory(path, error);
}

bool VLDirectory::createDirectory(const char* path) {
    std::error_code error;
    // create_directories returns false when the folder is already there, so the answer comes from
    // looking afterwards.
    if (path) fs::create_directories(path, error);
    return isDirectoryExists(path);
}

}  // namespace VLEngine
