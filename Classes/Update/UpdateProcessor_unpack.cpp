// Unpacking a package, or the resources that came with the application, and what follows.
#include "Bridge/DiagnosticLog.h"
#include "Bridge/StartSteps.h"
#include "Core/AppInfo.h"
#include "Core/FormatText.h"
#include "Core/SceneFunctions.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "UI/Messages.h"
#include "Update/PackageFiles.h"
#include "Update/UpDateConfirmationWnd.h"
#include "Update/UpdateProcessor.h"
#include "Update/UpdateWindowControllor.h"
#include "engine/Async.h"
#include "engine/Director.h"
#include "engine/TextureCache.h"
#include "vlengine/VLFile.h"
#include "vlengine/VLPath.h"

#include <algorithm>
#include <filesystem>

using namespace VLEngine;

namespace {

constexpr const char* kUnpackingFailedKey = "str2918";
constexpr const char* kResourcesRepairedKey = "str9364";
constexpr const char* kNoInstallerKey = "str2913";
constexpr const char* kQuitKey = "str2916";
constexpr const char* kDownloadOrQuitKey = "str2909";

VLString installText() {
    return VLString("version:") + kClientVersionName;
}

void showUNZipNode() {
    if (auto* window = UpdateWindowControllor::current()) {
        window->showUzZipNode(true);
        window->setUnZipPer(0);
    }
}

// Figures that are already on the map keep their frames, which don't fit a new picture. Those that were never
// drawn have yet to read theirs.
void decodeReplacedPictures() {
    // Each file below the unpacked folder is mapped to the place it will take: img/a.png there
    // stands for img/a.png among the resources. Only pictures that the texture cache already knows
    // under that path are decoded.
    const std::filesystem::path resources = VLPath::getResourcePath().str();
    const std::filesystem::path unpacked = resources / kUnpackedFiles;
    std::error_code error;
    // A missing folder or a failed step sets the error and ends the walk instead of throwing.
    for (std::filesystem::recursive_directory_iterator file(unpacked, error); !error && file != end(file);
         file.increment(error)) {
        const auto replaced = resources / file->path().lexically_relative(unpacked);
        if (engine::Texture* picture = engine::director()->textures().find(replaced.c_str()))
            picture->decodeAhead();
    }
}

}  // namespace

// Made on first use and again after setPreLoadingOk() has dropped it. Unpacking reports back
// through the onZip... methods.
VLZip& UpdateProcessor::unzipper() {
    if (!zip_) {
        zip_ = engine::make<VLZip>();
        zip_->setDelegate(this);
    }
    return *zip_;
}

void UpdateProcessor::unpackFirstInstall() {
    // Emptying the package also empties its archive path, by which isUnpackingFirstInstall()
    // recognizes this case. It must come before the unpacking starts, since the callbacks choose
    // their branch by it.
    package_ = {};
    packageIndex_ = 0;
    showUNZipNode();
    unzipper().uncompressApkResources();
    report(KitEvent::FirstInstallBegins);
}

// Only starts the work; onZipUncompressCompleted() or onZipUncompressError() carries on. The
// folder must start out empty, because whatever lies in it afterwards is moved among the resources
// along with the package.
void UpdateProcessor::unZip() {
    saveErrorMsgToBuffer(UpdateReport::Unpacking, package_.name);
    const VLString folder = VLPath::getResourcePath() + kUnpackedFiles;
    // An unpacking that was stopped may have left files there.
    std::error_code ignored;
    std::filesystem::remove_all(folder.str(), ignored);
    VLDirectory::createDirectory(folder.c_str());
    unzipper().uncompressFile(package_.archive.c_str(), folder.c_str());
}

void UpdateProcessor::onZipUncompressBegin(VLZip* /*zip*/, const char* /*name*/) {
    const VLString text = isUnpackingFirstInstall() ? installText() : versionText();
    report(isUnpackingFirstInstall() ? KitEvent::FirstInstallUnpacking : KitEvent::UnpackingBegan, text);
    report(StartStep::UnpackingBegan, text);
}

void UpdateProcessor::onZipUncompressing(VLZip* /*zip*/, const char* /*name*/, int percent) {
    auto* window = UpdateWindowControllor::current();
    if (!window) return;
    // These two kinds have opened the unpacking bar through showUNZipNode(). The others go on in
    // the download view, where the percentage takes the place of the speed.
    if (isUnpackingFirstInstall() || package_.kind == PackageKind::Installer)
        return window->setUnZipPer(static_cast<unsigned>(percent));
    window->showWaitingAni(false);
    window->setDes(languageText("strcf029"), (VLString(languageText("str2927")) + percent + "%").c_str());
}

// Also called when unpacking went well but moving the files failed. After a first install there is
// no archive to delete and no name to add to the text; its marker isn't written either, so
// isFirstTimeInstall() stays true.
void UpdateProcessor::onZipUncompressError(VLZip* /*zip*/, const char* name) {
    saveErrorMsgToBuffer(UpdateReport::UnpackingFailed, name ? name : "zip file null");
    if (isUnpackingFirstInstall()) {
        report(KitEvent::FirstInstallFailed, installText());
    } else {
        deletePackage();
        report(KitEvent::UnpackingFailed, versionText());
    }
    VLString text = languageText(kUnpackingFailedKey);
    if (!package_.name.isEmpty()) text += VLString(" error:") + package_.name;
    report(StartStep::UnpackingFailed, text);
    ask(kQuitKey, text, &UpdateProcessor::onCloseGame);
}

