/*
 * Takes the chat through the real window, ticker and notices, with lines that are typed, heard
 * from the server or handed to the client by `hear`. A typed line goes from the edit box through
 * the client's encoding to the server, whose answer comes back into the window, and `lastSaid`
 * reads what was sent. The window, the chat cache and the chosen private target keep their state
 * from step to step, so the order of taps within a test matters. Pauses let messages on the screen
 * and sliding windows pass before the next tap.
 */
#include "server/Chat.h"
#include "Chat/ChatController.h"
#include "Chat/ChatProcessor.h"
#include "Chat/ChatText.h"
#include "Chat/ChatView.h"
#include "Data/LanguageTextParser.h"
#include "MapObjects/Hero.h"
#include "Protocol/SocialCommands.h"
#include "Protocol/UserInfoCommands.h"
#include "Protocol/WindowTags.h"
#include "Scenes/GameCommonMsgRecive.h"
#include "Scenes/GameScene.h"
#include "VLCheckBox.h"
#include "VLNavigationController.h"
#include "VLTextBox.h"
#include "engine/Director.h"
#include "server/Npcs.h"
#include "server/Town.h"
#include "server/Travel.h"
#include "support/Device.h"
#include "support/Journey.h"

namespace {

using VLEngine::VLString;

// Goes into `idSender` of the lines that `hear` makes and into the look of an account. A Lua
// script further down writes the same number out as 141010.
constexpr std::uint32_t kLadysLook = 141'010;
constexpr const char* kWorldTabButton = "9000-24";
constexpr const char* kPrivateTabButton = "9000-25";
constexpr const char* kTribeTabButton = "9000-26";
constexpr const char* kTeamTabButton = "9000-27";

void openChat(test::Player& player) {
    player.tap("聊天");
    player.waitForWindow(kChatWindow);
}

// Typing adds to what the box already holds: "2" and then "3桶" make "23桶". Tests that need an
// empty box must have sent or cleared the text before.
void write(test::Player& player, const std::string& text) {
    player.tapWidget("9000-21-7");
    player.type(text);
}

void say(test::Player& player, const std::string& text) {
    write(player, text);
    player.tapWidget("9000-10");
}

// Needs the chat window to be open.
std::string editText() {
    return ChatController::open()->getEditText().str();
}

// Presses what no layout has a button for.
VLEngine::VLNode* buttonTagged(int tag) {
    VLEngine::VLNode* button = VLEngine::VLNode::node();
    button->setTag(tag);
    return button;
}

class Chat : public test::Journey {
protected:
    // The ticker is switched off, since its lines would be seen through the window.
    void enterChat() {
        player.logIn();
        wait(0.5F);  // for the welcome
        ChatProcessor::getSingleton()->setChatTextVisible(false);
        openChat(player);
    }
    void closeChat() {
        // Pops the topmost window, so the chat must be on top; the pause lets it go before it's
        // opened again.
        player.script("getCurentSceneNavigationController():popWindowController()");
        wait(1);
    }
    // Reaches the client without the server's chat, so no answer follows and nothing counts as
    // sent. A private line is addressed to Arin, the player's own hero.
    void hear(TalkType type, const VLString& sender, const VLString& text) {
        player.receive(
            makeMessage(_MSG_TALK, __SRV_MSG_INFO__{.idSender = kLadysLook,
                                                    .usType = type,
                                                    .szSender = sender,
                                                    .szReceiver = type == TALK_PRIVATE ? "Arin" : "",
                                                    .szContent = text}));
    }
    // Needs at least one line to have been sent, so tests first wait for the answer or for a
    // moment.
    TalkPacket lastSaid() { return readRecord<TalkPacket>(sent(_MSG_TALK).back()).value(); }
};

TEST_F(Chat, TheTickerWelcomesThePlayerForAWhile) {
    player.logIn();
    player.waitFor("欢迎来到桃源镇。");
    EXPECT_TRUE(player.looksLike("chat_ticker"));
    wait(16);
    EXPECT_FALSE(player.sees("欢迎来到桃源镇。"));
    // By now 25 seconds have passed since the welcome. The new line must still be there after 14
    // seconds and gone after 16, so its time runs from its own arrival.
    wait(9);
    hear(TALK_WORLD, "Bob|0", "早");
    wait(14);
    EXPECT_TRUE(player.sees("早")) << "each line has its full time";
    wait(2);
    EXPECT_FALSE(player.sees("早"));
}

TEST_F(Chat, LinesShowUnderTheirTabAndOutlastTheWindow) {
    server.accounts().find("second")->hero->info.dwLookFace = kLadysLook;
    enterChat();
    say(player, "hello 大家好");
    player.waitFor("说得是！");
    // The figure after the bar is the badge, 0 for none. The *0 before the words is the colour,
    // which the client puts there itself.
    EXPECT_EQ(lastSaid().sender, "Arin|0");
    EXPECT_EQ(lastSaid().content, "*0hello 大家好");
    EXPECT_EQ(editText(), "");
    wait(0.3F);  // the window slides back down
    EXPECT_TRUE(player.looksLike("chat_window"));

    player.tapWidget(kTribeTabButton);
    write(player, "帮里见\n");
    // The line break ends the typing but sends nothing; that takes the button.
    EXPECT_FALSE(findWidget<VLEngine::VLEdit>(runningUINode(), "9000-21-7")->getIsInputing());
    player.tapWidget("9000-10");
    player.waitFor("[帮会]");
    EXPECT_EQ(lastSaid().type, TALK_TRIBE);
    closeChat();
    openChat(player);
    // The window comes back on the tribe's tab, with that tab's lines and without the world's.
    EXPECT_TRUE(player.sees("帮里见"));
    EXPECT_FALSE(player.sees("大家好"));
    EXPECT_FALSE(player.seesWidget("9000-28"));
}

TEST_F(Chat, SwornFriendsHaveATabAndLobbiesOfferFewerTabs) {
    server.accounts().find("sample")->hero->info.szSwornTitle = "桃园三友";
    player.logIn();
    player.script("gTalkToSwornFriends()");
    player.waitForWindow(kChatWindow);
    EXPECT_TRUE(player.seesWidget("9000-28"));
    say(player, "大哥");
    wait(0.1F);
    EXPECT_EQ(lastSaid().type, TALK_SWORN_FRIENDS);

    // Gives one digit for each of the four widgets, 1 if it's seen: tribe, team, sworn friends and
    // the last path, so 0011 means that tribe and team are missing. It goes to the world tab first
    // because the window reopens on the tab last used, and sets the map while the window is
    // closed, so that the tabs are laid out anew.
    const auto openOnMap = [&](std::uint32_t mapId) {
        player.tapWidget(kWorldTabButton);
        closeChat();
        GameCommonMsgRecive::getSingleton()->setMapInfo({.mapId = mapId, .kind = MAPTYPE_BATTLE_DISABLE});
        openChat(player);
        std::string shown;
        for (const char* path : {kTribeTabButton, kTeamTabButton, "9000-28", "9000-20160419"})
            shown += player.seesWidget(path) ? '1' : '0';
        return shown;
    };
    const engine::Point tribeTab = player.placeOfWidget(kTribeTabButton);
    EXPECT_EQ(openOnMap(2'205'000), "0000");  // the drill
    EXPECT_EQ(openOnMap(2'202'100), "0011");  // the war of sworn friends
    // The sworn friends' tab moves into the place that the missing tribe tab leaves.
    EXPECT_EQ(player.placeOfWidget("9000-28"), tribeTab);
    EXPECT_EQ(openOnMap(2'200'950), "1111");  // the war of tribes
    player.tapWidget(kTribeTabButton);
    player.waitFor(languageText("strzbh0172"));
    // The tab exists on this map but refuses with a message, and the list shown stays the world's.
    EXPECT_EQ(ChatDataCache::getSingleton()->shownList, kWorldChannel);
}

TEST_F(Chat, AnExpressionIsACodeInTheBoxAndAPictureInTheLine) {
    enterChat();
    for (const char* line : {"渡口的船几时开？", "明日一早。", "那就明日同去镇外的山道走一走吧。", "好！",
                             "带上灯笼，山路湿滑。"})
        hear(TALK_WORLD, "Bob|0", line);
    player.tapWidget("9000-3");
    player.waitFor("表情");
    EXPECT_TRUE(player.looksLike("chat_insert_menu"));
    player.tap("表情");
    EXPECT_TRUE(player.looksLike("chat_expressions"));
    player.tapWidget("9000-9001-1-0-5-5");
    EXPECT_EQ(editText(), "b5");
    player.tapWidget("9000-10");
    player.waitFor("说得是！");
    // The code b5 becomes the picture 10005, and *0 goes back to the plain colour behind it.
    EXPECT_EQ(lastSaid().content, "*0#(10005,0)*0");

    player.tapWidget("9000-3");
    player.tap("表情");
    player.tapWidget("9000-9001-1-0-1-1");
    write(player, "2");
    say(player, "3桶");
    wait(0.1F);
    // The box held b1 and then 23桶. Read as one code, that would be b123.
    EXPECT_EQ(lastSaid().content, "*0#(10001,0)*0 23桶") << "a number after a face isn't part of its code";
}

TEST_F(Chat, APrivateLineNeedsATarget) {
    enterChat();
    player.tapWidget(kPrivateTabButton);
    say(player, "在吗");
    player.waitFor("请先选择私聊对象");
    // A refused line stays in the box, so the player can send it once he has a target.
    EXPECT_EQ(editText(), "在吗");
    wait(4);
    player.tap("输入名字");
    player.tapWidget("9000-9014-1-2");
    player.type("Bob");
    EXPECT_TRUE(player.looksLike("chat_nick"));
    player.tapWidget("9000-9014-3");
    // The level comes with the server's answer about Bob, which makes him the target.
    player.waitFor("Lv.30");

    // Somebody else's line doesn't take the words that are being written.
    hear(TALK_PRIVATE, "Eve|0", "喂");
    player.tapWidget("9000-10");
    player.waitFor("说得是！");
    EXPECT_EQ(lastSaid().receiver, "Bob");
    EXPECT_TRUE(player.looksLike("chat_private"));
    // Now the box is empty, so Eve's line does make her the target, unlike the one before.
    hear(TALK_PRIVATE, "Eve|0", "喂");
    say(player, "何事");
    wait(0.5F);
    EXPECT_EQ(lastSaid().receiver, "Eve");

    // Nor does she get what is meant for somebody whom the server doesn't know.
    forgetSent();
    player.tap("输入名字");
    player.tapWidget("9000-9014-1-2");
    player.type("Bbo");
    player.tapWidget("9000-9014-3");
    player.waitFor("查无此人");
    wait(4);
    write(player, "别告诉Eve");
    // The box holds words again, so Eve may not become the target, and the failed search has left
    // none.
    hear(TALK_PRIVATE, "Eve|0", "喂");
    player.tapWidget("9000-10");
    player.waitFor("请先选择私聊对象");
    EXPECT_TRUE(sent(_MSG_TALK).empty());

    // A late answer doesn't replace whom the player has chosen since.
    ChatController::open()->lookUpTarget("Bbo");
    wait(4);
    player.tapWidget("9000-23-1-2");
    // The server doesn't know Bbo, so a belated find is made up here. Eve has been chosen from the
    // list in the meantime and must remain the target.
    player.receive(
        makeMessage(USERINFO_QUERY_CHAT_USERINFO_BY_NAME, 0, VLString("Bbo"), kLadysLook, std::uint16_t{30}));
    player.tapWidget("9000-10");
    wait(0.1F);
    EXPECT_EQ(lastSaid().receiver, "Eve");
}

TEST_F(Chat, TheTickerSaysWhomThePlayerTalksTo) {
    player.logIn();
    ChatProcessor::getSingleton()->sendTalkPacket(TALK_PRIVATE, "*0在吗", "Bob", "Arin");
    player.waitFor("你对Bob说：");
    Hero::getSingleton()->setTmpVipTimeout(3600);
    ChatProcessor::getSingleton()->sendTalkPacket(TALK_PRIVATE, "*0在吗", "Bob", "Arin");
    wait(0.1F);
    // The sender was given as plain Arin; the badge is added on the way out.
    EXPECT_EQ(lastSaid().sender, "Arin|1") << "a trial has its badge, too";
}

TEST_F(Chat, ASpeakersNameOpensAMenu) {
    enterChat();
    say(player, "hi");
    player.waitFor("说得是！");
    // The last number of the path is the line's place in the list, from 0: here the player's own
    // line, then Bob's answer.
    player.tapWidget("9000-23-1-0");
    player.waitFor("复制");
    EXPECT_FALSE(player.sees("拉黑"));  // his own name
    player.tap("复制");
    EXPECT_EQ(editText(), "*0hi");
    player.tap(player.placeOfText("说得是！") - engine::Point{150, 0});  // the name within Bob's line
    player.tap("复制");
    // Copying appends the words with their colour code to what is in the box.
    EXPECT_EQ(editText(), "*0hi*0说得是！");
    // Leaves short words in the box, which the private talk with Bob sends at the end.
    ChatController::open()->setEditText("hi");

    player.tapWidget("9000-23-1-1");
    player.waitFor("拉黑");
    EXPECT_TRUE(player.looksLike("chat_name_menu"));
    player.tap("拉黑");
    player.waitFor("已加入黑名单");
    player.tapWidget("9000-23-1-1");
    player.tap("查看");
    player.waitFor("Bob：30级");
    wait(4);
    player.tapWidget("9000-23-1-1");
    player.tap("私聊");
    player.waitFor("输入名字");
    wait(0.1F);
    player.tapWidget("9000-10");
    wait(0.1F);
    EXPECT_EQ(lastSaid().receiver, "Bob");

    player.tapWidget(kWorldTabButton);
    hear(TALK_CROSS_SERVER_HORN, "Far|0", "远方来客");
    player.tapWidget("9000-23-1-2");
    player.tap("拉黑");
    player.waitFor("不能拉黑别服的玩家");
    // The one request is Bob's; the speaker from the other server was refused without asking.
    EXPECT_EQ(sent(FriendCommand::AddToBlackList).size(), 1U);
}

TEST_F(Chat, OnlyTheSpeakersOwnLineIsCopied) {
    enterChat();
    player.tapWidget(kWorldTabButton);
    player.script(R"(
        function record(name) ChatProcessor:getSingleton():addHearInfo(141010, name, 30, 1) end
        function speak(name, words) ChatProcessor:getSingleton():addChannelMessage(2021, words, name) end)");
    // Speaker and words reach the cache by separate calls, in either order, and each copy must
    // find the words that belong to its speaker. The cases build on each other: Eve's older lines
    // are still there when her next is copied. In the last, Ann is the beginning of Anna, whose
    // words look like a heading of Ann's, and yet nothing of them may be copied as Ann's.
    const struct {
        const char* script;
        const char* copied;
    } cases[] = {{"record('Eve') speak('Eve', 'one')", "*0one"},
                 {"speak('Eve', 'two') record('Eve')", "*0two"},
                 {"record('Eve') speak('Eve', 'two')", "*0two"},
                 {"record('Ann') speak('Anna', '|Ann+Ann：')", ""}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.script);
        player.script(c.script);
        // Each case records one speaker, so the newest entry is the case's own.
        const auto last = chatCache().speakers(kWorldChannel).size() - 1;
        player.tapWidget("9000-23-1-" + std::to_string(last));
        player.tap("复制");
        EXPECT_EQ(editText(), c.copied);
        // Copying appends, so the next case needs an empty box.
        ChatController::open()->setEditText("");
    }

