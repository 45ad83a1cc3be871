/*
 * Plays the game server for window 8001: sends it packages and scripts, lets frames pass, and
 * checks the widgets, the pictures and the messages that go back. The fixture opens the window
 * from the sample resources before each test. A script addresses a widget by its path of tags and
 * names a kind, a method and an argument; it runs at once or is attached to a widget and runs when
 * the player uses it.
 */
#include "Core/SceneFunctions.h"
#include "Core/Upcalls.h"
#include "Protocol/UiPackage.h"
#include "ScriptSupport/FileTransport.h"
#include "ScriptSupport/LayoutController.h"
#include "ScriptSupport/ScriptDataParser.h"
#include "ScriptSupport/ScriptEventListener.h"
#include "ScriptSupport/ScriptRequest.h"
#include "ScriptSupport/UIEditorParser.h"
#include "ScriptSupport/UIRecords.h"
#include "VLAnimationNode.h"
#include "VLBaseScene.h"
#include "VLButton.h"
#include "VLEdit.h"
#include "VLImage.h"
#include "VLLabel.h"
#include "VLListBox.h"
#include "VLMultiPage.h"
#include "VLNavigationController.h"
#include "VLRadioGroup.h"
#include "VLRoleNode.h"
#include "VLTable.h"
#include "VLTableBox.h"
#include "VLWindow.h"
#include "engine/Director.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "support/BuildPaths.h"
#include "support/GameServer.h"
#include "support/Stage.h"
#include "vlengine/VLPath.h"

#include <fmt/format.h>

#include <filesystem>
#include <ranges>
#include <string>

using namespace VLEngine;

namespace {

constexpr int kWindow = 8001;
constexpr float kFrame = 1.0F / 60;
const std::string kNoRecords(1, '\0');  // a layout without widgets

// Windows that the game server describes and changes, and of which it hears.
class ServerWindows : public testing::Test {
protected:
    // The stage and the server are members, so both exist before this body runs. The scene has to
    // be shown before the window opens, and FileTransport is asked for only so that it exists when
    // packages arrive. The wait lets the window come to rest, as the tests tap on its widgets.
    ServerWindows() {
        VLPath::setPackageFolder("ui", "common/ui");
        stage_.show(VLBaseScene::scene());
        FileTransport::getSingleton();
        requests().parseUi(kWindow);
        stage_.wait(1);
    }

    static ScriptRequest& requests() { return *ScriptRequest::getSingleton(); }
    // Gives null when no widget has the path, which tests use to see that a window is gone.
    static VLNode* widget(const char* path) { return UIEditorParser::getSingleton()->getNodeByID(path); }
    template <class Widget>
    static Widget& widget(const char* path) {
        return dynamic_cast<Widget&>(*widget(path));
    }
    template <class Widget>
    static Widget* addToScreen(Widget* made, int tag) {
        runningUINode()->addChild(made, 0, tag);
        return made;
    }
    static int openWindows() {
        return VLBaseScene::getRunningScene()->getNavigationController()->getWindowControllers()->count();
    }

    static std::string layoutOf(const UIRecord& record) {
        VLOutputStream layout;
        writeUIRecords(std::vector<UIRecord>{record}, layout);
        return {reinterpret_cast<const char*>(layout.bytes().data()), layout.bytes().size()};
    }
    // Wraps the archive in a message as the server would send it, then waits long enough for a
    // window to open. Another command lets a test check that the same bytes are ignored.
    void receivePackage(int id, std::string_view archive,
                        MapDataCommand command = MapDataCommand::UiPackage) {
        const UiPackage package{.window = id, .archive = {archive.begin(), archive.end()}};
        test::GameServer::send(makeMessage(command, package));
        stage_.wait(1);
    }

    // Sends one action as a message and lets a frame pass, so that its effect is there on return.
    // The argument is a field of its own here, so it may hold the bars and commas that divide the
    // actions of a script text.
    void runScript(const char* path, int kind, int method, const char* argument = "") {
        VLDataTransStream message(1608);
        message.writeShort(14).writeByte(1).writeString(path).writeByte(kind).writeByte(method).writeString(
            argument);
        test::GameServer::send(message);
        stage_.wait(kFrame);
    }

