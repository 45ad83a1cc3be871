-- Calls every bound function with arguments of the right types and senseless values.
print = nil

Odd = {given = {}}  -- the objects that a test has made, by type
local objects = {}  -- the last object of each type that a call has returned
local reached = {}

local function setOf(words)
    local set = {}
    for word in words:gmatch('%S+') do set[word] = true end
    return set
end

local standardFunctions = setOf [[assert collectgarbage dofile error gcinfo getfenv getmetatable ipairs load loadfile
    loadstring module newproxy next pairs pcall rawequal rawget rawset require select setfenv setmetatable tonumber
    tostring type unpack xpcall]]

-- These functions and classes end the game, the battle or a singleton, which would spoil the scene for all others.
local ends = setOf [[purgeSingleton exitGame finalization initialization returnLoginScreen returnMainMenu endBattle
    BattleFailure clearData clearFighterInfos cleanup LoginLogic VLPay]]

local function typeOf(value) return (tolua.type(value):gsub('^const ', '')) end

local function keep(value)
    if type(value) == 'userdata' then objects[typeOf(value)] = value end
end

local function gameScene() return tolua.cast(getRunningScene(), 'GameScene') end

-- How to get the objects that only sensible arguments give.
local finders = {
    GameScene = function() return getMapLayer() and gameScene() end,
    MainInterface = function() return getMapLayer() and gameScene():getMainInterface() end,
    Item = function() return ItemProcessor:getSingleton():getItemByPlace(1) end,
    NBRole = function() return NewBattleMessage:getSingleton():getFighterById(Hero:getSingleton():getHeroInfo().nID) end,
    VLImage = function() return VLImage:imageWithFile(imagePath('battle/door.png')) end,
    VLProgressTimer = function() return VLProgressTimer:progressWithFile(imagePath('battle/door.png')) end,
}

local function objectOf(type)
    local works, object = pcall(finders[type] or rawget(_G[type] or {}, 'getSingleton'), _G[type])
    return Odd.given[type] or works and object or objects[type]
end

local plainValues = {
    number = function(number) return number end,
    string = function(number) return '*3' .. number end,
    boolean = function(number) return number > 0 end,
    ['function'] = function(number) return function() return number end end,
    value = Point,
    userdata = Point,
    Point = Point,
    Color = Color,
    VLNode = function() return VLNode:node() end,
    Node = function() return VLNode:node() end,
}

local function argument(type, number)
    type = type:gsub('^const ', '')
    if plainValues[type] then return plainValues[type](number) end
    return objectOf(type) or rawget(_G[type] or {}, '.call') and _G[type](number)
end

-- Each error says which argument is wrong, and what it should be. Returns whether the call got through.
local function call(func, number, object)
    local arguments, count = {object or {}}, 1
    local lastError
    for _ = 1, 20 do
        local works, result = pcall(func, unpack(arguments, 1, count))
        if works then
            keep(result)
            return true
        end
        local place, type = tostring(result):match("#(%d+) is .-; '(.-)' expected")
        if not place or (object and place == '1') or result == lastError then return false end
        count, lastError = tonumber(place), result
        if type == '[no object]' then count = count - 1 else arguments[count] = argument(type, number) end
    end
end

local function isBound(value) return type(value) == 'function' and debug.getinfo(value, 'S').what == 'C' end

-- Lists the bound functions in the order of their names, so that each run is the same.
local function boundFunctions()
    local list = {}
    for name, value in pairs(_G) do
        if isBound(value) and not standardFunctions[name] then
            table.insert(list, {title = name, name = name, func = value})
        elseif type(value) == 'table' and rawget(value, '__gc') then
            for method, func in pairs(value) do
                if isBound(func) and method:find('^%a') and method ~= 'new' then
                    table.insert(list, {title = name .. '.' .. method, name = method, func = func, class = name})
                end
            end
        end
    end
    table.sort(list, function(a, b) return a.title < b.title end)
    return list
end

local function callEach(number, ending)
    for _, bound in ipairs(boundFunctions()) do
        if ending == (ends[bound.name] or ends[bound.class] or false) then
            local works = call(bound.func, number, _G[bound.class])
            local object = bound.class and objectOf(bound.class)
            works = object and call(bound.func, number, object) or works
            reached[bound.title] = reached[bound.title] or works
        end
    end
end

-- The first pass gathers the objects whose methods come before their makers in the list.
function Odd.callAll(number)
    objects = {}
    callEach(number, false)
    callEach(number, false)
end

-- Uses the objects of the last callAll(), which last until the end of the frame.
function Odd.callThoseThatEnd(number) callEach(number, true) end

function Odd.show(parent)
    for _, object in pairs(objects) do pcall(VLNode.addChild, parent, object) end
end

-- Names the functions that have refused every call so far.
function Odd.unreached()
    local titles = {}
    for _, bound in ipairs(boundFunctions()) do
        if not reached[bound.title] then table.insert(titles, bound.title) end
    end
    return table.concat(titles, ' ')
end
