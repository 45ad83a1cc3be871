-- What the maps are painted with. Each piece has the middle of its foot at (0, 0); a person is 130 high.

local TILE, PLASTER, TIMBER, STONE = "#4b565c", "#e3dcc8", "#6b4336", "#9b9c92"

local function inked(path, color) return fill('<path d="$1" fill="$2" stroke="$3" stroke-width="2" stroke-opacity="0.75"/>', path, color, INK) end
local function line(path, color, width, opacity)
    return fill('<path d="$1" fill="none" stroke="$2" stroke-width="$3" stroke-opacity="$4"/>', path, color, width, opacity or 1)
end
local function box(x, y, width, height, color) return inked(fill("M$1 $2h$3v$4H$1Z", x, y, width, height), color) end
local function blot(x, y, width, height, color, opacity)
    return fill('<ellipse cx="$1" cy="$2" rx="$3" ry="$4" fill="$5" opacity="$6"/>', x, y, width, height, color, opacity)
end
local function shadow(width) return blot(0, 2, width, 16, fadingOut(INK), 0.55) end
local function repeated(first, last, step, pathAt)
    local path = ""
    for position = first, last, step do path = path .. pathAt(position) end
    return path
end

-- A range of hills that fades into mist at its foot.
function hills(width, height, color, seed)
    local random, x, path = randomNumbers(seed), -80, "M-80 0"
    while x < width do
        local span, peak, saddle = random(150, 340), -height * random(0.55, 1), -height * random(0.15, 0.42)
        path = path .. fill("C$1 $2 $3 $4 $5 $4S$6 $7 $8 $7", x + span * 0.25, peak * 0.45, x + span * 0.32, peak, x + span * 0.46, x + span * 0.7, saddle, x + span)
        x = x + span
    end
    return fill('<path d="$1V0Z" fill="$2"/>', path, fadingDown(color))
end

local function roof(width, height)
    local half = width / 2
    local ridge = math.max(half - height * 0.9, 6)
    local ribs = repeated(-0.9, 0.91, 26 / width, function(share) return fill("M$1 $2Q$3 $4 $5 0", share * ridge, -height, share * (ridge + 12), -height * 0.3, share * half) end)
    return inked(fill("M-$1 -16Q-$2 -14 -$3 -$4H$3Q$2 -14 $1 -16Q$5 4 $6 4H-$6Q-$5 4 -$1 -16Z", half + 26, half - 24, ridge, height, half + 10, half - 20), downwards(darker(TILE, 0.25), lighter(TILE, 0.16)))
        .. line(ribs, INK, 1.6, 0.45) .. line(fill("M-$1 -$3Q-$2 -$4 -$5 -$4H$5Q$2 -$4 $1 -$3", ridge + 16, ridge + 8, height + 13, height, ridge - 5), INK, 7)
end

function lantern() return line("M0-16V0", INK, 1.5) .. blot(0, 16, 30, 30, fadingOut(ORANGE), 0.5) .. inked("M-6 0Q-22 16-6 32H6Q22 16 6 0Z", RED) .. line("M-6 0H6M-6 32H6M0 33V44", GOLD, 3) end

local function lattice(x, y)
    return box(x - 30, y, 60, 58, "#c9b98f") .. line(repeated(-18, 18, 12, function(d) return fill("M$1 $2v58M$3 $4h60", x + d, y, x - 30, y + 29 + d) end), TIMBER, 2)
end

local function signboard(y, text) return placed(-52, y, panel {104, 38, text, radius = 2, opacity = 1}.body) end

