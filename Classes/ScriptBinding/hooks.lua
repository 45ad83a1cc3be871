-- What the generator needs to know beside the package files.

-- A script function arrives as an integer handle.
_basic['LUA_FUNCTION'] = 'function'
_basic_ctype['function'] = 'LUA_FUNCTION'

-- Enum types used as parameters, passed as numbers.
for _, enum in ipairs {} do
    _basic[enum] = 'number'
end
