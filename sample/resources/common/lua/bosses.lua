-- The battles against bosses. None begins when its map has loaded: the server says when.

local WORLD_BOSS, SUMMONED_BOSS, CITY_GUARD = 1005, 1006, 9300300

local function waitForServer() end

battleScript(WORLD_BOSS, {loaded = waitForServer, start = function() battleController():setAllTime(0) end})
battleScript(SUMMONED_BOSS, {loaded = waitForServer})
battleScript(CITY_GUARD, {loaded = waitForServer, start = function() beginBattle(0) end})

-- The library asks when the map has loaded, when the fight begins, and at the end of each relief clock.
local TROOPS = {1, 1, 2, 3}
local timesAsked = 0
on("loadMapBegin", function() timesAsked = 0 end)

function CitadelGuardBattle_getReliefTroopsNum()
    timesAsked = math.min(timesAsked + 1, #TROOPS)
    return TROOPS[timesAsked]
end

function CitadelGuardBattle_getReliefTroopsDownTime() return 5 end
