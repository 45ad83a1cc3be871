# How the commands at the root build: configure PRESET, then build PRESET [TARGET…].

configure() {
    [ -f "build/$1/build.ninja" ] || cmake --preset "$1"
}

# The load limit leaves room for others who build on the same machine.
build() {
    ninja -C "build/$1" -l 8 "${@:2}"
}
