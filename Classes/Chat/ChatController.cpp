/*
 * Runs the chat window: an input row, a text box for each channel, and tabs that choose which box
 * shows. A click on a tab goes through onClickChannelButton to onClickChannel, which hides the old
 * box, shows the new one and refills it from the chat cache. The cache owns the lines and
 * remembers the channel shown last, so a new window goes on where the last one stopped. Only a
 * visible box is drawn into; a hidden one catches up when it is shown.
 */
#include "Chat/ChatController.h"

#include "Chat/Rows.h"
#include "Core/ScriptCalls.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Protocol/HeroRecords.h"
#include "Protocol/WindowTags.h"
#include "Scenes/GameCommonMsgRecive.h"
#include "ScriptSupport/ControllerFactory.h"
#include "UI/Build.h"
#include "UI/Messages.h"
#include "UI/Palette.h"
#include "UI/Panels.h"
#include "UI/TextParser.h"
#include "VLButton.h"
#include "VLCheckBox.h"
#include "VLDragNode.h"
#include "VLTextBox.h"

#include <algorithm>

using namespace VLEngine;

namespace {

constexpr const char* kTalkingToGameMasterKey = "str6306";
constexpr const char* kNoGuildChannelInWarKey = "strzbh0172";

const ControllerFactory::Window kWindow(kChatWindow, &ChatController::newChatController);

constexpr const char* kSystemSwitch = "1";
constexpr const char* kInsertButton = "3";
constexpr const char* kSendButton = "10";
constexpr const char* kInputPanel = "21";
constexpr const char* kEdit = "21-7";
constexpr const char* kPanels[] = {kInputPanel, "22", "23"};
constexpr float kFontSize = 15;
constexpr unsigned kMaxTypedCharacters = 80;

struct Tab {
    ChatType channel;
    const char* title;
    engine::Point position;
};

// In the order of ChatTab.
constexpr int kFirstTabTag = 24;
// The enum, this table and the tags in the layout must change together. Tag 26 less 24 is 2, which
// is kTribeTab, and its entry here leads to kTribeChannel, whose own number is 4.
constexpr std::array<Tab, 5> kTabs{{{kWorldChannel, "img/new00513.png", {126, 282}},
                                    {kPrivateChannel, "img/new00514.png", {183, 282}},
                                    {kTribeChannel, "img/new00510.png", {240, 282}},
                                    {kTeamChannel, "img/new00515.png", {297, 282}},
                                    {kSwornChannel, "img/new00853.png", {354, 282}}}};

const GameCommonMsgRecive& currentMap() {
    return *GameCommonMsgRecive::getSingleton();
}

// A title of one space counts as none, like an empty one.
bool hasSwornFriends() {
    return heroInfo() && !heroInfo()->szSwornTitle.isEmpty() && heroInfo()->szSwornTitle != " ";
}

// World and private chat are there on every map. The other tabs depend on the map, and the sworn
// tab also on the hero having a sworn title.
bool isOffered(int tab) {
    if (tab == kWorldTab || tab == kPrivateTab) return true;
    if (currentMap().getIsKfYanWuMap()) return false;
    return tab == kSwornTab ? hasSwornFriends() : !currentMap().getIsSworn_friends_pvpTribeWarMap();
}

// Returns the tab that a new window presses for the channel that the last one showed.
int tabFor(int channel) {
    if (channel == kTribeChannel && currentMap().getIsPvpTribeWarMap()) return kWorldTab;
    const auto* const tab = std::ranges::find(kTabs, channel, &Tab::channel);
    // A channel without a tab keeps its number: kNearbyChannel stays 5, which means the further
    // button with tag 29. kTribeChannel, 4, becomes tab 2.
    return tab == kTabs.end() ? channel : static_cast<int>(tab - kTabs.begin());
}

void setTabImage(VLNode* tab, const char* image) {
    auto* button = dynamic_cast<VLButton*>(tab);
    const char* file = uiImagePath(image);
    if (!button || !file) return;
    button->setBackgroundImage(file);
    button->setSelectedImage(file);
}

// Copies the newest lines, as many as it takes to fill a box with rows.
ChatDataCache::Lines newestOf(const ChatDataCache::Lines& lines) {
    ChatDataCache::Lines newest;
    std::size_t rowCount = 0;
    // Goes from the newest line backwards and puts each in front, which keeps the order. The line
    // that reaches the limit is still taken whole. With a limit of 3 and lines of 2, 2 and 5 rows,
    // newest first, two lines are copied.
    for (auto line = lines.rbegin(); line != lines.rend() && rowCount < ChatDataCache::kMaxLines; ++line) {
        newest.push_front(*line);
        rowCount += lastRowsOf(*line, ChatDataCache::kMaxLines).size();
    }
    return newest;
}

// Keeps the newest line in view, unless the player has scrolled back to read older ones.
void changeLines(VLTextBox& box, const auto& change) {
    const engine::Ref<VLTextBox> alive(&box);  // an icon may run a script
    const auto height = static_cast<float>(box.getHeight());
    // Must be measured before the change, which moves the end. At scale 1, a content of 500 in a
    // box of 190 counts as at its end with an offset of 308, as 2 are left below, but not with
    // 200. Content shorter than the box gives a negative rest and counts too.
    const bool wasAtEnd = box.getContentSize().height - (box.getOffset().y + height) < 5 * uiScale().y;
    change();
    endScrollingAtText(box);
    if (wasAtEnd) box.setOffset({0, box.getContentSize().height});
}

}  // namespace

