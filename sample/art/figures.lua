-- The sample's figures: their frames, portraits and hit areas, and the lists that lead from a look to them.

local LOOKS = {
    -- Heroes, whose skills' types begin with the number `skills`.
    {look = 111010, skills = 101, face = 4, robe = BLUE, trim = RED, hat = "topknot", weapon = "sword"},
    {look = 121010, skills = 102, face = 1, robe = GREEN, trim = GOLD, hat = "buns", weapon = "sword"},
    {look = 131010, skills = 103, face = 2, robe = RED, trim = GOLD, hat = "helmet", weapon = "spear", armor = true},
    {look = 141010, skills = 104, face = 3, robe = PURPLE, trim = PAPER, hat = "buns", weapon = "staff", longRobe = true},
    {look = 151010, skills = 105, face = 5, robe = "#454b55", trim = ORANGE, hat = "scarf", weapon = "saber"},
    {look = 171010, skills = 110, face = 6, robe = "#d8d2bd", trim = TEAL, hat = "cap", weapon = "fan", longRobe = true},
    -- Fighters of the server.
    {look = 300001, swings = {SLOW_BLOW}, robe = "#80684a", trim = "#c9a23f", hat = "scarf", weapon = "saber", beard = true},
    {look = 300002, swings = {BITE}, body = animal, fur = "#6c7276", width = 110, height = 80},
    {look = 300003, swings = {SLOW_BLOW, SWINGS[7]}, robe = "#5a2f2b", trim = GOLD, hat = "helmet", weapon = "axe", beard = true, armor = true, scale = 1.45},
    {look = 300004, swings = {BITE}, body = animal, fur = ORANGE, width = 110, height = 80, scale = 0.72},
    {look = 300005, swings = {}, body = tower, robe = RED, width = 80, height = 170},
    {look = 300006, swings = {SWINGS[1], SWINGS[7]}, robe = "#3f6b4f", trim = GOLD, hat = "cap", weapon = "halberd", beard = true, armor = true, scale = 1.12},
    -- Townsfolk.
    {look = 500001, robe = "#7a3b30", trim = RED, hat = "helmet", weapon = "spear", armor = true, beard = true},
    {look = 500002, robe = "#c5cbc2", trim = TEAL, hat = "cap", weapon = "fan", longRobe = true, beard = true, hair = "#d9d9d2"},
    {look = 500003, robe = "#8a6f45", trim = WOOD, hat = "cap", weapon = "none", longRobe = true},
    {look = 500004, robe = TEAL, trim = PAPER, hat = "straw", weapon = "none", beard = true},
    {look = 500005, robe = "#b9776c", trim = PAPER, hat = "buns", weapon = "none", longRobe = true},
}

-- Hit areas count in a box of this side, in whose middle a figure has its feet.
local BOX = 1024
local ON_THE_GROUND = {fps = 30, box = {BOX, BOX}, foot = {BOX / 2, BOX / 2}}
local ATTACK, BODY = 0, 1
local TOWN_FILES, FIGHT_FILES, BLOW_FILE = 21000, 23000, 25000
-- The client lays the animation with both numbers this much higher over a fighter's action.
local OVERLAY = 10000

local function aroundFeet(body, scale)
    local half = 10 * math.ceil(23 * scale)
    return drawing(2 * half, 2 * half, placed(half, half, body, scale))
end

local function framesFor(who, motion)
    local frames, hold = {}, motion.hold or 2
    for i = 0, motion.frames - 1 do
        frames[i + 1] = i % hold > 0 and frames[i]
            or aroundFeet((who.body or person)(who, poseAt(motion, i / motion.frames)), who.scale or 1)
    end
    return frames
end

-- The file of hit areas

local areaBlocks = {}

local function words(...)
    local bytes = ""
    for _, value in ipairs {...} do
        value = math.floor(value)
        for _ = 1, 4 do bytes, value = bytes .. string.char(value % 256), math.floor(value / 256) end
    end
    return bytes
end

