#pragma once

#include "VLButton.h"
#include "VLDragNode.h"
#include "VLEvent.h"

namespace VLEngine {
class VLButton;
}

// What message boxes, tips and small windows have in common: a framed panel in the middle of the screen.
// While it is visible, nothing below it gets a touch.
class ModalPanel : public VLEngine::VLDragNode {
public:
    // The tag of a panel that reports its end when the player has chosen nothing.
    static constexpr int kNothingChosen = 1024;

    bool init() override;

    // It can't be dragged.
    void touchesBegan(engine::TouchSet& touches) override;
    void touchesMoved(engine::TouchSet& touches) override;
    void touchesCancelled(engine::TouchSet& touches) override { touchesMoved(touches); }
    void touchesEnded(engine::TouchSet& touches) override;

protected:
    static constexpr engine::Size kButtonSize{48, 26};  // design units
    // Above whatever else the panel holds.
    static constexpr int kButtonZOrder = 100;

    // A button with a text of the language table, hidden and without a place.
    VLEngine::VLButton* addButton(const char* textKey,
                                  const VLEngine::VLEvent<VLEngine::VLButton>::Native& clicked,
                                  int skin = VLEngine::EnumBtnType9Atlas);
    static void setCaption(VLEngine::VLButton* button, const char* text);
    // The font size is in design units. A long caption gets a smaller one.
    static void setCaption(VLEngine::VLButton* button, const char* text, float fontSize, engine::Color color);
    void moveToCenter();
    // The player has tapped, on the panel or beside it.
    virtual void onTapped(bool inside) {}
};
