/*
 * Sends chat lines and keeps track of whom they are meant for. sendChatMessage checks the text and
 * takes a snapshot of text, channel and target; this goes straight to sendChatMsg, or waits in
 * unchecked_ until onChatVerifyRet brings the platform's verdict. sendChatMsg expands the codes,
 * checks the length and hands the line to ChatProcessor. privateTarget_ is emptied when a name is
 * looked up at the server and set by a choice in the window, and lookUp_ records whether such a
 * choice has overtaken the query. The rest lays out the talk-target buttons and edits the prefix
 * that names an addressee.
 */
#include "Bridge/VLPay.h"
#include "Chat/ChatController.h"
#include "Chat/ChatProcessor.h"
#include "Core/AppInfo.h"
#include "Core/LuaReCall.h"
#include "Core/ScriptCalls.h"
#include "Core/Send.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Protocol/Fields.h"
#include "Protocol/UserInfoCommands.h"
#include "Scenes/GameCommonMsgRecive.h"
#include "UI/Build.h"
#include "UI/Messages.h"
#include "UI/Palette.h"
#include "UI/Panels.h"
#include "VLButton.h"
#include "VLDragNode.h"

#include <utility>

using namespace VLEngine;

namespace {

constexpr const char* kLineTooLongKey = "str6033";
constexpr const char* kChannelIsReadOnlyKey = "str6035";
constexpr const char* kNameEmptyKey = "str6037";
constexpr const char* kNoAddresseeKey = "str6038";
constexpr const char* kLineEmptyKey = "str6086";

// Applies after expansion, with the colour mark and the mark-up of codes included, so a short
// typed line can exceed it.
constexpr int kMaxSentBytes = 512;
constexpr int kCheckChatText = 1;  // the kind of the platform's content check
constexpr int kTargetLabelTag = 11795;
constexpr int kNickWindow = 9014;
// The path starts with the tag that addPanel gives the window, so it must begin with kNickWindow.
constexpr const char* kNickEdit = "9014-1-2";
constexpr int kTargetChooser = 9015;
constexpr unsigned kNoPrefix = ~0U;

void refuse(const char* key) {
    showMessage(languageText(key));
}

}  // namespace

void ChatController::onSendClicked() {
    onWindowTouched();
    sendChatMessage(getEditText().c_str());
}

void ChatController::sendChatMessage(const char* text) {
    const SentLine line = lineWith(text);
    if (channel_ == kSystemChannel) return refuse(kChannelIsReadOnlyKey);
    if (!heroInfo()) return;
    // Talking to the game master needs no target, since sendChatMsg addresses such lines to "GM".
    if (channel_ == kPrivateChannel && privateTarget_.isEmpty() && !talksToGameMaster_)
        return refuse(kNoAddresseeKey);
    if (line.text.isEmpty()) return refuse(kLineEmptyKey);

    // This distributor screens every text first.
    if (hasBuildTag("_R5WB")) {
        // One text waits at a time; sending again before the verdict replaces it. The edit box
        // keeps the text meanwhile.
        unchecked_ = line;
        VLPay::getSingleton()->ChatVerify(kCheckChatText, line.text.c_str());
    } else if (sendChatMsg(line)) {
        // Only a line that was sent is cleared, so the player can correct a refused one.
        setEditText({});
    }
}

void ChatController::onChatVerifyRet(int verdict) {
    // Taking the line out means that a verdict uses it once. Without a waiting line the present
    // text of the edit box is judged instead.
    const SentLine line = std::exchange(unchecked_, {}).value_or(lineWith(getEditText()));
    if (verdict != 0) return;
    if (line.text.isEmpty()) return refuse(kLineEmptyKey);
    // What was typed during the check stays: if "hi" was sent and the box holds "hi all" by now,
    // it isn't emptied.
    const bool hasTypedSince = getEditText() != line.text;
    if (sendChatMsg(line) && !hasTypedSince) setEditText({});
}

ChatController::SentLine ChatController::lineWith(const VLString& text) const {
    // A target counts only in the private channel; elsewhere it stays empty, even if one is
    // chosen.
    return {text, channel_, channel_ == kPrivateChannel ? privateTarget_ : VLString(), talksToGameMaster_};
}

