#include "ScriptAdapters.h"

#include "VLWindowController.h"

lua_Object objectAt(const Array* array, int index, lua_State* state) {
    Object* object = array->objectAt(index);
    const char* type = "Object";
    if (dynamic_cast<VLNode*>(object)) type = "VLNode";
    if (dynamic_cast<VLWindowController*>(object)) type = "VLWindowController";
    tolua_pushusertype(state, object, type);
    return lua_gettop(state);
}
