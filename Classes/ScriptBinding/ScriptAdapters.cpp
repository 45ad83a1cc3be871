/*
 * Adapts native calls to what scripts can pass and receive. Objects are handed over under a class
 * name that scripts know, values for text buttons are cut to a size that can be copied, and
 * callbacks given as target and selector are joined into one. Several functions read or fill the
 * Lua stack directly, so their callers must leave the arguments in place.
 */
#include "ScriptAdapters.h"

#include "UI/MessageWindow.h"
#include "VLButton.h"
#include "VLWindow.h"
#include "VLWindowController.h"
#include "engine/LuaValues.h"
#include "vlengine/VLAnimation.h"

#include <algorithm>

namespace {

// The value stands before the size, which is the last argument and may be wrong. Only plain values are
// copied.
VLText::Content bytesOf(const void* data, unsigned size, lua_State* state) {
    // Returns before the stack is touched.
    if (!data) return {};
    // The type name is pushed by tolua_typename and popped only after its use. If a script claims
    // 1000 bytes for a plain value of 8, only 8 are taken.
    const std::size_t plainSize = scriptPlainSize(tolua_typename(state, lua_gettop(state) - 1));
    lua_pop(state, 1);
    return {static_cast<const std::byte*>(data), std::min<std::size_t>(size, plainSize)};
}

// Whether scripts can use a widget as this class: some widget classes are unknown to them, or are no nodes.
bool isNodeClass(lua_State* state, const std::string& name) {
    const int top = lua_gettop(state);
    // This registry table maps a class's metatable to the names of its base classes. An unknown
    // class has no metatable, so the look-up gives nil and the answer is false.
    lua_getfield(state, LUA_REGISTRYINDEX, "tolua_super");
    luaL_getmetatable(state, name.c_str());
    lua_rawget(state, -2);
    if (lua_istable(state, -1)) lua_getfield(state, -1, "VLNode");
    const bool isNode = lua_isboolean(state, -1);
    // Drops whatever was pushed, on either path.
    lua_settop(state, top);
    return isNode;
}

}  // namespace

lua_Object objectAt(const Array* array, int index, lua_State* state) {
    Object* object = array->objectAt(index);
    const char* type = "Object";
    if (dynamic_cast<VLNode*>(object)) type = "VLNode";
    // Tested last, so it wins for an object that is both. Null matches neither and arrives in the
    // script as nil.
    if (dynamic_cast<VLWindowController*>(object)) type = "VLWindowController";
    tolua_pushusertype(state, object, type);
    return lua_gettop(state);
}

int scriptNode(lua_State* state, VLNode* node) {
    // Climbs from the node's own class to the nearest base that scripts know as a node, and falls
    // back to VLNode when the chain runs out.
    const VLRuntimeClass* record = node->getRuntimeClass();
    while (record && !isNodeClass(state, record->className)) record = record->m_pBaseClass;
    tolua_pushusertype(state, node, record ? record->className.c_str() : "VLNode");
    return 1;
}

lua_Object copyWithZone(VLRole* role, engine::CopyZone* zone, lua_State* state) {
    // This reference holds the copy only until the function returns. By then keepObject must have
    // tied it to the script's value, which therefore has to be pushed first.
    const engine::Ref<Object> copy = role->copyWithZone(zone);
    tolua_pushusertype(state, copy, "Object");
    engine::keepObject(state, copy);
    return lua_gettop(state);
}

void addTextButton(VLText* text, const char* title, Color color, void* data, unsigned size,
                   lua_State* state) {
    // bytesOf expects size on top of the stack and the value right below, so nothing may be pushed
    // before it runs.
    text->addTextButton(title, color, bytesOf(data, size, state));
}

void addImageButton(VLText* text, const char* file, void* data, unsigned size, lua_State* state) {
    text->addImageButton(file, bytesOf(data, size, state));
}

void addImageButton(VLText* text, const char* file, const Rect& part, void* data, unsigned size,
                    lua_State* state) {
    text->addImageButton(file, bytesOf(data, size, state), part);
}

void setBackButtonSelector(VLWindow* window, Object* target, NodeSelector selector) {
    window->setBackButtonSelector({target, selector});
}

void setCloseButtonSelector(VLWindow* window, Object* target, NodeSelector selector) {
    window->setCloseButtonSelector({target, selector});
}

void setReturnSelector(MessageWindow* window, Object* target, NodeSelector selector) {
    window->setReturnSelector({target, selector});
}

void setSelectorOnComplete(VLAnimation* animation, Object* target, ObjectSelector selector) {
    animation->setSelectorOnComplete({target, selector});
}
