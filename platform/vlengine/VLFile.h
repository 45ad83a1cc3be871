#pragma once

namespace VLEngine {

class VLFile {
public:
    static bool isFileExists(const char* path);
    static bool deleteFile(const char* path);
};

class VLDirectory {
public:
    static bool isDirectoryExists(const char* path);
    // Also creates the folders above it.
    static bool createDirectory(const char* path);
};

}  // namespace VLEngine
