set(our_warnings -Wall -Wextra -Wno-unused-parameter -Werror)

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
endfunction()
