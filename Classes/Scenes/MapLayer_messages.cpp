// The messages that fill the map with players and NPCs, and those about the hero's own state.

#include "Activities/Api.h"
#include "Chat/Api.h"
#include "Core/Requests.h"
#include "Core/SceneFunctions.h"
#include "Core/ScriptCalls.h"
#include "Core/Send.h"
#include "Items/Api.h"
#include "MapObjects/Hero.h"
#include "MapObjects/Npc.h"
#include "Protocol/UserInfoCommands.h"
#include "Protocol/WindowTags.h"
#include "Roles/Api.h"
#include "Scenes/GameScene.h"
#include "Scenes/Login/LoginLogic.h"
#include "Scenes/MapLayer.h"
#include "vlengine/VLMessageCenter.h"

using namespace VLEngine;

namespace {

constexpr int kSignPicturesWindow = 6010;

// Pairs a server command with the id under which the scripts receive it. The table is consulted
// only in the default branch of processUserInfo, so a row for a command that has its own case
// there would have no effect. The two names don't always match, as with USERINFO_OFFLINE and
// LuaData_USERINFO_OFFLINE_PROMPT, so a new row needs both looked up.
constexpr ScriptRoute kUserInfoRoutes[] = {
    {USERINFO_CURRENCY, LuaData_QUERY_CURRENCY_INFO},
    {USERINFO_VIP_INFO, LuaData_USERINFO_VIP_INFO},
    {USERINFO_VIP_DETAIL_INFO, LuaData_USERINFO_VIP_DETAIL_INFO},
    {USERINFO_SPELLEMONEY, LuaData_USERINFO_SPELLEMONEY},
    {USERINFO_OPEN_EVERYDAY, LuaData_USERINFO_OPEN_EVERYDAY},
    {USERINFO_SEND_USERINFO, LuaData_USERINFO_SEND_USERINFO},
    {USERINFO_INTERIM_AWARD, LuaData_USERINFO_INTERIM_AWARD},
    {USERINFO_ENCOURAGE, LuaData_USERINFO_ENCOURAGE},
    {USERINFO_OPEN_CONVOYRING, LuaData_USERINFO_OPEN_CONVOYRING},
    {USERINFO_CONVOYRING_INFO, LuaData_USERINFO_CONVOYRING_INFO},
    {USERINFO_TAKERING_INFO, LuaData_USERINFO_TAKERING_INFO},
    {USERINFO_START_RING, LuaData_USERINFO_START_RING},
    {USERINFO_FRIENDLIST, LuaData_USERINFO_FRIENDLIST},
    {USERINFO_FRIEND_HELP, LuaData_USERINFO_FRIEND_HELP},
    {USERINFO_MEMBER_DEL, LuaData_USERINFO_MEMBER_DEL},
    {USERINFO_MEMBER_CHANGE, LuaData_USERINFO_MEMBER_CHANGE},
    {USERINFO_OPEN_WORLD_EVENT, LuaData_USERINFO_OPEN_WORLD_EVENT},
    {USERINFO_JION_WORLD_EVENT, LuaData_USERINFO_JION_WORLD_EVENT},
    {USERINFO_ELF_GUARD_OPEN, LuaData_USERINFO_ELF_GUARD_OPEN},
    {USERINFO_ELF_GUARD_TRAIN, LuaData_USERINFO_ELF_GUARD_TRAIN},
    {USERINFO_GUIDE_BEGIN, LuaData_USERINFO_GUIDE_BEGIN},
    {USERINFO_FUNCTION_PROMPT, LuaData_USERINFO_FUNCTION_PROMPT},
    {USERINFO_UNLOCK_EFFECT, LuaData_USERINFO_UNLOCK_EFFECT},
    {USERINFO_FIRST_SKILL, LuaData_USERINFO_FIRST_SKILL},
    {USERINFO_REPLACE_SKILL, LuaData_USERINFO_REPLACE_SKILL},
    {USERINFO_ALL_SKILL, LuaData_USERINFO_ALL_SKILL},
    {USERINFO_SHOW_INFO, LuaData_USERINFO_SHOW_INFO},
    {USERINFO_SHOW_END, LuaData_USERINFO_SHOW_END},
    {USERINFO_MAP_OPEN, LuaData_USERINFO_MAP_OPEN},
    {USERINFO_SHOW_ACTIVITY, LuaData_USERINFO_SHOW_ACTIVITY},
    {USERINFO_GUIDE_CLOSE, LuaData_USERINFO_GUIDE_CLOSE},
    {USERINFO_MINIBOSS_FRIENDLIST, LuaData_USERINFO_MINIBOSS_FRIENDLIST},
    {USERINFO_SEVEN_GIFT, LuaData_USERINFO_SEVEN_GIFT},
    {USERINFO_GOODNESS, LuaData_USERINFO_GOODNESS},
    {USERINFO_EVERYAWARD_GIFT, LuaData_USERINFO_EVERYAWARD_GIFT},
    {USERINFO_SPELLEMONEY_OK, LuaData_USERINFO_SPELLEMONEY_OK},
    {USERINFO_SEND_UNLOCK_TIP, LuaData_USERINFO_SEND_UNLOCK_TIP},
    {USERINFO_RMBLIMIT, LuaData_USERINFO_RMBLIMIT},
    {USERINFO_MONEYLIMIT, LuaData_USERINFO_MONEYLIMIT},
    {USERINFO_LIMIT_ACTIVE_GIFT, LuaData_USERINFO_LIMIT_ACTIVE_GIFT},
    {USERINFO_ICON_TIMES, LuaData_USERINFO_ICON_TIMES},
    {USERINFO_SCALE_AWARD, LuaData_USERINFO_SCALE_AWARD},
    {USERINFO_LEVEL_SURPLUS, LuaData_USERINFO_LEVEL_SURPLUS},
    {USERINFO_OFFLINE, LuaData_USERINFO_OFFLINE_PROMPT},
    {USERINFO_CURREMCY3LIMIT, LuaData_USERINFO_CURREMCY3LIMIT},
    {USERINFO_OPERATING_ACTIVITIES, LuaData_USERINFO_OPERATING_ACTIVITIES},
    {USERINFO_OPEN_WORLD_EVENT_END, LuaData_USERINFO_OPEN_WORLD_EVENT_END},
    {USERINFO_UNABLE_CHECK, LuaData_USERINFO_UNABLE_CHECK},
    {USERINFO_SERIOUS_EVENT_BEGIN, LuaData_USERINFO_SERIOUS_EVENT_BEGIN},
    {USERINFO_SERIOUS_EVENT_END, LuaData_USERINFO_SERIOUS_EVENT_END},
    {USERINFO_SHOW_CHG_PRO_WND, LuaData_USERINFO_SHOW_CHG_PRO_WND},
    {USERINFO_CHG_PROFESSION, LuaData_USERINFO_CHG_PROFESSION},
    {USERINFO_FASHIONSHOW, LuaData_USERINFO_USERINFO_FASHIONSHOW},
    {USERINFO_SWORN_EVENT_BEGIN, LuaData_USERINFO_SWORN_EVENT_BEGIN},
    {USERINFO_SWORN_EVENT_END, LuaData_USERINFO_SWORN_EVENT_END},
};

void readAwardFlags(VLDataTransStream& message) {
    std::uint32_t flags = 0;
    if (readFields(message, flags)) Hero::getSingleton()->setdwAwardFlag(flags);
}

// Both fields are read before either is stored, so a message that is cut short can't leave a new
// day beside an old flag.
void readSevenDayGift(VLDataTransStream& message) {
    std::uint8_t day = 0;
    std::uint8_t flag = 0;
    if (!readFields(message, day, flag)) return;
    Hero::getSingleton()->setSevenDayGiftDayIndex(day);
    Hero::getSingleton()->setSevenDayGiftFlag(flag);
}

void readChatPartner(VLDataTransStream& message) {
    // The fields must be read in the order in which they are sent. This one is read only to get
    // past it to the name.
    std::int32_t unused = 0;
    VLString name;
    std::uint32_t id = 0;
    std::uint16_t level = 0;
    if (readFields(message, unused, name, id, level))
        ChatProcessor::getSingleton()->addLookedUpPlayer(id, name, level);
}

}  // namespace

