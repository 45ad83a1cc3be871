#include "Core/Upcalls.h"
#include "support/WidgetScriptTest.h"

namespace {

class AnyArguments : public test::WidgetScriptTest {};

// Whatever a script passes, at worst it gets an error. The sanitizers see the rest.
TEST_F(AnyArguments, HarmNothing) {
    reloadAniConfig();
    run(R"(
        print = nil
        made = {}  -- an object of each type

        local function argument(type, number)
            type = type:gsub('^const ', '')
            local plain = {number = number, string = '*3' .. number, boolean = number > 0, value = Point(number),
                           userdata = Point(number)}
            plain['function'] = function() return number end
            plain.VLNode = VLNode:node()
            if plain[type] ~= nil then return plain[type] end
            return made[type] or rawget(_G[type] or {}, '.call') and _G[type](number)
        end

        -- Each error says which argument is wrong, and what it should be.
        local function call(func, number, object)
            local arguments, count = {object or {}}, 1
            for _ = 1, 20 do
                local works, result = pcall(func, unpack(arguments, 1, count))
                local place, type = tostring(result):match("#(%d+) is .-; '(.-)' expected")
                if works and _G[tolua.type(result)] then made[tolua.type(result)] = result end
                if works or not place or (object and place == '1') then return end
                count = tonumber(place)
                if type == '[no object]' then count = count - 1 else arguments[count] = argument(type, number) end
            end
        end

        function callAll(number)
            for name, value in pairs(_G) do
                if type(value) == 'function' and value ~= callAll then
                    call(value, number)
                elseif type(value) == 'table' and rawget(value, '__gc') then
                    for method, func in pairs(value) do
                        if type(func) == 'function' and method:find('^%a') and method ~= 'new' then
                            call(func, number, value)
                            if made[name] then call(func, number, made[name]) end
                        end
                    end
                end
            end
            for _, object in pairs(made) do pcall(VLNode.addChild, ui, object) end
        end)");
    for (const char* number : {"1", "0", "1e-30", "-1", "30", "1e5", "4e9", "-4e9", "1e300", "0 / 0"}) {
        run("callAll(" + std::string(number) + ")");
        stage.tap({480, 320});
        stage.wait(0.1F);
    }
}

}  // namespace
