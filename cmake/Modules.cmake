# How the folders of the source tree become libraries, programs, tests and benchmarks. Files are found by
# themselves, so that adding one needs no edit here.

set(QUELT_STANDARD_HEADERS <algorithm> <cstdint> <functional> <map> <memory> <optional> <string> <string_view>
    <utility> <variant> <vector>)

# Precompiles headers that never change. The compiler's cache tells such a file by the sum beside it: without one it
# would take every checkout's own copy for a different header, and share nothing.
function(quelt_precompile TARGET)
    target_precompile_headers(${TARGET} PRIVATE ${ARGN})
    string(SHA1 sum "${ARGN} ${CMAKE_CXX_COMPILER_VERSION} ${CMAKE_BUILD_TYPE}")
    file(WRITE ${CMAKE_BINARY_DIR}/CMakeFiles/${TARGET}.dir/cmake_pch.hxx.gch.sum ${sum})
endfunction()

# For a file full of a library's templates that carries a few messages a minute: optimising it takes longer than half
# the other files together.
function(quelt_compile_cheaply FILE)
    set_source_files_properties(${CMAKE_SOURCE_DIR}/${FILE} PROPERTIES
        COMPILE_OPTIONS "-O0;-g0" SKIP_PRECOMPILE_HEADERS ON)
endfunction()

