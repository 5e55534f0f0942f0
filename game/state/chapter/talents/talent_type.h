// The talents of the chapter mode.
#pragma once

#include "engine/value/enum_names.h"

namespace game::chapter {

// Names the talents of both tracks. The numbers follow from the order and serve as keys in the
// account's record and in the orders to the server, so a new name before Protection would turn its
// 3 into 4.
enum class TalentType {
  None,
  PowerUp,
  FullEnergy,
  Protection,
  Restoration,
  DroneDamage,
  PerfectStart,
  LuckyItem,
  Worthy,
  GrowUp,
  GoldCollection,
  NoFear,
  CriticalRate,
  CriticalDamage,
  SuperTime,
  HealingTime,
  AnotherChance,
  LuckyShot,
  Seeker,
  EXPBuffer,
  Bigger,
  Researcher,
  HealingUp,
  CriticalShot,
  Craftman,
  DevineShot
};
ENUM_NAMES(TalentType, None, PowerUp, FullEnergy, Protection, Restoration, DroneDamage, PerfectStart,
           LuckyItem, Worthy, GrowUp, GoldCollection, NoFear, CriticalRate, CriticalDamage, SuperTime,
           HealingTime, AnotherChance, LuckyShot, Seeker, EXPBuffer, Bigger, Researcher, HealingUp,
           CriticalShot, Craftman, DevineShot);

}  // namespace game::chapter
