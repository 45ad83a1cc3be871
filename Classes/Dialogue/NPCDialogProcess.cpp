/*
 * Keeps one dialogue in dialog_ and decides what a tap on it does. A server message fills it in
 * one go in processNpcDialog; a script builds it in steps, with the base info and text first, then
 * the options, then createNpcDlg. A tap comes back through onTaskLinkClicked. For a scripted NPC
 * the option's action runs here, otherwise its answer goes to the server. Closing the window also
 * clears dialog_, so whatever an action needs from it has to be read before that.
 */
#include "Dialogue/NPCDialogProcess.h"

#include "Activities/Api.h"
#include "Core/LuaReCall.h"
#include "Core/ScriptCalls.h"
#include "Core/Send.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "Dialogue/CActQuestMgr.h"
#include "Dialogue/NPCDialogController.h"
#include "MapObjects/Npc.h"
#include "Protocol/DialogRecords.h"
#include "Protocol/GameKinds.h"
#include "Protocol/HeroRecords.h"
#include "Protocol/WindowTags.h"
#include "Scenes/MapFunctions.h"
#include "Scenes/MapLayer.h"
#include "ScriptSupport/ControllerFactory.h"
#include "UI/Icons.h"
#include "VLNavigationController.h"
#include "engine/Director.h"
#include "engine/TextInput.h"
#include "vlengine/VLMessageCenter.h"

#include <algorithm>

using namespace VLEngine;

namespace {

constexpr unsigned kActivityAction = 108;
constexpr int kScriptRefusesDialog = 2;
// Scripts show these over the whole screen, and no dialogue opens meanwhile.
constexpr int kBlockingNodeTags[] = {4426, 8004};
constexpr int kBlockingWindow = 5811;
constexpr unsigned kFirstGuideNpc = 10'000;
constexpr int kFirstNpcGuides[] = {1000, 1002, 1006, 1008};

// What is put in isn't searched again.
void replaceString(std::string& text, std::string_view from, std::string_view to) {
    // The search resumes behind the inserted text. A hero whose name contains "$n" would otherwise
    // keep this loop running forever.
    for (auto at = text.find(from); at != std::string::npos; at = text.find(from, at + to.size()))
        text.replace(at, from.size(), to);
}

// Without a hero, "$n" becomes empty while "$p" stays in the text. "$p" also stays when the
// profession has no key.
VLString withHeroValues(const VLString& text) {
    const __SRV_USER_INFO__* hero = heroInfo();
    std::string result = text.str();
    replaceString(result, "$n", hero ? hero->strName : VLString());
    if (const char* key = hero ? professionKey(hero->ucProfession) : nullptr)
        replaceString(result, "$p", languageText(key));
    return result;
}

bool isScreenTaken() {
    VLNode* ui = runningUINode();
    return isWindControllerExistence(kBlockingWindow) ||
           (ui && std::ranges::any_of(kBlockingNodeTags, [&](int tag) { return ui->getChildByTag(tag); }));
}

}  // namespace

NPCDialogProcess::NPCDialogProcess() {
    VLMessageCenter::getSingleton()->registCommand(_MSG_TASKDIALOG,
                                                   {this, &NPCDialogProcess::processNpcDialog});
}

// At shutdown the message centre may already be gone, hence the test before unregistering.
NPCDialogProcess::~NPCDialogProcess() {
    if (VLMessageCenter::hasSingleton()) VLMessageCenter::getSingleton()->unregistCommandForTarget(this);
}

// Looks the NPC up on the map at each call. Without a map, or when the NPC isn't on it, the
// dialogue counts as the server's.
bool NPCDialogProcess::isScripted() const {
    const Npc* npc = getMapLayer() ? getMapLayer()->getNpc(static_cast<int>(dialog_.npcId)) : nullptr;
    return npc && npc->getNpcType() == kScriptedNpcType;
}

// The first test concerns the dialogue held so far, not the NPC named in the message. A scripted
// dialogue therefore shuts out server messages until it is closed or its data is replaced.
void NPCDialogProcess::processNpcDialog(VLDataTransStream& message) {
    if (isScripted()) return;  // the server must not replace a script's dialogue
    endWaiting();
    const auto received = readRecord<NpcDialogMessage>(message);
    if (!received) return;
    if (received->action == NpcDialogMessage::kClose) return closeNpcDlg();
    if (received->action != NpcDialogMessage::kOpen) return;

    // Assigning the whole struct drops the options of the previous dialogue. Options of a kind
    // other than the two below are skipped, and the action of the others stays 0.
    dialog_ = {.npcId = received->npcId,
               .lookFace = received->lookFace,
               .title = received->title,
               .text = received->text,
               .options = {}};
    for (const NpcDialogOption& option : received->options) {
        if (option.kind != NpcDialogOption::kShown && option.kind != NpcDialogOption::kHidden) continue;
        const int kind =
            option.kind == NpcDialogOption::kShown ? NpcDialogElement::kShown : NpcDialogElement::kHidden;
        dialog_.options.push_back(
            {.kind = kind, .text = option.text, .first = option.answer, .second = option.value});
    }
    createNpcDlg();
}

void NPCDialogProcess::addNpcBaseInfo(unsigned npcId, int lookFace, const VLString& title) {
    dialog_.npcId = npcId;
    dialog_.lookFace = lookFace;
    dialog_.title = title;
}

