#include "Items/Api.h"

#include "Items/TarotAugurWindowController.h"
#include "Protocol/WindowTags.h"

void openTarotWindow() {
    pushWindow(kTarotWindow);
}

void showTarotSale(VLEngine::VLDataTransStream& message) {
    if (auto* divination = openController<TarotAugurWindowController>(kDivinationWindow))
        divination->setSellMsg(message);
}
