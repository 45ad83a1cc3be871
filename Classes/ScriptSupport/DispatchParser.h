#pragma once

#include "vlengine/VLString.h"

namespace VLEngine {
class VLButton;
}

// Fills widgets from short texts, whose first character says what the rest means.
struct DispatchParser {
    // Afterwards the data holds only that first character.
    static void buttonAddData(VLEngine::VLButton& button, VLEngine::VLString& data);
};
