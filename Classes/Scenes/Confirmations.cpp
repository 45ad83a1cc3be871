/*
 * Takes yes-or-no questions from the server, puts them to the player and sends back the replies. A
 * record goes either to park(), which keeps it in parked_ behind a button, or to ask(), which
 * queues it in asked_ for a window. A click on a button moves its question from the first list to
 * the second. askNext() opens the windows and runs on a timer until the queue is empty;
 * onConfirmationReturn() takes the answered question out, replies, and withdraws the parked ones
 * that the answer settles.
 */
#include "Scenes/Confirmations.h"

#include "Chat/Api.h"
#include "Core/SceneFunctions.h"
#include "Core/Send.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Protocol/MapSet.h"
#include "Scenes/GameCommonMsgRecive.h"
#include "Scenes/MainInterface.h"
#include "Scenes/MapFunctions.h"
#include "UI/Build.h"
#include "UI/Messages.h"
#include "engine/Director.h"

using namespace VLEngine;

namespace {

using Question = __stTwiceAffirm_Type;

constexpr int kStripTag = 5928;
constexpr int kFirstButtonTag = 100;
constexpr std::size_t kMaxButtons = 6;
constexpr float kButtonGap = 10;  // design units
constexpr const char* kButtonImage = "img/new00641.png";
constexpr float kRetrySeconds = 0.2F;

// Parked questions with this sub-command are all withdrawn when the player says no to anything.
constexpr std::int16_t kWithdrawnByNo = 101;

// The text and the button number don't count, so two questions that differ only in their wording
// are the same one.
bool isEqualStTwiceAffirm(const Question& a, const Question& b) {
    return a.sMsgID == b.sMsgID && a.sSubCmd == b.sSubCmd && a.cAnswer == b.cAnswer &&
           a.vecParam == b.vecParam;
}

void sendAnswer(const Question& question, int answer) {
    // The reply repeats the question's message ID, sub-command and parameters, in the order they
    // came; only the answer is new.
    VLDataTransStream message = makeMessage(static_cast<MessageId>(question.sMsgID), question.sSubCmd,
                                            static_cast<std::uint8_t>(answer));
    for (const std::int32_t parameter : question.vecParam) message.writeInt(parameter);
    send(message);
}

// A question's answer code holds both replies: its last digit means yes, and its tens mean no.
void sendSureData(const Question& question) {
    sendAnswer(question, question.cAnswer % 10);
}

// The server doesn't want to hear a no to a code without tens.
void sendReturnData(const Question& question) {
    // Code 21 sends 20 for no, and a code of 1 sends nothing. Code 111 would give 110 by that
    // rule, but its no is 112.
    constexpr int kCodeWithOwnNo = 111;
    if (question.cAnswer == kCodeWithOwnNo)
        sendAnswer(question, kCodeWithOwnNo + 1);
    else if (question.cAnswer >= 10)
        sendAnswer(question, question.cAnswer / 10 * 10);
}

}  // namespace

void Confirmations::processConfirmMsg(VLDataTransStream& message) {
    // This comes before the read, so the waiting also ends when the record can't be read.
    endWaiting();
    const auto question = readRecord<Question>(message);
    if (!question) return;
    if (question->ucParkAsButton == 1)
        park(*question);
    else
        ask(*question);
}

void Confirmations::park(Question question) {
    if (std::ranges::any_of(parked_, std::bind_front(isEqualStTwiceAffirm, question))) return;
    // Counting on from the last number, not from the size, keeps the tags unique: with 100, 101
    // and 102 parked and 101 gone, the next is 103, while the size would lead to 102 again.
    question.nID = parked_.empty() ? kFirstButtonTag : parked_.back().nID + 1;
    if (question.sSubCmd == kWithdrawnByNo) question.strText += languageText("stryj001");
    parked_.push_back(question);
    showMainScreenMailer();
}

VLNode* Confirmations::getMainBtnNode() {
    MainInterface* screen = mainInterface();
    if (!screen) return nullptr;
    if (VLNode* strip = screen->getChildByTag(kStripTag)) return strip;

    VLNode* strip = VLNode::node();
    strip->setContentSize({});
    addWidget(screen, strip,
              {.position = {screenSize().width / 2, screenSize().height / 4 + 50}, .tag = kStripTag});
    return strip;
}

