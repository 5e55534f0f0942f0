# A room is a folder of code with one library, one test program and the rooms it uses.
#
#   room(engine/collision USES engine/object engine/math LIBS SomeLibrary)
#
# TESTED_WITH names rooms that only its tests and benchmarks need; those of a room that uses game/net get the
# stand-in server anyway. PLAIN marks a room whose speed does not matter:
# outside release builds it is not optimized.
# Its tests stand in tests/<room>/, those that take more than a minute in tests/<room>/long/, its benchmarks in
# bench/<room>/. finish_rooms() makes the programs once every room is known.

option(PLAIN_GAME "Optimize only the engine: battle rooms compile in half the time, and benchmarks mean nothing" OFF)

set_property(GLOBAL PROPERTY ROOMS "")

# In developers' builds a room is a shared library, as linking everything anew into each test program takes minutes.
# A release is one program.
if(CMAKE_BUILD_TYPE STREQUAL "Release")
  set(ROOM_LIBRARY OBJECT)
else()
  set(ROOM_LIBRARY SHARED)
  # A room calls its own inline functions, never the unoptimized copies in a test program.
  add_link_options(-Wl,-Bsymbolic-functions)
endif()

# Files with Boost.Beast: they take minutes when optimized, so they are compiled alone and plainly.
set(HEAVY_SOURCES engine/net/web_socket.cpp standin/server/line.cpp tests/engine/net/loopback_server.cpp)
set_source_files_properties(${HEAVY_SOURCES} PROPERTIES SKIP_PRECOMPILE_HEADERS ON
  COMPILE_OPTIONS "${UNOPTIMIZED};-g0;-include;engine/precompiled.h")

# Joins the sources of a room, or of its tests, into unity batches: each takes whole folders until it has 10 files, and
# 16 files at most. CMake's own batches name their files by absolute path, which keeps ccache from sharing them between
# checkouts, and all shift when a file is added.
function(unity_batches out path)
  set(batches "")
  set(number 0)
  set(count 0)
  foreach(source ${ARGN})
    if(source IN_LIST HEAVY_SOURCES)
      list(APPEND batches ${source})
      continue()
    endif()
    cmake_path(GET source PARENT_PATH folder)
    if(count EQUAL 16 OR (count GREATER_EQUAL 10 AND NOT folder STREQUAL last_folder))
      math(EXPR number "${number} + 1")
      set(count 0)
    endif()
    math(EXPR count "${count} + 1")
    set(last_folder ${folder})
    set(batch ${PROJECT_BINARY_DIR}/unity/${path}/batch${number}.cpp)
    string(APPEND text_${batch} "#include \"${source}\"\n")
    list(APPEND batches ${batch})
  endforeach()
  list(REMOVE_DUPLICATES batches)
  foreach(batch ${batches})
    if(DEFINED text_${batch})
      file(CONFIGURE OUTPUT ${batch} CONTENT "${text_${batch}}")
    endif()
  endforeach()
  set(${out} ${batches} PARENT_SCOPE)
endfunction()

