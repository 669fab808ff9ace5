# How sources become libraries. Most of the compiler's time goes to headers, so the sources of a folder are compiled
# together, as one group (a unity build): names in their unnamed namespaces must differ.

# The folders that tools/floors.txt gives a floor.
function(folders_of_floor floor result)
  set(floors ${CMAKE_SOURCE_DIR}/tools/floors.txt)
  set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${floors})
  file(STRINGS ${floors} line REGEX "^${floor} ")
  string(REGEX REPLACE "^${floor} +| *<.*" "" line "${line}")
  separate_arguments(line)
  set(${result} ${line} PARENT_SCOPE)
endfunction()

# shared_group_NAME is the group that tools/groups.txt gives the folders called NAME.
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS tools/groups.txt)
file(STRINGS tools/groups.txt lines REGEX "^[a-z]")
foreach(line ${lines})
  separate_arguments(line)
  list(POP_FRONT line group)
  foreach(folder ${line})
    set(shared_group_${folder} ${group})
  endforeach()
endforeach()

# The group of a source, by its path from the root. Shared groups are named after `home`, the floor's first folder.
function(group_of source home result)
  if(source MATCHES "^client/Scripts/Network/(Request|Respond)/(.*)\\.cpp$")
    set(group client/Scripts/UIScript/${CMAKE_MATCH_2})  # a feature's senders and handlers go with its folder
  elseif(source MATCHES "^(server/features/.*)\\.cpp$")
    set(group ${CMAKE_MATCH_1})  # a feature's file counts as a folder
  elseif(source MATCHES "^(.*/(UIScript/[^/]+|System|FrameTools|RedDotOptimized|Tessaly/Runtime))/")
    set(group ${CMAKE_MATCH_1})  # with their subfolders
  else()
    get_filename_component(group ${source} DIRECTORY)
  endif()
  get_filename_component(folder ${group} NAME)
  if(DEFINED shared_group_${folder})
    set(group ${home}/${shared_group_${folder}})
  endif()
  string(REPLACE "/" "-" group ${group})
  set(${result} ${group} PARENT_SCOPE)
endfunction()

# Writes a file for each group of the sources in FOLDERS, less the files and folders in WITHOUT, and lists these files.
# They include by paths from the root, so that clones in other folders find them in ccache; CMake's own unity build
# writes absolute paths.
function(group_sources result)
  cmake_parse_arguments(SOURCES "" "" "FOLDERS;WITHOUT" ${ARGN})
  list(GET SOURCES_FOLDERS 0 home)
  list(TRANSFORM SOURCES_FOLDERS REPLACE ".+" "${CMAKE_SOURCE_DIR}/\\0/*.cpp")
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR} ${SOURCES_FOLDERS})
  foreach(unwanted ${SOURCES_WITHOUT})
    list(FILTER sources EXCLUDE REGEX "^${unwanted}(/|$)")
  endforeach()
  set(groups)
  foreach(source ${sources})
    group_of(${source} ${home} group)
    list(APPEND groups ${group})
    string(APPEND includes_${group} "#include \"${source}\"\n")
  endforeach()
  list(REMOVE_DUPLICATES groups)
  set(files)
  foreach(group ${groups})
    set(file ${CMAKE_BINARY_DIR}/groups/${group}.cpp)
    file(CONFIGURE OUTPUT ${file} CONTENT "${includes_${group}}")
    list(APPEND files ${file})
  endforeach()
  set(${result} ${files} PARENT_SCOPE)
endfunction()

# Components and handlers register themselves while the program starts, so whoever links a floor links all of it.
function(add_floor name)
  cmake_parse_arguments(FLOOR "" "" "FOLDERS;WITHOUT;LINKS" ${ARGN})
  group_sources(sources FOLDERS ${FLOOR_FOLDERS} WITHOUT ${FLOOR_WITHOUT})
  add_library(${name}_objects STATIC ${sources})
  target_link_libraries(${name}_objects PUBLIC ${FLOOR_LINKS})
  add_library(${name} INTERFACE)
  target_link_libraries(${name} INTERFACE $<LINK_LIBRARY:WHOLE_ARCHIVE,${name}_objects> ${FLOOR_LINKS})
endfunction()
