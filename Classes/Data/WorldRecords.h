#pragma once

#include "vlengine/VLString.h"

// Rows of the tables on help pages, shops, dungeons and events.

// A help page, also shown while a map loads.
struct stuHelp {
    int id = 0;
    VLEngine::VLString text;
    int photoid = 0;
    VLEngine::VLString name;
    int max_level = 0;
    VLEngine::VLString title;
    VLEngine::VLString sub_title;
    int show_type = 0;
};

// Something that a shop sells.
struct stuGoods {
    int id = 0;
    int type = 0;
    int itemtype = 0;
    int position = 0;
};

// Something that a shop sells at a price of its own.
struct stuSpecialGoods {
    int id = 0;
    int type = 0;
    unsigned itemtype_id = 0;
    int position = 0;
    int cost = 0;
};

// A dungeon.
struct stuInstanceTemplate {
    unsigned id = 0;
    int type = 0;
    int nGroup = 0;
    VLEngine::VLString name;
};

// An event that gives the login page its picture. Times are seconds since 1970.
struct stuAnniversaryGala {
    unsigned id = 0;
    unsigned start_time = 0;
    unsigned end_time = 0;
    VLEngine::VLString image;
};
