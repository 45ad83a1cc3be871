/*
 * Receives the replies of one message type and sorts them by their sub-command. The hero's skills
 * arrive in parts that are collected in skills_, and the last part opens the skill window with the
 * whole list. An upgrade changes that list in place and reloads the window. Medicine lists go to
 * the node in the role panel, and the other replies go to a tip or to the scripts. The list has to
 * be cleared before each new query, because parts are only ever appended.
 */
#include "Roles/SkillStudyUpgradeProcessor.h"

#include "Core/ScriptCalls.h"
#include "Core/Send.h"
#include "Items/ItemTips.h"
#include "Items/Party.h"
#include "Protocol/SkillCommands.h"
#include "Protocol/WindowTags.h"
#include "Roles/RoleAndBagNode.h"
#include "Roles/RoleMedicationNode.h"
#include "Roles/SkillStudyUpgradeController.h"
#include "ScriptSupport/ControllerFactory.h"
#include "vlengine/VLMessageCenter.h"

using namespace VLEngine;

namespace {

// The default case of processSkill uses this table, so a command that has its own case there
// doesn't belong here.
constexpr ScriptRoute kSkillRoutes[] = {
    {MSG_MAGICS_QUERY, LuaData_MSG_MAGICS_QUERY},
    {MSG_MAGICS_OPEN_USERTALENT, LuaData_MSG_MAGICS_OPEN_USERTALENT},
    {MSG_MAGICS_SEND_TALENTINFO, LuaData_MSG_MAGICS_SEND_TALENTINFO},
    {MSG_MAGICS_STUDY_USERTALENT, LuaData_MSG_MAGICS_STUDY_USERTALENT},
    {MSG_MAGICS_QUERY_TITLE, LuaData_MSG_MAGICS_QUERY_TITLE},
    {MSG_MAGICS_SAVE_TITLE, LuaData_MSG_MAGICS_SAVE_TITLE},
    {MSG_MAGICS_LOGIN_TITLE, LuaData_MSG_MAGICS_LOGIN_TITLE},
    {MSG_MAGICS_SHOW_TITLE, LuaData_MSG_MAGICS_SHOW_TITLE},
    {MSG_MAGICS_CURRENT_TITLE, LuaData_MSG_MAGICS_CURRENT_TITLE},
    {MSG_ARMYGROUP_QUERY_MAGIC, LuaData_SCRIPT_ARMYGROUP_QUERY_MAGIC},
    {MSG_ARMYGROUP_QUERY_MAGIC_END, LuaData_SCRIPT_ARMYGROUP_QUERY_MAGIC_END},
    {MSG_ARMYGROUP_UPDATE_MAGIC, LuaData_SCRIPT_ARMYGROUP_UPDATE_MAGIC},
    {MSG_GENERAL_LEVEL_UP, LuaData_SCRIPT_GENERAL_LEVEL_UP},
    {MSG_HORSE_QUERY_MAGIC, LuaData_SCRIPT_MAGICTYPE_QUERY_MAGIC_HOESE},
    {MSG_HORSE_UPDATE_MAGIC, LuaData_SCRIPT_MAGICTYPE_UPDATE_MAGIC_HOESE},
    {MSG_HORSE_QUERY_MAGIC_END, LuaData_SCRIPT_MAGICTYPE_QUERY_END_MAGIC_HOESE},
};

// processSkill tests the result for null before it uses the window.
SkillStudyUpgradeController* skillWindow() {
    return openController<SkillStudyUpgradeController>(kSkillWindow);
}

// The role panel lies on the first page of the tarot window while that is open, and else in the role window.
void showMedicines(VLDataTransStream& message) {
    VLNode* host = getCurentSceneWindow(kRoleWindow);
    if (VLNode* tarot = getCurentSceneWindow(kTarotWindow)) {
        const auto* pages = findWidget<VLMultiPage>(tarot, "1");
        host = pages ? pages->getPageWithIndex(0) : nullptr;
    }
    // Leads from the host to the role panel and on to the medicine node inside it. When that node
    // isn't there, the list is dropped.
    const VLString path = VLString(RoleAndBagNode::kTag) + "-" + RoleMedicationNode::kTag;
    if (auto* medicines = findWidget<RoleMedicationNode>(host, path.c_str())) medicines->loadToItem(message);
}

void showTitleTip(VLDataTransStream& message) {
    const VLString text = message.readString();
    const VLString name = message.readString();
    // Both strings are read before the check, so a message that is cut short shows no tip.
    if (!message.hasFailed()) showTip(text.c_str(), ("*9" + name).c_str(), 0, 0U);
}

}  // namespace