// Binds the handlers to this layer. close() releases them all with unregistCommandForTarget, so a
// command added here needs no clean-up of its own.
void MapLayer::registerMessages() {
    VLMessageCenter& center = *VLMessageCenter::getSingleton();
    center.registCommand(_MSG_NPC_MARKS, {this, &MapLayer::processNpcACT});
    center.registCommand(_MSG_NPCINFO, {this, &MapLayer::processNpcInfo});
    center.registCommand(_MSG_PLAYER, {this, &MapLayer::processPlayer});
    center.registCommand(_MSG_USERINFO, {this, &MapLayer::processUserInfo});
    center.registCommand(_MSG_WALK, {this, &MapLayer::processWalkCmd});
    center.registCommand(_MSG_MAPPORTAL, {this, &MapLayer::processMapPortalCmd});
    center.registCommand(_MSG_USERATTRIB, {this, &MapLayer::processUserAttribPartner});
    for (const MessageId id : {_MSG_SHORTCUT, _MSG_EQUIPPHOTO, _MSG_1623})
        center.registCommand(id, {this, &MapLayer::ignore});
}

void MapLayer::processPlayer(VLDataTransStream& message) {
    const auto info = readRecord<__SRV_PLAYER_INFO__>(message);
    if (!info) return;
    const auto tag = static_cast<int>(info->nID);
    // A player already on the map is updated in place, which keeps one element per id.
    if (Player* known = getPlayer(tag)) return known->updateWithServerInfo(*info);
    // Asked only for newcomers, before their element is made; updates of known players have
    // returned above. A player refused here isn't remembered, so the next message about him is
    // checked afresh. launchMap resets the count behind this when a town loads.
    if (!Hero::getSingleton()->checkHorsesAndWings(info->idHorsePhoto, info->wingsAniId)) return;

    Player* player = Player::newPlayer(*info);
    if (!player) return;
    player->setFlag(RoleTypePlayer);
    addElement(player, tag);
    // The newcomer may exceed the limit of visible players, so the choice of who is shown is made
    // again with the last limit.
    showPlayers();
}

