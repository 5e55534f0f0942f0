// Rich text tags:
//
//   <color=red> <color=#6FF3FF> <color=#6FF3FF80>   </color>     also the palette's names
//   <size=40>   </size>      <b> </b>      <br>
//   <sprite=2> <sprite=gem> <sprite name=gem>       an icon of the text's sheet
//
// They nest, quotes around values are allowed, and what is not closed holds to the end. What is none of
// these, or names no color or icon, is shown as it is written.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/picture.h"
#include "engine/value/ordered_map.h"

namespace engine {

// Pictures by name and number: the same number is another icon in another sheet.
using IconSheet = OrderedMap<std::string, PictureRef>;

struct TextSpan {
  int begin = 0;  // its first character
  bool colored = false;
  Color color = {};
  float size = 0;  // 0: the label's
  bool bold = false;
  const Picture* icon = nullptr;  // the span is this one character
};

struct RichText {
  static constexpr char32_t kIcon = 0xFFFC;

  std::u32string characters;
  std::vector<TextSpan> spans;  // at least one
};

RichText ParseRichText(std::string_view text, const IconSheet* icons = nullptr);
// Takes the text literally, without parsing tags.
RichText PlainText(std::string_view text);

}  // namespace engine
