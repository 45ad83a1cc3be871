#pragma once

#include "vlengine/VLTile.h"

#include <optional>

// The shadow under a fighter, and the marker that bobs over the hero and its own camp.
class RoleMarks {
public:
    // Both do nothing when the image is missing. Without a figure, the marker takes a default height.
    void showShadow(const char* image);
    void showMarker(std::optional<float> figureHeightInPixels);

    bool hasShadow() const { return ShadowSprite.has_value(); }
    bool hasMarker() const { return MarkerSprite.has_value(); }
    float shadowHalfWidth() const { return ShadowHalfSize.width; }

    // Moves the marker by one pixel and draws both. Sizes are in points.
    void draw(engine::Point foot, engine::Size map);

private:
    void bobMarker();

    std::optional<VLEngine::VLTile> ShadowSprite;
    std::optional<VLEngine::VLTile> MarkerSprite;
    engine::Size ShadowHalfSize;
    engine::Point MarkerOffset;  // half the marker's width, and its lowest height
    int MarkerBobY = 0;
    bool IsMarkerRising = true;
};
