-- The arena and the duel temple. The server may set their time limit while the map still loads.
battleScript(1004, {loaded = function() battleController():setAllTime(0) end})

-- In the temple, this script runs the rival: he walks up to his target and goes through his attacks.

local RIVAL = 1800001
local ATTACKS = {101001001, 101002001, 101003001, 101007001}
local CELL, REACH_COLUMNS = 40, 2
local MOVE = 1
local PAUSE_FRAMES = 90

local isFighting, attack, pause = false, 0, 0

-- The library calls these when the server has started the clock, and when it has sent the award.
function DuelTemple_isFight() isFighting, attack, pause = true, 0, 0 end
function DuelTempleAi_stopAi() isFighting = false end

-- Scripts can't read a fighter's x, but they can ask how far it is from the first column.
local function columnOf(role) return role:GetDistance(0, 0) end

local function targetOf(role)
    local target = battle():getFighterById(role:getAttackTarget())
    if target and target:IsAlive() then return target end
    role:FindNewTarget()
    return battle():getFighterById(role:getAttackTarget())
end

-- Runs in every frame for every fighter.
function DuelTempleAi_checkAi()
    if not isFighting or LuaReCall:getSingleton():getuID() ~= RIVAL or battleController():IsGoStatus() then return end
    local role = battle():getFighterById(RIVAL)
    pause = pause - 1
    if pause > 0 or not role:IsAlive() or role:getStatus() > MOVE then return end
    local target = targetOf(role)
    if not target then return end

    local column, y = columnOf(target), target:getPosZ()
    if role:GetDistance(column, 0) > REACH_COLUMNS or math.abs(y - role:getPosZ()) > CELL then
        return role:moveToPosition(Point(column * CELL, y))
    end
    role:setDirection(column > columnOf(role) and 1 or 0)
    attack = attack % #ATTACKS + 1
    role:RunSkillWithoutSp(ATTACKS[attack])
    if attack == #ATTACKS then pause = PAUSE_FRAMES end
end