void MapLayer::processNpcInfo(VLDataTransStream& message) {
    const auto info = readRecord<__SRV_NPC_INFO__>(message);
    // Unlike a player, an NPC who is already on the map isn't updated; the repeated record is
    // dropped.
    if (info && !getNpc(static_cast<int>(info->nID))) addNpc(*info);
}

// Doesn't look for an NPC with the same id, so the caller has to, as processNpcInfo does. The flag
// is set before addElement, which files the element by it.
Npc* MapLayer::addNpc(const __SRV_NPC_INFO__& info) {
    Npc* npc = Npc::newNpc(info);
    if (!npc) return nullptr;
    npc->setSelectorOnClicked({this, &MapLayer::onNpcTapped});
    npc->setFlag(RoleTypeNpc);
    addElement(npc, static_cast<int>(info.nID));
    // Shows a mark that came before the NPC. Testing with contains first keeps the lookup by []
    // from creating an entry for an NPC without a mark.
    if (npcMarks_.contains(info.nID)) npc->showMark(npcMarks_[info.nID]);
    return npc;
}

void MapLayer::processNpcACT(VLDataTransStream& message) {
    endWaiting();
    std::vector<NpcMark> marks;
    // The count is one byte, so a message carries at most 255 marks. If the list can't be read in
    // full, no mark changes.
    if (!readFields(message, counted<std::uint8_t>(marks))) return;
    for (const NpcMark& mark : marks) {
        // Stored whether or not the NPC is here, replacing an earlier kind. If kind 2 comes for
        // NPC 500 before his record, getNpc returns null and only the map keeps the 2; addNpc then
        // shows it when he arrives.
        npcMarks_[mark.npc] = mark.kind;
        // The id is converted to a signed tag just as in addNpc, so even an id above 2147483647
        // finds its NPC under the same negative tag.
        if (Npc* npc = getNpc(static_cast<int>(mark.npc))) npc->showMark(mark.kind);
    }
}

