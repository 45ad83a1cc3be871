#pragma once

#include "Protocol/UpdateRecords.h"
#include "Update/UpdateFiles.h"
#include "engine/Singleton.h"
#include "vlengine/VLHttpClient.h"
#include "vlengine/VLZip.h"

namespace VLEngine {
class VLNode;
}

class UpDateConfirmationWnd;

// Brings the resources and scripts up to date before the login: asks the update server, downloads and
// installs its packages one by one, runs the scripts and opens the login scene. During play it fetches single
// packages too.
//
// A package is downloaded under a name of ours, checked against its signature, unpacked beside the resources,
// and only then moved among them. So a failure leaves the old version whole.
class UpdateProcessor : public engine::Object,
                        public engine::Singleton<UpdateProcessor>,
                        public VLEngine::VLHttpClientDelegate,
                        public VLEngine::VLZipDelegate {
public:
    UpdateProcessor();

    // During play, only level packages are fetched.
    void startUpdate(bool duringPlay);
    // Asks the update server for the notes on this version, which then open in a window.
    void requestCheckUpdateTip();
    // Shows the window that offers to try again, as after a failed connection.
    void setAccountNetDisconnect() { onHttpRequestError(nullptr, nullptr); }

    // Fetches one package during play. With the flag set, the update window does so when it opens, and the
    // game ends afterwards.
    void updataSpecialZip(const char* address, const char* fileName);
    void setIsInGamePackage(bool inGame) { isInGamePackage_ = inGame; }
    bool isInGamePackage() const { return isInGamePackage_; }
    // Installs the offered installer package from external storage, where the player has copied it.
    void pcUpdate();

    // Drops all work and goes to the login scene, without running the scripts.
    void setPreLoadingOk(bool isOver);
    bool isPreLoadingOver() const { return isPreloadingOver_; }

    // Reads the installed versions anew and returns that of the resources; 0 when it is unknown.
    int getLocalVer();
    int getCurResourceVer() const { return resourceVersion_; }
    int getCurResLevel() const { return resourceLevel_; }
    static int getClientLuaVer();
    // The account server that the update server has named, as "host_port"; empty before its reply.
    const VLEngine::VLString& getRealIP() const { return offer_.accountAddress; }
    // The MB that the offer's notes announce before their first "M".
    int getUpdateResSize() const;

    // Returns true until the packaged resources have been unpacked.
    static bool isFirstTimeInstall();
    static void setFirstTimeInstallCompleted();
    // Switches music and effects as the player left them.
    static void readSoundIsOpenSet();

private:
    enum class Request { None, Update, Notes };
    enum class PackageKind { Resources, Level, Special, Installer };

    // The package that is being fetched or installed.
    struct Package {
        PackageKind kind = PackageKind::Resources;
        VLEngine::VLString address{};
        VLEngine::VLString name{};
        VLEngine::VLString archive{};  // where it lies on the device
        int level = 0;
        int triesLeft = 3;
        bool isFetchingSignature = false;
    };

    using Choice = void (UpdateProcessor::*)(VLEngine::VLNode*);

    // The update server (UpdateProcessor.cpp).
    void sendRequestMsg();
    static bool isUpdateServerConnect();
    void setUpdateServerConnect(Request request);
    void connectUpDateSuc();
    void reconnectUpdate();
    void disconnect();
    void processUpdateMsg(VLEngine::VLDataTransStream& message);
    void proscessVerInfo(VLEngine::VLDataTransStream& message);
    void offerClient(const ClientOffer& offer);
    void offerResources(const __MSG_UpdateInfo& offer);
    void checkUpdate();
    // Returns the level of the next level package; 0 when there is none.
    int getResLevel() const;

    // The captions of the buttons of two questions, split by "_". The first button downloads.
    static constexpr const char* kUpdateOrLaterKey = "str2910";
    static constexpr int kDownloadButton = 0;
    // The player's choices; the node's tag is the number of the button.
    UpDateConfirmationWnd* ask(const char* captionsKey, const VLEngine::VLString& text, Choice chosen);
    // Returns the message that it shows.
    VLEngine::VLString showConnectionError();
    void onUpdateSelect(VLEngine::VLNode* window);
    void onOverTimeSelect(VLEngine::VLNode* window);
    void onPcUpdateFailedSelect(VLEngine::VLNode* window);
    void onCloseGame(VLEngine::VLNode* window);
    void openClientAddress() const;
    void updateClient(VLEngine::VLNode* window);
    void forceUpdateClient(VLEngine::VLNode* window);
    static void showWaitingAni(bool shown);

    // Downloads (UpdateProcessor_download.cpp).
    void mobileUpdateRes(bool isLevelPackage);
    void fetchLevelPackage();
    void fetch(const Package& package);
    void download();
    void onHttpGetBegin(VLEngine::VLHttpClient* client, const char* address) override;
    void onHttpSpeed(VLEngine::VLHttpClient* client, const char* address, int speed) override;
    void onHttpGetting(VLEngine::VLHttpClient* client, const char* address, int total, int done) override;
    void onHttpGetCompleted(VLEngine::VLHttpClient* client, const char* address) override;
    void onHttpGetError(VLEngine::VLHttpClient* client, const char* address) override;
    void onHttpRequestError(VLEngine::VLHttpClient* client,
                            const VLEngine::VLHttpRequestDetail* detail) override;
    void showProgress(float packageFraction) const;
    bool isFreeOfStorage();
    void verifyPackage();
    void onPackageVerified(bool isValid);
    void deletePackage() const;
    // Names the version that is on its way, for the statistics.
    VLEngine::VLString versionText() const;

    // Unpacking (UpdateProcessor_unpack.cpp).
    VLEngine::VLZip& unzipper();
    void unpackFirstInstall();
    // The resources that came with the application are no package of a server's.
    bool isUnpackingFirstInstall() const { return package_.archive.isEmpty(); }
    void unZip();
    void onZipUncompressBegin(VLEngine::VLZip* zip, const char* name) override;
    void onZipUncompressing(VLEngine::VLZip* zip, const char* name, int percent) override;
    void onZipUncompressError(VLEngine::VLZip* zip, const char* name) override;
    void onZipUncompressCompleted(VLEngine::VLZip* zip, const char* name) override;
    void onFirstInstallCompleted();
    void onPackageInstalled();
    void pcUpdateFailed();

    // The end (UpdateProcessor_finish.cpp).
    void updateCompleted();
    // Also true when the player has left the game while a package that was asked for there is on its way.
    bool isDuringPlay() const;
    void closeUpdateInGame();
    static void loadLua();
    static void openLoginScene();

    int resourceVersion_ = 0;
    int resourceLevel_ = 0;
    int playerLevel_ = 0;
    LevelPackages levelPackages_;

    Request pendingRequest_ = Request::None;
    bool awaitsReply_ = false;
    std::optional<UpdateReply> lastReply_;  // to the last request
    __MSG_UpdateInfo offer_;
    VLEngine::VLString clientAddress_;

    engine::Ref<VLEngine::VLHttpClient> http_;
    engine::Ref<VLEngine::VLZip> zip_;
    Package package_;
    // The offer's next package. It stays above 0 while an update is broken.
    std::size_t packageIndex_ = 0;
    int bytesPerSecond_ = 0;
    bool duringPlay_ = false;
    bool isInGamePackage_ = false;
    bool isPreloadingOver_ = false;
};
