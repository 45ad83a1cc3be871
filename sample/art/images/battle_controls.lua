-- The controls, the HUD and the result screens of battles.

-- The joystick and the buttons.
local function pointer(degrees) return placed(100, 100, fill('<path d="M70 -11L86 0 70 11Z" fill="$1" opacity="0.8"/>', PAPER), 1, degrees) end
image("img/new00562.png", disc {200, 200, opacity = 0.32} .. ring {200, 200, color = PAPER, opacity = 0.55}
    .. drawing(200, 200, pointer(0) .. pointer(90) .. pointer(180) .. pointer(270))
    .. disc {84, 84, color = PAPER, opacity = 0.35} .. ring {84, 84, color = PAPER, opacity = 0.7, thickness = 2})
image("img/new00717.png", glow {64, 64} .. medal {38, 38, color = GOLD})
image("img/new00563.png", medal {140, 140, "攻"})
image("img/new00559.png", blank {80, 80} .. medal {74, 74, color = INK})
for number, skill in pairs {
    [10105] = {"突", TEAL}, [10106] = {"气", BLUE}, [10107] = {"旋", GREEN}, [10108] = {"挑", PURPLE}, [10109] = {"绝", ORANGE},
    [20601] = {"斩", GREEN}, [20602] = {"扫", TEAL},
} do
    image("Skill/" .. number .. ".pn", blank {80, 80} .. medal {74, 74, skill[1], color = skill[2], textColor = PAPER})
end
image({"img/new00602.png", "img/new00602.pn"}, blank {80, 80} .. disc {74, 74, color = NIGHT, opacity = 0.68})
image("img/new00640.png", blank {80, 80} .. disc {74, 74, color = darker(BLUE, 0.45), opacity = 0.66})
image("3.3/brother//new33021.png", disc {74, 74, color = NIGHT, opacity = 0.6} .. word {52, 52, "封", color = RED, outline = PAPER})
effect(1045, spreading(glow {110, 110, opacity = 0.8} .. ring {104, 104, thickness = 6}))

-- The dial of the ultimate hides the golden ring until it is charged.
image("2.0/fight/new01016.pn", disc {112, 112, color = NIGHT, opacity = 0.85} .. ring {112, 112, color = BRONZE, thickness = 2}
    .. ring {104, 104, color = GOLD, thickness = 11})
image("2.0/fight/new01017.pn", blank {112, 112} .. ring {106, 106, color = INK, thickness = 13})
effect(1060, pulsing(glow {168, 168, color = ORANGE} .. ring {122, 122, color = lighter(GOLD, 0.4), thickness = 5}))

-- The combo.
image("2.0/fight/new01014.png", banner {224, 44})
image("2.0/fight/new01015.png", bar {140, 12, color = ORANGE})
image("img/new00534.png", digits {68, 80, color = ORANGE})
image("img/new00533.png", word {108, 60, "连击"})

-- The start of a battle, and the way into the next block.
for i, text in ipairs(characters("壹贰叁")) do image("img/img" .. (7013 + i) .. ".png", word {150, 150, text}) end
image("img/img7017.png", banner {380, 160, "开战", color = darker(RED, 0.3)})
effect(1003, framesOf(14, function(t)
    local sign = banner {300, 110} .. drawing(240, 90, word {140, 90, "前进"}.body .. placed(150, 15, arrow {80, 60}.body))
    return drawing(360, 110, placed(math.floor(t * 14) % 7 * 8, 0, sign.body))
end))

