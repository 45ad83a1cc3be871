#pragma once

// Shows the text over the whole screen, appended to those that are shown already.
void CreateMyLogWindow(const char* text);
