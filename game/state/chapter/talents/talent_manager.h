// The player's talents, and what they are worth.
#pragma once

#include "game/core/singletons.h"
#include "game/state/chapter/talents/talent_type.h"

namespace game::chapter {

class TalentManager : public TSingleton<TalentManager> {
 public:
  static constexpr int kUnlocked = -1;

  // Of sub talents the sum of the unlocked ones; of a main talent kUnlocked or 0.
  int GetTalentValue(TalentType type) const;
  // The same, but an unlocked main talent gives its configured amount, which is a percentage.
  int GetTalentAmount(TalentType type) const;

  engine::OrderedMap<TalentType, int> unlocked;  // with their amounts
};

}  // namespace game::chapter
