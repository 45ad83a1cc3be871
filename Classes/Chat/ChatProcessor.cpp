/*
 * Takes in _MSG_TALK records and decides by their type where they go: to a chat channel, a message
 * box, a scrolling notice, a prompt or the account handling. Records enter through
 * processMessage(), which holds them back while a map loads; starShowMessage() later passes them
 * to showProcessorMessage() in the order they came. Outgoing text takes a separate path through
 * sendTalkPacket(). The channels' closed flags live in ChatDataCache but are read from and written
 * to their settings file here.
 */
#include "Chat/ChatProcessor.h"

#include "Chat/ChatDataCache.h"
#include "Core/SceneFunctions.h"
#include "Core/Send.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "MapObjects/Hero.h"
#include "Protocol/Fields.h"
#include "Protocol/HeroRecords.h"
#include "Protocol/WindowTags.h"
#include "Scenes/Login/LoginLogic.h"
#include "UI/Messages.h"
#include "engine/Director.h"
#include "vlengine/VLFile.h"
#include "vlengine/VLInputStream.h"
#include "vlengine/VLMessageCenter.h"
#include "vlengine/VLOutputStream.h"
#include "vlengine/VLPath.h"

#include <utility>

using namespace VLEngine;

namespace {

// With this parameter, the box of a TALK_RESULT waits for the player to close it.
constexpr int kResultNeedsConfirmation = 50;

VLString channelSettingsPath() {
    return VLPath::getWritableDirectory() + "Chat_ChannelSet_Info";
}

void showTopTip(const char* text) {
    constexpr float kSeconds = 10;
    constexpr float kFontSize = 13;
    const engine::Size window = engine::director()->windowSize();
    // The tip sits 20 scaled units short of the window's height: with a height of 640 and a scale
    // of 2, y is 600.
    showScrollTip(text, kSeconds, 1, {window.width, window.height - 20 * uiScale().y}, false, kFontSize);
}

void saveRegisteredAccount() {
    LoginLogic* login = LoginLogic::getSingleton();
    const st_UserLoginInfo& record = login->currentOrSavedLogin();
    const RegisterInfo& registered = login->getRegisterInfo();
    // Nothing is saved unless all three registration fields are filled, so an incomplete
    // registration leaves the stored login as it was.
    if (registered.strAccount.isEmpty() || registered.strPwd.isEmpty() || registered.strSuperPwd.isEmpty())
        return;
    login->saveResterData();
    login->saveUserLoginInfo(record);
}

}  // namespace

VLString ownName() {
    // Empty as long as there is no hero info, for instance before a character is in play.
    return heroInfo() ? heroInfo()->strName : VLString();
}

ChatProcessor::ChatProcessor() {
    VLMessageCenter::getSingleton()->registCommand(_MSG_TALK, {this, &ChatProcessor::processMessage});
    getChannelSet();
}

ChatProcessor::~ChatProcessor() {
    // The message centre must not keep a target that is gone. The check covers a shutdown in which
    // the centre was destroyed first.
    if (VLMessageCenter::hasSingleton()) VLMessageCenter::getSingleton()->unregistCommandForTarget(this);
}

void ChatProcessor::processMessage(VLDataTransStream& message) {
    const auto record = readRecord<__SRV_MSG_INFO__>(message);
    if (!record) return;
    // Loading is tested first, so a record that arrives meanwhile is held back even if a platform
    // login is pending. During such a login the text is only stored as its error message and not
    // shown. A record that can't be read is dropped.
    if (loadingMap_)
        heldBack_.push_back(*record);
    else if (LoginLogic::getSingleton()->isWaitingForPlatformLogin())
        uc_login_error_msg = record->szContent;
    else
        showProcessorMessage(*record);
}

void ChatProcessor::starShowMessage() {
    // The exchange empties heldBack_ before the first record is shown, so handling a record may
    // add to or clear that list without disturbing the loop. loadingMap_ stays as it is: unless
    // setLoadingMapIng(false) is called, new records are still held back.
    for (const __SRV_MSG_INFO__& record : std::exchange(heldBack_, {})) showProcessorMessage(record);
}

