-- The main screen of the towns: the hero's plate, the map's name and the buttons.

local MAIN_INTERFACE, PLATE, BUTTONS = 5918, 1, 2 -- tags
local BUTTONS_IN_A_ROW, BUTTON_SPACING = 7, 41
local GOLD = Color(233, 200, 119)

local buttons = {}

-- Gives the main screen a button. They stand in rows from the upper right corner, in the order of adding,
-- unless a place in design units is given. The action gets the MainInterface:
--
--     addMainButton("技能", function(screen) screen:onClickSkills(0) end)
function addMainButton(title, action, x, y)
    table.insert(buttons, {title = title, action = action, x = x, y = y})
end

-- Nil outside the towns, and while the first one loads behind the login.
function mainScreen()
    local screen = isInTown() and getRunningScene():getUINode():getChildByTag(MAIN_INTERFACE)
    return screen and tolua.cast(screen, "MainInterface") or nil
end

-- Empties a part of the main screen, or adds it.
local function freshPart(screen, tag)
    screen:removeChildByTag(tag, true)
    local part = VLNode:node()
    screen:addChild(part, 0, tag)
    return part
end

local function showPlate()
    local screen = mainScreen()
    if not screen then return end
    local hero, plate = Hero:getSingleton(), freshPart(screen, PLATE)
    local _, top = screenSize()
    place(plate, VLImage:imageWithFile(imagePath("MainInterfaceImg/plate.png")), 4, top - 4, 0, 1)
    place(plate, label(hero:getName():value(), 13, GOLD), 12, top - 16, 0)
    place(plate, label(hero:getLeval() .. "级", 11), 156, top - 16, 1)
    place(plate, label("铜钱 " .. hero:getMoney(), 10), 12, top - 32, 0)
    place(plate, label("元宝 " .. hero:getEmoney(), 10), 92, top - 32, 0)
    place(plate, label("体力 " .. hero:getTiredness(), 10), 12, top - 46, 0)
    place(plate, label(GameCommonMsgRecive:getSingleton():geiMapName(), 10, GOLD), 92, top - 46, 0)
end

local function showButtons()
    local screen = mainScreen()
    if not screen then return end
    local part, inRows = freshPart(screen, BUTTONS), 0
    local right, top = screenSize()
    for _, entry in ipairs(buttons) do
        local button = VLButton:button()
        button:setBackgroundImage(imagePath("MainInterfaceImg/button.png"))
        button:setSelectedImage(imagePath("MainInterfaceImg/buttonPressed.png"))
        button:setTitle(entry.title, getDefaultFontName(), getFontSize(#entry.title > #"两字" and 10 or 13), GOLD)
        button:luaSetSelectorOnClicked(function() entry.action(mainScreen()) end)
        local column, row = inRows % BUTTONS_IN_A_ROW, math.floor(inRows / BUTTONS_IN_A_ROW)
        place(part, button, entry.x or right - 24 - column * BUTTON_SPACING, entry.y or top - 24 - row * BUTTON_SPACING)
        if not entry.x then inRows = inRows + 1 end
    end
end

-- The first call comes when the game scene enters; the second with every later town.
for _, call in ipairs {"creatAnnouncementWnd", "showUnlockMainBtn"} do
    on(call, showPlate)
    on(call, showButtons)
end
on("refreshCurrencyInfo", showPlate)
on("GetPriceRefreshForC", showPlate)

-- The login calls this, so that the next hero starts without the partners and titles of the last one.
on("freeMainInterfaceData", function() Hero:getSingleton():clearData() end)

-- The button lies where full windows have their close button, so one click too many must not log out.
addMainButton("登出", function()
    local question = MessageWindow:windowWithContentType("要离开游戏，回到登录页面吗？", WIN_YES_NO)
    question:luaSetYesOrNoClicked(function(answer)
        if answer == 1 then returnLoginScreen() end
    end)
    getRunningScene():getUINode():addChild(question, 1000)
end)
