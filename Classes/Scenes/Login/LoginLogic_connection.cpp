// Which server the main connection goes to, and the switch to another game server.
#include "Bridge/StartSteps.h"
#include "Chat/Api.h"
#include "Core/SceneFunctions.h"
#include "Core/ScriptCalls.h"
#include "Core/Send.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "Scenes/Login/LoginLogic.h"
#include "Scenes/Login/NetException.h"
#include "UI/Messages.h"
#include "Update/Api.h"
#include "engine/Director.h"
#include "engine/Scheduler.h"
#include "vlengine/VLDataTransThread.h"

#include <limits>

using namespace VLEngine;

namespace {

constexpr int kServerTimeoutSeconds = 30;
constexpr int kOtherServerTimeoutSeconds = 35;
constexpr float kUntilClosed = std::numeric_limits<float>::infinity();
constexpr float kSecondsToRead = 3;  // as long as a message stays open

VLDataTransThread& mainConnection() {
    return *VLDataTransThread::getSingleton();
}

void connect(VLDataTransThread& connection, const VLString& host, int port) {
    connection.setParams(host.c_str(), static_cast<std::uint16_t>(port));
    connection.run();
}

VLString addressOf(const VLDataTransThread& connection) {
    return connection.getHost() + ":" + connection.getPort();
}

// Host and port are all that tells the account server from a game server.
bool targetsAccountServer(const VLDataTransThread& connection) {
    return connection.getHost() == getAccountServerIp() && connection.getPort() == getAccountServerPort();
}

std::map<int, VLString> namedAccountServer() {
    return UpdateProcessor::getSingleton()->getRealIP().split("_");
}

VLString setting(const char* key) {
    return LanguageTextParser::getSingleton()->valueOfKeyForUpdate(key);
}

}  // namespace

VLString getAccountServerIp() {
    const auto parts = namedAccountServer();
    return parts.empty() ? setting("VorLanAddr") : parts.at(0);
}

int getAccountServerPort() {
    const auto parts = namedAccountServer();
    return (parts.size() > 1 ? parts.at(1) : setting("VorLanPort")).toInt();
}

void LoginLogic::connectMain(const VLString& host, int port) {
    // A server's notice has explained the end of the old link, but not of this one.
    ChatProcessor::getSingleton()->setIsSeverRet(false);
    // An update may still wait for its answer on this connection.
    setNetRecall();
    NetException::getSingleton()->init();
    connect(mainConnection(), host, port);
}

void LoginLogic::setAccountServerConnect() {
    connectMain(getAccountServerIp(), getAccountServerPort());
    report(StartStep::AccountServerConnecting, addressOf(mainConnection()));
}

void LoginLogic::setToGameServerConnect(const char* host, int port) {
    if (!host) return;
    connectMain(host, port);
    report(StartStep::GameServerConnecting, addressOf(mainConnection()));
}

bool LoginLogic::isAccountServerConnect() const {
    return mainConnection().isRunning() && targetsAccountServer(mainConnection());
}

bool LoginLogic::isGameServerConnect() const {
    return mainConnection().isRunning() && !targetsAccountServer(mainConnection());
}

void LoginLogic::setNetRecall() {
    mainConnection().setSelectorOnConnectFailed({this, &LoginLogic::onNetConnectFailed});
    mainConnection().setSelectorOnConnectSuccess({this, &LoginLogic::onNetConnectSuccess});
}

void LoginLogic::onNetConnectSuccess() {
    const int operation = std::exchange(pendingOperation_, OperationNone);
    if (operation == OperationNone) return;
    if (isAccountServerConnect())
        sendMsgToAccountServer(operation);
    else if (isGameServerConnect())
        sendMsgToGameServer(operation);
}

void LoginLogic::onNetConnectFailed(VLDataTransThread* connection) {
    report(targetsAccountServer(*connection) ? StartStep::AccountServerFailed : StartStep::GameServerFailed,
           addressOf(*connection));
    giveUpServer();
}

void LoginLogic::Silence::countOn(const VLDataTransThread& connection, float passed) {
    const unsigned messages = connection.receivedCount();
    seconds = messages == messagesHeard ? seconds + passed : 0;
    messagesHeard = messages;
}

void LoginLogic::showWaiting() {
    // The indicator outlasts the timeout, so that it is only ever closed by a reply.
    endWaiting();
    VLActivityIndicator::getSingleton()->show(kServerTimeoutSeconds + 1);
    secondsWaited_ = 0;
}

