#pragma once

#include "engine/Geometry.h"
#include "engine/Image.h"

#include <memory>

namespace engine {

class Renderer;

enum class ViewKind {
    Window,    // a window on the desktop, drawn by the graphics card
    Offscreen  // no display; drawn by the software renderer
};

// The surface that the game draws to, and the source of touches and typed text. The design size, in points,
// is stretched over the surface.
class View {
public:
    // Null, with a reason in the log, when there is no display. The system's silent fallback to drawing into
    // nothing is accepted only when SDL_VIDEODRIVER asks for it.
    static std::unique_ptr<View> open(ViewKind kind, int surfaceWidth, int surfaceHeight,
                                      const char* title = "");
    ~View();

    // Sets the design size; until then it is the surface's.
    void create(float designWidth, float designHeight);

    Size frameSize() const;
    Size designSize() const;
    Renderer& renderer();

    // Hands waiting touches and typed text to the director's dispatchers. False once the player closed the
    // window.
    bool deliverInput();
    // Whether the player has put the window away.
    bool isHidden() const;

    // The keyboard on a phone's screen, in kinds 0 to 7 and 0 to 10. A desktop's keys reach the receiver of
    // typed text whatever is set here.
    void setKeyboardType(int type);
    void setReturnKeyType(int type);
    int keyboardType() const;
    int returnKeyType() const;
    void setKeyboardOpen(bool open);
    bool isKeyboardOpen() const;

    // What the last frame drew.
    Image readPixels();

private:
    View();
    struct State;
    std::unique_ptr<State> state_;
};

}  // namespace engine