void ChatProcessor::showProcessorMessage(const __SRV_MSG_INFO__& record) {
    const char* text = record.szContent.c_str();
    switch (record.usType) {
        case TALK_NEARBY:
        case TALK_PRIVATE:
        case TALK_TEAM:
        case TALK_2004:
        case TALK_SYSTEM:
        case TALK_TRIBE:
        case TALK_2009:
        case TALK_BIG_HORN:
        case TALK_WORLD:
        case TALK_2022:
        case TALK_TO_GM:
        case TALK_SWORN_FRIENDS:
        case TALK_HORN:
        case TALK_CROSS_SERVER_HORN:
            return processChannelMessage(record);
        case TALK_MESSAGE_BOX:
            return showMessage(text);
        case TALK_GM_NOTICE:
            // startGMScrollTip() takes no text, so the notice has to be queued before the call.
            chatCache().gmNotices.push_back(record.szContent);
            return startGMScrollTip();
        case TALK_REFUSAL:
        case TALK_ERROR:
            endWaiting();
            return showMessage(text);
        case TALK_RESULT:
            endWaiting();
            if (record.usParam == kResultNeedsConfirmation) return showMessage(text, WIN_YES, kNullImgTyp);
            return showMessage(text);
        case TALK_TOP_TIP:
            return showTopTip(text);
        case TALK_FLOWER_PROMPT:
        case TALK_LETTER_PROMPT:
        case TALK_NEWS_PROMPT:
            prompts_.push_front(record);
            return refreshPromptInfo();
        case TALK_FLOATING_TEXT:
            return showChar(text);
        case TALK_REGISTRATION:
            // Success is silent here; any other content is shown to the player as it came.
            if (record.szContent != "REREG_OK") showMessage(text);
            return;
        case TALK_ACCOUNT:
            return processAccountReply(record.szContent);
        default:
            return;
    }
}

// Compares the text with fixed replies. Any other text is an ordinary message during the game, but
// outside it sends the player back to the main menu with that text.
void ChatProcessor::processAccountReply(const VLString& text) {
    if (text == "NEW_ROLE") return;
    if (text == "ACCOK") {
        saveRegisteredAccount();
        showMessage(languageText(kAccountRegisteredKey));
        endWaiting();
        removeWindowCtrlByTag(kRegisterWindow);
    } else if (text == "PASSWDOK") {
        showMessage(languageText(kPasswordChangedKey));
    } else if (isInGame()) {
        showMessage(text.c_str());
    } else {
        // Set before the return to the menu, so that the flag already holds when the connection is
        // lost.
        setIsSeverRet(true);
        returnMainMenu(text);
    }
}

void ChatProcessor::sendTalkPacket(short type, const VLString& content, const VLString& receiver,
                                   const VLString& sender) {
    TalkPacket packet{.type = static_cast<std::uint16_t>(type),
                      .sender = sender + "|" + Hero::getSingleton()->getVipLevel(),
                      .receiver = receiver,
                      .content = content};
    if (type == TALK_ALL_CHANNELS) packet.type = TALK_WORLD;
    // Comes last so that the receiver "GM" overrides any type: TALK_ALL_CHANNELS first becomes
    // TALK_WORLD and then TALK_TO_GM.
    if (receiver == "GM") packet.type = TALK_TO_GM;
    send(makeMessage(_MSG_TALK, packet));
}

void ChatProcessor::clearChatMsg() {
    // Only the processor's own state is forgotten; notices still waiting in the cache's gmNotices
    // stay queued.
    prompts_.clear();
    gm_.currentText = {};
}

void ChatProcessor::clearScrollTipData() {
    hornBusy_ = {};
    heldBack_.clear();  // the next player to log in must not read them
}

bool ChatProcessor::getChannelSet() {
    auto& closed = chatCache().closed;
    if (!VLFile::isFileExists(channelSettingsPath().c_str())) {
        // Without a file all channels are open. The flags must be reset before saveChannelSet(),
        // which writes what the cache holds.
        closed = {};
        saveChannelSet();
        return true;
    }
    VLInputStream file(channelSettingsPath().c_str());
    if (file.getSize() == 0) return false;
    // Reads one integer per flag, in the order saveChannelSet() writes them, and only 1 means
    // closed. A change of kListCount changes the length of the file.
    for (bool& flag : closed) flag = file.readInt() == 1;
    return true;
}

void ChatProcessor::saveChannelSet() {
    VLOutputStream file;
    for (const bool flag : chatCache().closed) file.writeInt(flag ? 1 : 0);
    file.saveToFile(channelSettingsPath().c_str());
}
