/*
 * Turns received and locally made chat lines into marked-up text and passes them to the chat
 * cache, an open chat window and the ticker. A received record enters at processChannelMessage,
 * which filters it, marks up the words, notes the speaker, stores heading plus content and ends in
 * announceLine. addChannelMessage and addSystemMessage join that path at addMessage. The cache
 * holds the shared state, so storeLine writes there first and then brings an open window level
 * with it. A private chat target is handed over through the text of LuaReCall, which must be set
 * just before addHearInfo.
 */
#include "Chat/BlackList.h"
#include "Chat/ChatController.h"
#include "Chat/ChatProcessor.h"
#include "Chat/Links.h"
#include "Core/LuaReCall.h"
#include "Core/ScriptCalls.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "Scenes/GameCommonMsgRecive.h"
#include "Scenes/GameScene.h"

#include <algorithm>
#include <limits>

using namespace VLEngine;

namespace {

// Clients send at most 512 bytes. A player's line that is far longer would slow down every redraw of its
// channel.
constexpr int kMaxBytesFromPlayer = 2048;
// Minus one leaves 0 free to be shown as a level.
constexpr int kNoVipLevel = -1;

bool isSystem(const VLString& sender) {
    return sender == languageText("str0039");
}

// Two names count as the system's, str0039 and the text under "System". The answer decides on the
// byte limit, the link check and the flag given to the ticker.
bool isPlayer(const VLString& sender) {
    return !sender.isEmpty() && !isSystem(sender) && sender != languageText("System");
}

// Without hero data no name counts as the player's own.
bool isOwnName(const VLString& name) {
    return heroInfo() && name == ownName();
}

// Horns share the world list, and GM lines share the private one. The index is not checked here;
// addMessage drops one that reaches kListCount.
unsigned char channelOf(int type) {
    if (isAnyHornType(type)) return kWorldChannel;
    const auto channel = static_cast<ChatType>(chatCache().getChannelIndex(type));
    return channel == kGmChannel ? kPrivateChannel : channel;
}

// A closed channel silences system lines only; players are dropped by blacklist or shield,
// whatever the channel.
bool isUnwanted(const VLString& sender, unsigned char channel) {
    return isBlackFriend(sender) || chatCache().isByShield(sender, false) ||
           (isSystem(sender) && chatCache().isClosedChannel(channel));
}

// Gives the text a colour, expands its input codes, and makes a player's words harmless.
VLString markUp(VLString content, const VLString& sender) {
    // A leading '*' is taken as a colour code that the text brings along, so it gets no second
    // one.
    if (!content.isEmpty() && content[0] != '*') content = chatCache().colorPrefix + content;
    // A single byte has no two-byte head to pass on below.
    if (content.length() < 2) return content;
    content = ChatController::parseEditText(cutText(content, 2), content.c_str());
    if (!isPlayer(sender)) return content;
    // Windows limit the rows that end with "_", but not those that end with a newline.
    std::string rows = content.str();
    std::ranges::replace(rows, '\n', '_');
    return withoutHarmfulLinks(rows);
}

void showInTicker(const VLString& line, const VLString& sender) {
    // In a scene that is not a GameScene the cast gives null and the ticker is skipped. Both
    // callers have stored the line by then.
    if (auto* scene = dynamic_cast<GameScene*>(VLBaseScene::getRunningScene()))
        scene->showChatMsg(line.c_str(), isPlayer(sender));
}

// What the pieces of a heading are made from.
struct Heading {
    int channel;
    int type;
    VLString name;
    // For a horn this is the whole receiver text, with the level and origin still in it.
    VLString addressee;
    int vipLevel = kNoVipLevel;
    VLString hornOrigin = {};

    // Such a line is the echo of what the player wrote, so headings name the other side instead.
    bool isOwnPrivateLine() const { return channel == kPrivateChannel && isOwnName(name); }
    bool isSystemChannelName() const { return name == languageText("str2063"); }

