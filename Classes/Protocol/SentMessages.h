#pragma once

#include "Protocol/MessageIds.h"

#include <algorithm>

// Whether the library itself sends this message to the game server, as MessageIds.h says. Each such message
// can make the server do something for the player, while the other ids are the scripts'.
constexpr bool isSentByLibrary(MessageId id) {
    constexpr MessageId kSent[] = {_MSG_REGISTER,      _MSG_TALK,
                                   _MSG_WALK,          _MSG_USERINFO,
                                   _MSG_ITEM,          _MSG_ACTION,
                                   _MSG_TICK,          _MSG_FRIEND,
                                   _MSG_INTERACT,      _MSG_ITEMTYPEINFO,
                                   _MSG_SHOP,          _MSG_CONNECT,
                                   _MSG_CONNECT_EX,    _MSG_REGISTER_IN_GAME,
                                   _MSG_TRAINING,      _MSG_SERVER_LIST,
                                   _MSG_NEW_ROLE,      _MSG_ACCOUNT_LOGIN,
                                   _MSG_MAGICINFO,     _MSG_EUDEMONINFO,
                                   _MSG_AUTOFINDROAD,  _MSG_FLOWER,
                                   _MSG_INSTANCE,      _MSG_PLAYER_QUERY,
                                   _MSG_FIGHT_WALK,    _MSG_AUTO_FIGHT_AI,
                                   _MSG_ACTQUEST,      _MSG_UPDATE,
                                   _MSG_MATERIALMADE,  _MSG_VERSION_NOTES,
                                   _MSG_ARENA,         _MSG_EXCHANGE_SHOP,
                                   _MSG_CLIENTUI,      _MSG_ACHIEVEMENT,
                                   _MSG_TRIBE,         _MSG_EMBLEM_SHOP,
                                   _MSG_CALL_BOSS,     _MSG_SWORN_PVP,
                                   _MSG_WINGS_FASHION, _MSG_HUNDRED_BATTLES,
                                   _MSG_TASKDIALOG,    _MSG_CALENDARACTION,
                                   _MSG_CASTTIME,      _MSG_MONEYTREE,
                                   _MSG_FILE_CHECK};
    return std::ranges::find(kSent, id) != std::end(kSent);
}