void UpdateProcessor::onZipUncompressCompleted(VLZip* zip, const char* name) {
    if (isUnpackingFirstInstall()) return onFirstInstallCompleted();
    // Must happen before the move below, which puts the new files in place of those that the
    // pictures on the map came from.
    if (isDuringPlay()) decodeReplacedPictures();
    // Moving the files runs in the background with a copy of the path. The processor may be gone
    // when it ends, hence the weak reference.
    engine::runAsync(
        [resources = VLPath::getResourcePath().str()] { return installUnpackedFiles(resources); },
        [self = engine::Weak<UpdateProcessor>(this)](bool hasMoved) {
            if (!self) return;
            if (hasMoved) return self->onPackageInstalled();
            self->onZipUncompressError(self->zip_, self->package_.archive.c_str());
        });
}

void UpdateProcessor::onFirstInstallCompleted() {
    reloadAniConfig();
    LanguageTextParser::getSingleton()->reloadSrvCfg();
    if (auto* window = UpdateWindowControllor::current()) window->showUzZipNode(false);
    // The resources that came with the application may already be outdated, so the update server
    // is asked straight after they are unpacked.
    sendRequestMsg();
    setFirstTimeInstallCompleted();
    report(KitEvent::FirstInstallCompleted, installText());
    report(StartStep::UnpackingCompleted, installText());
}

// Chooses what follows: an installer leads to a new request, a special package to the end of the
// game, and the rest to the offer's next package, then to the level packages, then to
// updateCompleted().
void UpdateProcessor::onPackageInstalled() {
    deletePackage();
    if (!runningUINode())
        return saveErrorMsgToBuffer(UpdateReport::NoScene, "fun [onZipUncompressCompleted] scene null");
    report(KitEvent::UnpackingCompleted, versionText());
    report(StartStep::UnpackingCompleted, versionText());
    // A level package need not bring its own level file. Any other package has level 0 here, and its level
    // file may name a lower level than before: the level packages above that are then fetched again.
    resourceLevel_ = package_.level;
    // If a package of level 20 leaves a level file that says 10, 20 is saved. For a package of
    // level 0 nothing is saved, and getLocalVer() below takes over the level that the file names.
    if (readResourceLevel() < resourceLevel_) saveResourceLevel(resourceLevel_);
    if (package_.kind == PackageKind::Installer) {
        packageIndex_ = 0;  // The installer may have replaced what the offer's first packages brought.
        return sendRequestMsg();
    }

    // The package may have brought a new list of level packages, a new version and a new level
    // file. All are read again before the choices below, which depend on them.
    levelPackages_ = readLevelPackages();
    getLocalVer();
    if (auto* window = UpdateWindowControllor::current())
        window->setVerInfo(resourceVersion_, offer_.resourceVersion);

    if (package_.kind == PackageKind::Special) {
        closeUpdateInGame();
        showConfirmationWindow(languageText(kResourcesRepairedKey), WIN_YES,
                               {this, &UpdateProcessor::onCloseGame});
        return;
    }
    // With three packages the index goes from 0 to 1 and 2, fetching each time; at 3 the offer is
    // done. A level package leaves the index alone, so the offer doesn't start over.
    if (package_.kind == PackageKind::Resources && ++packageIndex_ < offer_.packages.size())
        return mobileUpdateRes(false);
    // The test for 0 is needed because 0 means no package, yet would pass the comparison with the
    // player's level.
    if (getResLevel() != 0 && getResLevel() <= playerLevel_) return mobileUpdateRes(true);
    packageIndex_ = 0;
    updateCompleted();
}

void UpdateProcessor::pcUpdate() {
    saveErrorMsgToBuffer(UpdateReport::UnpackingInstaller);
    // Keeps what follows the last slash, so "pack/base.zip" gives "base.zip".
    const VLString name = offer_.installerPackage.substr(offer_.installerPackage.findlast("/") + 1);
    vlLog("getFileName:%s", name.c_str());
    const VLString archive =
        LanguageTextParser::getSingleton()->valueOfKeyForUpdate("AndroidSDPathEx") + name;
    // The name comes from the offer and is joined to a folder, so it must be a plain file name
    // before the path is used.
    if (!isPlainFileName(name) || !VLFile::isFileExists(archive.c_str())) {
        vlLog("error!");
        return pcUpdateFailed();
    }
    // The address stays empty because nothing is downloaded; the package goes straight to
    // verifyPackage(). Its kind makes a failed check end in pcUpdateFailed() rather than in a
    // retry.
    package_ = {.kind = PackageKind::Installer, .name = name, .archive = archive};
    showUNZipNode();
    verifyPackage();
}

void UpdateProcessor::pcUpdateFailed() {
    // Both sets of captions must keep the download button at kDownloadButton, since
    // onPcUpdateFailedSelect() tells the buttons apart by that number alone.
    ask(offer_.isMandatory ? kDownloadOrQuitKey : kUpdateOrLaterKey,
        formatText(languageText(kNoInstallerKey), offer_.installerPackage),
        &UpdateProcessor::onPcUpdateFailedSelect)
        ->setTitleImg("img/img2901.png");
}

void UpdateProcessor::onPcUpdateFailedSelect(VLNode* window) {
    if (window->getTag() == kDownloadButton)
        mobileUpdateRes(false);
    else
        exitGame();
}
