/*
 * Lists the windows and battles that a journey can visit, each with a name, the widget that proves
 * arrival and a way to get there. Ways are functions on a Player: some tap a button or pick an
 * option, others open a window in code and supply its content with made-up messages. Those openers
 * push the window first and send the records afterwards, so that there is something on screen to
 * receive them. A battle has no widget and counts as reached once a fight is running.
 */
#include "journeys/Destinations.h"

#include "Battle/Battle.h"
#include "Battle/Results/BattleEndRewardController.h"
#include "Battle/Results/BattleRewardProcessor.h"
#include "Battle/Results/SinglePVPReward.h"
#include "Chat/ChatController.h"
#include "Chat/ChatView.h"
#include "Core/SceneFunctions.h"
#include "DesignUnits.h"
#include "Items/EquipStrengthNode.h"
#include "Items/RoleStrengthenLifeCaseController.h"
#include "Protocol/ActivityRecords.h"
#include "Protocol/PartnerCommands.h"
#include "Protocol/RoleRecords.h"
#include "Protocol/ShopRecords.h"
#include "Protocol/SkillCommands.h"
#include "Protocol/UserInfoCommands.h"
#include "Protocol/WindowTags.h"
#include "Roles/PartnerRecruitingController.h"
#include "Roles/RoleAttributeUpNode.h"
#include "Roles/RoleMedicationNode.h"
#include "ScriptSupport/ControllerFactory.h"
#include "VLNavigationController.h"
#include "VLWindow.h"
#include "server/Npcs.h"
#include "server/Travel.h"