function(room path)
  cmake_parse_arguments(ARG "PLAIN" "" "USES;LIBS;TESTED_WITH" ${ARGN})
  string(REPLACE "/" "_" target ${path})
  set_property(GLOBAL APPEND PROPERTY ROOMS ${path})
  set_property(GLOBAL PROPERTY ROOM_USES_${path} "${ARG_USES}")
  set_property(GLOBAL PROPERTY ROOM_LIBS_${path} "${ARG_LIBS}")
  set_property(GLOBAL PROPERTY ROOM_TESTED_WITH_${path} "${ARG_TESTED_WITH}")
  file(GLOB_RECURSE sources RELATIVE ${PROJECT_SOURCE_DIR} CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/${path}/*.cpp)
  if(NOT sources)
    set_property(GLOBAL PROPERTY ROOM_EMPTY_${path} TRUE)
    return()
  endif()
  unity_batches(batches ${path} ${sources})
  add_library(${target} ${ROOM_LIBRARY} ${batches})
  set_target_properties(${target} PROPERTIES DEFINE_SYMBOL "")  # the precompiled headers know of none
  target_link_libraries(${target} PRIVATE ${ARG_LIBS})
  rooms_below(below ${ARG_USES})
  if(ARG_PLAIN OR (PLAIN_GAME AND path MATCHES "^game/"))
    target_compile_options(${target} PRIVATE ${UNOPTIMIZED})
    target_precompile_headers(${target} REUSE_FROM precompiled_plain)
  elseif(engine/object IN_LIST below)
    target_precompile_headers(${target} REUSE_FROM precompiled_object)
  else()
    target_precompile_headers(${target} REUSE_FROM precompiled)
  endif()
endfunction()

# Everything that the given rooms use, themselves included.
function(rooms_below out)
  set(open ${ARGN})
  set(found "")
  while(open)
    list(POP_FRONT open path)
    if(NOT path IN_LIST found)
      list(APPEND found ${path})
      get_property(uses GLOBAL PROPERTY ROOM_USES_${path})
      list(APPEND open ${uses})
    endif()
  endwhile()
  set(${out} ${found} PARENT_SCOPE)
endfunction()

# Links a program with rooms and all they use.
function(link_rooms target)
  rooms_below(paths ${ARGN})
  foreach(path ${paths})
    string(REPLACE "/" "_" room_target ${path})
    get_property(libs GLOBAL PROPERTY ROOM_LIBS_${path})
    get_property(empty GLOBAL PROPERTY ROOM_EMPTY_${path})
    if(NOT empty)
      target_link_libraries(${target} PRIVATE ${room_target})
    endif()
    target_link_libraries(${target} PRIVATE ${libs})
  endforeach()
endfunction()

# A program of the tests or benchmarks in a folder, linked with the given rooms; none if there are no files.
function(folder_program target folder)
  file(GLOB sources RELATIVE ${PROJECT_SOURCE_DIR} CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/${folder}/*.cpp)
  if(NOT sources)
    return()
  endif()
  unity_batches(batches ${folder} ${sources})
  add_executable(${target} EXCLUDE_FROM_ALL ${batches})
  link_rooms(${target} ${ARGN} engine/value)
  add_dependencies(${target} art)
  if(folder MATCHES "^bench/")
    target_precompile_headers(${target} REUSE_FROM precompiled_object)
    target_link_libraries(${target} PRIVATE bench_main)
  else()
    target_compile_options(${target} PRIVATE ${UNOPTIMIZED})
    target_precompile_headers(${target} REUSE_FROM precompiled_test)
    target_link_libraries(${target} PRIVATE test_main GTest::gtest)
  endif()
endfunction()

# Test programs that take minutes: several processes run a share of them each.
set(SHARDED_TESTS game/devtools game/devtools/long game/home game/meta/ships)

# Makes the tests in a folder a test of CTest, built by the target `group`. The limit ends what hangs; on a slow machine
# everything may take many times as long as here.
function(folder_tests name group seconds)
  string(REPLACE "/" "_" target test_${name})
  folder_program(${target} tests/${name} ${ARGN})
  if(TARGET ${target})
    set(shards 1)
    if(name IN_LIST SHARDED_TESTS)
      set(shards 12)
    endif()
    foreach(shard RANGE 1 ${shards})
      math(EXPR index "${shard} - 1")
      add_test(NAME ${name}:${shard} WORKING_DIRECTORY ${PROJECT_SOURCE_DIR}
        COMMAND ${target} --gtest_brief=1 --gtest_output=json:${PROJECT_BINARY_DIR}/results/${target}_${shard}.json)
      set_tests_properties(${name}:${shard} PROPERTIES TIMEOUT ${seconds} LABELS ${group} COST ${shards}
        ENVIRONMENT "GTEST_TOTAL_SHARDS=${shards};GTEST_SHARD_INDEX=${index}")
    endforeach()
    add_dependencies(${group} ${target})
  endif()
endfunction()

function(finish_rooms)
  get_property(rooms GLOBAL PROPERTY ROOMS)
  add_library(test_main OBJECT EXCLUDE_FROM_ALL tests/main.cpp)
  target_compile_options(test_main PRIVATE ${UNOPTIMIZED})
  target_precompile_headers(test_main REUSE_FROM precompiled_test)
  add_library(bench_main OBJECT EXCLUDE_FROM_ALL bench/main.cpp)
  target_precompile_headers(bench_main REUSE_FROM precompiled_object)
  add_custom_target(short_tests)
  add_custom_target(long_tests)
  add_custom_target(benches)
  set(benches "")
  foreach(path ${rooms})
    string(REPLACE "/" "_" name ${path})
    get_property(helpers GLOBAL PROPERTY ROOM_TESTED_WITH_${path})
    rooms_below(reached ${path})
    if(game/net IN_LIST reached)
      list(APPEND helpers standin/server)
    endif()
    folder_tests(${path} short_tests 3600 ${path} ${helpers})
    folder_tests(${path}/long long_tests 7200 ${path} ${helpers})
    folder_program(bench_${name} bench/${path} ${path} ${helpers})
    if(TARGET bench_${name})
      add_dependencies(benches bench_${name})
      string(APPEND benches "bench_${name}\n")
    endif()
  endforeach()
  file(WRITE ${PROJECT_BINARY_DIR}/benches.txt "${benches}")

  # The check of all assets knows every class there is.
  folder_tests(assets short_tests 3600 ${rooms})
endfunction()