SkillStudyUpgradeProcessor::SkillStudyUpgradeProcessor() {
    VLMessageCenter::getSingleton()->registCommand(_MSG_MAGICINFO,
                                                   {this, &SkillStudyUpgradeProcessor::processSkill});
}

void SkillStudyUpgradeProcessor::sendSkillRequest() {
    // Without this the new parts would be added to the skills from an earlier query.
    clearData();
    request(makeMessage(MSG_PRACTICE_MAGIC_QUERY, partyIds().front()));
}

void SkillStudyUpgradeProcessor::sendDefaultQuery(unsigned role, unsigned page) {
    // The page travels as a single byte, so it has to be below 256.
    request(makeMessage(MSG_IMMORTALITY_QUERY, role, static_cast<std::uint8_t>(page)));
}

void SkillStudyUpgradeProcessor::processSkill(Stream& message) {
    // Comes before the command is read, so the waiting ends with any reply, even one that can't be
    // read.
    endWaiting();
    switch (const int command = message.readUShort()) {
        case MSG_MAGICS_UPDATA:
            // The list is updated only while the window is open, but the scripts get the reply in
            // either case.
            if (skillWindow()) processStudySkillInfo(message);
            return handToScript(LuaData_MSG_MAGICS_UPDATA, message);
        case MSG_MAGICS_QUERY_END:
            // The closing reply is passed on as the same kind of data as the parts before it. Only
            // then is the script told to load the skills.
            handToScript(LuaData_MSG_MAGICS_QUERY, message);
            callScript("SkillNode1_loadSkillData");
            return;
        case MSG_IMMORTALITY_QUERY:
            return showMedicines(message);
        case MSG_PRACTICE_MAGIC_QUERY:
            return processSkillInfo(message);
        case MSG_PRACTICE_MAGIC_QUERY_END:
            // The last part carries skills too. Parts of 20, 20 and 5 make a list of 45.
            processSkillInfo(message);
            // If the last part can't be read, the window stays closed rather than showing an
            // incomplete list.
            if (message.hasFailed()) return;
            if (ControllerFactory::pushControllerByTag(kSkillWindow) && skillWindow())
                skillWindow()->loadSkill(skills_);
            return;
        case MSG_TITLE_QUERY:
            return showTitleTip(message);
        default:
            return routeToScript(kSkillRoutes, command, message);
    }
}

void SkillStudyUpgradeProcessor::processSkillInfo(Stream& message) {
    const auto list = readRecord<SkillList>(message);
    // Skills of any other role are ignored, so skills_ holds only the hero's.
    if (list && isOwnHero(list->owner))
        skills_.insert(skills_.end(), list->skills.begin(), list->skills.end());
}

// Reads a copy of the message, since the scripts read it too.
void SkillStudyUpgradeProcessor::processStudySkillInfo(Stream message) {
    const auto update = readRecord<SkillUpdate>(message);
    if (!update) return;
    // The upgraded skill takes the place of the old one, so the cards keep their order. With
    // skills 11, 12 and 13, an update of 12 to 112 that lists 13 as not upgradable gives 11, 112
    // and 13, where 13 only loses its mark and 11 stays as it was.
    for (_stSkill_& skill : skills_) {
        const auto other = std::ranges::find(update->others, skill.id, &SkillUpdate::Other::id);
        if (skill.id == update->oldId)
            skill = update->skill;
        else if (other != update->others.end())
            skill.isUpgradable = other->isUpgradable;
    }
    // The window is used without a check here, because processSkill calls this method only while
    // it is open.
    skillWindow()->loadSkill(skills_);
}
