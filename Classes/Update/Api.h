#pragma once

// What the rest of the game may ask of the update.

#include "Update/UpdateProcessor.h"
#include "Update/UpdateWindowControllor.h"
