# Pictures and sounds are made when the game is built: the program quelt-art turns the recipes in resources/ into
# the bundles that the game reads.

set(QUELT_ICONS ${CMAKE_SOURCE_DIR}/node_modules/@iconify-json/game-icons/icons.json CACHE FILEPATH
    "The file of the icon package")

function(quelt_bundles)
    if(NOT TARGET quelt-art)
        return()
    endif()

    set(cards ${CMAKE_BINARY_DIR}/resources/CardsDB.txt)
    file(GLOB_RECURSE recipes CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/resources/art/* ${CMAKE_SOURCE_DIR}/resources/sound/*
        ${CMAKE_SOURCE_DIR}/resources/scenes/* ${CMAKE_SOURCE_DIR}/resources/templates/*)
    set(stamp ${CMAKE_BINARY_DIR}/bundles/made)
    add_custom_command(OUTPUT ${stamp}
        COMMAND quelt-art --source ${CMAKE_SOURCE_DIR} --icons ${QUELT_ICONS} --cards ${cards}
            --out ${CMAKE_BINARY_DIR}/bundles
        COMMAND ${CMAKE_COMMAND} -E touch ${stamp}
        DEPENDS quelt-art ${recipes} ${CMAKE_BINARY_DIR}/card_resources.stamp ${QUELT_ICONS} ${CMAKE_SOURCE_DIR}/resources/Avatars.txt
            ${CMAKE_SOURCE_DIR}/resources/Playmats.txt
        COMMENT "Painting pictures and making sounds" VERBATIM)
    add_custom_target(bundles DEPENDS ${stamp})
    add_dependencies(bundles card_resources)
    if(TARGET quelt)
        add_dependencies(quelt bundles)
    endif()

    # These tests show the real pictures.
    foreach(test test_platform_ui test_shell)
        if(TARGET ${test})
            add_dependencies(${test} bundles)
        endif()
    endforeach()

    if(TARGET test_art)
        target_compile_definitions(test_art PRIVATE QUELT_ICONS="${QUELT_ICONS}")
    endif()
endfunction()
