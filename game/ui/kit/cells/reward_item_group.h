// The rewards at the end of a stage, which come one after another: "kit/stage_rewards". The screen hands it
// what the stage has brought, before it is enabled or with Show.
#pragma once

#include "game/state/rewards/reward_bonus.h"
#include "game/ui/kit/cells/item_cell.h"

namespace game::kit {

struct StageEarnings {
  rewards::Rewards endBonus = {};
  rewards::Rewards resources = {};  // all that was earned
  std::vector<ships::ItemData> items = {};
  DronePartChoice dronePart = {};  // none if its drone is negative
};

class RewardItemGroup : public engine::Component {
 public:
  bool isCollected = false;  // all that was collected, instead of the end bonus
  StageEarnings earnings;

  void Show(StageEarnings earned);
  bool IsEmpty() const;
  void Enabled() override;

 private:
  engine::Routine Reveal();
};

}  // namespace game::kit