    // The system channel's name wins over the message type. The prefix matters for the two horn
    // kinds alone.
    VLString channelTag(bool hornPrefix) const {
        if (isSystemChannelName()) return languageText(channel == kSwornChannel ? "strgb000146" : "str2057");
        if (isHornType(type))
            return (hornPrefix ? languageText("str9593") : "") + hornOrigin + languageText("strcf034");
        if (type == TALK_BIG_HORN) return (hornPrefix ? languageText("str9594") : "") + hornOrigin;
        return chatCache().getChannelSingleName(channel);
    }

    // A line from Ann yields "|Ann+", while the player's own private line to Bob yields "|Bob+".
    VLString nameLink(bool outgoing) const {
        return "|" + (outgoing || isOwnPrivateLine() ? addressee : name) + "+";
    }

    VLString outgoingSpeaker() const {
        VLString text = ownName();
        if (channel == kWorldChannel || channel == kNearbyChannel)
            text += languageText("str6039") + addressee;
        // The addressee appended above was empty here, so this text stands in its place.
        if (channel == kNearbyChannel && addressee.isEmpty()) text += languageText("all us");
        return text;
    }

    VLString receivedSpeaker() const {
        // This sender gets no speaker, which leaves just the tag, a possible link and the colon.
        if (name == languageText("System")) return {};
        if (isOwnPrivateLine()) return isAnyHornType(type) ? VLString() : addressee + languageText("str0076");
        // Ann with level 3 becomes "Ann+3+", and without a level she stays "Ann".
        const VLString speaker = vipLevel == kNoVipLevel ? name : name + "+" + vipLevel + "+";
        return isAnyHornType(type) ? speaker : speaker + verb();
    }

    VLString verb() const {
        if (channel == kPrivateChannel)
            return VLString(heroInfo() ? languageText("str6046") : "") + languageText("str0076");
        // The remaining channels show the bare name before the colon.
        if (channel != kWorldChannel || isSystemChannelName()) return {};
        return isOwnName(name) ? addressee : languageText("str0076");
    }
};

}  // namespace

// Joins tag, private marker, link, speaker and colon in that order; callers append the content
// themselves. "linked" adds the name link, and "outgoing" chooses between the two speaker forms.
VLString ChatProcessor::getChatStr(int channel, const VLString& sender, const VLString& other, bool outgoing,
                                   bool linked, unsigned short msgType, bool hornPrefix) const {
    Heading heading{.channel = channel, .type = msgType, .name = senderName(sender), .addressee = other};
    // In "Ann|3" the bar is at 3, so the level is read from position 4 and is 3.
    if (const int bar = sender.find("|"); bar != VLString::kNotFound)
        heading.vipLevel = sender.substr(bar + 1).toInt();
    // A horn's receiver text holds a level, the separator str9595 and the origin. A level found
    // here replaces one from the sender's name.
    const int separator = isAnyHornType(msgType) ? other.find(languageText("str9595")) : VLString::kNotFound;
    if (separator != VLString::kNotFound) {
        heading.vipLevel = other.substr(0, separator).toInt();
        heading.hornOrigin = other.substr(separator + 1);
    }

    VLString text = "*3*" + heading.channelTag(hornPrefix);
    if (heading.isOwnPrivateLine() && (linked || !outgoing)) text += languageText("str6047");
    if (linked) text += heading.nameLink(outgoing);
    // A horn line being written has neither speaker nor colon.
    if (outgoing && isAnyHornType(msgType)) return text;
    text += (outgoing ? heading.outgoingSpeaker() : heading.receivedSpeaker()) + languageText("colon");
    // Names and the origin of a horn may be what another player's client has sent.
    return withoutHarmfulLinks(text);
}

