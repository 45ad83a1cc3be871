set(our_warnings -Wall -Wextra -Wno-unused-parameter -Werror)

# Compilers spend most of their time on headers, so each of these folders is compiled as one source, which also lets
# the engine inline its drawing. Private names must therefore differ within such a folder. Folders of windows are
# not listed: each window has its own kTitle.
set(compiled_as_one "platform/|Classes/(Battle|Bridge|Core|Data|MapObjects)/|Classes/Scenes/[^/]*$")

function(group_by_folder target sources)
    if(NOT GAME_GROUP_SOURCES)
        return()
    endif()
    set_target_properties(${target} PROPERTIES UNITY_BUILD ON UNITY_BUILD_MODE GROUP)
    # g++ takes the included sources for headers, where private types in a class would be a fault.
    target_compile_options(${target} PRIVATE $<$<CXX_COMPILER_ID:GNU>:-Wno-subobject-linkage>)
    list(FILTER sources INCLUDE REGEX "^${CMAKE_SOURCE_DIR}/(${compiled_as_one})")
    foreach(source IN LISTS sources)
        cmake_path(GET source PARENT_PATH folder)
        cmake_path(GET folder FILENAME folder)
        set_source_files_properties(${source} PROPERTIES UNITY_GROUP ${folder})
    endforeach()
endfunction()

# add_layer(name DIR folder INCLUDE folder USES lower layers… [EXCLUDE folder])
# One object library from all sources below DIR. It sees its own headers and those of the layers that
# it uses.
function(add_layer name)
    cmake_parse_arguments(PARSE_ARGV 1 LAYER "" "DIR;INCLUDE;EXCLUDE" "USES")
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${LAYER_DIR}/*.cpp)
    if(LAYER_EXCLUDE)
        list(FILTER sources EXCLUDE REGEX "^${CMAKE_SOURCE_DIR}/${LAYER_EXCLUDE}/")
    endif()
    add_library(${name} OBJECT ${sources})
    target_include_directories(${name} PUBLIC ${LAYER_INCLUDE})
    target_link_libraries(${name} PUBLIC ${LAYER_USES})
    target_compile_options(${name} PRIVATE $<$<CXX_COMPILER_ID:GNU>:${our_warnings}>)
    target_precompile_headers(${name} REUSE_FROM precompiled)
    group_by_folder(${name} "${sources}")
endfunction()
