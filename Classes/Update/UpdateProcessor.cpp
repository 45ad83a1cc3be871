// The exchange with the update server, and what the player decides about it.
#include "Update/UpdateProcessor.h"

#include "Bridge/StartSteps.h"
#include "Core/AppInfo.h"
#include "Core/DeviceId.h"
#include "Core/FormatText.h"
#include "Core/PlatformFunctions.h"
#include "Core/SceneFunctions.h"
#include "Core/Send.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "Data/TextLines.h"
#include "DesignUnits.h"
#include "UI/Messages.h"
#include "Update/CheckUpdateWnd.h"
#include "Update/PackageFiles.h"
#include "Update/UpDateConfirmationWnd.h"
#include "Update/UpdateWindowControllor.h"
#include "VLTextBox.h"
#include "engine/Director.h"
#include "engine/Scheduler.h"
#include "vlengine/VLDataTransThread.h"
#include "vlengine/VLMessageCenter.h"
#include "vlengine/VLPath.h"

using namespace VLEngine;

namespace {

constexpr const char* kNewClientKey = "strcf024";
constexpr const char* kNoConnectionKey = "str2912";
constexpr const char* kRetryGoOnOrQuitKey = "str2911";

constexpr float kReplyTimeoutSeconds = 30;
// Up to and including this size, a mandatory update starts without the slideshow.
constexpr int kMaxSilentUpdateKB = 2047;

VLDataTransThread& connection() {
    return *VLDataTransThread::getSingleton();
}

VLString serverHost() {
    return LanguageTextParser::getSingleton()->valueOfKeyForUpdate("VorUpdateServerIP");
}

// The setting "VorUpdateIP" holds the port, in spite of its name; the host has a setting of its
// own.
std::uint16_t serverPort() {
    return static_cast<std::uint16_t>(
        numberIn(LanguageTextParser::getSingleton()->valueOfKeyForUpdate("VorUpdateIP")));
}

// A login that the player begins on the home page takes the connection from an update.
bool ownsConnection() {
    return connection().getHost() == serverHost() && connection().getPort() == serverPort();
}

void showSlideshow() {
    if (auto* window = UpdateWindowControllor::current()) window->showLoadGame();
}

// Other windows put the number behind the same text, so it may lack the placeholder.
VLString versionHeading() {
    const VLString text = languageText("str2920");
    const VLString heading = formatText(text, kClientVersionName);
    // A text that comes back unchanged had no placeholder, so the version is appended.
    return heading == text ? text + kClientVersionName : heading;
}

void showVersionNotes(const VersionNotes& notes) {
    const VLString heading = versionHeading();
    CheckUpdateWnd* window =
        CheckUpdateWnd::newUpDateConfirmationWnd(languageText("str2919"), heading.c_str());
    window->addToCurScene();
    for (const VLString& line : notes.lines) window->getTextBox()->addLine(line.c_str());
}

}  // namespace

// Replies don't return to the method that asked: the message center hands them to these two
// methods by their message number.
UpdateProcessor::UpdateProcessor() {
    VLMessageCenter::getSingleton()->registCommand(_MSG_UPDATE, {this, &UpdateProcessor::processUpdateMsg});
    VLMessageCenter::getSingleton()->registCommand(_MSG_VERSION_NOTES,
                                                   {this, &UpdateProcessor::proscessVerInfo});
}

void UpdateProcessor::startUpdate(bool duringPlay) {
    report(StartStep::UpdateBegins);
    duringPlay_ = duringPlay;
    // sendRequestMsg would point the main connection at the update server, so this path leaves the
    // request out.
    if (duringPlay) {
        getLocalVer();
        mobileUpdateRes(true);
    } else if (isFirstTimeInstall()) {
        unpackFirstInstall();
    } else {
        sendRequestMsg();
    }
}

