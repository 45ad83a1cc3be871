#pragma once

#include "PictureTile.h"
#include "VLNode.h"

namespace VLEngine {

// The colour of a bar.
// tolua_begin
enum EnumProgressBarType {
    EnumProgressBarTypeGay,
    EnumProgressBarTypeRed,
    EnumProgressBarTypeBlue,
    EnumProgressBarTypeGreen,
    EnumProgressBarTypeBlack,
    EnumProgressBarTypeYellow,
    EnumProgressBarBattleTypeRed,
    EnumProgressBarLoadingMap
};
// tolua_end

// A horizontal bar that shows a value against its maximum: a left cap, a middle cut to the value, and a right
// cap after it. Shows nothing while either number is 0.
class VLProgressBar : public VLNode {
public:
    // The update window uses this kind; scripts have no name for it.
    static constexpr int kUpdateBar = EnumProgressBarLoadingMap + 1;

    static VLRuntimeClass classVLProgressBar;
    VLRuntimeClass* getRuntimeClass() const override { return &classVLProgressBar; }

    // Null for an unknown type, or when one of its three pictures is missing.
    static VLProgressBar* barWithType(int type) {
        return engine::make<VLProgressBar>(&VLProgressBar::initWithType, type);
    }
    bool initWithType(int type);

    void setMaxValue(unsigned value);
    unsigned getMaxValue() const { return maxValue_; }
    // A value above the maximum makes the bar longer than its pictures. A bar that shows something takes back
    // the size of a full one.
    void setValue(unsigned value);
    unsigned getValue() const { return value_; }
    // Sets the value by the length of the filled part, in pixels of the middle picture. Longer ones are
    // ignored.
    void setWidth(float pixels);
    // The length of the filled part when the bar is full, in points.
    float getFullWidth() const;

    void draw() override;

private:
    bool showsNothing() const { return maxValue_ == 0 || value_ == 0; }
    void takeFullSize();

    VLTile left_;
    VLTile middle_;
    VLTile right_;
    unsigned maxValue_ = 0;
    unsigned value_ = 0;
};

}  // namespace VLEngine
