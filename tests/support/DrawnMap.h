#pragma once

#include "support/Stage.h"
#include "vlengine/VLAnimation.h"
#include "vlengine/VLMainScene.h"

#include <string>
#include <vector>

namespace test {

// A map for tests, drawn as text: '#' is a wall, 'o' hides who stands there, a digit is a dynamic mask. Cells
// are 40 pixels wide; ground and walls have plain colours. It keeps what it is told.
class DrawnMap : public VLEngine::VLMainScene {
public:
    static constexpr float kCell = 40;
    static constexpr engine::Color kGround{80, 160, 80};
    static constexpr engine::Color kWall{90, 90, 90};

    // Shown on the stage and loaded.
    static DrawnMap* on(Stage& stage, const std::vector<std::string>& lines);
    void load(Stage& stage, const std::vector<std::string>& lines);
    // Writes the map's files and gives the map's full path.
    static std::string write(const TemporaryFolder& folder, const char* name,
                             const std::vector<std::string>& lines);

    void didFinishLaunching() override { ++launches; }
    void didLaunchingError(const char* text) override { errors.emplace_back(text); }
    void onTouchAtMap(const engine::Point& mapPoint) override { taps.push_back(mapPoint); }

    static engine::Point middleOf(int column, int row) {
        return {(static_cast<float>(column) + 0.5F) * kCell, (static_cast<float>(row) + 0.5F) * kCell};
    }

    int launches = 0;
    std::vector<std::string> errors;
    std::vector<engine::Point> taps;
};

// Frames of one plain colour each, as large as their box; the foot is in the middle of the lower edge.
VLEngine::VLAnimation* paintedAnimation(engine::Size size, const std::vector<engine::Color>& frames,
                                        VLEngine::EnumFrameAnchor anchor = VLEngine::EnumFrameAnchorFoot);

}  // namespace test
