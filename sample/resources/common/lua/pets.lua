-- Pets against pets: in bouts, or all at once.

local BOUTS, SCUFFLE = 10000103, 10000101

-- The sample has no loading window for these matches.
function Eudemon_pvp_loading_showWindow() end

for _, template in ipairs {BOUTS, SCUFFLE} do
    battleScript(template, {
        -- The match waits for the server's start, without a count-down.
        loaded = function() end,
        start = function()
            battle():eudemon_pvp_Player_Battle_Start()
            beginBattle(1)
        end,
    })
end
