-- The role window's list of roles and its skill tab, and the buttons that open the item windows.

local ROLE_WINDOW, DIVINATION, ROLE_PANEL, SKILL_NOTE, HIGHLIGHT = 2011, 2013, 9999, 700, 1 -- tags
local WINGS_PAGE = 80
local ROW_WIDTH, ROW_HEIGHT = 50, 56

local function roleRow(name, look)
    local row = VLNode:node()
    setNodeContentSize(row, Size(ROW_WIDTH, ROW_HEIGHT))
    place(row, VLImage:imageWithFile(imagePath("img/roleRow.png")), 0, 2, 0, 0)
    local highlight = place(row, VLImage:imageWithFile(imagePath("img/roleRowChosen.png")), 0, 2, 0, 0)
    highlight:setTag(HIGHLIGHT)
    highlight:setIsVisible(false)
    place(row, VLImage:imageWithFile(imagePath("img/roleRow" .. look .. ".png")), ROW_WIDTH / 2, 36)
    place(row, label(name, 10), ROW_WIDTH / 2, 11)
    return row
end

function RoleEudList_CreateListAndSet()
    local hero, size = Hero:getSingleton(), setPoint(Point(ROW_WIDTH, 265))
    local list = VLListBox:boxWithWidthHeight(size.x, size.y)
    list:setAnchorPoint(Point(0, 0))
    setNodePostion(list, Point(8, 6))
    list:addItem(roleRow(hero:getName():value(), hero:getLookFace()))
    for position = 0, hero:partnerSize() - 1 do
        local partner = hero:getPartnerWithPos(position)
        list:addItem(roleRow(partner.strName:value(), partner.dwLookFace))
    end
    VLTypeCast:castNodeToRoleAndBagNode(getCurentSceneWindow(ROLE_WINDOW):getChildByTag(ROLE_PANEL)):setRoleList(list)
end

function SkillNode1_showSkillNode()
    place(getCurentSceneWindow(ROLE_WINDOW), label("技能请到主界面的“技能”中修习。", 14), 240, 150):setTag(SKILL_NOTE)
end

function SkillNode1_hideSkillNode() getCurentSceneWindow(ROLE_WINDOW):removeChildByTag(SKILL_NOTE, true) end

-- Buttons of the role window that lead to windows which the sample has no scripts for.
for _, call in ipairs {"Fashions_showWindow", "Wings_showWnd", "wingsShop_onClickShowWingsShop",
    "Equipmentstrengthen_showPlayEquipWndEX1", "Equipmentstrengthen_showEquipmentstrengthenWnd1"} do
    on(call, function() showMessage("桃源镇还没有这门手艺。") end)
end

-- The library hides the close button of the divination window, and then asks for a step of its guide.
on("showGuideStep", function()
    local window = getCurentSceneWindow(DIVINATION)
    if window then window:setCloseButtonVisibled(true) end
end)

addMainButton("角色", function(screen) screen:onClickHero(0) end)
addMainButton("羽翼", function(screen) screen:onClickHero(WINGS_PAGE) end)
addMainButton("技能", function(screen) screen:onClickSkills(0) end)
addMainButton("命牌", function(screen) screen:onClickTarot(0) end)
addMainButton("占卜", function() sendItemCmdPacket(ITEMACT_HUNTER_INFO, 0, 0, byte(0), 0, 0, 0) end)
