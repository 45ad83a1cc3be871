#include "ScriptAdapters.h"

#include "VLWindowController.h"

namespace {

// Only the script knows how large its value is.
VLText::Content bytesOf(const void* data, unsigned size) {
    return {static_cast<const std::byte*>(data), data ? size : 0};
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

void addTextButton(VLText* text, const char* title, Color color, void* data, unsigned size) {
    text->addTextButton(title, color, bytesOf(data, size));
}

void addImageButton(VLText* text, const char* file, void* data, unsigned size) {
    text->addImageButton(file, bytesOf(data, size));
}

void addImageButton(VLText* text, const char* file, const Rect& part, void* data, unsigned size) {
    text->addImageButton(file, bytesOf(data, size), part);
}
