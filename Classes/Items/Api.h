#pragma once

#include "Items/ItemProcessor.h"
#include "Items/ItemTips.h"

// What the world and other features want of the item windows.

// Opens the tarot window unless it is open.
void openTarotWindow();
// Tells an open divination window that a card was sold; the message holds the card's place and a text.
void showTarotSale(VLEngine::VLDataTransStream& message);
