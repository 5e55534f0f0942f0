// Timed status effects on the ship: ice slows it, poison calls its source's callback periodically. They
// don't stack: a second one of a kind only renews the duration.
#pragma once

#include "engine/value/enum_names.h"
#include "game/battle/field/damage.h"

namespace game {

enum class AdverseEffect { None, Ice, Fire, Stun, Poison, Slow };
ENUM_NAMES(AdverseEffect, None, Ice, Fire, Stun, Poison, Slow);

struct AdverseData {
  AdverseEffect adverseEffect;
  float duration;     // seconds left
  float triggerTime;  // seconds between two triggers; the first comes at once
  Callback<> OnTriggerEffect, OnExitEffect;
  float triggerTimeRuntime = 0;
};

class ShipAdverseEffect {
 public:
  void SetAdverseData(AdverseEffect kind, float duration, float triggerTime = 0,
                      const Callback<>& onEnter = {}, Callback<> onTrigger = {}, Callback<> onExit = {});
  void Tick(float seconds);
  bool Has(AdverseEffect kind) const;

  engine::Event<AdverseEffect, float> set;  // applied or renewed, for so many seconds

 private:
  std::vector<AdverseData> AdverseDataList;
};

}  // namespace game
