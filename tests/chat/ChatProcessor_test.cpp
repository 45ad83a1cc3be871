/*
 * Drives the chat from a server message to the lines that are stored, shown and clicked. hear()
 * feeds a talk message to ChatProcessor, which files it into the lists of chatCache() and may show
 * it in the running scene. Tests then read those lists, look for widgets by tag after moving the
 * clock, or follow links and compare what a local game server receives. Much of it is about the
 * state that outlives a single line: shields, waiting records, copy marks and strips that belong
 * to a scene.
 */
#include "Chat/Api.h"
#include "Chat/ChatText.h"
#include "Core/LuaReCall.h"
#include "Core/SceneFunctions.h"
#include "Core/TextFunctions.h"
#include "Core/Upcalls.h"
#include "Protocol/Fields.h"
#include "ScriptSupport/ScriptContent.h"
#include "UI/RichText.h"
#include "UI/TextParser.h"
#include "VLBaseScene.h"
#include "VLButton.h"
#include "VLText.h"
#include "support/Bytes.h"
#include "support/GameServer.h"
#include "support/Stage.h"
#include "vlengine/VLMessageCenter.h"

#include <gmock/gmock.h>

namespace {

using VLEngine::VLString;

class Chat : public testing::Test {
protected:
    // Tips and strips are looked up in the running scene, so there has to be one before anything
    // is heard.
    Chat() { stage.show(VLEngine::VLBaseScene::scene()); }

    static ChatProcessor& chat() { return *ChatProcessor::getSingleton(); }
    // Leaves the receiver empty; a test that needs one builds its own message.
    static void hear(TalkType type, const VLString& sender, const VLString& text) {
        auto message =
            makeMessage(_MSG_TALK, __SRV_MSG_INFO__{.usType = type, .szSender = sender, .szContent = text});
        chat().processMessage(message);
    }
    // Entry 0 is the list of all lines, the others are the channels by number.
    static std::vector<int> listSizes() {
        std::vector<int> sizes;
        for (int list = 0; list < kChannelCount; ++list)
            sizes.push_back(chatCache().getMsgSizeWithType(list));
        return sizes;
    }
    // Clicks the buttons among the text's widgets, for links become buttons there.
    static void clickLinksOf(VLEngine::VLText& text) {
        for (const auto& widget : *text.getChildren())
            if (auto* link = dynamic_cast<VLEngine::VLButton*>(widget.get())) followLink(link);
    }
    static bool shows(int tag) { return runningUINode()->getChildByTag(tag) != nullptr; }

