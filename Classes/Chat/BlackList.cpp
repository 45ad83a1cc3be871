#include "Chat/BlackList.h"

#include "Core/LuaReCall.h"
#include "engine/LuaEngine.h"

bool isBlackFriend(const VLEngine::VLString& sender) {
    const int end = sender.find("|");
    LuaReCall* mailbox = LuaReCall::getSingleton();
    mailbox->reCall();
    mailbox->setnID(0);  // the answer when no script gives one
    mailbox->setText(sender.substr(0, end).c_str());
    if (engine::scripts()) engine::scripts()->callGlobal("isBlackFriend");
    return mailbox->getnID() != 0;
}
