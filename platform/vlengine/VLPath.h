#pragma once

#include "vlengine/VLString.h"

#include <string>
#include <string_view>

namespace VLEngine {

// Knows where files lie. Look-ups search the resource folder, then the folder packaged with the application.
// Names are normalised first; one that leaves its folder finds nothing.
class VLPath {
public:
    // Both end with a separator.
    static const VLString& getWritableDirectory();
    static const VLString& getResourcePath();
    static const VLString& getPackagedPath();
    static void setFolders(std::string_view resources, std::string_view writable, std::string_view packaged);

    // The full path of an existing file, or null. With a package, the file inside the stored package
    // (writable "ui/<id>.zip") of that name; without, also the files of the stored packages, the folder of
    // which the game sets. The text is kept for the process.
    static const VLString* getResourceFile(const char* package, const char* relativePath);
    static const VLString* getResourceFileR(const char* package, const char* relativePath) {
        return getResourceFile(package, relativePath);
    }

    // The writable folder's subfolder of stored packages, and the relative folder that their files stand for.
    static void setPackageFolder(std::string_view writableSubfolder, std::string_view standsFor);
};

}  // namespace VLEngine
