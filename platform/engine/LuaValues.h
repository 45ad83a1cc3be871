#pragma once

#include <cstddef>

struct lua_State;

namespace engine {

class Object;

// What the script API says of the value on top of the stack, beside LuaEngine::markAsPart().

// It consists of so many plain bytes. When it is forgotten with the value that it is a part of, it keeps a
// copy of them.
void keepLastBytes(lua_State* state, std::size_t size);
// The object lives at least as long as the value.
void keepObject(lua_State* state, Object* object);
// It keeps the same object as the value at this place of the stack.
void keepSameObject(lua_State* state, int other);

}  // namespace engine
