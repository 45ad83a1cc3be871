#include "Items/ItemProcessor.h"

#include "Core/Upcalls.h"
#include "UI/Icons.h"
#include "VLAnimationHelp.h"

using VLEngine::VLAnimationHelp;
using VLEngine::VLString;

VLString ItemProcessor::getItemImagePath(int iconId, engine::Rect& part) const {
    part = {0, 0, 36, 36};
    const char* icon = VLAnimationHelp::getRealUIResourcePath(getImgIconPagth(iconId, true).c_str());
    return icon ? icon : VLAnimationHelp::getRealUIResourcePath("img/ItemTemp.png");
}

VLString itemIconPath(int iconId, engine::Rect& part) {
    return ItemProcessor::getSingleton()->getItemImagePath(iconId, part);
}
