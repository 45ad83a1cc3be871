// What a click on a link in a marked-up text does.

#include "Chat/ChatController.h"
#include "Core/LuaReCall.h"
#include "Core/Requests.h"
#include "Core/ScriptCalls.h"
#include "Core/Send.h"
#include "Core/Upcalls.h"
#include "Protocol/Fields.h"
#include "Protocol/IdRange.h"
#include "ScriptSupport/ScriptContent.h"
#include "VLButton.h"

namespace {

enum LinkKind {
    kPartnerLink = 2,
    kAchievementLink = 3,
    kTitleLink = 4,
    kMessageLink = 5,       // sends the message that the link names, with a 16-bit sub-command
    kShortMessageLink = 6,  // the same with an 8-bit sub-command
    kNameLink = 7,
    kWebLink = 11,
};

constexpr IdRange kRedPacketMarks{10'000'001, 19'999'999};
// The id of a route link is the message's id times 1000, plus the sub-command.
constexpr IdRange kRouteIds{1'145'000, 1'145'999};

template <class SubCommandType>
void sendNamedMessage(const stringObj& link) {
    send(makeMessage(static_cast<MessageId>(link.nId), static_cast<SubCommandType>(link.nParam1),
                     static_cast<std::int32_t>(link.nParam2)));
}

void requestRoute(const stringObj& link) {
    send(makeMessage(_MSG_AUTOFINDROAD, static_cast<std::int16_t>(link.nId % 1000),
                     static_cast<std::int32_t>(link.nParam1), static_cast<std::uint8_t>(link.nParam2),
                     static_cast<std::uint8_t>(link.nKind)));
}

void openNameMenu(const stringObj& link) {
    if (ChatController* window = ChatController::open()) window->addChatContentMenu(link);
}

// For links whose kind says nothing. The first rule that fits wins.
void followByFields(const stringObj& link) {
    if (kRedPacketMarks.contains(link.nMark)) {
        LuaReCall::getSingleton()->setnID(link.nId);
        callScript("ActivityMain_reqGetRechargeRedpacketAward");
    } else if (link.nKind == stringObj::kSpeaker) {
        openNameMenu(link);
    } else if (link.nItemFlag == 1) {
        gLookItemWithItemId(static_cast<unsigned>(link.nParam1));
    } else if (kRouteIds.contains(link.nId)) {
        requestRoute(link);
    }
}

}  // namespace

void followLink(VLEngine::VLButton* button) {
    const auto link = button ? scriptRecord<stringObj>(*button) : std::nullopt;
    if (!link) return;
    switch (link->nKind) {
        case kPartnerLink:
            return gPartnerMsg(static_cast<int>(link->nParam1), static_cast<int>(link->nParam2));
        case kAchievementLink:
            return gAchievementMsg(static_cast<int>(link->nParam2));
        case kTitleLink:
            return gTitleMsg(static_cast<int>(link->nParam2));
        case kMessageLink:
            return sendNamedMessage<std::int16_t>(*link);
        case kShortMessageLink:
            return sendNamedMessage<std::uint8_t>(*link);
        case kNameLink:
            return openNameMenu(*link);
        case kWebLink:
            callScript("Globalfunction_ClickUrlParser");
            return;
        default:
            return followByFields(*link);
    }
}
