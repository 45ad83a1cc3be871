-- What all battles share: how they begin, the server's events, and the library's questions.

function battle() return NewBattleMessage:getSingleton() end
function battleController() return getMapLayer():getNewBattleManager() end
function isOnKind(kind) return GameCommonMsgRecive:getSingleton():isKindOfMap(kind) end

local scripts = {}

-- Gives the battles on a map template a script of their own, a table with any of these functions:
--
--     loaded()      runs when the map has loaded, in place of the plain count-down
--     start(), pair(message), fighterOut(message), finalResult(message)      the server's events
function battleScript(template, script) scripts[template] = script end

local function currentScript()
    for template, script in pairs(scripts) do
        if GameCommonMsgRecive:getSingleton():isKindOfMap(template, template, true) then return script end
    end
    return {}
end

-- A server may start the battle while its map still loads.
local startsWhenLoaded = false

on("loadMapEnd", function()
    local start = startsWhenLoaded and currentScript().start
    startsWhenLoaded = false
    if isInTown() then return end
    local loaded = currentScript().loaded
    if loaded then loaded() else beginBattle(0) end
    if start then start() end
end)

-- The numbers are those of BattleEvent in the sample server.
local EVENTS, NOTICE = {[0] = "start", "pair", "fighterOut", "finalResult"}, 4

local function onEvent()
    local message = LuaData:getSingleton():getDataTransStream()
    local event = message:readByte()
    if event == NOTICE then return showMessage(message:readString():value()) end
    if EVENTS[event] == "start" and not battleController() then
        startsWhenLoaded = true
        return
    end
    local handler = currentScript()[EVENTS[event]]
    if handler then handler(message) end
end
LuaData:getSingleton():luaSetSelectorOnRecvData(onEvent, LuaData_USERINFO_SWORN_EVENT_BEGIN)

function GlobalFunction_IsShowAutoFightBtn()
    return (isOnKind(MAPTYPE_COPYMAP) or isOnKind(MAPTYPE_THROUGH_MAP)) and 1 or 0
end

-- The skill that turns a fighter into this type of aid, or with 0 back into himself.
function MilitaryAid_getAidMagicId()
    return LuaReCall:getSingleton():getnID() == 0 and 108002001 or 108001001
end

-- The sample has no plots and no reward window; 0 lets the battle go on, or leave.
function PlotDailog_showPlotDailog() return 0 end
function BattleRewards_showBattleRewardsWnd() return 0 end

-- A chain of maps ends at a door, and the sample's chain has only one map.
local CHAIN, DOOR = 1013, Point(1640, 680)
local isLeaving = false
battleScript(CHAIN, {loaded = function()
    isLeaving = false
    local right, top = screenSize()
    place(battleController(), VLImage:imageWithFile(imagePath("battle/door.png")), right - 48, top * 0.68)
    battleController():setChangeMapDoorPos(DOOR)
    beginBattle(0)
end})

function Through_sendChangeMap()
    if isLeaving or battle():getAliveMonsterCount() > 0 then return end
    isLeaving = true
    battle():sendLeaveCopyMapMessage()
end

-- In duels and camp wars, both players begin together.
function ArenaUserAi_PvpFight() return 1 end

local DUEL, CAMP_WAR = 1009, 1010
for _, template in ipairs {DUEL, CAMP_WAR} do
    battleScript(template, {loaded = function()
        beginBattle(0)
        battle():sendBeginBattleMessage()
    end})
end