ChatController* ChatController::open() {
    return openController<ChatController>(kChatWindow);
}

void ChatController::setButtonTitle(VLButton* button, const VLString& title) {
    setTitleText(button, title.c_str(), kFontSize);
}

VLNode* ChatController::child(int tag) const {
    return getWindow()->getChildByTag(tag);
}

void ChatController::removeChild(int tag) {
    getWindow()->removeChildByTag(tag, true);
}

VLEdit* ChatController::edit() const {
    return find<VLEdit>(kEdit);
}

bool ChatController::init() {
    // The layout must be loaded before the parts of the input row can be looked up in it.
    if (!initWithLayout(kChatWindow) || !setUpInputRow()) return false;
    setTag(kChatWindow);
    getWindow()->setBackgroundColor(Palette::windowBlack());
    getWindow()->setSelectorOnTouched({this, &ChatController::onWindowTouched});
    if (const char* title = uiImagePath("img/new00512.png")) getWindow()->setTitleWithImage(title);
    for (const char* path : kPanels) {
        if (!find(path)) return false;
        setPanelFrame(find(path), EnumFrameTypeLine);
    }
    addMessageBoxes();
    setUpTabs();
    if (auto* systemSwitch = find<VLCheckBox>(kSystemSwitch))
        systemSwitch->setSelectorOnButtonClicked({this, &ChatController::onChannelChoiceSetClicked});
    setUpTargetButtons();
    showSystemSwitch();

    // With channel_ set first, the click on the matching tab ends early in onClickChannel and only
    // marks the tab; onPushEnded then shows and fills the box. Where tabFor picks a tab of another
    // channel, as for the tribe channel during a tribe war, the click does switch, and the cache's
    // shownList with it.
    channel_ = chatCache().shownList;
    selectCharType(tabFor(channel_));
    return true;
}

bool ChatController::setUpInputRow() {
    auto* insertButton = find<VLButton>(kInsertButton);
    auto* sendButton = find<VLButton>(kSendButton);
    VLEdit* field = edit();
    // Checked before anything is set up, since a layout without these three makes init fail.
    if (!insertButton || !sendButton || !field) return false;
    insertButton->setSelectorOnButtonClicked({this, &ChatController::onInsertClicked});
    setTitleImage(insertButton, "img/new00308.png");
    sendButton->setSelectorOnButtonClicked({this, &ChatController::onSendClicked});
    setTitleImage(sendButton, "img/new00511.png");
    field->setMaxCharCount(kMaxTypedCharacters);
    field->setBottomColor(Palette::transparent());
    field->setFontColor(Palette::white());
    field->setReturnKeyType(VLReturnKeySend);
    field->setDelegate(this);
    setFrame(kEdit, {17, 9, 184, 28});
    return true;
}