void UpdateProcessor::sendRequestMsg() {
    showWaitingAni(true);
    // Without a connection this call only starts one. connectUpDateSuc calls the method again once
    // it stands, and the request goes out then.
    if (!isUpdateServerConnect()) return setUpdateServerConnect(Request::Update);
    getLocalVer();
    // The last report is read from the file here, before the next statement overwrites it with
    // Requested. In the other order, the server would only learn of this request, not how the
    // previous update ended.
    const UpdateRequest request{.appName = getAppName(),
                                .resourceVersion = resourceVersion_,
                                .clientVersion = kClientVersion,
                                .lastReport = getLoaclErrorMsg(),
                                .deviceId = getMac()};
    saveErrorMsgToBuffer(UpdateReport::Requested, formatText("%d:%s:%d:%d", request.kind, request.appName,
                                                             request.resourceVersion, request.clientVersion));
    send(makeMessage(_MSG_UPDATE, request));
    report(StartStep::UpdateRequested);
    awaitsReply_ = true;
    // processUpdateMsg takes an offer of a new client only while this is empty, so each request
    // has to clear it.
    lastReply_.reset();
    // Silence is treated like a broken connection. disconnect cancels this timeout, and so does
    // the offer of a new client.
    engine::director()->scheduler().schedule({this, &UpdateProcessor::reconnectUpdate}, kReplyTimeoutSeconds);
}

// Sets no timeout and leaves awaitsReply_ alone, as proscessVerInfo takes notes whenever they
// come.
void UpdateProcessor::requestCheckUpdateTip() {
    if (!isUpdateServerConnect()) return setUpdateServerConnect(Request::Notes);
    send(makeMessage(NotesKind::Notes, kClientVersion, std::uint8_t{1}));
    report(StartStep::UpdateRequested);
}

// A running connection isn't enough, since it may lead to another server.
bool UpdateProcessor::isUpdateServerConnect() {
    return connection().isRunning() && ownsConnection();
}

void UpdateProcessor::setUpdateServerConnect(Request request) {
    // Kept until the connection stands, when connectUpDateSuc sends what was asked for. It is set
    // before run, so that the callback finds it.
    pendingRequest_ = request;
    connection().setParams(serverHost().c_str(), serverPort());
    connection().setSelectorOnConnectFailed({this, &UpdateProcessor::reconnectUpdate});
    connection().setSelectorOnInterrupt({this, &UpdateProcessor::reconnectUpdate});
    connection().setSelectorOnConnectSuccess({this, &UpdateProcessor::connectUpDateSuc});
    connection().run();
    report(StartStep::UpdateConnecting);
}

void UpdateProcessor::connectUpDateSuc() {
    // The connection may have gone to a login in the meantime, and the request must not be sent
    // there.
    if (!isUpdateServerConnect()) return;
    report(StartStep::UpdateConnected);
    // Cleared before the request is sent: sendRequestMsg may find the connection lost and store a
    // new pending request, which clearing afterwards would erase.
    const Request request = std::exchange(pendingRequest_, Request::None);
    if (request == Request::Update) sendRequestMsg();
    if (request == Request::Notes) requestCheckUpdateTip();
}

// Only the player decides to connect again. A server that has offered a new client may have no more to say.
void UpdateProcessor::reconnectUpdate() {
    if (!ownsConnection() || (awaitsReply_ && lastReply_ == UpdateReply::NewClient)) return disconnect();
    report(StartStep::UpdateConnectionFailed);
    disconnect();
    // showConnectionError asks the player and returns the text it showed, so the report holds the
    // same words.
    report(StartStep::UpdateGivenUp, showConnectionError());
}

// Ends the wait as well as the connection, so that processUpdateMsg drops replies that still
// arrive. A connection that now leads to another server is left running.
void UpdateProcessor::disconnect() {
    awaitsReply_ = false;
    engine::director()->scheduler().unschedule({this, &UpdateProcessor::reconnectUpdate});
    if (ownsConnection()) connection().stop();
}

// A reply that can't be read is ignored, and the timeout then tells the player. Resources may still be
// offered after a new client, while the player thinks about that one.
void UpdateProcessor::processUpdateMsg(VLDataTransStream& message) {
    if (!awaitsReply_) return;
    const auto kind = readRecord<UpdateReply>(message);
    // Only the first offer of a client counts for each request, so the player isn't asked twice.
    if (kind == UpdateReply::NewClient && !lastReply_) {
        if (const auto offer = readRecord<ClientOffer>(message)) offerClient(*offer);
    } else if (kind == UpdateReply::Resources) {
        if (const auto offer = readRecord<__MSG_UpdateInfo>(message)) offerResources(*offer);
    }
}

