/*
 * Measures a text in a temporary label and scales its font size down in proportion.
 */
#include "UI/FittingText.h"

#include "DesignUnits.h"
#include "VLLabel.h"

float fittingFontSize(const char* text, float wantedSize, float width) {
    const float size = getFontSize(wantedSize);
    const float needed =
        getNodeContentSize(VLEngine::VLLabel::labelWithStringFont(text, getDefaultFontName(), size)).width;
    // Size 20 for a text 200 wide in a place of 100 gives 10.
    return needed > width ? size * width / needed : size;
}
