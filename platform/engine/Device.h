#pragma once

namespace engine {

int physicalMemoryMB();

// A notice that needs no scene. It waits for the player on a display; without one it is a line in the log.
void messageBox(const char* text, const char* title);

}  // namespace engine
