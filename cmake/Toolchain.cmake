# Compiler settings that hold for every target: warnings, ccache, a fast linker, sanitizers.
find_program(CCACHE ccache)
if(CCACHE)
    # Paths relative to the source folder let several checkouts share one cache.
    set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR}
        CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1 CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
endif()

add_compile_options(-Wall -Wextra -Wno-missing-field-initializers -fno-strict-aliasing)
# g++ 12 reports overlaps and overflows inside std::string that are not there.
if(CMAKE_CXX_COMPILER_ID STREQUAL "GNU")
    add_compile_options(-Wno-restrict -Wno-stringop-overflow -Wno-array-bounds)
endif()
if(QUELT_WERROR)
    add_compile_options(-Werror)
endif()

find_program(MOLD mold)
if(MOLD)
    add_link_options(-fuse-ld=mold)
endif()

if(QUELT_SANITIZE)
    add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-omit-frame-pointer -O1)
    add_link_options(-fsanitize=address,undefined)
    # With the sanitizers' checks in between, g++ loses track of what has been initialised.
    if(CMAKE_CXX_COMPILER_ID STREQUAL "GNU")
        add_compile_options(-Wno-maybe-uninitialized)
    endif()
endif()
if(QUELT_FUZZ)
    # clang 14 can't compile coroutines with the check of called functions.
    add_compile_options(-fsanitize=fuzzer-no-link -fno-sanitize=function)
    # It has coroutines, though Boost doesn't know.
    add_compile_definitions(BOOST_ASIO_HAS_CO_AWAIT BOOST_ASIO_HAS_STD_COROUTINE)
endif()
