# How the commands at the root build: configure PRESET, then build PRESET [TARGET…].

# Ninja notices changes in the CMake files, but not in the presets.
configure() {
    [ "build/$1/configured" -nt CMakePresets.json ] && return
    cmake --preset "$1"
    touch "build/$1/configured"
}

# The load limit leaves room for others who build on the same machine.
build() {
    ninja -C "build/$1" -l 8 "${@:2}"
}
