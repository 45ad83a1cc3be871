#pragma once

#include "ScriptGlue.h"

#include <algorithm>
#include <array>
#include <cstring>
#include <string>

// Record fields that the generator can't open safely. They stand inside the class of the package file:
//
//     $<
//     scriptArray<&FormationInfo::posInfo>(tolua_S, "posInfo", "FormationPosInfo");
//     scriptBytes<&U_MONSTER_AI::ucAi_param>(tolua_S, "ucAi_param");
//     $>

namespace script_fields {

template <class Member>
struct MemberTypes;
template <class RecordType, class FieldType>
struct MemberTypes<FieldType RecordType::*> {
    using Record = RecordType;
    using Field = FieldType;
};

inline void refuseAssignment(lua_State* state, tolua_Error& error) {
    tolua_error(state, "#vinvalid type in variable assignment.", &error);
}

// An array of numbers or of records, each reached as record.name[0].
template <auto Member>
struct Elements {
    using Record = typename MemberTypes<decltype(Member)>::Record;
    using Field = typename MemberTypes<decltype(Member)>::Field;
    using Element = std::remove_reference_t<decltype(std::declval<Field&>()[0])>;

    static inline const char* name = nullptr;
    static inline const char* type = nullptr;

    // The table that stands for the array holds the record's script value, which is emptied when the record
    // ends.
    static int makeProxy(lua_State* state) {
        lua_settop(state, 1);  // The class table passes no record.
        lua_createtable(state, 0, 1);
        lua_pushvalue(state, 1);
        lua_setfield(state, -2, ".self");
        lua_createtable(state, 0, 2);
        lua_pushcfunction(state, &get);
        lua_setfield(state, -2, "__index");
        lua_pushcfunction(state, &set);
        lua_setfield(state, -2, "__newindex");
        lua_setmetatable(state, -2);
        return 1;
    }

    // Puts the record's value in the proxy's place as the first argument.
    static Element& element(lua_State* state) {
        lua_pushstring(state, ".self");
        lua_rawget(state, 1);
        lua_replace(state, 1);
        auto* record = static_cast<Record*>(tolua_tousertype(state, 1, nullptr));
        if (!record) luaL_error(state, "invalid 'self' in accessing variable '%s'", name);

        tolua_Error error;
        if (!tolua_isnumber(state, 2, 0, &error))
            tolua_error(state, "#vinvalid type in array indexing.", &error);
        const int index = scriptNumber(state, 2, 0);
        if (index < 0 || index >= static_cast<int>(std::size(record->*Member)))
            tolua_error(state, "array indexing out of range.", nullptr);
        return (record->*Member)[index];
    }

    static int get(lua_State* state) {
        if constexpr (std::is_arithmetic_v<Element>)
            tolua_pushnumber(state, element(state));
        else
            scriptPart(state, &element(state), type);
        return 1;
    }

    static int set(lua_State* state) {
        Element& target = element(state);
        if constexpr (std::is_arithmetic_v<Element>) {
            target = static_cast<Element>(static_cast<int>(scriptNumber(state, 3, 0)));
        } else {
            tolua_Error error;
            if (tolua_isvaluenil(state, 3, &error) || !tolua_isusertype(state, 3, type, 0, &error))
                refuseAssignment(state, error);
            target = *static_cast<const Element*>(tolua_tousertype(state, 3, nullptr));
        }
        return 0;
    }
};

// A few bytes that scripts read and write as a text, which ends at the first zero.
template <auto Member>
struct Bytes {
    using Record = typename MemberTypes<decltype(Member)>::Record;

    static inline const char* name = nullptr;

    static auto& bytes(lua_State* state) {
        auto* record = static_cast<Record*>(tolua_tousertype(state, 1, nullptr));
        if (!record) luaL_error(state, "invalid 'self' in accessing variable '%s'", name);
        return record->*Member;
    }

    static int get(lua_State* state) {
        const auto& field = bytes(state);
        const auto end = std::find(std::begin(field), std::end(field), 0);
        lua_pushlstring(state, reinterpret_cast<const char*>(std::data(field)), end - std::begin(field));
        return 1;
    }

    // The last byte keeps its value: it would be the text's end.
    static int set(lua_State* state) {
        auto& field = bytes(state);
        tolua_Error error;
        if (tolua_isvaluenil(state, 2, &error) || !tolua_isstring(state, 2, 0, &error))
            refuseAssignment(state, error);
        std::strncpy(reinterpret_cast<char*>(std::data(field)), lua_tostring(state, 2), std::size(field) - 1);
        return 0;
    }
};

}  // namespace script_fields

// The element's type is named for records only.
template <auto Member>
void scriptArray(lua_State* state, const char* name, const char* elementType = nullptr) {
    using Elements = script_fields::Elements<Member>;
    Elements::name = name;
    Elements::type = elementType;
    tolua_variable(state, name, &Elements::makeProxy, nullptr);
}

template <auto Member>
void scriptBytes(lua_State* state, const char* name) {
    using Bytes = script_fields::Bytes<Member>;
    Bytes::name = name;
    tolua_variable(state, name, &Bytes::get, &Bytes::set);
}
