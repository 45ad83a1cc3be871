-- Marks on the town's map.

effect(1034, spreading(ring {96, 44, thickness = 5} .. ring {52, 24, thickness = 4}), {fps = 16, foot = {48, 22}}) -- a tap
effect(1005, pulsing(glow {200, 90, color = "#d9f2ea"} .. ring {150, 60, color = "#d9f2ea"} .. ring {100, 40, color = GOLD}),
    {fps = 8, foot = {100, 45}}) -- an exit

-- The marks of NPCs.
animation(1038, 1038, bobbing(word {44, 52, "！"}))
animation(1038, 1039, bobbing(word {44, 52, "？"}))
animation(1038, 1040, bobbing(medal {44, 44, "商", color = TEAL}))

-- Shadows; that of a mount is drawn 50 pixels higher.
image("img/img2547.png", glow {84, 26, color = NIGHT, opacity = 0.55})
image("2.0/img/110002.png", drawing(170, 136, placed(0, 100, glow {170, 36, color = NIGHT, opacity = 0.55}.body)))

-- The titles of players, the auras of the strongest, and the sabers of the advanced.
image("2.0/name/new01201.png", banner {150, 36, "义薄云天", color = darker(RED, 0.4)})
effect(10000001, pulsing(banner {170, 40, "威震四方", color = darker(PURPLE, 0.4)}))
image("2.0/name/new01233.png", banner {150, 36, "天下第一"})
image({"2.0/name/new01234.png", "2.0/name/new01238.png"}, banner {150, 36, "天下第二", textColor = MIST})
image("2.0/name/new03301.png", medal {26, 26, "义"})
image("rank/new00801.png", star {22, 22})
image("tribe/new00825.png", shape {52, 56, "M12 4V96M12 8L92 30 12 58Z", color = RED})
effect(1071, pulsing(blank {170, 60} .. panel {150, 32, opacity = 0.6}))
for i, color in ipairs {GREEN, BLUE, PURPLE, RED, GOLD} do
    effect(1045 + i, pulsing(glow {130, 44, color = color} .. ring {112, 34, color = lighter(color, 0.4)}), {foot = {65, 22}})
    effect(1090 + i, bobbing(shape {22, 90, "M50 98L30 84V24H4V18H40V2H60V18H96V24H70V84Z", color = lighter(color, 0.4)}))
end

-- The main screen.
image("MainInterfaceImg/plate.png", panel {320, 104, opacity = 0.78, radius = 10})
image("MainInterfaceImg/button.png", medal {76, 76, color = darker(TEAL, 0.35)})
image("MainInterfaceImg/buttonPressed.png", medal {76, 76, color = RED})
image("img/new00641.png", medal {64, 64, "信"}) -- a parked question
