# Language level, warnings, compiler cache and linker for everything in this tree. CMakePresets.json names the
# compiler: clang takes a third of g++'s time, as it keeps templates that were instantiated in the precompiled header.
set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)

# The cache serves every checkout on the machine: paths are made relative to the source folder, and the
# working folder stays out of the key.
find_program(CCACHE ccache)
if(CCACHE)
  # Not "cmake -E env", which takes longer to start than a call that the cache answers.
  set(CMAKE_CXX_COMPILER_LAUNCHER
      env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1
      CCACHE_SLOPPINESS=pch_defines,time_macros CCACHE_MAXSIZE=10G ${CCACHE})
endif()

set(CMAKE_CXX_FLAGS_RELEASE "-O2 -DNDEBUG")
# All calls into libraries are bound at the start, not once more in each copy that plays a level.
add_link_options(-Wl,-z,now)

# The build starts some programs as soon as they are linked: mold must have closed them by then, and not leave that to a
# child of its own.
find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold -Wl,--no-fork)
endif()

# The standard library's own sorting uses a function that it calls deprecated.
add_compile_options(-Wall -Wextra -Werror -Wno-missing-field-initializers -Wno-overloaded-virtual
                    -Wno-deprecated-declarations)

if(JEWELS_SANITIZE)
  add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=all -fno-omit-frame-pointer -O1)
  add_link_options(-fsanitize=address,undefined)
  add_library(known_leaks OBJECT ${CMAKE_SOURCE_DIR}/cmake/known_leaks.cpp)
  link_libraries(known_leaks)
endif()
