#pragma once

#include "vlengine/VLString.h"

// Makes a player's words safe to click on. A link could send any request in the name of whoever reads them,
// such as one that drops an item, or open a web page whose address its label hides. Words with such a link
// become plain text. All other links stay: those that look something up, lead the way, or send a message that
// only scripts know, as an invitation does.
VLEngine::VLString withoutHarmfulLinks(const VLEngine::VLString& words);
