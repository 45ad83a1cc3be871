/*
 * Keeps the chat's state: bounded line lists, recent speakers, blocked names and the channel
 * table. Two kinds of number address a line. A position counts from the front of a list and shifts
 * when an old line is dropped, while a copy mark is the position plus the list's dropped count and
 * stays with its line. Channel numbers are rows of kChannels, through which talk types are
 * translated in both directions.
 */
#include "Chat/ChatDataCache.h"

#include "Chat/ChatProcessor.h"
#include "Data/LanguageTextParser.h"
#include "UI/Messages.h"

#include <algorithm>

using VLEngine::VLString;

namespace {

constexpr const char* kBlockedKey = "str0444";
constexpr const char* kUnblockedKey = "str0520";

constexpr std::size_t kMaxSpeakers = 10;
constexpr std::size_t kMaxRecentContacts = 6;

// The row in kChannels is the channel number: getChannelType() reads the table by row and
// getChannelIndex() searches it by type. Moving a row therefore renumbers the channel for both.
struct Channel {
    TalkType type;
    const char* shortNameKey;
    const char* fullNameKey;
};

// In the order of ChatType.
constexpr std::array<Channel, kChannelCount> kChannels{{{TALK_ALL_CHANNELS, "str2054", "str2060"},
                                                        {TALK_WORLD, "str2055", "str2061"},
                                                        {TALK_PRIVATE, "str2058", "str2064"},
                                                        {TALK_SYSTEM, "str2057", "str2063"},
                                                        {TALK_TRIBE, "str2056", "str2062"},
                                                        {TALK_NEARBY, "str2059", "str2065"},
                                                        {TALK_TO_GM, "str5131", "str5132"},
                                                        {TALK_TEAM, "str6199", "str6200"},
                                                        {TALK_SWORN_FRIENDS, "strgb000146", "strgb000147"}}};

// Lists and channels have separate bounds. Lines and speakers go by kListCount, the channel table
// and its names by kChannelCount, so one check can't stand in for the other.
bool isList(int index) {
    return index >= 0 && index < ChatDataCache::kListCount;
}

bool isChannel(int index) {
    return index >= 0 && index < kChannelCount;
}

// Returns -1 when no element matches.
int positionOf(const auto& list, const auto& matches) {
    const auto found = std::ranges::find_if(list, matches);
    return found == list.end() ? -1 : static_cast<int>(found - list.begin());
}

// A heading such as "[World]|Ann+Ann says:" names the speaker in its link. In the user's own private lines,
// "you to" stands before the link, which then names the other one.
bool isSpokenBy(const VLString& name, const VLString& line) {
    // Only the part before the first colon counts, so a name within the message itself can't
    // match. Without a colon the heading is empty and nobody matches.
    const VLString heading = line.substr(0, std::max(line.find(languageText("colon")), 0));
    const auto has = [&](const VLString& part) { return heading.find(part) != VLString::kNotFound; };
    // The marks on both sides bound the name: "Ann" finds "|Ann+" but not "|Annabel+".
    return has(VLString(languageText("str6047")) + "|") ? name == ownName() : has("|" + name + "+");
}

}  // namespace

ChatDataCache::ChatDataCache() {
    // The names are looked up once and kept, so a later change of the language texts doesn't reach
    // an existing cache.
    std::ranges::transform(kChannels, names_.begin(), [](const Channel& channel) {
        return ChannelNames{languageText(channel.shortNameKey), languageText(channel.fullNameKey)};
    });
}

void ChatDataCache::onSingletonCreated() {
    // getChannelSet() writes to `closed` through chatCache(), so the instance must already be
    // obtainable as the singleton here.
    ChatProcessor::getChannelSet();
}

void ChatDataCache::addMessageWithType(unsigned char index, const char* text) {
    if (!text || !isList(index)) return;
    MessageList& list = lists_[index];
    list.lines.emplace_back(text);
    // The new line goes in first, so a full list briefly holds 31. Dropping one raises
    // droppedCount to 1, and the line that moves from position 1 to 0 keeps the mark 1.
    if (list.lines.size() > kMaxLines) {
        list.lines.pop_front();
        ++list.droppedCount;
    }
}

const ChatDataCache::Lines& ChatDataCache::lines(int index) const {
    // The shared empty list gives a bad index something to refer to. For a good index the caller
    // gets the live list, so a reference to one of its lines must not be kept across a later add
    // or clear.
    static const Lines none;
    return isList(index) ? lists_[index].lines : none;
}

