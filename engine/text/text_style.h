// Styles: how a kind of text looks everywhere, in assets/text_styles/NAME.json:
//
//   { "size": 44, "bold": true, "outline": 0.08, "outlineColor": "#1B2A5A",
//     "icons": { "0": "icons/gold", "1": "icons/gem", "energy": "icons/energy" } }
//
// <sprite=1> is another picture in another style, so each has its own sheet.
#pragma once

#include "engine/event/service.h"
#include "engine/text/rich_text.h"

namespace engine {

struct TextStyle {
  float size = 28;  // of an em, in interface units
  bool bold = false;
  float lineSpacing = 1;
  float outline = 0;  // ems, up to 0.15
  Color outlineColor = Color::Hex(0x080818);
  Color shadowColor = {0, 0, 0, 0};
  Vec2 shadowOffset{0, -0.08f};  // ems
  float shadowSoftness = 0.12f;
  IconSheet icons;
};

class TextStyles : public Service<TextStyles> {
 public:
  // The default style for an empty name, and (logged) for a missing file. Valid until the game ends.
  static const TextStyle& Find(Name name);

 private:
  OrderedMap<std::string, std::unique_ptr<TextStyle>> styles;
};

}  // namespace engine
