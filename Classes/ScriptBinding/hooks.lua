-- What the generator needs to know beside the package files.

-- A script function arrives as an integer handle.
_basic['LUA_FUNCTION'] = 'function'
_basic_ctype['function'] = 'LUA_FUNCTION'

-- Enums that any package file takes from a header are numbers in all of them. The generator itself knows only
-- those of the file it reads.
for header in io.popen('cat Classes/ScriptBinding/*.pkg'):read('*a'):gmatch('$hfile "([^"]*)"') do
    for enum in io.open(header):read('*a'):gmatch('enum (%w+) {') do
        _basic[enum] = 'number'
    end
end

_basic['VLTileTransform'] = 'number'

-- Every package file sees the game's types and our conversions.
function preprocess_hook(package)
    package.code = '\n$#include "ScriptGlue.h"\n' .. package.code
end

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
