/*
 * Runs the quest manager on small tables and checks which quests it takes as done, lists at an NPC
 * or lets follow a hand-in, and then how the options of an NPC dialog are read from a message. The
 * fixture writes a table into the stage's folder and fetches the manager. A test then adds the
 * state of the hero: statuses by quest id and completion bits by family.
 */
#include "Dialogue/Api.h"
#include "Protocol/DialogRecords.h"
#include "support/Stage.h"

namespace {

constexpr unsigned kGiver = 7;

// Before a hero has logged in, his level is 0.
class Quests : public testing::Test {
protected:
    // Columns: id, family, index, name, levels, four prerequisites, giver, taker.
    CActQuestMgr& load(const std::string& rows) {
        // The table has to be in place before the manager is fetched; its first line is skipped as
        // a header.
        stage.folder().write("common/table/quest.ini", "header\n" + rows);
        return *CActQuestMgr::getSingleton();
    }

    test::Stage stage;
};

TEST(QuestTable, TheFirstRowOfAnIdWinsAndAnEmptyLineEndsTheTable) {
    // Id 2 comes twice and keeps its first row, the x given as the family of 3 becomes 0, and 4
    // stands behind the empty line, so two quests are left.
    const QuestTable table = readQuestTable(
        "1|header\n2|100|3|first|4|5|6|7|8|9|10|11|a|b|c|d|0|0|0|0|0|21|22|yes|done\n2|110\n3|x\n\n4");
    ASSERT_EQ(table.size(), 2U);
    const __stuQuestInfo__& quest = table.at(2);
    EXPECT_EQ(quest.name, "first");
    EXPECT_EQ(quest.prerequisites, (std::array{6U, 7U, 8U, 9U}));
    EXPECT_EQ(quest.handInNpc, 11U);
    EXPECT_EQ(quest.expReward, 22);
    EXPECT_EQ(quest.handInOption, "done");
    EXPECT_EQ(table.at(3).family, 0);
}

TEST_F(Quests, EachCompletionWordHoldsTwentyQuests) {
    CActQuestMgr& quests = load("");
    // The last quest of a word is (second - 1) * 200 + third * 20: 1 and 10 give 200, 5 and 10
    // give 1000. Bit 19 stands for that twentieth quest; bit 20 is outside the word and must not
    // mark 201.
    quests.AddQverFlag(100, 1, 10, 1U << 19 | 1U << 20, true);
    quests.AddQverFlag(110, 5, 10, ~0U, true);
    quests.AddQverFlag(120, 1, 1, ~0U, true);
    quests.AddQverFlag(100, 6, 1, ~0U, true);
    const std::tuple<int, int, bool> cases[] = {{100, 200, true},  {100, 199, false}, {100, 201, false},
                                                {110, 200, false}, {110, 1000, true}, {110, 1001, false},
                                                {110, -1, false},  {120, 1, false}};
    for (const auto& [family, index, isDone] : cases)
        EXPECT_EQ(quests.OverTest(family, index), isDone) << family << " " << index;
}

TEST_F(Quests, StatusesFollowLevelsPrerequisitesAndTheServer) {
    CActQuestMgr& quests = load(
        "1|100|1|done|0|9|0|0|0|0|7|7\n12|100|2|next|0|9|1|0|0|0|7|7\n5|100|3|free|0|9|0|0|0|0|7|8\n30|100|4|"
        "running|0|9|0|0|0|0|8|7\n"
        "40|100|5|too "
        "high|5|9|0|0|0|0|7|7\n41|100|6|cycle|0|9|42|0|0|0|7|7\n42|100|7|cycle|0|9|41|0|0|0|7|7\n");
    EXPECT_EQ(quests.CheckQuestStatus(12), kQuestUnavailable);
    quests.AddQuestStatus(1, kQuestReady);
    quests.AddQverFlag(100, 1, 1, 1, true);
    quests.AddQuestStatus(30, kQuestRunning);
    // The completion bit outweighs the ready status that was added before it.
    EXPECT_EQ(quests.CheckQuestStatus(1), kQuestDone);

    CActQuestMgr::Quests active;
    // Quest 30, running and found by its taker, comes first; 5 and 12 follow by id although the
    // table has 12 earlier. 40 fails on its level, and 41 and 42 wait for each other.
    quests.GetNpcActiveQuest(kGiver, active);
    std::vector<unsigned> ids;
    for (const __stuQuestInfo__& quest : active) ids.push_back(quest.id);
    EXPECT_EQ(ids, (std::vector{30U, 5U, 12U}));
}

TEST_F(Quests, HandingInEndsTheTalkOnlyWhenNothingFollows) {
    // Quest 1 is only ready when the manager is asked, yet the second quest is judged as if 1 were
    // done. One that needs just 1 keeps the talk open, but one that also needs 3, or level 5, does
    // not.
    const std::pair<const char*, bool> cases[] = {{"", true},
                                                  {"2|100|2|follows|0|9|1|0|0|0|7|7", false},
                                                  {"2|100|2|follows later|5|9|1|0|0|0|7|7", true},
                                                  {"2|100|2|needs another|0|9|1|3|0|0|7|7", true},
                                                  {"2|100|2|on offer|0|9|0|0|0|0|7|7", false}};
    for (const auto& [secondQuest, ends] : cases) {
        // Drops the table and the statuses of the previous case.
        CActQuestMgr::purgeSingleton();
        CActQuestMgr& quests = load(std::string("1|100|1|ready|0|9|0|0|0|0|7|7\n") + secondQuest);
        quests.AddQuestStatus(1, kQuestReady);
        EXPECT_EQ(quests.endsTalkWithHandIn(kGiver), ends) << secondQuest;
    }
}

TEST_F(Quests, OnlyEightOptionsOfTheServerAreReadAndHiddenOnesAreNotCounted) {
    auto message = makeMessage(_MSG_TASKDIALOG, NpcDialogMessage::kOpen, 7, 1, VLEngine::VLString(),
                               VLEngine::VLString(), 0, std::uint8_t{12});
    // The kinds go 2, 3, 1 in turn, and the answers expected below are those of kind 2. Answer 10
    // has that kind too but lies past the eighth option.
    for (std::uint8_t answer = 1; answer <= 12; ++answer)
        FieldWriter{message}(
            NpcDialogOption{.kind = static_cast<std::uint8_t>(answer % 3 + 1), .answer = answer});
    NPCDialogProcess::getSingleton()->processNpcDialog(message);
    std::vector<unsigned> answers;
    for (NpcDialogElement option;
         NPCDialogProcess::getSingleton()->getNpcDlgElementInfo(static_cast<int>(answers.size()), option);)
        answers.push_back(option.first);
    EXPECT_EQ(answers, (std::vector{1U, 4U, 7U}));
}

}  // namespace
