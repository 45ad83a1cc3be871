#pragma once

#include "ScriptGlue.h"
#include "VLAnimationHelp.h"
#include "VLNode.h"
#include "VLRole.h"
#include "VLText.h"

class MessageWindow;
namespace VLEngine {
class VLWindow;
}

// Functions of the script API that no class has: package files name them with `tolua_outside`, and they get
// the object first.

inline const char* value(const VLString* text) {
    return text->c_str();
}
template <class Number>
double value(const Number* number) {
    return *number;
}

// All look-ups of pictures go the same way.
inline const VLString* uiResource(const char* path, bool /*unused*/) {
    return VLAnimationHelp::findUIResource(path);
}

// An element of an array as a widget or a window controller when it is one, so that scripts can go on with
// it. Gives its place on the stack.
lua_Object objectAt(const Array* array, int index, lua_State* state);

// Buttons of a text copy the first bytes of a script's value.
void addTextButton(VLText* text, const char* title, Color color, void* data, unsigned size, lua_State* state);
void addImageButton(VLText* text, const char* file, void* data, unsigned size, lua_State* state);
void addImageButton(VLText* text, const char* file, const Rect& part, void* data, unsigned size,
                    lua_State* state);

// Scripts give a native callback in two pieces.
void setBackButtonSelector(VLWindow* window, Object* target, NodeSelector selector);
void setCloseButtonSelector(VLWindow* window, Object* target, NodeSelector selector);
void setReturnSelector(MessageWindow* window, Object* target, NodeSelector selector);
void setSelectorOnComplete(VLAnimation* animation, Object* target, ObjectSelector selector);

// Each role always holds its textures itself, whatever a script says.
inline void copyEquipmentFromTheRole(VLRole* role, const VLRole* source, bool /*retain*/) {
    role->copyEquipmentFromTheRole(source);
}

// Searches give plain nodes, which a script casts to the class that it knows. The generated code calls this
// only for nodes of that class; others it hands over with scriptNode().
struct VLTypeCast {
    template <class Widget>
    static Widget* cast(VLNode* node) {
        return static_cast<Widget*>(node);
    }
};

// Hands over a node as what it is, whatever the script took it for. Gives the number of results, 1.
int scriptNode(lua_State* state, VLNode* node);

// The copy lives as long as the script holds it.
lua_Object copyWithZone(VLRole* role, engine::CopyZone* zone, lua_State* state);
