-- Draws people and animals in a pose. They face right, with their feet at (0, 0). Angles are degrees from
-- straight down, positive towards the front.

local SKIN, STEEL, HAIR = "#e8c9a4", "#d5dcdc", "#23262b"

local function along(x, y, degrees, length)
    return x + length * math.sin(math.rad(degrees)), y + length * math.cos(math.rad(degrees))
end
local function inked(path, color) return fill('<path d="$1" fill="$2" stroke="$3" stroke-width="1.6"/>', path, color, INK) end
local function line(path, color, width) return fill('<path d="$1" fill="none" stroke="$2" stroke-width="$3"/>', path, color, width) end
local function limb(path, color, width) return line(path, INK, width + 3) .. line(path, color, width) end
local function dot(x, y, radius, color, outline)
    return fill('<circle cx="$1" cy="$2" r="$3" fill="$4" stroke="$5" stroke-width="1.5"/>', x, y, radius, color, outline or "none")
end

-- Each is held at (0, 0) and points down.
local WEAPONS = {
    sword = limb("M0-9V6", WOOD, 3) .. inked("M-3.5 7V62L0 71 3.5 62V7Z", STEEL) .. limb("M-7 7H7", GOLD, 2.5),
    saber = limb("M0-9V6", WOOD, 3) .. inked("M-3 7V44Q-2 60-7 68Q10 60 9 42L4 7Z", STEEL) .. limb("M-6 7H7", BRONZE, 2.5),
    spear = limb("M0-40V66", WOOD, 2.5) .. inked("M0 60L-6 70H6Z", RED) .. inked("M0 66L-4.5 76 0 96 4.5 76Z", STEEL),
    halberd = limb("M0-40V70", RED, 2.5) .. inked("M-2 52V78Q-1 92-7 102Q16 88 11 56Z", STEEL),
    staff = limb("M0-34V62", WOOD, 2.5) .. dot(0, 68, 7, "#a9d3c6", INK),
    fan = limb("M0-3V10", WOOD, 2) .. inked("M0 8Q-16 22-9 38Q0 46 9 38Q16 22 0 8Z", PAPER) .. line("M0 10V40M0 10L-6 36M0 10L6 36", GRAY, 0.8),
    axe = limb("M0-16V58", WOOD, 3.5) .. inked("M0 38Q12 38 20 28Q30 48 20 68Q12 58 0 58Z", STEEL),
    none = "",
}

-- Each is drawn over a head whose middle is (0, 0), in the colour given.
local HATS = {
    topknot = function(color) return dot(-3, -19, 6.5, HAIR, INK) .. limb("M-8-14H2", color, 2.5) .. line("M-7-16Q-20-16-25-5M-7-16Q-18-10-18 0", color, 2.5) end,
    buns = function(color) return inked("M-12-4Q-26 14-17 34Q-8 20-6 6Z", HAIR) .. dot(-9, -16, 7, HAIR, INK) .. dot(0, -15, 3.5, color, INK) .. line("M-20-22L2-12", GOLD, 1.6) end,
    helmet = function(color) return inked("M-1-20Q-8-38-24-26Q-12-27-6-17Z", color) .. inked("M-17 11Q-20-19 0-19Q14-19 16-4H-2L-6 11Z", "#7c8386") .. line("M-16-4H15", GOLD, 2.2) end,
    cap = function(color) return line("M-12-12Q-22-2-20 14", darker(color, 0.5), 2.5) .. inked("M-14-7L-12-29H7L13-7Z", darker(color, 0.55)) .. line("M-13-9H12", GOLD, 1.6) end,
    straw = function() return inked("M-28-4L0-25 28-4Q0-10-28-4Z", "#c9ac6d") .. line("M0-24L-12-8M0-24L11-8", BRONZE, 0.9) end,
    scarf = function(color) return inked("M-15-2Q-16-18 0-18Q13-18 15-5Z", color) .. line("M-14-6L-24-11M-14-5L-23 3", color, 4) end,
}

