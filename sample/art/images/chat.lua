-- The chat window, its notices, and the dialogues of NPCs.

image("img/new00512.png", word {110, 46, "聊天", color = GOLD})
for name, title in pairs {new00513 = "世界", new00514 = "私聊", new00510 = "帮会", new00515 = "队伍", new00853 = "结义"} do
    image("img/" .. name .. ".png", word {80, 38, title, color = PAPER})
end
image("img/new00308.png", word {64, 30, "插入", color = GOLD})
image("img/new00511.png", word {64, 30, "发送", color = GOLD})
image("img/chatField.png", field(384, 68))
image("img/divider.png", panel {210, 2, color = BRONZE, border = false, radius = 0, opacity = 0.7})

local HORN = "M6 38H30L88 8V92L30 62H6Z"
image("3.3/img/new33011.pn", shape {52, 44, HORN, color = GOLD})
image("3.3/img/new33012.pn", shape {52, 44, HORN, color = MIST})
image("img/img5043.png", medal {64, 64, "花", color = RED})
image("img/img5042.png", medal {64, 64, "书", color = TEAL})

image("2.0/main/new00949.png", panel {860, 636, opacity = 1})
image("img/new00447.png", shape {170, 64, "M2 22H72V2L98 50 72 98V78H2Z", color = GOLD})
image("img/new00700.png", panel {596, 96, color = GOLD, opacity = 0.18, border = GOLD})
