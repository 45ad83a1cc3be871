-- What all scripts of the sample share. luacfg_res.ini lists the scripts, this one first.

local listeners = {}

-- The library calls global functions by name. Through this function several areas can listen to the same call:
--
--     on("loadMapEnd", function() ... end)
function on(name, listener)
    if not listeners[name] then
        listeners[name] = {}
        _G[name] = function()
            for _, each in ipairs(listeners[name]) do each() end
        end
    end
    table.insert(listeners[name], listener)
end

function isInTown() return GameCommonMsgRecive:getSingleton():isKindOfMap(MAPTYPE_BATTLE_DISABLE) end

-- The full path of an image of the user interface.
function imagePath(name) return getRealUIResourcePath(name):value() end

-- The window's size in design units.
function screenSize()
    local corner = getPoint(Point(2 * HALF_WIN_WIDTH, 2 * HALF_WIN_HEIGHT))
    return corner.x, corner.y
end

-- Adds a widget at a place in design units. Without an anchor, that is the place of its centre.
function place(parent, widget, x, y, anchorX, anchorY)
    widget:setAnchorPoint(Point(anchorX or 0.5, anchorY or 0.5))
    setNodePostion(widget, Point(x, y))
    parent:addChild(widget)
    return widget
end

function label(text, size, color)
    local widget = VLLabel:labelWithStringFont(text, getDefaultFontName(), getFontSize(size))
    widget:setColor(color or Color(239, 230, 208))
    return widget
end

local messageHandlers = {}

-- Messages that the library doesn't handle itself come to one slot, with their id in the mailbox.
function onMessage(id, handler) messageHandlers[id] = handler end

LuaData:getSingleton():luaSetSelectorOnRecvData(function()
    local handler = messageHandlers[LuaReCall:getSingleton():getuID()]
    if handler then handler(LuaData:getSingleton():getDataTransStream()) end
end, LuaData_NULL)