local function head(who, pose)
    local eye = pose.eyes < 0.5 and line("M5 1H10", INK, 1.5) or fill('<ellipse cx="7.5" cy="1" rx="1.6" ry="2.6" fill="$1"/>', INK)
    return dot(0, 0, 14, SKIN, INK) .. inked("M13-6Q8-16-3-15Q-17-12-14 4Q-12 10-7 11L-4-3Q4-3 13-6Z", who.hair or HAIR)
        .. eye .. line("M4-3.5L11-2.6", INK, 1.2) .. line("M8 8H11", RED, 1)
        .. (who.beard and inked("M-3 7Q5 12 13 7Q12 22 5 27Q-1 18-3 7Z", who.hair or HAIR) or "") .. HATS[who.hat](who.trim)
end

local THIGH, SHIN, UPPER_ARM, FOREARM, TORSO = 25, 25, 18, 17, 38

-- Returns the drawing of a leg from the hip, the x of its knee, and the y of its foot.
local function leg(thigh, bend, color)
    local kneeX, kneeY = along(0, 0, thigh, THIGH)
    local footX, footY = along(kneeX, kneeY, thigh - bend, SHIN)
    local bootX, bootY = along(kneeX, kneeY, thigh - bend, SHIN * 0.45)
    local toeX, toeY = along(footX, footY, 90 + (thigh - bend) * 0.5, 6)
    return limb(fill("M0 0L$1 $2L$3 $4", kneeX, kneeY, bootX, bootY), color, 11)
        .. limb(fill("M$1 $2L$3 $4L$5 $6", bootX, bootY, footX, footY, toeX, toeY), "#33302f", 7), kneeX, footY
end

local function arm(upper, bend, color, cuff, held, heldAngle)
    local elbowX, elbowY = along(0, 0, upper, UPPER_ARM)
    local handX, handY = along(elbowX, elbowY, upper + bend, FOREARM)
    local cuffX, cuffY = along(elbowX, elbowY, upper + bend, FOREARM - 6)
    return placed(handX, handY, held, 1, -heldAngle) .. dot(handX, handY, 4, SKIN, INK)
        .. limb(fill("M0 0L$1 $2L$3 $4", elbowX, elbowY, cuffX, cuffY), color, 10) .. dot(cuffX, cuffY, 4.6, cuff)
end

-- who: robe, trim, hat, weapon, and optionally beard, hair, longRobe, armor.
function person(who, pose)
    local trousers = darker(who.robe, 0.55)
    local backLeg, backKnee, backFoot = leg(pose.backThigh, pose.backKnee, darker(trousers, 0.25))
    local frontLeg, frontKnee, frontFoot = leg(pose.thigh, pose.knee, trousers)
    local standing = math.max(backFoot, frontFoot) + 4
    local hipHeight = standing + (10 - standing) * pose.lying + pose.rise

    local hem = who.longRobe and 42 or 25
    local left, right = math.min(backKnee, frontKnee) - 14, math.max(backKnee, frontKnee) + 11
    local skirt = inked(fill("M-11-4L$1 $3Q0 $4 $2 $3L11-4Z", left, right, hem, hem + 7), downwards(who.robe, darker(who.robe, 0.25)))
        .. line(fill("M$1 $3Q0 $4 $2 $3", left + 2, right - 2, hem - 2.5, hem + 4), who.trim, 2.4)
    local chest = inked("M-11 0Q-15-24-11-36Q0-42 10-36Q15-22 11 0Z", downwards(lighter(who.robe, 0.12), who.robe))
        .. line("M-2-38Q4-28 11-22M8-37L5-29", PAPER, 2.6)
        .. (who.armor and inked("M-11-6V-28Q0-32 12-26V-6Z", "#7c8386") .. line("M-10-21H11M-10-14H11", INK, 0.8) or "")
        .. limb("M-10-2H10", who.trim, 4) .. line(fill("M-9-1Q-17 4 $1 18", -15 - pose.lean * 0.5), who.trim, 3)
    local function atShoulder(x, body) return placed(0, 0, placed(x, -TORSO + 6, body, 1, -pose.lean), 1, pose.lean) end

    return placed(pose.forward, -hipHeight,
        atShoulder(5, arm(pose.backArm, pose.backElbow, darker(who.robe, 0.3), darker(who.trim, 0.3), "", 0))
        .. backLeg .. frontLeg .. skirt
        .. placed(0, 0, chest .. placed(1, -TORSO - 12, head(who, pose), 1, pose.nod), 1, pose.lean)
        .. atShoulder(-3, arm(pose.arm, pose.elbow, who.robe, who.trim, WEAPONS[who.weapon], pose.blade)), 1, pose.turn)
