#pragma once

#include "App/AppDelegate.h"
#include "engine/Touch.h"
#include "support/Stage.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace test {

// Sets one of the desktop shell's system properties, such as "game.statistics".
void setJavaProperty(const char* name, const std::string& value);

// The whole game as it runs on one phone: library and desktop shell, on a stage. A process holds one at a
// time. Journeys reach it through Player::ask().
class Device {
public:
    struct Settings {
        engine::Size size{960, 640};
        std::string account;
        std::string folder;  // the resource folder; the game writes below it
        std::string buildName;
    };

    // Starts the game.
    explicit Device(const Settings& settings);
    ~Device();
    static Device& current() { return *current_; }

    void runFrame();
    // Has the next frame fill pixels, for picture().
    void drawNextFrame();
    // Has the next frame take as long as this many.
    void stretchNextFrame(int length) { nextFrameLength_ = length; }
    engine::Image picture() const { return stage_.picture(); }
    void touch(engine::TouchPhase phase, int finger, engine::Point place) {
        stage_.touch(phase, finger, place);
    }
    AppDelegate& application() { return application_; }
    // Whether frames wait for the workers, as they do at first. Without that, they finish in real time.
    void setWaitsForWorkers(bool waits) { waitsForWorkers_ = waits; }

    // Every text of the last frame, a line each.
    std::string shownTexts() const;
    // The middle of the topmost text on the screen that is this one, or else that contains it.
    std::optional<engine::Point> placeOfText(std::string_view text) const;
    std::vector<engine::Rect> placesOfTexts() const;
    // The lines of the engine's log since the last call.
    std::string takeLog() { return std::exchange(log_, {}); }

private:
    struct ShownText {
        const void* source;
        std::string text;
        engine::Rect place;
    };
    void noteText(const void* source, const std::string& text, const engine::Rect& place);

    static inline Device* current_ = nullptr;

    Stage stage_;
    AppDelegate application_;
    std::vector<ShownText> texts_;
    std::string log_;
    int nextFrameLength_ = 1;
    bool waitsForWorkers_ = true;
};

}  // namespace test
