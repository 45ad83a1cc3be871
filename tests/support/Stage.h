#pragma once

#include "engine/Geometry.h"
#include "engine/Image.h"
#include "engine/Node.h"
#include "engine/Scene.h"
#include "engine/TouchDispatcher.h"
#include "support/Files.h"

#include <gtest/gtest.h>

#include <cstdint>
#include <map>

namespace test {

// The game without a display, and a player in front of it. Frames are 1/60 s and run only when the player
// does something; the clock goes with them. Points are the world's, y up.
//
//     test::Stage stage;
//     stage.show(window);
//     stage.tap(*button);
//     stage.type("文字");
//     stage.wait(0.5F);
//
// Files are found in the sample world's resources; what is written goes to an empty folder. Everything ends
// with the object.
class Stage {
public:
    static constexpr float kFrameSeconds = 1.0F / 60;

    // A resource folder that is given outlives the stage, and takes the place of folder().
    explicit Stage(engine::Size size = {960, 640}, std::string resourceFolder = {});
    ~Stage();
    Stage(const Stage&) = delete;
    Stage& operator=(const Stage&) = delete;

    // Adds it to the running scene. A scene takes the running one's place.
    void show(engine::Node* node);
    void show(engine::Scene* scene);

    // Each takes a frame. Several fingers may be down at once.
    void press(engine::Point place, int finger = 0);
    void moveTo(engine::Point place, int finger = 0);
    void release(int finger = 0);
    // Takes no frame, so that several touches fall into one.
    void touch(engine::TouchPhase phase, int finger, engine::Point place);

    void tap(engine::Point place);
    void tap(const engine::Node& node) { tap(centerOf(node)); }
    void drag(engine::Point from, engine::Point to, float seconds = 0.25F);
    void type(const char* text);
    void pressBackspace();
    void wait(float seconds);
    // Runs one frame that takes as long as this many, as on a slow phone.
    void nextFrame(int length = 1);

    engine::Image picture() const;
    engine::Color colorAt(engine::Point place) const;

    // Seconds since 1970.
    void setClock(std::int64_t seconds);

    // The resource folder, where a test may put files of its own; the folder to write in is "files/" below
    // it.
    const TemporaryFolder& folder() const { return folder_; }

    static engine::Point centerOf(const engine::Node& node);

private:
    TemporaryFolder folder_;
    std::map<int, engine::Ref<engine::Touch>> fingers_;
    std::int64_t clockStart_ = 0;
    std::int64_t framesSinceStart_ = 0;
};

// Whether a picture is the one stored as tests/pictures/<name>.png. When it is not, the new one is saved in
// the build folder, from where it can take the stored one's place.
testing::AssertionResult looksLike(const engine::Image& picture, const char* name);

}  // namespace test
