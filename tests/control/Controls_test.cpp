/*
 * Plays battles through the controls: touches at screen positions or direct calls to the manager
 * go in, stage time passes, and the tests read the hero's casts, his mana, the marks on the slots
 * and the messages sent. fight() has to come first, since the helpers reach into the battle that
 * it builds. watchCasts() itself lets time pass, while reportedSkills() takes the messages away,
 * so a second call gives only what was sent since. Ordinary attack steps appear in the former but
 * not in the latter.
 */
#include "Battle/Control/SkillButton.h"
#include "Battle/Control/UltimateGauge.h"
#include "Battle/Damage/Buffs/BuffManager.h"
#include "Battle/Damage/Reinforcements.h"
#include "Battle/Damage/ReinforcementsMessage.h"
#include "Bench.h"
#include "Protocol/Interact.h"
#include "Scenes/MapFunctions.h"
#include "Scenes/MapLayer.h"
#include "UI/Build.h"

namespace {

using Mark = SkillButton::Mark;
using testing::ElementsAre;

class Controls : public test::ControlBench {
protected:
    static SkillButton& slot(int number) { return *manager().skillButton(number); }
    static engine::Point attackButton() { return test::Stage::centerOf(*child(NBManager::kAttackButtonTag)); }

    // The skills that the hero casts in this time, in their order.
    std::vector<unsigned> watchCasts(int frames) {
        std::vector<unsigned> casts;
        // The state is read before the frame passes, so a cast that is already under way when the
        // call begins is the first in the list.
        for (int frame = 0; frame < frames; ++frame) {
            const auto skill = static_cast<unsigned>(hero().getSkill().id);
            // A cast lasts many frames but counts once. Idle frames do not reset this, so the same
            // skill twice in a row is also a single entry.
            if (hero().getStatus() == StatusAttack && (casts.empty() || casts.back() != skill))
                casts.push_back(skill);
            stage.wait(test::Stage::kFrameSeconds);
        }
        return casts;
    }
    std::vector<unsigned> reportedSkills() {
        std::vector<unsigned> skills;
        for (Message& message : takeSent(Interact::UserMagic)) skills.push_back(message.readUInt());
        return skills;
    }
};

TEST_F(Controls, HoldingTheAttackButtonRunsTheChainAndSlidingOffEndsIt) {
    fight();
    stage.press(attackButton());
    std::vector<unsigned> casts = watchCasts(240);
    // 240 frames leave room for more than five casts. If there were fewer, the list would be
    // padded with zeros and the comparison would fail.
    casts.resize(5);
    EXPECT_THAT(casts, ElementsAre(101'001'001, 101'002'001, 101'003'001, 101'004'001, 101'001'001));

    stage.moveTo({600, 400});
    // These two seconds let the step that has begun run out, so a cast in the next 60 frames could
    // only be a new one.
    stage.wait(2);
    EXPECT_THAT(watchCasts(60), testing::IsEmpty());
}

TEST_F(Controls, EachPressOfTheAttackButtonMovesTheGuideOn) {
    run("presses = 0 function GuidePoint_startSkillNode() presses = presses + 1 end");
    fight();
    stage.tap(attackButton());
    manager().pressButton(0);  // as the AI does
    manager().attackEvent(nullptr);
    EXPECT_EQ(number("presses"), 2);
    // A dead hero starts no attack, so his press must not reach the script and the counter stays
    // at 2.
    hero().setStatus(StatusDead);
    manager().pressButton(0);
    EXPECT_EQ(number("presses"), 2);
}

TEST_F(Controls, TheSecondClassRunsItsChainBackwards) {
    Record record = swordsman();
    // The look decides the class: the swordsman's 111010 starts its chain at the first step, this
    // one at the fourth.
    record.nLookface = 121010;
    fight(MAPTYPE_COPYMAP, 1, record);
    stage.tap(attackButton());
    EXPECT_THAT(watchCasts(120), ElementsAre(102'004'001));
}

TEST_F(Controls, OnlyTheFirstSkillPressedDuringAnAttackFollowsIt) {
    fight();
    manager().pressButton(0);
    manager().pressButton(4);  // in the same frame, with the other thumb
    stage.nextFrame();
    // The skill of slot 4 is already waiting, so this tap is lost: kDash is never cast. The mana
    // is still the full 200, because waiting costs nothing.
    stage.tap(slot(2));
    EXPECT_EQ(manager().getCurMp(), 200) << "it is paid when it is cast";
    EXPECT_THAT(watchCasts(180), ElementsAre(101'001'001, kWhirl));
    EXPECT_THAT(reportedSkills(), ElementsAre(kWhirl));
}

TEST_F(Controls, WhileTheAttackButtonIsHeldASkillFollowsTheStepThatIsUnderWay) {
    // The skill is pressed during step one, two, three or four. It waits for that step, and the
    // chain then begins again at its first step. With no mana the skill is refused and the chain
    // simply goes on with steps two and three.
    const struct {
        float seconds;
        int mana;
        std::vector<unsigned> casts;
    } cases[] = {{0.2F, 200, {101'001'001, kWhirl, 101'001'001}},
                 {0.5F, 200, {101'002'001, kWhirl, 101'001'001}},
                 {0.8F, 200, {101'003'001, kWhirl, 101'001'001}},
                 {1.2F, 200, {101'004'001, kWhirl, 101'001'001}},
                 {0.2F, 0, {101'001'001, 101'002'001, 101'003'001}}};
    for (const auto& each : cases) {
        fight();
        manager().setHeroFaceMp(each.mana);
        stage.press(attackButton());
        stage.wait(each.seconds);
        manager().pressButton(4);
        // The watch begins while the interrupted step is still running, which makes that step the
        // first of the three entries.
        std::vector<unsigned> casts = watchCasts(120);
        casts.resize(3);
        EXPECT_EQ(casts, each.casts) << each.seconds;
    }
}

TEST_F(Controls, ALockedScreenDropsTheSkillThatWasToFollow) {
    // One tap leaves the hero in a step, and a second asks for the next step as well. The lock has
    // to drop the skill in both cases.
    for (const int attackPresses : {1, 2}) {
        fight();
        for (int press = 0; press < attackPresses; ++press) stage.tap(attackButton());
        manager().pressButton(4);
        manager().lockScreen();
        stage.wait(2);
        EXPECT_EQ(manager().getCurMp(), 200);
        EXPECT_THAT(reportedSkills(), testing::IsEmpty());
    }
}

TEST_F(Controls, ATapWhereTwoButtonsOverlapMeansTheNearerOneEvenWhenItIsOff) {
    Record record = swordsman();
    // Slot 3 is empty in the usual record, and an empty slot is not shown, so it needs a skill
    // before it can overlap a neighbour.
    record.vecMagics.push_back(101'006'001);  // slot 3
    const struct {
        int meant, other;
    } cases[] = {{2, 3}, {3, 2}, {2, 4}, {4, 2}};
    for (const auto& [meant, other] : cases) {
        fight(MAPTYPE_COPYMAP, 1, record);
        const engine::Point middle = test::Stage::centerOf(slot(meant));
        // 0.49 of the way to the other centre is just short of the midpoint, so the tap still
        // belongs to the button that is meant.
        const engine::Point place = middle + (test::Stage::centerOf(slot(other)) - middle) * 0.49F;
        // The button works at first and is then off. The second tap must not fall through to the
        // neighbour, which has not been used and could cast, so a single report is left.
        for (const bool isOn : {true, false}) {
            slot(meant).setIsTouchEnabled(isOn);
            stage.tap(place);
            stage.wait(2);
        }
        EXPECT_THAT(reportedSkills(), ElementsAre(manager().getSkillByOption(meant).id))
            << meant << " beside " << other;
    }
}

TEST_F(Controls, AHitDropsTheFollowUpAndTheNextPressesWork) {
    const auto loseFollowUp = [&] {
        fight();
        stage.tap(attackButton());
        stage.tap(slot(2));
        // The hit comes while the skill of slot 2 is waiting for the attack step to end.
        hero().hurtBySkill(kSwing, false, false);
        stage.wait(1);
        EXPECT_THAT(reportedSkills(), testing::IsEmpty());
    };
    // A follow-up left over from before the hit could block or replace the next press. So the same
    // loss is tried twice, once with the chain after it and once with two skills.
    loseFollowUp();
    stage.tap(attackButton());
    stage.tap(attackButton());
    EXPECT_THAT(watchCasts(60), ElementsAre(101'001'001, 101'002'001));

    loseFollowUp();
    stage.tap(slot(2));
    stage.tap(slot(4));
    stage.wait(3);
    EXPECT_THAT(reportedSkills(), ElementsAre(kDash, kWhirl));
}

TEST_F(Controls, AStunnedHeroPaysNothingWhenABlockOpens) {
    fight();
    hero().AddXuanYunTitleEffect(60);
    openBlock();
    stage.tap(slot(2));
    // A cast would have cost 10 and left 190.
    EXPECT_EQ(manager().getCurMp(), 200);
}

TEST_F(Controls, TheLocksOfABuffGoWithItWhileAStunHoldsTheHero) {
    fight();
    hero().AddXuanYunTitleEffect(60);
    // The buff and the stun both lock the skills. Dropping the buff takes its mark off the slot,
    // but the lock of the battle has to stay for the stun.
    manager().creatLockSkillAll();
    BuffManager::getSingleton()->dropBuffsOf(kHeroId);
    EXPECT_FALSE(slot(2).has(Mark::Lock));
    EXPECT_TRUE(battle().getLockSkill());
}

TEST_F(Controls, ASkillCostsManaAndCoolsDown) {
    fight();
    EXPECT_FALSE(shows(&slot(3))) << "it has no skill";
    stage.tap(slot(2));
    EXPECT_THAT(test::textsIn(&hud()), testing::HasSubstr("190/200"));
    stage.wait(2);
    // About 3 mana come back each second, so 190 has grown to 196. Of the 4 seconds 2 are left,
    // and the shade covers half the slot.
    EXPECT_EQ(manager().getCurMp(), 196);
    EXPECT_NEAR(manager().getCoolTime(2), 2, 0.1);
    EXPECT_NEAR(slot(2).getChildByTag(6002)->getContentSize().height, slot(2).getContentSize().height / 2, 2);
    // The slot is still cooling down, so this tap must add no report.
    stage.tap(slot(2));
    EXPECT_THAT(reportedSkills(), ElementsAre(kDash));

    // This makes 4.1 seconds since the cast, just past the 4 that the skill needs.
    stage.wait(2.1F);
    EXPECT_TRUE(slot(2).has(Mark::ReadyFlash) && !slot(2).has(Mark::CoolDown));
    stage.tap(slot(2));
    EXPECT_THAT(reportedSkills(), ElementsAre(kDash));
    // This cool-down has only just begun, so the mark can go this early only because it is
    // cleared.
    manager().clearCoolTime();
    stage.wait(0.1F);
    EXPECT_FALSE(slot(2).has(Mark::CoolDown));
}

TEST_F(Controls, ASkillIsMaskedUntilTheManaIsBack) {
    fight();
    // kDash leaves 11 of these, and 3 a second make about 15 after 1.5 seconds, less than the 20
    // that kWhirl costs. Two seconds later there are about 21.
    manager().setHeroFaceMp(21);
    stage.tap(slot(2));
    stage.wait(1.5F);
    EXPECT_TRUE(slot(4).has(Mark::NoMana));
    stage.tap(slot(4));
    EXPECT_THAT(reportedSkills(), ElementsAre(kDash));
    stage.wait(2);
    EXPECT_FALSE(slot(4).has(Mark::NoMana));
    stage.tap(slot(4));
    EXPECT_THAT(reportedSkills(), ElementsAre(kWhirl));
}

TEST_F(Controls, ASealHoldsItsSlotsForWholeSeconds) {
    fight();
    // 2900 milliseconds count as 2 seconds: the seal holds at 1.8 and is gone at 2.1. The second
    // call changes nothing while the first seal lasts, so there are neither three sealed slots nor
    // nine seconds.
    manager().TriggerFengYinMagic(2900, 2);
    manager().TriggerFengYinMagic(9000, 3);
    // Counts the sealed slots and checks on the way that the mark on each slot agrees with what
    // the manager says.
    const auto sealed = [] {
        return std::ranges::count_if(kSkillSlots, [](int number) {
            EXPECT_EQ(slot(number).has(Mark::Seal), manager().isSkillFengYin(number));
            return manager().isSkillFengYin(number);
        });
    };
    // Which two slots are sealed is not assumed, so the test asks before it taps one of them.
    stage.tap(slot(manager().isSkillFengYin(2) ? 2 : 4));
    stage.wait(1.8F);
    EXPECT_EQ(sealed(), 2);
    EXPECT_THAT(reportedSkills(), testing::IsEmpty());
    stage.wait(0.3F);
    EXPECT_EQ(sealed(), 0);
}

TEST_F(Controls, TheUltimateNeedsAFullGaugeWhichOutlastsTheBattle) {
    fight();
    manager().setDaZhaoCoolByKill(0);
    EXPECT_FALSE(manager().ultimate()->isReady()) << "an empty gauge is not a full one";
    // The kills give 15 * 60 = 900, the next call 20 + 45 = 65, the third 25 and the last nothing.
    // That makes 990, which is not yet enough.
    manager().setDaZhaoCoolByKill(15);      // 60 each
    manager().setDaZhaoCool(1, 45, false);  // 20 and 1 for each thousandth
    manager().setDaZhaoCool(1, 500, true);  // 25
    manager().setDaZhaoCool(0, 5, false);
    EXPECT_EQ(battle().getCurDaZhaoCool(), 990);
    stage.tap(slot(kUltimateSlot));
    EXPECT_THAT(reportedSkills(), testing::IsEmpty());

    // One more kill fills the gauge. The next battle takes it over, and the cast empties it.
    manager().setDaZhaoCoolByKill(1);
    fight();
    stage.tap(slot(kUltimateSlot));
    EXPECT_THAT(reportedSkills(), ElementsAre(kUltimate));
    EXPECT_EQ(battle().getCurDaZhaoCool(), 0);
    EXPECT_FALSE(manager().ultimate()->isReady());
}

TEST_F(Controls, TheComboLastsAsLongAsItsEnergy) {
    fight();
    for (int hit = 1; hit <= 10; ++hit) {  // 150 each, up to 1000
        battle().setAttackTimes(hit);
        manager().removeDoubleHit();
        manager().doDoubleHit(hit);
    }
    // The ten hits have reached the cap of 1000, and these four blows leave 200. Three ticks
    // within 1.6 seconds take 180, so 20 are left. The fourth, at about 2 seconds, ends the combo
    // and removes its widgets.
    for (int hit = 0; hit < 4; ++hit) manager().beHitToAddDoubleHitMp();  // 200 each
    stage.wait(1.6F);                                                     // 60 every half second
    EXPECT_EQ(battle().getAttackTimes(), 10);
    EXPECT_TRUE(shows(child(NBManager::kComboCountTag)) && shows(child(NBManager::kComboBarTag)));
    stage.wait(0.5F);
    EXPECT_EQ(battle().getAttackTimes(), 0);
    EXPECT_FALSE(child(NBManager::kComboCountTag) || child(NBManager::kComboBarTag));
}

TEST_F(Controls, NothingUnlocksALockedScreen) {
    fight();
    manager().lockScreen();
    // Neither a refill of the mana nor the guide for the ultimate may switch the buttons on again.
    manager().setHeroFaceMp(200);
    manager().createDaZhaoGuide();
    const engine::Point start = hero().getPosition();
    stage.tap(slot(2));
    stage.tap(slot(kUltimateSlot));
    stage.tap(attackButton());
    stage.drag({120, 120}, {300, 120});
    EXPECT_EQ(hero().getSkill().id, 0);
    EXPECT_EQ(hero().getPosition(), start);
}

TEST_F(Controls, TheJoystickWalksTheHeroUntilItIsReleased) {
    fight();
    const float start = hero().getPosition().x;
    stage.press({120, 120});
    stage.moveTo({400, 120});
    stage.wait(0.5F);
    stage.release();
    // The hero must have covered more than 100 in half a second, and he must still be at this very
    // place half a second after the release.
    const float end = hero().getPosition().x;
    EXPECT_GT(end, start + 100);
    stage.wait(0.5F);
    EXPECT_EQ(hero().getPosition().x, end);
}

TEST_F(Controls, AFingerThatIsLiftedUnderAWindowLetsGo) {
    fight();
    const auto liftUnderWindow = [&] {
        // The window counts only one second down, so it is over before the checks. A release that
        // got lost under it would show as a hero who walks or attacks on.
        manager().createBattleReviveCountDownNode(1);
        stage.wait(0.1F);
        stage.release();
        stage.wait(2.5F);
    };
    stage.press({120, 120});
    stage.moveTo({400, 120});
    liftUnderWindow();
    EXPECT_EQ(hero().getStatus(), StatusStand);
    EXPECT_LT(hero().getPosition().x, 800);

    stage.press(attackButton());
    liftUnderWindow();
    EXPECT_THAT(watchCasts(60), testing::IsEmpty());
}

TEST_F(Controls, AHeldAttackGoesOnWhileTheOtherThumbTapsUntilItsButtonIsHidden) {
    fight();
    constexpr int kOtherThumb = 1;
    const auto* ordinary = addButton(&manager(), "img/new00559.png", {}, {.position = {200, 200}});
    // The second finger goes down and up while the first stays down. Its release must end only its
    // own press, be it on an ordinary button or on a skill.
    for (const engine::Point place : {test::Stage::centerOf(*ordinary), test::Stage::centerOf(slot(2))}) {
        stage.press(attackButton());
        // Within one frame, which is less than a skill button stays pressed.
        for (const auto phase : {engine::TouchPhase::Began, engine::TouchPhase::Ended})
            stage.touch(phase, kOtherThumb, place);
        stage.wait(3);
        EXPECT_THAT(watchCasts(60), testing::Not(testing::IsEmpty()));
        stage.release();
        stage.wait(2);
        EXPECT_THAT(watchCasts(60), testing::IsEmpty());
    }

    stage.press(attackButton());
    // No release is sent here, so hiding the button has to end the hold by itself.
    child(NBManager::kAttackButtonTag)->setIsVisible(false);
    stage.wait(2);
    EXPECT_THAT(watchCasts(60), testing::IsEmpty());
}

TEST_F(Controls, TheViewDoesNotJumpAtTheFirstStep) {
    fight();
    const engine::Point before = getMapLayer()->getMapCenter();
    const engine::Point start = hero().getPosition();
    manager().leftEvent();
    // A second of walking moves the hero but has to leave the centre of the view exactly where it
    // was.
    stage.wait(1);
    EXPECT_LT(hero().getPosition().x, start.x);
    EXPECT_EQ(getMapLayer()->getMapCenter(), before);
}

TEST_F(Controls, ShortMovesAreNotReported) {
    Record record = swordsman();
    record.ucMulti = 1;
    fight(MAPTYPE_COPYMAP, 1, record);
    NBRole* monster = add(monsterRecord());
    // Each axis is judged by itself: 69 both ways is about 98 in a straight line and still too
    // short for a monster, while 70 on one axis is enough. For the hero the limit is 28. Without
    // the filter a step of 1 is reported, but no step at all is not.
    const struct {
        NBRole* role;
        engine::Point way;
        bool filter, isReported;
    } cases[] = {{monster, {69, 69}, true, false}, {monster, {0, 70}, true, true},
                 {&hero(), {27, 27}, true, false}, {&hero(), {-28, 0}, true, true},
                 {&hero(), {1, 0}, false, true},   {&hero(), {0, 0}, false, false}};
    // Drops what the start of the battle has sent, so that each case sees only its own message.
    takeSent();
    for (const auto& each : cases) {
        each.role->setLastSendPos({500, 600});
        // The start is out of range on purpose: -5 has to be sent as 0 and 70000 as 65535, the
        // ends of an unsigned 16-bit number. Without this they would wrap around.
        manager().sendNewPosWalk(each.role, {-5, 70000}, engine::Point{500, 600} + each.way, each.filter);
        std::vector<Message> sent = takeSent(_MSG_FIGHT_WALK);
        ASSERT_EQ(sent.size(), each.isReported ? 1U : 0U) << each.way.x;
        if (!each.isReported) continue;
        const __FightWalk__ walk = readRecord<FightWalks>(sent[0])->walks.at(0);
        EXPECT_EQ(std::tuple(walk.usStartX, walk.usStartY, walk.usEndX),
                  std::tuple(0, 65535, 500 + each.way.x));
    }
}

TEST_F(Controls, AMoveNearTheDoorRunsItsScript) {
    fight(MAPTYPE_THROUGH_MAP);
    run("calls = 0  function Through_sendChangeMap() calls = calls + 1 end");
    // No door has been set yet, so this move must not run the script.
    manager().sendNewPosWalk(&hero(), {}, {10, 10}, false);
    manager().setChangeMapDoorPos({1000, 600});
    // 161 from the door in x is too far. Below, 160 on both axes is near enough although it is
    // about 226 in a straight line, so the axes are compared one by one.
    manager().sendNewPosWalk(&hero(), {}, {839, 600}, false);
    EXPECT_EQ(number("calls"), 0);
    manager().sendNewPosWalk(&hero(), {}, {840, 760}, false);
    EXPECT_EQ(number("calls"), 1);
}

TEST_F(Controls, AnAidIsUsedOnceAndOnlyWithItsRecord) {
    Record record = swordsman();
    record.vecMAidFightInfo = {{0, 7, 300006, 2, {}, {}}};  // type 7, for two seconds
    run("function MilitaryAid_getAidMagicId() "
        "return LuaReCall:getSingleton():getnID() == 0 and 108002001 or 108001001 end");
    fight(MAPTYPE_COPYMAP, 1, record);
    VLEngine::VLNode* chooser = child(NBManager::kAidChooserTag);
    EXPECT_FALSE(shows(chooser->getChildByTag(2)));
    // The record of the aid has not arrived yet, so this tap must not use the aid up.
    stage.tap(*chooser->getChildByTag(1));
    EXPECT_FALSE(Reinforcements::getSingleton()->getUseMilitaryAid());

    ReinforcementsMessage::Init();
    Record aid = petRecord(record, 700'001);
    aid.nLookface = 7;
    receive(makeMessage(_MSG_MILITARY_AID, aid));
    // A clock that has gone back must not make the next tap seem to come too soon after the first.
    stage.setClock(1000);  // long before the first tap
    stage.tap(*chooser->getChildByTag(1));
    stage.wait(1.5F);
    EXPECT_EQ(hero().getInfo().nLookface, 300006);
    EXPECT_FALSE(shows(child(NBManager::kAttackButtonTag)));
    // By now 5.5 seconds have passed since the tap, more than the two that the aid lasts, so the
    // hero's own look and the attack button are back.
    stage.wait(4);
    EXPECT_EQ(hero().getInfo().nLookface, 111010);
    EXPECT_TRUE(shows(child(NBManager::kAttackButtonTag)));
    stage.tap(*chooser->getChildByTag(1));

    std::vector<int> uses;
    for (Message& message : takeSent(Interact::MilitaryAid)) {
        EXPECT_EQ(message.readInt(), 700'001);
        uses.push_back(message.readByte());
    }
    // 1 reports the change into the aid and 0 the change back. The last tap adds nothing, because
    // the aid is spent.
    EXPECT_THAT(uses, ElementsAre(1, 0));
}

TEST_F(Controls, AnotherPlayersChangeIntoHisAidIsShownOnceAndConfirmed) {
    constexpr int kAid = 700'002;
    const struct {
        const char* what;
        std::uint32_t kind;
        unsigned reporter;
        unsigned char camp;
        const char* forms;  // the aid types whose skill is cast; 0 is the player's own form
        std::size_t attackReports, killReports;
    } cases[] = {
        {"in a duel", MAPTYPE_REHEARSE_MAP, kRivalId, 2, "70", 2, 1},
        {"in a war of camps", MAPTYPE_CAMP_WAR, kRivalId, 2, "70", 2, 0},
        {"an echo of the hero's report", MAPTYPE_REHEARSE_MAP, kHeroId, 2, "", 0, 0},
        {"seen by a spectator", MAPTYPE_TEAM_3V3, kRivalId, 2, "70", 0, 0},
        {"in the hero's team", MAPTYPE_TEAM_3V3, kRivalId, 1, "", 0, 0},
    };
    run("function MilitaryAid_getAidMagicId() forms = forms .. LuaReCall:getSingleton():getnID() return 0 "
        "end");
    ReinforcementsMessage::Init();
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        Record own = swordsman();
        own.ucMulti = 1;
        fight(MAPTYPE_REHEARSE_MAP, 1, own);
        const Record other = playerRecord(kRivalId, each.camp);
        add(other);
        Record aid = petRecord(other, kAid);
        aid.nLookface = 7;
        receive(makeMessage(_MSG_MILITARY_AID, aid));
        // The battle always starts as a duel. The kind under test is set only when the other
        // player and his aid are known.
        setMapKind(each.kind);
        // The function appends to this string, so it is emptied for each case.
        run("forms = ''");
        takeSent();

        const auto report = [&](unsigned char change) {
            manager().militaryAidShapeshift(static_cast<int>(each.reporter), kAid, kAid, change, true);
        };
        // The repeated 1 must be shown only once, and 0 brings back the player's own form. The
        // script therefore sees 7 and then 0, which gives "70".
        for (const unsigned char change : {1, 1, 0}) report(change);
        run(std::string("assert(forms == '") + each.forms + "', forms)");
        std::map<Interact, std::size_t> reports;
        // A kind of report that was not sent reads as 0 from the map below, which the cases
        // without reports rely on.
        for (Message& message : takeSent(messageOf(Interact::Attack)))
            ++reports[static_cast<Interact>(message.readUShort())];
        EXPECT_EQ(reports[Interact::Attack], each.attackReports);
        EXPECT_EQ(reports[Interact::Kill], each.killReports);
    }
}

}  // namespace
