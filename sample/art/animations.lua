-- Frame files, and the motions that turn a drawing into an effect.

-- The text of a property list whose values are texts, numbers and tables of the same kind.
local function dictionary(entries)
    local lines = {}
    for key, value in pairs(entries) do
        lines[#lines + 1] = "<key>" .. key .. "</key>"
            .. (type(value) == "table" and dictionary(value) or "<string>" .. value .. "</string>")
    end
    table.sort(lines)
    return "<dict>\n" .. table.concat(lines, "\n") .. "\n</dict>"
end
function writePropertyList(name, entries) writeFile(name, '<plist version="1.0">' .. dictionary(entries) .. "</plist>") end

local files = {}

-- Adds an animation to a frame file. Its frames are drawings of one size. Options: fps; box and foot, each
-- {x, y}, when they are not the frames' size and the middle of their lower edge. Frames lie in the middle of
-- the box.
function animation(fileId, animationId, frames, options)
    files[fileId] = files[fileId] or {}
    files[fileId][animationId] = {frames = frames, options = options or {}}
end

local function describe(entry, partOf, sheet)
    local first, options = entry.frames[1], entry.options
    local box = options.box or {first.width, first.height}
    local foot = options.foot or {box[1] / 2, box[2]}
    local frames = {}
    for index, frame in ipairs(entry.frames) do
        local source, left, top = partOf[frame.document]:match("(.*) (%d+) (%d+)$")
        frames[index - 1] = frame.body == "" and "" or string.format("%s %s %d %d", sheet, source,
            left + (box[1] - frame.width) / 2, top + (box[2] - frame.height) / 2)
    end
    return {FPS = options.fps or 12, box = table.concat(box, " "), foot = table.concat(foot, " "), frames = frames}
end

-- Each frame file gets one sheet, on which equal frames share a place.
function writeFrameFiles()
    for fileId, animations in pairs(files) do
        local partOf, documents = {}, {}
        for _, entry in pairs(animations) do
            for _, frame in ipairs(entry.frames) do
                frame.document = frame.document or document(frame)
                partOf[frame.document] = true
            end
        end
        for text in pairs(partOf) do documents[#documents + 1] = text end
        table.sort(documents)
        local sheet = "sheet" .. fileId .. ".png"
        for i, part in ipairs(writeSheet("common/ani/img/" .. sheet, documents)) do partOf[documents[i]] = part end

        local described = {}
        for id, entry in pairs(animations) do described[id] = describe(entry, partOf, sheet) end
        writePropertyList("common/ani/plist/" .. fileId .. ".plist", described)
    end
end

-- So many frames from a function of the progress, which goes from 0 to just below 1.
function framesOf(count, frameAt)
    local frames = {}
    for i = 1, count do frames[i] = frameAt((i - 1) / count) end
    return frames
end

-- An animation that has a frame file of the same number for itself; or a list of such numbers.
function effect(ids, frames, options)
    for _, id in ipairs(type(ids) == "table" and ids or {ids}) do animation(id, id, frames, options) end
end

local function transformed(picture, scale, degrees, opacity, rise)
    local x, y = picture.width / 2, picture.height / 2
    return drawing(picture.width, picture.height,
        faded(opacity, placed(x, y - (rise or 0), placed(-x, -y, picture.body), scale, degrees)))
end
local function wave(t) return 0.5 - 0.5 * math.cos(2 * math.pi * t) end

-- Each motion gives the frames for a drawing.
function pulsing(picture) return framesOf(8, function(t) return transformed(picture, 1 - 0.08 * wave(t), 0, 1 - 0.35 * wave(t)) end) end
function bobbing(picture) return framesOf(8, function(t) return transformed(picture, 0.84, 0, 1, picture.height * 0.14 * (wave(t) - 0.5)) end) end
function spinning(picture) return framesOf(12, function(t) return transformed(picture, 1, 360 * t, 1) end) end
function spreading(picture) return framesOf(8, function(t) return transformed(picture, 0.3 + 0.75 * t, 0, math.min(1, 2 - 2 * t)) end) end
function appearing(picture) return framesOf(8, function(t) return transformed(picture, 0.3 + 0.8 * t, 0, math.min(1, 0.2 + 2 * t)) end) end

-- Frames of sparks that fly apart. Option: color.
function sparks(o)
    local color, radius = o.color or GOLD, math.min(o[1], o[2]) / 2
    return framesOf(6, function(t)
        local random, rays = randomNumbers(3), ""
        for ray = 1, 11 do
            local reach = radius * random(0.6, 1) * (0.4 + 0.65 * t)
            rays = rays .. placed(o[1] / 2, o[2] / 2, fill('<path d="M$1 0L$2 $4 $3 0 $2 -$4Z" fill="$5"/>',
                reach * t, reach * (0.4 + 0.5 * t), reach, radius * 0.06 * (1 - t), lighter(color, 0.4)), 1, ray * 33 + random(0, 20))
        end
        return drawing(o[1], o[2], rays) .. glow {o[1] * 0.7, o[2] * 0.7, color = lighter(color, 0.5), opacity = (1 - t) ^ 2}
    end)
end