    // The heading of the player's own private line names the one he talks to.
    player.tapWidget(kPrivateTabButton);
    player.receive(makeMessage(_MSG_TALK, __SRV_MSG_INFO__{.idSender = kLadysLook,
                                                           .usType = TALK_PRIVATE,
                                                           .szSender = "Arin|0",
                                                           .szReceiver = "Bob",
                                                           .szContent = "在吗"}));
    // Bob is named in the heading but hasn't spoken, so a search for his lines finds none.
    EXPECT_EQ(chatCache().getMsgIndexWithSpeaker("Bob"), -1);
    player.tapWidget("9000-23-1-0");
    player.tap("复制");
    EXPECT_EQ(editText(), "*0在吗");
}

TEST_F(Chat, TheSystemChannelStaysClosedAfterARestart) {
    enterChat();
    player.tap("系统消息");
    EXPECT_FALSE(findWidget<VLEngine::VLCheckBox>(runningUINode(), "9000-1")->isSelect());
    // Replaces the functions behind the two horn buttons with ones that note their letter, so SG
    // proves that both were called, in this order.
    player.script(
        "horns = '' function Horn_SERVERBOARD() horns = horns .. 'S' end "
        "function Horn_GLOBAL() horns = horns .. 'G' end");
    player.tap("全服喇叭");
    player.tap("跨服号角");
    EXPECT_EQ(player.script("return horns"), "SG");
    closeChat();
    player.askSteward({"消息", "系统通告"});
    wait(0.1F);
    // The notice sent while the channel was closed isn't even stored, so the count stays at the
    // welcome alone.
    EXPECT_EQ(ChatProcessor::getSingleton()->getMsgSizeWithType(kSystemChannel), 1);  // the welcome
    player.quit();
    enterChat();
    // After the new login even the welcome is missing, so the choice has outlasted the restart.
    EXPECT_FALSE(player.sees("欢迎来到桃源镇。"));
    player.tapWidget("9000-1");
    sample::tell(player.session(), TALK_SYSTEM, "又听得见了");
    player.waitFor("又听得见了");
}