// The kind is read first because it decides what follows: one text for the two notices, a list of
// lines for the two sorts of notes. Other kinds show nothing, and neither does a record that can't
// be read.
void UpdateProcessor::proscessVerInfo(VLDataTransStream& message) {
    const auto kind = readRecord<NotesKind>(message);
    if (kind == NotesKind::Notice || kind == NotesKind::OtherNotice) {
        if (const auto text = readRecord<VLString>(message))
            CheckUpdateWnd::newUpDateConfirmationWnd(nullptr, text->c_str())->addToCurScene();
    } else if (kind == NotesKind::Notes || kind == NotesKind::OtherNotes) {
        if (const auto notes = readRecord<VersionNotes>(message)) showVersionNotes(*notes);
    }
}

void UpdateProcessor::offerClient(const ClientOffer& offer) {
    lastReply_ = UpdateReply::NewClient;
    // The player may think longer than the timeout, which would otherwise put a connection error
    // over the question.
    engine::director()->scheduler().unschedule({this, &UpdateProcessor::reconnectUpdate});
    showWaitingAni(false);
    clientAddress_ = offer.address;
    if (offer.isForced) {
        // A forced client makes resources pointless, so nothing more is awaited. With an optional
        // one the connection stays open and awaitsReply_ stays set, which lets an offer of
        // resources still come in.
        disconnect();
        showConfirmationWindow(languageText(kNewClientKey), WIN_YES,
                               {this, &UpdateProcessor::forceUpdateClient});
    } else {
        showConfirmationWindow(languageText(kNewClientKey), WIN_YES_NO,
                               {this, &UpdateProcessor::updateClient});
    }
    report(StartStep::NewClientOffered);
}

// A number stands for no address. Any other text may be the link of a store, which the shell knows.
void UpdateProcessor::openClientAddress() const {
    if (!clientAddress_.isEmpty() && clientAddress_.toInt() == 0) openUrl(clientAddress_.c_str());
}

// Yes and No both lead on to the resources or to the end of the update; Yes only opens the address
// first.
void UpdateProcessor::updateClient(VLNode* window) {
    if (window->getTag() == MessageWindow::kNoAnswer) return;
    if (window->getTag() == MessageWindow::kYes) openClientAddress();
    // Resources may have been offered meanwhile.
    if (lastReply_ == UpdateReply::Resources) return checkUpdate();
    updateCompleted();
}

void UpdateProcessor::forceUpdateClient(VLNode* window) {
    if (window->getTag() == MessageWindow::kNoAnswer) return;
    openClientAddress();
    VLPay::getSingleton()->adExitGame();
}

void UpdateProcessor::offerResources(const __MSG_UpdateInfo& offer) {
    disconnect();
    // Must be read before the next line overwrites it. It tells whether the question about the
    // client came first, in which case updateClient calls checkUpdate later.
    const bool isAskedAboutClient = lastReply_ == UpdateReply::NewClient;
    lastReply_ = UpdateReply::Resources;
    showWaitingAni(false);
    // A broken update goes on with the package that is missing, if the offer is still the same.
    if (offer != offer_) packageIndex_ = 0;
    offer_ = offer;
    // No window can be shown without a scene. The offer is kept, but the update stops here and the
    // report tells the server why.
    if (!runningUINode())
        return saveErrorMsgToBuffer(UpdateReport::NoScene, "fun [processUpdateMsg] scene null");
    if (auto* window = UpdateWindowControllor::current())
        window->setVerInfo(resourceVersion_, offer_.resourceVersion);
    report(StartStep::ResourcesOffered);
    if (!offer_.packages.empty()) report(StartStep::PackagesOffered);
    // getResLevel searches this list, so it is read before checkUpdate can run.
    levelPackages_ = readLevelPackages();
    // Otherwise the update goes on when the player has answered.
    if (!isAskedAboutClient) checkUpdate();
}