function house(width, sign, hasUpperFloor)
    local half, body = width / 2, shadow(width * 0.62)
    if hasUpperFloor then
        body = body .. box(-half + 44, -320, width - 88, 110, PLASTER) .. lattice(-60, -304) .. lattice(60, -304) .. placed(0, -316, roof(width - 40, 56))
    end
    body = body .. box(-half, -180, width, 180, downwards(darker(PLASTER, 0.3), PLASTER)) .. box(-half, -30, width, 30, STONE)
        .. box(-42, -142, 84, 134, TIMBER) .. line("M0-142V-8", INK, 2) .. blot(-9, -72, 4, 4, GOLD, 1) .. blot(9, -72, 4, 4, GOLD, 1) .. box(-58, -9, 116, 12, lighter(STONE, 0.2))
    for _, side in ipairs {-1, 1} do
        body = body .. lattice(side * (half + 42) / 2, -122) .. box(side * (half - 6) - 7, -180, 14, 180, TIMBER)
    end
    body = body .. placed(0, -176, roof(width + 36, hasUpperFloor and 52 or 76))
    return body .. (sign and signboard(-182, sign) .. placed(-half + 2, -158, lantern()) .. placed(half - 2, -158, lantern()) or "")
end

function wall(width)
    return box(-width / 2, -96, width, 96, downwards(darker(PLASTER, 0.16), PLASTER)) .. box(-width / 2, -24, width, 24, STONE) .. box(-width / 2 - 4, -112, width + 8, 18, TILE)
        .. line(repeated(-width / 2, width / 2, 13, function(x) return fill("M$1-111v16", x) end), INK, 1.4, 0.5)
end

function gate(name)
    local courses = repeated(-180, -20, 22, function(y) return fill("M-176 $1H176", y) end)
    return shadow(240) .. inked("M-190 0L-172-200H172L190 0Z", downwards(STONE, darker(STONE, 0.2))) .. line(courses, INK, 1.2, 0.3)
        .. inked("M-66 0V-96Q-66-156 0-156Q66-156 66-96V0Z", downwards(MIST, "#e9e2cd"))
        .. box(-120, -290, 240, 80, RED) .. lattice(-60, -280) .. lattice(60, -280)
        .. repeated(-172, 150, 45, function(x) return box(x, -224, 29, 26, STONE) end) .. placed(0, -288, roof(300, 62)) .. signboard(-198, name)
        .. placed(-104, -140, lantern()) .. placed(104, -140, lantern())
end

-- Open on all sides, so that figures behind it show.
function pavilion()
    return shadow(150) .. box(-112, -16, 224, 18, STONE) .. line("M-90-50H90M-60-50V-16M-30-50V-16M0-50V-16M30-50V-16M60-50V-16", TIMBER, 4)
        .. box(-98, -150, 13, 134, RED) .. box(85, -150, 13, 134, RED) .. box(-98, -152, 196, 16, TIMBER) .. placed(0, -148, roof(230, 70))
end

function stall(color)
    local goods = repeated(-52, 52, 26, function(x) return blot(x, -60, 11, 9, x % 52 == 0 and ORANGE or GREEN, 1) end)
    return shadow(100) .. line("M-68 0V-128M68 0V-128", TIMBER, 6) .. goods .. box(-72, -54, 144, 50, WOOD)
        .. inked("M-88-112L-70-150H70L88-112Z", color) .. line("M-44-114L-36-148M0-114V-148M44-114L36-148", PAPER, 13, 0.8)
end

local function crown(random, x, y, width, height, color, count)
    local body = ""
    for i = 1, count do
        local angle, reach = random(0, 2 * math.pi), math.sqrt(random(0, 1))
        local size = random(0.16, 0.3) * width
        body = body .. blot(x + math.cos(angle) * reach * width, y + math.sin(angle) * reach * height, size, size * height / width + 3, mix(darker(color, 0.2), lighter(color, 0.3), i / count), 0.62)
    end
    return body
end

function tree(color, seed)
    local random = randomNumbers(seed)
    return shadow(90) .. inked("M-16 0Q-4-60-14-130L-70-220-62-226-2-156 6-260H16L14-150 66-214 73-207 14-116Q8-50 20 0Z", "#4a3d35")
        .. crown(random, -58, -236, 62, 40, color, 26) .. crown(random, 62, -226, 62, 40, color, 26) .. crown(random, 4, -282, 78, 44, color, 34)
