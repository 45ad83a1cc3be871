#pragma once

#include "engine/LuaEngine.h"

// Call this before a plain record is destroyed that scripts may hold by reference. Using it afterwards is
// then a script error. Objects do this themselves.
inline void forgetScriptValue(const void* record) {
    if (record && engine::scripts()) engine::scripts()->forgetValue(record);
}