    void swipeLeft(const VLNode& box) {
        const engine::Point right = box.toWorld({300, 200});
        stage_.drag(right, right - engine::Point{250, 0});
        stage_.wait(0.5F);
    }
    void openPage(int index) {
        // The tabs are tagged from here on.
        constexpr int kFirstTab = 10086;
        // Tabs are found by tag among the children of the page widget, the first with 10086. The
        // function returns right after the tap, so the loop does not go on over children that the
        // tap may have changed.
        for (const auto& child : *widget("8001-1")->getChildren())
            if (auto* tab = static_cast<VLNode*>(child.get()); tab->getTag() == kFirstTab + index) {
                stage_.tap(*tab);
                return;
            }
    }

    test::Stage stage_;
    test::GameServer server_;
};

}  // namespace

TEST_F(ServerWindows, PlayerUsesEveryWidgetAndTheServerHearsOfIt) {
    // Method 101 attaches the rest as a script to the button, which runs when it is tapped at the
    // end. Its actions collect the state of the widgets in order; the last one adds the text
    // between the # signs and the number between the $ signs.
    runScript("8001-1-11-3", 2, 101,
              "8001-1-11-2,3,50|8001-1-11-4,16,50|8001-1-11-5,17,50|8001-1-11-6,17,50|8001-1-12-1,6,51|"
              "8001-1-13-1,10,51|8001-1-13-2,11,51|8001-1-11,0,104,#确定#-$7$");

    stage_.tap(*widget("8001-1-11-2"));
    stage_.wait(0.4F);
    EXPECT_FLOAT_EQ(engine::director()->runningScene()->getPosition().y, 120)
        << "the keyboard hides the field";
    stage_.type("阿渡");
    stage_.type("\n");
    // The line break has ended the typing, and after the same time the scene must be down again.
    stage_.wait(0.4F);
    EXPECT_FLOAT_EQ(engine::director()->runningScene()->getPosition().y, 0);

    stage_.tap(*widget("8001-1-11-4")->getChildren()->at<VLNode>(2));
    stage_.tap(*widget("8001-1-11-5"));
    stage_.tap(*widget("8001-1-11-6"));
    openPage(1);
    stage_.tap(*widget("8001-1-12-1-2"));
    openPage(2);
    swipeLeft(*widget("8001-1-13-1"));
    swipeLeft(*widget("8001-1-13-2"));
    // The button with the script lies on the first page, so that page must be open again before
    // the tap.
    openPage(0);
    stage_.tap(*widget("8001-1-11-3"));

    VLDataTransStream event = server_.receive();
    EXPECT_EQ(event.getId(), 1608);
    EXPECT_EQ(event.readShort(), 15);
    EXPECT_EQ(event.readInt(), 0);
    EXPECT_EQ(event.readString(), "8001-1-11-3");
    // Texts and numbers fill their places separately. The field gives the first text and no
    // number, so the first number is 2 from the radio group, then 0 and 1 from the boxes, 2 from
    // the list and 1 from each of the swiped ones. The 7 of the last action is the one left out.
    const int numbers[] = {2, 0, 1, 2, 1, 1};  // the seventh finds no room
    const char* texts[] = {"阿渡", "确定", "", "", "", ""};
    for (int i = 0; i < 6; ++i) {
        EXPECT_EQ(event.readInt(), numbers[i]) << i;
        EXPECT_EQ(event.readString(), texts[i]) << i;
    }
    EXPECT_FALSE(event.hasMore() || event.hasFailed());
    EXPECT_TRUE(server_.hasHeardAll());
}

TEST_F(ServerWindows, LookRightWithEveryKindOfWidget) {
    for (const auto& [page, picture] :
         {std::pair(0, "layout_common"), {1, "layout_lists"}, {2, "layout_pages"}}) {
        openPage(page);
        // The page is given time to settle, since the picture is compared as a whole.
        stage_.wait(0.5F);
        EXPECT_TRUE(test::looksLike(stage_.picture(), picture));
    }
}

TEST_F(ServerWindows, OpenFromThePackageThatTheServerSent) {
    const std::string layout =
        test::contentOf(std::string(test::sampleResources) + "/common/ui/8004/8004.ui");
    // The sample layout of 8004 is packed under the name 8005, so a window 8005 can come only from
    // this package.
    const std::string package = test::zipArchive({{"8005.ui", layout}, {"version.dat", "7\n"}});
    constexpr MapDataCommand kOther{44};
    // With the other command only window 8001 is open. The package opens a second window, and
    // sending it again replaces that window instead of adding a third.
    for (const auto& [command, windows] : {std::pair(kOther, 1), std::pair(MapDataCommand::UiPackage, 2),
                                           std::pair(MapDataCommand::UiPackage, 2)}) {
        receivePackage(8005, package, command);
        EXPECT_EQ(openWindows(), windows);
    }

    // The request tells the server which version the game holds: 7 from the version.dat of the
    // package above, and 0 for 8006, of which no package came.
    for (const auto& [id, version] : {std::pair(8005, 7), std::pair(8006, 0)}) {
        requests().requestScript(id, 5);
        VLDataTransStream request = server_.receive();
        EXPECT_EQ(request.getId(), 1608);
        EXPECT_EQ(request.readShort(), 13);
        EXPECT_EQ(request.readInt(), id);
        EXPECT_EQ(request.readInt(), version);
        EXPECT_EQ(request.readInt(), 5);
        EXPECT_FALSE(request.hasMore() || request.hasFailed());
    }
}