    test::Stage stage;
};

// The sender may carry a number after a bar. With links the name becomes "|Bob+Bob+3+", otherwise
// it is plain. A horn names the region from "7,桃源" and puts that 7 into the link in place of the
// sender's own number. Channel 9 is unknown and gets no bracket.
TEST_F(Chat, Headings) {
    const struct {
        int channel;
        const char* sender;
        const char* other;
        bool outgoing;
        bool linked;
        TalkType type;
        const char* heading;
    } cases[] = {{kNearbyChannel, "Bob|3", "", false, true, TALK_NEARBY, "*3*[附近]|Bob+Bob+3+："},
                 {kWorldChannel, "Bob", "", false, false, TALK_WORLD, "*3*[世界]Bob说："},
                 {kWorldChannel, "系统", "", false, true, TALK_SYSTEM, "*3*[系统]|系统+："},
                 {kWorldChannel, "Bob|1", "7,桃源", false, true, TALK_HORN, "*3*[喇叭]桃源区|Bob+Bob+7+："},
                 {kWorldChannel, "Bob", "7,桃源", true, false, TALK_BIG_HORN, "*3*[号角]桃源"},
                 {kNearbyChannel, "", "", true, false, TALK_SYSTEM, "*3*[附近]对大家："},
                 {9, "Bob", "", false, false, TALK_2004, "*3*Bob："}};
    for (const auto& c : cases)
        EXPECT_EQ(chat().getChatStr(c.channel, c.sender, c.other, c.outgoing, c.linked, c.type, true).str(),
                  c.heading);
}

TEST_F(Chat, LinesGoToTheirChannelAndOnceToTheListOfAll) {
    const struct {
        TalkType type;
        const char* sender;
        std::vector<int> sizes;
    } cases[] = {{TALK_TO_GM, "Bob", {1, 0, 1, 0, 0, 0, 0, 0, 0}},
                 {TALK_2004, "Bob", {1, 0, 0, 0, 0, 0, 0, 0, 0}},
                 {TALK_BIG_HORN, "Bob", {1, 1, 0, 0, 0, 0, 0, 0, 0}},
                 {TALK_NEARBY, "系统", {1, 1, 0, 0, 0, 1, 0, 0, 0}},
                 {static_cast<TalkType>(2002), "Bob", {0, 0, 0, 0, 0, 0, 0, 0, 0}}};
    // The lists are emptied for each case, so the sizes are those of a single line. Type 2002
    // isn't known to the chat and is stored nowhere.
    for (const auto& c : cases) {
        chatCache().clearUpData();
        hear(c.type, c.sender, "hi");
        EXPECT_EQ(listSizes(), c.sizes) << c.type;
    }
}

TEST_F(Chat, AShieldedSpeakerIsNotHeardAndAStaleMailboxBlocksNobody) {
    LuaReCall::getSingleton()->setnID(1);
    chat().setShield("Bob", true);
    hear(TALK_WORLD, "Bob|2", "hi");
    hear(TALK_WORLD, "Bobby|2", "hi");
    chat().setShield("Bob", true);
    hear(TALK_WORLD, "Bob|2", "hi");
    // Two lines by two speakers mean that just one of Bob's was kept and that Bobby was heard,
    // though his name begins with the shielded one. The repeated setShield therefore makes a
    // difference to Bob.
    EXPECT_EQ(chatCache().getMsgSizeWithType(kWorldChannel), 2);
    EXPECT_EQ(chatCache().speakers(kWorldChannel).size(), 2U);  // Bob hasn't replaced Bobby
}

TEST_F(Chat, ACopyMarkStaysWithItsLineWhileOlderOnesAreDropped) {
    chatCache().shownList = kWorldChannel;
    for (int i = 0; i < 35; ++i) chat().addMessage(kWorldChannel, (VLString(i) + "_second row").c_str());
    // The mark is found by the first row of a line, the part before the "_".
    const int mark = chat().getChatCopyMark("20");
    chat().addMessage(kWorldChannel, "newest");
    EXPECT_EQ(chatCache().getMsgWithIndex(mark), "20_second row");
    EXPECT_EQ(chatCache().getMsgSizeWithType(kWorldChannel), 30);
    EXPECT_EQ(chat().getChatCopyMark("2"), -1);
}

TEST_F(Chat, AContactWhoHasNotSpokenHasNoLineToCopy) {
    chatCache().shownList = kPrivateChannel;
    const auto lineOf = [](const char* name) {
        return chatCache().getMsgWithIndex(chatCache().getMsgIndexWithSpeaker(name)).str();
    };
    const auto lookUp = [](const char* name) { chat().addHearInfo(1, name, 30, kPrivateChannel); };
    lookUp("Bob");
    hear(TALK_PRIVATE, "Eve", "Eve's");
    lookUp("Eve");
    EXPECT_EQ(lineOf("Bob"), "");
    EXPECT_THAT(lineOf("Eve"), testing::HasSubstr("Eve's"));
    // Ann's line is now the first in an emptied list; a position remembered for Eve must not lead
    // to it.
    chatCache().clearUpData();
    hear(TALK_PRIVATE, "Ann", "Ann's");
    EXPECT_EQ(lineOf("Eve"), "");
}

TEST_F(Chat, RecordsWaitForTheMapButNotForTheNextLogin) {
    chat().setLoadingMapIng(true);
    hear(TALK_WORLD, "Bob", "for the last player");
    // Throws away what is waiting, so the line for the previous player isn't shown to the next
    // one.
    chat().clearScrollTipData();
    hear(TALK_WORLD, "Bob", "for this one");
    EXPECT_EQ(chatCache().getMsgSizeWithType(kWorldChannel), 0);
    chat().starShowMessage();
    // The second call has nothing left to add, hence one line and not two.
    chat().starShowMessage();
    EXPECT_EQ(chatCache().getMsgSizeWithType(kWorldChannel), 1);
}

TEST_F(Chat, FloatingTextsEndCleanlyAfterAChangeOfScene) {
    constexpr int kLayer = 5101;
    for (const char* text : {"one", "two", "three"}) chat().showChar(text);
    stage.wait(0.7F);
    chat().showChar("four");
    // The layer is looked up in the new scene from here on: the text still waiting must appear
    // there, and the layer must go once it is done.
    stage.show(VLEngine::VLBaseScene::scene());
    stage.wait(0.5F);
    EXPECT_TRUE(shows(kLayer));
    stage.wait(2.1F);
    EXPECT_FALSE(shows(kLayer));
}

TEST_F(Chat, AHornShowsItsLinesInTurn) {
    constexpr int kStrip = 20160423;
    chatCache().hornLines[0] = {"one", "two"};
    chat().startHornScrollTip(2);
    // While a line is running, a second start takes no other one from the queue.
    chat().startHornScrollTip(2);
    EXPECT_EQ(chatCache().hornLines[0].size(), 1U);
    // One line has passed after 17 seconds and the strip stays for the second; after 17 more the
    // queue is empty and it goes.
    stage.wait(17);
    EXPECT_TRUE(shows(kStrip));
    stage.wait(17);
    EXPECT_FALSE(shows(kStrip));

    hear(TALK_BIG_HORN, "Bob", "goes away with its scene");
    // The strip goes with the old scene, and the next horn must not take it for one that is still
    // running.
    stage.show(VLEngine::VLBaseScene::scene());
    hear(TALK_BIG_HORN, "Bob", "still shows");
    EXPECT_TRUE(shows(kStrip));
}

TEST_F(Chat, OnlyAPlayersLineCanBeTooLong) {
    VLString faces;
    // This makes 500 characters, far fewer than the 3000 of the other line, yet both are refused
    // from a player. Such a speaker isn't listed either.
    for (int i = 0; i < 250; ++i) faces += "b1";
    const VLString words(std::string(3000, 'x'));
    for (const VLString& line : {faces, words}) hear(TALK_WORLD, "Eve", line);
    EXPECT_EQ(chatCache().getMsgSizeWithType(kWorldChannel), 0);
    EXPECT_TRUE(chatCache().speakers(kWorldChannel).empty());
    for (const VLString& line : {faces, words}) hear(TALK_WORLD, "系统", line);
    EXPECT_EQ(chatCache().getMsgSizeWithType(kWorldChannel), 2);
}

TEST_F(Chat, LinksSendWhatTheirKindNames) {
    const test::GameServer server;
    // The bytes are little-endian and start with a short, except for kind 6, which sends its first
    // value as one byte: 03 instead of 0300. In kind 40 the nId holds two numbers, 1145002 being
    // message 1145 with action 2; the kind itself is sent last, as 28.
    const struct {
        stringObj link;
        int id;
        const char* bytes;
    } cases[] = {{{.nParam1 = 1, .nParam2 = 2, .nKind = 2}, 1303, "0f00 02000000 01000000"},
                 {{.nParam1 = 1, .nParam2 = 2, .nKind = 3}, 1609, "0700 02000000"},
                 {{.nParam1 = 1, .nParam2 = 2, .nKind = 4}, 1103, "3000 02000000"},
                 {{.nId = 2010, .nParam1 = 3, .nParam2 = 77, .nKind = 5}, 2010, "0300 4d000000"},
                 {{.nId = 2010, .nParam1 = 3, .nParam2 = 77, .nKind = 6}, 2010, "03 4d000000"},
                 {{.nParam1 = 7788, .nKind = 1, .nItemFlag = 1}, 1032, "0100 6c1e0000"},
                 {{.nId = 1145002, .nParam1 = 12, .nParam2 = 30, .nKind = 40}, 1145, "0200 0c000000 1e 28"}};
    VLEngine::VLButton* button = VLEngine::VLButton::button();
    for (const auto& c : cases) {
        setScriptRecord(*button, c.link);
        followLink(button);
        const auto sent = server.receive();
        EXPECT_EQ(sent.getId(), c.id);
        EXPECT_EQ(test::hexOf(sent), test::hex(c.bytes));
    }
    // A script's own block is no link, and a name opens no menu while the chat window is closed.
    setScriptRecord(*button, std::array{2010, 3, 77, 5});
    followLink(button);
    setScriptRecord(*button, stringObj{.nId = 1145002, .nKind = stringObj::kSpeaker});
    followLink(button);
    EXPECT_TRUE(server.hasHeardAll());
}

TEST_F(Chat, APlayersLinkSendsOnlyWhatDoesNoHarm) {
    const test::GameServer server;
    // A player's link to message 1009 is reduced to its words, however it is written: 1009003 and
    // 1009005 are that id times 1000 plus an action, and 66545 - 65536 is 1009 again. What remains
    // must not form a link either, so a nested one also loses its brackets. Links to 1023, 1103,
    // 1032 and 1145 stay, and the system's own line is left as it was.
    const struct {
        const char* speaker;
        const char* words;
        int sent;  // the id of the message that a click sends, or 0
        const char* shown;
    } cases[] = {{"Eve", "*0*@(1009,3,7002,5)gift", 0, "*0gift"},
                 {"Eve", "*0*@(66545,3,7002,6)gift", 0, "*0gift"},  // 1009 in 16 bits
                 {"Eve", "look\n@(1009005,3,7002)gift", 0, "*0look_gift"},
                 {"Eve", "#(0,1009005,3,7002)sword", 0, "*0sword"},
                 {"Eve", "*0*prize+prize|5|4|1009003|7002", 0, "*0prize"},
                 {"Eve", "*0*@(1009,3,7002,5)x+@(1009,3,7002,5)x|5|4|1009003|7002", 0, "*0@1009,3,7002,5x"},
                 {"Eve", "*0*bank+bank http://example.org|11|4|21|0", 0, "*0bank"},
                 {"Eve", "*0*@(1023,3,7002,5)join", 1023, "*0*@(1023,3,7002,5)join"},
                 {"Eve", "*0*title+title|5|4|1103048|7", 1103, "*0*title+title|5|4|1103048|7"},
                 {"Eve", "#(0,1032001,7788,5)sword", 1032, "*0#(0,1032001,7788,5)sword"},
                 {"Eve", "*0*@(1145002,2001,0,40)way", 1145, "*0*@(1145002,2001,0,40)way"},
                 {"系统", "*0*@(1009,3,7002,5)gift", 1009, "*0*@(1009,3,7002,5)gift"}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.words);
        hear(TALK_WORLD, c.speaker, c.words);
        const VLString line = chatCache().lines(kWorldChannel).back();
        EXPECT_TRUE(line.str().ends_with(VLString("：") + c.shown)) << line.str();
        VLEngine::VLText* text = VLEngine::VLText::text();
        // Rows are parsed one by one, as a line break in a message becomes "_" and a link may
        // begin after it.
        for (const std::string_view row : splitText(line, "_"))
            TextParser::getSingleton()->addLine(text, VLString(row).c_str());
        clickLinksOf(*text);
        // Waits for a message just where one is due; the check below then covers anything sent
        // beyond it.
        if (c.sent != 0) {
            EXPECT_EQ(server.receive().getId(), c.sent);
        }
        EXPECT_TRUE(server.hasHeardAll());
    }
}

TEST_F(Chat, APlayerHidesNoHarmfulLinkInALongLineOrAHornsHeading) {
    const test::GameServer server;
    ChatText* ticker = ChatText::chatText(350, "宋体", 12, nullptr);
    // Shows the newest world line in the ticker and clicks what became a link there, with nothing
    // expected at the server.
    const auto clickAll = [&] {
        ticker->addShowChatMsg(chatCache().lines(kWorldChannel).back(), true);
        clickLinksOf(*ticker);
        EXPECT_TRUE(server.hasHeardAll());
    };
    // Only the "#" keeps this from being a link, and the ticker cuts it off.
    hear(TALK_WORLD, "Eve", "*0*gift+gift|5|4|1009003|7002" + std::string(400, 'W') + "#");
    clickAll();

    // The link sits in the region's name, which goes into the heading and not into the words.
    auto horn = makeMessage(_MSG_TALK, __SRV_MSG_INFO__{.usType = TALK_HORN,
                                                        .szSender = "Eve",
                                                        .szReceiver = "7,*0*@(1009,3,7002,5)gift*0",
                                                        .szContent = "hello"});
    chat().processMessage(horn);
    clickAll();
}

}  // namespace
