// The update server.
#include "server/Update.h"

#include "Data/TextLines.h"
#include "server/Http.h"
#include "server/Inventory.h"
#include "server/Npcs.h"

namespace sample {

namespace {

constexpr int kShippedVersion = 100;
constexpr double kDownloadSeconds = 3;

// Returns the package's size in KB.
int putPackage(Server& server) {
    WebServer& web = server.state<WebServer>();
    const std::string name = kUpdatePackage;
    // The files are read anew on each call, so a package rebuilt while the server runs is the one
    // put up.
    const std::string path = server.options().sampleFolder + "/update/" + name;
    const std::string archive = readText(path.c_str());
    // The download is stretched to three seconds except in tests, which get it without delay.
    web.put(name, archive, server.options().isInTest ? 0 : kDownloadSeconds);
    web.put(name + ".sig", readText((path + ".sig").c_str()));
    // Whole KB, rounded down: 2560 bytes give 2, and fewer than 1024 give 0.
    return static_cast<int>(archive.size() / 1024);
}

void answerUpdateRequest(Session& session, Message& message) {
    const auto request = readRecord<UpdateRequest>(message);
    if (!request) return;
    Server& server = session.server();
    // Version 100 is still due, while 101, the version on offer, is not. A client that has updated
    // isn't offered the same package again.
    const bool isDue = server.options().offersUpdate && request->resourceVersion <= kShippedVersion;
    __MSG_UpdateInfo offer = isDue ? offerPackage(server) : emptyOffer(server);
    // Keeps the reply from naming a version below the client's own: a client at 101 gets an empty
    // offer raised from 100 to 101.
    offer.resourceVersion = std::max(offer.resourceVersion, request->resourceVersion);
    server.log("A client with version {} {}", request->resourceVersion,
               isDue ? "is offered an update" : "is up to date");
    session.send(makeMessage(UpdateReply::Resources, offer));
}

void sendVersionNotes(Session& session) {
    session.send(
        makeMessage(NotesKind::Notes, VersionNotes{.lines = {"一、桃源镇开放。", "二、渡口新到一批货物。"}}));
}

// The client then fetches the package from the address in its language table: see repairAddress().
void reportChangedFile(Session& session) {
    constexpr std::uint16_t kCheckResults = 3;
    // The package has to be on the web server before the result goes out, since the client fetches
    // it in response.
    putPackage(session.server());
    // One file, number 1, whose result is not 1.
    session.send(makeMessage(_MSG_FILE_CHECK, kCheckResults, std::uint8_t{1}, 1, 0));
}

const Area kUpdate([](Server& server) {
    // The same message number is handled twice: here on the update service, and below on the game
    // server, where it is only answered with a notice.
    server.on(Service::Update, _MSG_UPDATE, answerUpdateRequest);
    addOption(server, kSteward, {"系统", "版本说明"}, sendVersionNotes);
    // The button of the version notes that looks for updates asks the game server.
    server.on(_MSG_UPDATE, [](Session& session, Message&) { refuse(session, "已是最新版本"); });
    addOption(server, kSteward, {"系统", "修复文件"}, reportChangedFile);
});

}  // namespace

__MSG_UpdateInfo emptyOffer(Server& server) {
    __MSG_UpdateInfo offer;
    offer.resourceVersion = kShippedVersion;
    offer.accountAddress = fmt::format("127.0.0.1_{}", server.port(Service::Account));
    return offer;
}

__MSG_UpdateInfo offerPackage(Server& server) {
    // Starts from the empty offer to keep its account address; the version is then replaced.
    __MSG_UpdateInfo offer = emptyOffer(server);
    offer.baseAddress = server.state<WebServer>().baseAddress();
    offer.resourceVersion = kShippedVersion + 1;
    offer.notes = "新版本带来了一句新的问候，是否现在下载？";
    offer.packages = {kUpdatePackage};
    // Puts the files up as well as measuring them, so they are in place before the caller sends
    // the offer.
    offer.totalKB = putPackage(server);
    return offer;
}

std::string repairAddress(Server& server) {
    // Only composes the address. The package itself is put up when an offer or a repair calls for
    // it.
    return server.state<WebServer>().baseAddress() + kUpdatePackage;
}

}  // namespace sample
