#pragma once

#include "VLLabel.h"
#include "VLTextBox.h"
#include "engine/Array.h"

#include <string>

namespace test {

// The texts of all labels and text boxes shown below a widget, in drawing order and without separators.
inline std::string textsIn(engine::Node* widget) {
    if (!widget || !widget->getIsVisible()) return {};
    if (auto* box = dynamic_cast<VLEngine::VLTextBox*>(widget)) return box->getText();
    auto* label = dynamic_cast<VLEngine::VLLabel*>(widget);
    std::string texts = label ? label->getText() : "";
    if (engine::Array* children = widget->getChildren())
        for (const engine::Ref<engine::Object>& child : *children)
            texts += textsIn(static_cast<engine::Node*>(child.get()));
    return texts;
}

}  // namespace test
