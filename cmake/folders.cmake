# How folders become libraries. Every source file below a folder belongs to it, so adding a feature edits no build file.

# The sources of each folder below `folders`, as one unit a folder: most of a file's time goes into its headers, which
# neighbours share. So names in unnamed namespaces must differ within a folder.
#
# CMake's own unity files hold absolute paths, which would give every work tree a cache of its own.
function(folder_units result)
  list(TRANSFORM ARGN APPEND "/*.cpp" OUTPUT_VARIABLE patterns)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS RELATIVE ${PROJECT_SOURCE_DIR} ${patterns})
  set(units)
  foreach(source IN LISTS sources)
    cmake_path(GET source PARENT_PATH folder)
    list(APPEND units ${folder})
    string(APPEND text_of_${folder} "#include \"${source}\"\n")
  endforeach()
  list(REMOVE_DUPLICATES units)
  set(files)
  foreach(folder IN LISTS units)
    set(file ${PROJECT_BINARY_DIR}/units/${folder}.cpp)
    file(CONFIGURE OUTPUT ${file} CONTENT "${text_of_${folder}}")
    list(APPEND files ${file})
  endforeach()
  set(${result} ${files} PARENT_SCOPE)
endfunction()

# Parses each header alone, as part of the target check_headers: a unit would hide an include that a header lacks.
function(check_headers_of name)
  list(TRANSFORM ARGN APPEND "/*.h" OUTPUT_VARIABLE patterns)
  file(GLOB_RECURSE headers CONFIGURE_DEPENDS RELATIVE ${PROJECT_SOURCE_DIR} ${patterns})
  set(includes "$<TARGET_PROPERTY:${name},INCLUDE_DIRECTORIES>")
  set(stamps)
  foreach(header IN LISTS headers)
    set(stamp ${PROJECT_BINARY_DIR}/headers/${header}.parsed)
    cmake_path(GET stamp PARENT_PATH folder)
    file(MAKE_DIRECTORY ${folder})
    add_custom_command(OUTPUT ${stamp}
      COMMAND ${parse_header} -include-pch ${standard_library} "-I$<JOIN:${includes},;-I>" -fsyntax-only
              -MD -MF ${stamp}.d -MT ${stamp} ${PROJECT_SOURCE_DIR}/${header}
      COMMAND touch ${stamp}
      DEPENDS ${standard_library} DEPFILE ${stamp}.d COMMENT "Parsing ${header}" COMMAND_EXPAND_LISTS VERBATIM)
    list(APPEND stamps ${stamp})
  endforeach()
  add_custom_target(check_${name}_headers DEPENDS ${stamps})
  add_dependencies(check_${name}_headers precompile_standard_library)
  add_dependencies(check_headers check_${name}_headers)
endfunction()

set(parse_header ${CMAKE_CXX_COMPILER} -std=c++${CMAKE_CXX_STANDARD} -x c++-header)
set(standard_library ${PROJECT_BINARY_DIR}/standard_library.pch)
add_custom_command(OUTPUT ${standard_library}
  COMMAND ${parse_header} -fpch-instantiate-templates ${PROJECT_SOURCE_DIR}/cmake/standard_library.h -o ${standard_library}
  DEPENDS cmake/standard_library.h VERBATIM)
add_custom_target(precompile_standard_library DEPENDS ${standard_library})
add_custom_target(check_headers)

# add_folder_library(engine FOLDERS engine LINK platform PRIVATE TBB::tbb)
function(add_folder_library name)
  cmake_parse_arguments(PARSE_ARGV 1 its "" "" "FOLDERS;LINK")
  folder_units(units ${its_FOLDERS})
  add_library(${name} STATIC ${units})
  target_link_libraries(${name} PUBLIC build_settings ${its_LINK})
  check_headers_of(${name} ${its_FOLDERS})
endfunction()

# A test program of its own for each layer, so that work on one does not wait for the others to build.
# add_test_suite(engine FOLDERS tests/engine LINK engine) makes engine_tests, which `./test engine` runs. With
# SHARDS, so many processes share its tests.
function(add_test_suite name)
  cmake_parse_arguments(PARSE_ARGV 1 its "" "SHARDS" "FOLDERS;LINK;RUN_WITH")
  folder_units(units ${its_FOLDERS})
  add_executable(${name}_tests ${units})
  target_link_libraries(${name}_tests PRIVATE ${its_LINK} test_settings GTest::gmock_main)
  set(command ${its_RUN_WITH} $<TARGET_FILE:${name}_tests> --gtest_brief=1)
  if(NOT its_SHARDS)
    add_test(NAME ${name} COMMAND ${command})
    return()
  endif()
  math(EXPR last "${its_SHARDS} - 1")
  foreach(shard RANGE ${last})
    add_test(NAME ${name}_${shard} COMMAND env GTEST_TOTAL_SHARDS=${its_SHARDS} GTEST_SHARD_INDEX=${shard} ${command})
  endforeach()
endfunction()
