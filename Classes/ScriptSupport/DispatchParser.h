#pragma once

#include "vlengine/VLString.h"

namespace VLEngine {
class VLButton;
}

// Fills widgets from short texts, whose first character says what the rest means.
struct DispatchParser {
    // Of the text only that character stays.
    static void buttonAddData(VLEngine::VLButton& button, VLEngine::VLString& data);
};
