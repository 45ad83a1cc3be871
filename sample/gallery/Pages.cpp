/*
 * Holds the table that ties each menu title to the function that makes its page.
 */
#include "gallery/Pages.h"

namespace gallery {

std::span<const PageEntry> pages() {
    // Static, because the returned span only points to the array and must outlive the call.
    static constexpr PageEntry kPages[] = {
        {"按钮", &buttonsPage},   {"窗口", &windowsPage},  {"列表", &listPage},
        {"滚动", &scrollingPage}, {"翻页", &pagingPage},   {"拖放", &draggingPage},
        {"文字", &textsPage},     {"输入", &formPage},     {"进度", &progressPage},
        {"人物", &figurePage},    {"行走", &walkingPage},  {"特效", &effectsPage},
        {"布局", &layoutsPage},   {"消息", &messagesPage}, {"道具", &gameWidgetsPage},
    };
    return kPages;
}

}  // namespace gallery
