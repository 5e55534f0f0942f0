// What an enemy's explosion does to other enemies.
#pragma once

namespace game {

class IGetEXPDamage {
 public:
  virtual ~IGetEXPDamage() = default;
  virtual int GetEXPDamage() = 0;
};

}  // namespace game
