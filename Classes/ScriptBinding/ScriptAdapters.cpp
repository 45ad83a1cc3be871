#include "ScriptAdapters.h"

#include "VLWindowController.h"

#include <algorithm>

namespace {

// The last two arguments of a script's call: a value and how many of its bytes are meant. It never gives more
// than the value has.
VLText::Content bytesOf(const void* data, unsigned size, lua_State* state) {
    const std::size_t available = lua_objlen(state, -2);
    return {static_cast<const std::byte*>(data), std::min<std::size_t>(size, available)};
}

}  // namespace

lua_Object objectAt(const Array* array, int index, lua_State* state) {
    Object* object = array->objectAt(index);
    const char* type = "Object";
    if (dynamic_cast<VLNode*>(object)) type = "VLNode";
    if (dynamic_cast<VLWindowController*>(object)) type = "VLWindowController";
    tolua_pushusertype(state, object, type);
    return lua_gettop(state);
}

void addTextButton(VLText* text, const char* title, Color color, void* data, unsigned size,
                   lua_State* state) {
    text->addTextButton(title, color, bytesOf(data, size, state));
}

void addImageButton(VLText* text, const char* file, void* data, unsigned size, lua_State* state) {
    text->addImageButton(file, bytesOf(data, size, state));
}

void addImageButton(VLText* text, const char* file, const Rect& part, void* data, unsigned size,
                    lua_State* state) {
    text->addImageButton(file, bytesOf(data, size, state), part);
}
