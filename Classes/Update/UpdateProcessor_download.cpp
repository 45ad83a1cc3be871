// Fetching a package and its signature.
#include "Bridge/DeviceQueries.h"
#include "Bridge/StartSteps.h"
#include "Core/FormatText.h"
#include "Core/SceneFunctions.h"
#include "Data/LanguageTextParser.h"
#include "UI/Messages.h"
#include "Update/PackageFiles.h"
#include "Update/UpdateProcessor.h"
#include "Update/UpdateWindowControllor.h"
#include "engine/Async.h"
#include "engine/Log.h"
#include "vlengine/VLFile.h"
#include "vlengine/VLPath.h"

#include <algorithm>
#include <filesystem>

using namespace VLEngine;

namespace {

constexpr const char* kNothingToDownloadKey = "str2924";
constexpr const char* kStorageFullKey = "str00226";
constexpr const char* kQuitKey = "str9194";

constexpr int kKilo = 1024;

// Whole kilobytes are counted first, so anything below 1024 bytes reads "0K". 1048576 bytes still
// read "1024K", while 1572864 bytes are 1536 KB and read "1.50M".
VLString sizeText(int bytes) {
    const int kilobytes = bytes / kKilo;
    return kilobytes <= kKilo ? formatText("%dK", kilobytes)
                              : formatText("%.2fM", static_cast<double>(kilobytes) / kKilo);
}

}  // namespace

// Takes the offer's package at packageIndex_, which onPackageInstalled() moves on after each one.
// Once the list is used up, or when its first name is empty, the level packages have their turn.
void UpdateProcessor::mobileUpdateRes(bool isLevelPackage) {
    if (isLevelPackage || packageIndex_ >= offer_.packages.size()) return fetchLevelPackage();
    const VLString& name = offer_.packages[packageIndex_];
    if (name.isEmpty() && packageIndex_ == 0) return fetchLevelPackage();
    if (name.isEmpty()) showMessage(languageText(kNothingToDownloadKey));
    if (auto* window = UpdateWindowControllor::current())
        window->setVerInfo(resourceVersion_, offer_.resourceVersion);
    fetch({PackageKind::Resources, offer_.baseAddress + name, name});
}

// Takes the first entry above the installed level that the player has already reached. With
// resourceLevel_ 10, playerLevel_ 30 and levels 10, 20, 40 that is 20; 40 waits until the player
// gets there. The list must ascend, because installing a higher level first would hide the lower
// ones after it.
void UpdateProcessor::fetchLevelPackage() {
    const auto next = std::ranges::find_if(levelPackages_.packages, [&](const LevelPackage& package) {
        return package.level > resourceLevel_ && package.level <= playerLevel_;
    });
    if (next == levelPackages_.packages.end()) {
        showMessage(languageText(kNothingToDownloadKey));
        return updateCompleted();
    }
    if (auto* window = UpdateWindowControllor::current())
        window->setVerInfo(UpdateWindowControllor::kLevelPackage, next->level);
    // The archive stays empty here because fetch() fills it in. The level travels with the package
    // so that onPackageInstalled() can record it.
    fetch({PackageKind::Level, levelPackages_.baseAddress + next->name, next->name, {}, next->level});
}

void UpdateProcessor::updataSpecialZip(const char* address, const char* fileName) {
    if (!address || !fileName) return;
    // Remembered now, because the player may leave the game before the package has arrived.
    // isDuringPlay() then still holds, and the update doesn't run on into the login scene.
    duringPlay_ = isInGame();
    fetch({PackageKind::Special, address, fileName});
}

