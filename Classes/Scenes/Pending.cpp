// Lets the library link until the items' code has come, which then takes the place of these.
#include "Items/Api.h"
#include "engine/NotBuilt.h"

[[gnu::weak]] void ItemProcessor::setPackageOpenFlag(Stream* message) {
    NOT_BUILT("package flags");
}
[[gnu::weak]] void ItemProcessor::setCutWillInfo(Stream* message) {
    NOT_BUILT("the cut-will record");
}
[[gnu::weak]] void ItemProcessor::refresh() {
    NOT_BUILT("refreshing the item windows");
}
[[gnu::weak]] void openTarotWindow() {
    NOT_BUILT("the tarot window");
}
