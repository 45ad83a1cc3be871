-- What the scripts add to the login's home page.

local HOME_PAGE = 7008

function GlobalFunction_PRIVACY_Tips()
    local page = getCurentSceneWindow(HOME_PAGE)
    if not page then return end
    tolua.cast(page:getChildByTag(20), "VLLabel"):setText(GREETING)
    tolua.cast(page:getChildByTag(21), "VLButton"):luaSetSelectorOnClicked(function()
        LoginLogic:getSingleton():showFastRegitsterWin()
    end)
end

function GlobalFunction_PRIVACY() showMessage("示例世界只在本机运行，不收集任何信息。") end
function GlobalFunction_Agreement() showMessage("示例世界仅供演示，请随意游玩。") end
function GlobalFunction_Age() showMessage("适合十二岁及以上的玩家。") end
