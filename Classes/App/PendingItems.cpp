// Stand-ins for the items. They are weak, so a real definition replaces its stand-in.
#include "Items/Api.h"
#include "Items/ItemProcessor.h"
#include "engine/NotBuilt.h"

[[gnu::weak]] void openTarotWindow() {
    NOT_BUILT("the tarot window");
}
[[gnu::weak]] void ItemProcessor::refresh() {
    NOT_BUILT("items");
}
[[gnu::weak]] void ItemProcessor::setPackageOpenFlag(Stream*) {
    NOT_BUILT("items");
}
[[gnu::weak]] void ItemProcessor::setCutWillInfo(Stream*) {
    NOT_BUILT("items");
}
