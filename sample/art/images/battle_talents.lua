-- Dian Wei's link on his allies, and his return to full life.
effect(609507, pulsing(medal {56, 56, "援", color = TEAL}))
effect(509507, spreading(glow {220, 220, color = GOLD} .. ring {200, 200, color = GOLD}))

-- The buff of the sample's first trigger, which raises attack and defence.
effect(8801, pulsing(medal {56, 56, "勇", color = RED}))
