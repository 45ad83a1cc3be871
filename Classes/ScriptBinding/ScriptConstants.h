#pragma once

// Constants that only scripts use.
// tolua_begin
enum {
    // Points of the window that layouts are made for, and of its frame.
    WindowsWidth = 480,
    WindowsHeight = 320,
    Window_title_height = 48,
    Window_both_side_weight = 6,
    Window_bottom_side_height = 6,
    LeftWidth = 468,
    LeftHeight = 266,

    loadAni = 1775  // the animation shown while something loads
};

enum { imgType, colorType, textType };

// The way in which the arrow of a guide points.
enum Enum_Direction { Right_Direction = 1, Left_Direction, Top_Direction, Bottom_Direction };

// Where an animation's frames come from: a data file or a property list.
enum { FrameTypeDat, FrameTypePlist };
// tolua_end
