/*
 * Runs the engine by hand in an offscreen view and plays the part of the person in front of it.
 * Gestures are built from touch(), which hands a touch to the director at once, and nextFrame(),
 * which moves the time of day and steps the director by the same length. Nothing else lets time
 * pass, so a test gets the same frames on each run. The constructor prepares folders, clock, view
 * and first scene in that order, and the destructor takes the director down again.
 */
#include "support/Stage.h"

#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/TextInput.h"
#include "engine/TouchDispatcher.h"
#include "engine/View.h"
#include "support/BuildPaths.h"
#include "vlengine/VLPath.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <stdexcept>

namespace test {

using engine::director;
using engine::Point;
using engine::TouchPhase;

namespace {

// Has to agree with Stage::kFrameSeconds: the clock is computed from this one and the director is
// stepped by the other.
constexpr int kFramesPerSecond = 60;
constexpr std::int64_t kNewYear2020 = 1577836800;
// Of each colour channel; the last bit may differ between processors.
constexpr int kToleratedDifference = 2;

}  // namespace

// Folders and clock are set before the view and the first scene exist, so whatever starts with
// them already finds the test's files and time.
Stage::Stage(engine::Size size, std::string resourceFolder) {
    if (resourceFolder.empty()) resourceFolder = folder_.path().string();
    VLEngine::VLPath::setFolders(resourceFolder, resourceFolder + "/files/", sampleResources);
    setenv("XDG_DATA_HOME", resourceFolder.c_str(), 1);  // where the system keeps what belongs to the player
    setClock(kNewYear2020);

    auto view = engine::View::open(engine::ViewKind::Offscreen, static_cast<int>(size.width),
                                   static_cast<int>(size.height));
    if (!view) throw std::runtime_error("no view without a display");
    director()->setView(std::move(view));
    director()->startScene(engine::Scene::scene());
}

// The body runs before the members are destroyed, so the folder and the touches still exist while
// the director is purged.
Stage::~Stage() {
    engine::purgeDirector();
    engine::resetTimeOfDay();
}

void Stage::show(engine::Node* node) {
    director()->runningScene()->addChild(node);
    nextFrame();
}

void Stage::show(engine::Scene* scene) {
    director()->replaceScene(scene);
    nextFrame();
}

Point Stage::centerOf(const engine::Node& node) {
    // The size of the node itself: a scroll box would give that of its content.
    return node.toWorld(node.Node::getContentSize().middle());
}

void Stage::nextFrame(int length) {
    framesSinceStart_ += length;
    constexpr std::int64_t kMicroseconds = 1'000'000;
    // Computed from the total of frames rather than added up, so that rounding does not gather:
    // frame 1 is at 16666 µs, frame 60 at exactly one second.
    const std::int64_t passed = framesSinceStart_ * kMicroseconds / kFramesPerSecond;
    engine::setTimeOfDay(
        {clockStart_ + passed / kMicroseconds, static_cast<std::int32_t>(passed % kMicroseconds)});
    director()->step(kFrameSeconds * static_cast<float>(length));
}

// Began makes the touch, and the other phases look it up; for a finger that is not down nothing is
// dispatched. When the touch ends, `place` is ignored and the touch keeps its last position, which
// is why release() can pass an empty point.
void Stage::touch(TouchPhase phase, int finger, Point place) {
    if (phase == TouchPhase::Began) fingers_[finger] = engine::make<engine::Touch>();
    // A counted reference of its own: the erase below drops the one in the map, and the touch must
    // last until it has been dispatched.
    const engine::Ref<engine::Touch> touch = fingers_[finger];
    if (!touch) return;
    if (phase == TouchPhase::Began || phase == TouchPhase::Moved)
        touch->moveTo(director()->viewToWorld(place));
    else
        fingers_.erase(finger);
    engine::TouchSet touches;
    touches.add(touch);
    director()->touches().dispatch(phase, touches);
}

void Stage::press(Point place, int finger) {
    touch(TouchPhase::Began, finger, place);
    nextFrame();
}

void Stage::moveTo(Point place, int finger) {
    touch(TouchPhase::Moved, finger, place);
    nextFrame();
}

void Stage::release(int finger) {
    touch(TouchPhase::Ended, finger, {});
    nextFrame();
}

void Stage::tap(Point place) {
    press(place);
    release();
}

void Stage::drag(Point from, Point to, float seconds) {
    press(from);
    // At least one step, so that a drag of no length in time still arrives. The default 0.25 s
    // makes 15 steps, and 17 frames with press and release.
    const int steps = std::max(1, static_cast<int>(std::lround(seconds * kFramesPerSecond)));
    for (int i = 1; i <= steps; ++i)
        moveTo(from + (to - from) * (static_cast<float>(i) / static_cast<float>(steps)));
    release();
}

void Stage::type(const char* text) {
    director()->textInput().insertText(text);
    nextFrame();
}

void Stage::pressBackspace() {
    director()->textInput().deleteBackward();
    nextFrame();
}

void Stage::wait(float seconds) {
    // Rounded to whole frames: 0.55 s runs 33 of them, and less than half a frame runs none.
    for (long frames = std::lround(seconds * kFramesPerSecond); frames > 0; --frames) nextFrame();
}

engine::Image Stage::picture() const {
    return director()->view()->readPixels();
}

engine::Color Stage::colorAt(Point place) const {
    // World y goes up while the rows of the picture go down: in a picture 640 high, y 0.5 is row
    // 639.
    const engine::Image shown = picture();
    return shown.at(static_cast<int>(std::floor(place.x)),
                    shown.height - 1 - static_cast<int>(std::floor(place.y)));
}

// Moves the time of day only; the director is not stepped, so to the game this looks like a jump
// of the clock. Frames are counted afresh from here.
void Stage::setClock(std::int64_t seconds) {
    clockStart_ = seconds;
    framesSinceStart_ = 0;
    engine::setTimeOfDay({seconds, 0});
}

testing::AssertionResult looksLike(const engine::Image& picture, const char* name) {
    const std::string file = std::string(name) + ".png";
    const auto stored =
        engine::Image::load((std::filesystem::path(sourceFolder) / "tests/pictures" / file).c_str());
    const auto isClose = [](std::uint8_t a, std::uint8_t b) {
        return std::abs(a - b) <= kToleratedDifference;
    };
    // The height needs no check of its own: with equal widths, another height means another number
    // of bytes, and the ranges are unequal. A picture that is not stored yet counts as different,
    // and so gets saved below.
    if (stored && stored->width == picture.width && std::ranges::equal(stored->rgba, picture.rgba, isClose))
        return testing::AssertionSuccess();

    const auto folder = std::filesystem::path(buildFolder) / "pictures";
    std::filesystem::create_directories(folder);
    const std::string saved = (folder / file).string();
    picture.savePng(saved.c_str());
    return testing::AssertionFailure() << "differs from tests/pictures/" << file << ": see " << saved;
}

}  // namespace test
