/*
 * Packs ids, names and numbers into messages for the game server. Actions and item commands also
 * show the waiting indicator, the item ones through request(), while the others go out through
 * send() alone and leave the player free to continue. Which values a message carries, and in which
 * order, is decided here and can differ from the order of the parameters.
 */
#include "Core/Requests.h"

#include "Core/Send.h"
#include "Protocol/ItemActions.h"
#include "Protocol/SkillCommands.h"
#include "Protocol/SocialCommands.h"
#include "Protocol/UserInfoCommands.h"
#include "engine/Log.h"
#include "vlengine/VLDataTransThread.h"

using namespace VLEngine;

void sendActionPacket(short action, int id, short x, short y, short direction, int data) {
    sendActionPacketEx(action, id, x, y, direction, data, VLDataTransThread::getSingleton());
}

void sendActionPacketEx(short action, int id, short x, short y, short direction, int data,
                        VLDataTransThread* connection) {
    // Returning here also keeps the waiting indicator from appearing for a message that was never
    // handed over.
    if (!connection) return;
    // The action code comes first among the parameters but last in the message.
    connection->transData(makeMessage(_MSG_ACTION, 0, id, x, y, direction, data, action));
    VLActivityIndicator::getSingleton()->show();
}

void sendItemCmdPacket(short action, int firstId, int secondId, unsigned char position, short firstShort,
                       short secondShort, int value) {
    const auto command = static_cast<ItemAction>(action);
    // Each group of actions has its own set of fields. ITEMACT_DROP, for example, carries firstId
    // alone, and the other arguments are ignored.
    switch (command) {
        case ITEMACT_TIDYUP:
            return request(makeMessage(command));
        case ITEMACT_DROP:
        case ITEMACT_IDENT_MAGIC_OPEN:
        case ITEMACT_MADE_IDENTBOOK_OPEN:
            return request(makeMessage(command, firstId));
        case ITEMACT_EQUIP:
        case ITEMACT_UNEQUIP:
            return request(makeMessage(command, firstId, position, firstShort));
        case ITEMACT_QUERYMONEYSAVED:
        case ITEMACT_SAVEMONEY:
        case ITEMACT_DRAWMONEY:
        case ITEMACT_ExtendStorage:
        case ITEMACT_MADE_IDENTBOOK:
            return request(makeMessage(command, firstId, secondId));
        case ITEMACT_MOVE:
            // secondShort goes before firstShort here, as in the default case; swapping them
            // changes what each field holds.
            return request(makeMessage(command, firstId, secondId, position, secondShort, firstShort));
        case ITEMACT_SAVEITEM:
        case ITEMACT_DRAWITEM:
            return request(makeMessage(command, firstId, secondId, value, secondShort));
        // An action without a case of its own sends all the values.
        default:
            return request(makeMessage(command, firstId, secondId, position, secondShort, firstShort, value));
    }
}

void gaddBlackFriend(unsigned int playerId, const char* name) {
    if (name) send(makeMessage(FriendCommand::AddToBlackList, playerId, VLString(name)));
}

void gsendFlowerTo(unsigned int playerId) {
    send(makeMessage(FlowerCommand::Send, playerId));
}

void gPartnerMsg(int first, int second) {
    // The two numbers go out in reverse order.
    send(makeMessage(PlayerQuery::Partner, second, first));
}

void gLookItemWithItemId(unsigned int itemId) {
    send(makeMessage(MSG_ITEMINFO_QUERY, itemId));
}

void gLookItemWithItemType(unsigned int itemType) {
    send(makeMessage(MSG_ITEMTYPEINFO_QUERY, itemType));
}

void gTitleMsg(int titleId) {
    send(makeMessage(MSG_TITLE_QUERY, titleId));
}

void gAchievementMsg(int achievementId) {
    send(makeMessage(AchievementCommand::Query, achievementId));
}

void sendDeviceTokenToGameServer(unsigned int accountId, const VLString& token, const VLString& deviceId,
                                 const VLString& channelId) {
    send(makeMessage(USERINFO_DEVICE_TOKEN, accountId, token, deviceId, channelId));
    // Asterisks stand in for the token in the log. Account ids above 2,147,483,647 show as
    // negative numbers because of the cast.
    engine::log("sendDeviceTokenToGameServer accountID=%d  deviceToken=%s  mac=%s  fenbaoID=%s",
                static_cast<int>(accountId), "***", deviceId.c_str(), channelId.c_str());
}
