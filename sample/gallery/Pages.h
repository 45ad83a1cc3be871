#pragma once

#include "gallery/Page.h"

#include <span>

namespace gallery {

struct PageEntry {
    const char* title;
    Page* (*make)();
};

// All pages, in the order of the menu.
std::span<const PageEntry> pages();

// One source file each.
Page* buttonsPage();
Page* windowsPage();
Page* listPage();
Page* scrollingPage();
Page* pagingPage();
Page* draggingPage();
Page* textsPage();
Page* formPage();
Page* progressPage();
Page* figurePage();
Page* walkingPage();
Page* effectsPage();
Page* gameWidgetsPage();
Page* layoutsPage();
Page* messagesPage();

}  // namespace gallery
