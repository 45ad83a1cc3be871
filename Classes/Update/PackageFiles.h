#pragma once

#include <optional>
#include <string>
#include <string_view>

// What stands between a download and the live resources: checks of its name and signature, and the move of
// its unpacked files. Packages carry scripts, so nothing in them is trusted before the signature is.

// An update that isn't installed yet has a folder of its own below the resource folder: under the server's
// name, a download could pass for a resource before it is checked.
constexpr const char* kUnfinishedUpdate = "update.unfinished/";
constexpr const char* kUnpackedFiles = "update.unfinished/unpacked";

// Whether the address is one of HTTP or HTTPS.
bool isWebAddress(std::string_view address);
bool isPlainFileName(std::string_view name);

// A package's signature lies beside it, under its name with this ending.
constexpr const char* kSignatureSuffix = ".sig";

// Returns the PEM text of the key that the setting "UpdatePublicKey" names: empty when it can't be read,
// which refuses every package, and nothing without the setting. Setting and key come from the folder packaged
// with the application, which no package can change.
std::optional<std::string> readUpdatePublicKey();

// The next two functions are slow, and are meant for a worker thread.

// Checks an ECDSA signature over the SHA-256 digest of the archive.
bool hasValidSignature(const std::string& archive, const std::string& signatureFile,
                       const std::string& publicKey);
// Moves all unpacked files to their places in the resource folder. When one can't be moved, the old files are
// put back.
bool installUnpackedFiles(const std::string& resources);

// Finishes an installation that was killed, since the game must not run on a mix of two versions, and deletes
// whatever else an update has left. The game calls this before it reads any resource.
void finishKilledUpdate(const std::string& resources);