-- Gives every frame one area, from `left` to `right` of the feet and `height` high.
local function addArea(animationId, frameCount, kind, left, right, height)
    local frame = words(0, 1, kind, (BOX / 2 + left) / 2, BOX / 4, (right - left) / 2, height / 2)
    areaBlocks[#areaBlocks + 1] = words(animationId, frameCount) .. frame:rep(frameCount)
end

-- Looks

local actionList, standingList = {}, {}

local function addMotion(who, fileId, action, motion)
    local id, scale = who.index * 100000 + action, who.scale or 1
    animation(fileId, id, framesFor(who, motion), ON_THE_GROUND)
    local reach = (who.width or 60) / 2 * scale
    addArea(id, motion.frames, BODY, -reach, reach, (who.height or 130) * scale)
    return id
end

local function addActions(who, fileId, motions)
    for action = 101, 131 do
        if motions[action] then
            local id = addMotion(who, fileId, action, motions[action])
            actionList[who.look][action] = fileId .. "_" .. id
            animation(fileId + OVERLAY, id + OVERLAY, {blank {2, 2}}, ON_THE_GROUND)
        end
    end
end

local function portrait(who, width, height, scale, feetY, pose)
    return drawing(width, height, placed(width * 0.48, feetY, (who.body or person)(who, pose or RESTING_POSE), scale))
end

local HUD_PORTRAITS = {[111010] = "00605", [131010] = "00606", [121010] = "00607", [141010] = "00608", [151010] = "00609"}

local function addPortraits(who)
    local bust = who.body and portrait(who, 96, 96, who.body == tower and 0.5 or 0.7, 80) or portrait(who, 96, 96, 1.7, 222)
    local names = {"faceicon/" .. who.look .. ".jpg"}
    if who.face then names = {"faceicon/31100" .. who.face .. ".jpg", "faceicon/31200" .. who.face .. ".jpg"} end
    image(names, icon {96, 96, color = MIST} .. bust)
    image("instance/new" .. (HUD_PORTRAITS[who.look] or who.look) .. ".png",
        icon {88, 88, color = MIST} .. bust .. panel {88, 88, opacity = 0, radius = 0})
    if not who.swings and not who.skills then image("PlotPhoto/" .. who.look % 1000 .. ".png", portrait(who, 228, 420, 2.6, 396, TALKING_POSE)) end
end

for index, who in ipairs(LOOKS) do
    who.index = index
    actionList[who.look] = {}
    local swings = who.skills and SWINGS or who.swings
    -- The client plays an NPC's frames at five a second.
    local calm = {[101] = {frames = 6, hold = 1, unpack(ACTIONS[101])}}
    local onFoot = {[101] = ACTIONS[101], [102] = ACTIONS[102]}
    addActions(who, TOWN_FILES + index, who.skills and ACTIONS or swings and onFoot or calm)
    if swings then
        addActions(who, FIGHT_FILES + index, HURTS)
        for number, motion in ipairs(swings) do addMotion(who, FIGHT_FILES + index, 200 + number, motion) end
    end
    local function reversed(action) return ((actionList[who.look][action] or actionList[who.look][101]):gsub("(%d+)_(%d+)", "%2_%1")) end
    standingList[who.look] = {[0] = reversed(101), [1] = reversed(102)}
    addPortraits(who)
end
effect(1100, framesFor({robe = GRAY, trim = PAPER, hat = "straw", weapon = "none"}, ACTIONS[101]), ON_THE_GROUND) -- for unknown looks

-- The figure of a look at rest, for the images of other areas.
function figure(o)
    for _, who in ipairs(LOOKS) do
        if who.look == o[3] then return portrait(who, o[1], o[2], o[2] / 160, o[2] * 0.96) end
    end
end

-- The mount and the wings

local MOUNT, WINGS = 6001, 6101
local HORSE = {body = animal, fur = "#e2dccb", isHorse = true, scale = 1.28}
animation(MOUNT, MOUNT * 10 + 1, framesFor(HORSE, ACTIONS[101]), ON_THE_GROUND)
animation(MOUNT, MOUNT * 10 + 2, framesFor(HORSE, ACTIONS[102]), ON_THE_GROUND)

local function wingsAt(progress)
    local function wing(degrees, color)
        local feathers = ""
        for i = 6, 0, -1 do
            feathers = feathers .. placed(0, 0, fill('<path d="M0 0Q-40-16-$1-4Q-40 10 0 0Z" fill="$2" stroke="$3"/>', 92 - 8 * i, color, TEAL), 1, -12 * i)
        end
        return placed(-6, -88, feathers, 1, degrees)
    end
    local beat = 9 * math.sin(2 * math.pi * progress)
    return aroundFeet(wing(74 - beat, MIST) .. wing(40 + beat, "#f2f1e6"), 1)
end
animation(WINGS, WINGS, framesOf(10, wingsAt), {fps = 8, box = ON_THE_GROUND.box, foot = ON_THE_GROUND.foot})
animation(WINGS, WINGS + 1, framesOf(10, wingsAt), {fps = 18, box = ON_THE_GROUND.box, foot = ON_THE_GROUND.foot})

-- Blows: what a skill shows on its second layer, which carries the attack areas

local LIGHT = "#fdf6dc"

local function crescent(color) return fill('<path d="M-10-100Q140-70 96 62Q100-52-10-100Z" fill="$1"/><path d="M14-92Q130-56 96 62Q112-46 14-92Z" fill="$2"/>', color, LIGHT) end
local function flipped(body) return '<g transform="scale(1 -1)">' .. body .. "</g>" end
local function streak(color) return fill('<path d="M10-12L170 0 10 12 50 0Z" fill="$1"/><path d="M40-4L175 0 40 4Z" fill="$2"/>', color, LIGHT) end
local function shockwave(radius, color)
    return fill('<ellipse rx="$1" ry="$2" fill="none" stroke="$3" stroke-width="9"/><ellipse rx="$1" ry="$2" fill="none" stroke="$4" stroke-width="3"/>', radius, radius * 0.26, color, LIGHT)
end
-- Shows from a progress on, and fades to the end.
local function from(start, t, body) return t < start and "" or faded(math.min(1, 1.25 * (1 - t) / (1 - start)) ^ 2, body) end

local function whirl(t, color)
    local arc = fill('<path d="M-150 0Q0 86 150 0Q0 54-150 0Z" fill="$1"/><path d="M-120 14Q20 76 150 0Q20 62-120 14Z" fill="$2"/>', color, LIGHT)
    return faded(0.85, placed(0, -70, arc, 1, math.floor(t * 12) % 2 * 180 + math.floor(t * 12) % 3 * 5))
end

local function swordRain(t)
    local random, swords = randomNumbers(5), ""
    for i = 1, 14 do
        local x, y, fall = -290 + i * 39, random(-30, 24), (t - random(0.1, 0.62)) / 0.3
        if fall > 0 and fall < 1 then
            swords = swords .. faded(math.min(1, 3 - 3 * fall), placed(x, y - 150 - 130 * math.max(0, 1 - 3 * fall), streak(GOLD), 0.9, 90))
        end
    end
    return from(0.3, t, shockwave(60 + 250 * t, GOLD)) .. swords
end

local BLADE = "#9cc7d6"
local BLOWS = {
    {frames = 10, reach = {0, 135}, draw = function(t) return from(0.35, t, placed(14, -72, crescent(BLADE), 1, 30 * t)) end},
    {frames = 10, reach = {0, 135}, draw = function(t) return from(0.35, t, placed(14, -84, flipped(crescent(BLADE)), 1, -30 * t)) end},
    {frames = 10, reach = {0, 170}, draw = function(t) return from(0.35, t, placed(30 * t, -72, streak(BLADE))) end},
    {frames = 16, reach = {-20, 170}, draw = function(t) return from(0.45, t, placed(14, -84, crescent(GOLD), 1.2, 16) .. placed(100, 0, shockwave(110 * t, GOLD))) end},
    {frames = 14, reach = {-30, 130}, draw = function(t) return from(0.1, t, placed(-70, -72, streak(BLADE), 1.4) .. placed(-170, -36, streak(BLADE), 0.8)) end},
    {frames = 16, draw = function(t) return from(0.35, t, placed(14, -72, crescent(TEAL), 0.8)) end},
    {frames = 24, reach = {-160, 160}, draw = function(t) return whirl(t, BLADE) end},
    {frames = 16, reach = {-10, 150}, height = 220, draw = function(t) return from(0.35, t, placed(10, -100 - 40 * t, flipped(crescent(ORANGE)), 1.25, -20 * t)) end},
    {frames = 36, hold = 3, reach = {-310, 310}, height = 260, draw = swordRain},
    -- The wave that the sixth throws, and the blows of monsters.
    {frames = 4, reach = {-40, 60}, draw = function(t) return placed(-60, -64, crescent("#7fc4b4"), 1 + 0.1 * t, 22) end},
    {frames = 24, reach = {0, 125}, draw = function(t) return t < 0.8 and from(0.42, t, placed(10, -70, crescent(RED), 0.9, 10)) or "" end},
    {frames = 20, reach = {0, 125}, draw = function(t) return t < 0.8 and from(0.45, t, placed(50, -40, crescent(RED), 0.5) .. placed(64, -44, crescent(RED), 0.5)) or "" end},
    {frames = 24, reach = {-200, 200}, draw = function(t) return placed(0, 0, whirl(t, RED), 1.3) end},
}
for number, blow in ipairs(BLOWS) do
    local id, frames = BLOW_FILE + number, {}
    for i = 0, blow.frames - 1 do frames[i + 1] = i % (blow.hold or 2) > 0 and frames[i] or drawing(720, 720, placed(360, 360, blow.draw(i / blow.frames))) end
    animation(id, id, frames, ON_THE_GROUND)
    if blow.reach then addArea(id, blow.frames, ATTACK, blow.reach[1], blow.reach[2], blow.height or 150) end
end

writePropertyList("common/ani/dat/VLLookface.plist", actionList)
writePropertyList("common/ani/dat/LookFace.plist", standingList)
writeFile("common/plistArea/total", words(#areaBlocks) .. table.concat(areaBlocks))
