// From the first start to the home page, with and without packages.
#include "server/Update.h"

#include "Core/SceneFunctions.h"
#include "Core/Upcalls.h"
#include "Protocol/WindowTags.h"
#include "Scenes/Login/LoginLogic.h"
#include "Scenes/MapFunctions.h"
#include "Scenes/MapLayer.h"
#include "Update/UpdateProcessor.h"
#include "VLNode.h"
#include "engine/Director.h"
#include "engine/TextureCache.h"
#include "server/Http.h"
#include "support/BuildPaths.h"
#include "support/Device.h"
#include "support/Files.h"
#include "support/Journey.h"
#include "vlengine/VLAnimationFactory.h"
#include "vlengine/VLInputStream.h"

#include <fmt/format.h>

#include <filesystem>

namespace {

namespace fs = std::filesystem;
using sample::kUpdatePackage;
using std::string;
using Files = std::vector<std::pair<string, string>>;

// Names inside an archive are relative to the client's folder, so a package that holds this path
// replaces the installed version file.
constexpr const char* kVersionFile = "common/UIResource_HD/version.ini";
constexpr const char* kLevelFile = "common/UIResource_HD/level.ini";
constexpr const char* kOldGreeting = "青山不改";
constexpr const char* kNewGreeting = "更新已毕";
constexpr const char* kFailed = "未能取得更新";
constexpr const char* kRing = "common/ani/img/ring.png";
constexpr const char* kIce = "common/ani/img/sheet600001.png";

// The two files belong together: a home page with 101 and the new greeting shows that both
// arrived. Packages that carry the version file alone leave the greeting as it was.
const Files kVersion101 = {{kVersionFile, "resVer 101"},
                           {"common/lua/greeting.lua", "GREETING = '更新已毕'"}};

// Frames usually wait for all workers, so that a whole update would pass between two of them.
void letFramesRunDuringWork(test::Player& player, bool runs = true) {
    // The device's flag has the opposite sense, so the argument is negated: runs = true means that
    // frames don't wait for workers.
    player.ask([](bool waits) { test::Device::current().setWaitsForWorkers(waits); }, !runs);
}
// The frames then pass much faster than the work.
constexpr float kWorkSeconds = 3000;

// Serves update offers from a local server and follows the client from its start to the home page
// or to the end of the game. The client is started again within a test to see what an earlier run
// has left in its folder.
class Update : public test::Journey {
protected:
    Update() {
        // The handler reads offer when a request comes in, not when it is registered. A test can
        // therefore change the offer before a restart or before it taps 重试, and the next request
        // gets the new one.
        server.on(sample::Service::Update, _MSG_UPDATE, [this](sample::Session& session, auto&) {
            session.send(makeMessage(UpdateReply::Resources, offer));
        });
    }

