#pragma once

#include "Chat/Channels.h"
#include "engine/Object.h"
#include "engine/Singleton.h"

#include <array>
#include <deque>
#include <vector>

namespace VLEngine {
class VLDataTransStream;
class VLNode;
class VLScrollTip;
class VLTextBox;
}  // namespace VLEngine

// Receives and sends _MSG_TALK: chat lines, the server's notices and the account server's replies. It stores
// the lines in ChatDataCache and shows the notices itself.
class ChatProcessor : public engine::Object, public engine::Singleton<ChatProcessor> {
public:
    using VLString = VLEngine::VLString;

    ChatProcessor();
    ~ChatProcessor() override;

    // Messages (ChatProcessor.cpp)

    void processMessage(VLEngine::VLDataTransStream& message);
    void showProcessorMessage(const __SRV_MSG_INFO__& record);
    // While a map loads, received records are held back until starShowMessage(). Returns the flag.
    bool setLoadingMapIng(bool loading) { return loadingMap_ = loading; }
    void starShowMessage();
    void sendTalkPacket(short type, const VLString& content, const VLString& receiver,
                        const VLString& sender);
    // True when a reply has sent the player back to the login, so that the lost connection needs no notice.
    bool getIsSeverRet() const { return serverReturned_; }
    void setIsSeverRet(bool returned) { serverReturned_ = returned; }
    // Forgets the prompts and the current GM text, for a new game scene.
    void clearChatMsg();
    // Frees both horns and drops the held-back records, on entering the login scene.
    void clearScrollTipData();
    // Loads the closed flags of the channels. Returns false, and changes none, when their file is empty.
    static bool getChannelSet();
    static void saveChannelSet();

    // Chat lines (ChatProcessor_lines.cpp)

    void processChannelMessage(const __SRV_MSG_INFO__& record);
    // Stores a script's line, unless its channel has the same one already.
    void addChannelMessage(int type, const char* content, const char* sender);
    void addSystemMessage(const char* text);
    // Stores a finished line in its channel and in the list of all lines. A line of the team also shows in
    // the team window.
    void addMessage(unsigned char index, const char* line);
    // Records a speaker. In the private channel, the mailbox's first text becomes the window's addressee.
    void addHearInfo(unsigned int id, const char* sender, int level, int index, unsigned short type = 0);
    // Records a player whom the user has looked up to talk to in private.
    void addLookedUpPlayer(unsigned id, const VLString& name, int level);
    // Returns the marked-up heading of a line: channel, speaker and colon. `other` is the addressee.
    VLString getChatStr(int channel, const VLString& sender, const VLString& other, bool outgoing,
                        bool linked, unsigned short msgType, bool hornPrefix = false) const;
    std::string getMsgWithTypeAndIndex(int list, int position) const;
    int getMsgSizeWithType(int list) const;
    // Returns the number by which the chat window finds the line again, or -1.
    int getChatCopyMark(const char* line) const;
    void setShield(const char* name, bool flag);
    // The numbering of tabs by message type, which differs from ChatType. Returns -1 for other types.
    static int convertToChannelIndex(unsigned short type);

    // The chat window, the ticker and the team's box (ChatProcessor_windows.cpp)

    static void pushChatController();
    bool isChating() const;
    void talkToFriend(const char* name);
    void talkToSwornFriend();
    void sendChatMessage(const char* text);
    void sendMessageToFriendAndShow(const char* name);
    void setChatTextVisible(bool visible);
    bool getChatTextVisible() const { return tickerVisible_; }
    void initTeamChatNode();
    // Appends a line to the box in the team window, which it builds if needed. Null without that window.
    VLEngine::VLNode* createTeamChatNode(const char* line);
    void addTeamContent(VLEngine::VLTextBox* box, const char* line);

    // Scrolling notices (ChatProcessor_scrolling.cpp)

    void startGMScrollTip();
    // Shows the text once, without touching the queue.
    void resetGMScrollTip(const VLString& text);
    // Shows the current GM text anew, after a change of map.
    void clearGMScrollMSG();
    // 1 selects the horn, any other number the big horn.
    void startHornScrollTip(int horn);

    // Floating texts (ChatProcessor_floating.cpp)

    void showChar(const char* text);

    // Prompt icons (ChatProcessor_prompts.cpp)

    static void refreshPromptInfo();
    // Fills the places of the main screen's notice row that confirmation buttons have left.
    void showPromptInfo(int usedPlaces);
    void clearPromptInfoInTribeWarField();

private:
    struct GmNotice {
        bool idle = true;
        VLString currentText;
    };
    struct FloatingTexts {
        std::deque<VLString> queue;
        int pendingEnds = 0;  // texts that will call onMoveEnd()
    };

    void processAccountReply(const VLString& text);
    // Stores the line in this one list, and adds it to the chat window when that is open.
    void storeLine(unsigned char index, const char* line);
    void announceLine(const __SRV_MSG_INFO__& record, int channel, const VLString& content);

    VLEngine::VLScrollTip* makeGMTip(const VLString& text);
    void onGMMsgScollTipEnd();
    void onHornMsgScollTipEnd(VLEngine::VLNode* tip);

    VLEngine::VLNode* floatingLayer();
    void setShowFlutterContent();
    void onTime();
    void onMoveEnd();

    void onPromptInfoClick(VLEngine::VLNode* icon);

    bool serverReturned_ = false;
    bool loadingMap_ = false;
    bool tickerVisible_ = false;
    std::vector<__SRV_MSG_INFO__> heldBack_;
    std::deque<__SRV_MSG_INFO__> prompts_;  // newest first
    GmNotice gm_;
    std::array<bool, 2> hornBusy_{};
    FloatingTexts floating_;
};
