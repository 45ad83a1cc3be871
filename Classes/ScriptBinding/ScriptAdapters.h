#pragma once

#include "ScriptGlue.h"

// Functions of the script API that no class has: package files name them with `tolua_outside`, and they get
// the object first.

inline const char* value(const VLString* text) {
    return text->c_str();
}
template <class Number>
double value(const Number* number) {
    return *number;
}
