# The text resources of the card set are made from the card sheets by quelt-cards. Every program and test that
# plays with cards waits for the target card_resources.
function(quelt_card_resources)
    file(GLOB_RECURSE sheets CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/resources/cards/*.xml)
    set(folder ${CMAKE_BINARY_DIR}/resources)
    set(stamp ${CMAKE_BINARY_DIR}/card_resources.stamp)
    add_custom_command(OUTPUT ${stamp}
        COMMAND quelt-cards ${CMAKE_SOURCE_DIR}/resources ${folder}
        COMMAND ${CMAKE_COMMAND} -E touch ${stamp}
        DEPENDS quelt-cards ${sheets} ${CMAKE_SOURCE_DIR}/resources/refs.xml
        COMMENT "Making the card resources" VERBATIM)
    add_custom_target(card_resources ALL DEPENDS ${stamp})

    get_directory_property(targets BUILDSYSTEM_TARGETS)
    foreach(target ${targets})
        get_target_property(type ${target} TYPE)
        if(type STREQUAL "EXECUTABLE" AND NOT target STREQUAL "quelt-cards")
            get_target_property(libraries ${target} LINK_LIBRARIES)
            if(libraries MATCHES "quelt_(rules|drafts|saves|campaign|deckbuilder|ui|game|standin)" OR target STREQUAL "quelt-art")
                add_dependencies(${target} card_resources)
            endif()
        endif()
    endforeach()
endfunction()
