-- Three against three. The server announces each bout, and the library counts it down by itself.

local TEAM_MATCH = 1011

battleScript(TEAM_MATCH, {
    loaded = function() end,
    pair = function(message)
        local left, right, bout = message:readInt(), message:readInt(), message:readInt()
        battle():Sworn_friends_pvp_Player_Battle_Now(left, right, bout)
    end,
    fighterOut = function(message) battle():Sworn_friends_pvp_Player_Battle_Out_One(message) end,
    finalResult = function(message) battle():Sworn_friends_pvp_Player_Battle_Out_All(message) end,
})
