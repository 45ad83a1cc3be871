-- What the generator needs to know beside the package files.

-- A script function arrives as an integer handle.
_basic['LUA_FUNCTION'] = 'function'
_basic_ctype['function'] = 'LUA_FUNCTION'

-- Enums that any package file takes from a header are numbers in all of them. The generator itself knows only
-- those of the file it reads.
for header in io.popen('cat Classes/ScriptBinding/*.pkg'):read('*a'):gmatch('$hfile "([^"]*)"') do
    for enum in io.open(header):read('*a'):gmatch('enum (%w+)[^\n{]*{') do
        _basic[enum] = 'number'
    end
end

_basic['VLTileTransform'] = 'number'

-- Enums that name their type may hold any number that a script gives. The generator wants them without it.
local extractCode = extract_code
function extract_code(header, code)
    return extractCode(header, (code:gsub('(enum %w+) : [%w_:]+', '%1'):gsub('1U <<', '1 <<')))
end

-- Every package file sees the game's types and our conversions.
function preprocess_hook(package)
    package.code = '\n$#include "ScriptGlue.h"\n' .. package.code
end

-- Parts of an object are handed over as such: fields that are objects themselves, like the size of a rectangle,
-- and what a method returns by reference, like the position of a node.
local function writeWithResult(feature, isPart, writeCode, ...)
    _push_functions[feature.type] = isPart and 'scriptPart' or nil
    writeCode(feature, ...)
    _push_functions[feature.type] = nil
end

local fieldCode = classVariable.supcode
function classVariable:supcode()
    writeWithResult(self, self.ptr == '', fieldCode)
end

local functionCode = classFunction.supcode
function classFunction:supcode(...)
    -- Only now: the generator drops the word "static" while it writes.
    self.hasObject = self:inclass() and self.name ~= 'new' and not self.mod:find('static')
    writeWithResult(self, self.hasObject and self.ptr == '&', functionCode, ...)
end

-- The objects of a call stay until it returns: it may take them off the only place that holds them.
function pre_call_hook(method)
    if method.hasObject then output('  const auto heldSelf = scriptHold(self);') end
    for _, argument in ipairs(method.args) do
        if argument.ptr == '*' and not isbasic(argument.type) then
            output('  const auto held_' .. argument.name .. ' = scriptHold(' .. argument.name .. ');')
        end
    end
    -- After a cast to the wrong class, a script still gets the node.
    if method:inclass() == 'VLTypeCast' then
        output('  if (node && !dynamic_cast<' .. method.type .. '*>(node)) return scriptNode(tolua_S, node);')
    end
end

-- Scripts hold gems as ScriptGem, which finds the record.
_to_functions['stGemInfo'] = 'scriptGem'

-- Values that scripts own end with their destructor. The generator writes a function for it when a package hands
-- a type over by copy, but not for types that scripts construct …
local requirecollection = classClass.requirecollection
function classClass:requirecollection(collectors)
    local required = requirecollection(self, collectors)
    if not self._new then
        return required
    end
    collectors[self.type] = 'tolua_collect_' .. self.type
    return true
end

-- … and it registers the function only with the type's own class, which may stand in another file or nowhere.
function pre_register_hook(package)
    local registration = setmetatable({}, classFeature)
    function registration:register(indent)
        for type, collector in pairs(_collect) do
            output(indent .. 'scriptCollector(tolua_S,"' .. type .. '",' .. collector .. ');')
        end
    end
    table.insert(package, registration)
end
