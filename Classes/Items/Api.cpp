/*
 * Opens the tarot window by its tag, and passes a sale message on only while the divination window
 * is open.
 */
#include "Items/Api.h"

#include "Items/TarotAugurWindowController.h"
#include "Protocol/WindowTags.h"
#include "ScriptSupport/ControllerFactory.h"

void openTarotWindow() {
    ControllerFactory::pushControllerByTag(kTarotWindow);
}

void showTarotSale(VLEngine::VLDataTransStream& message) {
    if (auto* divination = openController<TarotAugurWindowController>(kDivinationWindow))
        divination->setSellMsg(message);
}
