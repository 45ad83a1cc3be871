#pragma once

#include "Items/Item.h"
#include "ScriptGlue.h"

// A gem as scripts hold it. The item's gem is looked up at each use, since the server may replace the list of
// gems at any moment. Once there is none, the gem stays as the last look-up found it.
struct ScriptGem {
    engine::Weak<Item> item;
    std::size_t index = 0;
    stGemInfo last;
};

inline int endGem(lua_State* state) {
    delete static_cast<ScriptGem*>(tolua_tousertype(state, 1, nullptr));
    return 0;
}

// The generated code calls this for the record behind a script's gem.
inline stGemInfo* scriptGem(lua_State* state, int place, void* missing) {
    auto* gem = static_cast<ScriptGem*>(tolua_tousertype(state, place, missing));
    if (!gem) return nullptr;
    if (!gem->item || gem->index >= gem->item->getData().vecGem.size()) return &gem->last;
    stGemInfo& own = gem->item->getData().vecGem[gem->index];
    gem->last = own;
    return &own;
}

// The gem in a slot, or nil.
inline lua_Object gemInSlot(Item* item, int slot, lua_State* state) {
    if (const stGemInfo* gem = item->getvecGem(slot)) {
        const auto index = static_cast<std::size_t>(gem - item->getData().vecGem.data());
        tolua_pushusertype_and_takeownership(state, new ScriptGem{item, index, *gem}, "stGemInfo");
    } else {
        lua_pushnil(state);
    }
    return lua_gettop(state);
}
