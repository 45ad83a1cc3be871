#pragma once

#include "vlengine/VLString.h"

namespace VLEngine {
class VLDataTransThread;
}

// Short requests to the game server, for windows and scripts.

// Sends an ActionCode and shows the waiting indicator.
void sendActionPacket(short action, int id, short x, short y, short direction, int data);
// Does the same on another connection than the main one.
void sendActionPacketEx(short action, int id, short x, short y, short direction, int data,
                        VLEngine::VLDataTransThread* connection);
// Sends an ItemAction with those of the values that it takes, and shows the waiting indicator.
void sendItemCmdPacket(short action, int firstId, int secondId, unsigned char position, short firstShort,
                       short secondShort, int value);

// Other players. A null name sends nothing, and a hero who isn't far enough yet gets a message instead.
void gluaLookOtherPlayerInfo(unsigned int playerId, const char* name);
void gaddFriend(unsigned int playerId, const char* name);
void gaddBlackFriend(unsigned int playerId, const char* name);
void gsendFlowerTo(unsigned int playerId);

// Each asks for the description of something that a link in a text names.
void gPartnerMsg(int first, int second);
void gLookItemWithItemId(unsigned int itemId);
void gLookItemWithItemType(unsigned int itemType);
void gTitleMsg(int titleId);
void gAchievementMsg(int achievementId);

// Tells the server where push notifications reach this device.
void sendDeviceTokenToGameServer(unsigned int accountId, const VLEngine::VLString& token,
                                 const VLEngine::VLString& deviceId, const VLEngine::VLString& channelId);
