#pragma once

#include "UI/TipWindow.h"
#include "VLButton.h"

// What the update's two small windows share: a text box and buttons of their own, and no closing by a tap
// beside them. Measures are design units.
class UpdateDialog : public TipWindow {
public:
    VLEngine::VLTextBox* getTextBox() const { return textBox_; }
    // Does nothing without a running scene.
    void addToCurScene();

protected:
    bool initDialog(engine::Size size);
    void addTextBox(engine::Size size, engine::Point center);
    // The button's tag is its number among the captions, which are separated by "_".
    void addChoice(VLEngine::VLButton* button, const char* captions, int number, float x);
    virtual void onClickReturn(VLEngine::VLButton* button) = 0;

private:
    VLEngine::VLTextBox* textBox_ = nullptr;  // a child
};
