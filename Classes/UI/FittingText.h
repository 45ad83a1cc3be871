#pragma once

// Returns the font size, in pixels, for a text that must not be wider than its place: the wanted one, or a
// smaller one when the text is too long. The wanted size and the width are in design units.
float fittingFontSize(const char* text, float wantedSize, float width);