void Confirmations::showMainScreenMailer() {
    // With eight questions parked, the last two get no button until earlier ones are gone, and the
    // chat is told 6.
    const std::size_t count = std::min(parked_.size(), kMaxButtons);
    if (VLNode* strip = getMainBtnNode()) {
        strip->removeAllChildrenWithCleanup(true);
        // addMainBtn() takes the strip's width as the place for the next button, so the width has
        // to start from zero again.
        strip->setContentSize({});
        if (!GameCommonMsgRecive::getSingleton()->getIsPvpTribeWarMap())
            for (std::size_t i = 0; i < count; ++i) addMainBtn(*strip, parked_[i]);
    }
    ChatProcessor::getSingleton()->showPromptInfo(static_cast<int>(count));
}

void Confirmations::addMainBtn(VLNode& strip, const Question& question) {
    VLButton* button = addButton(&strip, kButtonImage, {this, &Confirmations::onClickedConfirmationBox},
                                 {.anchor = kLowerLeft, .tag = question.nID});
    if (!button) return;
    // The strip's width is the running offset. Two buttons of width 40 with a scaled gap of 10
    // start at 0 and 50, and leave a width of 100.
    const float left = strip.getContentSize().width;
    const engine::Size size = button->getContentSize();
    button->setPosition(left, 0);
    strip.setContentSize({left + size.width + kButtonGap * uiScale().x, size.height});
}

void Confirmations::onClickedConfirmationBox(VLNode* button) {
    const auto found = std::ranges::find(parked_, button->getTag(), &Question::nID);
    if (found == parked_.end()) return;
    // ask() reads the question through a reference into parked_ and copies it, so the erase has to
    // come afterwards.
    ask(*found);
    parked_.erase(found);
    showMainScreenMailer();
}

void Confirmations::ask(const Question& question) {
    if (std::ranges::none_of(asked_, std::bind_front(isEqualStTwiceAffirm, question), &Asked::question))
        asked_.push_back({question, isOn(kTownMaps), {}});
    askNext();
}

std::deque<Confirmations::Asked>::iterator Confirmations::findAsked(const VLNode* window) {
    return std::ranges::find_if(asked_, [&](const Asked& asked) { return asked.window.get() == window; });
}

// The screen has room for one question, and that may be one of a script. So the next one keeps trying.
void Confirmations::askNext() {
    engine::Scheduler& scheduler = engine::director()->scheduler();
    // A question from town waits until the player is in town again; one from a battle may show
    // anywhere. The window is held weakly, so an entry whose window has gone counts as waiting
    // once more.
    const auto next = std::ranges::find_if(
        asked_, [](const Asked& asked) { return !asked.window && (!asked.isOfTown || isOn(kTownMaps)); });
    if (next != asked_.end())
        next->window = showConfirmationWindow(next->question.strText.c_str(), WIN_YES_NO,
                                              {this, &Confirmations::onConfirmationReturn});
    // An entry stays in the queue while its window is open, so the timer keeps running too. The
    // run after the last answer finds the queue empty and stops it.
    if (asked_.empty())
        scheduler.unscheduleAll(this);
    else
        scheduler.schedule({this, &Confirmations::askNext}, kRetrySeconds);
}

void Confirmations::onConfirmationReturn(VLNode* window) {
    const auto asked = findAsked(window);
    if (asked == asked_.end()) return;
    const int answer = window->getTag();
    // A question that ends with its battle counts as a no. Others are asked again, such as one that ends with
    // the login scene.
    if (answer == MessageWindow::kNoAnswer && (asked->isOfTown || !isInGame())) {
        // Without a window the entry is waiting again, and the timer brings it back when its map
        // allows.
        asked->window = nullptr;
        return;
    }
    // A copy, because the erase destroys the entry while the reply and the check of the parked
    // questions still need it.
    const Question question = asked->question;
    asked_.erase(asked);

    if (answer == MessageWindow::kYes)
        sendSureData(question);
    else
        sendReturnData(question);

    // Any answer that gets this far removes an equal parked question. Only a real no, not a window
    // that closed without an answer, also removes those with sub-command 101.
    const auto isSettled = [&](const Question& parked) {
        return isEqualStTwiceAffirm(parked, question) ||
               (answer == MessageWindow::kNo && parked.sSubCmd == kWithdrawnByNo);
    };
    if (std::erase_if(parked_, isSettled) > 0) showMainScreenMailer();
}
