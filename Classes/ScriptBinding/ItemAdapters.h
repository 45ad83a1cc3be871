#pragma once

#include "Items/Item.h"
#include "ScriptGlue.h"

// Gives the script a copy of the gem in a slot, or nil. It is a copy because the server may replace the
// item's list of gems at any moment.
inline lua_Object gemInSlot(Item* item, int slot, lua_State* state) {
    if (stGemInfo* gem = item->getvecGem(slot))
        tolua_pushusertype_and_takeownership(state, tolua_copy(state, gem, sizeof(*gem)), "stGemInfo");
    else
        lua_pushnil(state);
    return lua_gettop(state);
}
