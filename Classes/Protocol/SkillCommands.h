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
    MSG_MAGICS_QUERY = 0,
    MSG_MAGICS_UPDATA = 5,
    MSG_MAGICS_QUERY_END = 6,
    MSG_MAGICS_OPEN_USERTALENT = 41,
    MSG_MAGICS_QUERY_TITLE = 44,
    MSG_MAGICS_SAVE_TITLE = 45,
    MSG_MAGICS_LOGIN_TITLE = 46,
    MSG_MAGICS_SHOW_TITLE = 47,
    MSG_TITLE_QUERY = 48,
    MSG_MAGICS_CURRENT_TITLE = 50,
    MSG_ARMYGROUP_QUERY_MAGIC = 65,
    MSG_ARMYGROUP_QUERY_MAGIC_END = 66,
    MSG_ARMYGROUP_UPDATE_MAGIC = 67,
    MSG_GENERAL_LEVEL_UP = 69,
    MSG_HORSE_QUERY_MAGIC = 70,
    MSG_HORSE_UPDATE_MAGIC = 72,
    MSG_HORSE_QUERY_MAGIC_END = 73,
};  // tolua_export

constexpr MessageId messageOf(SkillCommand) {
    return _MSG_MAGICINFO;
}
