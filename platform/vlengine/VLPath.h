#pragma once

#include "vlengine/VLString.h"

#include <cstddef>
#include <span>
#include <string_view>

namespace VLEngine {

// Knows where files lie. Names are normalised first; one that leaves its folder finds nothing.
//
// A stored package is a zip archive in the writable folder, such as "ui/2001.zip". Its files are unpacked
// into the folder of the same name beside it, "ui/2001/", when it is first asked for.
class VLPath {
public:
    // Each ends with a separator.
    static const VLString& getWritableDirectory();
    static const VLString& getResourcePath();
    static const VLString& getPackagedPath();
    // The writable folder is made when it is missing.
    static void setFolders(std::string_view resources, std::string_view writable, std::string_view packaged);

    // The full path of an existing file, or null. With a package it looks in there; without, first in the
    // package whose files the name belongs to (see setPackageFolder), then in the resource folder, then in
    // the folder packaged with the application. The text is kept for the process.
    static const VLString* getResourceFile(const char* package, const char* relativePath);
    static const VLString* getResourceFileR(const char* package, const char* relativePath) {
        return getResourceFile(package, relativePath);
    }

    // Stores a package, in place of an older one. Returns false for a broken archive; the older one then
    // stays.
    static bool savePackage(const char* package, std::span<const std::byte> archive);
    // Deletes the stored package in which getResourceFile() finds this file, so that it no longer hides
    // another file of the name. Returns false when there is no such package.
    static bool removePackageOf(const char* relativePath);
    // ("ui", "common/ui"): "common/ui/2001/25.ui" is the file "25.ui" of the package "ui/2001.zip".
    static void setPackageFolder(std::string_view writableSubfolder, std::string_view standsFor);
};

}  // namespace VLEngine
