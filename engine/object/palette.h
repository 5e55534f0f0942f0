// The game's colors by name: assets/palette.json, "name": "#RRGGBB" a line.
//
//   "color": "accent"      "color": "night 70%"      in data; the share is the color's opacity
//   <color=accent>                                   in texts
//   Palette::Of("accent")                            in code
#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/event/service.h"
#include "engine/math/vec.h"

namespace engine {

// Read when the game starts and constant from then on, so loader threads may ask it too.
class Palette : public Service<Palette> {
 public:
  explicit Palette(const std::string& file);  // without the file it is empty

  // A name, with or without opacity, or "#6FF3FF", "#6FF3FF80".
  static std::optional<Color> Find(std::string_view text);
  static Color Of(std::string_view text);  // throws std::out_of_range

 private:
  std::map<std::string, Color, std::less<>> colors;
};

}  // namespace engine
