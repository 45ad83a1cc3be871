#pragma once

#include "vlengine/VLString.h"

#include <cstdint>

// The types of _MSG_TALK. The client ignores a type that is not listed here.
enum TalkType : std::uint16_t {
    TALK_ALL_CHANNELS = 0,  // never on the wire; it is sent as TALK_WORLD
    TALK_NEARBY = 2000,
    TALK_PRIVATE = 2001,
    TALK_TEAM = 2003,
    TALK_2004 = 2004,  // 2004, 2009 and 2022 are lines without a channel of their own
    TALK_SYSTEM = 2005,
    TALK_TRIBE = 2006,
    TALK_MESSAGE_BOX = 2007,
    TALK_2009 = 2009,
    TALK_BIG_HORN = 2010,
    TALK_GM_NOTICE = 2011,
    TALK_REFUSAL = 2018,
    TALK_WORLD = 2021,
    TALK_2022 = 2022,
    TALK_RESULT = 2023,
    TALK_TO_GM = 2026,
    TALK_TOP_TIP = 2028,
    TALK_FLOWER_PROMPT = 2031,
    TALK_LETTER_PROMPT = 2032,
    TALK_NEWS_PROMPT = 2033,
    TALK_FLOATING_TEXT = 2034,
    TALK_SWORN_FRIENDS = 2035,
    TALK_HORN = 2036,
    TALK_CROSS_SERVER_HORN = 2037,
    TALK_REGISTRATION = 2100,
    TALK_ACCOUNT = 2101,
    TALK_ERROR = 2104,
};

// A chat line, a notice or an account reply from a server.
struct __SRV_MSG_INFO__ {
    std::uint32_t idSender = 0;  // his look will do: clients only use it to find his face
    std::uint16_t usType = 0;    // a TalkType
    std::uint16_t usParam = 0;
    std::uint32_t dwData = 0;
    VLEngine::VLString szSender{};    // a name, perhaps followed by "|" and the VIP level
    VLEngine::VLString szReceiver{};  // for horns: a VIP level, a separator and the sender's server
    VLEngine::VLString szContent{};   // marked up
    std::uint16_t usLevel = 0;

    static void fields(auto& r, const auto& field) {
        field(r.idSender, r.usType, r.usParam, r.dwData, r.szSender, r.szReceiver, r.szContent, r.usLevel);
    }
};

// What the player says. The server adds the sender's id and level.
struct TalkPacket {
    std::int32_t senderId = 0;
    std::uint16_t type = 0;
    std::uint16_t param = 0;
    std::int32_t data = 0;
    VLEngine::VLString sender{};  // the name, "|" and the VIP level
    VLEngine::VLString receiver{};
    VLEngine::VLString content{};

    static void fields(auto& r, const auto& field) {
        field(r.senderId, r.type, r.param, r.data, r.sender, r.receiver, r.content);
    }
};
