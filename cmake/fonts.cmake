# Copies the fonts that assets/fonts/fonts.json names, so that the game finds them beside its other assets.
file(GLOB wanted
  /usr/share/fonts/truetype/play/Play-*.ttf
  /usr/share/fonts/truetype/noto/NotoSans-Regular.ttf
  /usr/share/fonts/truetype/noto/NotoSans-Bold.ttf
  /usr/share/fonts/truetype/noto/NotoSansThai-Regular.ttf
  /usr/share/fonts/truetype/noto/NotoSansThai-Bold.ttf
  /usr/share/fonts/truetype/noto/NotoSansArabic-Regular.ttf
  /usr/share/fonts/truetype/noto/NotoSansArabic-Bold.ttf
  /usr/share/fonts/truetype/noto/NotoSansDevanagari-Regular.ttf
  /usr/share/fonts/truetype/noto/NotoSansDevanagari-Bold.ttf
  /usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc
  /usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc)
list(LENGTH wanted found)
if(found LESS 12)
  message(FATAL_ERROR "fonts are missing: install fonts-play, fonts-noto-core and fonts-noto-cjk")
endif()
file(COPY ${wanted} DESTINATION ${PROJECT_SOURCE_DIR}/assets/fonts)
