// Marks a meteorite for weapons that treat rock apart from enemies.
#pragma once

namespace game {

class IMeteorite {
 public:
  virtual ~IMeteorite() = default;
};

}  // namespace game