TEST_F(Chat, NoticesPassInTurnAndLeaveNothingBehind) {
    player.logIn();
    player.askSteward({"消息", "公告与喇叭"});
    wait(7);
    for (const char* text : {"今夜子时", "重金求购", "竹林剿匪", "校尉正在招募"})
        EXPECT_TRUE(player.sees(text)) << text;
    // This notice has to wait for its turn behind those on the screen.
    EXPECT_FALSE(player.sees("山路湿滑"));
    EXPECT_TRUE(player.looksLike("chat_notices"));
    player.waitFor("山路湿滑", 30);
    wait(30);
    for (const char* strip : {"700100", "20160423", "20160424", "20160427", "20160428"})
        EXPECT_FALSE(player.seesWidget(strip)) << strip;
    player.askSteward({"消息", "提示框"});
    player.waitFor("有人在镇口等你。");
    player.waitFor("他已经走了。");

    // A change of map shows the GM text anew, and then the lines that arrived during the load.
    sample::tell(player.session(), TALK_GM_NOTICE, "渡口封航");
    player.waitFor("渡口封航");
    sample::enterTown(player.session(), sample::kFerry);
    sample::tell(player.session(), TALK_SYSTEM, "船已靠岸");
    player.waitFor("船已靠岸");
    player.waitFor("渡口封航", 10);
    wait(25);
    EXPECT_FALSE(player.seesWidget("700100"));
}

