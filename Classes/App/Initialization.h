#pragma once

// initialization() and exitGame() are declared in Core/Upcalls.h, since the update calls them.
#include "Core/Upcalls.h"

// The singletons end with the process, so there is nothing to do. Scripts still call it.
inline void finalization() {}
