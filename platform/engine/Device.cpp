#include "engine/Device.h"

#include "engine/Log.h"

#include <SDL_messagebox.h>
#include <SDL_video.h>
#include <unistd.h>

#include <string_view>

namespace engine {

int physicalMemoryMB() {
    constexpr long kBytesPerMB = 1024 * 1024;
    return static_cast<int>(sysconf(_SC_PHYS_PAGES) / (kBytesPerMB / sysconf(_SC_PAGESIZE)));
}

void messageBox(const char* text, const char* title) {
    log("%s: %s", title, text);
    // Where the game has no window, nobody may be there to close the box.
    const char* current = SDL_GetCurrentVideoDriver();
    const std::string_view driver = current ? current : "dummy";
    if (driver != "dummy" && driver != "offscreen")
        SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, title, text, nullptr);
}

}  // namespace engine
