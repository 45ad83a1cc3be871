#pragma once

#include "engine/Array.h"
#include "engine/Dictionary.h"
#include "engine/Geometry.h"
#include "engine/Layer.h"
#include "engine/LuaEngine.h"
#include "engine/Scene.h"
#include "vlengine/VLString.h"

#include <tolua++.h>

#include <cmath>
#include <cstdint>
#include <limits>
#include <string_view>
#include <type_traits>

// What the generated code needs beside its own runtime. Every package file includes this first.

// The names by which scripts know the engine's types.
using engine::Array;
using engine::Color;
using engine::Dictionary;
using engine::Layer;
using engine::Node;
using engine::Object;
using engine::Point;
using engine::Rect;
using engine::Scene;
using engine::Size;
using namespace VLEngine;

// Scripts hold values of these types as objects, not as numbers.
using byte = std::uint8_t;
using uchar = std::uint8_t;
using TimeStep = float;

// A script function, as a handle that its receiver owns.
using LUA_FUNCTION = int;

// Native callbacks without their target. Scripts can't make them, only pass them on.
using NodeSelector = void (Object::*)(Node*);
using ObjectSelector = void (Object::*)(Object*);

// A script's number on its way to a parameter or field. It is cut toward zero and clamped to 32 bits;
// narrower types keep the low bits. A plain cast leaves numbers outside the type to the processor.
struct ScriptNumber {
    lua_Number value;

    template <class T>
    operator T() const {
        if constexpr (std::is_floating_point_v<T>) {
            return static_cast<T>(value);
        } else if constexpr (std::is_enum_v<T>) {
            return static_cast<T>(static_cast<int>(*this));
        } else {
            using Word = std::conditional_t<std::is_signed_v<T>, std::int32_t, std::uint32_t>;
            using Wide = std::conditional_t<(sizeof(T) > sizeof(Word)), T, Word>;
            using Limits = std::numeric_limits<Wide>;
            if (std::isnan(value)) return 0;
            if (value <= static_cast<lua_Number>(Limits::min())) return static_cast<T>(Limits::min());
            if (value >= static_cast<lua_Number>(Limits::max())) return static_cast<T>(Limits::max());
            return static_cast<T>(static_cast<Wide>(value));
        }
    }
};

inline ScriptNumber scriptNumber(lua_State* state, int index, lua_Number missing) {
    return {tolua_tonumber(state, index, missing)};
}

inline LUA_FUNCTION scriptFunction(lua_State* state, int index, int /*missing*/) {
    return engine::LuaEngine::newHandler(state, index);
}

// Holds an object if its kind is counted.
template <class T>
engine::Ref<Object> scriptHold(const T* object) {
    if constexpr (std::is_base_of_v<Object, T>) return const_cast<T*>(object);
    return nullptr;
}

int scriptIsFunction(lua_State* state, int index, int mayBeMissing, tolua_Error* error);

// Also true for a value whose native object has ended, since generated code reads through the pointer next.
int scriptIsNothing(lua_State* state, int index, tolua_Error* error);

// Hands over a part of the object that is the first argument, without a copy. When the object has ended,
// plain values keep their last state, and others are gone.
void scriptPart(lua_State* state, void* part, const char* type);

// The size of values that hold no pointers, so that their bytes may be copied; 0 for other types.
std::size_t scriptPlainSize(std::string_view type);

// How values of this type end when scripts own them.
void scriptCollector(lua_State* state, const char* type, lua_CFunction collector);

// From here on the generated code calls ours.
#define tolua_tonumber scriptNumber
#define tolua_isfunction scriptIsFunction
#define tolua_tofunction scriptFunction
#define tolua_isvaluenil scriptIsNothing
