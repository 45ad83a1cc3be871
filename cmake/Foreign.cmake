# The libraries that we use, all from Debian's packages.
find_package(PkgConfig REQUIRED)
pkg_check_modules(FOREIGN REQUIRED IMPORTED_TARGET fmt pugixml libzip libcurl libcrypto lua5.1-c++)
pkg_check_modules(MEDIA REQUIRED IMPORTED_TARGET sdl2 libpng libjpeg SDL2_mixer freetype2)
find_library(TOLUA NAMES tolua++5.1 REQUIRED)

# The JDK of the javac that builds the shell also gives jni.h and the JVM, since several may be installed.
find_program(JAVAC javac REQUIRED)
file(REAL_PATH ${JAVAC} jdk)
cmake_path(GET jdk PARENT_PATH jdk)
cmake_path(GET jdk PARENT_PATH jdk)
set(JDK ${jdk} CACHE INTERNAL "The JDK that javac belongs to")

add_library(foreign INTERFACE)
# tolua++ comes before Lua, whose functions it calls. Plain lua5.1 must never be linked beside
# lua5.1-c++: with it, script errors skip C++ destructors.
target_link_libraries(foreign INTERFACE ${TOLUA} PkgConfig::FOREIGN)
target_include_directories(foreign SYSTEM INTERFACE ${JDK}/include ${JDK}/include/linux)
target_compile_definitions(foreign INTERFACE ASIO_STANDALONE ASIO_NO_DEPRECATED)

# Window, drawing, sound and fonts: for the engine's own sources only. Of the packages' flags we take
# the folders alone, since precompiled headers are refused when the defines differ.
set_target_properties(PkgConfig::MEDIA PROPERTIES INTERFACE_COMPILE_OPTIONS "")
add_library(foreign_media INTERFACE)
target_link_libraries(foreign_media INTERFACE PkgConfig::MEDIA)
target_compile_definitions(foreign_media INTERFACE SDL_DISABLE_IMMINTRIN_H)

# Only foreign headers are precompiled: our own change too often.
file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/empty.cpp CONTENT "")
add_library(precompiled OBJECT ${CMAKE_BINARY_DIR}/empty.cpp)
target_link_libraries(precompiled PRIVATE foreign)
target_precompile_headers(precompiled PRIVATE
    <algorithm> <array> <cmath> <cstdint> <cstring> <functional> <map> <memory> <optional> <set> <span>
    <string> <string_view> <type_traits> <unordered_map> <utility> <vector> <fmt/format.h>)