bool ChatController::sendChatMsg(const SentLine& line) {
    const engine::Ref<ChatController> alive(this);  // input codes may run scripts
    ChatProcessor* chat = ChatProcessor::getSingleton();
    const VLString color = chatCache().colorPrefix;
    // The colour mark is used twice: it opens the line, and it follows each expanded code to bring
    // the colour back.
    VLString content = parseEditText(color, (color + line.text).c_str(), UnknownCodes::StayText);
    if (content.length() > kMaxSentBytes) {
        refuse(kLineTooLongKey);
        return false;
    }
    const auto channel = static_cast<unsigned char>(line.channel);
    // The server knows a command by its missing colour mark, and doesn't send it back.
    if (getEditText()[0] == '/') {
        const VLString heading =
            chat->getChatStr(channel, ownName(), line.privateTarget, true, false, TALK_SYSTEM);
        chat->addMessage(channel, (heading + content).c_str());
        // A mark such as "*3" is two characters long: "*3/who" leaves "/who".
        content = content.substr(2);
    }
    const ChatDataCache& cache = chatCache();
    if (channel == kSystemChannel && cache.isClosedChannel(channel)) {
        chat->addMessage(channel, languageText("str6034"));
        return false;
    }
    const auto type = static_cast<short>(cache.getChannelType(channel));
    chat->sendTalkPacket(type, content, line.isForGameMaster ? "GM" : line.privateTarget, ownName());
    return true;
}

void ChatController::setUpTargetButtons() {
    const engine::Callback<VLButton*> clicked{this, &ChatController::onSelectChatTarGetClicked};
    auto* gmButton = dynamic_cast<VLButton*>(child(kGmButtonTag));
    if (gmButton) {
        gmButton->setSelectorOnButtonClicked(clicked);
        gmButton->setIsVisible(false);
    }
    auto* switchButton = dynamic_cast<VLButton*>(child(kSwitchButtonTag));
    if (!switchButton) return;
    if (gmButton) switchButton->setPosition(gmButton->getPosition());
    switchButton->setSelectorOnButtonClicked(clicked);

    const auto addHornButton = [&](int tag, const char* titleKey, engine::Point position) {
        if (child(tag)) return;
        VLButton* button = VLButton::button(EnumBtnType9Atlas);
        setButtonTitle(button, languageText(titleKey));
        button->setContentSize(switchButton->getContentSize());
        button->setSelectorOnButtonClicked(clicked);
        addWidget(getWindow(), button, {.position = position, .anchor = kLowerLeft, .tag = tag});
    };
    addHornButton(kServerHornTag, "str9584", {24, 82});
    addHornButton(kGlobalHornTag, "str9585", {24, 52});
}

void ChatController::setPrivateChatVisible(bool visible, int mode) {
    const bool isDrillMap = GameCommonMsgRecive::getSingleton()->getIsKfYanWuMap();
    float labelY = mode == kPrivateMode ? 80 : 20;
    if (mode == kWorldMode) labelY = isDrillMap ? 55 : 110;
    setNodePostion(child(kTargetLabelTag), {62, labelY});
    for (const int tag : {kServerHornTag, kGlobalHornTag})
        setShown(child(tag), mode == kWorldMode && !isDrillMap);

    auto* gmButton = dynamic_cast<VLButton*>(child(kGmButtonTag));
    if (gmButton) {
        gmButton->setIsVisible(visible && mode != kWorldMode);
        if (mode == kPrivateMode) setButtonTitle(gmButton, languageText("str6243"));
    }
    auto* switchButton = dynamic_cast<VLButton*>(child(kSwitchButtonTag));
    if (!switchButton) return;
    switchButton->setIsVisible(visible);
    setNodePostion(switchButton, {24, 52});
    if (mode == kWorldMode) {
        const bool isClosed = chatCache().closed[kSystemChannel];
        setButtonTitle(switchButton, languageText("str6238"));
        // In world mode this button switches the system channel, and the ash look means that the
        // channel is closed.
        switchButton->setButtonType(isClosed ? EnumBtnTypeAsh : EnumBtnType9Atlas);
        // The global horn takes {24, 52} in this mode, so the switch button moves to the place of
        // the GM button.
        if (gmButton) switchButton->setPosition(gmButton->getPosition());
    } else if (mode == kPrivateMode) {
        setButtonTitle(switchButton, languageText("str6242"));
        switchButton->setButtonType(EnumBtnType9Atlas);
    }
}

void ChatController::onSelectChatTarGetClicked(VLNode* button) {
    const int tag = button->getTag();
    // The buttons change their meaning with the channel: outside the world channel the switch
    // button asks for a name, and the others let a friend be picked. In the world channel the
    // switch button falls to the last branch and toggles the system channel.
    if (channel_ != kWorldChannel) {
        if (tag == kSwitchButtonTag) return showWindowOfInputNick();
        callScript("chatTalkToFriend");
    } else if (tag == kGmButtonTag) {
        toggleGameMaster();
    } else if (tag == kServerHornTag) {
        callScript("Horn_SERVERBOARD");
    } else if (tag == kGlobalHornTag) {
        callScript("Horn_GLOBAL");
    } else {
        onChannelChoiceSetClicked();
    }
}

