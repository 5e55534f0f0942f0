# Draws assets/art into atlas pages in build/art, which all presets share.
set(ATLAS ${PROJECT_SOURCE_DIR}/build/art/atlas.json)
file(GLOB_RECURSE drawings CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/assets/art/*.svg)
add_custom_command(
  OUTPUT ${ATLAS}
  COMMAND python3 tools/atlas.py assets/art build/art
  DEPENDS ${drawings} ${PROJECT_SOURCE_DIR}/tools/atlas.py
  WORKING_DIRECTORY ${PROJECT_SOURCE_DIR}
  COMMENT "Drawing the art" VERBATIM)
add_custom_target(art ALL DEPENDS ${ATLAS})

# Sounds are kept ready-made in assets/sounds. To make them anew: make_sounds assets/sounds [NAME...]
file(GLOB sound_sources CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/tools/sound/*.cpp)
add_executable(make_sounds EXCLUDE_FROM_ALL ${sound_sources})
