# A layer is one folder and one library of that name; its files are found by themselves, so that adding a file
# needs no change here. Component classes register themselves, so programs link whole layers.

function(add_layer name)
  file(GLOB_RECURSE files CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${name}/*.cpp ${CMAKE_SOURCE_DIR}/${name}/*.h)
  list(FILTER files EXCLUDE REGEX "/tools/bake/") # programs of the build itself
  add_library(${name} STATIC ${files})
  target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR})
  target_compile_definitions(${name} PUBLIC $<$<BOOL:${JEWELS_QA}>:JEWELS_QA=1>)
  target_precompile_headers(${name} PRIVATE ${CMAKE_SOURCE_DIR}/cmake/common.h)
  target_link_libraries(${name} PUBLIC ${ARGN})
  set_target_properties(${name} PROPERTIES LINKER_LANGUAGE CXX)
endfunction()

# Links the layers with every object file in them, also those that nothing names.
function(target_link_whole_layers target)
  list(JOIN ARGN "," layers)
  set_property(TARGET ${target} PROPERTY LINK_LIBRARY_OVERRIDE "WHOLE_ARCHIVE,${layers}")
  target_link_libraries(${target} PRIVATE ${ARGN})
endfunction()

# One test program a layer, from tests/<layer>; each may use the layers below it.
function(add_layer_tests name)
  file(GLOB_RECURSE files CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/${name}/*.cpp)
  if(NOT files)
    return()
  endif()
  set(layers platform)
  if(NOT name STREQUAL "platform")
    list(PREPEND layers engine)
  endif()
  if(name STREQUAL "game" OR name STREQUAL "tools")
    list(PREPEND layers game)
  endif()
  if(name STREQUAL "tools")
    list(PREPEND layers tools)
  endif()
  add_executable(${name}_tests ${files} ${CMAKE_SOURCE_DIR}/tests/environment.cpp)
  target_precompile_headers(${name}_tests PRIVATE ${CMAKE_SOURCE_DIR}/cmake/common.h)
  target_link_whole_layers(${name}_tests ${layers})
  target_link_libraries(${name}_tests PRIVATE GTest::gmock_main)
  target_compile_definitions(${name}_tests PRIVATE JEWELS_DATA="${CMAKE_BINARY_DIR}/data"
                                                   JEWELS_FIXTURES="${CMAKE_SOURCE_DIR}/tests/${name}/fixtures")
  add_dependencies(${name}_tests content)
  gtest_discover_tests(${name}_tests PROPERTIES TIMEOUT 300 DISCOVERY_TIMEOUT 60)
endfunction()