TEST_F(Chat, FloatingTextsRiseAndPromptsWaitForATap) {
    player.logIn();
    player.askSteward({"消息", "飘字"});
    player.waitFor("气运");
    EXPECT_TRUE(player.looksLike("chat_floating"));
    wait(2.1F);
    EXPECT_FALSE(player.seesWidget("5101"));

    player.askSteward({"消息", "提醒"});
    // Index 0 is the foremost prompt. The others move up after each tap, so the same path reaches
    // a new one in every round.
    const engine::Point first = player.placeOfWidget("5918-5928-0");
    wait(1);
    EXPECT_TRUE(player.looksLike("chat_prompts"));
    for (const char* text : {"渡口明日开船。", "家中来信", "一枝桃花"}) {
        EXPECT_GE(player.placeOfWidget("5918-5928-0").x, first.x);  // the row closes up
        player.tapWidget("5918-5928-0");
        player.waitFor(text);
        player.tap("确定");
    }
    player.waitFor("一阵花香");
    EXPECT_FALSE(player.seesWidget("5918-5928-0"));
}

TEST_F(Chat, NoPlayersLineCoversTheTown) {
    player.logIn();
    player.waitFor("欢迎来到桃源镇。");
    const auto heightAfter = [&](const VLString& speaker, const std::string& words) {
        // Two lines push out both that were shown before, so the height is that of the new words
        // alone.
        for (int i = 0; i < 2; ++i) hear(TALK_WORLD, speaker, words);  // the ticker shows two lines
        return dynamic_cast<GameScene&>(*engine::director()->runningScene()).getChatText()->getTextHeight();
    };
    std::string rows;
    for (int i = 0; i < 20; ++i) rows += "x_";
    const unsigned low = heightAfter("Bob", "x");
    // An underscore breaks the line, so the text has 20 rows. `low` is two lines of one row, so 4
    // * low is eight rows, four for each line: a player's line is cut there, whether it's broken
    // or wraps by its width. The system's lines keep their 20 rows each, which makes 20 * low.
    EXPECT_EQ(heightAfter("Bob", rows), 4 * low);
    EXPECT_EQ(heightAfter("Bob", std::string(450, 'W')), 4 * low);
    EXPECT_EQ(heightAfter("系统", rows), 20 * low);
}

