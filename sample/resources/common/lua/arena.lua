-- The duel temple, where this script runs the rival: he walks up to his target and goes through his attacks.

local RIVAL = 1000003
local ATTACKS = {101001001, 101002001, 101003001, 101007001}
local REACH_X, REACH_Y = 110, 40
local STAND, MOVE = 0, 1
local PAUSE_FRAMES = 90

local isFighting, attack, pause = false, 0, 0

-- The library calls these when the server has started the clock, and when it has sent the award.
function DuelTemple_isFight() isFighting, attack, pause = true, 0, 0 end
function DuelTempleAi_stopAi() isFighting = false end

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

    local x, y = target:getPosition().x, target:getPosZ()
    if math.abs(x - role:getPosition().x) > REACH_X or math.abs(y - role:getPosZ()) > REACH_Y then
        if role:getStatus() == STAND then role:moveToPosition(Point(x, y)) end
        return
    end
    role:setDirection(x > role:getPosition().x and 1 or 0)
    attack = attack % #ATTACKS + 1
    role:RunSkillWithoutSp(ATTACKS[attack])
    if attack == #ATTACKS then pause = PAUSE_FRAMES end
end
