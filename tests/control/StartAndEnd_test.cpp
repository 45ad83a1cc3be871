/*
 * Plays battles from the countdown to the moment the player leaves, on a bench that supplies the
 * manager, the battle, the HUD and a stage. A test starts a fight, triggers an ending, lets stage
 * time pass and then looks for windows by their tags or counts the Leave commands sent. The
 * lengths of the waits matter, since several checks sit just before and just after the end of an
 * animation. Script functions that the game asks for an answer are defined by the test before that
 * point is reached.
 */
#include "Bench.h"
#include "Protocol/BattleCommands.h"
#include "Protocol/BattleReports.h"
#include "UI/Messages.h"
#include "VLTextBox.h"
#include "engine/Director.h"
#include "support/BuildPaths.h"
#include "vlengine/AssetPaths.h"
#include "vlengine/VLPath.h"

namespace {

using StartAndEnd = test::ControlBench;
using testing::HasSubstr;
namespace fs = std::filesystem;

// Mirrors a folder, so that a test can take single files out of it.
void linkEveryFile(const fs::path& from, const fs::path& to) {
    // The folders are real and just the files are links, so removing something from the mirror
    // leaves the source untouched. A link keeps its target as given, so a relative source path
    // would be resolved from the link's own folder.
    fs::create_directories(to);
    for (const fs::directory_entry& entry : fs::directory_iterator(from)) {
        if (entry.is_directory())
            linkEveryFile(entry, to / entry.path().filename());
        else
            fs::create_symlink(entry, to / entry.path().filename());
    }
}

TEST_F(StartAndEnd, TheCountDownRunsOnceAndThenFreesTheFighters) {
    enter();
    manager().creatCountDownNode();
    manager().creatCountDownNode();
    stage.wait(1.5F);
    EXPECT_TRUE(manager().IsGoStatus());
    // At 1.5 seconds the go flag is still set; by 1.8 seconds both the flag and the window are
    // gone, although the countdown was requested twice.
    stage.wait(0.3F);
    EXPECT_FALSE(manager().IsGoStatus() || child(NBManager::kStartWindowTag));
}

TEST_F(StartAndEnd, ADuelWaitsForTheServerUnlessThatHasSpokenAlready) {
    run("function ArenaUserAi_PvpFight() return 1 end");
    enter(MAPTYPE_REHEARSE_MAP);
    manager().creatCountDownNode();
    // Shifts the checks off the half-second steps of the dots: they are read at 0.55, 1.05, 1.55
    // seconds and so on, never on the change itself.
    stage.wait(0.05F);
    // The dots run through one, two, three and none before starting again. Spaces fill the text up
    // to three places, so its length stays the same.
    for (const char* dots : {".  ", ".. ", "...", "   ", ".  "}) {
        stage.wait(0.5F);
        EXPECT_EQ(test::textsIn(child(NBManager::kStartWindowTag)), std::string("正在等待对手") + dots);
    }
    // The server's word ends the waiting: 0.45 seconds later the window shows its child 2
    // stretched to 2.5, and 0.2 seconds after that the window is gone.
    manager().beginFight();
    stage.wait(0.45F);
    EXPECT_EQ(child(NBManager::kStartWindowTag)->getChildByTag(2)->getScaleX(), 2.5F);
    stage.wait(0.2F);
    EXPECT_FALSE(manager().IsGoStatus() || child(NBManager::kStartWindowTag));

    // The reverse order: the fight has begun before the countdown is requested, so after 0.1
    // seconds there is neither a go flag nor a window to wait for.
    enter(MAPTYPE_REHEARSE_MAP);
    manager().beginFight();
    manager().creatCountDownNode();
    stage.wait(0.1F);
    EXPECT_FALSE(manager().IsGoStatus() || child(NBManager::kStartWindowTag));
}

TEST_F(StartAndEnd, EachKindOfMapEndsInItsOwnWay) {
    // O: the battle is over; G: the go flag is set; B: a banner; L: the lost window.
    const struct {
        // With kind 0 the template id tells the maps apart; the rows that name a kind all use
        // template 1. An empty text means that the call left none of the four marks.
        std::uint32_t kind, templateId;
        const char *win, *bossKill, *loss;
    } cases[] = {
        {MAPTYPE_COPYMAP, 1, "OB", "OGB", "OGL"},
        {MAPTYPE_CALLBOSS_MAP, 1, "", "G", ""},
        {MAPTYPE_BOSS_MAP, 1, "OB", "OGB", ""},
        {MAPTYPE_THROUGH_MAP, 1, "O", "O", ""},
        {MAPTYPE_YIQIDQFIELD_MAP, 1, "O", "OG", "OGL"},
        {MAPTYPE_NEWBIE_COPY, 1, "O", "OG", "OGL"},
        {0, 10'100'100, "OG", "OG", "OG"},
        {0, 9'310'000, "OB", "G", "OGL"},
        {0, 100'000'100, "OB", "", "OGL"},
    };
    for (const auto& each : cases) {
        // Each ending gets a fight of its own, so marks left by one can't show up in the next. The
        // letters are joined in the order O, G, B, L, and the expected texts must keep to it.
        const auto after = [&](void (*end)()) {
            fight(each.kind, each.templateId);
            end();
            return std::string(battle().getIsFinishFight() ? "O" : "") + (manager().IsGoStatus() ? "G" : "") +
                   (child(NBManager::kBannerTag) ? "B" : "") + (child(NBManager::kLostWindowTag) ? "L" : "");
        };
        // One of the two numbers is 0 or the template is 1, so the sum is enough to find the row:
        // it is the template id itself, or the kind plus one.
        SCOPED_TRACE(each.kind + each.templateId);
        EXPECT_EQ(after([] { manager().showBattleWin(); }), each.win);
        EXPECT_EQ(after([] { manager().showKillBoss(); }), each.bossKill);
        EXPECT_EQ(after([] { manager().showBattleLost(); }), each.loss);
    }
}

TEST_F(StartAndEnd, AfterTheBannerTheCopyIsLeftUnlessAScriptGoesOn) {
    run("function BattleRewards_showBattleRewardsWnd() return showsRewards end");
    for (const int showsRewards : {1, 0}) {
        // The script function reads this global when it is called, so a new value changes its
        // answer without defining the function again.
        run("showsRewards = " + std::to_string(showsRewards));
        fight();
        manager().showBattleWin();
        // A loss reported after the win must not open the lost window over the banner.
        manager().showBattleLost();
        // The banner lasts three seconds, checked at 2.9 and 3.1. When it goes, one Leave is sent
        // if the script answered 0, and none if it answered 1.
        stage.wait(2.9F);
        EXPECT_TRUE(child(NBManager::kBannerTag) && !child(NBManager::kLostWindowTag));
        stage.wait(0.2F);
        EXPECT_FALSE(child(NBManager::kBannerTag));
        EXPECT_EQ(takeSent(CopyCommand::Leave).size(), showsRewards == 1 ? 0U : 1U);
    }
}

TEST_F(StartAndEnd, TheBannerComesWhenAMessageBoxHasClosed) {
    for (const bool isAward : {false, true}) {
        fight();
        if (isAward)
            receive(makeMessage(CalendarCommand::Award, BattleAward{.result = BattleAward::Won}));
        else
            luaShowMessage("", WIN_YES);
        manager().showBattleWin();
        // The win has been reported, but the open box holds the banner back for as long as it
        // stays.
        stage.wait(1);
        EXPECT_FALSE(child(NBManager::kBannerTag));
        stage.tap({480, 240});
        stage.wait(0.1F);
        // Closing the plain box lets the banner appear. The award's button leaves the battle, so
        // no banner follows it.
        EXPECT_EQ(child(NBManager::kBannerTag) == nullptr, isAward) << "an award's button leaves";
    }
}

TEST_F(StartAndEnd, ABannerThatAScriptAsksForAlsoWaitsForAMessageBox) {
    fight(MAPTYPE_NEWBIE_COPY);
    luaShowMessage("", WIN_YES);
    // Goes straight to the banner without reporting a win; the open box must delay this path as
    // well.
    manager().createWinNode(false);
    EXPECT_FALSE(child(NBManager::kBannerTag));
    stage.tap({480, 240});
    stage.wait(0.1F);
    EXPECT_TRUE(child(NBManager::kBannerTag));
}

TEST_F(StartAndEnd, ANoticeReplacesTheQuestionWhetherToLeaveAndWaitsForNoOther) {
    // The notice closes by itself. A small boss's award that it can't show comes after the banner, which
    // takes three seconds.
    const struct {
        bool asksToLeave;
        float secondsToAward;
        unsigned leaves, boxes;
    } cases[] = {{true, 1, 1, 0}, {false, 1, 0, 1}, {false, 4, 0, 1}};
    // When the question was whether to leave, the battle is left once and no box remains. With any
    // other question no Leave is sent and a box is open at the end, whether the award arrives
    // during the banner, at 1 second, or after it, at 4.
    for (const auto& [asksToLeave, secondsToAward, leaves, boxes] : cases) {
        fight(MAPTYPE_MINI_BOSS_MAP);
        if (asksToLeave)
            stage.tap(*hud().getChildByTag(BattleHeroFace::kReturnButtonTag));
        else
            showConfirmationWindow("", WIN_YES, {});
        manager().showBattleWin();
        stage.wait(secondsToAward);
        receive(makeMessage(CalendarCommand::Award, BattleAward{.result = BattleAward::Won}));
        // Outlasts the banner in the shortest case too: 1 + 3.5 seconds is more than its three.
        stage.wait(3.5F);
        EXPECT_EQ(takeSent(CopyCommand::Leave).size(), leaves);
        EXPECT_EQ(child(MessageWindow::kNoAnswer) ? 1U : 0U, boxes);
    }
}

TEST_F(StartAndEnd, TheCityGuardEndsUnderAnyQuestion) {
    for (const bool asksToLeave : {true, false}) {
        fight(0, 9'300'300);
        if (asksToLeave)
            stage.tap(*hud().getChildByTag(BattleHeroFace::kReturnButtonTag));
        else
            showConfirmationWindow("", WIN_YES, {});
        // The final message arrives while a question is still open. One tap in the middle must
        // then send exactly one Leave, whichever question it was.
        battle().setShowWinInfo("over");
        stage.wait(0.1F);
        stage.tap({480, 240});
        EXPECT_EQ(takeSent(CopyCommand::Leave).size(), 1U) << asksToLeave;
    }
}

TEST_F(StartAndEnd, TheLostWindowTakesATapOnlyAfterItsFade) {
    fight();
    manager().showBattleLost();
    // At 2.3 seconds the tap is ignored and sends nothing. At 2.6 the hint is readable, and the
    // same tap leaves the battle.
    stage.wait(2.3F);
    stage.tap({600, 300});
    EXPECT_THAT(takeSent(CopyCommand::Leave), testing::IsEmpty());
    stage.wait(0.3F);
    EXPECT_EQ(test::textsIn(child(NBManager::kLostWindowTag)), "点击屏幕离开战场");
    stage.tap({600, 300});
    EXPECT_EQ(takeSent(CopyCommand::Leave).size(), 1U);
}

TEST_F(StartAndEnd, ABattleBeginsAndEndsWhateverArtIsMissing) {
    const fs::path packaged = stage.folder() / "packaged";
    linkEveryFile(test::sampleResources, packaged);
    // From here on resources are read from the mirror, where files can be removed without harming
    // the samples.
    VLEngine::VLPath::setFolders(stage.folder().path().string(), stage.folder() / "files", packaged.string());

    // The losses add up. J: the joystick; A: the attack button; H: the HUD.
    const struct {
        // Names are relative to common/UIResource_HD, so "../ani" reaches common/ani. A name can
        // be a whole folder. Nothing is put back between rows, which is why the controls dwindle
        // from JAH to none.
        std::vector<const char*> missing;
        const char* controls;
    } cases[] = {
        {{"../ani/plist/1001.plist", "../ani/plist/1003.plist", "../ani/plist/1045.plist",
          "../ani/plist/1060.plist", "img/img7016.png", "img/img7017.png", "img/new00365.png",
          "img/new00668.png", "img/new00602.png", "img/new00640.png", "img/img7099.png", "img/new00534.png",
          "2.0/fight/new01015.png", "blood/new00710.png", "Skill", "faceicon"},
         "JAH"},
        {{"blood/new00730.png"}, "JA"},
        {{"2.0/fight/new01017.pn"}, "J"},
        {{"img", "blood", "instance", "2.0"}, ""},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.missing.front());
        // Requiring that something was removed keeps the test honest: a misspelt or renamed file
        // would otherwise leave the art complete and the row would prove nothing.
        for (const char* name : each.missing)
            ASSERT_GT(fs::remove_all(packaged / "common/UIResource_HD" / name), 0U) << name;
        // Paths found in the previous round may lead to files that are gone now, so they are
        // dropped before the next fight.
        VLEngine::forgetAssetPaths();
        for (const bool wins : {true, false}) {
            fight();
            EXPECT_EQ(std::string(manager().joystick() ? "J" : "") +
                          (child(NBManager::kAttackButtonTag) ? "A" : "") + (manager().hud() ? "H" : ""),
                      each.controls);
            // Calls the effects that draw with the missing art. Apart from the go flag, which must
            // be cleared again, nothing is checked here but that they return.
            manager().showGoAnimation();
            manager().creatCountDownNode();
            manager().creatBossCountDownNode(60, BattleHeroFace::kTimeLimit);
            manager().createDaZhaoGuide();
            manager().skillEvent1(nullptr);
            manager().doDoubleHit(12);
            manager().BossHpAniStart(100, 2000, 1);
            stage.wait(2);
            EXPECT_FALSE(manager().IsGoStatus());

            if (wins)
                manager().showKillBoss();
            else
                manager().showBattleLost();
            // Long enough for the banner's three seconds and for the lost window's fade. A win
            // then leaves by itself and a loss by the tap, so either way exactly one Leave is
            // sent.
            stage.wait(3.1F);
            stage.tap({600, 300});
            EXPECT_EQ(takeSent(CopyCommand::Leave).size(), 1U) << wins;
        }
    }
}

