# Functions that build a library from folders. They find all source files themselves, so new files need no change here.

# Returns one unit for each folder below the given ones. A unit includes all sources of its folder. This saves time,
# because files in the same folder mostly include the same headers. Names in unnamed namespaces must therefore be unique
# within a folder.
#
# CMake can create such units, too, but with absolute paths, so that work trees couldn't share a cache.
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

# Compiles a header once for all targets that have the same settings and call use_precompiled:
# precompile(common_headers cmake/common_headers.h LINK build_settings)
function(precompile name header)
  cmake_parse_arguments(PARSE_ARGV 2 its "" "" "LINK")
  set_source_files_properties(${header} PROPERTIES LANGUAGE CXX)
  add_library(${name} OBJECT ${header})
  target_link_libraries(${name} PRIVATE ${its_LINK})
  target_compile_options(${name} PRIVATE -x c++-header -fpch-instantiate-templates)
  # Not cached, because the result contains absolute paths, and other work trees couldn't use it.
  set_target_properties(${name} PROPERTIES CXX_COMPILER_LAUNCHER "")
  add_custom_target(precompile_${name} DEPENDS CMakeFiles/${name}.dir/${header}.o)
endfunction()

function(use_precompiled target name)
  get_target_property(header ${name} SOURCES)
  target_compile_options(${target} PRIVATE "SHELL:-include-pch CMakeFiles/${name}.dir/${header}.o")
  add_dependencies(${target} precompile_${name})
endfunction()

# add_folder_library(engine FOLDERS engine LINK platform PRIVATE TBB::tbb)
function(add_folder_library name)
  cmake_parse_arguments(PARSE_ARGV 1 its "" "" "FOLDERS;LINK")
  folder_units(units ${its_FOLDERS})
  add_library(${name} STATIC ${units})
  target_link_libraries(${name} PUBLIC build_settings ${its_LINK})
  use_precompiled(${name} common_headers)
endfunction()

# Each layer has its own test program, so that you need to build only the one that you work on. add_test_suite(engine
# FOLDERS tests/engine LINK engine) creates engine_tests, which `./test engine` runs. SHARDS is the number of processes
# that share the tests.
function(add_test_suite name)
  cmake_parse_arguments(PARSE_ARGV 1 its "" "SHARDS" "FOLDERS;LINK;RUN_WITH")
  folder_units(units ${its_FOLDERS})
  add_executable(${name}_tests ${units})
  target_link_libraries(${name}_tests PRIVATE ${its_LINK} test_settings GTest::gmock_main)
  use_precompiled(${name}_tests test_headers)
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
