-- Marks on the town's map.

effect(1034, spreading(ring {96, 44, thickness = 5} .. ring {52, 24, thickness = 4}), {fps = 16, foot = {48, 22}}) -- a tap
effect(1005, pulsing(glow {200, 90, color = "#d9f2ea"} .. ring {150, 60, color = "#d9f2ea"} .. ring {100, 40, color = GOLD}),
    {fps = 8, foot = {100, 45}}) -- an exit