TEST_F(Chat, LinksShowATitleNameAPageAndLeadTheWay) {
    player.logIn();
    player.askSteward({"消息", "链接"});
    sample::tell(player.session(), TALK_WORLD, "*0*别处+别处 http://example.org/other|11|4|21|0");
    player.waitFor("别处");
    player.tap("官网");
    player.waitFor("example.org/ferry");
    wait(4);
    player.tap("渡口新客");
    player.waitFor("初到渡口的旅人。");
    player.tap(engine::Point{5, 400});
    const engine::Point route = player.placeOfText("去找校尉");
    // Another link stands to the left of the route in the same line; it leads to the red packet.
    player.tap(route - engine::Point{80, 0});
    player.waitFor("第 42 号红包");
    wait(4);
    hear(TALK_WORLD, "Bob|0", "*3*@(1145002,2001,0,40)跟我来");
    player.tap("跟我来");
    player.waitFor("城外不太平");
}

TEST_F(Chat, TheTeamWindowShowsTheLastTeamLines) {
    enterChat();
    player.tapWidget(kTeamTabButton);
    say(player, "最早的话");
    player.waitFor("说得是！");
    // With the player's line and the answer, these nine make eleven. The team window shows the
    // last ten, so the answer is still in it and the first line isn't.
    for (int i = 0; i < 9; ++i) hear(TALK_TEAM, "Bob|0", VLString("第") + i + "句");
    closeChat();
    player.tap("队伍");
    player.tap("队聊");
    player.waitFor("第8句");
    const std::string shown =
        findWidget<VLEngine::VLTextBox>(runningUINode(), "7023-1-2-3-2014-1")->getText();
    EXPECT_NE(shown.find("说得是！"), std::string::npos);
    EXPECT_EQ(shown.find("最早的话"), std::string::npos);
    wait(0.5F);
    EXPECT_TRUE(player.looksLike("chat_team"));
    for (int i = 0; i < 20; ++i) hear(TALK_TEAM, "Bob|0", VLString("新的第") + i + "句");
    // More lines have come than the box can show, so it must have scrolled to its end by itself.
    wait(0.5F);
    EXPECT_TRUE(player.sees("新的第19句")) << "the newest line stays in sight";
}

