/*
 * Lists the shown channel's speakers as buttons, and offers a menu on a speaker's name.
 * addHeadButton rebuilds the list from the cache; each button carries a stringObj with the
 * speaker's name and kind, which onClickHeadButton reads back. A click then either makes the
 * speaker the target of private lines or opens the menu. addChatContentMenu keeps the link in
 * menuLink_, and onStringListSelected takes the name, kind and copy mark from there once an entry
 * is picked, so the link has to be stored before the menu can answer.
 */
#include "Chat/Api.h"
#include "Chat/ChatController.h"
#include "Core/Requests.h"
#include "Core/ScriptCalls.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "MapObjects/Hero.h"
#include "ScriptSupport/ScriptContent.h"
#include "UI/Build.h"
#include "UI/Icons.h"
#include "UI/Messages.h"
#include "UI/Palette.h"
#include "VLButton.h"
#include "VLImage.h"
#include "VLLabel.h"

using namespace VLEngine;

namespace {

constexpr const char* kContactPanel = "23";
constexpr const char* kContactList = "23-1";
// Has to match the last part of kContactList: addHeadButton finds its list again by that path, and
// would otherwise add another one at each call.
constexpr int kContactListTag = 1;
constexpr float kListWidth = 110;
constexpr float kRowHeight = 46;
constexpr const char* kContactImage = "img/new00002.png";
constexpr const char* kChosenContactImage = "img/new00003.png";
constexpr const char* kCopyKey = "str0057";

// An entry of the name menu. It is refused for speakers of another server.
struct PlayerAction {
    const char* titleKey;
    const char* refusalKey;
    void (*run)(const char* name);
};

// The order here is the order in the menu. The same rows serve to find the chosen entry again in
// onStringListSelected, so a new action needs only a new row.
constexpr PlayerAction kPlayerActions[] = {
    {"str0053", "str9598", gTalkTo},
    {"str0250", "str9596", [](const char* name) { gluaLookOtherPlayerInfo(0, name); }},
    {"str0251", "str9597", [](const char* name) { gaddFriend(0, name); }},
    {"str0062", "str9599", [](const char* name) { gaddBlackFriend(0, name); }}};

// Menu entries that let the player pick something to insert, with the scripts that offer the choice.
constexpr std::pair<const char*, const char*> kScriptPickers[] = {{"str0083", "showDisplayAchievementWnd"},
                                                                  {"str5096", "showDisplayPartnerWnd"},
                                                                  {"str0087", "showDisplayTitleWnd"}};

// Scripts can attach any bytes to a button, so the name may lack its end.
VLString nameIn(const stringObj& link) {
    // Without a zero byte find returns npos, which substr cuts to the array's size, so no read
    // goes past szText.
    const std::string_view bytes(link.szText, sizeof link.szText);
    return bytes.substr(0, bytes.find('\0'));
}

// Makes the list empty, and as high as the channel's buttons below it allow.
void resetContactList(VLListBox& list, const VLNode& panel, int channel) {
    constexpr float kTop = 237;
    // The top edge stays at 237 for every channel, and only the bottom edge moves: in the world
    // channel the list is 110 high and stands at 237 - 110 = 127.
    const float height = channel == kWorldChannel ? 110 : channel == kPrivateChannel ? 137 : 207;
    list.removeAllItems();
    VLListBoxInitWithWidthHeight(&list, static_cast<int>(kListWidth), static_cast<int>(height));
    list.setAnchorPoint(kLowerMiddle);
    list.setPosition(panel.getContentSize().width / 2, (kTop - height) * uiScale().y);
}

void showAsChosen(VLButton& contact, bool chosen) {
    contact.setBackgroundImage(uiImagePath(chosen ? kChosenContactImage : kContactImage));
    contact.setSelectedImage(uiImagePath(kChosenContactImage));
}

void addFace(VLButton& contact, unsigned id) {
    constexpr float kScale = 0.66F;
    VLImage* face = getFaceImg(id);
    if (!face) return;
    face->setScale(kScale);
    face->setAnchorPoint(kCenterAnchor);
    setNodeContentSize(face, {36, 36});
    face->setPosition(contact.getContentSize().middle() * kScale);
    contact.addChild(face);
}

}  // namespace

