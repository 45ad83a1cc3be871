#pragma once

#include "Core/TextFunctions.h"
#include "VLTextBox.h"

#include <algorithm>

// Splits a chat line into its rows, and keeps the last ones. A stranger's line may have thousands of rows,
// which a box would lay out only to drop them again.
inline std::vector<std::string_view> lastRowsOf(std::string_view line, std::size_t maxCount) {
    std::vector<std::string_view> rows = splitText(line, "_");
    if (rows.size() > maxCount) rows.erase(rows.begin(), rows.end() - static_cast<std::ptrdiff_t>(maxCount));
    return rows;
}

// Lets the box scroll no further than its text, which its removed rows would leave above an empty page.
inline void endScrollingAtText(VLEngine::VLTextBox& box) {
    const auto textHeight = static_cast<float>(box.getTextControl()->getTextHeight());
    const auto height = static_cast<float>(box.getHeight());
    box.setContentSize({box.getContentSize().width, std::max(height, textHeight)});
}
