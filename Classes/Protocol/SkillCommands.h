#pragma once

#include "Protocol/MessageIds.h"

// tolua_begin
// The sub-commands of _MSG_MAGICINFO: skills, medicines and talents.
enum SkillCommand : std::uint16_t {
    MSG_IMMORTALITY_QUERY = 33,
    MSG_IMMORTALITY_USE = 34,
    MSG_PRACTICE_MAGIC_QUERY = 36,
    MSG_PRACTICE_MAGIC_QUERY_END = 37,
    MSG_IMMORTALITY_BAGUSE = 39,
    MSG_MAGICS_SEND_TALENTINFO = 42,
    MSG_MAGICS_STUDY_USERTALENT = 43,
    // tolua_end

    // Scripts have no names for the rest.
    MSG_TITLE_QUERY = 48,
};  // tolua_export

constexpr MessageId messageOf(SkillCommand) {
    return _MSG_MAGICINFO;
}
