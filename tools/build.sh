# How the commands at the root build: configure PRESET, then build PRESET [TARGET…].

# Ninja notices changes in the CMake files, but not in the presets.
configure() {
    [ "build/$1/configured" -nt CMakePresets.json ] && return
    cmake --preset "$1"
    touch "build/$1/configured"
}

# The load limit leaves room for others who build on the same machine, and no core idle.
build() {
    ninja -C "build/$1" -l $(($(nproc) * 3 / 2)) "${@:2}" && return
    # Compilers report a full disk in many ways, or not at all.
    [ "$(df --output=avail -BM . | tr -dc 0-9)" -gt 1000 ] || echo "The disk is nearly full." >&2
    return 1
}
