/*
 * Asks the scripts through the shared LuaReCall mailbox: the name goes in as text, and a number
 * other than 0 comes back for a blocked sender.
 */
#include "Chat/BlackList.h"

#include "Core/LuaReCall.h"
#include "Core/ScriptCalls.h"

bool isBlackFriend(const VLEngine::VLString& sender) {
    const int end = sender.find("|");
    LuaReCall* mailbox = LuaReCall::getSingleton();
    mailbox->reCall();
    mailbox->setnID(0);  // the answer when no script gives one
    mailbox->setText(sender.substr(0, end).c_str());
    callScript("isBlackFriend");
    return mailbox->getnID() != 0;
}