// Decides between three ways: finish because nothing is needed, ask the player, or start at once.
// It needs the offer, the level packages and the installed versions to be in place.
void UpdateProcessor::checkUpdate() {
    // The first packages of a broken update may have brought the offered version already.
    const bool isBroken = packageIndex_ > 0;
    const bool needsResources = !offer_.packages.empty() && offer_.resourceVersion != resourceVersion_;
    // With resource level 20, player level 35 and packages for 30 and 50, getResLevel gives 30,
    // which is below 35, so the package is needed. At player level 30 it isn't yet. A result of 0
    // means that the list has nothing higher.
    const bool needsLevel = getResLevel() != 0 && getResLevel() < playerLevel_;
    if (!isBroken && !needsResources && !needsLevel) return updateCompleted();

    report(KitEvent::UpdateNeeded);
    if (offer_.isMandatory && offer_.totalKB <= kMaxSilentUpdateKB) return mobileUpdateRes(false);
    // Written before the player answers, so that the next request tells the server if the game
    // ends at this point.
    saveErrorMsgToBuffer(isAndroid() ? UpdateReport::OfferedOnAndroid : UpdateReport::Offered);
    // The question shows the notes, so an optional update without notes starts unasked, like a
    // large mandatory one.
    if (!offer_.isMandatory && !offer_.notes.isEmpty())
        return ask(kUpdateOrLaterKey, offer_.notes, &UpdateProcessor::onUpdateSelect)
            ->setTitleImg("img/img2902.png");
    showSlideshow();
    mobileUpdateRes(false);
}

// Returns the level of the first listed package above the installed level, or 0 without one. It is
// the next level only if the list is in rising order.
int UpdateProcessor::getResLevel() const {
    for (const LevelPackage& package : levelPackages_.packages)
        if (package.level > resourceLevel_) return package.level;
    return 0;
}

// Takes the size from the notes, as the number right before the first "M". In "Size: 12.5MB" the
// search goes back from the "M" to the blank, and numberIn gets "12.5MB"; the result has no
// fraction.
int UpdateProcessor::getUpdateResSize() const {
    const std::string& notes = offer_.notes.str();
    const std::size_t unit = notes.find('M');
    // An "M" at the very start has nothing before it, and unit - 1 would wrap around to the
    // largest value.
    if (unit == std::string::npos || unit == 0) return 0;
    const std::size_t beforeNumber = notes.find_last_not_of("0123456789.", unit - 1);
    return beforeNumber == std::string::npos ? 0 : static_cast<int>(numberIn(notes.substr(beforeNumber + 1)));
}

// The chosen method gets the window and reads the button's number from its tag. The window is
// returned so that the caller can still add to it, as checkUpdate does with a title image.
UpDateConfirmationWnd* UpdateProcessor::ask(const char* captionsKey, const VLString& text, Choice chosen) {
    auto* window = UpDateConfirmationWnd::newUpDateConfirmationWnd(languageText(captionsKey), text.c_str());
    window->setBtnSelector({this, chosen});
    window->addToCurScene();
    return window;
}

VLString UpdateProcessor::showConnectionError() {
    VLString text = languageText(kNoConnectionKey);
    // The reason of the network layer is added only if there is one; otherwise the general text
    // stands alone.
    if (const VLString& reason = connection().getTcpClient()->getLastErrInfo(); !reason.isEmpty())
        text += VLString(" ") + languageText("str9257") + reason;
    showWaitingAni(false);
    ask(kRetryGoOnOrQuitKey, text, &UpdateProcessor::onOverTimeSelect);
    return text;
}

// The question is only asked about an update that isn't mandatory.
void UpdateProcessor::onUpdateSelect(VLNode* window) {
    // Any button but the download one counts as a refusal, and the game goes on with the resources
    // it has.
    if (window->getTag() != kDownloadButton) return updateCompleted();
    showSlideshow();
    mobileUpdateRes(false);
}

// A retry during play fetches the current package again from what package_ holds. At the start it
// repeats the whole request, and with it the connection.
void UpdateProcessor::onOverTimeSelect(VLNode* window) {
    // The order must match the captions of kRetryGoOnOrQuitKey, since a tag is the caption's
    // place: 0 retries, 1 goes on, 2 quits.
    enum Button { kRetry, kGoOn, kQuit };
    if (window->getTag() == kQuit) return exitGame();
    if (window->getTag() == kGoOn) return updateCompleted();
    // During play the main connection belongs to the game server.
    if (isDuringPlay())
        fetch({package_.kind, package_.address, package_.name, {}, package_.level});
    else
        sendRequestMsg();
}

void UpdateProcessor::onCloseGame(VLNode* window) {
    if (window->getTag() == MessageWindow::kNoAnswer) return;
    // Has to be saved before the game exits, so that the next request can carry it.
    saveErrorMsgToBuffer(UpdateReport::ClosedByPlayer);
    exitGame();
}

// Does nothing when there is no update window, so callers needn't check for one.
void UpdateProcessor::showWaitingAni(bool shown) {
    if (auto* window = UpdateWindowControllor::current()) window->showWaitingAni(shown);
}
