// The script API. It is written in package files (*.pkg) beside this source, from which the tolua++ generator
// makes C++ code at build time.
//
// To open a class to scripts, add it to the package file of its area:
//
//     $hfile "widgets/src/VLButton.h"  // includes the header and takes its constants: the enums between the
//                                      // lines "tolua_begin" and "tolua_end"; plain `$#include` without any
//     class VLButton : public VLNode {
//         static VLButton* button(int type = 0);
//         void setTitle(const char* text, const char* font, float size, Color color);
//         void luaSetSelectorOnClicked(LUA_FUNCTION handler);
//         bool getTouchForce() const;
//         tolua_outside int rowOf(VLNode* cell);  // no member: a function in ScriptAdapters.h, button first
//     };
//
// A new package file is one more line in openPackages() below, after the files with the bases of its classes.
//
// - Write all overloads of a name in one file: the last one that fits is called, and the first one's error is
//   shown.
// - `byte`, `uchar`, `ushort`, `uint` and `TimeStep` are objects to scripts; `unsigned char` is a number.
// - A result by reference (`const Point& getPosition() const`) must lie inside the object. Scripts see it
//   change. After the object was destroyed, points, sizes and colors keep their last value; records give an
//   error.
// - Include the classes of all objects that a function takes: each is held until the call returns.
// - Scripts pass addresses, so the first base of a class must be the one that its package names.
// - Arrays and short texts in records need ScriptFields.h.
// - The generator reads plain declarations and wants a class's last line alone. For constants it takes enums,
//   no `constexpr`.

#include "ScriptModule.h"

#include "DesignUnits.h"
#include "ScriptPackages.h"
#include "engine/Director.h"
#include "engine/LuaEngine.h"
#include "engine/LuaValues.h"

#include <tolua++.h>

namespace {

// The order matters: a class must be opened after its base.
void openPackages(lua_State* state) {
    tolua_engine_open(state);
    tolua_library_open(state);
    tolua_constants_open(state);
    tolua_protocol_open(state);
    tolua_mailbox_open(state);
    tolua_bridge_open(state);
    tolua_nodes_open(state);
    tolua_buttons_open(state);
    tolua_lists_open(state);
    tolua_texts_open(state);
    tolua_roleview_open(state);
    tolua_controls_open(state);
    tolua_richtext_open(state);
    tolua_windows_open(state);
    tolua_gamewidgets_open(state);
    tolua_battle_control_open(state);
    tolua_roles_open(state);
    tolua_casts_open(state);
    tolua_records_tables_open(state);
    tolua_items_open(state);
    tolua_parsers_open(state);
    tolua_mapobjects_open(state);
    tolua_map_open(state);
    tolua_battle_state_open(state);
    tolua_fighters_open(state);
    tolua_chat_open(state);
    tolua_quests_open(state);
    tolua_globals_layout_open(state);
    tolua_globals_device_open(state);
    tolua_globals_texts_open(state);
    tolua_globals_messages_open(state);
    tolua_globals_game_open(state);
    tolua_login_open(state);
}

// Classes without a registered base whose objects can end while scripts hold them.
constexpr const char* rootClasses[] = {
    "Object",           "VLSlider",    "VLTextAtlas",    "VLTextParserDelegate", "VLTextBoxDelegate",
    "VLRole",           "Hero",        "LookfaceParser", "MsgParterData",        "UnlockMsg",
    "FormationInfo",    "MapLayer",    "EditWindow",     "GuideManagement",      "Item",
    "VLLookfaceParser", "VLAnimation", "CMonsterAi",     "VLProgressTimer",      "SRV_USER_INFO",
    "FormationPosInfo"};

// Adds the constants that depend on the size of the display.
void addDisplayConstants(lua_State* state) {
    constexpr int kSmallDisplay = 6;
    constexpr int kFontSize = 15;
    const engine::Size window = engine::director()->windowSize();
    tolua_constant(state, "gDefaultFontSize",
                   currentDeviceType() == kSmallDisplay ? kFontSize : getRealValue(kFontSize));
    tolua_constant(state, "HALF_WIN_WIDTH", window.width / 2);
    tolua_constant(state, "HALF_WIN_HEIGHT", window.height / 2);
}

// The binding lists all values in tables, which keep their size after a collection and so put the next one
// off. At Lua's usual pause of 200 per cent they are larger each time, without end.
void collectSooner(lua_State* state) {
    constexpr int kPausePercent = 120;
    lua_gc(state, LUA_GCSETPAUSE, kPausePercent);
}

// What tolua.cast() gives is a value of its own when the two classes have no common base. It must hold on to
// the object as the first one does.
void letCastsKeepObjects(lua_State* state) {
    lua_getglobal(state, "tolua");
    lua_getfield(state, -1, "cast");
    const auto castAndKeep = [](lua_State* calling) {
        lua_settop(calling, 2);
        lua_pushvalue(calling, lua_upvalueindex(1));
        lua_pushvalue(calling, 1);
        lua_pushvalue(calling, 2);
        lua_call(calling, 2, 1);
        if (lua_isuserdata(calling, -1)) engine::keepSameObject(calling, 1);
        return 1;
    };
    lua_pushcclosure(state, castAndKeep, 1);
    lua_setfield(state, -2, "cast");
    lua_pop(state, 1);
}

}  // namespace

int tolua_scriptexport_open(lua_State* state) {
    openPackages(state);
    letCastsKeepObjects(state);

    tolua_beginmodule(state, nullptr);
    addDisplayConstants(state);
    tolua_endmodule(state);

    engine::LuaEngine::watchClasses(state, rootClasses);
    collectSooner(state);
    return 1;
}

int luaopen_scriptexport(lua_State* state) {
    return tolua_scriptexport_open(state);
}
