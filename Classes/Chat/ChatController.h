#pragma once

#include "Chat/ChatDataCache.h"
#include "ScriptSupport/LayoutController.h"
#include "UI/RichText.h"
#include "UI/menuList.h"
#include "VLEdit.h"
#include "VLListBox.h"
#include "VLMultiPage.h"

#include <optional>
#include <utility>

namespace VLEngine {
class VLTextBox;
}

// The chat window: a message box for each channel behind a row of tabs, the channel's speakers, and an edit
// box with an insert menu and a send button.
class ChatController : public LayoutController,
                       public VLEngine::VLMultiPageDelegate,
                       public VLEngine::VLListBoxDelegate,
                       public StringListDelegate,
                       public VLEngine::VLEditDelegate {
public:
    using VLString = VLEngine::VLString;
    using VLNode = VLEngine::VLNode;

    static ChatController* newChatController() { return engine::make<ChatController>(); }
    // Returns the controller of the open chat window, or null.
    static ChatController* open();

    // Tabs and message boxes (ChatController.cpp)

    bool init();
    void onPushEnded() override;
    // Presses a tab, given as a ChatTab.
    void selectCharType(int type);
    void setSelecteWithIndex(unsigned char index) { onClickChannel(index); }
    void onPageSelected(VLEngine::VLMultiPage* pages, int index) override;
    // Hidden boxes are left alone; they are filled when their channel is shown.
    void addTextWithIndex(unsigned char index, const char* text);
    void setTextWithIndex(unsigned char index, const ChatDataCache::Lines& lines);
    // Appends the text to a queue of limited length, and shows that queue.
    void insertMsgChatTextBoxDeque(ChatDataCache::Lines& queue, const char* text, int index);
    void setSysVisible(bool visible);

    // The edit box and what is inserted into it (ChatController_input.cpp)

    // Turns input codes (InputCodes.h) into mark-up; the colour mark follows each of them.
    static VLString parseEditText(const VLString& colorMark, const char* text,
                                  UnknownCodes unknownCodes = UnknownCodes::Vanish);
    // Returns the colour mark for the quality, which is the last digit of an item's type.
    static VLString colorStr(long itemType);
    VLString getEditText() const;
    void setEditText(const VLString& text);
    // Appends a placeholder, and queues the mark-up that replaces it when the line is sent.
    void insertOtherData(const VLString& placeholder, const VLString& markUp);
    void onEditBeginInput(VLEngine::VLEdit* field) override;
    void onEditEndInput(VLEngine::VLEdit* field) override;
    bool onEditInsertText(VLEngine::VLEdit* field, const char* text, int length) override;

    // Sending, and whom to (ChatController_send.cpp)

    void sendChatMessage(const char* text);
    // Sends the text that waits for the platform's check, if the verdict is 0.
    void onChatVerifyRet(int verdict);
    void setFriendName(const char* name) { privateTarget_ = name; }
    // Asks the server for the player. Private lines have no target until it answers.
    void lookUpTarget(const VLString& name);
    // Returns false when the user has chosen another target before the server's answer.
    bool endLookUp() { return std::exchange(lookUp_, LookUp::None) != LookUp::Overtaken; }
    // True while the player is writing what an arriving line's speaker must not get.
    bool isWritingPrivately() const {
        return !getEditText().isEmpty() && (channel_ == kPrivateChannel || !privateTarget_.isEmpty());
    }
    void onSelectChatTarGetClicked(VLNode* button);
    void onChooseChatTarGetClicked(VLNode* button);
    // A typed text may start with a prefix that names whom it is meant for. Its length is all ones without
    // one.
    static unsigned lengthOfSpeakTo(const VLString& text);
    static VLString removeSpeakTo(const VLString& text);
    static VLString insertOrReplaceSpeakTo(const VLString& text, const VLString& name);

    // Speakers and their menu (ChatController_contacts.cpp)

    // Rebuilds the list of the shown channel's speakers.
    void addHeadButton();
    void addChatContentMenu(const stringObj& link);
    void onStringListSelected(menuList* menu, int index, const char* text) override;

    // Panels over the window (ChatController_panels.cpp). Only the first two have a button in the layout.

    void onInsertClicked();
    void onSelectImageClicked();
    void onSelectExpressionClicked();
    // These two remove the menu that the button lies in.
    void onSelectFontClicked(VLNode* button);
    void onChannelSetClicked(VLNode* button);
    void onClickSelectChannel();
    void onListBoxItemSelected(VLEngine::VLListBox* list, VLNode* item, unsigned index) override;

private:
    // What the player has sent, and to whom, also when he goes on while the platform checks it.
    struct SentLine {
        VLString text;
        int channel = 0;
        VLString privateTarget;
        bool isForGameMaster = false;
    };
    // The layouts of the talk-target buttons.
    enum TargetMode { kWorldMode = 0, kPrivateMode = 1, kPlainMode = 3 };

    static constexpr int kSwitchButtonTag = 2;
    static constexpr int kGmButtonTag = 4;
    static constexpr int kServerHornTag = 20160419;
    static constexpr int kGlobalHornTag = 20160420;

    // Gives the button a title in the window's font.
    static void setButtonTitle(VLEngine::VLButton* button, const VLString& title);
    VLNode* child(int tag) const;
    void removeChild(int tag);
    VLEngine::VLEdit* edit() const;

    bool setUpInputRow();
    void addMessageBoxes();
    void setUpTabs();
    void setBtnDefaultImg();
    void showSystemSwitch();
    void onClickChannelButton(VLNode* button);
    void onClickChannel(int index);
    VLEngine::VLTextBox* visibleBox(int index) const;
    void addContent(VLEngine::VLTextBox* box, const char* text);
    void refill(int index, const ChatDataCache::Lines& lines);

    void insertCode(char letter, int number);
    void onWindowTouched();
    void openBagPicker();
    void onClickTempBag(VLNode* bag);

    void setUpTargetButtons();
    void setPrivateChatVisible(bool visible, int mode);
    void toggleGameMaster();
    void onSendClicked();
    void chooseTarget(const VLString& name);
    SentLine lineWith(const VLString& text) const;
    // Returns false when the text is refused.
    bool sendChatMsg(const SentLine& line);
    void showWindowOfInputNick();
    void onNickInputEnded();
    void onSelectFriendClicked();

    VLEngine::VLButton* makeHeadButton(const HearInfo& speaker);
    void onClickHeadButton(VLEngine::VLButton* button);
    void copyLine(int copyMark);

    VLEngine::VLWindow* addPanel(int layout, int zOrder);
    void onClickedShow(VLNode* button);
    void onImageSelected(VLNode* button);
    void onClickColor(VLNode* button);
    void pickColor(int digit);
    void onChannelChoiceSetClicked();
    void onDefaultSetClicked();
    void showChannelSet();

    engine::Point homePosition_;  // where the window stands while the keyboard is closed
    std::array<engine::Weak<VLEngine::VLTextBox>, kChannelCount> boxes_;
    engine::Weak<VLNode> insertMenu_;
    stringObj menuLink_;
    std::deque<VLString> recentTargets_;
    VLString privateTarget_;
    enum class LookUp { None, Running, Overtaken } lookUp_ = LookUp::None;
    VLString textUpToCode_;  // what stood in the edit box when a code had been inserted
    std::optional<SentLine> unchecked_;
    int channel_ = kAllChannels;
    bool talksToGameMaster_ = false;
};