TEST_F(Chat, PanelsWithoutAButtonStillWork) {
    enterChat();
    ChatController::open()->onSelectFontClicked(nullptr);
    EXPECT_TRUE(player.looksLike("chat_colors"));
    player.tapWidget("9000-9012-1-5");
    say(player, "橙色");
    wait(0.1F);
    // The fifth colour chosen in the panel replaces the usual *0.
    EXPECT_EQ(lastSaid().content, "*5橙色");

    ChatController::open()->onChannelSetClicked(nullptr);
    player.tapWidget("9000-9011-4");
    EXPECT_TRUE(ChatDataCache::getSingleton()->isClosedChannel(kSystemChannel));
    player.tap("恢复默认");
    EXPECT_FALSE(ChatDataCache::getSingleton()->isClosedChannel(kSystemChannel));
    EXPECT_TRUE(player.looksLike("chat_settings"));
    player.tap(engine::Point{30, 320});

    ChatController::open()->onClickSelectChannel();
    player.tap("附近");
    EXPECT_TRUE(player.looksLike("chat_channels"));
    // The choice changes where the player talks, not which list he reads.
    EXPECT_EQ(ChatDataCache::getSingleton()->shownList, kWorldChannel);
    player.tap(engine::Point{800, 320});

    ChatController::open()->onChooseChatTarGetClicked(buttonTagged(1));
    EXPECT_TRUE(player.seesWidget("9000-9014"));
    player.tap(engine::Point{30, 320});
    // The button's tag is the choice: 1 opens the entry of a name, 4 makes the GM the target.
    ChatController::open()->onSelectChatTarGetClicked(buttonTagged(4));
    say(player, "求助");
    wait(0.1F);
    EXPECT_EQ(lastSaid().type, TALK_TO_GM);
    EXPECT_EQ(lastSaid().receiver, "GM");
}

