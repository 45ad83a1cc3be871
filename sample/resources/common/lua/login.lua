-- What the scripts add to the login's home page.

local HOME_PAGE = 7008

function GlobalFunction_PRIVACY_Tips()
    local page = getCurentSceneWindow(HOME_PAGE)
    if not page then return end
    -- The page lies in the middle of the screen, which may be larger.
    local width, height = screenSize()
    local marginX, marginY = (width - WindowsWidth) / 2, (height - WindowsHeight) / 2
    setNodePostion(page:getChildByTag(21), Point(10 - marginX, 29 - marginY))
    setNodePostion(page:getChildByTag(22), Point(WindowsWidth / 2, -marginY))
    setNodePostion(page:getChildByTag(23), Point(WindowsWidth / 2, WindowsHeight + marginY))

    tolua.cast(page:getChildByTag(20), "VLLabel"):setText(GREETING)
    tolua.cast(page:getChildByTag(21), "VLButton"):luaSetSelectorOnClicked(function()
        LoginLogic:getSingleton():showFastRegitsterWin()
    end)
end

function GlobalFunction_PRIVACY() showMessage("示例世界只在本机运行，不收集任何信息。") end
function GlobalFunction_Agreement() showMessage("示例世界仅供演示，请随意游玩。") end
function GlobalFunction_Age() showMessage("适合十二岁及以上的玩家。") end
