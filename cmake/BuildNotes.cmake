# What the program tells about its own build: the version, and the commit as a text resource.

set_source_files_properties(src/client/ZubVersionNumber.cpp PROPERTIES
    COMPILE_DEFINITIONS QUELT_VERSION="${PROJECT_VERSION}")

execute_process(COMMAND git rev-parse HEAD --git-path logs/HEAD WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
    OUTPUT_VARIABLE notes OUTPUT_STRIP_TRAILING_WHITESPACE ERROR_QUIET)
if(notes MATCHES "^([0-9a-f]+)\n(.+)$")
    set(commit ${CMAKE_MATCH_1})
    get_filename_component(log ${CMAKE_MATCH_2} ABSOLUTE BASE_DIR ${CMAKE_SOURCE_DIR})
    if(EXISTS ${log})
        set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${log})
    endif()
    file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/resources/buildmanifest.json CONTENT "{\"scmCommitId\": \"${commit}\"}\n")
endif()