TEST_F(Chat, WhatOpensWhileThePlayerTypesIsOnTheScreen) {
    enterChat();
    // Typing raises the window for the keyboard; the menu and the name box that open meanwhile
    // must still be within reach.
    write(player, "看");
    player.tapWidget("9000-3");
    player.tap("物品");
    player.tap(engine::Point{30, 320});
    player.tapWidget(kPrivateTabButton);
    write(player, "我的剑");
    player.tap("输入名字");
    player.waitFor("请输入对方的名字");
}

TEST_F(Chat, AnNpcWhomTheHeroReachesClosesTheKeyboard) {
    enterChat();
    // The hero sets out before the player types, so he arrives while the keyboard is open. The
    // typing must end but the words must stay.
    sample::sendRouteTo(player.session(), sample::kCaptain);
    write(player, "稍等");
    player.waitForWindow(kNpcDialogWindow);
    EXPECT_FALSE(findWidget<VLEngine::VLEdit>(runningUINode(), "9000-21-7")->getIsInputing());
    EXPECT_EQ(editText(), "稍等");
}

TEST_F(Chat, CommandsLoseTheirColourAndLongLinesAreRefused) {
    enterChat();
    say(player, "/who");
    player.waitFor("没有这个口令。");
    EXPECT_EQ(lastSaid().content, "/who");
    // 510 characters are the longest line accepted here and 511 are refused, so two messages have
    // gone out: the command and this one.
    ChatProcessor::getSingleton()->sendChatMessage(std::string(510, 'x').c_str());
    ChatProcessor::getSingleton()->sendChatMessage(std::string(511, 'x').c_str());
    player.waitFor("话太长了");
    EXPECT_EQ(sent(_MSG_TALK).size(), 2U);
}

TEST_F(Chat, WhatThePlatformHasCheckedIsWhatIsSent) {
    test::Player& bob = other();
    bob.setBuildName("game_R5WB");
    bob.logIn();
    openChat(bob);
    // With this build name a line waits for the platform's check before it's sent. The box and the
    // tab change in the same call, before the answer comes, yet the checked words must go to the
    // channel they were written for.
    bob.ask([] {
        ChatProcessor::getSingleton()->sendChatMessage("checked");
        ChatController::open()->setEditText("typed since");
        ChatController::open()->selectCharType(kTeamTab);
    });
    wait(0.5F);
    ASSERT_EQ(sent(_MSG_TALK).size(), 1U);
    EXPECT_EQ(lastSaid().content, "*0checked");
    EXPECT_EQ(lastSaid().type, TALK_WORLD);
    EXPECT_TRUE(bob.ask([] { return editText() == "typed since"; }));

    bob.ask([] {
        ChatController* window = ChatController::open();
        window->selectCharType(kPrivateTab);
        window->setFriendName("Arin");
        // The target is also fixed when the line is handed over: Eve is chosen only afterwards, so
        // Arin gets it.
        window->sendChatMessage("for Arin");
        window->setFriendName("Eve");
    });
    wait(0.5F);
    EXPECT_EQ(lastSaid().receiver, "Arin");
    forgetSent();

    bob.ask([] {
        ChatProcessor::getSingleton()->sendChatMessage("refused");
        // Gives the answer 1, a refusal, by hand; the waiting line must then be dropped.
        ChatController::open()->onChatVerifyRet(1);
    });
    runFrame();
    EXPECT_TRUE(sent(_MSG_TALK).empty());
}

