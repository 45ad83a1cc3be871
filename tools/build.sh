# How the commands at the root build: configure PRESET, then build PRESET [TARGET…].

# Ninja notices changes in the CMake files, but not in the presets.
configure() {
    [ "build/$1/CMakeCache.txt" -nt CMakePresets.json ] || cmake --preset "$1"
}

# The load limit leaves room for others who build on the same machine.
build() {
    ninja -C "build/$1" -l 8 "${@:2}"
}
