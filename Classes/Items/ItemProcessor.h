#pragma once

#include "engine/Geometry.h"
#include "engine/NotBuilt.h"
#include "engine/Singleton.h"
#include "vlengine/VLString.h"

// The player's items, and what is shown of any item.
class ItemProcessor : public engine::Object, public engine::Singleton<ItemProcessor> {
public:
    ItemProcessor() { NOT_BUILT("items, and their messages"); }

    // The full path of an icon, or of the one that stands in for it; empty when both are missing. The
    // rectangle is the part to show, in design units.
    VLEngine::VLString getItemImagePath(int iconId, engine::Rect& part) const;
};