void ChatController::addMessageBoxes() {
    // The boxes lie on top of each other, all hidden. The place in boxes_ is the channel's number,
    // so changing the channel is just a change of visibility.
    for (auto& slot : boxes_) {
        auto* box = makeTextBox({310, 190}, kFontSize);
        box->setParserDelegate(TextParser::getSingleton());
        box->setIsVisible(false);
        setNodePostion(box, {151, 63});
        getWindow()->addChild(box);
        slot = box;
    }
}

void ChatController::setUpTabs() {
    for (int tab = kWorldTab; tab <= kSwornTab; ++tab) {
        auto* button = dynamic_cast<VLButton*>(child(kFirstTabTag + tab));
        if (!button) continue;
        // On this map the tribe and team tabs are hidden, so the sworn tab moves from 354 to the
        // tribe tab's place at 240 and leaves no gap.
        const bool closesUp = tab == kSwornTab && currentMap().getIsSworn_friends_pvpTribeWarMap();
        setTitleImage(button, kTabs[tab].title);
        setNodePostion(button, kTabs[closesUp ? int{kTribeTab} : tab].position);
        button->setIsVisible(isOffered(tab));
        button->setScale(0.8F);
        button->setSelectorOnButtonClicked({this, &ChatController::onClickChannelButton});
    }
    setBtnDefaultImg();
}

void ChatController::setBtnDefaultImg() {
    for (int tab = kWorldTab; tab <= kSwornTab; ++tab)
        setTabImage(child(kFirstTabTag + tab), "kernal/multi-page-large-other.png");
}

void ChatController::onPushEnded() {
    homePosition_ = getWindow()->getPosition();
    // Read again, because the click in init may have changed it. The box must become visible
    // before refill, which skips hidden ones.
    channel_ = chatCache().shownList;
    if (channel_ < kChannelCount && boxes_[channel_]) boxes_[channel_]->setIsVisible(true);
    refill(channel_, chatCache().lines(channel_));
    addHeadButton();
}

// Takes a tab, not a channel, and goes through the tab's button, so a choice by the program has
// the same effects as a click. Without such a button nothing happens.
void ChatController::selectCharType(int type) {
    if (type == kPrivateTab && talksToGameMaster_) return showMessage(languageText(kTalkingToGameMasterKey));
    if (VLNode* tab = child(kFirstTabTag + type)) onClickChannelButton(tab);
}

void ChatController::onClickChannelButton(VLNode* button) {
    const int tab = button->getTag() - kFirstTabTag;
    if (tab < 0) return;
    // Refused before anything has changed, so the tab and channel shown so far stay.
    if (tab == kTribeTab && currentMap().getIsPvpTribeWarMap())
        return showMessage(languageText(kNoGuildChannelInWarKey));

    const bool hasTarget = tab == kWorldTab || tab == kPrivateTab;
    setPrivateChatVisible(hasTarget, tab == kWorldTab     ? kWorldMode
                                     : tab == kPrivateTab ? kPrivateMode
                                                          : kPlainMode);
    if (tab != kWorldTab) setVisible(kSystemSwitch, false);
    // A further button of the layout shows the channel of its number, to be read only.
    const bool isReadOnly = tab > kSwornTab;
    if (isReadOnly) setSysVisible(false);
    setBtnDefaultImg();
    setTabImage(button, "kernal/multi-page-large-current.png");
    if (tab == kSwornTab) {
        // The old speakers are cleared before the script runs. addHeadButton comes last, after
        // both the script and the change of channel.
        chatCache().clearSpeakers(kSwornChannel);
        callScript(currentMap().getIsSworn_friends_pvpTribeWarMap() ? "Sworn_friends_pvp_addHeadInfo"
                                                                    : "Sworn_friends_addHeadInfo");
    }
    // kTabs has entries only up to kSwornTab, so a further button must not index it. Its number is
    // the channel itself: tag 29 gives 5, kNearbyChannel. onClickChannel turns away numbers beyond
    // the last channel.
    onClickChannel(isReadOnly ? tab : int{kTabs[tab].channel});
    addHeadButton();
}

