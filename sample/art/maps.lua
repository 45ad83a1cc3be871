-- The sample's maps. Each is one painting, which its map file shows cell by cell.

local CELL = 40

local function layer(name, map, valueAt)
    local rows = {}
    for row = 0, map.rows - 1 do
        local values = {}
        for column = 0, map.columns - 1 do values[column + 1] = valueAt(column, row) end
        rows[row + 1] = table.concat(values, ",")
    end
    return fill('<layer name="$1" width="$2" height="$3"><data encoding="csv">\n', name, map.columns, map.rows) .. table.concat(rows, ",\n") .. "</data></layer>\n"
end

-- Areas are lists of {first column, first row, last column, last row}.
local function isIn(areas, column, row)
    for _, area in ipairs(areas or {}) do
        if column >= area[1] and row >= area[2] and column <= area[3] and row <= area[4] then return true end
    end
    return false
end

-- The cells round somebody who stands at the cell, which keep walkers from standing in front of him.
local function personAt(column, row) return {column - 2, row - 1, column + 1, row + 2} end

local function writeMap(id, map, painting)
    writeImage("common/map/" .. id .. ".jpg", document(drawing(map.columns * CELL, map.rows * CELL, painting)))
    writeFile("common/map/" .. id .. ".tmx",
        fill('<map orientation="orthogonal" width="$1" height="$2" tilewidth="$3" tileheight="$3">\n'
            .. '<tileset firstgid="1" tilewidth="$3" tileheight="$3" tilecount="$4" columns="$1"><image source="$5.jpg"/></tileset>\n',
            map.columns, map.rows, CELL, map.columns * map.rows, id)
        .. layer("ground", map, function(column, row) return row * map.columns + column + 1 end)
        .. layer("mask", map, function(column, row) return isIn(map.free, column, row) and not isIn(map.blocked, column, row) and 0 or 1 end)
        .. layer("object", map, function(column, row) return isIn(map.hidden, column, row) and 1 or 0 end) .. "</map>\n")
end

local function sky(width, horizon, top, sunX)
    return fill('<rect width="$1" height="$2" fill="$3"/>', width, horizon + 2, downwards(top, "#f0e4cc"))
        .. fill('<circle cx="$1" cy="$2" r="40" fill="#cf5a41" opacity="0.85"/>', sunX, horizon - 260)
        .. placed(0, horizon - 40, hills(width, 290, "#8aa3a4", 2)) .. placed(0, horizon + 20, hills(width, 230, "#587679", 9))
end

local function row(y, pieces)
    local body = ""
    for _, piece in ipairs(pieces) do body = body .. placed(piece[1], y, piece[2], piece[3]) end
    return body
end

local BLOSSOM, LEAVES, NEEDLES, AUTUMN = "#d9a39c", "#7d9468", "#3f5c55", "#c2803f"

writeMap(1001, {
    columns = 60, rows = 18, free = {{0, 10, 59, 17}},
    blocked = {{28, 15, 33, 15}, {43, 16, 46, 16}, personAt(6, 11), personAt(15, 10), personAt(20, 11)}, hidden = {{28, 10, 33, 14}, {43, 13, 46, 15}},
}, sky(2400, 390, MIST, 1130) .. placed(0, 384, paving(2400, 340))
    .. row(380, {{30, pine(NEEDLES, 1)}, {500, tree(LEAVES, 2), 0.95}, {1090, bamboo(3), 0.85}, {1640, tree(AUTUMN, 4)}, {2010, pine(NEEDLES, 5)}})
    .. row(388, {{1200, wall(2400)}})
    .. row(394, {{260, house(320, "书院")}, {780, house(380, "客栈", true)}, {1400, house(340, "铁铺")}, {1820, house(280, "药堂")}, {2230, gate("桃源镇")}})
    .. row(400, {{1100, tree(BLOSSOM, 6)}, {520, stall(TEAL), 0.9}, {1620, rock(), 0.8}, {2010, flag("汉")}})
    .. placed(1240, 634, pavilion()) .. placed(1800, 674, stall(RED)))

writeMap(1004, {columns = 36, rows = 18, free = {{0, 10, 35, 17}}, blocked = {personAt(20, 12)}},
    sky(1440, 300, "#c5cfd0", 900) .. fill('<rect y="290" width="1440" height="110" fill="$1"/>', downwards("#dcdccb", "#8fa8a6"))
    .. row(340, {{760, boat(), 0.8}, {1040, boat(), 0.45}}) .. placed(0, 384, earth(1440, 340, "#b5ab8e", LEAVES))
    .. row(398, {{120, gate("渡口"), 0.9}, {430, tree(BLOSSOM, 7)}, {580, rock(), 0.7}, {960, flag("渡"), 0.9}, {1240, house(280, "茶舍")}, {1430, bamboo(8)}}))

-- Battles are fought on open ground in front of a row of scenery.
local function battlefield(id, skyColor, soil, grass, pieceAt)
    local random, far, near = randomNumbers(id), {}, {}
    for i = 1, 22 do far[i] = {i * 150 - random(40, 140), pine(NEEDLES, i), random(0.3, 0.5)} end
    for i = 1, 15 do near[i] = {i * 220 - random(60, 190), pieceAt(i), random(0.75, 1)} end
    writeMap(id, {columns = 80, rows = 24, free = {{0, 13, 79, 22}}},
        sky(3200, 490, skyColor, 700) .. faded(0.5, row(484, far)) .. placed(0, 480, earth(3200, 480, soil, grass)) .. row(506, near))
end
battlefield(1002, MIST, "#aaa588", LEAVES, function(i) return i % 4 == 0 and rock() or i % 4 == 2 and pine(NEEDLES, i) or bamboo(i) end)
battlefield(1003, "#c9b9a6", "#b39f7e", AUTUMN, function(i) return i % 3 == 1 and flag("武") or i % 3 == 2 and tree(AUTUMN, i) or rock() end)