-- Life and mana. A bar is as large as its frame, and is cut from the right as it empties.
local function filling(width, height, color) return blank {width, height} .. bar {width - 8, height - 10, color = color} end
image("blood/new00716.png", blank {228, 38} .. panel {228, 36, radius = 4, opacity = 0.75})
image("blood/new00712.png", filling(228, 38, RED))
image("blood/new00715.png", filling(228, 38, BLUE))
image("blood/new00723.png", panel {130, 18, radius = 2, opacity = 0.75})
image("blood/new00722.png", blank {130, 18} .. bar {124, 12, color = GREEN})
image("img/new00572.pn", button {92, 46, color = WOOD})
image("blood/new00724.png", blank {88, 88} .. medal {76, 76, "自动", color = TEAL})
image("blood/new00725.png", blank {88, 88} .. medal {76, 76, "手动"})
image("5.0/img/new50005.png", button {96, 36, "虚弱", color = PURPLE})
image("6.4/img/fenAoyi.png", medal {60, 60, "封", color = PURPLE})
image("2.8/za/new2801.png", word {40, 40, "败", color = RED, outline = PAPER})

-- A boss's bar: its frame and plate, the layers, the trail, and the count of layers that are left.
image("blood/new00711.png", panel {380, 30, radius = 4, opacity = 0.8})
image("blood/new00706.png", panel {190, 28, radius = 4, opacity = 0.7})
image("blood/new00707.png", filling(380, 30, RED))
image("blood/new00708.png", filling(380, 30, ORANGE))
image("blood/new00709.png", filling(380, 30, PURPLE))
image("blood/new00730.png", filling(380, 30, PAPER))
image("blood/new00710.png", bar {4, 24, color = WHITE})
image("img/img7069.png", word {24, 26, "×", color = PAPER})
for layers = 0, 6 do image("img/img" .. (7070 + layers) .. ".png", word {28, 26, layers + 1, color = PAPER}) end

-- Clocks.
image("img/img7099.png", digits {31.8, 40})
image("img/new00595.png", word {12, 28, ":", size = 36})

-- Results. A banner stamps its characters one by one.
local function stamps(pattern, first, text, size, color)
    for i, character in ipairs(characters(text)) do
        image(pattern:format(first + i - 1), word {size, size, character, color = color})
    end
end
stamps("img/new%05d.png", 392, "战斗胜利", 156)
stamps("img/new%05d.png", 667, "完美击杀", 124)
stamps("3.4/3v3/new%d.png", 34043, "本局惜败", 156, MIST)
image("img/new00663.png", banner {820, 260, color = darker(RED, 0.3)})
image("3.4/3v3/new34041.png", banner {820, 260})
effect(1001, framesOf(8, function(t)
    local reach = 480 * math.min(1, 0.25 + 1.5 * t)
    return drawing(480, 200, faded(math.min(1, 2.2 - 2.2 * t), fill('<path d="M0 180Q$1 $2 $3 $4Q$1 $5 0 180Z" fill="$6"/>',
        reach / 2, 165 - reach / 6, reach, 180 - reach / 3, 195 - reach / 6, lighter(PAPER, 0.6))))
end))
-- Empty in its lower part, where the award's box covers it.
image("img/new00365.png", drawing(600, 408, banner {600, 170, "战斗失败", textColor = MIST}.body))

-- Three against three.
image("3.4/3v3/new34012.pn", banner {300, 60})
image("3.4/3v3/new34001.pn", word {240, 200, "VS", color = ORANGE})
image("3.4/3v3/new34013.pn", word {240, 200, "VS", color = WHITE, outline = WHITE})
image("3.4/3v3/new34052.pn", panel {620, 280, radius = 10})
image("3.4/3v3/new34050.pn", banner {360, 110, "胜利", color = darker(RED, 0.2)})
image("3.4/3v3/new34051.pn", banner {360, 110, "失败", color = INK, textColor = MIST})

-- The reward windows.
image("img/img1004.png", star {64, 64})
image("img/starEmpty.png", star {64, 64, color = INK})
image("img/rewardRule.png", bar {280, 2, color = BRONZE})
image("img/btn0390.png", panel {84, 84, radius = 4})
image("img/img2512.png", word {140, 60, "胜利"})
image("img/img2513.png", word {140, 60, "失败", color = MIST})
