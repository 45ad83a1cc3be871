#pragma once

#include "Chat/Channels.h"
#include "Chat/InputCodes.h"
#include "engine/Object.h"
#include "engine/Singleton.h"

#include <array>
#include <deque>
#include <vector>

// Somebody who has spoken in a channel.
struct HearInfo {
    unsigned id = 0;
    VLEngine::VLString name;
    int level = 0;
    int type = 0;  // a TalkType; 0 for somebody whom a script has recorded or the user has looked up
};

// The chat's lines, speakers, queues and settings. They outlive the chat window; entering the login scene
// destroys them. Every function ignores an index outside its range, and then returns 0, -1 or an empty value.
class ChatDataCache : public engine::Object, public engine::Singleton<ChatDataCache> {
public:
    using VLString = VLEngine::VLString;
    using Lines = std::deque<VLString>;

    static constexpr int kListCount = 10;
    static constexpr int kMaxLines = 30;

    ChatDataCache();
    // Loads the channel settings, so that they also hold after the login scene has destroyed the cache.
    void onSingletonCreated();

    // Appends a line to one list, and drops the oldest one of a full list.
    void addMessageWithType(unsigned char index, const char* text);
    const Lines& lines(int index) const;
    int getMsgSizeWithType(int index) const { return static_cast<int>(lines(index).size()); }
    VLString getMsgWithTypeAndIndex(int index, int position) const;
    int getMsgIndexWithTypeAndMsg(int index, const char* text) const;
    // Empties the message lists and nothing else.
    void clearUpData() { lists_ = {}; }

    // A copy mark finds a line of the shown list again, also after older lines were dropped. It is the line's
    // position until the list is full. The first row of a line with several rows has the line's mark.
    int getMsgIndexWithMsg(const char* text) const;
    VLString getMsgWithIndex(int copyMark) const;
    // Returns the mark of the last line that somebody has spoken in the shown list, or -1.
    int getMsgIndexWithSpeaker(const VLString& name) const;

    // Records a speaker, in place of an earlier entry with the same name.
    void addSpeaker(int index, HearInfo speaker);
    const std::vector<HearInfo>& speakers(int index) const;
    void clearSpeakers(int index);
    void addToRecentlyContactsList(const char* name);

    int getChannelType(int channel) const;
    VLString getChannelSingleName(int channel) const;
    VLString getChannelFullName(int channel) const;
    // Returns kAllChannels for a type without a channel.
    int getChannelIndex(int type) const;
    // Only the system channel can be closed, and its flag answers for every list.
    bool isClosedChannel(unsigned char index) const { return index < kListCount && closed[kSystemChannel]; }

    // Blocks the name, or unblocks it if it is blocked, and tells the player. The flag has no effect.
    void setShield(const VLString& name, bool flag);
    bool isByShield(const VLString& sender, bool remove);

    // Notices that wait for their turn.
    Lines gmNotices;
    std::array<Lines, 2> hornLines;
    LinkQueues links;
    // The colour mark of lines that bring none.
    VLString colorPrefix = "*0";
    std::array<bool, kListCount> closed{};
    // The list that the chat window shows.
    int shownList = kAllChannels;

private:
    struct MessageList {
        Lines lines;
        int droppedCount = 0;
    };
    struct ChannelNames {
        VLString shortName;
        VLString fullName;
    };

    std::array<MessageList, kListCount> lists_;
    std::array<std::vector<HearInfo>, kListCount> speakers_;
    std::array<ChannelNames, kChannelCount> names_;
    std::vector<VLString> shielded_;
    Lines recentContacts_;  // newest first
};

inline ChatDataCache& chatCache() {
    return *ChatDataCache::getSingleton();
}
