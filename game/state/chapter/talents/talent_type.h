// The talents of the chapter mode.
#pragma once

#include "engine/value/enum_names.h"

namespace game::chapter {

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

// Sub talents add up a value, step by step; a main talent is on or off.
constexpr bool isTalentMain(TalentType type) { return type > TalentType::Restoration; }

}  // namespace game::chapter
