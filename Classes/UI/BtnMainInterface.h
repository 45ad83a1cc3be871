#pragma once

#include "VLButton.h"

namespace VLEngine {
class VLLabel;
}
class CountDownNode;

// An entry of the main screen, or of a list of activities. It can count down to the moment when it opens;
// then it changes its picture and shines.
class BtnMainInterface : public VLEngine::VLButton {
public:
    BtnMainInterface();
    ~BtnMainInterface() override;

    // A missing image is replaced by a plain one. Returns null when that is missing too, and for a caption
    // without a picture.
    static BtnMainInterface* getMainInterfaceButton(const char* picture, const char* caption = nullptr,
                                                    int seconds = 0);
    bool initWithPathTextTime(const char* picture, const char* caption, int seconds);

    // Sets the caption. Nothing happens on a button that was made without one.
    void setText(const char* text);
    // Returns the seconds that the button was made with; 0 when it doesn't count down.
    int getTimeCount() const;
    // Shows or hides the ring that shines around the button.
    void setApertureVisible(bool visible);
    bool getApertureVisible() const { return shines_; }

private:
    void addCaption(const char* text);
    void addCountDown(int seconds);
    void timeOverCallBack();

    engine::Ref<VLEngine::VLLabel> caption_;
    engine::Ref<CountDownNode> countDown_;
    VLEngine::VLString picture_;
    bool shines_ = false;
};