VLString ChatDataCache::getMsgWithTypeAndIndex(int index, int position) const {
    // getMsgSizeWithType() is 0 for a bad index, so this one comparison guards both numbers.
    return position >= 0 && position < getMsgSizeWithType(index) ? lines(index)[position] : VLString();
}

int ChatDataCache::getMsgIndexWithTypeAndMsg(int index, const char* text) const {
    return positionOf(lines(index), [&](const VLString& line) { return line == text; });
}

int ChatDataCache::getMsgIndexWithMsg(const char* text) const {
    const int position = positionOf(lines(shownList), [&](const VLString& line) {
        const std::string_view whole = line;
        // A text also matches when it equals the line up to its first '_': "Ann: hi" finds "Ann:
        // hi_there". The oldest match wins.
        return line == text || (text && whole.substr(0, whole.find('_')) == text);
    });
    return position < 0 ? -1 : lists_[shownList].droppedCount + position;
}

VLString ChatDataCache::getMsgWithIndex(int copyMark) const {
    if (!isList(shownList) || copyMark < 0) return {};
    // The mark of a dropped line gives a negative position and so an empty text: after 3 drops,
    // mark 2 becomes -1. Marks hold only until clearUpData(), which sets droppedCount back to 0.
    return getMsgWithTypeAndIndex(shownList, copyMark - lists_[shownList].droppedCount);
}

int ChatDataCache::getMsgIndexWithSpeaker(const VLString& name) const {
    const Lines& shown = lines(shownList);
    // The cast to int makes an empty list start at -1 and skip the loop; an unsigned size would
    // wrap around.
    for (int position = static_cast<int>(shown.size()) - 1; position >= 0; --position)
        if (isSpokenBy(name, shown[position])) return lists_[shownList].droppedCount + position;
    return -1;
}

void ChatDataCache::addSpeaker(int index, HearInfo speaker) {
    if (!isList(index)) return;
    std::vector<HearInfo>& list = speakers_[index];
    // Removing the earlier entry first moves a returning speaker to the end, so the front is the
    // one silent for longest and is dropped when an eleventh name comes. The name must be compared
    // before `speaker` is moved from.
    std::erase_if(list, [&](const HearInfo& earlier) { return earlier.name == speaker.name; });
    list.push_back(std::move(speaker));
    if (list.size() > kMaxSpeakers) list.erase(list.begin());
}

const std::vector<HearInfo>& ChatDataCache::speakers(int index) const {
    static const std::vector<HearInfo> none;
    return isList(index) ? speakers_[index] : none;
}

void ChatDataCache::clearSpeakers(int index) {
    if (isList(index)) speakers_[index].clear();
}

void ChatDataCache::addToRecentlyContactsList(const char* name) {
    recentContacts_.emplace_front(name);
    if (recentContacts_.size() > kMaxRecentContacts) recentContacts_.pop_back();
}

int ChatDataCache::getChannelType(int channel) const {
    // An unknown channel counts as TALK_ALL_CHANNELS, which sendTalkPacket() sends as TALK_WORLD.
    return isChannel(channel) ? kChannels[channel].type : TALK_ALL_CHANNELS;
}

VLString ChatDataCache::getChannelSingleName(int channel) const {
    return isChannel(channel) ? names_[channel].shortName : VLString();
}

VLString ChatDataCache::getChannelFullName(int channel) const {
    return isChannel(channel) ? names_[channel].fullName : VLString();
}

int ChatDataCache::getChannelIndex(int type) const {
    const int index = positionOf(kChannels, [&](const Channel& channel) { return channel.type == type; });
    return index < 0 ? int{kAllChannels} : index;
}

void ChatDataCache::setShield(const VLString& name, bool flag) {
    // The erase both tests and unblocks. A first call with "Ann" removes nothing, so she is added;
    // a second call removes her, and nothing is added.
    const bool wasShielded = std::erase(shielded_, name) > 0;
    if (!wasShielded) shielded_.push_back(name);
    showMessage(languageText(wasShielded ? kUnblockedKey : kBlockedKey));
}

bool ChatDataCache::isByShield(const VLString& sender, bool remove) {
    // The list is searched for what senderName() returns, while setShield() stores its argument
    // unchanged. Names passed there must already have that form.
    const auto found = std::ranges::find(shielded_, senderName(sender));
    if (found == shielded_.end()) return false;
    // The result is still true when this call has just unblocked the name.
    if (remove) shielded_.erase(found);
    return true;
}
