# Keys that belong to a build and stand in no source: give them to cmake or set them in the environment. What is written
# here serves development, hides nothing, and must not go into a release.
function(build_secret name default help)
  if(DEFINED ENV{${name}})
    set(default "$ENV{${name}}")
  endif()
  set(${name} "${default}" CACHE STRING "${help}")
endfunction()

build_secret(JEWELS_CIPHER_KEY "development-key-hides-nothing-32" "32 characters: key of enciphered files and messages")
build_secret(JEWELS_CIPHER_VECTOR "development-iv16" "16 characters: initialisation vector of the same")
build_secret(JEWELS_SCRAMBLER_KEY "1,2,3,4,5,6,7,8,9,10,11,12,13,14,15" "15 numbers: key of the packed level files")

# The only file that knows them.
set_source_files_properties(${CMAKE_SOURCE_DIR}/engine/core/cipher.cpp PROPERTIES COMPILE_DEFINITIONS
  "JEWELS_CIPHER_KEY=\"${JEWELS_CIPHER_KEY}\";JEWELS_CIPHER_VECTOR=\"${JEWELS_CIPHER_VECTOR}\";JEWELS_SCRAMBLER_KEY=${JEWELS_SCRAMBLER_KEY}")