end

function pine(color, seed)
    local random, body = randomNumbers(seed), shadow(70) .. inked("M-12 0Q4-120-8-200Q-6-270 6-330H10Q6-260 8-200Q22-110 12 0Z", "#443a34")
    for tier = 0, 4 do
        local x, y = (tier % 2 * 2 - 1) * (52 - tier * 11), -170 - tier * 40
        body = body .. line(fill("M0 $1L$2 $3", y + 26, x, y + 6), "#443a34", 5) .. crown(random, x, y, 68 - tier * 6, 11, color, 22)
    end
    return body
end

function bamboo(seed)
    local random, body = randomNumbers(seed), ""
    for _ = 1, 6 do
        local x, lean, height = random(-60, 60), random(-26, 26), random(260, 380)
        body = body .. fill('<path d="M$1 0l$2 -$3" stroke="$4" stroke-width="6" stroke-dasharray="44 3" stroke-linecap="butt"/>', x, lean, height, darker(GREEN, random(0.1, 0.5)))
        for _ = 1, 16 do
            local share = random(0.45, 1)
            body = body .. placed(x + lean * share, -height * share, fill('<path d="M0 0Q20-7 46 0Q20 6 0 0" fill="$1" opacity="0.8"/>', darker(TEAL, random(0, 0.5))), 1, random(-20, 200))
        end
    end
    return body
end

function rock() return shadow(64) .. inked("M-52 0L-42-34-14-58 22-50 46-22 54 0Z", downwards(lighter(STONE, 0.1), darker(STONE, 0.35))) .. line("M-14-56L-6-26-22-4M22-48L16-22 34-6", INK, 1.5, 0.5) end

function boat() return inked("M-110-16Q0 4 120-26Q90 16 0 14Q-84 14-110-16Z", WOOD) .. inked("M-46-8Q-46-52 0-52Q44-52 44-10Z", "#a48d5c") .. line("M-20-48V-8M12-50V-8", INK, 1.4, 0.5) .. line("M-90 24H100", WHITE, 3, 0.4) end

function flag(text) return line("M0 0V-250", TIMBER, 6) .. inked("M3-244H74L66-196 76-148H3Z", RED) .. placed(8, -226, word {58, 58, text, color = PAPER}.body) end

-- Rows of flagstones that grow towards the viewer.
function paving(width, height)
    local random, body, y, row = randomNumbers(11), "", 0, 20
    while y < height do
        local x = -random(0, 60)
        while x < width do
            local length = row * random(2.2, 3.6)
            body = body .. fill('<rect x="$1" y="$2" width="$3" height="$4" rx="5" fill="$5"/>', x, y, length - 3, row - 3, mix("#b3ae9c", "#a2a597", random(0, 1)))
            x = x + length
        end
        y, row = y + row, row * 1.1
    end
    return fill('<rect width="$1" height="$2" fill="#989a8b"/>', width, height) .. body
end

-- Trodden earth with patches and tufts of grass.
function earth(width, height, color, grass)
    local random, body = randomNumbers(17), fill('<rect width="$1" height="$2" fill="$3"/>', width, height, downwards(lighter(color, 0.2), darker(color, 0.12)))
    for _ = 1, width / 26 do
        body = body .. blot(random(0, width), random(0, height), random(60, 190), random(10, 26), fadingOut(random(0, 1) < 0.6 and grass or PAPER), 0.4)
        body = body .. placed(random(0, width), random(10, height), line("M0 0Q-2-9-8-14M3 0V-18M6 0Q8-8 14-12", darker(grass, 0.25), 1.8, 0.7))
        body = body .. blot(random(0, width), random(10, height), random(3, 8), 2.5, INK, 0.2)
    end
    return body
end
