/*
 * Edits the text of the chat line and turns the finished text into mark-up. Pickers add short
 * codes through insertCode, or placeholders through insertOtherData, which queues the matching
 * mark-up in the cache; parseEditText replaces both when the line is sent. Typed text passes
 * through onEditInsertText, which cleans it and keeps digits apart from a code just inserted. The
 * window moves up from homePosition_ while the keyboard is open and returns there afterwards.
 */
#include "Chat/ChatController.h"
#include "Core/FormatText.h"
#include "Core/LuaReCall.h"
#include "Core/ScriptCalls.h"
#include "Core/Send.h"
#include "Core/TextFunctions.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Items/BagNode.h"
#include "Items/Item.h"
#include "Items/ItemProcessor.h"
#include "Protocol/GameKinds.h"
#include "UI/Icons.h"
#include "engine/Actions.h"

using namespace VLEngine;

namespace {

constexpr float kKeyboardSlideSeconds = 0.2F;
constexpr float kKeyboardHeight = 200;  // design units

// An icon that asks for the item's details, and its name in the colour of its quality.
std::string itemMarkUp(int place) {
    const Item* item = ItemProcessor::getSingleton()->getItemByPlace(place);
    if (!item) return {};
    const auto id = static_cast<unsigned>(item->getID());
    const auto type = static_cast<unsigned>(item->getIdType());
    return (formatText("#(0,1032001,%u,%u)", id, type) + ChatController::colorStr(type) + item->getName())
        .str();
}

std::string scriptMarkUp(const char* function, std::string_view digits) {
    // LuaReCall carries the digits to the script and the script's answer back, so these three
    // steps must stay in this order.
    LuaReCall::getSingleton()->setText(std::string(digits).c_str());
    callScript(function);
    return LuaReCall::getSingleton()->getszText();
}

std::deque<std::string>* queueFor(const VLString& placeholder) {
    LinkQueues& links = chatCache().links;
    if (placeholder == languageText("str0086")) return &links.skills;
    if (placeholder == languageText("str0082")) return &links.tasks;
    if (placeholder == "[title]") return &links.titles;
    if (placeholder == languageText("str0083")) return &links.achievements;
    return nullptr;
}

}  // namespace

VLString ChatController::parseEditText(const VLString& colorMark, const char* text,
                                       UnknownCodes unknownCodes) {
    // The reference holds the cache while its queues are in use, as a code can run a script in the
    // meantime.
    const engine::Ref<ChatDataCache> cache = ChatDataCache::getSingleton();
    return expandInputCodes(VLString(text), colorMark, {.item = itemMarkUp, .script = scriptMarkUp},
                            cache->links, unknownCodes);
}

VLString ChatController::colorStr(long itemType) {
    return VLString("*") + qualityColorNumber(itemType);
}

VLString ChatController::getEditText() const {
    return edit() ? edit()->getContentText() : "";
}

void ChatController::setEditText(const VLString& text) {
    if (edit()) edit()->setContentText(text.c_str());
}

void ChatController::insertOtherData(const VLString& placeholder, const VLString& markUp) {
    if (!edit() || placeholder.isEmpty()) return;
    setEditText(getEditText() + placeholder);
    // Queued in the order of insertion. A placeholder without a queue stays in the text, but its
    // mark-up is dropped.
    if (auto* queue = queueFor(placeholder); queue && !markUp.isEmpty()) queue->push_back(markUp.str());
}

void ChatController::insertCode(char letter, int number) {
    const VLString code = letter + std::to_string(number);
    if (edit()) edit()->insertText(code.c_str(), code.length());
    textUpToCode_ = getEditText();
}

bool ChatController::onEditInsertText(VLEdit* field, const char* text, int length) {
    const VLString typed = text;
    const int returnKey = typed.find("\n");
    const VLString words = removeLegitimacyStr(typed.substr(0, returnKey).c_str());
    // A digit right after an inserted code would change its number.
    const VLString before = getEditText();
    // Forgets the old code with the old line. Otherwise typing "b1" by hand after such a code was
    // sent would part a following 2 from it.
    if (before.isEmpty()) textUpToCode_ = {};
    const bool wouldJoinCode =
        !before.isEmpty() && before == textUpToCode_ && words[0] >= '0' && words[0] <= '9';
    // After an inserted "b1" a typed 2 gives "b1 2" and not "b12", which would be another code.
    setEditText(before + (wouldJoinCode ? " " : "") + words);
    if (field && returnKey != VLString::kNotFound) field->detachWithIME();
    return true;  // the edit box must not insert the uncleaned text as well
}

// Slides the window up until the edit box stands above the keyboard.
void ChatController::onEditBeginInput(VLEdit* field) {
    float heightInWindow = 0;
    for (const engine::Node* node = field; node && node != getWindow(); node = node->getParent())
        heightInWindow += node->getPosition().y - node->getAnchorPoint().y * node->getContentSize().height;
    // The raise is counted from homePosition_, so it doesn't add up when the keyboard opens twice.
    // With the edit box's lower edge at 12 and scale 1 the window goes up by 200 - 12 = 188.
    const engine::Point raise{0, kKeyboardHeight * uiScale().y - heightInWindow};
    getWindow()->runAction(engine::moveTo(kKeyboardSlideSeconds, homePosition_ + raise));
}

void ChatController::onEditEndInput(VLEdit* field) {
    getWindow()->runAction(engine::moveTo(kKeyboardSlideSeconds, homePosition_));
}

// Closes the keyboard, which keeps the upper half of the window off the screen.
void ChatController::onWindowTouched() {
    if (edit() && edit()->getIsInputing()) edit()->detachWithIME();
}

void ChatController::openBagPicker() {
    VLActivityIndicator::getSingleton()->show();
    BagNode* bag = ItemProcessor::getSingleton()->showTempBag(0, kTypeChatShow);
    if (!bag) return;
    bag->setReturnSelector({this, &ChatController::onClickTempBag});
    endWaiting();
}

// The bag's tag is the place of the chosen item.
void ChatController::onClickTempBag(VLNode* bag) {
    // The code holds only the place; itemMarkUp looks for the item there when the line is
    // expanded, and yields nothing if the place is empty by then.
    insertCode('a', bag->getTag());
}