void ChatProcessor::processChannelMessage(const __SRV_MSG_INFO__& record) {
    // The three lengths are added up, so a sender and receiver of 20 bytes each with 2010 bytes of
    // content make 2050 and the line is dropped. Other senders get a limit that their lines don't
    // reach.
    const int maxBytes = isPlayer(record.szSender) ? kMaxBytesFromPlayer : std::numeric_limits<int>::max();
    if (record.szSender.length() + record.szReceiver.length() + record.szContent.length() > maxBytes) return;
    const unsigned char channel = channelOf(record.usType);
    // This has to come before addHearInfo, or a blocked sender would still be listed as a speaker.
    if (isUnwanted(record.szSender, channel)) return;
    const VLString content = markUp(record.szContent, record.szSender);
    if (content.length() > maxBytes) return;  // input codes grow to many times their length

    const VLString name = senderName(record.szSender);
    // Offers the sender as the next private target. While the player is writing privately the
    // offer is empty, so that the target doesn't change under the text being typed.
    if (const ChatController* window = ChatController::open(); window && channel == kPrivateChannel)
        LuaReCall::getSingleton()->setText(window->isWritingPrivately() ? "" : name.c_str());
    addHearInfo(record.idSender, record.szSender.c_str(), record.usLevel, channel, record.usType);

    const VLString line = getChatStr(channel, record.szSender, record.szReceiver, false, true, record.usType,
                                     isAnyHornType(record.usType)) +
                          content;
    // System lines are shown in the world list too. storeLine is used because addMessage would put
    // the line into the all-channels list a second time.
    if (isSystem(record.szSender) && channel != kWorldChannel) storeLine(kWorldChannel, line.c_str());
    addMessage(channel, line.c_str());

    // With the chat window open the script's count is cleared, otherwise it grows by this line.
    // The player's own lines don't touch it.
    if (channel == kSwornChannel && !isOwnName(name))
        callScript(isChating() ? "Sworn_friends_clearmsgCount" : "Sworn_friends_addmsgCount");
    announceLine(record, channel, content);
}

// Shows a received line outside the chat window: on a horn's strip, or else in the ticker.
void ChatProcessor::announceLine(const __SRV_MSG_INFO__& record, int channel, const VLString& content) {
    const bool isHorn = isAnyHornType(record.usType);
    // The heading is built again because the ticker takes no name link, while a horn keeps it.
    const VLString line =
        getChatStr(channel, record.szSender, record.szReceiver, false, isHorn, record.usType) + content;
    if (isHorn) {
        // The number indexes both hornLines and kHorns, so the two must keep the same order.
        const int horn = record.usType == TALK_BIG_HORN ? 0 : 1;
        // The line must be queued first, since startHornScrollTip takes its text from the queue.
        // If a tip is running, the line waits there.
        chatCache().hornLines[horn].push_back(line);
        return startHornScrollTip(horn);
    }
    showInTicker(line, record.szSender);
    if (record.szSender != ownName() && record.szSender != languageText("System"))
        chatCache().addToRecentlyContactsList(record.szSender.c_str());
    if (record.usType == TALK_SWORN_FRIENDS) callScript("Sworn_friends_pve_refreshChatMsg");
    if (GameCommonMsgRecive::getSingleton()->getIsKfYanWuMap()) callScript("Honghuang_TalkMsgFromC");
}

void ChatProcessor::addChannelMessage(int type, const char* content, const char* sender) {
    // Both may point into the mailbox, which the blacklist's script changes.
    const VLString words = content;
    const VLString speaker = sender;
    const unsigned char channel = channelOf(type);
    if (isUnwanted(speaker, channel)) return;
    const VLString line = getChatStr(channel, speaker, {}, false, true, static_cast<unsigned short>(type),
                                     isAnyHornType(type)) +
                          markUp(words, speaker);
    // A line already in the channel's list is not added again, so repeated calls with the same
    // text leave one copy.
    if (chatCache().getMsgIndexWithTypeAndMsg(channel, line.c_str()) < 0) addMessage(channel, line.c_str());
}

