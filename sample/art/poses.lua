-- The motions of all figures, as key poses. bodies.lua says what the numbers mean.

local REST = {
    forward = 0, rise = 0, turn = 0, lying = 0, lean = 2, nod = 0, eyes = 1, thigh = 14, knee = 12, backThigh = -12, backKnee = 6,
    arm = 4, elbow = 38, blade = 112, backArm = -8, backElbow = 36,
}
local function pose(changes, base) return setmetatable(changes, {__index = base or REST}) end

local BREATHING = pose {lean = 4, nod = 2, thigh = 19, knee = 22, backThigh = -9, backKnee = 14, elbow = 33, blade = 108}
local STRIDE = pose {lean = 11, thigh = 40, knee = 14, backThigh = -30, backKnee = 32, arm = -32, blade = 75, backArm = 34, backElbow = 60, rise = 3}
local OTHER_STRIDE = pose({thigh = -30, knee = 32, backThigh = 40, backKnee = 14, arm = 18, blade = 110, backArm = -40}, STRIDE)
local PASSING = pose({thigh = 4, knee = 16, backThigh = 20, backKnee = 85, arm = -6, blade = 92, backArm = -4, rise = 0}, STRIDE)
local OTHER_PASSING = pose({thigh = 20, knee = 85, backThigh = 4, backKnee = 16}, PASSING)
local RIDING = pose {lying = 1, rise = 82, lean = 3, thigh = 52, knee = 62, backThigh = 52, backKnee = 62, arm = 22, blade = 150, backArm = 35}

local FLINCH = pose {forward = -7, lean = -24, nod = -16, eyes = 0, thigh = 24, backThigh = -20, backKnee = 22, arm = 40, blade = 150, backArm = 55}
local FLYING = pose({turn = -58, lying = 0.6, thigh = 42, knee = 40, backThigh = 14, backKnee = 45, arm = 85, backArm = 110}, FLINCH)
local LYING = pose {turn = -88, lying = 1, lean = 0, eyes = 0, thigh = 22, knee = 42, backThigh = 2, arm = 6, elbow = 4, blade = 4, backArm = 14, backElbow = 4}
local KNEELING = pose {lean = 28, thigh = 82, knee = 110, backThigh = 6, backKnee = 100, arm = 28, elbow = 20, blade = 70}
local LEAPING = pose {rise = 14, thigh = 60, knee = 90, backThigh = -8, backKnee = 60, arm = 110, blade = 190, backArm = -50}

local LUNGE = pose {forward = 14, lean = 22, thigh = 52, knee = 46, backThigh = -42, backKnee = 6, backArm = -58, backElbow = 20}
local RAISED = pose {forward = -4, lean = -12, arm = 165, elbow = 40, blade = 255, backArm = 40}
local CUT_DOWN = pose({arm = 48, elbow = 4, blade = 58}, LUNGE)
local DRAWN_BACK = pose {forward = -3, lean = 14, thigh = 30, knee = 36, backThigh = -22, backKnee = 20, arm = -52, elbow = 10, blade = -50}
local CUT_UP = pose({lean = -8, arm = 138, elbow = 10, blade = 172}, LUNGE)
local AIMED = pose {forward = -8, lean = -6, arm = -55, elbow = 125, blade = 92, backArm = 60}
local THRUST = pose({forward = 22, arm = 88, elbow = 0, blade = 90}, LUNGE)
local HIGH = pose({arm = 175, elbow = 45, blade = 265, lean = -16, rise = 30}, LEAPING)
local SMASH = pose({lean = 38, thigh = 72, knee = 84, backThigh = -54, arm = 46, elbow = 0, blade = 72}, LUNGE)
local SWEPT_BACK = pose({forward = -4, lean = -10, arm = -88, elbow = 0, blade = -92, backArm = 70}, LUNGE)

-- A motion lasts so many frames of a thirtieth of a second, through which its key poses are spread evenly.
ACTIONS = {
    [101] = {frames = 36, hold = 6, REST, BREATHING, REST},
    [102] = {frames = 16, STRIDE, PASSING, OTHER_STRIDE, OTHER_PASSING, STRIDE},
    [130] = {frames = 36, hold = 18, RIDING, pose({lean = 5}, RIDING), RIDING},
    [131] = {frames = 16, hold = 4, pose({lean = 12}, RIDING), pose({lean = 17, rise = 87}, RIDING), pose({lean = 12}, RIDING)},
}
HURTS = {
    [103] = {frames = 10, FLINCH, FLINCH, REST},
    [104] = {frames = 8, FLINCH, FLYING, LYING, LYING},
    [105] = {frames = 6, hold = 6, LYING, LYING},
    [106] = {frames = 6, hold = 6, FLYING, FLYING},
    [107] = {frames = 8, FLINCH, FLYING, FLYING},
    [108] = {frames = 10, LYING, KNEELING, REST},
    [109] = {frames = 4, hold = 4, LEAPING, LEAPING},
    [110] = {frames = 4, hold = 4, LEAPING, LEAPING},
    [111] = {frames = 4, hold = 4, LEAPING, LEAPING},
    [125] = {frames = 6, hold = 6, FLINCH, FLINCH},
}
-- A blow lands in the middle of its motion, where the skill tables have the hit tested.
SWINGS = {
    {frames = 10, RAISED, RAISED, CUT_DOWN, CUT_DOWN, CUT_DOWN},
    {frames = 10, CUT_DOWN, DRAWN_BACK, CUT_UP, CUT_UP, CUT_UP},
    {frames = 10, AIMED, AIMED, THRUST, THRUST, THRUST},
    {frames = 16, KNEELING, HIGH, SMASH, SMASH, BREATHING},
    {frames = 14, AIMED, THRUST, THRUST, THRUST, THRUST, THRUST, THRUST, BREATHING},
    {frames = 16, REST, RAISED, CUT_DOWN, CUT_DOWN, BREATHING},
    {frames = 24, SWEPT_BACK, THRUST, SWEPT_BACK, THRUST, SWEPT_BACK, THRUST, SWEPT_BACK},
    {frames = 16, DRAWN_BACK, DRAWN_BACK, pose({rise = 22}, CUT_UP), pose({rise = 16}, CUT_UP), BREATHING},
    {frames = 36, KNEELING, HIGH, HIGH, SMASH, SMASH, SMASH, SMASH, SMASH, SMASH, BREATHING},
}
-- Monsters wind up for longer, so that a player sees the blow coming.
SLOW_BLOW = {frames = 24, REST, RAISED, RAISED, CUT_DOWN, CUT_DOWN, CUT_DOWN, REST}
BITE = {frames = 20, REST, AIMED, AIMED, pose({rise = 10}, THRUST), THRUST, BREATHING, REST}

-- The pose at a progress from 0 to 1.
function poseAt(motion, progress)
    local position = progress * (#motion - 1)
    local index = math.floor(position)
    local from, to, blended = motion[index + 1], motion[index + 2], {}
    for name in pairs(REST) do blended[name] = from[name] + (to[name] - from[name]) * (position - index) end
    return blended
end
RESTING_POSE = REST
-- What the hand holds points up, since dialogues leave no room beside a figure.
TALKING_POSE = pose {blade = 168}
