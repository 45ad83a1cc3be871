/*
 * Shows the damage ranking of a battle: a small panel with the player's rank or share of damage,
 * and a window with the full list. The panel's button either opens the window from the stored
 * ranking or sends a request, and then the reply opens it. The general ranking is kept in ranking_
 * and can be shown again, while that of the call boss is drawn straight from its message. Both
 * build the window through startRankingList and addRow.
 */
#include "Battle/Hud/BattleHeroFace.h"

#include "Battle/Hud/HudWidgets.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/FormatText.h"
#include "Core/ScriptCalls.h"
#include "Core/Send.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Protocol/BattleCommands.h"
#include "Protocol/BattleMaps.h"
#include "Protocol/BattleResultRecords.h"
#include "UI/FrameWindow.h"
#include "UI/Palette.h"
#include "VLButton.h"
#include "VLLabel.h"
#include "VLListBox.h"

using namespace VLEngine;

namespace {

constexpr int kPanelZOrder = 100;
constexpr int kWindowZOrder = 101;
constexpr int kPanelButtonTag = 1;
// The panel has one of these texts.
constexpr int kOwnRankTag = 2;
constexpr int kDamageShareTag = 140806;

constexpr float kPanelHeight = 40;
constexpr engine::Size kWindowSize{250, 260};
constexpr engine::Size kListSize{230, 210};
constexpr engine::Size kRowSize{kListSize.width, 20};
// Name, rank and damage, as fractions of the width.
constexpr std::array kColumnPlaces{0.2F, 0.4F, 0.75F};
// In the order of kColumnPlaces and of the cells passed to addRow; the three must keep the same
// length.
constexpr std::array kHeaderKeys{"str6162", "str0308", "str2034"};

// The server sends their ranking only on request.
constexpr MapSet kRankingOnRequestMaps = kinds(MAPTYPE_MINI_BOSS_MAP);

// Rank 1 takes the first colour and rank 5 the last. Rank 0 and ranks from 6 on are white.
engine::Color colorOfRank(unsigned rank) {
    constexpr std::array kBest{Palette::orange(), Palette::yellow(), Palette::purple(), Palette::deepBlue(),
                               Palette::green()};
    return rank >= 1 && rank <= kBest.size() ? kBest.at(rank - 1) : Palette::white();
}

// Opens the ranking window, in place of one that is open, and returns its empty list.
VLListBox* startRankingList(VLNode* hud) {
    hud->removeChildByTag(BattleHeroFace::kRankingWindowTag, true);
    FrameWindow* window = FrameWindow::frameWnd();
    setNodeContentSize(window, kWindowSize);
    hud->addChild(window, kWindowZOrder, BattleHeroFace::kRankingWindowTag);
    for (std::size_t i = 0; i < kColumnPlaces.size(); ++i) {
        addLabel(window, languageText(kHeaderKeys.at(i)), 12,
                 {.position = {kColumnPlaces.at(i) * kWindowSize.width, kWindowSize.height - 30},
                  .anchor = kLowerMiddle});
    }
    // The list box takes its size in points, unlike the helpers here that take design units, so it
    // is converted first.
    const engine::Size size = sizeInPoints(kListSize);
    VLListBox* list =
        VLListBox::boxWithWidthHeight(static_cast<unsigned>(size.width), static_cast<unsigned>(size.height));
    addWidget(window, list, {.position = {10, 10}, .anchor = kLowerLeft});
    return list;
}

// The columns use the same fractions as the headings, but of the row's width. The rank is at 10 +
// 0.4 * 230 = 102 in the window, close to its heading at 0.4 * 250 = 100.
void addRow(VLListBox& list, const std::array<VLString, kColumnPlaces.size()>& cells, engine::Color color) {
    VLNode* row = VLNode::node();
    setNodeContentSize(row, kRowSize);
    for (std::size_t i = 0; i < cells.size(); ++i) {
        addLabel(row, cells.at(i).c_str(), 12,
                 {.position = {kColumnPlaces.at(i) * kRowSize.width, kRowSize.height / 2}}, color);
    }
    list.addItem(row);
}

}  // namespace

