#pragma once

#include "vlengine/VLString.h"

// By which the servers tell devices apart: the phone's own id, or else a number that is made once and kept.
VLEngine::VLString getMac();
// A number for each installation.
unsigned getBaoUserID();