void ChatController::toggleGameMaster() {
    if (talksToGameMaster_)
        setPrivateChatVisible(true, kWorldMode);
    else
        selectCharType(kPrivateTab);
    talksToGameMaster_ = !talksToGameMaster_;
    setShown(child(kTargetLabelTag), !talksToGameMaster_);
}

void ChatController::showWindowOfInputNick() {
    VLWindow* window = addPanel(kNickWindow, 0);
    if (!window) return;
    const char* question = languageText("str6036");
    window->setAnchorPoint(kCenterAnchor);
    window->setPosition(getWindow()->getContentSize().middle());
    window->setTitle(question);
    window->setBackgroundColor({100, 100, 100, 255});
    ::setText(window, "11", question);
    setPanelFrame(findWidget(window, "1"), EnumFrameTypeRound);
    setPanelFrame(findWidget(window, "10"), EnumFrameTypeLine);
    ::onClick(window, "3", {this, &ChatController::onNickInputEnded});
    if (auto* field = find<VLEdit>(kNickEdit)) {
        field->setPlaceHolder(question);
        field->setBottomColor(Palette::transparent());
        field->setFontColor(Palette::white());
    }
}

void ChatController::onNickInputEnded() {
    const auto* field = find<VLEdit>(kNickEdit);
    const VLString name = field ? field->getContentText() : "";
    if (name.isEmpty()) return refuse(kNameEmptyKey);
    lookUpTarget(name);
    removeChild(kNickWindow);
}

void ChatController::lookUpTarget(const VLString& name) {
    // Whoever was the target until now must not get what is meant for somebody else.
    privateTarget_ = {};
    lookUp_ = LookUp::Running;
    // Rebuilt with the target empty, so the former target no longer looks chosen while the answer
    // is awaited.
    addHeadButton();
    send(makeMessage(USERINFO_QUERY_CHAT_USERINFO_BY_NAME, name));
}

void ChatController::chooseTarget(const VLString& name) {
    privateTarget_ = name;
    // Marks the running query as stale, so that endLookUp returns false and tells its caller not
    // to use the answer. Without a query the state stays as it is.
    if (lookUp_ == LookUp::Running) lookUp_ = LookUp::Overtaken;
}

void ChatController::onChooseChatTarGetClicked(VLNode* button) {
    enum { kByName = 1, kFromFriends, kFirstRecentTarget };
    const int tag = button->getTag();
    if (tag == kByName) showWindowOfInputNick();
    if (tag == kFromFriends) onSelectFriendClicked();
    // Recent targets have tags from 3 on: tag 4 is recentTargets_[1]. cmp_less compares the signed
    // index with the unsigned size by value; a tag beyond the list just closes the chooser.
    if (tag >= kFirstRecentTarget && std::cmp_less(tag - kFirstRecentTarget, recentTargets_.size()))
        chooseTarget(recentTargets_[tag - kFirstRecentTarget]);
    removeChild(kTargetChooser);
}

void ChatController::onSelectFriendClicked() {
    // The script's answer must not reach whoever waited at the mailbox before.
    LuaReCall::getSingleton()->setReturnSelector({});
    callScript("showFriendWndChose");
}

unsigned ChatController::lengthOfSpeakTo(const VLString& text) {
    const VLString says = languageText("shuo");
    const int position = text.find(says);
    // With "@" to begin and ":" to end the prefix, "@Ann:hi" has the end at 4, so the length is 4
    // + 1 = 5. Both parts must be there; "hi: you" has no prefix.
    if (!text.str().starts_with(languageText("str6039")) || position == VLString::kNotFound) return kNoPrefix;
    return static_cast<unsigned>(position + says.length());
}

VLString ChatController::removeSpeakTo(const VLString& text) {
    const unsigned length = lengthOfSpeakTo(text);
    return length == kNoPrefix ? text : text.substr(static_cast<int>(length));
}

VLString ChatController::insertOrReplaceSpeakTo(const VLString& text, const VLString& name) {
    // With the same texts and "Bob", "@Ann:hi" becomes "@Bob:hi", and a plain "hi" becomes
    // "@Bob:hi" too.
    return languageText("str6039") + name + languageText("shuo") + removeSpeakTo(text);
}
