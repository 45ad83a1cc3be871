#pragma once

#include "VLButton.h"
#include "VLDragNode.h"
#include "VLEdit.h"
#include "VLLabel.h"

namespace gallery {

inline constexpr engine::Size kPageSize{740, 540};
inline constexpr engine::Color kGold{240, 214, 158, 255};
inline constexpr engine::Color kCream{236, 226, 204, 255};

// A sheet of the gallery with some widgets on it. Places are points from its lower left corner.
class Page : public VLEngine::VLDragNode {
public:
    bool init() override;
    void draw() override;

protected:
    // What the page is about, at its top.
    void addHeading(const char* title, const char* explanation);
    VLEngine::VLLabel* addText(const char* text, engine::Point place, float size = 20,
                               engine::Color color = kCream);
    VLEngine::VLButton* addButton(const char* title, const engine::Rect& place,
                                  const VLEngine::VLEvent<VLEngine::VLButton>::Native& clicked);
};

// A widget with its lower left corner there.
template <class Widget>
Widget* placed(Widget* widget, engine::Point place) {
    widget->setPosition(place);
    return widget;
}

// A sheet with a frame of the toolkit.
VLEngine::VLDragNode* framed(unsigned char frameType, engine::Size size);

// Puts a field that has its place into a frame there, in the gallery's colours.
void frameField(VLEngine::VLEdit& field);

}  // namespace gallery
