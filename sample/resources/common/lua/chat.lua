-- The chat's button and ticker, the team window, and what links and prompts leave to the scripts.

local TEAM_WINDOW = 7023

local function chat() return ChatProcessor:getSingleton() end

addMainButton("聊天", function(screen) screen:onClickChat(0) end, 24, 44)
on("creatAnnouncementWnd", function() chat():setChatTextVisible(true) end)

addMainButton("队伍", function()
    local window = tolua.cast(VLFunction:getUiById(TEAM_WINDOW), "VLWindow")
    getCurentSceneNavigationController():pushWindowController(VLWindowController:controllerWithWindow(window))
    chat():initTeamChatNode()
end)

on("BattleTeam3_refreshChatNode", function()
    local box = tolua.cast(VLFunction:getUiNodeByIdlist("7023-1-2-3-2014-1"), "VLTextBox")
    if box then box:setOffset(Point(0, box:getContentSize().height)) end
end)

on("Globalfunction_ClickUrlParser", function() showMessage("网址：" .. TextParser:getSingleton():getStrLink():value():match("http.*")) end)
on("ActivityMain_reqGetRechargeRedpacketAward", function() showMessage("拆开了第 " .. LuaReCall:getSingleton():getnID() .. " 号红包") end)
on("showSendFlowSuccessAnimation", function() chat():showChar("*7一阵花香") end)

for _, call in ipairs {"Horn_SERVERBOARD", "Horn_GLOBAL"} do
    on(call, function() showMessage("行囊里没有喇叭") end)
end
on("chatTalkToFriend", function() gTalkTo("Bob") end)
on("showDisplayPartnerWnd", function() showMessage("伙伴不愿抛头露面") end)
