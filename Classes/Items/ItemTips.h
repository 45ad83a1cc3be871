#pragma once

#include "UI/TipWindow.h"

class Item;

// The tips that describe an item, a type of item or a reward. Each replaces the tip that is open, and gives
// null without a running scene or for a null item. The callback gets a node whose tag is the number of the
// pressed button, or ModalPanel::kNothingChosen. Scripts call many of these under the same names.

using TipButtons = std::span<const char* const>;

// Plain tips with buttons. The last digit of the colour code is a quality, as in type ids.
TipWindow* showTip(const char* content, const char* name, int icon, unsigned type, int colorCode,
                   TipButtons buttons, const TipWindow::Callback& chosen);
TipWindow* showTip(Item* item, TipButtons buttons, const TipWindow::Callback& chosen);
TipWindow* showTipForVouchers(Item* item, TipButtons buttons, const TipWindow::Callback& chosen);
TipWindow* showTipForVouchersByLua(Item* item);
// The captions are separated by "_".
TipWindow* showTipEx(const char* buttons, const char* content, const char* name, int icon, unsigned type = 0,
                     int colorCode = 0);
TipWindow* showTipExe(Item* item, const char* buttons, int unused = 0);

// Plain tips without buttons. The type may also be the kind of a reward.
TipWindow* showTip(const char* content, const char* name, int icon, unsigned type);
TipWindow* showTip(unsigned type);
TipWindow* showTipformount(unsigned type, Item* mount);
// These take a key of the gem table, and give null when it or its item type is missing.
TipWindow* showTipforMixGem(unsigned gem);
TipWindow* showTipforbs(unsigned gem);
// A reward, such as money. An amount of -1 stands for the usual one.
TipWindow* luaShowTipCpp(int kind, int amount = -1);

// The large tips of what roles wear. An empty caption gives no button.
TipWindow* showTip(Item* equipment, const char* caption, const TipWindow::Callback& chosen);
TipWindow* showTipForWings(Item* wings, const char* caption, const TipWindow::Callback& chosen);
TipWindow* showTipForWingsNoBtn(Item* wings);
TipWindow* showTipForWingsFashion(Item* fashion, const char* caption, const TipWindow::Callback& chosen);
TipWindow* showTipForWingsFashionNoBtn(Item* fashion);
// Only the title block; null when the icon is missing.
TipWindow* showTip(const char* title, const char* icon, const char* attributes);

// Closes the open tip if it describes this item.
void closeTipOfItem(unsigned id);

bool isScrolltype(unsigned type);
// The family of a gem type, from 0 to 10; -1 for other types.
int isSameTyte(unsigned type);
