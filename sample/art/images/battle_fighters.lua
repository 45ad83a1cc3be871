-- What fighters show on and above themselves: numbers, words, shadows, blood and marks.

local PINK, JADE, ICE = "#d98a9c", "#8fbf6f", "#a9d3e0"

-- Neighbouring digits overlap by 12 pixels, so each leaves a margin in its cell.
local function numbers(name, width, height, color)
    image(name, digits {width, height, color = color, size = math.min(height * 1.15, (width - 12) * 1.9)})
end
numbers("img/new00535.png", 36, 40, PAPER)
numbers("img/new00532.png", 40, 60, GOLD)
numbers("2.8/bagua/new28009.pn", 44, 64, ORANGE)
numbers("5.0/img/new50001.pn", 40, 48, lighter(PURPLE, 0.3))
numbers("5.0/img/new50002.pn", 40, 48, JADE)
numbers("5.0/img/PINKNO.pn", 40, 48, PINK)
numbers("6.8/img/MEIRENSZ.pn", 40, 48, lighter(PINK, 0.4))

-- Words before a number.
image("img/new00531.png", word {120, 60, "暴击"})
image("2.8/bagua/new00288.png", word {128, 64, "神兵", color = ORANGE})
image("7.2/new33404.png", word {88, 48, "天赋", color = lighter(PURPLE, 0.3)})
image("6.9/img/MLKG.png", word {88, 48, "穿杨", color = lighter(PURPLE, 0.3)})
image("7.2/DJYW.png", word {88, 48, "扬威", color = lighter(PURPLE, 0.3)})
image("MeiRen/QCSH.png", word {88, 48, "倾城", color = PINK})

-- Words that rise by themselves. Those with a number behind them must stay in line with its digits.
for name, text in pairs {
    ["2.0/fight/new01069.pn"] = {"格挡", MIST}, ["2.0/fight/new01070.pn"] = {"招架", MIST},
    ["3.3/texiao/new33401.png"] = {"冰冻", ICE}, ["3.3/texiao/new33403.png"] = {"剑气", ICE},
} do
    image(name, word {100, 54, text[1], color = text[2]})
end
-- The game starts these 200 pixels below the top of a figure, so they stand at the top of a tall image.
for name, text in pairs {
    ["3.1/aoyi/new31001.png"] = {"霸体", GOLD}, ["3.1/aoyi/new31002.png"] = {"会心", ORANGE},
    ["3.1/aoyi/new31003.png"] = {"减伤", JADE}, ["3.1/aoyi/new31004.png"] = {"狂暴", RED},
    ["3.1/aoyi/new31005.png"] = {"免伤", JADE}, ["3.1/aoyi/new31006.png"] = {"增伤", ORANGE},
    ["3.1/aoyi/new31007.png"] = {"无敌", GOLD}, ["3.3/brother/new33020.png"] = {"封印", PURPLE},
} do
    image(name, drawing(100, 340, word {100, 54, text[1], color = text[2]}.body))
end
image("3.2/talent/new32031.png", word {180, 50, "余音绕梁", color = PINK})

-- The shadows of the two camps, and the marker over the hero.
local function campShadow(color) return disc {104, 32, color = darker(color, 0.4), opacity = 0.4} .. ring {104, 32, color = color} end
image("img/new00305.png", campShadow(lighter(BLUE, 0.2)))
image("img/new00081.png", campShadow(RED))
image("img/new00621.png", arrow {30, 32, to = "down"})

-- Drops of ink that fly to the right; the game tints them.
for i = 1, 4 do
    local length, thickness = 22 + 6 * i, 9 - i
    writeImage("common/ani/effectImg/qilang" .. i .. ".pn", document(drawing(length, 10,
        fill('<path d="M0 5Q$1 $2 $3 5Q$1 $4 0 5Z" fill="$5"/>', length * 0.9, 5 - thickness, length, 5 + thickness, lighter(RED, 0.25)))))
end

-- The game hangs these effects low on a fighter, so they stand so many pixels above the middle of their box.
local function raised(frames, pixels)
    local lifted = {}
    for i, frame in ipairs(frames) do lifted[i] = drawing(frame.width, frame.height + 2 * pixels, frame.body) end
    return lifted
end

for id, color in pairs {[1111] = ORANGE, [1138] = GOLD, [1139] = PURPLE, [1140] = JADE, [1141] = ICE} do
    effect(id, raised(sparks {130, 130, color = color}, 36), {fps = 30})
end

effect(9999999, raised(framesOf(8, function(t)
    local stars = ""
    for i = 1, 3 do
        local angle = 2 * math.pi * (i + t) / 3
        stars = stars .. placed(35 + 33 * math.cos(angle), 10 + 8 * math.sin(angle), star {20, 20}.body)
    end
    return drawing(90, 40, stars)
end), 80), {fps = 16})

local ice = shape {130, 200, "M8 97L3 45 20 55 28 14 42 30 54 3 66 32 80 18 84 56 97 48 92 97Z", color = ICE, outline = WHITE}
effect(600001, raised({drawing(130, 200, faded(0.55, ice.body))}, 90))
effect(10000006, raised(pulsing(ring {110, 110, color = GOLD, thickness = 4}), 55)) -- the support marker

-- Huang Zhong's second hit, and the mark under a fighter whom it has weakened.
effect(609409, raised(sparks {200, 200, color = RED}, 100))
effect(8826, raised(pulsing(ring {120, 38, color = PURPLE, thickness = 5}), 100))