    // The signature covers the exact bytes of the archive and lies beside it under the same name
    // with .sig added. Replacing the archive later through web.put alone leaves a signature that
    // no longer fits, which some tests do on purpose.
    void putSigned(const string& name, const string& archive) {
        const test::TemporaryFolder folder;
        const string command =
            fmt::format("openssl dgst -sha256 -sign {}/sample/update/private.pem -out {} {}",
                        test::buildFolder, folder / "sig", folder.write("zip", archive));
        // A failed assertion leaves only this helper. Nothing is put on the web then, and the
        // calling test goes on.
        ASSERT_EQ(std::system(command.c_str()), 0);
        web.put(name, archive);
        web.put(name + ".sig", test::contentOf(folder / "sig"));
    }
    void acceptOffer() {
        player.start();
        player.tap("立即更新");
    }
    // May be called with or without a start before it. The last check makes sure that the work
    // folder of the update is gone once the home page is there.
    void expectHomePage(int version, const char* greeting) {
        player.reachHomePage();
        EXPECT_TRUE(player.sees(fmt::format("资源版本 {}", version))) << player.shownTexts();
        EXPECT_TRUE(player.sees(greeting));
        EXPECT_FALSE(fs::exists(player.folder() / "update.unfinished"));
    }
    // Declining must lead to version 100 with the old greeting, so this also shows that an earlier
    // failed attempt has changed neither.
    void expectOldVersionStarts() {
        player.start();
        player.tap("以后再说");
        expectHomePage(100, kOldGreeting);
    }
    void tapAndExpectTheEnd(const string& button) {
        player.tap(button);
        EXPECT_TRUE(engine::director()->hasEnded());
    }
    // Logs in a hero whose level has a package that he hasn't got yet.
    void logInWithLevelPackage() {
        offer = sample::emptyOffer(server);
        player.folder().write("common/levelUpdata.ini",
                              "clienttype=game\naddr=" + web.baseAddress() + "\n30=l30.zip 1\n");
        // The archive holds the ring's picture under the name of another one, so that a test can
        // tell from the size of the loaded texture whether the file was replaced.
        const string picture = test::contentOf(fs::path(test::buildFolder) / "sample/resources" / kRing);
        putSigned("l30.zip", test::zipArchive({{"l30", "x"}, {kIce, picture}}));
        // The level is set before the login, since it decides that the package listed for level 30
        // is due.
        server.accounts().find("sample")->hero->info.ucLevel = 30;
        player.logIn();
    }
    // Takes the place of the handler from the constructor. The list is captured by value because
    // the handler runs after this function has returned, so later changes to offer don't reach it.
    void offerNewClientFirst(const std::vector<__MSG_UpdateInfo>& resources) {
        server.on(sample::Service::Update, _MSG_UPDATE, [resources](sample::Session& session, auto&) {
            session.send(
                makeMessage(UpdateReply::NewClient, ClientOffer{.address = "market://details?id=game"}));
            for (const __MSG_UpdateInfo& each : resources)
                session.send(makeMessage(UpdateReply::Resources, each));
        });
    }
    // The player has level 40.
    void listLevelPackages() {
        // The length is given because the literal contains zero bytes; without it the string would
        // end after the first one. Read with the lowest byte first, 0x28 is 40.
        player.folder().write("files/Player_level_info", string("\x28\0\0\0", 4));
        player.folder().write("common/levelUpdata.ini", "[all]\nclienttype=game\naddr=" + web.baseAddress() +
                                                            "\n30=l30.zip 1\n40=l40.zip 1\n50=l50.zip 1\n");
    }
    // Each package unpacks to one file that has the package's name without .zip, so the existence
    // of l30, for example, proves that l30.zip was installed.
    void putSmallPackages(std::initializer_list<string> names) {
        for (const string& name : names) putSigned(name + ".zip", test::zipArchive({{name, "x"}}));
    }
    // The client takes this file as the sign that its first install is done, and then unpacks
    // nothing into its folder.
    void skipFirstInstall() { player.folder().write("files/installed1966", "1"); }

