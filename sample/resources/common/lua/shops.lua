-- What the shops leave to the scripts, and the money tree with its guide.

on("GuidePoint_shopBuyTip", function() showMessage("铜钱不够") end)
on("GuidePoint_shoprechange", function() showMessage("元宝不够") end)

addMainButton("摇钱树", function(screen) screen:onClickNormalWork(0) end)

local MONEY_TREE, TREE_GUIDE, POINT_AT_FIELD = 1011, 79, 4
local MASK, ARROW = 7901, 1 -- tags
local NO_ARROW, ARROW_ABOVE = 0, 4
local EMPTY_FIELD = {x = 193, y = 35, size = 40} -- in design units

local guideHasRun = false

-- The first time the money tree opens, only a tap on an empty field gets through.
on("showGuideStep", function()
    local guide = GuideManagement:getSingleton()
    local type, step = guide:getGuideTypeForLua(), guide:getGuideStepForLua()
    local window = getCurentSceneWindow(MONEY_TREE)
    if guideHasRun or type ~= TREE_GUIDE or step ~= POINT_AT_FIELD or not window then return end
    guideHasRun = true

    -- The mask compares touches in points, while the guide node places an arrow above in design units.
    local corner, size = setPoint(Point(EMPTY_FIELD.x, EMPTY_FIELD.y)), setPoint(Point(EMPTY_FIELD.size, EMPTY_FIELD.size))
    local mask = GuideMaskNode:newGuideMaskNode(Rect(corner.x, corner.y, size.x, size.y), ARROW, NO_ARROW)
    mask:setIsTouchEnabled(true)
    window:addChild(mask, 1000, MASK)

    local field = GuideNode:newGuideNode(Rect(0, 0, EMPTY_FIELD.size, EMPTY_FIELD.size), ARROW, ARROW_ABOVE)
    setNodeContentSize(field, Size(EMPTY_FIELD.size, EMPTY_FIELD.size))
    field:luaSetSelectorOnClicked(function() window:removeChildByTag(MASK, true) end)
    place(mask, field, EMPTY_FIELD.x, EMPTY_FIELD.y, 0, 0)
end)