void ChatController::onClickChannel(int index) {
    if (index < 0 || index >= kChannelCount || index == channel_) return;
    // The old box has to be hidden while channel_ still names it. A click on the channel already
    // shown has returned above, without drawing it again.
    setShown(visibleBox(channel_), false);
    channel_ = index;
    if (!boxes_[index]) return;
    boxes_[index]->setIsVisible(true);
    chatCache().shownList = index;
    refill(index, chatCache().lines(index));
}

// Compares with the cache's shownList and changes only that; channel_ and the visibility of the
// boxes stay as they are.
void ChatController::onPageSelected(VLMultiPage* pages, int index) {
    if (index < 0 || index >= kChannelCount || index == chatCache().shownList) return;
    chatCache().shownList = index;
    refill(index, chatCache().lines(index));
}

// The check box and the world tab's button are the same switch, so both show its state.
void ChatController::showSystemSwitch() {
    // The cache stores whether the channel is closed and the check box shows whether it is open,
    // hence the negation.
    if (auto* box = find<VLCheckBox>(kSystemSwitch)) box->setSelect(!chatCache().closed[kSystemChannel]);
    if (channel_ == kWorldChannel) setPrivateChatVisible(true, kWorldMode);
}

void ChatController::setSysVisible(bool visible) {
    for (const char* path : {kSendButton, kInsertButton, kInputPanel}) setVisible(path, visible);
}

// Gives null for a number out of range, a missing box and a hidden one alike. The drawing methods
// rely on this to skip what isn't on screen.
VLTextBox* ChatController::visibleBox(int index) const {
    VLTextBox* box = index >= 0 && index < kChannelCount ? boxes_[index].get() : nullptr;
    return box && box->getIsVisible() ? box : nullptr;
}

void ChatController::addContent(VLTextBox* box, const char* text) {
    // Taken once for the whole line. A box below the limit takes all rows of the line, even past
    // the limit; a full one loses its top row for each row added, so its count stays the same.
    const bool isFull = box->getLineCount() >= ChatDataCache::kMaxLines;
    for (const VLString row : lastRowsOf(text, ChatDataCache::kMaxLines)) {
        if (isFull) box->removeTopLine();
        box->addLine(row.c_str());
    }
}

void ChatController::refill(int index, const ChatDataCache::Lines& lines) {
    VLTextBox* box = visibleBox(index);
    if (!box) return;
    changeLines(*box, [&] {
        box->clear();
        // Works on a copy of the lines, so a script run by an icon can change the cache's list
        // without upsetting this loop.
        for (const VLString& line : newestOf(lines)) addContent(box, line.c_str());
    });
}

void ChatController::addTextWithIndex(unsigned char index, const char* text) {
    VLTextBox* box = visibleBox(index);
    // With the channel's box hidden, the box for all channels is redrawn from the cache instead,
    // if that one is visible. The new line shows there only if the cache already holds it.
    if (!box) return refill(kAllChannels, chatCache().lines(kAllChannels));
    if (text) changeLines(*box, [&] { addContent(box, text); });
}

void ChatController::setTextWithIndex(unsigned char index, const ChatDataCache::Lines& lines) {
    if (visibleBox(index))
        refill(index, lines);
    else
        refill(kAllChannels, chatCache().lines(kAllChannels));
}

void ChatController::insertMsgChatTextBoxDeque(ChatDataCache::Lines& queue, const char* text, int index) {
    // Dropping the oldest line first keeps the queue within kMaxLines. The text must not point
    // into that line, which is gone before the text is copied.
    if (queue.size() >= ChatDataCache::kMaxLines) queue.pop_front();
    queue.emplace_back(text);
    refill(index, queue);
}