end

-- A four-legged animal in a person's pose: its hind legs take the arms' angles. who: fur, and optionally
-- isHorse.
function animal(who, pose)
    local length = who.isHorse and 25 or 16
    local function paw(x, upper, bend, color)
        local kneeX, kneeY = along(x, 4, upper, length)
        local footX, footY = along(kneeX, kneeY, upper - bend, length)
        return limb(fill("M$1 $2L$3 $4h3", kneeX, kneeY, footX, footY), color, 4.5) .. limb(fill("M$1 2L$2 $3", x, kneeX, kneeY), color, 8)
    end
    local fur, shade = who.fur, darker(who.fur, 0.3)
    local face = who.isHorse
        and inked("M-12 12Q-6-26 14-38L16-47 21-38Q30-32 42-14Q41-6 33-8L19-18Q16 0 8 18Z", fur) .. line("M-13 4Q-8-26 13-38", INK, 5)
            .. dot(25, -27, 1.8, INK) .. line("M34-12L-22-14", RED, 1.5)
        or inked("M-10 10Q-8-10 2-15L3-29 12-17Q20-15 23-9L36-4Q36 2 30 3L14 4 28 8Q20 15 6 13Z", fur)
            .. (pose.eyes < 0.5 and line("M14-8H19", INK, 1.4) or dot(17, -8, 2, GOLD, INK)) .. dot(35, -3, 2, INK) .. line("M20 4V7M26 4V6", PAPER, 1.6)
    local tail = who.isHorse and limb("M0 0Q-16 0-15 34", INK, 5) or inked("M2 4Q-18 10-34-10Q-16-14 2-5Z", fur) .. inked("M-25-2L-34-10-22-11Z", PAPER)
    local swing = pose.thigh - 10
    local body = paw(22, pose.backThigh + 10, pose.backKnee * 0.6, shade) .. paw(-22, swing * 0.8, 20, shade)
        .. placed(-31, -6, tail, 1, swing * 0.4 + pose.nod * 3)
        .. inked("M-34-2Q-34-16-18-15Q4-12 20-17Q36-16 35 2Q32 17 14 15Q-4 10-18 13Q-34 14-34-2Z", downwards(fur, lighter(fur, 0.25)))
        .. paw(20, swing, pose.knee * 0.6, fur) .. paw(-24, (pose.backThigh + 10) * 0.8, 20, fur)
        .. placed(28, -8, face, 1, pose.nod + pose.lean * 0.5)
        .. (who.isHorse and inked("M-15-15Q0-9 13-16V6Q0 11-15 6Z", RED) .. line("M-14 4Q0 8 12 4", GOLD, 1.6) or "")
    local height = (2 * length + 6) * (1 - 0.55 * pose.lying) + pose.rise
    return placed(pose.forward * 2.5, -height, body, 1, pose.turn * 1.9 + pose.lean * 0.3)
end

-- A watch tower, which only sways and sinks.
function tower(who, pose)
    local body = inked("M-34 0L-24-110H24L34 0Z", downwards("#9a988c", "#74746c")) .. line("M-31-28H31M-28-56H28M-26-84H26M0-56V-84M-12-28V-56M12-28V-56", INK, 0.8)
        .. inked("M-10 0V-18Q0-30 10-18V0Z", NIGHT) .. inked("M-30-110V-140H30V-110Z", who.robe) .. line("M-15-138V-112M0-138V-112M15-138V-112", INK, 1.4)
        .. inked("M-48-144Q-20-148 0-172Q20-148 48-144Q0-132-48-144Z", "#46525a")
    return placed(0, 0, body, 1 - 0.35 * pose.lying, pose.lean * 0.08)
end
