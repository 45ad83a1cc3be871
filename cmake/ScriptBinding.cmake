# add_script_binding(name DIR folder USES layers…)
# The script API: each package file in the folder becomes one source, built without our warnings.
function(add_script_binding name)
    cmake_parse_arguments(PARSE_ARGV 1 BINDING "" "DIR" "USES")
    find_program(TOLUA_GENERATOR tolua++5.1 REQUIRED)
    file(GLOB packages CONFIGURE_DEPENDS ${BINDING_DIR}/*.pkg)
    foreach(package IN LISTS packages)
        cmake_path(GET package STEM stem)
        set(output ${CMAKE_BINARY_DIR}/binding/${stem}.cpp)
        add_custom_command(OUTPUT ${output}
            COMMAND ${CMAKE_SOURCE_DIR}/cmake/generate_binding ${TOLUA_GENERATOR} ${package} ${output}
            # `$hfile` finds its header from the working directory, so package files name headers
            # from the root of the repository.
            WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
            DEPENDS ${package} ${CMAKE_SOURCE_DIR}/cmake/generate_binding
            DEPFILE ${output}.d
            COMMENT "Script API ${stem}" VERBATIM)
        list(APPEND generated ${output})
        string(APPEND declarations "int tolua_${stem}_open(lua_State* state);\n")
    endforeach()
    # So that a new package file is one line in the module's source.
    file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/binding/ScriptPackages.h CONTENT
"#pragma once

struct lua_State;

// Each registers what its package file declares.
${declarations}")
    add_library(${name} OBJECT ${generated})
    target_link_libraries(${name} PUBLIC ${BINDING_USES})
    target_include_directories(${name} PRIVATE ${CMAKE_SOURCE_DIR})
    target_compile_options(${name} PRIVATE -w)
    set_target_properties(${name} PROPERTIES CXX_CLANG_TIDY "")
    target_precompile_headers(${name} REUSE_FROM precompiled)
endfunction()