void MapLayer::processUserInfo(VLDataTransStream& message) {
    endWaiting();
    // Reading the command moves the stream on to the body, so each handler starts at its own first
    // field and must not read the command again.
    switch (const int command = message.readUShort()) {
        case USERINFO_HERO:
            return processHeroRecord(message);
        case USERINFO_CLOSE_SERVER_LIST:
            return removeWindowCtrlByTag(kServerListWindow);
        case USERINFO_LIFE_DATA:
        case USERINFO_OTHER_LIFE_DATA:
            return showLifeData(message);
        case USERINFO_PACKAGE_OPEN_FLAG:
            return ItemProcessor::getSingleton()->setPackageOpenFlag(&message);
        case USERINFO_UNLOCK:
            return unlocks_->add(message);
        case USERINFO_FORMATION:
            return processFormation(message);
        case USERINFO_DEL_UNLOCK:
            return unlocks_->remove(message);
        case USERINFO_CLOSE_SIGNPICS:
            return removeWindowCtrlByTag(kSignPicturesWindow);
        case USERINFO_RING_BATTLE:
            return showLifeDataEx(message);
        case USERINFO_VIPGIFT_VIEW:
            return readAwardFlags(message);
        case USERINFO_GIFT_REFRESH:
            return readSevenDayGift(message);
        case USERINFO_FINISH_ICON:
            return unlocks_->changeState(message);
        case USERINFO_QUERY_CHAT_USERINFO_BY_NAME:
            return readChatPartner(message);
        case USERINFO_CUT_WILL:
            return ItemProcessor::getSingleton()->setCutWillInfo(&message);
        default:
            // Commands without a case of their own come here. The assistant is offered the message
            // first, then the table decides whether a script gets it.
            offerToAssistant(command, message);
            return routeToScript(kUserInfoRoutes, command, message);
    }
}

// Completes the entry into the game: the interface is shown, the hero takes over his record, and
// the server is told that he enters the map. If the record can't be used, the method stops before
// the last step and no request goes out.
void MapLayer::processHeroRecord(VLDataTransStream& message) {
    if (GameScene* scene = gameScene()) scene->showGameSceneUI();
    const engine::Ref<Hero> hero = Hero::getSingleton();
    if (!hero->updateWithServerInfo(&message)) return;
    // The hero is shared by successive layers, so his one-time set-up is guarded by a flag of his
    // own, while the tag and the tap handler below are set for every record.
    if (!hero->getisInit()) {
        hero->init();
        hero->setisInit(true);
    }
    // The hero outlives this layer, and the next login may be another account's.
    hero->setTag(hero->getID());
    // The handler points to this layer, so it has to be bound again whenever a new layer receives
    // the record.
    hero->setSelectorOnClicked({this, &MapLayer::ignore});

    // With a connection to another server open, the request goes over that one instead of the
    // usual one, never over both.
    if (VLDataTransThread* crossServer = LoginLogic::getSingleton()->getOtherDataThread())
        sendActionPacketEx(actionEnterMap, hero->getID(), 0, 0, 0, 0, crossServer);
    else
        sendActionPacket(actionEnterMap, hero->getID(), 0, 0, 0, 0);
}

void MapLayer::processFormation(VLDataTransStream& message) {
    const auto formation = readRecord<FormationInfo>(message);
    if (!formation) return;
    // Replaces the whole formation; one that can't be read leaves the previous one in force.
    formation_ = *formation;
    // Cleared before the script runs, so that its refresh doesn't find the partners still marked
    // as sorted for the old formation.
    Hero::getSingleton()->setIsSortPartnerData(false);
    callScript("BlowRecruit_refresh");
}

// Looks among the other players first, then compares with the hero. His record is tested before
// his id, so a hero without one matches nothing. Returns null when the id belongs to neither.
Player* MapLayer::playerOrHero(int id) const {
    if (Player* player = getPlayer(id)) return player;
    Hero* hero = Hero::getSingleton();
    return hero->getHeroInfo() && hero->getID() == id ? hero : nullptr;
}

void MapLayer::processUserAttribPartner(VLDataTransStream& message) {
    const auto changes = readRecord<UserAttributes>(message);
    // An unreadable message and an id that isn't on the map both end as null here, and then the
    // items aren't refreshed either.
    Player* target = changes ? playerOrHero(changes->id) : nullptr;
    if (!target) return;
    target->changeAttributes(*changes);
    ItemProcessor::getSingleton()->refresh();
}

void MapLayer::processUserAttriCmd(VLDataTransStream& message) {
    constexpr std::uint32_t kKeepEffects = 33;
    std::uint8_t unused = 0;
    std::int32_t id = 0;
    std::vector<AttributeChange<std::uint32_t>> changes;
    Player* target =
        readFields(message, unused, id, counted<std::int32_t>(changes)) ? playerOrHero(id) : nullptr;
    // Null if the fields couldn't be read in full or the id is unknown, so a partial list is never
    // applied.
    if (!target) return;
    // Other attributes are passed over. From the pairs (7, 1) and (33, 5), only the second has an
    // effect and calls setKeepEfect(5).
    for (const auto& [attribute, value] : changes)
        if (attribute == kKeepEffects) target->setKeepEfect(value);
}
