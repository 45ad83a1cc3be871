#pragma once

#include "engine/Geometry.h"

#include <cstdint>
#include <memory>
#include <vector>

namespace engine {

class Renderer;

// Pixels as read back from the screen: rows from the top, four bytes (red, green, blue, alpha) each.
struct Pixels {
    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> rgba;

    Color at(int x, int y) const;
    bool savePng(const char* path) const;
};

enum class ViewKind {
    Window,    // a window on the desktop, drawn by the graphics card
    Offscreen  // no display; drawn by the software renderer, so pixels can be read back
};

// The surface that the game draws to, and the source of touches and typed text. The design size, in pixels,
// has the surface's aspect ratio; everything is scaled from it to the surface.
class View {
public:
    // Null, with a reason in the log, when there is no display. The system's silent fallback to drawing into
    // nothing is accepted only when SDL_VIDEODRIVER asks for it.
    static std::unique_ptr<View> open(ViewKind kind, int surfaceWidth, int surfaceHeight,
                                      const char* title = "");
    ~View();

    // The surface's size in pixels, then the design size that is stretched over it.
    void setFrameSize(int width, int height);
    bool create(float designWidth, float designHeight);

    Size frameSize() const;
    Size designSize() const;
    Renderer& renderer();

    // Hands waiting touches and typed text to the director's dispatchers. False once the player closed the
    // window.
    bool deliverInput();

    // Kinds 0 to 7 and 0 to 10, as the phone numbers them.
    void setKeyboardType(int type);
    void setReturnKeyType(int type);
    int keyboardType() const;
    int returnKeyType() const;
    void setKeyboardOpen(bool open);
    bool isKeyboardOpen() const;

    Pixels readPixels();

private:
    View();
    struct State;
    std::unique_ptr<State> state_;
};

}  // namespace engine