TEST_F(ServerWindows, OpenAgainWhileTheLastOneSlidesOut) {
    VLBaseScene::getRunningScene()->getNavigationController()->popWindowController();
    // Much shorter than the other waits, so the closed window is still on its way out when it is
    // asked for again.
    stage_.wait(0.1F);
    requests().parseUi(kWindow);
    stage_.wait(1);
    EXPECT_TRUE(widget("8001"));
    EXPECT_EQ(openWindows(), 1);
}

// Scripts fill a window by paths as soon as they have opened it.
TEST_F(ServerWindows, PathsLeadToTheNewWindowWhileTheLastOneSlidesOut) {
    VLNavigationController* windows = VLBaseScene::getRunningScene()->getNavigationController();
    const VLNode* label = widget("8001-1-11-1");
    windows->popWindowController();
    // A popped window can still be found by path until it is gone, which is why the new one must
    // win as soon as it is pushed.
    EXPECT_EQ(widget("8001-1-11-1"), label);
    auto* again = dynamic_cast<VLWindow*>(UIEditorParser::getSingleton()->getUIWithFile(kWindow));
    windows->pushWindowController(VLWindowController::controllerWithWindow(again));
    EXPECT_EQ(widget("8001"), again);
    EXPECT_NE(widget("8001-1-11-1"), label);
}

TEST_F(ServerWindows, APackageThatCannotBeSavedLeavesTheOldOne) {
    const std::string old = stage_.folder().write("files/ui/8004.zip", "old");
    // Writing this file makes a folder with the name under which the download would be stored
    // first, so saving has to fail.
    stage_.folder().write("files/ui/8004.zip.part/in the way", "");
    std::string logged;
    engine::setLogSink([&](std::string_view line) { logged += line; });
    receivePackage(8004, "new");
    // The sink refers to the local text above and must be removed before that text goes out of
    // scope.
    engine::setLogSink({});

    EXPECT_NE(logged.find("file trans error!"), logged.npos);
    EXPECT_EQ(test::contentOf(old), "old");
    EXPECT_EQ(openWindows(), 1);
}

TEST_F(ServerWindows, ABrokenLayoutGivesWayToTheGamesOwn) {
    UINodeType orphan;
    orphan.parent = 1;
    // Each layout fails in its own way: bytes that are no records, a record cut short, and a
    // complete record whose parent does not exist, so that there is no top.
    for (const std::string& layout : {std::string("junk"), std::string("\x01\x02short"), layoutOf(orphan)}) {
        receivePackage(8004, test::zipArchive({{"8004.ui", layout}}));
        EXPECT_TRUE(widget("8004")) << layout;
        EXPECT_FALSE(std::filesystem::exists(stage_.folder() / "files/ui/8004.zip"));
        // Closes the window again, so that the next round cannot find the one from this round.
        runScript("", 0, 106, "8004");
    }
}

// A server may send any tree for windows that only it opens. Those of the game need a window.
TEST_F(ServerWindows, ALayoutWithoutAWindowGivesWayToTheGamesOwn) {
    // Stands for a window of the game itself, whose controller needs the layout to give a window.
    struct FeatureWindow : LayoutController {
        bool init() { return initWithLayout(8004); }
    };
    UINodeType panel;
    panel.kind = 4;
    // Has the fields of a window but the kind of a panel, so neither the type of the record nor
    // its kind alone may decide.
    UIWindowType mislabelled;
    mislabelled.kind = panel.kind;
    UIImageBoxType withoutPicture;
    withoutPicture.kind = 16;
    for (const UIRecord& top : {UIRecord(panel), UIRecord(mislabelled), UIRecord(withoutPicture)}) {
        receivePackage(8004, test::zipArchive({{"8004.ui", layoutOf(top)}}));
        EXPECT_TRUE(loadLayout(8004, 8004));
        EXPECT_TRUE(engine::make<FeatureWindow>());
        // The unsuitable package is deleted as well, so the next start does not meet it again.
        EXPECT_FALSE(std::filesystem::exists(stage_.folder() / "files/ui/8004.zip"));
    }
}