// Has to come before addNpcDlgData, since options added earlier are lost here.
void NPCDialogProcess::addNpcDlgText(const VLString& text) {
    dialog_.text = withHeroValues(text);
    dialog_.options.clear();
}

void NPCDialogProcess::addNpcDlgData(int kind, const VLString& text, unsigned action, unsigned first,
                                     unsigned second, unsigned third) {
    dialog_.options.push_back({kind, withHeroValues(text), action, first, second, third});
}

// The index drops only at shown options, because the first half of the condition skips hidden ones
// before the decrement. With shown, hidden, shown, index 1 falls to 0 at the first and matches the
// third. A negative index matches nothing.
bool NPCDialogProcess::getNpcDlgElementInfo(int index, NpcDialogElement& option) const {
    for (const NpcDialogElement& candidate : dialog_.options) {
        if (candidate.kind != NpcDialogElement::kShown || index-- != 0) continue;
        option = candidate;
        return true;
    }
    return false;
}

void NPCDialogProcess::createNpcDlg() {
    // When opening is refused, the data stays in dialog_, and a later call can still show it.
    if (callScript("Globalfunction_IsCreateNpcDlg") == kScriptRefusesDialog || isScreenTaken()) return;
    if (auto* window = openController<NPCDialogController>(kNpcDialogWindow)) return window->setDialogInfo();
    engine::director()->textInput().end();  // The hero may arrive while the player writes in the chat.
    ControllerFactory::pushControllerByTag(kNpcDialogWindow);
}

// A window on top is popped, one further down is taken out of the stack. The data goes last, so
// scripts that run during closing can still ask for the NPC.
void NPCDialogProcess::closeNpcDlg() {
    const engine::Ref<NPCDialogProcess> alive(this);  // closing runs a script
    VLNavigationController* windows = getCurentSceneNavigationController();
    if (const VLWindowController* top = windows ? windows->topWindowController() : nullptr) {
        if (top->getTag() == kNpcDialogWindow)
            windows->popWindowController();
        else
            windows->removeWindowControllerByTag(kNpcDialogWindow);
    }
    removeData();
}

void NPCDialogProcess::onTaskLinkClicked(VLNode* row) {
    // Filled with a copy, because acting on the option may close the dialogue and clear the list
    // it came from.
    NpcDialogElement option;
    if (!getMapLayer() || !row || !getNpcDlgElementInfo(row->getTag() - kFirstRowTag, option)) return;
    const engine::Ref<NPCDialogProcess> alive(
        this);  // a script may purge the quest manager, and this with it
    if (isScripted())
        runOption(option);
    else
        answerServer(option.first);
}

// Requests that need the NPC's id are sent before closeNpcDlg, which resets the id to 0. Viewing a
// quest is the action that leaves the window open for the next text.
void NPCDialogProcess::runOption(const NpcDialogElement& option) {
    switch (option.action) {
        case NPCDLG_FUN_CLOSE:
            return closeNpcDlg();
        case NPCDLG_FUN_QUEST_REC:
            CActQuestMgr::SendRecQuestReq(option.first, dialog_.npcId);
            return closeNpcDlg();
        case NPCDLG_FUN_QUEST_RET:
            // Closes only if no further quest is waiting at this NPC. The question has to be asked
            // while the NPC's id is still known.
            if (isEnableClose()) closeNpcDlg();
            return CActQuestMgr::SendRetQuestReq(option.first);
        case NPCDLG_FUN_QUEST_VIEW:
            return CActQuestMgr::getSingleton()->QuestDetailShow(option.first,
                                                                 static_cast<unsigned char>(option.second));
        case NPCDLG_FUN_QUEST_FIND:
            CActQuestMgr::SendAutoFindRoadReq(option.first);
            return closeNpcDlg();
        case kActivityAction: {
            // The script takes its arguments from the mailbox, so they are put there before the
            // call. The NPC's id is part of the function name: NPC 123 calls
            // NormalNpc_Activity_123.
            LuaReCall* mailbox = LuaReCall::getSingleton();
            mailbox->setuID(option.first);
            mailbox->setnID(static_cast<int>(option.second));
            mailbox->setText(VLString(option.third).c_str());
            callScript((VLString("NormalNpc_Activity_") + dialog_.npcId).c_str());
            return closeNpcDlg();
        }
        default:
            return;
    }
}

// The dialogue stays open until the server replies. Answer 0 closes it without asking the server.
void NPCDialogProcess::answerServer(unsigned answer) {
    if (answer == 0) return closeNpcDlg();
    request(makeMessage(_MSG_TASKDIALOG, NpcDialogAnswer{.answer = static_cast<std::uint8_t>(answer)}));
    if (answer == 1 && dialog_.npcId == kFirstGuideNpc) advanceGuide();
}

// Counts from 0 to 2 and then does nothing more. Each of the two steps clears the restart flags of
// the first NPC's guides and removes the guide window.
void NPCDialogProcess::advanceGuide() {
    if (guideFlag_ != 0 && guideFlag_ != 1) return;
    ++guideFlag_;
    for (const int guide : kFirstNpcGuides) setGuideRestartFlag(guide, false);
    removeGuideWnd();
}

bool NPCDialogProcess::isEnableClose() const {
    return CActQuestMgr::getSingleton()->endsTalkWithHandIn(dialog_.npcId);
}
