-- The palette, and the few helpers from which all drawings are put together.

INK, PAPER, MIST = "#22282b", "#efe6d0", "#b9c9c8"
RED, ORANGE, GOLD, BRONZE = "#a8402f", "#d08440", "#e9c877", "#8a6a3a"
GREEN, TEAL, BLUE, PURPLE = "#6f9455", "#4f7f7c", "#4d6f99", "#7d5a8c"
GRAY, WOOD, NIGHT, WHITE = "#85888a", "#5b4030", "#1b1512", "#ffffff"

-- Fills the places $1, $2 and so on of a text with the other arguments.
function fill(text, ...)
    local values = {...}
    return (text:gsub("%$(%d+)", function(index)
        local value = values[tonumber(index)]
        return type(value) == "number" and string.format("%.2f", value):gsub("%.?0+$", "") or assert(value, text)
    end))
end

-- The colour that lies so far, 0 to 1, on the way from one to the other.
function mix(from, to, share)
    local mixed = "#"
    for i = 2, 6, 2 do
        local a, b = tonumber(from:sub(i, i + 1), 16), tonumber(to:sub(i, i + 1), 16)
        mixed = mixed .. string.format("%02x", a + (b - a) * share + 0.5)
    end
    return mixed
end
function lighter(color, share) return mix(color, "#fff8e6", share) end
function darker(color, share) return mix(color, "#101416", share) end

function characters(text)
    local list = {}
    for character in text:gmatch("[^\128-\191][\128-\191]*") do list[#list + 1] = character end
    return list
end

-- A random generator that gives the same numbers on every machine.
function randomNumbers(seed)
    return function(low, high)
        seed = (seed * 16807 + 12345) % 2147483647
        return low + (high - low) * (seed % 10007) / 10007
    end
end

-- A drawing is a table of width, height and a body of SVG. `a .. b` puts b over the middle of a.
local Drawing = {}
function drawing(width, height, body) return setmetatable({width = width, height = height, body = body}, Drawing) end
function Drawing.__concat(below, above)
    local x, y = (below.width - above.width) / 2, (below.height - above.height) / 2
    return drawing(below.width, below.height, below.body .. placed(x, y, above.body))
end

function placed(x, y, body, scale, degrees)
    return fill('<g transform="translate($1 $2) rotate($4) scale($3)">', x, y, scale or 1, degrees or 0) .. body .. "</g>"
end
function faded(opacity, body) return fill('<g opacity="$1">', opacity) .. body .. "</g>" end

-- Gradients are named after their colours, and document() defines those that a drawing uses.
function downwards(top, bottom) return fill("url(#down$1$2)", top:sub(2), bottom:sub(2)) end
function fadingDown(color) return fill("url(#fade$1)", color:sub(2)) end
function fadingOut(color) return fill("url(#glow$1)", color:sub(2)) end

local GRADIENTS = {
    down = '<linearGradient id="$1" x2="0" y2="1"><stop stop-color="#$2"/><stop offset="1" stop-color="#$3"/></linearGradient>',
    fade = '<linearGradient id="$1" x2="0" y2="1"><stop stop-color="#$2"/><stop offset="1" stop-color="#$2" stop-opacity="0"/></linearGradient>',
    glow = '<radialGradient id="$1"><stop stop-color="#$2"/><stop offset="1" stop-color="#$2" stop-opacity="0"/></radialGradient>',
}

function document(picture)
    local definitions, isDefined = {}, {}
    for kind, colors in picture.body:gmatch("url%(#(%a%a%a%a)(%x+)%)") do
        local id = kind .. colors
        if GRADIENTS[kind] and not isDefined[id] then
            isDefined[id] = true
            definitions[#definitions + 1] = fill(GRADIENTS[kind], id, colors:sub(1, 6), colors:sub(7))
        end
    end
    return fill('<svg xmlns="http://www.w3.org/2000/svg" width="$1" height="$2" stroke-linejoin="round" stroke-linecap="round">',
        picture.width, picture.height) .. "<defs>" .. table.concat(definitions) .. "</defs>" .. picture.body .. "</svg>"
end

-- Writes a drawing under one name, or a list of names, of the user interface's folder.
function image(names, picture)
    for _, name in ipairs(type(names) == "table" and names or {names}) do
        writeImage("common/UIResource_HD/" .. name, document(picture))
    end
end
