# A first build compiles several files as one, which halves its time. As soon as one of these changes, each is compiled
# by itself, so that whoever works on a file waits for it alone.
#
# A lot is a source file in the build folder that includes others. It goes once one of them is newer.

option(LOTS "Compile several files as one until one of them changes" ON)

function(read_lot LOT FILES)
    file(STRINGS ${LOT} LINES REGEX "#include")
    list(TRANSFORM LINES REPLACE "#include \"${PROJECT}/(.+)\"" "${CMAKE_SOURCE_DIR}/\\1")
    set(${FILES} ${LINES} PARENT_SCOPE)
endfunction()

# Puts lots in place of their files in that list of sources.
function(in_lots SOURCES)
    if(NOT LOTS)
        return()
    endif()
    set(FOLDER ${CMAKE_BINARY_DIR}/CMakeFiles/lots/${SOURCES})
    file(RELATIVE_PATH PROJECT ${FOLDER} ${CMAKE_SOURCE_DIR})  # so that work trees share what ccache has
    string(REGEX REPLACE "/$" "" PROJECT ${PROJECT})
    set(CHANGED)
    file(GLOB ALL_LOTS ${FOLDER}/*.cpp)
    foreach(LOT IN LISTS ALL_LOTS)
        read_lot(${LOT} FILES)
        foreach(FILE IN LISTS FILES)
            if(${FILE} IS_NEWER_THAN ${LOT})  # or is gone
                list(APPEND CHANGED ${LOT})
                break()
            endif()
        endforeach()
    endforeach()
    list(LENGTH CHANGED COUNT)
    if(NOT EXISTS ${FOLDER} OR COUNT GREATER 20)  # after a large pull nearly all is compiled anew, too
        file(REMOVE_RECURSE ${FOLDER})
        file(MAKE_DIRECTORY ${FOLDER})
        file(GLOB_RECURSE HEADERS RELATIVE ${CMAKE_SOURCE_DIR}/src src/*.h src/*.inc)
        set(FILES ${${SOURCES}})
        list(TRANSFORM FILES REPLACE "^${CMAKE_SOURCE_DIR}" "..")
        execute_process(COMMAND env LC_ALL=C awk -v folder=${FOLDER} -v project=${PROJECT}
            -f ${CMAKE_SOURCE_DIR}/lots/sort.awk ${HEADERS} ${FILES}
            WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}/src COMMAND_ERROR_IS_FATAL ANY)
    elseif(CHANGED)
        file(REMOVE ${CHANGED})
    endif()

    file(GLOB ALL_LOTS ${FOLDER}/*.cpp)
    set(RESULT ${${SOURCES}} ${ALL_LOTS})
    foreach(LOT IN LISTS ALL_LOTS)
        read_lot(${LOT} FILES)
        list(REMOVE_ITEM RESULT ${FILES})
        set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${FILES})  # a change ends the lot
    endforeach()
    set(${SOURCES} ${RESULT} PARENT_SCOPE)
endfunction()
