-- The shops, the money tree, the assistant and the arrows of the beginner guide.

for name, title in pairs {new00280 = "奇货", titile20 = "助手"} do
    image("img/" .. name .. ".png", word {110, 46, title, color = GOLD})
end
image("img/new00545.png", word {72, 34, "铜钱", color = PAPER})
image("img/new00546.png", word {72, 34, "元宝", color = PAPER})
image("img/moneyPlate.png", panel {230, 52, opacity = 1, radius = 26})
image("img/new00277.png", word {60, 28, "购买", color = GOLD})
image("img/new00279.png", word {60, 28, "售罄", color = MIST})
image("img/new00278.png", word {112, 26, "立即刷新", color = GOLD})
for id, name in pairs {[2002] = "粮", [5001] = "卷", [6001] = "马"} do
    image("item/" .. id .. ".jpg", panel {72, 72, color = NIGHT, border = false, radius = 0} .. icon {72, 72, name, color = BRONZE})
end
for number, character in pairs {[9101] = "宴", [9102] = "猎", [9103] = "擂", [9104] = "镖"} do
    image("MainInterfaceImg/" .. number .. ".png", medal {76, 76, character, color = ({TEAL, RED, BRONZE, BLUE})[number - 9100]})
end

local function coin(size, color)
    return drawing(size, size, placed(size / 2, size / 2, fill([[
        <circle r="44" fill="$1" stroke="$2" stroke-width="6"/><circle r="33" fill="none" stroke="$2" stroke-width="2"/>
        <rect x="-12" y="-12" width="24" height="24" fill="$2"/>]], color, darker(color, 0.55)), size / 100))
end

image("img/2001001.png", coin(80, GOLD))
image("img/2001008.png", shape {80, 80, "M4 34Q20 46 32 44C34 16 66 16 68 44Q80 46 96 34 90 82 50 82T4 34Z", color = GOLD})

local function peach(size, color)
    return shape {size, size, "M50 6C60 20 92 30 92 60 92 84 68 94 50 88 32 94 8 84 8 60 8 30 40 20 50 6Z", color = color}
end

local QUALITIES = {MIST, GREEN, BLUE, PURPLE, GOLD}
local coins, peaches = {}, {}
for quality, color in ipairs(QUALITIES) do
    coins[quality], peaches[quality] = blank {72, 72} .. coin(62, color), blank {72, 72} .. peach(60, color)
    image("img/img" .. 1043 + quality .. ".png", coin(48, color))
end
image("img/img1036.png", strip(coins))
image("img/img1037.png", strip(peaches))

-- A field is a lotus leaf that hangs in the tree; its colour tells its level.
for level, color in ipairs {WOOD, TEAL, RED} do
    image("img/img" .. 1039 + level .. ".png", disc {80, 80, color = darker(color, 0.2)} .. ring {80, 80, color = GOLD, thickness = 2 * level})
end
image("img/img1029.png", panel {140, 60})
image({"img/btn4090.png", "img/btn4091.png"}, medal {48, 48, "速"})
image("img/new00086.png", arrow {26, 40, to = "left", color = GOLD})
image("img/img1030.png", panel {76, 76})
image("img/img1031.png", drawing(76, 76, fill('<rect x="3" y="3" width="70" height="70" rx="6" fill="none" stroke="$1" stroke-width="5"/>', GOLD)))
for name, seed in pairs {img1032 = {coin(84, GOLD), "铜钱种"}, img1033 = {peach(84, ORANGE), "阅历种"}} do
    local front = placed(43, 20, seed[1].body) .. placed(25, 118, word {120, 36, seed[2], color = PAPER}.body)
    image("img/" .. name .. ".png", panel {170, 170} .. drawing(170, 170, front))
end
image("img/img1034.png", word {120, 30, "全部播种", color = GOLD})
image("img/img1035.png", word {120, 30, "升级田地", color = GOLD})
image("img/img1039.png", medal {28, 28, "+", color = GREEN})

local function moneyTree()
    local random, crown = randomNumbers(1011), ""
    for _, bough in ipairs {{160, 430, 110}, {290, 290, 130}, {400, 330, 120}, {540, 220, 150}, {690, 230, 120}, {700, 420, 110}, {480, 540, 120}} do
        for _ = 1, 9 do
            local x, y = bough[1] + (random(0, 1) - 0.5) * bough[3] * 1.3, bough[2] + (random(0, 1) - 0.5) * bough[3] * 0.8
            crown = crown .. fill('<ellipse cx="$1" cy="$2" rx="$3" ry="$4" fill="$5" opacity="0.6"/>', x, y,
                                  bough[3] * 0.55, bough[3] * 0.36, mix(TEAL, GREEN, random(0, 1)))
        end
    end
    return drawing(960, 640, fill([[
        <rect width="960" height="640" fill="$1"/>
        <path d="M0 380Q120 190 260 330T560 280 960 300V640H0Z" fill="$2" opacity="0.35"/>
        <path d="M0 520Q240 470 480 510T960 490V640H0Z" fill="$3"/>
        <path d="M420 640Q470 500 440 420 330 450 150 440 320 420 420 370L290 290 450 340Q500 290 540 200 545 300 520 350L690 240
                 560 400 710 430 540 450Q520 540 590 640Z" fill="$4"/>]], downwards(MIST, PAPER), TEAL, darker(GREEN, 0.3), WOOD) .. crown)
end
image("img/moneyTree.jpg", moneyTree())

for index, frames in pairs {
    [1] = pulsing(ring {96, 96, color = GOLD}),
    [1101] = pulsing(ring {60, 60, color = GOLD, opacity = 0.6}),
    [1103] = spinning(star {30, 30, color = WHITE}),
    [1104] = sparks {120, 120, color = GOLD},
    [1105] = pulsing(medal {60, 60, "锁", color = GRAY}),
    [1106] = spreading(glow {140, 140, color = TEAL}),
    [1107] = sparks {70, 70, color = PAPER},
    [1109] = spreading(glow {140, 140, color = RED}),
    [1110] = spreading(glow {140, 140, color = GREEN}),
} do
    animation(1100, index, frames)
end

for _, pointer in ipairs {{1102, 1143, "right"}, {1170, 1170, "left"}, {1102, 1144, "up"}, {1102, 1145, "down"}} do
    animation(pointer[1], pointer[2], pulsing(arrow {72, 72, color = RED, to = pointer[3]}))
end
