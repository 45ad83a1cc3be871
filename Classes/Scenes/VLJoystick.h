#pragma once

#include "VLImage.h"
#include "VLNode.h"

// The joystick of the battle screen. It takes a finger that touches the lower two thirds of the window's left
// half, and reports the angle from its centre to that finger.
class VLJoystick : public VLEngine::VLNode {
public:
    // Gets the joystick and the angle in radians, counter-clockwise from the right.
    using MoveCallback = engine::Callback<VLEngine::VLNode*, float>;

    // Takes full paths; the background is not shown. Without its pad image the joystick ignores all touches.
    static VLJoystick* getJoystickWithImage(const char* background, const char* pad);
    bool initWithImage(const char* background, const char* pad);
    static VLJoystick* getJoystickWithContentSize(engine::Size size) {
        return engine::make<VLJoystick>(&VLJoystick::initWithContentSize, size);
    }
    bool initWithContentSize(engine::Size size);

    // Called at every move of the finger, and a few times a second while it rests.
    void setSelectorOnTouchesBegan(const MoveCallback& callback) { moved_ = callback; }
    void setSelectorOnTouchesEnded(const engine::Callback<>& callback) { ended_ = callback; }

    // Returns the angle of the way from q to p, in radians.
    static float getDir(engine::Point p, engine::Point q);
    // Returns how steep the way from q to p is, from 0 to 90 degrees.
    static float getAngle(engine::Point p, engine::Point q);
    // Returns where the arrow stands for an angle.
    engine::Point getDirectionMove(float angle) const;

    // Stops the reports for a resting finger.
    void resetData();
    // Ends the steering as if the finger had been lifted.
    void clearData();

    void touchesBegan(engine::TouchSet& touches) override;
    void touchesMoved(engine::TouchSet& touches) override;
    void touchesEnded(engine::TouchSet& touches) override;
    void touchesCancelled(engine::TouchSet& touches) override { touchesEnded(touches); }

private:
    bool isInZone(const engine::Touch& touch) const;
    engine::Point restingCenter() const;
    void updatePos(float seconds);

    MoveCallback moved_;
    engine::Callback<> ended_;
    engine::Ref<VLEngine::VLImage> pad_;
    engine::Weak<engine::Touch> finger_;
    engine::Point touchPoint_;
    engine::Point center_;
    bool isUpdateScheduled_ = false;
};