TEST_F(StartAndEnd, ThePauseWindowsButtonResumesTheGame) {
    fight();
    // Going to the background and coming back is what brings up the pause window. After a tap at
    // height 500 the game is paused; the tap at 215 resumes it and removes the window.
    battle().setIsEnterBackground(true);
    battle().setIsEnterBackground(false);
    stage.wait(0.1F);
    stage.tap({480, 500});
    EXPECT_TRUE(engine::director()->isPaused());
    stage.tap({480, 215});
    EXPECT_FALSE(engine::director()->isPaused() || child(NBManager::kPauseWindowTag));
}

TEST_F(StartAndEnd, KillsAreAnnouncedByTheirOwnersStreak) {
    fight(MAPTYPE_CAMP_WAR);
    auto* notices = static_cast<VLEngine::VLTextBox*>(child(NBManager::kKillNoticesTag));
    // One ending for each of nine kills in a row: the first has a special one, the second just
    // names the victim, the third to eighth each have their own, and the ninth repeats the eighth.
    const char* const endings[] = {"击败了*2Bob*0，拔得头筹！",
                                   "击败了*2Bob",
                                   "连斩三人！",
                                   "势不可挡！",
                                   "威震敌胆！",
                                   "所向披靡！",
                                   "万夫莫敌！",
                                   "已是天下无双！",
                                   "已是天下无双！"};
    for (const char* ending : endings) {
        // setKill receives nothing but the hero's id, so the two records are supplied right before
        // it each time.
        manager().updataBattleInfo(petRecord(swordsman()), playerRecord());
        manager().setKill(kHeroId);
        EXPECT_THAT(notices->getText(), testing::AllOf(HasSubstr("*2Arin*0"), testing::EndsWith(ending)));
    }
    // Nine notices were added, yet the box keeps two lines.
    EXPECT_EQ(notices->getLineCount(), 2);
    manager().setBeKill(kHeroId);
    EXPECT_STREQ(static_cast<VLEngine::VLTextBox*>(child(NBManager::kKillPanelTag))->getText(),
                 "*5击杀:*09_*5阵亡:*01");
}

TEST_F(StartAndEnd, ScriptsReachTheControllerAndTheSimulator) {
    fight();
    // Rounding down accepts any total from 4 up to, but not including, 5. Slot 7 has no cooldown
    // to report and gives -1. Asking for index 0 of an empty result list still yields a record,
    // with the id 0, so a script can read it without a check for nil.
    run(R"(local controller = getMapLayer():getNewBattleManager()
           controller:setHeroFaceMp(7)
           assert(controller:getCurMp() == 7 and controller:getMaxMp() == 200 and not controller:IsGoStatus())
           assert(math.floor(controller:getCoolTotalTime(2)) == 4 and controller:getCoolTime(7) == -1)
           local simulator = BattleSimulator:getSingleton()
           local results = simulator:GetResult(true)
           assert(simulator:GetResultCount(results) == 0 and simulator:GetResultByIndex(results, 0).id:value() == 0))");
}

}  // namespace
