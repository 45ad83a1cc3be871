-- Items, bags and tips; the role, skill, tarot and rune windows.

-- Slots and what lies in them
image("img/new00002.png", like {84, 84, "img/item_frame.svg"})
image("img/new00003.png", like {84, 84, "img/item_frame_select.svg"})

local function goods(color, picture, hue)
    return panel {72, 72, color = darker(color, 0.45), border = false, radius = 0} .. glow {68, 68, color = color}
        .. like {60, 60, "img/" .. picture .. ".svg", hue = hue}
end
local function token(color, name) return panel {72, 72, color = NIGHT, border = false, radius = 0} .. icon {72, 72, name, color = color} end
for id, picture in pairs {
    [1501] = goods(TEAL, "goodsSword"), [1502] = goods(PURPLE, "goodsSword", 160), [1503] = token(BLUE, "甲"),
    [1504] = token(BRONZE, "钱"), [1505] = goods(RED, "goodsJade", 210), [1506] = token(GRAY, "铁"),
    [1507] = token(ORANGE, "金"), [1508] = token(PURPLE, "符"), [1509] = token(GRAY, "厄"), [1510] = token(GREEN, "勇"),
    [1511] = goods(GREEN, "goodsPill"), [6101] = token(TEAL, "翼"), [2005001] = goods(BRONZE, "goodsScroll"),
} do image("item/" .. id .. ".jpg", picture) end

-- The icons of rewards; the first kinds have names that end in ".jp".
for id, name in pairs {[2001001] = "经", [2001002] = "功", [2001003] = "望", [2001005] = "力", [2001006] = "银",
    [2001008] = "宝", [2001020] = "券", [2005002] = "匣", [2005003] = "箱"} do
    image("item/" .. id .. ".jp", token(BRONZE, name))
end
for id, name in pairs {[2001004] = "魂", [2001017] = "符", [2001022] = "砂", [2001023] = "晶", [2001031] = "印",
    [2001032] = "令", [2200009] = "勋", [2200023] = "羽", [2202802] = "玉", [2202803] = "义", [2203303] = "星", [2203304] = "月"} do
    image("item/" .. id .. ".jpg", token(TEAL, name))
end

local function rim(color)
    return framesOf(4, function(t)
        return drawing(80, 80, faded(0.95 - 0.8 * math.min(t, 1 - t),
            fill('<rect x="3" y="3" width="74" height="74" rx="6" fill="none" stroke="$1" stroke-width="4"/>', color)))
    end)
end
for id, color in pairs {[1012] = GRAY, [1030] = GOLD, [1027] = ORANGE, [1072] = RED} do
    effect(id, rim(lighter(color, 0.25)), {fps = 4})
end
effect(1020, pulsing(medal {60, 60, "印"}))
image("2.6/jinglian/new01231.png", star {20, 20, color = GOLD})
image("img/new00259.png", drawing(44, 44, faded(0.3, medal {44, 44, "锁", color = GRAY}.body)))
image("img/img5030.png", medal {48, 48, "锁", color = GRAY})
image("img/img0036.png", arrow {28, 28, to = "up", color = GREEN})

-- Titles of windows, tabs and buttons
for name, text in pairs {["img/new00009.png"] = "角色", ["img/titile60.png"] = "命牌", ["img/titile45.png"] = "技能", ["img/titile31.png"] = "招募"} do
    image(name, word {92, 44, text})
end
for name, text in pairs {
    ["img/new00010.png"] = "装备", ["img/new00324.png"] = "技能", ["img/new00325.png"] = "羽翼", ["5.0/rwjm/RWJM-26.png"] = "援军",
    ["5.0/bw/bwz.png"] = "宝物", ["img/new00007.png"] = "商店", ["img/new00008.png"] = "整理", ["wings/new00767.png"] = "炼翼",
    ["img/new00575.png"] = "强化", ["img/new00576.png"] = "详情", ["5.0/rwjm/RWJM-37.png"] = "时装", ["img/new00080.png"] = "返回",
} do image(name, word {68, 34, text}) end
image("img/new00047.png", arrow {40, 52, to = "right", color = GOLD})
image("img/new00048.png", arrow {40, 52, to = "left", color = GOLD})

-- The role window
local function stand(width, height)
    return glow {width, height, color = TEAL, opacity = 0.55}
end
image("img/new00012.png", stand(220, 250))
image("img/img2548.png", stand(184, 220))
image("img/new00782.pn", medal {32, 32, "?", color = TEAL})
image("wings/new00781.jpg", panel {364, 136, color = darker(TEAL, 0.6), border = false, radius = 0} .. glow {340, 130, color = TEAL})
image("img/img0002.png", panel {200, 40})
image("img/wingsNote.png", panel {372, 44, color = NIGHT, opacity = 0.8, border = false, radius = 4})
image("img/roleRow.png", panel {100, 108, color = NIGHT, opacity = 0.7})
for _, look in ipairs {111010, 121010, 131010, 141010, 151010, 171010} do image("img/roleRow" .. look .. ".png", figure {84, 80, look}) end
image("faceicon/131010.jp", panel {96, 96, color = darker(TEAL, 0.4), opacity = 1, radius = 0} .. figure {92, 92, 131010})
image("img/roleRowChosen.png", panel {100, 108, color = GOLD, opacity = 0.25, border = GOLD})
image("img/chosenPiece.png", panel {140, 180, color = GOLD, opacity = 0.18, border = GOLD})
image("img/medicineShelf.png", panel {828, 530, color = NIGHT, opacity = 1})
image("img/recruitMark.png", medal {48, 48, "荐"})
image("img/btn1690.png", button {160, 56, color = GRAY})
animation(1101, 1135, spreading(ring {150, 60, color = GOLD, thickness = 5} .. glow {150, 60}))

-- Skills
image("img/skillCard.png", panel {288, 200, color = NIGHT, opacity = 0.6})
image("img/btn1590.png", button {144, 52, "升级"})
image("img/btn1490.png", button {144, 52, "升级", color = GRAY, textColor = MIST})
for i, name in ipairs(characters("冲波旋挑怒罡行守")) do
    image("Skill/" .. 1500 + i .. ".png", icon {76, 76, name, color = ({RED, BLUE, TEAL, PURPLE})[i % 4 + 1]})
end

-- Divination
image("img/cardCloth.png", panel {928, 308, color = darker(TEAL, 0.65)})
for i, name in ipairs(characters("樵渔耕士仙")) do
    image("img/" .. 1520 + i .. ".png", medal {112, 112, name, color = ({GREEN, BLUE, TEAL, PURPLE, ORANGE})[i]})
end
image("img/Btn2550.png", button {120, 44, "召唤"})
image("img/Btn2551.png", button {120, 44, "召唤", color = darker(RED, 0.3)})
for id, card in pairs {[1509] = {"厄", GRAY}, [1510] = {"勇", GREEN}} do
    image("item/img" .. id .. ".jpg", panel {88, 120, color = darker(card[2], 0.3), border = GOLD, radius = 0} .. word {64, 64, card[1]})
end
for id, color in pairs {[1152] = GREEN, [1153] = BLUE, [1154] = PURPLE, [1155] = ORANGE} do
    effect(id, sparks {88, 120, color = lighter(color, 0.5)}, {fps = 8})
end
