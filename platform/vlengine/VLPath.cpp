/*
 * Turns relative names into full paths of existing files. The folders are one shared state, so
 * setFolders() and setPackageFolder() have to come before look-ups that depend on them. A look-up
 * may unpack a package: packageNamed() derives the archive and its folder from the name, and
 * unpack() fills the folder. savePackage() and removePackageOf() change the same archives and
 * folders on disk.
 */
#include "vlengine/VLPath.h"

#include "engine/FileUtility.h"
#include "vlengine/Archive.h"
#include "vlengine/AssetPaths.h"
#include "vlengine/VLFile.h"

#include <cstdio>
#include <filesystem>
#include <optional>
#include <set>
#include <string>
#include <system_error>

namespace VLEngine {

namespace {

namespace fs = std::filesystem;

// A package of windows is small; unpacking it must not hold up a frame for long.
constexpr ArchiveLimits kPackageLimits{
    .entries = 1000, .entryBytes = std::int64_t{8} << 20, .totalBytes = std::int64_t{32} << 20};

// The first three are full folders. The last two belong together: names that begin with
// packagesStandFor are looked up in archives below packages, which is itself relative to the
// writable folder.
struct Folders {
    VLString resources;
    VLString writable;
    VLString packaged;
    std::string packages;
    std::string packagesStandFor;
};

Folders& folders() {
    static Folders all;
    return all;
}

// An empty folder stays empty, as a lone "/" would mean the root of the file system.
VLString withSeparator(std::string_view folder) {
    return folder.empty() || folder.ends_with('/') ? VLString(folder) : VLString(folder) + "/";
}

std::optional<std::string> existingFile(std::string_view folder, std::string_view name) {
    auto path = engine::pathInside(folder, name);
    if (path && !VLFile::isFileExists(path->c_str())) path.reset();
    return path;
}

// A package's archive and the folder of its files. Without a proper name, the folder would be another one.
struct Package {
    std::string archive;
    std::string folder;
};

// With the writable folder "/w/", "ui/2001.zip" gives the archive "/w/ui/2001.zip" and the folder
// "/w/ui/2001". Names with a leading dot are refused: "..zip" has the stem ".", so its folder
// would be the parent itself, which unpack() would then delete.
std::optional<Package> packageNamed(std::string_view name) {
    const auto archive = engine::pathInside(folders().writable, name);
    if (!archive) return std::nullopt;
    const fs::path path = *archive;
    if (path.extension() != ".zip" || path.filename().string().starts_with('.')) return std::nullopt;
    return Package{*archive, (path.parent_path() / path.stem()).string()};
}

// The new folder takes the old one's place only when it is complete. Returns false for a broken archive.
bool unpack(const std::string& archive, const std::string& folder) {
    const std::string unfinished = folder + ".part";
    std::error_code error;
    // Files left by an unpacking that was broken off must not mix with the new ones.
    fs::remove_all(unfinished, error);
    if (!unpackArchive(archive.c_str(), unfinished.c_str(), kPackageLimits)) {
        fs::remove_all(unfinished, error);
        return false;
    }
    // The old folder has to go first, because a rename onto a folder that still has files fails.
    // rename() sets the error anew, so the result tells whether the new folder is in place.
    fs::remove_all(folder, error);
    fs::rename(unfinished, folder, error);
    return !error;
}

// The archive must exist even when its folder does; a folder without one counts as no package.
// Unpacking happens only while the folder is missing, so later look-ups cost no more than file
// checks.
std::optional<std::string> fileInPackage(std::string_view packageName, std::string_view name) {
    const auto package = packageNamed(packageName);
    if (!package || !VLFile::isFileExists(package->archive.c_str())) return std::nullopt;
    // A broken archive goes, or every look-up would try it again.
    if (!VLDirectory::isDirectoryExists(package->folder.c_str()) &&
        !unpack(package->archive, package->folder))
        std::remove(package->archive.c_str());
    return existingFile(package->folder, name);
}

struct PackagedName {
    std::string package;
    std::string file;
};

// "common/ui/2001/25.ui" is the file "25.ui" of the package "ui/2001.zip".
std::optional<PackagedName> nameInItsPackage(std::string_view name) {
    // Normalised before the comparison: "common/ui/../map/a.ui" becomes "common/map/a.ui" and no
    // longer seems to lie in "common/ui/".
    const std::string normal = fs::path(name).lexically_normal().string();
    const std::string& start = folders().packagesStandFor;
    if (start.empty() || !normal.starts_with(start)) return std::nullopt;
    // For "common/ui/2001/25.ui" the rest is "2001/25.ui" and the slash is at 4, which gives "ui/"
    // + "2001" + ".zip" and "25.ui". A file directly in "common/ui/" has no slash left and belongs
    // to no package.
    const std::string_view rest = std::string_view(normal).substr(start.size());
    const std::size_t end = rest.find('/');
    if (end == std::string_view::npos) return std::nullopt;
    return PackagedName{folders().packages + std::string(rest.substr(0, end)) + ".zip",
                        std::string(rest.substr(end + 1))};
}

std::optional<std::string> fileInItsPackage(std::string_view name) {
    const auto packaged = nameInItsPackage(name);
    return packaged ? fileInPackage(packaged->package, packaged->file) : std::nullopt;
}

std::optional<std::string> findFile(const char* package, std::string_view name) {
    if (package) return fileInPackage(package, name);
    auto path = fileInItsPackage(name);
    if (!path) path = existingFile(folders().resources, name);
    if (!path) path = existingFile(folders().packaged, name);
    return path;
}

}  // namespace

const VLString& VLPath::getWritableDirectory() {
    return folders().writable;
}

const VLString& VLPath::getResourcePath() {
    return folders().resources;
}

const VLString& VLPath::getPackagedPath() {
    return folders().packaged;
}

void VLPath::setFolders(std::string_view resources, std::string_view writable, std::string_view packaged) {
    folders().resources = withSeparator(resources);
    folders().writable = withSeparator(writable);
    folders().packaged = withSeparator(packaged);
    VLDirectory::createDirectory(folders().writable.c_str());
    forgetAssetPaths();
}

const VLString* VLPath::getResourceFile(const char* package, const char* relativePath) {
    if (!relativePath) return nullptr;
    const auto path = findFile(package, relativePath);
    if (!path) return nullptr;
    // Nothing is taken out of this set, and a set's elements stay where they are when others are
    // added. That keeps the returned pointers valid; asking for the same path again gives the same
    // pointer.
    static std::set<VLString> found;
    return &*found.emplace(*path).first;
}

bool VLPath::savePackage(const char* name, std::span<const std::byte> archive) {
    const auto package = name ? packageNamed(name) : std::nullopt;
    if (!package) return false;
    std::error_code error;
    fs::create_directories(fs::path(package->archive).parent_path(), error);

    // The archive waits under another name until it has been unpacked, which also proves that it
    // can be read. Until then the older archive is untouched, and fileInPackage() can unpack it
    // again should its folder be gone.
    const std::string received = package->archive + ".new";
    if (engine::writeAll(received.c_str(), archive) && unpack(received, package->folder))
        return std::rename(received.c_str(), package->archive.c_str()) == 0;
    fs::remove(received, error);
    return false;
}

bool VLPath::removePackageOf(const char* relativePath) {
    if (!relativePath || !fileInItsPackage(relativePath)) return false;
    // Both values exist here, since fileInItsPackage() finds a file only after it has derived the
    // same two.
    const auto package = packageNamed(nameInItsPackage(relativePath)->package);
    std::error_code error;
    // The archive goes first: without it fileInPackage() ignores the folder, even if some of its
    // files can't be deleted.
    if (!fs::remove(package->archive, error)) return false;
    fs::remove_all(package->folder, error);
    return true;
}

// The added separator keeps "common/ui" from matching "common/uix/1.ui". An empty standsFor turns
// the look-up by name off.
void VLPath::setPackageFolder(std::string_view writableSubfolder, std::string_view standsFor) {
    folders().packages = withSeparator(writableSubfolder).str();
    folders().packagesStandFor = withSeparator(standsFor).str();
}

}  // namespace VLEngine
