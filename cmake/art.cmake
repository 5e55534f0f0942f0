# Pictures, their atlas, skeletons and levels are made by scripts. make_assets.py knows which have to run again.
add_custom_target(art ALL
  COMMAND python3 tools/make_assets.py
  WORKING_DIRECTORY ${PROJECT_SOURCE_DIR}
  COMMENT "Making the assets" VERBATIM)
add_test(NAME tools/make_assets COMMAND python3 tools/make_assets.py --check WORKING_DIRECTORY ${PROJECT_SOURCE_DIR})

# Sounds are kept ready-made in assets/sounds; tools/make_sounds.sh makes new ones.
file(GLOB_RECURSE sound_sources CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/tools/sound/*.cpp)
add_executable(make_sounds EXCLUDE_FROM_ALL ${sound_sources})
set_target_properties(make_sounds PROPERTIES UNITY_BUILD OFF)
target_compile_options(make_sounds PRIVATE -O2)