TEST_F(Chat, LinkDetailsShowEachOfTheirRecords) {
    player.logIn();
    const engine::Ref<ChatView> view = engine::make<ChatView>();
    getCurentSceneNavigationController()->pushWindowController(view);
    player.waitForWindow(3750);
    // The records are handed straight to the view, which reads their fields in the order written
    // here. None of the three comes from the server.
    auto title = makeMessage(_MSG_TALK, 1, 2, VLString("渡口新客"), VLString("初到渡口"), VLString());
    view->showTitleInfo(title);
    player.waitFor("初到渡口");
    auto pet = makeMessage(_MSG_TALK, 1, VLString("攻击 12"));
    view->showPetFightAttrInfo(pet);
    player.waitFor("攻击 12");
    auto achievement = makeMessage(_MSG_TALK, 1, 2, 50, 3, 10, VLString("剿匪"), VLString("击退十名山贼"), 0,
                                   0, 0, VLString(), VLString(), false);
    view->showAchieveInfo(achievement);
    player.waitFor("3/10");
    EXPECT_TRUE(player.looksLike("chat_link_details"));
}

TEST_F(Chat, NoLineOfAStrangerHarmsTheReader) {
    tolerate("VIP");
    enterChat();
    // Very long runs of control characters, a character cut after two of its three bytes, codes
    // with too many digits and broken links. The literal before "b1" is closed because the hex
    // escape would otherwise take in the letters that follow.
    const std::string lines[] = {std::string(60'000, '_'),
                                 std::string(2000, '_'),
                                 std::string(2000, '*'),
                                 "\xE4\xBD",
                                 "*\xE4\xBD\xA0"
                                 "b1",
                                 "[skill][title]",
                                 "a99999999999999999999k1l2m3",
                                 "#(#(,,)@(|+|+|+|",
                                 "*0a_b_c"};
    for (const std::string& line : lines)
        for (const TalkType type : {TALK_WORLD, TALK_HORN, TALK_FLOATING_TEXT})
            hear(type, "Eve|99999999999", line);
    for (int i = 0; i < 30; ++i) hear(TALK_WORLD, "Eve", i % 2 == 0 ? "x_y" : "z");
    VLString manyRows;
    for (int i = 0; i < 1000; ++i) manyRows += "x_";
    for (int i = 0; i < 5; ++i) hear(TALK_WORLD, "Eve", manyRows);
    // The test passes if the client still shows an ordinary line after all this.
    hear(TALK_WORLD, "Eve", "still here");
    player.waitFor("still here");
}

TEST_F(Chat, TwoPlayersTalkAndOneLooksAtTheOthersItem) {
    enterChat();
    other().logIn();
    openChat(other());
    say(player, "hello 你好");
    other().waitFor("hello 你好");

    player.tapWidget("9000-3");
    player.tap("物品");
    wait(0.5F);
    EXPECT_TRUE(player.looksLike("chat_bag_picker"));
    player.tap(engine::Point{432, 484});
    player.tap(languageText("str0116"));
    // The item stands in the box as a code, as expressions do, and the other player sees its name
    // instead.
    EXPECT_EQ(editText(), "a1");
    player.tapWidget("9000-10");
    // With the ticker hidden, the item's name is looked for in the window's own line.
    other().script("ChatProcessor:getSingleton():setChatTextVisible(false)");
    wait(0.1F);
    other().tap(other().placeOfText("龙泉剑") - engine::Point{64, 0});
    other().waitFor("攻击");
    other().tap(engine::Point{5, 400});

    other().script("gTalkTo('Arin')");
    wait(0.1F);
    say(other(), "psst 悄悄话");
    player.tapWidget(kPrivateTabButton);
    player.waitFor("psst 悄悄话");
    say(player, "收到");
    other().waitFor("收到");
    // A real player answers here, so the sample server's stock answer must not appear.
    EXPECT_FALSE(player.sees("说得是！"));
}

}  // namespace