namespace test {

namespace {

using VLEngine::VLString;
using Way = std::function<void(Player&)>;

constexpr unsigned kIcon = 1501;
// The tag of the plain window that holds a panel which has no window of its own.
constexpr int kPanelWindow = 9901;

// Only the pointer is captured, so the text must outlive the returned function, as the string
// literals in the tables do.
Way byButton(const char* title) {
    return [title](Player& player) { player.tap(title); };
}

Way byOption(const char* text) {
    // A failed ASSERT leaves just this lambda; the caller carries on and has to notice the failure
    // itself.
    return [text](Player& player) { ASSERT_TRUE(sample::takeOption(player.session(), text)) << text; };
}

Way byTalkingTo(std::uint32_t npc) {
    return [npc](Player& player) { sample::sendRouteTo(player.session(), npc); };
}

// The rest opens the windows that the sample server knows nothing of, and sends their content in its place.

void openPanel(VLEngine::VLNode* panel) {
    auto* window = VLEngine::VLWindow::window();
    window->setTag(kPanelWindow);
    window->addChild(panel);
    getCurentSceneNavigationController()->pushWindowController(
        VLEngine::VLWindowController::controllerWithWindow(window));
}

void openRunes(Player&) {
    ControllerFactory::pushControllerByTag(kRuneWindow);
}

void openRecruiting(Player&) {
    RecruitList list;
    for (const RecruitState state :
         {RecruitState::MayJoin, RecruitState::MayReturn, RecruitState::Unavailable, RecruitState::MayJoin}) {
        // The list is still without this entry, so the ids run 2, 3, 4, 5, and the comparison with
        // 2 below marks the first recruit alone.
        const auto id = static_cast<unsigned>(list.recruits.size() + 2);
        list.recruits.push_back({id, "阿云", "剑士", 10, state, "突袭", "声望", 111010, id == 2, 0});
    }
    auto message = makeMessage(_MSG_EUDEMONINFO, list);
    ControllerFactory::pushControllerByTag(PartnerRecruitingController::kTag);
    auto* window = openController<PartnerRecruitingController>(PartnerRecruitingController::kTag);
    // The message goes straight to the controller instead of through the session. The data has to
    // be saved before the list is refreshed, or the refresh would have nothing new to show.
    window->saveData(message);
    window->refreshPartnerList();
}

void openAssistant(Player& player) {
    ControllerFactory::pushControllerByTag(kAssistantWindow);
    constexpr std::uint16_t kTasks = 6;
    // The header announces the number of tasks and the loop appends exactly that many records
    // behind it; both use kTasks so that they can't drift apart.
    auto tasks = makeMessage(USERINFO_OPEN_EVERYDAY, DailyTaskHeader{kTasks, DailyTaskHeader::kAdd});
    for (std::uint16_t id = 1; id <= kTasks; ++id)
        FieldWriter{tasks}(st_Daily_Task_Info{.id = id, .description = "剿灭山贼", .caption = "前往"});
    player.session().send(tasks);
    player.session().send(makeMessage(USERINFO_INTERIM_AWARD, DailyAward{1, "铜钱"}));
}

void openTraining(Player& player) {
    const unsigned hero = player.session().hero().id();
    auto* training = RoleAttributeUpNode::newRoleAttributeUpNode();
    openPanel(training);
    // The panel is told which hero it shows before the two messages about that same hero are sent.
    training->showAttrInfo(hero);
    player.session().send(makeMessage(
        PartnerCommand::TrainingInfo,
        TrainingOffer{hero, {10, 20, 30, 40}, {{1, 0, 500}, {0, 1, 2}, {2, 3, 20}, {1, 5, 77}}, 0}));
    player.session().send(makeMessage(PartnerCommand::Train, TrainingResult{hero, {9, 20, 35, 41}, 0}));
}

void openMedicines(Player& player) {
    auto* medicines = RoleMedicationNode::newRoleMedicationNode();
    // The panel is placed before it goes into its window.
    setNodePostion(medicines, {474, 6});
    openPanel(medicines);
    const MedicineList list{.role = player.session().hero().id(),
                            .medicines = {{1, 0, 5, 5, 1, "一品", kIcon}, {2, 0, 2, 5, 1, "二品", kIcon}}};
    player.session().send(makeMessage(MSG_IMMORTALITY_QUERY, list));
}

void openStrengthening(Player& player) {
    openPanel(EquipStrengthNode::newEquipStrengthNode());
    // One piece that can be strengthened and one at its highest level, so both states are on show.
    const __EquipStrengthen_Info__ pieces{
        player.session().hero().id(),
        {{11, kIcon, "剑", 2, "25", "30", "300", StrengthenState::Possible},
         {12, kIcon, "甲", 9, "78", "84", "", StrengthenState::AtMaxLevel}}};
    player.session().send(makeMessage(EquipMade::RoleEquipment, pieces));
}

void openExchangeShop(Player& player) {
    ControllerFactory::pushControllerByTag(kTarotWindow);
    // The shop is a part of the tarot window, which must be pushed first; that is why both
    // destinations share one widget.
    openController<RoleStrengthenLifeCaseController>(kTarotWindow)->showTarotShop();
    const ExchangeGoodsList shop{
        .balance = 120,
        .idShop = 406,
        .goods = {
            {.idGoods = 7, .dwPrice = 50, .szDescription = "命牌", .idItemType = kIcon, .szTip = "勇武"}}};
    player.session().send(makeMessage(ExchangeShopCommand::Goods, shop));
}

// Takes a plain function pointer, so the lambdas in the table must not capture anything. The chat
// window is pushed before its controller is fetched and used.
Way byChatPanel(void (*show)(ChatController&)) {
    return [show](Player&) {
        ControllerFactory::pushControllerByTag(kChatWindow);
        show(*ChatController::open());
    };
}

void openLinkDetails(Player&) {
    auto* view = engine::make<ChatView>();
    getCurentSceneNavigationController()->pushWindowController(view);
    auto title = makeMessage(_MSG_TALK, 1, 2, VLString("渡口新客"), VLString("初到渡口"), VLString());
    view->showTitleInfo(title);
}

void openCopyReward(Player&) {
    // The reward is stored before the window is created, because the window is given no data of
    // its own.
    BattleRewardProcessor::getSingleton()->setReward({2, 3, 1, {"经验"}, {{"良药", 5, kIcon}}});
    runningUINode()->addChild(BattleEndRewardController::newBattleEndRewardController());
}

void openDuelReward(Player&) {
    BattleRewardProcessor::getSingleton()->setArenaReward({1, "声望"});
    // The node gets the panel's tag directly, without openPanel, and is still found under the same
    // widget.
    runningUINode()->addChild(SinglePVPReward::newSinglePVPReward(), 0, kPanelWindow);
}

}  // namespace

bool Destination::isReached(Player& player) const {
    // An empty widget stands for a battle. That check doesn't look at the player passed in.
    return widget.empty() ? isFightRunning() : player.seesWidget(widget);
}

const std::vector<Destination>& allWindows() {
    const std::string panel = std::to_string(kPanelWindow);
    // Built on the first call and shared from then on. Some entries have the same widget, such as
    // the four of the chat, so isReached can't tell these apart, and an open window from one would
    // count as arrival at another.
    static const std::vector<Destination> windows = {
        {"role and bag", "2011", byButton("角色")},
        {"wings", "2011", byButton("羽翼")},
        {"skills", "4019", byButton("技能")},
        {"tarot", "1003", byButton("命牌")},
        {"divination", "2013", byButton("占卜")},
        {"money tree", "1011", byButton("摇钱树")},
        {"chat", "9000", byButton("聊天")},
        {"team", "7023", byButton("队伍")},
        {"the steward's dialogue", "5501", byTalkingTo(sample::kSteward)},
        {"the scholar's quests", "5501", byTalkingTo(sample::kScholar)},
        {"shop", "1007", byOption("杂货铺")},
        {"emblem shop", "2038", byOption("纹章铺")},
        {"random shop", "1010", byOption("奇货铺")},
        {"level-up", "1006", byOption("升级兵器")},
        {"online training", "1014", byOption("打坐")},
        {"runes", "2030", openRunes},
        {"recruiting", "1008", openRecruiting},
        {"assistant", "5201", openAssistant},
        {"training", panel, openTraining},
        {"medicines", panel, openMedicines},
        {"strengthening", panel, openStrengthening},
        {"exchange shop", "1003", openExchangeShop},
        {"chat colours", "9000", byChatPanel([](auto& chat) { chat.onSelectFontClicked(nullptr); })},
        {"chat settings", "9000", byChatPanel([](auto& chat) { chat.onChannelSetClicked(nullptr); })},
        {"chat channels", "9000", byChatPanel([](auto& chat) { chat.onClickSelectChannel(); })},
        {"link details", "3750", openLinkDetails},
        {"a copy's reward", "2025", openCopyReward},
        {"a duel's reward", panel, openDuelReward},
    };
    return windows;
}

const std::vector<Destination>& allBattles() {
    static const std::vector<Destination> battles = [] {
        std::vector<Destination> all;
        for (const char* name : {"初战", "黑风寨", "带伤上阵", "过关斩将", "竞技场", "决斗神殿", "世界首领",
                                 "召唤首领", "守城", "车轮战", "混战"})
            all.push_back({name, "", byOption(name)});
        return all;
    }();
    return battles;
}

}  // namespace test
