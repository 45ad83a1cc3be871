/*
 * Fills the two list pages of the assistant from server replies and sends the player's choices
 * back. A refresh method reads a whole record from the message, and addNewRows then turns the
 * entries that are not yet listed into rows. The row's tag carries the record's id, which is how a
 * clicked control finds out what to ask for and how a later reply finds its row. A refresh
 * therefore needs a node whose init has succeeded, because the list is looked up in the panel
 * loaded there.
 */
#include "Activities/ActivityPages.h"

#include "Core/ScriptCalls.h"
#include "Core/Send.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Protocol/UserInfoCommands.h"
#include "Protocol/WindowTags.h"
#include "ScriptSupport/LayoutWidgets.h"
#include "UI/BtnMainInterface.h"
#include "UI/Build.h"
#include "UI/Palette.h"
#include "UI/Panels.h"
#include "UI/ParsedNode.h"
#include "VLCheckBox.h"
#include "VLLabel.h"
#include "VLListBox.h"

using namespace VLEngine;

namespace {

constexpr int kListLayout = 401;
constexpr std::size_t kMaxCampaigns = 5;
constexpr std::size_t kMaxActivities = 10;
constexpr engine::Size kRowSize{420, 48};
// refreshSubstitueButton finds the check box of a row by this tag, so the tag must stay unique
// among the children of a row.
constexpr int kCheckBoxTag = 1;
constexpr int kJoinButtonTag = 2;
constexpr int kIconTag = 1000;

// Makes a row with icon, name and description. Returns null when the icon is missing.
VLNode* makeRow(std::int64_t iconNumber, const VLString& name, VLNode* description) {
    // Icon number 12, for example, gives "MainInterfaceImg/12.png".
    const VLString image = VLString("MainInterfaceImg/") + iconNumber + ".png";
    VLNode* icon = BtnMainInterface::getMainInterfaceButton(image.c_str(), nullptr, 0);
    if (!icon) return nullptr;
    VLNode* row = makeFramedPanel(kRowSize, EnumFrameTypeListNormal);
    addWidget(row, icon, {.position = {0, 5}, .anchor = kLowerLeft, .tag = kIconTag});
    // The texts start 10 units to the right of the icon, so an icon 40 wide puts them at x = 50.
    const float x = getNodeContentSize(icon).width + 10;
    addLabel(row, name.c_str(), 15, {.position = {x, kRowSize.height - 5}, .anchor = kUpperLeft},
             Palette::orange());
    addWidget(row, description, {.position = {x, 5}, .anchor = kLowerLeft});
    return row;
}

// The anchor is the middle of the right side, so x is where the widget ends. With the default of
// 410 it stops 10 units short of the row's width of 420, at half the height, 24.
Placement atRightEnd(float x = 410, int tag = -1) {
    return {.position = {x, kRowSize.height / 2}, .anchor = kMiddleRight, .tag = tag};
}

void addJoinButton(VLNode* row, const VLString& caption, const engine::Callback<VLButton*>& clicked) {
    addWidget(row, makeTextButton(caption.c_str(), 12, {60, 26}, clicked), atRightEnd(410, kJoinButtonTag));
}

void addStatus(VLNode* row, const char* text, float x) {
    addLabel(row, text, 12, atRightEnd(x), VLButton::kTitleColor);
}

template <class Record>
void addNewRows(const engine::Ref<VLListBox>& list, std::vector<Record> records, std::size_t maxCount,
                const auto& makeRowFor) {
    // The limit applies to one reply and comes before the check for listed ids. Of seven campaigns
    // only the first five are looked at, even if some of those are already in the list.
    if (records.size() > maxCount) records.resize(maxCount);
    for (const Record& record : records) {
        // A missing list gives null here for each record, so nothing is added. An id that occurs
        // twice in one reply gets one row, because the first row is tagged before the second
        // record is looked up.
        VLNode* row = list && !list->getChildByTag(record.id) ? makeRowFor(record) : nullptr;
        if (!row) continue;
        list->addItem(row);
        row->setTag(record.id);
    }
    // Runs after each reply that could be read, even when it brought no new row.
    callScript("activityVisibleAnimation");
}

// The control must be a direct child of its row, since the id is taken from the parent's tag and
// narrowed to 16 bits.
std::uint16_t idOfRowWith(const VLNode& control) {
    return static_cast<std::uint16_t>(control.getParent()->getTag());
}

}  // namespace