void ChatController::addHeadButton() {
    VLNode* panel = find(kContactPanel);
    if (!panel) return;
    auto* list = find<VLListBox>(kContactList);
    if (!list) {
        list = VLListBox::boxWithWidthHeight(0, 0);
        panel->addChild(list, 0, kContactListTag);
    }
    resetContactList(*list, *panel, channel_);
    for (const HearInfo& speaker : chatCache().speakers(channel_)) list->addItem(makeHeadButton(speaker));
    // The list is new, so it starts at its end instead of gliding there.
    const float hidden = list->getContentSize().height - static_cast<float>(list->getHeight());
    // Scrolls by what doesn't fit, and by nothing when all fits. At scale 1 a content of 230 in a
    // list 110 high hides 120, and five rows make 5 * 46 = 230, so the offset is 120.
    const float end = kRowHeight * uiScale().y * static_cast<float>(list->itemCount());
    list->setOffset({0, std::min(end, std::max(hidden, 0.0F))}, false);
}

VLButton* ChatController::makeHeadButton(const HearInfo& speaker) {
    VLButton* contact = VLButton::button(EnumBtnTypeForm);
    showAsChosen(*contact, speaker.name == privateTarget_);
    stringObj link;
    link.setText(speaker.name);
    link.nKind = speaker.type;
    setScriptRecord(*contact, link);
    contact->setSelectorOnButtonClicked({this, &ChatController::onClickHeadButton});

    addFace(*contact, speaker.id);
    const float x = getNodeContentSize(contact).width + 3;
    const engine::Color color = Hero::getSingleton()->getNameColor(speaker.level);
    if (VLLabel* name =
            addLabel(contact, speaker.name.c_str(), 12, {.position = {x, 25}, .anchor = kLowerLeft}, color))
        name->setStrokeWithColor(Palette::black());
    addLabel(contact, (VLString("Lv.") + speaker.level).c_str(), 15,
             {.position = {x, 5}, .anchor = kLowerLeft}, color);
    return contact;
}

void ChatController::onClickHeadButton(VLButton* button) {
    auto link = scriptRecord<stringObj>(*button);
    if (!link) return;
    const VLString name = nameIn(*link);
    // The line to copy is looked up at the click, as the speaker may have said more since the
    // button was made.
    link->nMark = chatCache().getMsgIndexWithSpeaker(name);
    // In the private channel the first click on somebody else picks him as the target, and only
    // the next one opens his menu.
    if (channel_ != kPrivateChannel || name == privateTarget_ || name == ownName())
        return addChatContentMenu(*link);

    chooseTarget(name);
    const auto* list = find<VLListBox>(kContactList);
    for (int i = 0; list && i < list->getItems()->count(); ++i)
        if (auto* contact = list->getItems()->at<VLButton>(i)) showAsChosen(*contact, contact == button);
}

void ChatController::addChatContentMenu(const stringObj& link) {
    menuLink_ = link;
    const VLString name = nameIn(link);
    std::vector<VLString> entries{languageText(kCopyKey)};
    // The player himself and the name under str2063 get the copy entry alone.
    if (name != ownName() && name != languageText("str2063"))
        for (const PlayerAction& action : kPlayerActions) entries.emplace_back(languageText(action.titleKey));
    menuList* menu = menuList::newStringList();
    if (!menu) return;
    menu->setDelegate(this);
    menu->createMenu(entries, 2, name.c_str(), EnumBtnTypeForm);
}

void ChatController::onStringListSelected(menuList* menu, int index, const char* text) {
    // Entries are told apart by their shown text and not by the index, so their order in the menu
    // may change freely.
    const auto isChosen = [chosen = VLString(text)](const char* key) { return chosen == languageText(key); };
    if (isChosen("str0066")) return openBagPicker();
    for (const auto& [key, script] : kScriptPickers) {
        if (!isChosen(key)) continue;
        callScript(script);
        return;
    }
    for (const PlayerAction& action : kPlayerActions) {
        if (!isChosen(action.titleKey)) continue;
        if (menuLink_.nKind == TALK_CROSS_SERVER_HORN) return showMessage(languageText(action.refusalKey));
        return action.run(nameIn(menuLink_).c_str());
    }
    if (isChosen(kCopyKey)) copyLine(menuLink_.nMark);
}

// Appends what follows the speaker's name to the edit box.
void ChatController::copyLine(int copyMark) {
    const VLString line = chatCache().getMsgWithIndex(copyMark);
    const VLString colon = languageText("colon");
    // With ":" as the colon text, "Ann:hi" has it at 3, and "hi" from 4 on is appended. A line
    // without it is appended whole.
    const int position = line.find(colon);
    setEditText(getEditText() +
                (position == VLString::kNotFound ? line : line.substr(position + colon.length())));
}
