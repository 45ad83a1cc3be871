-- The pieces that most images are made of. Each takes {width, height, text, option = …}, in pixels of the
-- large display, and returns a drawing.

local GILT = downwards(GOLD, BRONZE)

local function sheen(color) return downwards(lighter(color, 0.12), darker(color, 0.4)) end

function blank(o) return drawing(o[1], o[2], "") end

-- Brush-written characters that fill the size; no text draws nothing. Options: color, outline, size.
function word(o)
    local width, height, text = o[1], o[2], tostring(o[3] or "")
    local columns = 0
    for _, character in ipairs(characters(text)) do columns = columns + (#character > 1 and 1 or 0.52) end
    local size = o.size or math.min(height * (#text == #characters(text) and 1.1 or 0.86), width * 0.92 / math.max(columns, 0.5))
    local color = o.color or GOLD
    local function written(paint, outline, thickness)
        return fill('<text x="$1" y="$2" font-family="AR PL UKai CN" font-size="$3" text-anchor="middle" fill="$4" stroke="$5" stroke-width="$6">',
            width / 2, height / 2 + size * 0.35, size, paint, outline, thickness) .. text:gsub("&", "&amp;"):gsub("<", "&lt;") .. "</text>"
    end
    local outline, paint = o.outline or NIGHT, downwards(lighter(color, 0.45), color)
    return drawing(width, height, written(outline, outline, size * 0.1 + 1.5) .. written(paint, paint, size * 0.035))
end

-- Drawings of one size, side by side.
function strip(cells)
    local body = ""
    for i, cell in ipairs(cells) do body = body .. placed((i - 1) * cells[1].width, 0, cell.body) end
    return drawing(#cells * cells[1].width, cells[1].height, body)
end

-- A strip of the digits 0 to 9, or of the text's characters; the size is that of one cell. Options as word.
function digits(o)
    local cells = {}
    for i, character in ipairs(characters(o[3] or "0123456789")) do
        cells[i] = word {o[1], o[2], character, color = o.color, outline = o.outline, size = o.size}
    end
    return strip(cells)
end

-- A plain surface. Options: color, opacity, border (a colour, or false), radius.
function panel(o)
    local border = o.border == nil and BRONZE or o.border
    local inset = border and 1 or 0
    return drawing(o[1], o[2], fill('<rect x="$8" y="$8" width="$1" height="$2" rx="$3" fill="$4" fill-opacity="$5" stroke="$6" stroke-width="$7"/>',
        o[1] - 2 * inset, o[2] - 2 * inset, o.radius or 6, o.color or NIGHT, o.opacity or 0.9, border or "none", 2, inset))
        .. word {o[1] * 0.9, o[2] * 0.7, o[3], color = o.textColor}
end

-- The ground of a text field. The caret is blue and the text white, so the ground lies between the two.
function field(width, height) return panel {width, height, color = "#9a8460", opacity = 1} end

-- A lacquered button with a gilt edge. Options: color, textColor, radius.
function button(o)
    return drawing(o[1], o[2], fill('<rect x="1.5" y="1.5" width="$1" height="$2" rx="$3" fill="$4" stroke="$5" stroke-width="3"/>',
        o[1] - 3, o[2] - 3, o.radius or 8, sheen(o.color or RED), GILT))
        .. word {o[1] * 0.84, o[2] * 0.68, o[3], color = o.textColor}
end

-- A round button. Options as button.
function medal(o)
    local face = button {o[1], o[2], color = o.color, radius = math.min(o[1], o[2]) / 2}
    return face .. ring {o[1] * 0.86, o[2] * 0.86, color = GOLD, opacity = 0.35, thickness = 1.5}
        .. word {o[1] * 0.7, o[2] * 0.66, o[3], color = o.textColor}
end

-- A square icon with one or two characters, as for items and skills. Options: color, textColor.
function icon(o)
    local color = o.color or TEAL
    return panel {o[1], o[2], color = darker(color, 0.55), opacity = 1, radius = 0}
        .. glow {o[1], o[2], color = lighter(color, 0.15)}
        .. word {o[1] * 0.8, o[2] * 0.76, o[3], color = o.textColor or PAPER}
end

-- A stroke of ink behind a heading. Options: color, textColor.
function banner(o)
    local random, body = randomNumbers(7), ""
    for row = 0, 13 do
        local margin = math.abs(row - 6.5) / 6.5 * 0.08
        body = body .. fill('<path d="M$1 $3H$2" stroke-width="$4"/>', o[1] * (random(0.03, 0.12) + margin),
            o[1] * (random(0.86, 0.97) - margin), o[2] * (0.16 + row * 0.052), o[2] * 0.075)
    end
    return drawing(o[1], o[2], fill('<g stroke="$1" opacity="0.88">', o.color or NIGHT) .. body .. "</g>")
        .. word {o[1] * 0.7, o[2] * 0.66, o[3], color = o.textColor}
end

-- The filling of a life or progress bar. Option: color.
function bar(o)
    local color = o.color or RED
    return drawing(o[1], o[2], fill('<rect width="$1" height="$2" fill="$3"/><rect width="$1" height="$4" fill="#fff" opacity="0.16"/>',
        o[1], o[2], downwards(lighter(color, 0.2), darker(color, 0.25)), o[2] * 0.35))
end

-- A filled circle, such as a mask. Options: color, opacity.
function disc(o)
    return drawing(o[1], o[2], fill('<ellipse cx="$1" cy="$2" rx="$1" ry="$2" fill="$3" opacity="$4"/>',
        o[1] / 2, o[2] / 2, o.color or INK, o.opacity or 1))
end

-- Options: color, opacity, thickness.
function ring(o)
    local thickness = o.thickness or 3
    return drawing(o[1], o[2], fill('<ellipse cx="$1" cy="$2" rx="$3" ry="$4" fill="none" stroke="$5" stroke-width="$6" opacity="$7"/>',
        o[1] / 2, o[2] / 2, (o[1] - thickness) / 2, (o[2] - thickness) / 2, o.color or GOLD, thickness, o.opacity or 1))
end

-- Options: color, opacity.
function glow(o) return disc {o[1], o[2], color = fadingOut(o.color or GOLD), opacity = o.opacity} end

-- A path in a box of 100 by 100, stretched to the size. Options: color, outline.
function shape(o)
    return drawing(o[1], o[2], fill('<path transform="scale($1 $2)" d="$3" fill="$4" stroke="$5" stroke-width="5"/>',
        o[1] / 100, o[2] / 100, o[3], sheen(lighter(o.color or GOLD, 0.15)), o.outline or NIGHT))
end

-- Options: color, and to ("left", "right", "up" or "down").
function arrow(o)
    local paths = {
        right = "M6 34H50V8L95 50 50 92V66H6Z", left = "M94 34H50V8L5 50 50 92V66H94Z",
        down = "M34 6V50H8L50 95 92 50H66V6Z", up = "M34 94V50H8L50 5 92 50H66V94Z",
    }
    return shape {o[1], o[2], paths[o.to or "right"], color = o.color}
end

-- Option: color.
function star(o) return shape {o[1], o[2], "M50 5L63 36 96 39 71 61 78 94 50 77 22 94 29 61 4 39 37 36Z", color = o.color} end

-- A drawing of the user interface's folder, named with its ending, at another size. Options: hue (degrees
-- to turn the colours by), saturation (0 is grey).
function like(o)
    local file = assert(io.open(SAMPLE_FOLDER .. "/resources/common/UIResource_HD/" .. o[3]))
    local width, height, body = file:read("*a"):match('<svg[^>]- width="([%d.]+)" height="([%d.]+)"[^>]*>(.*)</svg>')
    file:close()
    local colors = fill(' filter="hue-rotate($1deg) saturate($2)"', o.hue or 0, o.saturation or 1)
    return drawing(o[1], o[2], fill('<svg width="$1" height="$2" viewBox="0 0 $3 $4" preserveAspectRatio="none"><g$5>',
        o[1], o[2], width, height, (o.hue or o.saturation) and colors or "") .. body .. "</g></svg>")
end
