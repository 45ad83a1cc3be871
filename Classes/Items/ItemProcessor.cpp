#include "Items/ItemProcessor.h"

#include "Core/Upcalls.h"
#include "Items/Api.h"
#include "Items/BagNode.h"
#include "UI/Icons.h"
#include "VLAnimationHelp.h"
#include "engine/NotBuilt.h"

using VLEngine::VLAnimationHelp;
using VLEngine::VLString;

ItemProcessor::ItemProcessor() {
    NOT_BUILT("items, and their messages");
}

VLString ItemProcessor::getItemImagePath(int iconId, engine::Rect& part) const {
    part = {0, 0, 36, 36};
    const char* icon = VLAnimationHelp::getRealUIResourcePath(getImgIconPagth(iconId, true).c_str());
    return icon ? icon : VLAnimationHelp::getRealUIResourcePath("img/ItemTemp.png");
}

VLString itemIconPath(int iconId, engine::Rect& part) {
    return ItemProcessor::getSingleton()->getItemImagePath(iconId, part);
}