# quelt_library(NAME DIRS folders... [EXCLUDE folder] LINK libraries...): the library quelt_NAME of these
# folders of src/. A folder without sources yet gives an interface library.
function(quelt_library NAME)
    cmake_parse_arguments(ARG "" "EXCLUDE" "DIRS;LINK" ${ARGN})
    set(sources)
    foreach(dir ${ARG_DIRS})
        file(GLOB_RECURSE found CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/${dir}/*.cpp)
        list(APPEND sources ${found})
    endforeach()
    if(ARG_EXCLUDE)
        list(FILTER sources EXCLUDE REGEX "/src/${ARG_EXCLUDE}/")
    endif()
    if(sources)
        add_library(quelt_${NAME} STATIC ${sources})
        target_include_directories(quelt_${NAME} PUBLIC ${CMAKE_SOURCE_DIR}/src)
        target_link_libraries(quelt_${NAME} PUBLIC ${ARG_LINK})
        quelt_precompile(quelt_${NAME} ${QUELT_STANDARD_HEADERS})
    else()
        add_library(quelt_${NAME} INTERFACE)
        target_include_directories(quelt_${NAME} INTERFACE ${CMAKE_SOURCE_DIR}/src)
        target_link_libraries(quelt_${NAME} INTERFACE ${ARG_LINK})
    endif()
endfunction()

# The library that a program, test or benchmark folder needs: the one that holds the folder of src/ of this
# name, else the highest there is.
function(quelt_library_for folder result)
    if(folder MATCHES "^foundation$")
        set(${result} quelt_foundation PARENT_SCOPE)
    elseif(folder MATCHES "^platform_core$")
        set(${result} quelt_scene PARENT_SCOPE)
    elseif(folder MATCHES "^(saves|quelt-resume)$")
        set(${result} quelt_saves PARENT_SCOPE)
    elseif(folder MATCHES "^deckbuilder$")
        set(${result} quelt_deckbuilder PARENT_SCOPE)
    elseif(folder MATCHES "^(quelt-)?standin$")
        set(${result} quelt_standin PARENT_SCOPE)
    elseif(folder MATCHES "^(cards|engine|ai|scenarios|quelt-cards|quelt-replay|quelt-sim|rules.*)$")
        set(${result} quelt_rules PARENT_SCOPE)
    elseif(QUELT_RULES_ONLY)
        set(${result} "" PARENT_SCOPE)
    elseif(folder MATCHES "^(platform_art|quelt-art)$")
        set(${result} quelt_art PARENT_SCOPE)
    elseif(folder MATCHES "^platform.*$")
        set(${result} quelt_platform PARENT_SCOPE)
    elseif(folder MATCHES "^(client|uikit|shell)$")
        set(${result} quelt_ui PARENT_SCOPE)
    else()
        set(${result} quelt_game PARENT_SCOPE)
    endif()
endfunction()

# The stand-in server is also a library: tests talk to it.
function(quelt_standin_server)
    file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tools/quelt-standin/*.cpp)
    list(FILTER sources EXCLUDE REGEX "/main.cpp$")
    add_library(quelt_standin STATIC ${sources})
    target_include_directories(quelt_standin PUBLIC ${CMAKE_SOURCE_DIR}/tools)
    target_link_libraries(quelt_standin PUBLIC quelt_saves)
    quelt_precompile(quelt_standin ${QUELT_STANDARD_HEADERS})
    quelt_compile_cheaply(tools/quelt-standin/Wire.cpp)
endfunction()

# src/app is the game itself; every folder of tools/ is a program of that name. The target `programs` builds all.
function(quelt_programs)
    add_custom_target(programs)
    file(GLOB folders CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tools/*)
    if(NOT QUELT_RULES_ONLY)
        list(APPEND folders ${CMAKE_SOURCE_DIR}/src/app)
    endif()
    foreach(folder ${folders})
        get_filename_component(name ${folder} NAME)
        file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${folder}/*.cpp)
        quelt_library_for(${name} library)
        if(library STREQUAL "quelt_standin")
            list(FILTER sources INCLUDE REGEX "/main.cpp$")
        endif()
        if(sources AND library)
            if(name STREQUAL "app")
                set(name quelt)
            endif()
            add_executable(${name} ${sources})
            target_link_libraries(${name} PRIVATE ${library})
            add_dependencies(programs ${name})
        endif()
    endforeach()
endfunction()

# tests/<folder> is the program test_<folder>; tests/support is shared by all of them. The target `tests` builds
# all.
function(quelt_tests)
    find_package(GTest REQUIRED)
    add_custom_target(tests)
    file(GLOB_RECURSE support CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/support/*.cpp)
    add_library(test_support STATIC EXCLUDE_FROM_ALL ${support})
    target_include_directories(test_support PUBLIC ${CMAKE_SOURCE_DIR}/tests)
    target_link_libraries(test_support PUBLIC quelt_scene GTest::gmock)
    file(GLOB folders CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/*)
    foreach(folder ${folders})
        get_filename_component(name ${folder} NAME)
        file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${folder}/*.cpp)
        quelt_library_for(${name} library)
        if(sources AND library AND NOT name MATCHES "^(support|fuzz)$")
            add_executable(test_${name} ${sources})
            # The library goes first: mold would else take common functions, and all that hangs on them, from the
            # support for other tests.
            target_link_libraries(test_${name} PRIVATE ${library} test_support GTest::gtest_main)
            if(library MATCHES "^quelt_(ui|game)$")
                target_link_libraries(test_${name} PRIVATE quelt_standin)
            endif()
            quelt_precompile(test_${name} ${QUELT_STANDARD_HEADERS} <gmock/gmock.h>)
            target_compile_definitions(test_${name} PRIVATE QUELT_SOURCE_DIR="${CMAKE_SOURCE_DIR}")
            add_dependencies(tests test_${name})
            add_test(NAME ${name} COMMAND test_${name} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
            # Tests draw and play without a display or a sound card, and leave the player's own games alone; one
            # that hangs must not hold up the rest.
            set_tests_properties(${name} PROPERTIES TIMEOUT 900
                ENVIRONMENT "QUELT_DATA=${CMAKE_BINARY_DIR}/testdata/${name};SDL_VIDEODRIVER=offscreen;SDL_AUDIODRIVER=dummy;LSAN_OPTIONS=suppressions=${CMAKE_SOURCE_DIR}/tests/support/leaks.txt:print_suppressions=0")
        endif()
    endforeach()

    # The game is no library: its tests take its parts as they are, and start it as players do.
    if(TARGET test_app AND TARGET quelt)
        file(GLOB_RECURSE parts CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/app/*.cpp)
        list(FILTER parts EXCLUDE REGEX "/main.cpp$")
        target_sources(test_app PRIVATE ${parts})
        add_dependencies(test_app quelt)
    endif()
endfunction()

# tests/fuzz/<name>.cpp is the program fuzz_<name>. docs/fuzzing.md tells how to run them.
function(quelt_fuzzers)
    if(NOT QUELT_FUZZ)
        return()
    endif()
    file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/fuzz/*.cpp)
    foreach(source ${sources})
        get_filename_component(name ${source} NAME_WE)
        add_executable(fuzz_${name} ${source})
        target_link_libraries(fuzz_${name} PRIVATE test_support quelt_rules)
        target_link_options(fuzz_${name} PRIVATE -fsanitize=fuzzer)
    endforeach()
endfunction()

# bench/<name>.cpp is the benchmark bench_<name>; it links the rules and the scene engine, or the whole game for
# bench/screen_*.cpp and the platform for bench/world_*.cpp.
function(quelt_benchmarks)
    find_package(benchmark QUIET)
    file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/bench/*.cpp)
    foreach(source ${sources})
        get_filename_component(name ${source} NAME_WE)
        set(library quelt_rules)
        if(name MATCHES "^screen_")
            set(library quelt_game)
        elseif(name MATCHES "^world_")
            set(library quelt_platform)
        endif()
        if(benchmark_FOUND AND (NOT QUELT_RULES_ONLY OR library STREQUAL "quelt_rules"))
            add_executable(bench_${name} ${source})
            target_link_libraries(bench_${name} PRIVATE ${library} quelt_scene benchmark::benchmark)
        endif()
    endforeach()
endfunction()