bool ActivityListNode::init() {
    VLNode* panel = VLNode::init() ? loadLayout(kAssistantWindow, kListLayout) : nullptr;
    if (!panel) return false;
    panel->setIsTouchEnabled(false);
    setPanelFrame(panel, EnumFrameTypeRound);
    addChild(panel);
    panel_ = panel;
    return true;
}

// Looks the list up anew on each call. The result can be null, so callers test it before use.
VLListBox* ActivityListNode::list() const {
    return findWidget<VLListBox>(panel_.get(), "1");
}

void PartyActivityNode::refreshPartyActivityInfo(VLDataTransStream& message) {
    if (const auto received = readRecord<CampaignList>(message))
        addNewRows(list(), received->campaigns, kMaxCampaigns,
                   [this](const auto& campaign) { return createListItemNode(campaign); });
}

VLNode* PartyActivityNode::createListItemNode(const st_Sociaty_Campaign_Single& campaign) {
    VLNode* row = makeRow(campaign.icon, campaign.name, getItemTextNode(campaign.description.c_str()));
    // Both flags must be 1 for a button. Otherwise the same caption becomes plain text, which ends
    // at 400 for a campaign that is open but cannot be joined, and at 410 for one that is not
    // open.
    if (campaign.isOpen == 1 && campaign.canJoin == 1)
        addJoinButton(row, campaign.caption, {this, &PartyActivityNode::sendJoinMsg});
    else
        addStatus(row, campaign.caption.c_str(), campaign.isOpen == 1 ? 400 : 410);
    return row;
}

void PartyActivityNode::sendJoinMsg(VLNode* button) {
    request(makeMessage(TribeCommand::JoinCampaign, idOfRowWith(*button)));
}

void WorldActivityNode::refreshWorldActivityInfo(VLDataTransStream& message) {
    if (const auto received = readRecord<WorldActivityList>(message))
        addNewRows(list(), received->activities, kMaxActivities,
                   [this](const auto& activity) { return createListItemNode(activity); });
}

// The kind decides what stands at the right end: a join button, a status text or a check box for
// the substitute. A row of any other kind is returned with only its icon and texts.
VLNode* WorldActivityNode::createListItemNode(const st_World_Activity_Single& activity) {
    using Activity = st_World_Activity_Single;
    VLNode* description =
        VLLabel::labelWithStringFont(activity.description.c_str(), getDefaultFontName(), getFontSize(12));
    VLNode* row = makeRow(activity.icon, activity.name, description);
    if (activity.kind == Activity::kJoinable)
        addJoinButton(row, activity.caption, {this, &WorldActivityNode::sendJoinMsg});
    if (activity.kind == Activity::kNotOpen) addStatus(row, languageText("str5015"), 400);
    if (activity.kind != Activity::kSubstituteOff && activity.kind != Activity::kSubstituteOn) return row;

    if (auto* box = VLCheckBox::boxWithDescribe(languageText("str5098"), getDefaultFontName(),
                                                getFontSize(12), Palette::orange())) {
        box->setSelect(activity.kind == Activity::kSubstituteOn);
        box->setSelectorOnButtonClicked({this, &WorldActivityNode::sendJoinMsg});
        addWidget(row, box, atRightEnd(410, kCheckBoxTag));
    }
    return row;
}

void WorldActivityNode::refreshSubstitueButton(VLDataTransStream& message) {
    const auto choice = readRecord<WorldActivityChoice>(message);
    // Stops before the row is touched if the reply cannot be read or its action lies above
    // kSubstituteOn.
    if (!choice || choice->action > WorldActivityChoice::kSubstituteOn) return;
    VLNode* row = list() ? list()->getChildByTag(choice->id) : nullptr;
    if (auto* box = childOf<VLCheckBox>(row, kCheckBoxTag))
        box->setSelect(choice->action == WorldActivityChoice::kSubstituteOn);
}

// Serves the join button and the check box alike; the type of the control tells which of the two
// was clicked.
void WorldActivityNode::sendJoinMsg(VLNode* control) {
    WorldActivityChoice choice{.id = idOfRowWith(*control), .action = WorldActivityChoice::kJoin};
    if (auto* box = dynamic_cast<VLCheckBox*>(control)) {
        // The box has already flipped when this runs, so its state is the player's wish and must
        // be read before it is set back. Tapping an empty box sends kSubstituteOn and empties it
        // again; refreshSubstitueButton ticks it when the reply arrives.
        choice.action =
            box->isSelect() ? WorldActivityChoice::kSubstituteOn : WorldActivityChoice::kSubstituteOff;
        box->setSelect(!box->isSelect());  // the box changes only when the server confirms
    }
    request(makeMessage(USERINFO_JION_WORLD_EVENT, choice));
}