    __MSG_UpdateInfo offer = sample::offerPackage(server);
    sample::WebServer& web = server.state<sample::WebServer>();
};

TEST_F(Update, OnlyTheFirstStartUnpacks) {
    offer = sample::emptyOffer(server);
    player.start();
    player.waitFor("正在解压资源");
    expectHomePage(100, kOldGreeting);
    ASSERT_EQ(sent(_MSG_UPDATE).size(), 1U);
    EXPECT_EQ(readRecord<UpdateRequest>(sent(_MSG_UPDATE)[0])->lastReport, "1");

    // A file that the first start unpacked is removed. If the second start unpacked again, the
    // file would be back.
    fs::remove(player.folder() / "common/srv.ini");
    player.start();
    player.reachHomePage();
    EXPECT_FALSE(fs::exists(player.folder() / "common/srv.ini"));
    EXPECT_EQ(readRecord<UpdateRequest>(sent(_MSG_UPDATE).at(1))->lastReport, "0  ");
    VLEngine::VLInputStream installer((player.folder() / "files/ver").c_str());
    installer.readInt();  // the client's version
    EXPECT_EQ(installer.readInt(), 2) << "each start tries to install a downloaded installer";
}

TEST_F(Update, APackageIsDeclinedThenAcceptedAndFetchedOnce) {
    expectOldVersionStarts();
    player.start();
    player.waitFor("是否现在下载");
    EXPECT_TRUE(player.looksLike("update-question"));
    // The speed is on the screen only while the download runs, so frames have to pass during the
    // work. They wait again afterwards, which lets the rest finish quickly.
    letFramesRunDuringWork(player);
    player.tap("立即更新");
    player.waitFor("K/s", kWorkSeconds);
    EXPECT_TRUE(player.seesWidget("888-5555"));
    player.savePicture("update-download");
    letFramesRunDuringWork(player, false);
    expectHomePage(101, kNewGreeting);

    // With 101 installed, the same offer raises no question any more, and the request count stays
    // at one.
    player.start();
    expectHomePage(101, kNewGreeting);
    EXPECT_EQ(web.requestCount(kUpdatePackage), 1);
}

TEST_F(Update, SeveralMandatoryPackagesComeInOrderWithoutAQuestion) {
    // The greeting comes with the first package and 102 with the second. In the reverse order the
    // version file would end at 101, so the home page proves both the content and the order.
    putSigned("a.zip", test::zipArchive(kVersion101));
    putSigned("b.zip", test::zipArchive({{kVersionFile, "resVer 102"}}));
    offer.packages = {"a.zip", "b.zip"};
    offer.resourceVersion = 102;
    offer.isMandatory = true;
    expectHomePage(102, kNewGreeting);
}

TEST_F(Update, AFailedDownloadCanBeTriedAgain) {
    offer.packages = {kUpdatePackage, "missing.zip"};
    acceptOffer();
    player.waitFor(kFailed);
    // The client asks three times for a missing package before it gives up.
    EXPECT_EQ(web.requestCount("missing.zip"), 3);

    // The retry requests a new offer, so this package replaces the missing one. It has no greeting
    // of its own: the new greeting on the home page comes from the package that was fetched before
    // the failure.
    putSigned("last.zip", test::zipArchive({{kVersionFile, "resVer 102"}}));
    offer.packages = {"last.zip"};
    offer.resourceVersion = 102;
    player.tap("重试");
    player.tap("立即更新");
    expectHomePage(102, kNewGreeting);
}

// The first package has already brought the version that is offered.
TEST_F(Update, ANewTryGoesOnWithTheMissingPackage) {
    listLevelPackages();
    // Two files are still missing here, second.zip and l40.zip. The first attempt fails on the
    // former. The retry gets past it and stops at the latter, which is when the player skips the
    // rest.
    putSmallPackages({"l30"});
    offer.packages = {kUpdatePackage, "second.zip"};
    acceptOffer();
    player.waitFor(kFailed);
    putSmallPackages({"second"});
    player.tap("重试");
    player.tap("立即更新");

    // The shell may start the update again after the player has skipped the rest.
    player.tap("跳过更新");
    expectHomePage(101, kNewGreeting);
    putSmallPackages({"l40"});
    UpdateProcessor::getSingleton()->startUpdate(false);
    player.tap("立即更新");
    player.waitUntil("the last package", [&] { return fs::exists(player.folder() / "l40"); });
    expectHomePage(101, kNewGreeting);
    EXPECT_TRUE(fs::exists(player.folder() / "second"));
    EXPECT_EQ(web.requestCount(kUpdatePackage), 1);
    // Three failed requests in the first attempt and one that succeeded after the retry make four.
    // The later update doesn't ask again for what is already installed.
    EXPECT_EQ(web.requestCount("second.zip"), 4);

    // A complete update has nothing more to bring.
    UpdateProcessor::getSingleton()->setAccountNetDisconnect();
    player.tap("重试");
    // Gives a question that shouldn't come the time to appear.
    wait(1);
    EXPECT_FALSE(player.sees("立即更新"));
}

TEST_F(Update, WhatFailsItsChecksIsNeverUnpacked) {
    const string archive = test::zipArchive(kVersion101);
    // The four cases differ in what is wrong: no signature at all, the signature of another
    // archive, a signature of 5000 bytes, and a good signature for a name that contains a folder.
    // The last is refused before anything is requested.
    web.put("unsigned.zip", archive);
    putSigned("changed.zip", test::zipArchive({{kVersionFile, "resVer 101"}}));
    web.put("changed.zip", archive);
    web.put("long.zip", archive);
    web.put("long.zip.sig", string(5000, 'x'));
    putSigned("sub/folder.zip", archive);

    for (const char* name : {"unsigned.zip", "changed.zip", "long.zip", "sub/folder.zip"}) {
        SCOPED_TRACE(name);
        offer.packages = {name};
        acceptOffer();
        player.tap("跳过更新");
        expectHomePage(100, kOldGreeting);
    }
    EXPECT_EQ(web.requestCount("sub/folder.zip"), 0);

    // The package in this folder is the regular one, so what the client objects to is the file
    // address and not the content.
    offer.baseAddress = fmt::format("file://{}/sample/update/", test::buildFolder);
    offer.packages = {kUpdatePackage};
    acceptOffer();
    tapAndExpectTheEnd("退出");
}

TEST_F(Update, ABrokenArchiveLeavesTheOldVersionWhole) {
    const string whole = test::zipArchive(kVersion101);
    Files leaving = kVersion101;
    leaving.emplace_back("../outside", "x");
    Files clashing = kVersion101;
    clashing.emplace_back("common/table", "a file in place of a folder");

    // The archives are signed properly, so they pass the signature check and fail while they are
    // unpacked. The first is cut in half and so lacks the directory at its end, the second has an
    // entry that leads out of the folder, and the third puts a file where a folder is. They start
    // from the files of 101, so a partial install would show up as a new version or greeting.
    for (const string& archive :
         {whole.substr(0, whole.size() / 2), test::zipArchive(leaving), test::zipArchive(clashing)}) {
        putSigned(kUpdatePackage, archive);
        acceptOffer();
        player.waitFor("资源解压失败");
        tapAndExpectTheEnd("退出");
        expectOldVersionStarts();
    }
}

TEST_F(Update, APackageCannotReplaceTheKey) {
    // The package carries both a file in place of the key and client settings that name a key of
    // their own. The version rises to 101, so the package as such is accepted.
    putSigned(kUpdatePackage,
              test::zipArchive({{kVersionFile, "resVer 101"},
                                {"common/update_key.pem", "gone"},
                                {"newSrv.ini", server.clientSettings() + R"("UpdatePublicKey" = "")"}}));
    acceptOffer();
    expectHomePage(101, kOldGreeting);

    // Two steps show that the first key is still in force: this archive fails while the signature
    // of the previous package lies beside it, and is installed once it is signed itself.
    const string next = test::zipArchive({{kVersionFile, "resVer 102"}});
    offer.resourceVersion = 102;
    web.put(kUpdatePackage, next);
    acceptOffer();
    player.waitFor(kFailed);
    putSigned(kUpdatePackage, next);
    player.tap("重试");
    player.tap("立即更新");
    expectHomePage(102, kOldGreeting);
}

TEST_F(Update, AnUpdateThatIsKilledIsDoneAgain) {
    test::Player& victim = other();
    for (const UpdateReport stage : {UpdateReport::Downloading, UpdateReport::Unpacking}) {
        victim.start();
        victim.waitFor("是否现在下载");
        // Otherwise the stage could begin and end between two frames, and the wait below would
        // miss the moment for the kill.
        letFramesRunDuringWork(victim);
        victim.tap("立即更新");
        // The client's last report begins with the number of the stage, which is compared with the
        // one the loop wants.
        const auto hasReachedStage = [&] {
            return victim.ask([] { return getLoaclErrorMsg().toInt(); }) == static_cast<int>(stage);
        };
        victim.waitUntil("the stage", hasReachedStage, kWorkSeconds);
        victim.kill();
    }
    victim.start();
    victim.waitFor("是否现在下载");
    EXPECT_FALSE(fs::exists(victim.folder() / "update.unfinished"));
    victim.kill();

    // A kill while the files move leaves some of them here. PackageFiles_test kills for real.
    for (const auto& [name, content] : kVersion101)
        victim.folder().write("update.unfinished/moving/" + name, content);
    // No button is tapped: the start finishes the interrupted move by itself. The offer of 101
    // then brings nothing newer than what is installed, so no question comes.
    victim.reachHomePage();
    EXPECT_TRUE(victim.sees("资源版本 101"));
    EXPECT_TRUE(victim.sees(kNewGreeting));
}

TEST_F(Update, AServerThatCannotBeReachedIsNamedInTheNextRequest) {
    const VLEngine::VLString working = std::exchange(offer.baseAddress, "http://127.0.0.1:1/");
    acceptOffer();
    player.waitFor(kFailed);
    // The working address must be back before the retry, which asks for a new offer. That second
    // request carries the report about the server that failed.
    offer.baseAddress = working;
    player.tap("重试");
    player.tap("立即更新");
    EXPECT_EQ(readRecord<UpdateRequest>(sent(_MSG_UPDATE).at(1))->lastReport, "2  127.0.0.1:1");
    expectHomePage(101, kNewGreeting);
}

// A download also fails when the storage is full before it ends.
TEST_F(Update, TooLittleStorageEndsTheGameAndFreesTheSpace) {
    // The message names twice the offered size: 2,000,000,000 KB are 1,953,125 MB, and doubled
    // they are 3,906,250 MB.
    offer.totalKB = 2'000'000'000;
    for (const char* name : {kUpdatePackage, "missing.zip"}) {
        offer.packages = {name};
        acceptOffer();
        player.waitFor("存储空间不足，更新需要 3906250 MB");
        EXPECT_FALSE(fs::exists(player.folder() / "update.unfinished"));
        tapAndExpectTheEnd("退出");
        expectOldVersionStarts();
    }
}

TEST_F(Update, ADeviceThatCannotRememberTheFirstInstallGetsItsUpdate) {
    // Writing a file below this path turns the marker into a folder, so the client can't create a
    // file of that name.
    player.folder().write("files/installed1966/in the way", "");
    acceptOffer();
    expectHomePage(101, kNewGreeting);
}

TEST_F(Update, LevelPackagesComeUpToThePlayersLevelAndOnlyOnceAVersion) {
    // The regular offer is kept for the second half. The first half runs with an empty one, so
    // that the level packages alone are fetched.
    const __MSG_UpdateInfo newVersion = std::exchange(offer, sample::emptyOffer(server));
    listLevelPackages();
    putSmallPackages({"l30", "l40", "l50"});
    player.reachHomePage();
    player.start();
    player.reachHomePage();
    EXPECT_TRUE(fs::exists(player.folder() / "l30"));
    EXPECT_EQ(web.requestCount("l40.zip"), 1);

    offer = newVersion;
    // The package sets the stored level back to 20, so the packages for 30 and 40 are due again,
    // while 50 stays above the player's level of 40. The counts become two, two and zero, and the
    // further start adds nothing.
    putSigned(kUpdatePackage, test::zipArchive({{kVersionFile, "resVer 101"}, {kLevelFile, "20"}}));
    acceptOffer();
    expectHomePage(101, kOldGreeting);
    player.start();
    player.reachHomePage();
    EXPECT_EQ(web.requestCount("l30.zip"), 2);
    EXPECT_EQ(web.requestCount("l40.zip"), 2);
    EXPECT_EQ(web.requestCount("l50.zip"), 0);
}

TEST_F(Update, ALevelThatCannotBeWrittenDoesNotBringItsPackageAgain) {
    offer = sample::emptyOffer(server);
    listLevelPackages();
    putSmallPackages({"l30", "l40"});
    skipFirstInstall();  // so that the resource folder has no place for the level file
    player.reachHomePage();
    // One start has to handle both packages although the level it reached can't be stored, so the
    // progress within the run must not depend on the file.
    EXPECT_EQ(web.requestCount("l30.zip"), 1);
    EXPECT_EQ(web.requestCount("l40.zip"), 1);
    EXPECT_FALSE(fs::exists(player.folder() / kLevelFile));
}

TEST_F(Update, AnUpdateMayMoveTheLevelPackages) {
    const string list = "clienttype=game\naddr=" + web.baseAddress();
    player.folder().write("files/Player_level_info", string("\x28\0\0\0", 4));
    // The web has no old.zip. The file l30 can therefore appear only if the list is read again
    // after the update has replaced it.
    player.folder().write("common/levelUpdata.ini", list + "\n30=old.zip 1\n");
    putSigned(kUpdatePackage, test::zipArchive({{kVersionFile, "resVer 101"},
                                                {"common/levelUpdata.ini", list + "\n30=new.zip 1\n"}}));
    putSigned("new.zip", test::zipArchive({{"l30", "x"}}));
    acceptOffer();
    expectHomePage(101, kOldGreeting);
    EXPECT_TRUE(fs::exists(player.folder() / "l30"));
}

TEST_F(Update, ALevelPackageCanBeFetchedDuringPlay) {
    logInWithLevelPackage();
    // The animation is held for the whole test because ice below is a plain pointer into the
    // texture cache and is read again after the download.
    const engine::Ref<VLEngine::VLAnimation> neverDrawn =
        VLEngine::VLAnimationFactory::getSingleton()->generateAnimationById(600001, 600001);
    engine::Texture* ice = engine::director()->textures().find((player.folder() / kIce).c_str());
    ASSERT_TRUE(ice);
    letFramesRunDuringWork(player);
    getMapLayer()->upDownloadStar(nullptr);
    player.waitFor("正在下载 30 级所需的资源");
    getMapLayer()->upDownloadStar(nullptr);  // another window would stay, and take every touch
    player.savePicture("update-in-play");
    getMapLayer()->upDownloadStar(nullptr);
    letFramesRunDuringWork(player, false);
    player.waitUntil("the end of the download", [&] { return !player.seesWidget("888"); });
    EXPECT_FALSE(player.seesWidget("889"));
    EXPECT_TRUE(fs::exists(player.folder() / "l30"));
    EXPECT_EQ(static_cast<float>(ice->source().width), ice->pixelSize().width) << "the package replaced it";

    // The package is installed now, so the same call finds nothing left to fetch and opens a
    // message instead of the download.
    getMapLayer()->upDownloadStar(nullptr);
    player.waitFor("没有可下载的资源包");
    EXPECT_TRUE(player.looksLike("update-no-package"));
    EXPECT_FALSE(player.seesWidget("889"));
    EXPECT_EQ(server.players().size(), 1U);
}

TEST_F(Update, ALevelPackageThatOutlastsTheGameDoesNotRestartTheLogin) {
    logInWithLevelPackage();
    letFramesRunDuringWork(player);
    getMapLayer()->showChangeFileConfirmationWin();
    getMapLayer()->upDownloadStar(nullptr);
    // Gives the login a second connection to the game server, so that the test can see below that
    // it is gone after the return.
    LoginLogic::getSingleton()->createNewDataTransThreadToGameServer("127.0.0.1",
                                                                     server.port(sample::Service::Game));
    returnLoginScreen();
    player.waitUntil("the login scene", [] { return !isInGame(); });
    // A login that started again would put another node here. The weak reference lets the old one
    // go, so the comparison further down would notice.
    const engine::Weak<VLEngine::VLNode> firstLogin = runningUINode();

    letFramesRunDuringWork(player, false);
    player.waitUntil("the package", [&] { return fs::exists(player.folder() / "l30"); });
    wait(1);
    EXPECT_EQ(runningUINode(), firstLogin.get());
    EXPECT_FALSE(UpdateProcessor::getSingleton()->isInGamePackage()) << "nobody answered the question";
    EXPECT_FALSE(LoginLogic::getSingleton()->getOtherDataThread());
}

TEST_F(Update, PreloadingGoesStraightToTheLogin) {
    player.start();
    player.waitFor("是否现在下载");
    // The question is still open and stays unanswered. The offered version is not installed, which
    // is why 100 is expected below.
    UpdateProcessor::getSingleton()->setPreLoadingOk(true);
    player.reachHomePage();
    EXPECT_TRUE(player.sees("资源版本 100"));
    EXPECT_FALSE(player.sees(kOldGreeting)) << "no script has run";
}

TEST_F(Update, ANewClientMayBeDeclined) {
    server.on(sample::Service::Update, _MSG_UPDATE, [](sample::Session& session, auto&) {
        session.send(makeMessage(UpdateReply::NewClient, ClientOffer{.address = "http://127.0.0.1/client"}));
        session.after(35, [](sample::Session& silent) { silent.close(); });
    });
    player.start();
    player.waitFor("发现新的客户端");
    EXPECT_TRUE(player.looksLike("update-new-client"));
    // The server closes the connection after 35, so at 40 it is gone while the question is still
    // open. Declining must reach the home page all the same.
    wait(40);
    player.tap("取消");
    expectHomePage(100, kOldGreeting);
}

// The offers come one after the other, as the server likes.
TEST_F(Update, ResourcesMayBeOfferedAfterANewClient) {
    offerNewClientFirst({sample::emptyOffer(server)});
    player.start();
    player.waitFor("发现新的客户端");
    wait(1);
    player.tap("取消");
    expectHomePage(100, kOldGreeting);

    // An empty offer follows the real one. It must not cancel the package, which is accepted and
    // installed below.
    offerNewClientFirst({offer, sample::emptyOffer(server)});
    player.start();
    player.waitFor("发现新的客户端");
    // The capture has to begin before the tap, because the tap is what makes the shell write the
    // address.
    testing::internal::CaptureStderr();
    player.tap("确定");
    EXPECT_THAT(testing::internal::GetCapturedStderr(), testing::HasSubstr("market://details?id=game"))
        << "the desktop's shell refuses to open it";
    player.tap("立即更新");
    expectHomePage(101, kNewGreeting);
}

TEST_F(Update, AForcedNewClientLeadsNoFurther) {
    server.on(sample::Service::Update, _MSG_UPDATE, [](sample::Session& session, auto&) {
        session.send(makeMessage(UpdateReply::NewClient, ClientOffer{.address = "", .isForced = true}));
    });
    player.start();
    player.waitFor("发现新的客户端");
    EXPECT_FALSE(player.sees("取消"));
    player.tap("确定");
    wait(1);
    EXPECT_FALSE(player.hasWindow(kLoginHomeWindow));
}

TEST_F(Update, AnInstallerPackageComesFromExternalStorage) {
    const test::TemporaryFolder card;
    player.folder().write("newSrv.ini",
                          server.clientSettings() + fmt::format(R"("AndroidSDPathEx" = "{}")", card / ""));
    // The package is looked for on the card by its file name. The address itself is not fetched,
    // as the request count at the end confirms.
    offer.installerPackage = string("http://127.0.0.1/") + kUpdatePackage;
    // The first start unpacks in the background, and would connect a frame sooner or later.
    expectOldVersionStarts();
    player.start();
    player.waitFor("是否现在下载");
    const fs::path built = fs::path(test::buildFolder) / "sample/update";
    const string signature = string(kUpdatePackage) + ".sig";

    // The package comes without its signature at first, and is not accepted as an installer.
    fs::copy(built / kUpdatePackage, card.path());
    UpdateProcessor::getSingleton()->pcUpdate();
    player.waitFor("没有找到可用的安装包");
    EXPECT_TRUE(player.looksLike("update-no-installer"));
    // fs::copy throws when the target exists, so copying the package a second time also relies on
    // the client having removed the unsigned one.
    for (const string& file : {string(kUpdatePackage), signature}) fs::copy(built / file, card.path());
    UpdateProcessor::getSingleton()->pcUpdate();
    expectHomePage(101, kNewGreeting);
    EXPECT_EQ(web.requestCount(kUpdatePackage), 0);
}

TEST_F(Update, TheVersionNotesOpenDuringPlay) {
    offer = sample::emptyOffer(server);
    player.logIn();
    player.askSteward({"系统", "版本说明"});
    player.waitFor("渡口新到一批货物");
    EXPECT_TRUE(player.looksLike("update-notes"));
    player.tap("检查更新");
    player.waitFor("已是最新版本");
    EXPECT_FALSE(player.sees("渡口新到一批货物"));

    // A notice from the server arrives unasked. The tap near the corner of the screen must leave
    // it open.
    player.receive(makeMessage(_MSG_VERSION_NOTES, std::uint8_t{1}).writeString("服务器即将维护"));
    player.tap(engine::Point{20, 20});
    EXPECT_TRUE(player.sees("服务器即将维护")) << "a notice without buttons can't be closed";
}

TEST_F(Update, APackageFetchedDuringPlayEndsTheGame) {
    skipFirstInstall();
    const string texts = test::contentOf(fs::path(test::buildFolder) / "sample/resources/common/zh-cn.ini");
    // The address of the repair package is read from the client's texts, so it is added to a full
    // copy of them. Because the first install is skipped, nothing is unpacked over this file.
    player.folder().write("common/zh-cn.ini",
                          texts + fmt::format("\n\"str0010\" = \"{}late.zip\"\n", web.baseAddress()));
    player.start();
    player.tap("以后再说");
    player.logIn();

    player.askSteward({"系统", "修复文件"});
    player.tap("确定");
    // The package is not on the web yet, so the first try fails. It is added before the retry.
    player.waitFor(kFailed);
    putSigned("late.zip", test::zipArchive(kVersion101));
    player.tap("重试");
    player.waitFor("资源已修复");
    const VLEngine::VLString lastReport = getLoaclErrorMsg();
    UpdateProcessor::getSingleton()->updataSpecialZip((web.baseAddress() + "late.zip").c_str(), "late.zip");
    EXPECT_EQ(getLoaclErrorMsg(), lastReport) << "a repair is no download of the update before the login";
    EXPECT_FALSE(player.seesWidget("888"));
    EXPECT_EQ(server.players().size(), 1U);
    EXPECT_EQ(web.requestCount(kUpdatePackage), 0) << "the declined offer stays declined";
    tapAndExpectTheEnd("确定");
}

}  // namespace
