/*
 * Draws the shadow at a fighter's foot and the bobbing marker above it. The show methods load a
 * tile and work out its offset; draw then places what was loaded and moves the marker one step, so
 * the bobbing keeps pace with the draw calls.
 */
#include "Battle/Fighters/RoleMarks.h"

#include "PictureTile.h"
#include "UI/Build.h"
#include "engine/Director.h"

namespace {

constexpr const char* kMarkerImage = "img/new00621.png";

// Heights in pixels.
constexpr float kMarkerGap = 10;
constexpr float kMarkerHeightWithoutFigure = 250;
constexpr int kMarkerBobRange = 30;

}  // namespace

void RoleMarks::showShadow(const char* image) {
    ShadowSprite = VLEngine::pictureTile(uiImagePath(image));
    if (ShadowSprite) ShadowHalfSize = ShadowSprite->pictureSize() * 0.5F;
}

void RoleMarks::showMarker(std::optional<float> figureHeightInPixels) {
    MarkerSprite = VLEngine::pictureTile(uiImagePath(kMarkerImage));
    if (!MarkerSprite) return;
    const engine::Size size = MarkerSprite->pictureSize();
    // With a figure of 200 and an image of 40, the tile starts 250 above the foot and ends 10
    // above the figure.
    MarkerOffset = {size.width / 2, figureHeightInPixels ? *figureHeightInPixels + size.height + kMarkerGap
                                                         : kMarkerHeightWithoutFigure};
    MarkerBobY = static_cast<int>(MarkerOffset.y);
}

void RoleMarks::bobMarker() {
    // The limits and the steps are whole numbers, so the equality tests can't be stepped over.
    // From 250 it climbs to 280 and turns.
    const int lowest = static_cast<int>(MarkerOffset.y);
    if (MarkerBobY == lowest + kMarkerBobRange) IsMarkerRising = false;
    if (MarkerBobY == lowest) IsMarkerRising = true;
    MarkerBobY += IsMarkerRising ? 1 : -1;
}

void RoleMarks::draw(engine::Point foot, engine::Size map) {
    const float pixels = engine::director()->contentScaleFactor();
    const auto drawTile = [&](VLEngine::VLTile& tile, engine::Point toFoot) {
        tile.setViewportSize(map * pixels);
        tile.setPosition(foot * pixels - toFoot);
        tile.draw();
    };
    if (ShadowSprite) drawTile(*ShadowSprite, {ShadowHalfSize.width, ShadowHalfSize.height});
    if (!MarkerSprite) return;
    bobMarker();
    drawTile(*MarkerSprite, {MarkerOffset.x, static_cast<float>(MarkerBobY)});
}