// Takes no part in the sender filter or the duplicate check, so the same text can appear
// repeatedly.
void ChatProcessor::addSystemMessage(const char* text) {
    const VLString system = languageText("str0039");
    const VLString line = getChatStr(kSystemChannel, system, {}, false, true, TALK_SYSTEM) + "*2" + text;
    addMessage(kSystemChannel, line.c_str());
    showInTicker(line, system);
}

void ChatProcessor::addMessage(unsigned char index, const char* line) {
    if (!line || index >= ChatDataCache::kListCount) return;
    // This copy goes straight to the cache. The condition keeps a line meant for the all-channels
    // list from being stored there twice.
    if (index != kAllChannels) chatCache().addMessageWithType(kAllChannels, line);
    storeLine(index, line);
    if (index == kTeamChannel) createTeamChatNode(line);
}

void ChatProcessor::storeLine(unsigned char index, const char* line) {
    // Must be read before the add. Going from kMaxLines - 1 to kMaxLines is still a plain append,
    // but a list that was already full is handed to the window whole, as its earlier lines may
    // have changed.
    const bool wasFull = chatCache().getMsgSizeWithType(index) >= ChatDataCache::kMaxLines;
    chatCache().addMessageWithType(index, line);
    ChatController* window = ChatController::open();
    if (!window) return;
    if (wasFull)
        window->setTextWithIndex(index, chatCache().lines(index));
    else
        window->addTextWithIndex(index, line);
}

void ChatProcessor::addHearInfo(unsigned int id, const char* sender, int level, int index,
                                unsigned short type) {
    // A system line adds no speaker, yet the window part below still runs for it.
    if (sender && !isSystem(sender)) {
        const HearInfo speaker{.id = id, .name = senderName(sender), .level = level, .type = type};
        chatCache().addSpeaker(index, speaker);
        if (index != kAllChannels) chatCache().addSpeaker(kAllChannels, speaker);
    }
    ChatController* window = ChatController::open();
    if (!window) return;
    if (index == kPrivateChannel) {
        // The text is read once and emptied at once, so that an old offer can't change the target
        // at a later call. An empty text leaves the target as it is.
        const VLString target = LuaReCall::getSingleton()->getText();
        LuaReCall::getSingleton()->setText("");
        if (!target.isEmpty() && !isOwnName(target) && !isSystem(target))
            window->setFriendName(target.c_str());
    }
    window->addHeadButton();
}

void ChatProcessor::addLookedUpPlayer(unsigned id, const VLString& name, int level) {
    ChatController* window = ChatController::open();
    // Without a window nobody can have given up the look-up. An unwanted result offers no target,
    // but the player is still listed as a private speaker.
    const bool isWanted = !window || window->endLookUp();
    LuaReCall::getSingleton()->setText(isWanted ? name.c_str() : "");
    addHearInfo(id, name.c_str(), level, kPrivateChannel);
}

std::string ChatProcessor::getMsgWithTypeAndIndex(int list, int position) const {
    return chatCache().getMsgWithTypeAndIndex(list, position).str();
}

int ChatProcessor::getMsgSizeWithType(int list) const {
    return chatCache().getMsgSizeWithType(list);
}

int ChatProcessor::getChatCopyMark(const char* line) const {
    return chatCache().getMsgIndexWithMsg(line);
}

void ChatProcessor::setShield(const char* name, bool flag) {
    chatCache().setShield(name, flag);
}

// Some types share a tab, such as private and GM talk on 2. A type outside the table gives -1,
// which callers must expect.
int ChatProcessor::convertToChannelIndex(unsigned short type) {
    constexpr std::pair<TalkType, int> kTabs[] = {
        {TALK_WORLD, 1}, {TALK_PRIVATE, 2}, {TALK_TO_GM, 2}, {TALK_TRIBE, 3},        {TALK_SYSTEM, 4},
        {TALK_2022, 4},  {TALK_NEARBY, 5},  {TALK_2004, 6},  {TALK_SWORN_FRIENDS, 8}};
    for (const auto& [listed, tab] : kTabs)
        if (listed == type) return tab;
    return -1;
}
