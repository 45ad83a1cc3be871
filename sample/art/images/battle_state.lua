-- What the battles' scripts and companions show.

image("battle/door.png", banner {180, 56, "关口在右"})
-- The middle of the frame lies at the hero's feet, so the companion floats behind his shoulder.
local companion = glow {200, 260, color = PAPER, opacity = 0.5} .. figure {160, 220, 500005}
effect(7001, appearing(drawing(340, 560, companion.body)))
effect(7002, spreading(ring {150, 150, color = lighter(BLUE, 0.4), thickness = 6}))