// The server renews the text every second. The panel keeps its place, and its button a press under way.
void BattleHeroFace::showRankingPanel(engine::Point position, const char* text, int textTag,
                                      void (BattleHeroFace::*clicked)()) {
    constexpr float kMargin = 10;
    VLNode* panel = getChildByTag(kRankingPanelTag);
    if (!panel) {
        panel = addPlainNode(
            this, {},
            {.position = position, .anchor = kUpperLeft, .zOrder = kPanelZOrder, .tag = kRankingPanelTag},
            {100, 100, 100, 100});
        VLButton* button = addBareButton(panel, {}, {}, {.anchor = kLowerMiddle, .tag = kPanelButtonTag});
        button->setTitle(languageText("str6201"), getDefaultFontName(), getFontSize(12), Palette::green());
    }
    // Both tags are removed because the panel may have held the other kind of text before.
    for (const int tag : {kOwnRankTag, kDamageShareTag}) panel->removeChildByTag(tag, true);
    VLLabel* label = addLabel(
        panel, text, 10, {.position = {kMargin, kPanelHeight - 5}, .anchor = kUpperLeft, .tag = textTag});
    // The panel fits its text: a label 80 wide makes it 100. The button is centred again below for
    // the same reason.
    setNodeContentSize(panel, {getNodeContentSize(label).width + 2 * kMargin, kPanelHeight});
    if (auto* button = childOf<VLButton>(panel, kPanelButtonTag)) {
        setNodePostion(button, {middleOf(panel).x, 5});
        // Set on each call, since the two kinds of ranking share this button but answer a click
        // differently.
        button->setSelectorOnButtonClicked({this, clicked});
    }
}

void BattleHeroFace::setRankingInfo(const char* ownRank) {
    showRankingPanel({5, screenSize().height - 70}, ownRank, kOwnRankTag, &BattleHeroFace::onRankingBtnClick);
}

// In the first two cases nothing opens yet, as the click only asks for the ranking. Elsewhere the
// stored list is shown at once, even if it is still empty.
void BattleHeroFace::onRankingBtnClick() {
    if (isOn(kRankingOnRequestMaps))
        send(makeMessage(TribeBossCommand::Ranking));
    else if (isOn(kCityGuardMaps))
        callScript("CitadelGuardBattle_sendCityGuardRankInfo");
    else
        lookRankingInfo(true);
}

void BattleHeroFace::setRankingInfoList(const _ranking_Info_& ranking) {
    ranking_ = ranking;
    // Where the ranking comes on request, its arrival opens the window. On other maps it only
    // refreshes a window that is open, so the regular updates don't bring back one the player has
    // closed.
    lookRankingInfo(isOn(kRankingOnRequestMaps));
}

void BattleHeroFace::lookRankingInfo(bool opens) {
    if (!opens && !getChildByTag(kRankingWindowTag)) return;
    VLListBox* list = startRankingList(this);
    for (const _struOtherRank_& entry : ranking_.vecRank)
        addRow(*list, {entry.strName, entry.usRank, entry.dwDamage}, colorOfRank(entry.usRank));
}

VLString BattleHeroFace::damageShareText(unsigned damage) {
    // Read once and then kept. While the value is still zero, it is asked for again at the next
    // call.
    if (callBossMaxLife_ == 0) callBossMaxLife_ = NewBattleMessage::getSingleton()->getCallBossMaxLife();
    // The text takes a percentage: 250 of 1000 gives 25.
    return formatText(languageText("str9332"), 100 * shareOf(damage, callBossMaxLife_));
}

void BattleHeroFace::createCallBossRankInfo() {
    showRankingPanel({50, screenSize().height - 45},
                     damageShareText(NewBattleMessage::getSingleton()->getCallBossDamage()).c_str(),
                     kDamageShareTag, &BattleHeroFace::onCallBossRankBtnClick);
}

// Changes the text in place, without fitting the panel to its new width. Before
// createCallBossRankInfo has made the label there is nothing to change.
void BattleHeroFace::setCallBossHeroDamage(unsigned damage) {
    if (auto* label = childOf<VLLabel>(getChildByTag(kRankingPanelTag), kDamageShareTag))
        label->setText(damageShareText(damage).c_str());
}

void BattleHeroFace::onCallBossRankBtnClick() {
    send(makeMessage(CallBossCommand::Ranking, NewBattleMessage::getSingleton()->getCallBossID()));
}

void BattleHeroFace::setCallBossRankInfo(VLDataTransStream* message) {
    const auto ranking = message ? readRecord<CallBossRanking>(*message) : std::nullopt;
    // An unreadable message is dropped, and so is a reply that comes while a window is open;
    // lookRankingInfo, by contrast, replaces the open window.
    if (!ranking || getChildByTag(kRankingWindowTag)) return;
    VLListBox* list = startRankingList(this);
    // The message's entries are numbered here in the order they arrive, so the first one is shown
    // as rank 1.
    int rank = 0;
    for (const CallBossRanking::Entry& entry : ranking->entries)
        addRow(*list, {entry.name, ++rank, entry.damage}, Palette::white());
}