TEST_F(ServerWindows, APanelWithoutAWidgetCostsNoOtherPanel) {
    UINodeType panel;
    panel.kind = 4;
    UIImageBoxType withoutPicture;
    withoutPicture.kind = 16;
    for (const std::string& layout : {layoutOf(withoutPicture), kNoRecords}) {
        // The package holds one panel that can be built and one that cannot.
        receivePackage(8099, test::zipArchive({{"8099.ui", layoutOf(panel)}, {"25.ui", layout}}));
        EXPECT_FALSE(loadLayout(8099, 25));
        EXPECT_FALSE(loadLayoutAs<VLWindow>(8099, 8099));
        // Asked for last on purpose: neither the panel without a widget nor the request for a
        // window may have discarded the package, or this would fail.
        EXPECT_TRUE(loadLayout(8099, 8099));
    }
}

TEST_F(ServerWindows, AnEmptyPanelGivesWayToTheGamesOwn) {
    // Replaces just panel 21 with a layout of no records. The list must still have its six items,
    // so the game's own panel is used for them.
    receivePackage(kWindow, test::zipArchive({{"21.ui", kNoRecords}}));
    const auto* list = findWidget<VLListBox>(loadLayout(kWindow, kWindow), "1-12-1");
    EXPECT_EQ(list->itemCount(), 6U);
}

TEST_F(ServerWindows, AreChangedByItsScripts) {
    runScript("8001-1-11-1", 5, 0, "新名");
    EXPECT_STREQ(widget<VLLabel>("8001-1-11-1").getText(), "新名");
    // The number is a colour as 0xRRGGBB: 255 is 0x0000FF, which is blue.
    runScript("8001-1-11-1", 5, 1, "255");
    EXPECT_EQ(widget<VLLabel>("8001-1-11-1").getColor(), (engine::Color{0, 0, 255, 255}));
    // Places are given in design units of two points each, so 20-30 becomes 40, 60.
    runScript("8001-1-11-1", 255, 100, "20-30");
    EXPECT_EQ(widget("8001-1-11-1")->getPosition(), (engine::Point{40, 60}));
    // The action is meant for a button and the widget is a label. Kinds are checked against the
    // widget, so nothing changes.
    runScript("8001-1-11-1", 2, 0, "no button");
    EXPECT_STREQ(widget<VLLabel>("8001-1-11-1").getText(), "新名");

    auto& list = widget<VLListBox>("8001-1-12-1");
    // The argument names a layout and its panel, which is added as a seventh item. The index -1
    // below removes nothing, while 0 removes the first item.
    runScript("8001-1-12-1", 6, 4, "8001-21");
    EXPECT_EQ(list.itemCount(), 7U);
    runScript("8001-1-12-1", 6, 2, "-1");
    EXPECT_EQ(list.itemCount(), 7U);
    runScript("8001-1-12-1", 6, 2, "0");
    EXPECT_EQ(list.itemCount(), 6U);
    runScript("8001-1-12-1", 6, 3);
    EXPECT_EQ(list.itemCount(), 0U);

    runScript("", 0, 105, "8004-8004");
    EXPECT_TRUE(widget("8004"));
    runScript("", 0, 106, "8004");
    EXPECT_FALSE(widget("8004"));
    const VLNode* root = VLBaseScene::getRunningScene()->getUINode();
    // An empty path stands for the root of all windows. Neither hiding nor removing may touch it,
    // or no window could be shown any more.
    runScript("", 0, 102, "0");
    runScript("", 0, 103);
    EXPECT_TRUE(root->getParent() && root->getIsVisible()) << "the root stays";
}

// Boxes whose scripts tick each other and themselves: each script runs once for one tap.
TEST_F(ServerWindows, ScriptsStartOthersButNotThemselves) {
    // The first script ticks its own box, ticks the other and then reads its own value. The second
    // sets the first box back and writes "done", so without a guard the two would start each other
    // for ever.
    runScript("8001-1-11-5", 17, 101, "8001-1-11-5,17,1,1|8001-1-11-6,17,1,1|8001-1-11-5,17,50");
    runScript("8001-1-11-6", 17, 101, "8001-1-11-5,17,1,0|8001-1-11-1,5,0,done");
    stage_.tap(*widget("8001-1-11-5"));
    // The first event carries the 1 that its script read. The second script reads no number, so
    // its place holds 0.
    for (const auto& [path, value] : {std::pair("8001-1-11-5", 1), std::pair("8001-1-11-6", 0)}) {
        VLDataTransStream event = server_.receive();
        EXPECT_EQ(event.readShort(), 15);
        event.readInt();
        EXPECT_EQ(event.readString(), path);
        EXPECT_EQ(event.readInt(), value);
    }
    EXPECT_STREQ(widget<VLLabel>("8001-1-11-1").getText(), "done");
    EXPECT_TRUE(server_.hasHeardAll());
}