void UpdateProcessor::fetch(const Package& package) {
    package_ = package;
    // The archive has a fixed name on the device, so package_.name, which comes from outside,
    // plays no part in the path.
    package_.archive = VLPath::getResourcePath() + kUnfinishedUpdate + "package";
    if (package_.kind != PackageKind::Special) {
        saveErrorMsgToBuffer(UpdateReport::Downloading, package_.address);
        report(StartStep::DownloadRequested, package_.address);
    }
    if (isWebAddress(package_.address) && isPlainFileName(package_.name)) return download();
    // With no tries left, the error handler counts down to -1 and doesn't download. A refused
    // address or name thus gets the same cleanup, reports and question as a failed download.
    package_.triesLeft = 0;
    onHttpGetError(nullptr, package_.address.c_str());
}

// Also starts each retry, with package_ unchanged. The signature flag is reset because a retry
// begins with the archive again, even when only the signature failed, and the folder is made anew
// because deletePackage() has removed it.
void UpdateProcessor::download() {
    if (!http_) {
        http_ = engine::make<VLHttpClient>();
        http_->setDelegate(this);
    }
    package_.isFetchingSignature = false;
    showWaitingAni(true);
    VLDirectory::createDirectory((VLPath::getResourcePath() + kUnfinishedUpdate).c_str());
    http_->getFile(package_.address.c_str(), package_.archive.c_str());
}

VLString UpdateProcessor::versionText() const {
    // Widened before adding, so that the largest int can't overflow. An installed version 41 gives
    // "ResVer:42".
    return VLString("ResVer:") + (std::int64_t{resourceVersion_} + 1);
}

void UpdateProcessor::onHttpGetBegin(VLHttpClient* /*client*/, const char* /*address*/) {
    // The signature comes through the same client and delegate as the archive, so without this
    // test each package would be reported twice.
    if (package_.isFetchingSignature) return;
    report(KitEvent::DownloadBegan, versionText());
    report(StartStep::DownloadBegan, versionText());
}

void UpdateProcessor::onHttpSpeed(VLHttpClient* /*client*/, const char* /*address*/, int speed) {
    bytesPerSecond_ = speed;
}

void UpdateProcessor::onHttpGetting(VLHttpClient* /*client*/, const char* /*address*/, int total, int done) {
    if (package_.isFetchingSignature) return;
    showWaitingAni(false);
    if (!runningUINode())
        return saveErrorMsgToBuffer(UpdateReport::NoScene, "fun [onHttpGetting] scene null");
    auto* window = UpdateWindowControllor::current();
    if (!window) return;
    window->setDes((sizeText(done) + "/" + sizeText(total)).c_str(),
                   (VLString(languageText("str2927")) + bytesPerSecond_ / kKilo + "K/s").c_str());
    // A total below 1024 bytes shows as 0, which also keeps a total of 0 from being divided by.
    // The bar is filled by showProgress(1) on completion.
    showProgress(total < kKilo ? 0 : static_cast<float>(done) / static_cast<float>(total));
}

// The offer's packages share the bar in equal parts; any other package has all of it.
void UpdateProcessor::showProgress(float packageFraction) const {
    // Halfway through the second of four packages, packageIndex_ is 1 and the bar stands at (1 +
    // 0.5) / 4 = 0.375 of kComplete.
    float fraction = packageFraction;
    if (package_.kind == PackageKind::Resources)
        fraction =
            (static_cast<float>(packageIndex_) + fraction) / static_cast<float>(offer_.packages.size());
    if (auto* window = UpdateWindowControllor::current())
        window->setDownLoadPer(fraction * UpdateWindowControllor::kComplete);
}

// Runs twice for a package when a public key is set: first for the archive, which leads to the
// storage check and the request for the signature, then for the signature, which leads to
// verifyPackage().
void UpdateProcessor::onHttpGetCompleted(VLHttpClient* client, const char* /*address*/) {
    if (package_.isFetchingSignature) return verifyPackage();
    if (!isFreeOfStorage()) return deletePackage();
    report(KitEvent::DownloadCompleted, versionText());
    report(StartStep::DownloadCompleted, versionText());
    showProgress(1);
    if (!readUpdatePublicKey()) return verifyPackage();
    // Has to be set before getFile(), since the callbacks of that request use it to tell the
    // signature from the archive.
    package_.isFetchingSignature = true;
    client->getFile((package_.address + kSignatureSuffix).c_str(),
                    (package_.archive + kSignatureSuffix).c_str());
}

