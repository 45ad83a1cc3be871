-- The update and the login's windows.

local function landscape(width, height) return like {width, height, "imgBK/img0004.jp"} end
local function dusk(width, height, darkness)
    return landscape(width, height) .. panel {width, height, color = NIGHT, opacity = darkness, border = false, radius = 0}
end

-- The update.
image("imgBK/new00795.jp", dusk(960, 640, 0.72))
image("update/1001.png", panel {436, 34})
image("img/img2901.png", word {220, 44, "本地安装"})
image("img/img2902.png", word {220, 44, "发现更新"})
image("img/itemViewNormalBtn.png", button {200, 64})
image("img/itemViewClickBtn.png", button {200, 64, color = WOOD})
effect(1031, framesOf(12, function(t)
    local arc = fill('<path d="M0-28A28 28 0 1 1-28 0" fill="none" stroke="$1" stroke-width="7" stroke-linecap="round"/>', GOLD)
    return drawing(72, 72, placed(36, 36, arc, 1, 360 * t))
end))
for i, name in ipairs(characters("行渡伴")) do image("MainInterfaceImg/" .. 100 + i .. ".pn", medal {72, 72, name}) end

-- The home page.
image({"imgBK/img2073.pn", "img/loginLogo.png"}, banner {520, 150, "欢迎归来"})
-- These two lie below the page's white texts.
image("img/loginSky.png", drawing(1600, 170, fill('<rect width="1600" height="170" fill="$1" opacity=".7"/>', fadingDown(INK))))
image("img/loginShade.png", drawing(1600, 220,
    placed(1600, 220, fill('<rect width="1600" height="220" fill="$1"/>', fadingDown(NIGHT)), 1, 180)))
image("img/loginGreeting.png", panel {340, 40, color = NIGHT, opacity = 0.55, border = false, radius = 20})
image("img/img7024.png", panel {300, 96, color = NIGHT, opacity = 0.8})
image({"img/img7019.png", "img/img7046.png"}, button {260, 80, "开始游戏"})
image("img/img0013.png", button {80, 40, "换号", color = TEAL})
image("img/loginRegister.png", button {80, 40, "注册", color = TEAL})
image("img/22120138.png", icon {52, 52, "12", color = TEAL})

-- The login window and the registration.
image({"2.0/begin/new00944.png", "img/loginBackground.png"}, dusk(960, 640, 0.72))
image("img/new7047.png", word {200, 56, "帐号登录"})
image("img/loginRegisterTitle.png", word {200, 56, "快速注册"})
image("img/loginPaper.png", panel {360, 60, color = PAPER})
image({"img/loginField.png", "2.0/begin/new00945.png"}, field(310, 54))
image("img/img7043.png", button {200, 64, "切换服务器", color = TEAL})
image("img/img7044.png", button {200, 64, "注册", color = TEAL})
image("img/img7045.png", button {200, 64, "试玩", color = TEAL})
image("img/img7050.png", button {260, 80, "注册"})
image("img/img7094.png", button {140, 56, color = TEAL})
image({"img/img7039.png", "img/new00604.png"}, word {80, 40, "返回"})
image("img/ZHMM.png", button {160, 48, "忘记密码", color = TEAL})

-- The server list.
image("img/loginServers.png", word {260, 56, "选择服务器"})
image("2.0/begin/new00940.png", panel {300, 3, color = GOLD, border = false, radius = 0})
image("kernal/server.png", panel {48, 48, color = NIGHT, opacity = 0.6})
image("2.0/server/new01096.png", button {330, 84, color = INK})
image("2.0/server/new01101.png", button {170, 72, color = INK})
image("2.0/server/new01102.png", button {170, 72})
image("2.0/server/new01103.png", word {140, 40, "最近登录"})
for number, status in pairs {[1097] = {"维", GRAY}, [1100] = {"畅", GREEN}, [1099] = {"忙", BRONZE}, [1098] = {"满", RED}} do
    image("2.0/server/new0" .. number .. ".png", medal {48, 48, status[1], color = status[2]})
end

-- Role creation.
local ROLES = {
    {"谋士", look = 171010, color = TEAL, files = {"5.0/begin/newcj0004.png", "5.0/begin/newcj0003.png", "5.0/begin/newcj0002.png"}},
    {"剑客", look = 111010, color = BLUE, files = {"img/img7088.png", "2.0/begin/new00929.png", "2.0/begin/new00934.png"}},
    {"枪将", look = 131010, color = RED, files = {"img/img7089.png", "2.0/begin/new00930.png", "2.0/begin/new00935.png"}},
    {"刀客", look = 151010, color = BRONZE, files = {"2.0/begin/new00942.png", "2.0/begin/new00931.png", "2.0/begin/new00936.png"}},
    {"侠女", look = 121010, color = GREEN, files = {"img/img7090.png", "2.0/begin/new00932.png", "2.0/begin/new00937.png"}},
    {"舞姬", look = 141010, color = PURPLE, files = {"img/img7091.png", "2.0/begin/new00933.png", "2.0/begin/new00938.png"}},
}

-- A hanging banner with the role's name, written downwards.
local function pennant(role, color)
    local name = characters(role[1])
    return panel {76, 356, color = color} .. drawing(56, 132,
        word {56, 60, name[1]}.body .. placed(0, 72, word {56, 60, name[2]}.body))
end

local pennants = {}
for i, role in ipairs(ROLES) do
    pennants[i] = blank {80, 360} .. pennant(role, darker(role.color, 0.6))
    image(role.files[1], glow {360, 240, color = role.color, opacity = 0.6} .. figure {360, 240, role.look})
    -- The plate comes to rest 80 pixels left of the layout.
    image(role.files[2], drawing(460, 76, placed(160, 0, banner {300, 76, role[1], color = role.color}.body)))
    image(role.files[3], pennant(role, role.color) .. panel {80, 360, opacity = 0, border = GOLD})
end
image("5.0/begin/newcj0001.png", strip(pennants))
image("5.0/begin/newcj0006.png", drawing(60, 280, placed(0, 230, word {56, 24, "未开放", color = GRAY}.body)))
image("2.0/begin/new00939.png", word {220, 56, "创建角色"})
image("2.0/begin/new00943.png", medal {60, 60, "换", color = TEAL})