void LoginLogic::waitForServer() {
    showWaiting();
    silence_ = {.messagesHeard = mainConnection().receivedCount()};
    engine::director()->scheduler().schedule({this, &LoginLogic::checkServerTimeout}, 0);
}

void LoginLogic::stopWaitingForServer() {
    engine::director()->scheduler().unschedule({this, &LoginLogic::checkServerTimeout});
}

bool LoginLogic::isWaitingForServer() const {
    return VLActivityIndicator::getSingleton()->isRunning() &&
           engine::director()->scheduler().isScheduled({getSingleton(), &LoginLogic::checkServerTimeout});
}

void LoginLogic::checkServerTimeout(float seconds) {
    if (!isWaitingForServer()) {
        stopWaitingForServer();
        engine::director()->scheduler().schedule({this, &LoginLogic::leaveTownWithoutLink}, kSecondsToRead);
        return;
    }
    // A server that still talks, such as a login queue with its notices, is not given up.
    silence_.countOn(mainConnection(), seconds);
    secondsWaited_ += seconds;
    if (silence_.seconds >= kServerTimeoutSeconds) return giveUpServer();
    if (secondsWaited_ >= kServerTimeoutSeconds) showWaiting();
}

// A registration during play takes the game's link, so after its answer there is nothing left to play.
void LoginLogic::leaveTownWithoutLink() {
    engine::director()->scheduler().unschedule({this, &LoginLogic::leaveTownWithoutLink});
    if (isInGame() && isAccountServerConnect() && !isWaitingForServer()) returnLoginScreen();
}

void LoginLogic::giveUpServer() {
    stopWaitingForServer();
    pendingOperation_ = OperationNone;
    if (isInGame() || hasGameBegun()) return NetException::getSingleton()->onNetDisconnect();
    mainConnection().stop();
    endWaiting();
    showMessage(languageText(kConnectionLostKey));
}

VLDataTransThread* LoginLogic::getOtherDataThread() const {
    return otherConnection_;
}

void LoginLogic::createNewDataTransThreadToGameServer(const char* host, int port) {
    mainConnection().pause();
    if (otherConnection_) otherConnection_->stop();
    otherConnection_ = engine::make<VLDataTransThread>();
    otherConnection_->setSelectorOnConnectSuccess({this, &LoginLogic::connectOtherSeverSuccess});
    otherConnection_->setSelectorOnConnectFailed({this, &LoginLogic::connectOtherSeverFailed});
    otherConnection_->setSelectorOnInterrupt({this, &LoginLogic::connectOtherSeverFailed});
    connect(*otherConnection_, host, port);
    otherSilence_ = {};
    engine::director()->scheduler().schedule({this, &LoginLogic::checkOtherServerTimeout}, 0);
    checkOtherServerTimeout(0);
}

// A server that never confirms must not leave the player in a town whose own link is paused. One that still
// talks, such as a queue with its notices, is not given up.
void LoginLogic::checkOtherServerTimeout(float seconds) {
    if (!otherConnection_)
        return engine::director()->scheduler().unschedule({this, &LoginLogic::checkOtherServerTimeout});
    otherSilence_.countOn(*otherConnection_, seconds);
    if (otherSilence_.seconds >= kOtherServerTimeoutSeconds) return connectOtherSeverFailed();
    // Most messages close the indicator, which has to cover the town meanwhile.
    VLActivityIndicator::getSingleton()->show(kUntilClosed);
}

void LoginLogic::connectOtherSeverSuccess() {
    if (!otherConnection_) return;
    // The server expects these two bytes without a message frame.
    const std::uint8_t remarks[] = {grant_.remark1, grant_.remark2};
    otherConnection_->getTcpClient()->getConnection()->writeData(remarks, sizeof(remarks));
    callScript("numberOne_connectOtherSever");
    isOtherServerConnected_ = true;
}

void LoginLogic::connectOtherSeverFailed() {
    isOtherServerConnected_ = false;
    if (!otherConnection_) return;
    otherConnection_->stop();
    otherConnection_ = nullptr;
    endWaiting();
    mainConnection().resume();
}

void LoginLogic::replaceOtherDataThread() {
    LoginLogic& logic = *getSingleton();
    if (!logic.otherConnection_) return;
    mainConnection().stop();
    VLDataTransThread::setSingleton(logic.otherConnection_);
    logic.otherConnection_ = nullptr;
    endWaiting();  // The town has a link again.
    logic.setNetRecall();
    NetException::getSingleton()->init();
    onLoginSuccess();
}
