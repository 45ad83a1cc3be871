#pragma once

#include "vlengine/VLString.h"

// Returns the id by which the servers tell devices apart: the phone's own id, or else a number that is made
// once and kept.
VLEngine::VLString getMac();
// Returns a number that is made once for each installation.
unsigned getBaoUserID();
