#include "ScriptAdapters.h"

#include "UI/MessageWindow.h"
#include "VLButton.h"
#include "VLWindow.h"
#include "VLWindowController.h"
#include "vlengine/VLAnimation.h"

#include <algorithm>

namespace {

// Values of these types hold no pointers, so their bytes may be copied.
struct PlainType {
    const char* name;
    std::size_t size;
};
constexpr PlainType kPlainTypes[] = {
    {"const byte", sizeof(byte)},   {"const uchar", sizeof(uchar)},       {"const ushort", sizeof(ushort)},
    {"const uint", sizeof(uint)},   {"const TimeStep", sizeof(TimeStep)}, {"const Color", sizeof(Color)},
    {"const Point", sizeof(Point)}, {"const Size", sizeof(Size)},         {"const Rect", sizeof(Rect)}};

// The value stands before the size, which is the last argument and may be wrong. Returns an empty value for
// other types.
VLText::Content bytesOf(const void* data, unsigned size, lua_State* state) {
    tolua_Error error;
    for (const PlainType& type : kPlainTypes)
        if (data && tolua_isusertype(state, lua_gettop(state) - 1, type.name, 0, &error))
            return {static_cast<const std::byte*>(data), std::min<std::size_t>(size, type.size)};
    return {};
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
