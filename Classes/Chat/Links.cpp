/*
 * Covers both ends of a link's life: withoutHarmfulLinks judges the links in a player's words, and
 * followLink carries out the link behind a clicked button. Both go by the kind and the fields of
 * the same record, so the two must agree: a new kind that can send a request needs a case in
 * isHarmful as well as in followLink. Kinds without a case of their own end in followByFields, and
 * isHarmful lets them pass.
 */
#include "Chat/Links.h"

#include "Chat/ChatController.h"
#include "Core/LuaReCall.h"
#include "Core/Requests.h"
#include "Core/ScriptCalls.h"
#include "Core/Send.h"
#include "Core/TextFunctions.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "Protocol/Fields.h"
#include "Protocol/IdRange.h"
#include "Protocol/ItemActions.h"
#include "Protocol/SentMessages.h"
#include "Protocol/SkillCommands.h"
#include "Protocol/SocialCommands.h"
#include "ScriptSupport/ScriptContent.h"
#include "UI/TextIcons.h"
#include "VLButton.h"

#include <algorithm>

using VLEngine::VLString;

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

// The id of a route link is the message's id times 1000, plus the sub-command.
constexpr IdRange kRouteIds{1'145'000, 1'145'999};

MessageId messageOf(const stringObj& link) {
    return static_cast<MessageId>(link.nId);
}

// The template argument sets how many bytes the sub-command takes in the message, so it has to
// match what the receiver expects of that message. The link's first parameter is the sub-command,
// the second a 32-bit value after it.
template <class SubCommandType>
void sendNamedMessage(const stringObj& link) {
    send(makeMessage(messageOf(link), static_cast<SubCommandType>(link.nParam1),
                     static_cast<std::int32_t>(link.nParam2)));
}

// An id of 1145007 gives sub-command 7. The kind is sent along as a plain number, since links that
// get here have none of the kinds that followLink handles itself.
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
    // The mark is tested before the kind, so a link with a red packet's mark asks for the packet
    // even if its kind is that of a speaker.
    if (kRedPackets.contains(link.nMark)) {
        // The script function gets no arguments; the id has to be in the mailbox before the call.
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

// Whether a message link asks for the same as one of the links that only look something up.
bool isLookUp(const stringObj& link) {
    // Both the message and the sub-command must match. The sub-command is compared before
    // sendNamedMessage cuts it to 16 bits, so a larger number that would only become a query by
    // that cut doesn't pass as one.
    constexpr std::pair<MessageId, std::int64_t> kLookUps[] = {
        {_MSG_ITEMTYPEINFO, MSG_ITEMINFO_QUERY},
        {_MSG_MAGICINFO, MSG_TITLE_QUERY},
        {_MSG_ACHIEVEMENT, static_cast<std::int64_t>(AchievementCommand::Query)},
        {_MSG_PLAYER_QUERY, static_cast<std::int64_t>(PlayerQuery::Partner)}};
    return std::ranges::find(kLookUps, std::pair(messageOf(link), link.nParam1)) != std::end(kLookUps);
}

// Message links are harmful when they name a message that the library itself sends. Only the
// 16-bit kind has exceptions for look-ups; a short link to such a message is always refused.
bool isHarmful(const stringObj& link) {
    switch (link.nKind) {
        case kMessageLink:
            return isSentByLibrary(messageOf(link)) && !isLookUp(link);
        case kShortMessageLink:
            return isSentByLibrary(messageOf(link));
        case kWebLink:
            return true;
        default:
            return false;
    }
}

// A link can sit behind words or in the numbers of an icon, and both have to be checked. Runs of
// other types, and icons without a link, are harmless.
bool isHarmfulRun(const RichRun& run) {
    if (const auto* words = std::get_if<LinkRun>(&run)) return isHarmful(words->link);
    const auto* icon = std::get_if<IconRun>(&run);
    const auto link = icon ? thingLink(icon->numbers) : std::nullopt;
    return link && isHarmful(*link);
}

std::vector<RichRun> runsOf(std::string_view text) {
    return readRichText(text, {.colon = languageText("colon")});
}

// Keeps the words and the labels of links. Icons add nothing to the result, so a link behind one
// disappears with it.
std::string plainText(std::string_view text) {
    std::string plain;
    for (const RichRun& run : runsOf(text)) {
        if (const auto* words = std::get_if<WordsRun>(&run)) plain += words->text.str();
        if (const auto* link = std::get_if<LinkRun>(&run)) plain += link->label.str();
    }
    return removeLegitimacyStr(plain.c_str()).str();
}

}  // namespace

VLString withoutHarmfulLinks(const VLString& words) {
    const auto isHarmfulText = [](std::string_view text) {
        return std::ranges::any_of(runsOf(text), isHarmfulRun);
    };
    // The chat window reads each row by itself, and the ticker also reads all of them as one.
    const std::vector<std::string_view> rows = splitText(words, "_");
    // One harmful link turns all rows into plain text, along with the good links in them.
    // Otherwise the words come back unchanged.
    if (!isHarmfulText(words) && std::ranges::none_of(rows, isHarmfulText)) return words;
    VLString plain;
    // The first row gets "*0" in front and each later one "_", so the rows "a" and "b" become
    // "*0a_b". After the first round the text is never empty, even if that row was.
    for (const std::string_view row : rows) plain += (plain.isEmpty() ? "*0" : "_") + plainText(row);
    return plain;
}

void followLink(VLEngine::VLButton* button) {
    // A null button, or one that carries no link record, does nothing.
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
