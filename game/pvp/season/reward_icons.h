#pragma once

#include "game/ui/kit/cells/reward_cell.h"

namespace game::pvp {

// For the rows of a list that was just filled.
inline void FadeInRewardIcons(const engine::SceneObject& list) {
  for (kit::ItemInfoIcon* icon : list.AllBelow<kit::ItemInfoIcon>()) {
    icon->GetCG().alpha = 0;
    icon->Show();
  }
}

}  // namespace game::pvp