// More than a query: when space is short it also puts the question that ends the game, so callers
// need not show anything themselves. It measures against the whole offer, whichever package is
// being fetched.
bool UpdateProcessor::isFreeOfStorage() {
    const std::int64_t neededKB = 2 * std::int64_t{offer_.totalKB};
    if (getAvailableSize() >= neededKB) return true;
    // Rounded up to whole MB, so that the player isn't told too little: a totalKB of 1500 needs
    // 3000 KB, and (3000 + 1023) / 1024 gives 3, not 2.
    ask(kQuitKey, formatText(languageText(kStorageFullKey), (neededKB + kKilo - 1) / kKilo),
        &UpdateProcessor::onCloseGame);
    return false;
}

void UpdateProcessor::verifyPackage() {
    const auto key = readUpdatePublicKey();
    if (!key) {
        engine::log("no UpdatePublicKey is set, so the package is installed unchecked");
        return unZip();
    }
    // The check runs in the background on its own copies of the path and the key, so it doesn't
    // depend on package_ meanwhile. It expects the signature beside the archive, for an installer
    // on external storage as well.
    engine::runAsync([archive = package_.archive.str(),
                      key = *key] { return hasValidSignature(archive, archive + kSignatureSuffix, key); },
                     [done = engine::Callback<bool>(this, &UpdateProcessor::onPackageVerified)](
                         bool isValid) { done(isValid); });
}

void UpdateProcessor::onPackageVerified(bool isValid) {
    if (isValid) return unZip();
    engine::log("the package %s has no valid signature", package_.name.c_str());
    // A bad signature counts as a failed download and uses up one of the tries. An installer was
    // copied by the player and can't be fetched again, so it is deleted and the player is asked.
    if (package_.kind != PackageKind::Installer) return onHttpGetError(http_, package_.address.c_str());
    deletePackage();
    pcUpdateFailed();
}

// Deletes the archive by its name too, since an installer package lies on external storage.
void UpdateProcessor::deletePackage() const {
    VLFile::deleteFile(package_.archive.c_str());
    VLFile::deleteFile((package_.archive + kSignatureSuffix).c_str());
    // Taking the error code keeps a failed removal from throwing.
    std::error_code ignored;
    std::filesystem::remove_all((VLPath::getResourcePath() + kUnfinishedUpdate).str(), ignored);
}

void UpdateProcessor::onHttpGetError(VLHttpClient* /*client*/, const char* address) {
    const VLString failed = address ? address : "urlNull";
    deletePackage();
    report(KitEvent::DownloadFailed, versionText());
    saveErrorMsgToBuffer(UpdateReport::DownloadFailed, failed);
    report(StartStep::DownloadFailed, failed);
    // Starting from 3, the count allows two retries: 3 to 2 and 2 to 1 download again, 1 to 0
    // gives up.
    if (--package_.triesLeft > 0) return download();
    // A full storage ends downloads too, and says so itself.
    if (isFreeOfStorage()) showConnectionError();
}

void UpdateProcessor::onHttpRequestError(VLHttpClient* /*client*/, const VLHttpRequestDetail* detail) {
    report(KitEvent::DownloadFailed, versionText());
    // setAccountNetDisconnect() passes no detail, since no request has failed then: nothing is
    // deleted, and only the question appears. Unlike onHttpGetError(), this handler doesn't retry
    // by itself.
    if (detail) {
        deletePackage();
        // The cast brings the port into the range 0 to 65535; -15536, for instance, becomes 50000.
        const VLString server = detail->host + ":" + static_cast<std::uint16_t>(detail->port);
        saveErrorMsgToBuffer(UpdateReport::HttpRequestFailed, server);
        report(StartStep::HttpRequestFailed, server);
    }
    showConnectionError();
}