// The place of a field's height may hold a script, whose bytes are no height.
TEST_F(ServerWindows, StayWhenAFieldHasAScript) {
    // The same tap raises the scene when the field has no script.
    runScript("8001-1-11-2", 3, 101, "8001-1-11-1,5,50");
    stage_.tap(*widget("8001-1-11-2"));
    stage_.wait(0.4F);
    EXPECT_EQ(engine::director()->runningScene()->getPosition(), engine::Point());
}

TEST_F(ServerWindows, TheSceneComesDownWhenOneIsClosedWhileThePlayerTypes) {
    stage_.tap(*widget("8001-1-11-2"));
    stage_.wait(0.4F);
    // Makes sure that the scene was raised at all before the window goes away.
    ASSERT_GT(engine::director()->runningScene()->getPosition().y, 0);
    runScript("", 0, 106, "8001");
    stage_.wait(0.4F);
    EXPECT_EQ(engine::director()->runningScene()->getPosition(), engine::Point());
}

// Only the sanitizer sees a badge being read beyond its end.
TEST_F(ServerWindows, BadgesWithAScriptAskForNoTitle) {
    VLButton* badge = addToScreen(VLButton::button(), ScriptEventListener::kTitleTag);
    runScript("1", 2, 101, "ab");
    // The click is passed on directly, not through a tap. The two bytes of the script hold no
    // complete action, so nothing is sent.
    ScriptEventListener::getSingleton()->onParserBtnClick(badge);
    EXPECT_TRUE(server_.hasHeardAll());
}

TEST_F(ServerWindows, ScriptTextsAreReadLeniently) {
    const auto& label = widget<VLLabel>("8001-1-11-1");
    // Empty actions and those for unknown widgets are skipped without stopping the rest. 261
    // counts as 5 and 256 as 0, which sets a label's text, and the text ends at the next comma.
    ScriptDataParser::getSingleton()->parseData("||9,5,0,nobody|8001-1-11-1,261,256,a-b,c|8001-1-11-3");
    EXPECT_STREQ(label.getText(), "a-b") << "codes count with their low 8 bits";
    EXPECT_EQ(widget("8001-1-11-3")->getContentSize(), engine::Size()) << "a bare path";
}

TEST_F(ServerWindows, ScriptsSetPicturesOfTheResources) {
    const std::string outside = std::string(test::sourceFolder) + "/tests/pictures/windows.png";
    const struct {
        const char* path;
        int kind;
        int method;
        const char* argument;
        engine::Size size;
    } cases[] = {{"8001-1-11-3", 2, 2, "img/item_frame.png-more", {84, 84}},
                 {"8001-1-11-3", 2, 3, "img/item_frame.png-1-2-10-20", {20, 40}},
                 {"8001-1-11-3", 2, 4, "img/goodsJade.png", {64, 64}},
                 {"8001-1-11-3", 2, 5, "img/item_frame.png-1-2-30-5", {60, 10}},
                 {"8001-1-11-3", 2, 2, outside.c_str(), {60, 10}},
                 {"9", 4, 0, "img/item_frame.png", {84, 84}},
                 {"9", 4, 1, "img/item_frame.png|1|2|10|20", {20, 40}},
                 {"9", 4, 0, outside.c_str(), {20, 40}},
                 {"9", 4, 2, "0", {20, 40}},
                 {"9", 4, 2, "123", {72, 72}}};
    addToScreen(engine::make<VLImage>(), 9);
    for (const auto& [path, kind, method, argument, size] : cases) {
        runScript(path, kind, method, argument);
        EXPECT_EQ(widget(path)->getContentSize(), size) << kind << ", " << method << ": " << argument;
    }
}

TEST_F(ServerWindows, ScriptsFrameTheCellsOfTablesAndAddPages) {
    auto& box = widget<VLTableBox>("8001-1-13-2");
    runScript("8001-1-13-2", 11, 0);
    EXPECT_EQ(box.getPageCount(), 3);
    // The width has to change before the frames are made, as they take their places from the cells
    // at that moment.
    box.getTableByIndex(1)->setWidthForColumn(105, 1);  // 52.5 design units
    runScript("8001-1-13-2", 11, 1);
    // Frames count on through the pages, of 16 cells each.
    const auto& frame = widget<VLButton>("8001-1-13-2-1-5-21");
    EXPECT_EQ(frame.getContentSize(), (engine::Size{84, 84}));
    EXPECT_EQ(frame.getPosition(), (engine::Point{52, 47})) << "the size is cut to whole units, then halved";
}

// A tree without a limit would overflow the stack when it is drawn.
TEST_F(ServerWindows, ScriptsCannotNestListsWithoutEnd) {
    constexpr int kTries = 100;
    std::string newestList = "8001-1-12-1";
    int nested = 0;
    // Each round adds a panel that holds a list of its own and goes on with that list. It ends
    // when an addition is refused, as the new path then leads nowhere; kTries only keeps the test
    // finite.
    for (; nested < kTries && widget(newestList.c_str()); ++nested) {
        runScript(newestList.c_str(), 6, 4, "8001-12");
        newestList += "-6-1";  // after the six items of its layout
    }
    EXPECT_GT(nested, 20);
    EXPECT_LT(nested, kTries);
}

TEST_F(ServerWindows, ScriptsSetAnimations) {
    // The animations must be loaded before a script can find one by id or by place.
    reloadAniConfig();
    VLAnimationNode* node = addToScreen(VLAnimationNode::node(), 14);
    VLRole* role = addToScreen(VLRoleNode::nodeWithRole(VLRole::role()), 15)->getRole();
    // By id, and by the place in the file.
    for (const auto& [method, argument, exists] :
         {std::tuple(0, "1018-1018", true), {0, "1018-0", false}, {1, "1018-0", true}}) {
        runScript("14", 14, method, argument);
        runScript("15", 15, method, argument);
        EXPECT_EQ(node->getAnimation() != nullptr, exists) << argument;
        EXPECT_EQ(role->getAnimation() != nullptr, exists) << argument;
    }
}

// Whatever a server sends, the game goes on: each widget gets each method of each kind, with odd arguments.
TEST_F(ServerWindows, SurviveSenselessScripts) {
    reloadAniConfig();
    addToScreen(engine::make<VLImage>(), 4);
    addToScreen(VLAnimationNode::node(), 14);
    addToScreen(VLRoleNode::nodeWithRole(VLRole::role()), 15);
    // One widget of each sort, with the root first and the windows before what they hold. The loop
    // at the end depends on this order.
    const char* paths[] = {"",
                           "4",
                           "14",
                           "15",
                           "8001",
                           "8001-1",
                           "8001-1-11-1",
                           "8001-1-11-2",
                           "8001-1-11-3",
                           "8001-1-11-4",
                           "8001-1-11-5",
                           "8001-1-11-7",
                           "8001-1-11-8",
                           "8001-1-12-1",
                           "8001-1-12-2",
                           "8001-1-13-1",
                           "8001-1-13-2",
                           "8001-1-13-2-0"};
    // Numbers too large for 32 bits, lists with empty parts, texts that end in formatting signs
    // and one cut within a UTF-8 character.
    const char* arguments[] = {
        "",       "1",        "-1",          "99999999999-99999999999",
        "1018-0", "8001-21",  "#-$-#a#-$1$", "img/item_frame.png-99999-0-99999999999-0",
        "*#(",    "中_*3\xE4"};
    for (const char* argument : arguments) {
        // 103 is left out, as it removes its widget and the later rounds still need it.
        for (const int method : {0, 1, 2, 3, 4, 5, 6, 7, 8, 50, 51, 100, 101, 102, 104}) {
            for (const char* path : paths)
                for (int kind = 0; kind <= 18; ++kind)
                    ScriptDataParser::getSingleton()->parseData(
                        fmt::format("{},{},{},{}", path, kind, method, argument));
            // A frame is drawn after each method, so that damage which shows only in drawing is
            // met as well.
            stage_.wait(kFrame);
        }
    }
    // From the inside out, so that each is still there.
    for (const char* path : std::views::reverse(paths)) runScript(path, 0, 103);
    // The empty path comes last in the reversed order, and the root has to outlast its removal
    // too.
    EXPECT_TRUE(runningUINode()->getParent());
    EXPECT_FALSE(widget("8001"));
}
